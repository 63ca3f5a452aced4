#pragma once

#include "engine/core/Vector.h"
#include "game/controls/InputControll.h"

namespace engine
{
class Sprite;
}
class ObserverTouch;

/// A pedal on the screen: down while a finger is on it. Its picture sinks a moment later, also for
/// a key.
class Pedal final : public InputControll
{
public:
    static void Describe(engine::TypeBuilder<Pedal>& type);

    void Press();
    void Release();

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void HandleTouchDown(ObserverTouch&) { Press(); }
    void HandleRelease(ObserverTouch&) { Release(); }

    float animationScale = 0.7f; ///< height of the pressed pedal, as a share of its usual one
    float increaseSpeed = 2.0f;  ///< how quickly it sinks

    engine::Ref<engine::Sprite> model;
    engine::Vector2 startScale{1.0f, 1.0f};
    float targetValue = 0.0f;
    float animationValue = 0.0f; ///< how far the picture has sunk, 0..1
};
