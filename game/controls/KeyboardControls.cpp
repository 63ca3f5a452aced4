/*
 * Turns the keys that are held or freshly pressed into driving, flying or looking, once a frame.
 * While input is for driving, OnFrame picks one of Look, Fly and Drive and then lets PressButtons
 * handle single key strokes; otherwise LetGo sets the key values back to 0. Steering, brakes and
 * the stick reach the vehicle through the key fields of PlayerInput, whereas Fly pushes the
 * ThrottleController itself. Only hasBraked and standingTime last from frame to frame: with them
 * Shift tells braking to a stop from wanting to go the other way.
 */
#include "game/controls/KeyboardControls.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/input/InputLayer.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/aircraft/FlightManager.h"
#include "game/aircraft/ThrottleController.h"
#include "game/cameras/CameraPositionCommand.h"
#include "game/controls/GearStick.h"
#include "game/controls/PlayerInput.h"
#include "game/controls/VehicleCommands.h"
#include "game/controls/pads/InputManager.h"
#include "game/level/GameManager.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointManager.h"
#include "game/mission/binoculars/BinocularsCameraCollider.h"
#include "game/mission/hints/HintsManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/ui/buttons/SwitchButton.h"
#include "game/vehicles/EmergencyLights.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleSettingsManager.h"

#include <algorithm>

using engine::Key;
using VorurazIvoz::Cameras::CameraPositionCommand;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::VehicleSettings::VehicleSettingsManager;

namespace
{

/// Also since a window was open: who holds a key drives as soon as that is possible.
bool IsHeld(Key key)
{
    return engine::Input::IsHeld(key);
}

bool IsHeld(Key arrow, char letter)
{
    return IsHeld(arrow) || IsHeld(engine::KeyOf(letter));
}

bool WasPressed(char letter)
{
    return engine::InputLayer::Ground().WasPressed(engine::KeyOf(letter));
}

bool WasPressed(Key arrow, char letter)
{
    return engine::InputLayer::Ground().WasPressed(arrow) || WasPressed(letter);
}

/// -1, 0 or 1, for two keys that mean opposite things.
float Between(bool isLower, bool isUpper)
{
    // Both keys at once cancel out to 0, the same as neither.
    return (isUpper ? 1.0f : 0.0f) - (isLower ? 1.0f : 0.0f);
}

/// The lever, where the vehicle doesn't choose reverse by itself.
engine::Ref<GearStick> Lever()
{
    return PlayerInput::Instance().ManualReverse() ? engine::Ref<GearStick>()
                                                   : engine::Find<GearStick>();
}

/// At a stop of the mission, or just past it, so that who brakes there means to stand.
bool IsAtStop(const engine::Transform& vehicle)
{
    const engine::Ref<WaypointManager> route = WaypointManager::Instance();
    const engine::Ref<Waypoint> next = route != nullptr ? route->ActiveWaypoint() : nullptr;
    if (next == nullptr || next->IsVisited() || !next->MustStop())
    {
        return false;
    }
    const float length = next->Box()->Size().z;
    // The distance alone would also count a vehicle that is still on its way. With a box 12 long
    // around the waypoint's origin, a vehicle on its axis counts from 6 before the centre to 12
    // past it.
    return Distance(next->Center(), vehicle.Position()) < length &&
           next->Transform().ToLocalPoint(vehicle.Position()).z > -0.5f * length;
}

// Press and release follow within one call, so a command that acts on the release, as
// InverseCameraCommand does, is set off in the same frame.
void Click(Button& button)
{
    button.Press();
    button.Release();
}

/// Not every vehicle has such a button, and some come and go.
template <class Command>
void ClickButtonOf()
{
    if (const engine::Ref<Command> command = engine::Find<Command>())
    {
        Click(*command->button);
    }
}

} // namespace

void KeyboardControls::OnFrame()
{
    // Runs before Shift and also while a window has the input, so letting go of the keys there
    // ends the braking too. It takes all four keys to be up: going from S straight to W keeps the
    // flag.
    hasBraked = hasBraked && (IsHeld(Key::Up, 'w') || IsHeld(Key::Down, 's'));
    const engine::Ref<BinocularsCameraCollider> view = BinocularsCameraCollider::Instance();
    if (InputManager::IsInputForDriving())
    {
        if (view != nullptr && view->IsLooking())
        {
            Look(*view);
        }
        else
        {
            VehicleSettingsManager::Instance().IsFlying() ? Fly() : Drive();
        }
        PressButtons();
    }
    else
    {
        LetGo();
    }
}

void KeyboardControls::PressButtons()
{
    const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance();
    if (WasPressed('r') && recorder != nullptr && recorder->RewindOnDemandActive())
    {
        recorder->StartRewind();
    }
    if (engine::InputLayer::Ground().WasPressed(Key::Return))
    {
        // Both: the hint at a bus stop is the one that asks for the doors.
        if (const engine::Ref<Hints::HintsManager> hints = Hints::HintsManager::Instance())
        {
            hints->Confirm();
        }
        ClickButtonOf<ChangeDoorCommand>();
    }
    if (WasPressed('h'))
    {
        ClickButtonOf<CarHornCommand>();
    }
    if (WasPressed('e'))
    {
        ClickButtonOf<ToggleSirenCommand>();
    }
    if (WasPressed('c'))
    {
        const std::vector<engine::Ref<CameraPositionCommand>> cameras =
            engine::FindAll<CameraPositionCommand>();
        // The button that is switched on marks the present view.
        const auto shown = std::ranges::find_if(
            cameras, [](const auto& camera) { return camera->button->State(); });
        if (!cameras.empty())
        {
            // None is shown after the player has turned the view.
            const bool isFirstNext = shown == cameras.end() || std::next(shown) == cameras.end();
            Click(*(isFirstNext ? cameras.front() : *std::next(shown))->button);
        }
    }
}

// PlayerInput keeps the key values until they are written again, so without this the vehicle would
// go on with the last ones after a window opens or this component is disabled.
void KeyboardControls::LetGo()
{
    PlayerInput& player = PlayerInput::Instance();
    player.keySteer = player.keyBrakes = player.keyHandBrake = 0.0f;
    player.keyCyclicUpDown = player.keyCyclicLeftRight = 0.0f;
    player.keyThrottle = 0.0f;
}

void KeyboardControls::Fly()
{
    constexpr float throttleSpeed = 0.7f; // 1/s
    PlayerInput& player = PlayerInput::Instance();
    player.keyCyclicUpDown = Between(IsHeld(Key::Down), IsHeld(Key::Up));
    player.keyCyclicLeftRight = Between(IsHeld(Key::Left), IsHeld(Key::Right));

    // Before it takes off, up means to go, as in other vehicles.
    const engine::Ref<FlightManager> flight = FlightManager::Instance();
    // On the ground the up arrow counts for the throttle as well as for the stick; when coming
    // down it is the stick alone, so that a landing doesn't turn into a new start.
    const bool mustGo =
        flight != nullptr && flight->flightSim->IsOnLand() && !flight->IsComingDown();
    float push = Between(IsHeld(engine::KeyOf('s')),
                         IsHeld(engine::KeyOf('w')) || (mustGo && IsHeld(Key::Up)));
    bool mustBrake = IsHeld(Key::Space);
    if (const IInputDevice* const pad = InputManager::ActiveDevice())
    {
        player.keyCyclicUpDown -= pad->LeftStickY();
        player.keyCyclicLeftRight += pad->LeftStickX();
        // Keys and pad add up without a limit here: W with the right trigger at 0.5 makes 1.5,
        // which moves the lever by 1.05 a second.
        push += pad->RightTrigger() - pad->LeftTrigger();
        mustBrake = mustBrake || pad->Action2() > 0.0f;
    }
    if (const engine::Ref<ThrottleController> lever = ThrottleController::Instance())
    {
        // Scaled by the frame's time, so the lever moves at the same speed at any frame rate.
        lever->Push(push * throttleSpeed * engine::Time::Delta());
    }
    if (mustBrake)
    {
        BreakButton::Press();
    }
}

void KeyboardControls::Look(BinocularsCameraCollider& view)
{
    const float angle = 25.0f * engine::Time::Delta(); // degrees
    // Up and left are the negative directions here. A frame of 0.02 s turns the view by half a
    // degree.
    view.Turn(angle * Between(IsHeld(Key::Up, 'w'), IsHeld(Key::Down, 's')),
              angle * Between(IsHeld(Key::Left, 'a'), IsHeld(Key::Right, 'd')));
    const IInputDevice* const pad = InputManager::ActiveDevice();
    if (engine::InputLayer::Ground().WasPressed(Key::Return) ||
        (pad != nullptr && pad->Action1WasPressed()))
    {
        view.PickMiddle();
    }
}

void KeyboardControls::Drive()
{
    PlayerInput& player = PlayerInput::Instance();
    player.keySteer = Between(IsHeld(Key::Left, 'a'), IsHeld(Key::Right, 'd'));
    player.keyHandBrake = IsHeld(Key::Space) ? 1.0f : 0.0f;

    // 1 is ahead and -1 is back, whatever the gear; Shift needs it in this form, before the sign
    // is turned round below.
    float wanted = Between(IsHeld(Key::Down, 's'), IsHeld(Key::Up, 'w'));
    // There is no lever while ManualReverse() is on. Down then simply means the brakes, and
    // nothing is shifted here.
    if (const engine::Ref<GearStick> lever = Lever())
    {
        Shift(*lever, wanted);
        // In reverse the throttle leads backwards.
        wanted *= lever->State() == 0 ? -1.0f : 1.0f;
    }
    player.keyThrottle = std::max(wanted, 0.0f);
    player.keyBrakes = std::max(-wanted, 0.0f);
}

// Shifts only when the key against the present gear is used: up in reverse, down otherwise. Runs
// once a frame from Drive, since standingTime adds up the time of each call.
void KeyboardControls::Shift(GearStick& lever, float wanted)
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    const engine::Ref<Vehicle> vehicle =
        level != nullptr ? level->Vehicle() : engine::Ref<Vehicle>();
    if (vehicle == nullptr)
    {
        return;
    }
    constexpr float slow = 1.0f; // m/s
    const bool isStanding = vehicle->Velocity() < slow;
    const bool isInReverse = lever.State() == 0;
    const bool isPressed = isInReverse ? WasPressed(Key::Up, 'w') : WasPressed(Key::Down, 's');
    const bool isHeld = isInReverse ? wanted > 0.0f : wanted < 0.0f;

    // Who brakes to a stop stands until the key is pressed again, as in a bay. Who wants to go
    // ahead and still rolled back stands for a moment only.
    constexpr float moment = 0.5f; // s
    standingTime = isStanding ? standingTime + engine::Time::Delta() : 0.0f;
    const bool goesAhead = isInReverse && standingTime > moment && !IsAtStop(vehicle->Transform());
    // Holding S at 5 m/s sets the flag, and it stays set below 1 m/s, so the vehicle stops without
    // going into reverse. Letting go clears it in OnFrame, and the next press of S shifts. In
    // reverse with W held, half a second of standing clears it as well, except at a stop of the
    // mission.
    hasBraked = !isPressed && !goesAhead && (hasBraked || (isHeld && !isStanding));
    // A key that has been held since before the vehicle could drive shifts too, as isHeld is
    // enough when no braking came before it.
    if ((isPressed || isHeld) && !hasBraked && isStanding && vehicle->CanDrive())
    {
        lever.Toggle();
    }
}
