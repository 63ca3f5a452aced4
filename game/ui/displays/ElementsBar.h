#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Geometry.h"

#include <array>
#include <cstdint>
#include <vector>

namespace engine
{
class Sprite;
}
class Button;

/// A value from 0 to 1 as a row of lights, of which as many are lit as it covers.
class ElementsBar final : public engine::Component
{
public:
    enum class BarOrientation : std::int32_t
    {
        LeftToRight = 0,
        RightToLeft = 1
    };

    static void Describe(engine::TypeBuilder<ElementsBar>& type);

    float Value() const { return val; }
    void SetValue(float value);

    /// The same as a number of lights.
    int ValueInt() const;
    void SetValueInt(int count);

    int GetAxis() const { return 0; } ///< along x
    int GetDirection() const { return orientation == BarOrientation::LeftToRight ? 1 : -1; }

    engine::Event<float> ValueChange;

    void OnFirstFrame() override;

    BarOrientation orientation = BarOrientation::LeftToRight;
    int elementCount = 0; ///< made of the first picture below its object when there are no elements
    engine::Bounds bounds;                             ///< the room for them, around its object
    std::vector<engine::Ref<engine::Sprite>> elements; ///< from the bar's start

private:
    void CreateElements();
    void PlaceElements();
    void ShowValue();

    float val = 0.0f;
};
void Describe(engine::TypeBuilder<ElementsBar::BarOrientation>& type);

/// Steps the bar on its object up and down with two buttons; ever faster while one is held.
class ElementsBarSlider final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ElementsBarSlider>& type);

    /// Begins again with the longest wait.
    void ResetValueChangeInterval();

    void OnFirstFrame() override;
    void OnFrame() override;

    bool debug = false;                       ///< logs the value in each frame
    std::vector<engine::Ref<Button>> buttons; ///< up, down
    float valueChangeIntervalMax = 0.9f;      ///< s
    float valueChangeIntervalMin = 0.1f;      ///< s

private:
    void HandleUp(Button&) { Press(1); }
    void HandleDown(Button&) { Press(-1); }
    void HandleReleased(Button&) { isPressed = false; }
    void Press(int step);

    engine::Ref<ElementsBar> bar;
    int valueChange = 1;
    bool isPressed = false;
    float valueChangeIntervalCurrent = 1.0f; ///< until the next step, s
    double startTime = 0.0;                  ///< of the last step, on the wall clock
};
