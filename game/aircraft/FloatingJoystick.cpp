/*
 * Turns a finger on a touch surface into two flight axes. Touch events store the finger's id and
 * set _useJoy; each frame then either follows that finger or eases the parts back to the middle,
 * and passes the resulting value on to two input helpers. FloatingJoystick holds this logic,
 * FlightJoystick adds changes of opacity, and JoystickController switches itself off when a game
 * finishes. OnEnable has to run before frames and releases, since both write to the helpers it
 * creates.
 */
#include "game/aircraft/FloatingJoystick.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/Sprite.h"
#include "game/aircraft/FlightManager.h"
#include "game/boats/AnalogInputHelper.h"
#include "game/level/GameManager.h"
#include "game/ui/touch/DragObserver.h"
#include "game/ui/touch/ObserverCollider.h"

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

void FloatingJoystick::Describe(engine::TypeBuilder<FloatingJoystick>& type)
{
    type.Field("joystickRange", &FloatingJoystick::joystickRange)
        .Field("iPhoneAspectMultiplier", &FloatingJoystick::iPhoneAspectMultiplier)
        .Field("joystickSensivity", &FloatingJoystick::joystickSensivity)
        .Field("lockJoy", &FloatingJoystick::lockJoy)
        .Field("joystickPad", &FloatingJoystick::joystickPad)
        .Field("joystickOuterRing", &FloatingJoystick::joystickOuterRing)
        .Field("joystickTotal", &FloatingJoystick::joystickTotal)
        .Method("UseJoystick_START", &FloatingJoystick::UseJoystick_START)
        .Method("UseJoystick_STOP", &FloatingJoystick::UseJoystick_STOP);
}

void FloatingJoystick::OnFirstFrame()
{
    if (engine::Screen::Width() / engine::Screen::Height() > 1)
    {
        // Scaled once, before any touch is handled. FollowFinger uses this figure both to limit
        // the knob and to divide its offset, so full deflection stays 1; with the defaults 20
        // becomes 30.
        joystickRange *= iPhoneAspectMultiplier; // twice as wide as high
    }
    const engine::Ref<ObserverCollider> surface = GetComponent<ObserverCollider>();
    // The handlers are virtual, so FlightJoystick's overrides are reached through these base
    // pointers.
    surface->TouchDown.Add(this, &FloatingJoystick::HandleTouchDown);
    surface->TouchUp.Add(this, &FloatingJoystick::HandleTouchUp);
    surface->TouchCancel.Add(this, &FloatingJoystick::HandleTouchUp);
}

void FloatingJoystick::OnEnable()
{
    // The first slot speaks for both, as they are assigned together; later enablings reuse them.
    // Their order matters: OnFrame sends value.y to slot 0 and value.x to slot 1.
    if (inputHelpers[0] == nullptr)
    {
        inputHelpers = {AnalogInputHelper::AddTo(Object(), "CyclicUpDown"),
                        AnalogInputHelper::AddTo(Object(), "CyclicLeftRight")};
    }
    for (const engine::Ref<AnalogInputHelper>& control : inputHelpers)
    {
        control->SetValue(0.0f);
    }
}

void FloatingJoystick::SetUseJoy(bool use)
{
    _useJoy = use;
    if (const engine::Ref<FlightManager> flight = FlightManager::Instance())
    {
        flight->joystickIsInUse = use;
    }
}

// Keeps the finger's id, so that UseJoystick_START can pick up a finger that is still held. As
// firstTouch is cleared, FollowFinger then takes a new middle for it.
void FloatingJoystick::UseJoystick_STOP()
{
    SetUseJoy(false);
    firstTouch = false;
}

void FloatingJoystick::ResetJoy()
{
    joystickOuterRing->SetLocalPosition({0.0f, 0.0f, 1.0f});
    joystickPad->SetLocalPosition({});
}

void FloatingJoystick::HandleTouchDown(ObserverTouch& touch)
{
    SetUseJoy(true);
    currentTouchFingerId = touch.fingerId;
}

void FloatingJoystick::HandleTouchUp(ObserverTouch&)
{
    LetGo();
}

void FloatingJoystick::LetGo()
{
    SetUseJoy(false);
    firstTouch = false;
    currentTouchFingerId = -1;
    for (const engine::Ref<AnalogInputHelper>& control : inputHelpers)
    {
        control->SetValue(0.0f); // it may be switched off now
    }
}

void FloatingJoystick::OnFrame()
{
    if (_useJoy)
    {
        FollowFinger();
    }
    else
    {
        SpringBack();
    }
    inputHelpers[0]->SetValue(value.y);
    inputHelpers[1]->SetValue(value.x);
}

void FloatingJoystick::FollowFinger()
{
    const auto touches = engine::Input::Touches();
    const auto touch = std::find_if(touches.begin(), touches.end(), [&](const engine::Touch& held) {
        return held.finger == currentTouchFingerId;
    });
    // Without a matching touch value keeps its last figures, and OnFrame sends them again.
    if (touch == touches.end())
    {
        return;
    }
    Vector3 place =
        DragObserver::Instance()->Cam->ScreenToWorld({touch->position.x, touch->position.y, 0.0f});
    // The first frame of a touch just fixes the middle; the knob moves from the next one on. With
    // lockJoy the middle is where the joystick stands already, otherwise it is the finger's x and
    // y at the old depth.
    if (!firstTouch)
    {
        firstTouch = true;
        joyDefPos = joystickTotal->Position();
        if (!lockJoy)
        {
            joyDefPos = {place.x, place.y, joyDefPos.z};
            joystickTotal->SetPosition(joyDefPos);
        }
        return;
    }
    const auto within = [&](float position, float middle) {
        return std::clamp(position, middle - joystickRange, middle + joystickRange);
    };
    // Each axis is limited by itself, so the knob's area is a square: with middle 100 and range
    // 20, a finger at 130 gives 120.
    place = {within(place.x, joyDefPos.x), within(place.y, joyDefPos.y), joyDefPos.z};
    joystickPad->SetPosition(
        Lerp(joystickPad->Position(), place, engine::Time::Delta() * joystickSensivity));
    // Taken from the knob and not from the finger, so the input lags behind just as the picture
    // does. A local x of 10 with range 20 gives 0.5.
    const Vector3 way = joystickPad->LocalPosition() / joystickRange;
    value = {way.x, way.y};
}

// The input drops to zero at once while the parts glide home, by a sixth of the remaining way per
// frame at 60 frames per second.
void FloatingJoystick::SpringBack()
{
    constexpr float quickness = 10.0f; // 1/s
    value = {};
    for (const engine::Ref<engine::Transform>& part : {joystickPad, joystickTotal})
    {
        if (part->LocalPosition() != Vector3())
        {
            part->SetLocalPosition(
                Lerp(part->LocalPosition(), Vector3(), quickness * engine::Time::Delta()));
        }
    }
}

// --- The faint one

void FlightJoystick::Describe(engine::TypeBuilder<FlightJoystick>& type)
{
    // Both ways to end a game also fade the stick, while a respawn runs LetGo alone and leaves the
    // opacity as it is.
    type.Base<FloatingJoystick>()
        .Method("HandleVehicleLoaded", &FlightJoystick::HandleVehicleLoaded)
        .Method("HandleGameFinished", &FlightJoystick::FinishAction)
        .Method("HandleShouldGameEnd", &FlightJoystick::FinishAction)
        .Method("HandleRespawnAirplane", &FlightJoystick::LetGo);
}

void FlightJoystick::HandleVehicleLoaded()
{
    SetEnabled(true);
    ResetJoy();
    const engine::Ref<engine::BoxCollider> surface = GetComponent<engine::BoxCollider>();
    if (lockJoy && surface != nullptr)
    {
        surface->SetSize({26.0f, 26.0f, 1.0f}); // only the stick itself, not all around it
    }
}

void FlightJoystick::FinishAction()
{
    LetGo();
    PadVisualEffect(false);
}

void FlightJoystick::OnFirstFrame()
{
    FloatingJoystick::OnFirstFrame();
    PadVisualEffect(false);
}

void FlightJoystick::HandleTouchDown(ObserverTouch& touch)
{
    FloatingJoystick::HandleTouchDown(touch);
    PadVisualEffect(true);
}

void FlightJoystick::HandleTouchUp(ObserverTouch&)
{
    FinishAction();
}

// Replaces just the alpha, so the sprites keep their tint; a part without a sprite is skipped.
void FlightJoystick::PadVisualEffect(bool fullAlpha)
{
    constexpr float faint = 0.35f;
    const auto show = [](const engine::Ref<engine::Transform>& part, float opacity) {
        if (const engine::Ref<engine::Sprite> sprite = part->GetComponent<engine::Sprite>())
        {
            engine::Colour colour = sprite->Colour();
            colour.a = opacity;
            sprite->SetColour(colour);
        }
    };
    show(joystickPad, fullAlpha ? 0.75f : faint);
    show(joystickOuterRing, fullAlpha ? 0.55f : faint);
}

// --- The one that rests

void JoystickController::Describe(engine::TypeBuilder<JoystickController>& type)
{
    type.Base<FloatingJoystick>();
}

void JoystickController::OnCreate()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        // Subscribed at creation and not on enabling, so that VehicleLoaded can wake a stick that
        // HandleGameFinished has switched off.
        level->VehicleLoaded.Add(this, &JoystickController::HandleVehicleLoaded);
        level->GameFinished.Add(this, &JoystickController::HandleGameFinished);
    }
}

void JoystickController::HandleVehicleLoaded()
{
    SetEnabled(true);
    // Switching off may have cut SpringBack short, so knob and ring are put in place without a
    // glide.
    ResetJoy();
}

void JoystickController::HandleGameFinished()
{
    LetGo();
    SetEnabled(false);
}
