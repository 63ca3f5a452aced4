#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"
#include "engine/gui/GuiStyle.h"

#include <string>
#include <string_view>

class TouchArea;

enum class DisplayPositionEnum
{
    TopLeft = 0,
    TopCenter = 1,
    TopRight = 2,
    MiddleLeft = 3,
    MiddleCenter = 4,
    MiddleRight = 5,
    BottomLeft = 6,
    BottomCenter = 7,
    BottomRight = 8,
};

/// A small box over the game with a few numbers for testers. The configuration says whether it is
/// shown, and where; a tap starts the numbers anew.
class Counter : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Counter>& type);

    void OnCreate() override;
    void OnFrame() override;
    void OnGui() override;

    void Show();
    void Hide();
    bool IsShown() const { return show; }

protected:
    /// What kind of counter it is.
    struct Layout
    {
        const char* positionKey = ""; ///< parameters with one of the nine place words
        const char* showKey = "";     ///< and with "TRUE" to show it
        DisplayPositionEnum defaultPosition = DisplayPositionEnum::BottomLeft;
        int linesCount = 4;
        float width = 0.2f; ///< part of the screen
    };

    explicit Counter(const Layout& newLayout) : layout(newLayout) {}

    virtual void Reset() = 0;

    /// The configuration is another one.
    virtual void UpdateParameters();

    std::string displayString;

private:
    void PlaceBox();

    Layout layout;
    bool show = false;
    engine::Vector2 screenSize; ///< pixels, as the box was placed for
    engine::Rect backgroundRect;
    engine::GuiStyle counterStyle;
    engine::Ref<TouchArea> touchArea;
};

/// Reads one of the nine place words ("TLEFT", "MCENTER", "BRIGHT") in any letter case.
DisplayPositionEnum ReadDisplayPosition(std::string_view word, DisplayPositionEnum otherwise);
