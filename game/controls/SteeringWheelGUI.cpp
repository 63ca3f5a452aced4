/*
 * Turns a finger's movement round the wheel's middle into a steering value. Touch handlers add the
 * change in the finger's angle to currentAngle, and OnFrame passes that on as a value from -1 to
 * 1. Releasing starts a timed return to the middle, during which tempAngle holds the wheel's angle
 * and not the finger's. The picture has its own angle, which eases after the asked steering and
 * matches the wheel exactly while it returns.
 */
#include "game/controls/SteeringWheelGUI.h"

#include "engine/carphysics/CarController.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/Sprite.h"
#include "game/level/GameManager.h"
#include "game/ui/touch/ObserverCollider.h"
#include "game/vehicles/Vehicle.h"
#include "sdk/ui/touch/ObserverTouch.h"

#include <algorithm>

using engine::Vector2;
using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

namespace
{

/// Between straight up and a direction, degrees, the same on both sides.
float TouchAngle(const Vector2& fromCentre)
{
    return Angle(Vector3::Up(), Vector3{fromCentre.x, fromCentre.y, 0.0f});
}

} // namespace

void SteeringWheelGUI::Describe(engine::TypeBuilder<SteeringWheelGUI>& type)
{
    type.Base<InputControll>()
        .Field("maximumAngle", &SteeringWheelGUI::maximumAngle)
        .Field("rotationSpeed", &SteeringWheelGUI::rotationSpeed)
        .Field("minTouchSqrDistance", &SteeringWheelGUI::minTouchSqrDistance)
        .Field("returnTime", &SteeringWheelGUI::returnTime);
}

void SteeringWheelGUI::OnCreate()
{
    InputControll::OnCreate();
    model = GetComponentInChildren<engine::Sprite>();
    ObserverCollider& touchable = *GetComponent<ObserverCollider>();
    touchable.TouchDown.Add(this, &SteeringWheelGUI::HandleTouchDown);
    touchable.Moving.Add(this, &SteeringWheelGUI::HandleMoving);
    touchable.TouchUp.Add(this, &SteeringWheelGUI::HandleRelease);
    touchable.TouchCancel.Add(this, &SteeringWheelGUI::HandleRelease);
}

void SteeringWheelGUI::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &SteeringWheelGUI::HandleVehicleLoaded);
        level->GameFinished.Add(this, &SteeringWheelGUI::HandleGameFinished);
        // Called directly as well, since a vehicle may have loaded before the handler was added.
        HandleVehicleLoaded();
    }
}

void SteeringWheelGUI::HandleVehicleLoaded()
{
    const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
    const engine::Ref<carphysics::CarController> controller =
        vehicle != nullptr ? vehicle->GetComponent<carphysics::CarController>()
                           : engine::Ref<carphysics::CarController>();
    // Without a CarController the present returnTime stays.
    if (controller != nullptr)
    {
        returnTime = controller->steerReleaseTime;
    }
    if (returnTime == 0.0f)
    {
        constexpr float shortestReturn = 0.2f; // s
        returnTime = shortestReturn;
    }
}

void SteeringWheelGUI::HandleGameFinished()
{
    // With tempAngle at zero too, a return under way keeps giving zero.
    currentAngle = 0.0f;
    tempAngle = 0.0f;
}

Vector2 SteeringWheelGUI::FromCentre(const Vector2& point) const
{
    const Vector3 centre = model->Transform().Position();
    return point - Vector2{centre.x, centre.y};
}

void SteeringWheelGUI::HandleTouchDown(ObserverTouch& touch)
{
    // Only the starting angle is noted, so the wheel does not jump to the finger.
    tempAngle = TouchAngle(FromCentre(touch.worldPosition));
    rotateBack = false;
}

void SteeringWheelGUI::HandleMoving(ObserverTouch& touch)
{
    const Vector2 finger = FromCentre(touch.worldPosition);
    const float angle = TouchAngle(finger);
    // Near the middle a tiny movement is a large change of angle, so it does not count.
    if (finger.SquaredLength() > minTouchSqrDistance)
    {
        // TouchAngle grows downwards on both sides, so the sign depends on the side: from 90 to
        // 100 degrees gives -10 on the right, a turn to the right, and +10 on the left.
        const float turn = finger.x > 0.0f ? tempAngle - angle : angle - tempAngle;
        currentAngle = std::clamp(currentAngle + turn, -maximumAngle, maximumAngle);
    }
    // Updated even when the movement did not count, so that leaving the middle adds no sudden
    // turn.
    tempAngle = angle;
}

void SteeringWheelGUI::HandleRelease(ObserverTouch&)
{
    rotateBack = true;
    // Starts one frame ahead; until then the time passed is negative, and Clamp01 holds the wheel
    // where it was let go.
    returnStart = engine::Time::Now() + engine::Time::Delta();
    tempAngle = currentAngle;
    // Shortens the return in proportion: let go at 270 of 540 degrees, the wheel needs half of
    // returnTime.
    returnPercentage = std::abs(currentAngle / maximumAngle);
}

void SteeringWheelGUI::OnFrame()
{
    if (rotateBack)
    {
        TurnBack();
    }
    else
    {
        // Of angles, not of rotations: those take the shorter way, which for a key is the wrong
        // one.
        shownAngle = engine::Lerp(shownAngle, -Asked() * maximumAngle,
                                  engine::Time::Delta() * rotationSpeed);
    }
    model->Transform().SetLocalEulerAngles({0.0f, 0.0f, shownAngle});
    // Angles are above 0 to the left but values below 0, hence the minus: 270 of 540 degrees gives
    // -0.5.
    SetValue(-currentAngle / maximumAngle);
}

void SteeringWheelGUI::TurnBack()
{
    const float passed = static_cast<float>(engine::Time::Now() - returnStart);
    const float duration = returnTime * returnPercentage;
    rotateBack = passed < duration;
    // Falls evenly: from 270 degrees with a duration of 0.5 s, 135 are left after 0.25 s. Once the
    // time is up the angle is set to exactly zero.
    currentAngle = rotateBack ? tempAngle * (1.0f - engine::Clamp01(passed / duration)) : 0.0f;
    shownAngle = currentAngle;
}
