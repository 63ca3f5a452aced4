#pragma once

#include "engine/core/Ref.h"
#include "engine/gui/GuiLayout.h"
#include "engine/gui/GuiStyle.h"

#include <functional>
#include <string>

namespace engine
{

class Component;
class Texture;

/// A GUI that is declared anew in every frame, in a component's OnGui. Each control comes in two
/// forms: with a place, in pixels from the top left of the screen or of the area around it, or
/// without one, and then it takes the next place of the column or row around it.
class Gui
{
public:
    static void Label(const Rect& place, const GuiContent& content,
                      const GuiStyle& style = GuiSkin::Current().label);
    static void Label(const GuiContent& content, const GuiOptions& options = {},
                      const GuiStyle& style = GuiSkin::Current().label);

    static void Box(const Rect& place, const GuiContent& content = {},
                    const GuiStyle& style = GuiSkin::Current().box);
    static void Box(const GuiContent& content, const GuiOptions& options = {},
                    const GuiStyle& style = GuiSkin::Current().box);

    /// True in the one pass in which it was pressed and let go.
    static bool Button(const Rect& place, const GuiContent& content,
                       const GuiStyle& style = GuiSkin::Current().button);
    static bool Button(const GuiContent& content, const GuiOptions& options = {},
                       const GuiStyle& style = GuiSkin::Current().button);

    /// True in every frame while it is held.
    static bool RepeatButton(const Rect& place, const GuiContent& content,
                             const GuiStyle& style = GuiSkin::Current().button);
    static bool RepeatButton(const GuiContent& content, const GuiOptions& options = {},
                             const GuiStyle& style = GuiSkin::Current().button);

    /// Gives the state that it has now.
    static bool Toggle(const Rect& place, bool isOn, const GuiContent& content,
                       const GuiStyle& style = GuiSkin::Current().toggle);
    static bool Toggle(bool isOn, const GuiContent& content, const GuiOptions& options = {},
                       const GuiStyle& style = GuiSkin::Current().toggle);

    /// Give the text as it is after the player's typing. A field has one line, an area several.
    static std::string TextField(const Rect& place, const std::string& text,
                                 const GuiStyle& style = GuiSkin::Current().textField);
    static std::string TextField(const std::string& text, const GuiOptions& options = {},
                                 const GuiStyle& style = GuiSkin::Current().textField);
    static std::string TextArea(const Rect& place, const std::string& text,
                                const GuiStyle& style = GuiSkin::Current().textArea);
    static std::string TextArea(const std::string& text, const GuiOptions& options = {},
                                const GuiStyle& style = GuiSkin::Current().textArea);

    static void DrawTexture(const Rect& place, const Ref<Texture>& texture,
                            const Colour& tint = Colour::White());

    /// Leaves some pixels free in the row or column, or all that are left.
    static void Space(float pixels);
    static void FlexibleSpace();

    /// A window that the player can drag. Its controls are declared by a function, which is called
    /// in place.
    /// @return where it lies now; to be handed over in the next frame
    static Rect Window(int id, const Rect& place, const GuiContent& title,
                       const std::function<void()>& controls,
                       const GuiStyle& style = GuiSkin::Current().window);

    /// Names the control that is declared next.
    static void SetNextName(std::string name);

    /// The name of the text field that the player types in; empty when there is none.
    static const std::string& FocusedName();

    /// Puts the keyboard into a text field by its name, or nowhere.
    static void Focus(const std::string& name);

    /// The pass that draws and answers the player; before it comes one that only measures.
    static bool IsRepaint();

    /// A control is held, or being typed in.
    static bool IsControlActive();

    /// Tints everything that the component declares from here on.
    static void SetColour(const Colour& tint);

    /// Lower depths lie in front. It holds for all that the component draws; 0 to begin with.
    static void SetDepth(int depth);

    /// Spares a component the measuring pass: only controls with a place can be used then.
    static void SetAutomaticLayout(Component& component, bool on);
};

/// Base of the scopes that hold several controls. They last as long as the object.
class GuiGroup
{
public:
    GuiGroup(const GuiGroup&) = delete;
    GuiGroup& operator=(const GuiGroup&) = delete;
    ~GuiGroup();

protected:
    GuiGroup() = default;
};

/// Controls side by side, or one below the other. With a style such as the skin's box they stand on
/// its background.
class GuiRow final : public GuiGroup
{
public:
    explicit GuiRow(const GuiOptions& options = {}, const GuiStyle& style = {});
};
class GuiColumn final : public GuiGroup
{
public:
    explicit GuiColumn(const GuiOptions& options = {}, const GuiStyle& style = {});
};

/// A column in a place of its own.
class GuiArea final : public GuiGroup
{
public:
    explicit GuiArea(const Rect& place, const GuiStyle& style = {});
};

/// Shows a part of something higher, with a bar to move it. The position, in pixels, is the
/// caller's.
class GuiScrollView final : public GuiGroup
{
public:
    explicit GuiScrollView(Vector2& position, const GuiOptions& options = {});

    /// The same for controls with places, in a content of known size.
    GuiScrollView(const Rect& place, Vector2& position, const Vector2& contentSize,
                  bool alwaysShowsBar = false);
};

} // namespace engine
