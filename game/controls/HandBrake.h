#pragma once

#include "engine/core/Vector.h"
#include "game/controls/InputControll.h"

class ObserverTouch;

/// The hand brake's lever on the screen: pulled while a finger is on it.
class HandBrake final : public InputControll
{
public:
    static void Describe(engine::TypeBuilder<HandBrake>& type);

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void HandleTouchDown(ObserverTouch&) { targetValue = 1.0f; }
    void HandleRelease(ObserverTouch&) { targetValue = 0.0f; }

    engine::Ref<engine::Transform> model;
    engine::Vector3 targetRotation; ///< of the pulled lever in the world, degrees
    engine::Vector3 startRotation;
    float targetValue = 0.0f;
};
