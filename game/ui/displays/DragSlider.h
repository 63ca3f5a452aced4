#pragma once

#include "engine/core/Event.h"
#include "engine/core/Geometry.h"
#include "game/ui/touch/TouchSurface.h"
#include "sdk/ui/lists/Alignment.h"

class BoundsObject;

/// A value from 0 to 1 that the player drags. The component is enabled while the value eases
/// towards the finger.
class DragSlider final : public TouchSurface
{
public:
    static void Describe(engine::TypeBuilder<DragSlider>& type);

    float Value() const { return sliderValue; }

    /// Takes a value and tells it, but leaves handle and bar where they are.
    void Value(float value);

    /// Puts handle and bar there as well.
    void SetValue(float value);
    void SetValueWithoutEvent(float value);

    /// Puts the handle at a place of the world.
    void HandleSliderMove(const engine::Vector2& touchPosition);

    engine::Event<float> ValueChanged;

    void HandleColliderTouchDown(ObserverTouch& touch) override;
    void HandleColliderTouchUp(ObserverTouch& touch) override;
    void HandleColliderMoving(ObserverTouch& touch) override;
    void HandleColliderEndMove(ObserverTouch& touch) override;
    void HandleColliderTouchCancel(ObserverTouch& touch) override;

    void OnFirstFrame() override;
    void OnFrame() override;

    engine::Ref<engine::Transform> sliderHandle;
    engine::Ref<engine::Transform> currentValueBar; ///< is scaled to the value; may be absent
    float defaultValue = 1.0f;
    engine::Ref<BoundsObject> slideBounds; ///< its object's own unless it is set
    Alignment alignment = Alignment::Horizontal;
    bool lerpValue = false; ///< eases towards the finger
    float lerpSpeed = 8.0f;

private:
    void TakeBounds();
    void StopFollowing();
    void DrawBar();

    float sliderValue = 0.0f;
    float desiredValue = 0.0f;
    engine::Bounds bounds; ///< in which the handle moves, as of the last touch
    double lastRealTime = 0.0;
};
