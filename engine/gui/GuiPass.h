#pragma once

#include "engine/gui/GuiLayout.h"
#include "engine/gui/GuiPainter.h"
#include "engine/gui/GuiStyle.h"
#include "engine/gui/Pointer.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// Tells a control from all others, in every frame anew: the component that declares it and its
/// number there.
struct GuiId
{
    LifeId component;
    int number = -1;

    bool operator==(const GuiId&) const = default;
};

/// What the controls share while they are declared, and what is kept from one frame to the next.
class GuiPass
{
public:
    /// The pass that runs; throws outside of one.
    static GuiPass& Current();

    /// The first pass of a component, which fills its layout, and the second, which draws.
    void Measure(GuiLayout& root, LifeId component, const std::function<void()>& declare);
    void Repaint(GuiLayout& root, LifeId component, const std::function<void()>& declare);
    bool IsMeasuring() const { return isMeasuring; }

    void BeginFrame(const Pointer& newPointer, const Vector2& newScreen);
    const OverlayDrawing& EndFrame();

    /// Declares a control of the layout and gives its place on the screen, which counts only while
    /// repainting.
    Rect Place(const GuiContent& content, const GuiOptions& options, const GuiStyle& style);

    /// The same for a control whose place is given, from the top left of the area around it.
    Rect Place(const Rect& given) const;

    /// A scope for controls: opened in the layout, or at a given place.
    struct Scope
    {
        GuiLayout* layout = nullptr;
        Rect place;           ///< on the screen
        Vector2 layoutOrigin; ///< of the places in its layout, on the screen
        Vector2 areaOrigin;   ///< of places that are given, on the screen
        bool isClipped = false;
    };
    Scope& Open(GuiLayout::Kind kind, const GuiOptions& options, const GuiStyle& style);
    Scope& Open(const Rect& given, const GuiStyle& style);
    void Clip(Scope& scope, const Rect& place);
    void Close();

    /// Registers a control that answers the pointer.
    GuiId Take(const Rect& place, std::string_view text, std::string_view tooltip = {});

    /// The pointer is on it, and nothing lies in front.
    bool IsHovered(const GuiId& id) const { return id == top; }

    /// The pointer went down on it and is still down.
    bool IsHeld(const GuiId& id) const { return pointer.isDown && id == held; }
    bool WasPressed(const GuiId& id) const { return pointer.wasPressed && id == held; }
    bool WasClicked(const GuiId& id) const
    {
        return pointer.wasReleased && id == held && id == top;
    }
    bool IsAnythingHeld() const { return pointer.isDown && held.number >= 0; }

    /// The control with this text, as it was last drawn.
    const Rect* Find(std::string_view text) const;

    GuiPainter painter;
    Pointer pointer;
    int depth = 0; ///< of the component that declares

    std::string nextName;
    GuiId focused; ///< the text field that has the keyboard
    std::string focusedName;
    bool isFocusDeclared = false; ///< that field still stood in this frame
    void LoseFocus();
    std::string wantedFocus; ///< a field that is to get the keyboard when it is next declared
    std::string tooltip;

private:
    struct Drawn
    {
        GuiId id;
        Rect place; ///< what is to be seen of it
        std::string text;
    };

    void Run(GuiLayout& root, LifeId newComponent, const std::function<void()>& declare);
    void DrawTooltip();

    Vector2 screen;
    LifeId component;
    int controlCount = 0;
    bool isMeasuring = false;
    std::vector<Scope> scopes;
    std::vector<Drawn> drawn;     ///< in this frame so far, what lies in front comes last
    std::vector<Drawn> lastDrawn; ///< in the frame before
    GuiId top;                    ///< the front one under the pointer
    GuiId held;                   ///< the one on which the pointer went down
};

} // namespace engine
