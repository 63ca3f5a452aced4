/*
 * Turns the state of the active pad into values for the vehicle's controls, presses of interface
 * buttons, gear changes and drags of the camera. ControllerControl fetches the pad in each frame
 * and leaves it to the derived classes to pick the reading. The wrappers stand apart from that:
 * each does its own polling in OnFrame. A pad that works windows reads as at rest, so the driving
 * controls then fall back to 0.
 */
#include "game/controls/pads/PadControls.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "game/controls/GearStick.h"
#include "game/controls/pads/InputManager.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/navigation/MenuNavigation.h"
#include "game/ui/touch/DragObserver.h"
#include "sdk/ui/touch/ObserverTouch.h"

namespace
{

/// A trigger goes before the buttons that mean the same.
float TriggerOr(float trigger, float button, float bumper)
{
    // A trigger pressed to 0.3 gives 0.3 even with the bumper held; only at exactly 0 do the
    // buttons count, and they give 0 or 1.
    return trigger != 0.0f ? trigger : std::max(button, bumper);
}

} // namespace

void ControllerControl::Describe(engine::TypeBuilder<ControllerControl>& type)
{
    type.Base<InputControll>();
}

void ControllerControl::OnFrame()
{
    const IInputDevice* const pad = InputManager::ActiveDevice();
    // Zero is written without a pad too, or the control would stay where a lost pad left it.
    SetValue(pad != nullptr ? Read(*pad) : 0.0f);
}

void ControllerSteer::Describe(engine::TypeBuilder<ControllerSteer>& type)
{
    type.Base<ControllerControl>();
}

float ControllerSteer::Read(const IInputDevice& pad) const
{
    // The comparison with exactly 0 works because PadDevice cuts a resting stick to 0.
    return pad.LeftStickX() != 0.0f ? pad.LeftStickX() : pad.DPadX();
}

void ControllerThrottle::Describe(engine::TypeBuilder<ControllerThrottle>& type)
{
    type.Base<ControllerControl>();
}

float ControllerThrottle::Read(const IInputDevice& pad) const
{
    return TriggerOr(pad.RightTrigger(), pad.Action1(), pad.RightBumper());
}

void ControllerBrake::Describe(engine::TypeBuilder<ControllerBrake>& type)
{
    type.Base<ControllerControl>();
}

float ControllerBrake::Read(const IInputDevice& pad) const
{
    return TriggerOr(pad.LeftTrigger(), pad.Action4(), pad.LeftBumper());
}

void ControllerHandBrake::Describe(engine::TypeBuilder<ControllerHandBrake>& type)
{
    type.Base<ControllerControl>();
}

float ControllerHandBrake::Read(const IInputDevice& pad) const
{
    return pad.Action2();
}

void ControllerButtonWrapper::OnFrame()
{
    // The object has to carry a Button as well.
    Button& button = *GetComponent<Button>();
    // Asked of the engine and not of the active pad, whose Action3 stays 0 while it works windows.
    if (engine::Input::WasPressed(engine::PadButton(2)) && MenuNavigation::CanBePressed(button))
    {
        button.Press();
        button.Release();
    }
}

void ControllerGearShiftWrapper::Describe(engine::TypeBuilder<ControllerGearShiftWrapper>& type)
{
    type.Field("gearStick", &ControllerGearShiftWrapper::gearStick);
}

void ControllerGearShiftWrapper::OnFrame()
{
    const IInputDevice* const pad = InputManager::ActiveDevice();
    if (pad != nullptr && gearStick != nullptr && pad->Action4WasPressed())
    {
        gearStick->Toggle();
    }
}

void ControllerFreeMoveCamWrapper::Describe(engine::TypeBuilder<ControllerFreeMoveCamWrapper>& type)
{
    type.Field("camSpeedMultiplier", &ControllerFreeMoveCamWrapper::camSpeedMultiplier);
}

void ControllerFreeMoveCamWrapper::OnFrame()
{
    const IInputDevice* const pad = InputManager::ActiveDevice();
    // RightStickY counts down, so the sign is turned to make up positive again.
    const engine::Vector2 stick = pad != nullptr
                                      ? engine::Vector2{pad->RightStickX(), -pad->RightStickY()}
                                      : engine::Vector2();
    const bool isPushed = stick.x != 0.0f && stick.y != 0.0f;
    if (isPushed && touch == nullptr)
    {
        constexpr int touchId = 7;
        touch = std::make_shared<ObserverTouch>(*DragObserver::Instance(), touchId);
    }
    if (isPushed)
    {
        // The way grows with the length of the frame, so the speed doesn't depend on the frame
        // rate. With the stick at 0.5, a multiplier of 0.5 and 2 frames at 60, it is 0.5 units.
        touch->deltaWorldPosition = stick * (camSpeedMultiplier * engine::Time::FramesAt60());
        Drag(isMoving ? &TouchSurface::HandleColliderMoving
                      : &TouchSurface::HandleColliderBeginMove);
    }
    else if (isMoving)
    {
        // Sent once, in the first frame without a push, also when the pad is lost in the middle of
        // a drag. The touch exists by then, since isMoving follows an earlier push.
        Drag(&TouchSurface::HandleColliderEndMove);
    }
    // Set last, because the choice between beginning, moving and ending needs the state of the
    // frame before.
    isMoving = isPushed;
}

void ControllerFreeMoveCamWrapper::Drag(Step step)
{
    for (const engine::Ref<TouchSurface>& surface : GetComponents<TouchSurface>())
    {
        if (surface->Enabled())
        {
            ((*surface).*step)(*touch);
        }
    }
}
