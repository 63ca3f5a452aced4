/*
 * Turns a finger's drag on a lever into a throttle value between 0 and 1, and runs the button that
 * brakes the aeroplane. A touch, Push or an event of the flight sets targetValue; UpdateLeverValue
 * then eases value towards it and hands the result to the AnalogInputHelper. Lever height and
 * targetValue are two views of one setting, tied together by the limits that Init measures, so
 * Init has to run before anything moves the lever. Events of the level and the flight reset,
 * disable or re-enable the controller. Pressing BreakButton raises a FlightManager event, which
 * comes back here and closes the lever.
 */
#include "game/aircraft/ThrottleController.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/aircraft/FlightManager.h"
#include "game/aircraft/FlyScript.h"
#include "game/boats/AnalogInputHelper.h"
#include "game/controls/PlayerInput.h"
#include "game/level/GameManager.h"
#include "game/scenes/SceneSingleton.h"
#include "game/ui/touch/DragObserver.h"
#include "game/ui/touch/ObserverCollider.h"

using VorurazIvoz::Gameplay::GameManager;

void ThrottleController::Describe(engine::TypeBuilder<ThrottleController>& type)
{
    type.Field("sensitivity", &ThrottleController::sensitivity)
        .Field("deadZone", &ThrottleController::deadZone)
        .Field("defaultValue", &ThrottleController::defaultValue)
        .Field("leverTrans", &ThrottleController::leverTrans)
        .Field("leverTrans_MAX", &ThrottleController::leverTrans_MAX)
        .Field("barGreenParent", &ThrottleController::barGreenParent)
        .Method("HandleRespawnAirplane", &ThrottleController::HandleRespawnAirplane)
        .Method("ResetSlider", &ThrottleController::ResetSlider);
}

void ThrottleController::OnCreate()
{
    control = AnalogInputHelper::AddTo(Object(), "Throttle");
    if (barGreenParent != nullptr)
    {
        barGreenParent->SetLocalScale({1.0f, 0.0f, 1.0f});
    }
    const engine::Ref<ObserverCollider> surface = GetComponent<ObserverCollider>();
    surface->TouchDown.Add(this, &ThrottleController::OnTouchDown);
    surface->TouchUp.Add(this, &ThrottleController::OnTouchUp);
    // A cancelled touch ends the hold just as a lifted finger does; otherwise currentTouchFingerId
    // would keep naming a finger that is gone.
    surface->TouchCancel.Add(this, &ThrottleController::OnTouchUp);
    Init();
}

void ThrottleController::Init()
{
    initialized = true;
    // The lower limit is wherever the lever stands at this moment, so measuring again after it has
    // moved would shorten its way. Both heights are local, and leverTrans_MAX must not lie below
    // the lever, because std::clamp in FollowFinger needs its limits in order.
    clampLeverValueMin = leverTargetPos = leverTrans->LocalPosition().y;
    clampLeverValueMax = leverTrans_MAX->LocalPosition().y;
}

engine::Ref<ThrottleController> ThrottleController::Instance()
{
    return engine::Find<ThrottleController>();
}

void ThrottleController::OnEnable()
{
    // The player may have chosen other controls in flight.
    const engine::Ref<FlightManager> flight = FlightManager::Instance();
    if (flight != nullptr && flight->flightSim != nullptr)
    {
        // Taking over the simulator's throttle for both values leaves no gap to ease across. Push
        // with a share of 0 then merely clamps the target and moves the lever to the matching
        // height.
        value = targetValue = flight->flightSim->Throttle();
        Push(0.0f);
    }
}

void ThrottleController::OnFirstFrame()
{
    BindToFlight();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameFinished.Add(this, &ThrottleController::HandleGameFinished);
        level->EndGameAnimationStarted.Add(this, &ThrottleController::HandleGameFinished);
        level->GameRestart.Add(this, &ThrottleController::Close);
        level->VehicleLoaded.Add(this, &ThrottleController::HandleVehicleLoaded);
    }
}

/// Each flight has a manager of its own.
void ThrottleController::BindToFlight()
{
    if (const engine::Ref<FlightManager> flight = FlightManager::Instance())
    {
        // Remove before Add keeps a single subscription when this runs twice for the same manager,
        // as it can from OnFirstFrame and then HandleVehicleLoaded.
        flight->BreakButtonPressedEvent.Remove(this, &ThrottleController::HandleBreakButton);
        flight->BreakButtonPressedEvent.Add(this, &ThrottleController::HandleBreakButton);
        flight->SetThrottleValEvent.Remove(this, &ThrottleController::HandleSetThrottle);
        flight->SetThrottleValEvent.Add(this, &ThrottleController::HandleSetThrottle);
    }
}

// --- The finger

float ThrottleController::FingerHeight() const
{
    for (const engine::Touch& touch : engine::Input::Touches())
    {
        if (touch.finger == currentTouchFingerId)
        {
            return DragObserver::Instance()
                ->Cam->ScreenToWorld({touch.position.x, touch.position.y, 0.0f})
                .y;
        }
    }
    // When the held finger is not among the current touches, its last known height is returned, so
    // the lever keeps its goal instead of jumping.
    return touchDownPos;
}

void ThrottleController::OnTouchDown(ObserverTouch& touch)
{
    PlayerInput::Instance().RegisterControll(*control); // the hidden pedals may have come later
    // The id has to be set before FingerHeight is called, since that searches the touches for it.
    currentTouchFingerId = touch.fingerId;
    touchDownPos = FingerHeight();
    // Keeping the grip's offset stops the lever from jumping to the finger. With the lever at 10
    // and the finger at 12 the offset is 2, so a finger moved to 15 asks for a lever height of 13.
    diffPos = touchDownPos - leverTargetPos;
}

void ThrottleController::OnTouchUp(ObserverTouch&)
{
    currentTouchFingerId = -1;
}

void ThrottleController::OnFrame()
{
    if (currentTouchFingerId != -1)
    {
        FollowFinger();
    }
    // Runs after FollowFinger so that the output already heads for this frame's target, and also
    // runs without a finger, so the value still catches up after release.
    UpdateLeverValue();
    const engine::Ref<FlightManager> flight = FlightManager::Instance();
    if (flight != nullptr && barGreenParent != nullptr)
    {
        barGreenParent->SetLocalScale({1.0f, flight->AirplaneSpeedRelativeToMax(), 1.0f});
    }
}

void ThrottleController::FollowFinger()
{
    constexpr float quickness = 5.0f; // 1/s
    touchDownPos = FingerHeight();
    const float wanted = std::clamp(touchDownPos - diffPos, clampLeverValueMin, clampLeverValueMax);
    // The lever covers a part of the remaining distance per frame, and the target is read from
    // where it really stands, not from the finger. With limits 0 and 200, the lever at 100, a
    // wanted height of 200 and a frame of 0.02 s, the part is 0.1: the lever goes to 110 and
    // targetValue becomes 0.55.
    PlaceLever(engine::Lerp(leverTargetPos, wanted, quickness * engine::Time::Delta()));
    targetValue = engine::InverseLerp(clampLeverValueMin, clampLeverValueMax, leverTargetPos);
}

void ThrottleController::Push(float share)
{
    targetValue = engine::Clamp01(targetValue + share);
    PlaceLever(engine::Lerp(clampLeverValueMin, clampLeverValueMax, targetValue));
}

void ThrottleController::PlaceLever(float height)
{
    leverTargetPos = height;
    engine::Vector3 place = leverTrans->LocalPosition();
    place.y = height;
    leverTrans->SetLocalPosition(place);
}

void ThrottleController::UpdateLeverValue()
{
    constexpr float near = 0.005f;
    // Easing alone would creep towards the target without quite arriving, so a gap of 0.005 or
    // less is closed at once. At a sensitivity of 4 and frames of 0.02 s, a value of 0 with target
    // 1 goes to 0.08 and then to 0.1536.
    value = std::abs(value - targetValue) > near
                ? engine::Lerp(value, targetValue, sensitivity * engine::Time::Delta())
                : targetValue;
    control->SetValue(value);
}

bool ThrottleController::CheckDeadZone() const
{
    // Judges the target, not the eased value, so it answers at once when the lever moves. With the
    // default settings a target of 0.05 is inside the zone and 0.1 is outside; before Init the
    // answer is false.
    return initialized && std::abs(targetValue - defaultValue) < deadZone;
}

// --- Others set the lever

void ThrottleController::ResetSlider()
{
    // Setting both values skips the easing. The lever itself is not moved here, which is why Close
    // calls SetZeroVal first.
    value = targetValue = defaultValue;
    control->SetValue(value);
}

void ThrottleController::SetZeroVal()
{
    PlaceLever(clampLeverValueMin);
    targetValue = 0.0f;
    UpdateLeverValue();
}

void ThrottleController::Close()
{
    // SetZeroVal lowers the lever but only eases the output by one step; ResetSlider then ends the
    // easing at defaultValue. Forgetting the finger keeps the next frame from pulling the lever up
    // again until a new touch begins.
    SetZeroVal();
    ResetSlider();
    currentTouchFingerId = -1;
}

void ThrottleController::HandleSetThrottle(float, bool inAir)
{
    constexpr float belowTop = 5.0f;
    // Enabling comes before the values are set because OnEnable writes the simulator's throttle
    // into the same fields; the values chosen below must have the last word.
    SetEnabled(true);
    value = targetValue = inAir ? 1.0f : 0.0f;
    control->SetValue(value);
    // In the air the lever stands 5 units short of its end although the output is full. The target
    // is not derived from that height until a finger takes hold of the lever.
    PlaceLever(inAir ? clampLeverValueMax - belowTop : clampLeverValueMin);
}

void ThrottleController::HandleGameFinished()
{
    ResetSlider();
    currentTouchFingerId = -1;
    // HandleVehicleLoaded and HandleSetThrottle switch the controller on again.
    SetEnabled(false);
}

void ThrottleController::HandleVehicleLoaded()
{
    BindToFlight();
    SetEnabled(true);
    Close(); // the next aeroplane begins with the lever at rest
}

void ThrottleController::HandleRespawnAirplane()
{
    currentTouchFingerId = -1;
    SetZeroVal();
    control->SetValue(0.0f);
}

// --- Brake button

void BreakButton::Describe(engine::TypeBuilder<BreakButton>&) {}

engine::Ref<BreakButton> BreakButton::Instance()
{
    static engine::Ref<BreakButton> instance; // a hidden one cannot be found again
    if (instance == nullptr)
    {
        instance = engine::Find<BreakButton>();
    }
    return instance;
}

void BreakButton::OnFirstFrame()
{
    // Fills the cached reference while this button is still active, before Hide deactivates its
    // object.
    Instance();
    GetComponent<ObserverCollider>()->TouchDown.Add(this, &BreakButton::HandleTouchDown);
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &BreakButton::HandleVehicleLoaded);
    }
    Hide();
}

void BreakButton::Show()
{
    if (const engine::Ref<BreakButton> button = Instance())
    {
        button->Object().SetActive(true);
    }
}

void BreakButton::Hide()
{
    if (const engine::Ref<BreakButton> button = Instance())
    {
        button->Object().SetActive(false);
    }
}

bool BreakButton::IsShown()
{
    const engine::Ref<BreakButton> button = Instance();
    return button != nullptr && button->Object().IsActive();
}

void BreakButton::Press()
{
    if (IsShown())
    {
        FlyScript::BreakAirplane();
        // The event reaches HandleBreakButton of a lever bound by BindToFlight, which calls Close.
        FlightManager::Instance()->OnBreakButtonPressedEvent(true); // closes the lever
        Hide();
    }
}
