#pragma once

#include "engine/core/Vector.h"
#include "game/controls/InputControll.h"

namespace engine
{
class Sprite;
}
class ObserverTouch;

/// The steering wheel on the screen: a finger turns it round its middle, and let go it turns back.
class SteeringWheelGUI final : public InputControll
{
public:
    static void Describe(engine::TypeBuilder<SteeringWheelGUI>& type);

    float CurrentAngle() const { return currentAngle; } ///< degrees, above 0 to the left

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void HandleTouchDown(ObserverTouch& touch);
    void HandleMoving(ObserverTouch& touch);
    void HandleRelease(ObserverTouch& touch);
    void HandleVehicleLoaded();
    void HandleGameFinished();

    /// From the wheel's middle to a point.
    engine::Vector2 FromCentre(const engine::Vector2& point) const;
    void TurnBack();

    float maximumAngle = 540.0f;       ///< degrees, either way
    float rotationSpeed = 5.0f;        ///< how quickly the picture follows the finger
    float minTouchSqrDistance = 30.0f; ///< nearer to the middle a finger doesn't turn the wheel

    float returnTime = 1.0f; ///< from full lock to the middle, s; the vehicle's own when it has one
    engine::Ref<engine::Sprite> model;
    float currentAngle = 0.0f;
    float tempAngle = 0.0f;  ///< of the finger, or of the wheel when it was let go
    float shownAngle = 0.0f; ///< of the picture
    bool rotateBack = false;
    double returnStart = 0.0;      ///< game time, s
    float returnPercentage = 0.0f; ///< share of full lock when it was let go
};
