#pragma once

#include <cstdint>
#include <string>

namespace InputManagement
{

/// What a game pad is used for now.
enum class ProfileState : std::int32_t
{
    Menu = 0,
    Gameplay = 1
};

} // namespace InputManagement

/// One game pad, as the game's controls read it. Sticks count to the right and down from -1 to 1,
/// buttons and triggers from 0 to 1.
class IInputDevice
{
public:
    virtual ~IInputDevice() = default;

    virtual std::string Name() const = 0;

    virtual float LeftStickX() const = 0;
    virtual float LeftStickY() const = 0;
    virtual float LeftStickButton() const = 0;
    virtual float RightStickX() const = 0;
    virtual float RightStickY() const = 0;
    virtual float RightStickButton() const = 0;
    virtual float DPadX() const = 0;
    virtual float DPadY() const = 0; ///< up

    /// The face buttons: below, to the right, to the left and above.
    virtual float Action1() const = 0;
    virtual bool Action1WasPressed() const = 0;
    virtual float Action2() const = 0;
    virtual bool Action2WasPressed() const = 0;
    virtual float Action3() const = 0;
    virtual bool Action3WasPressed() const = 0;
    virtual float Action4() const = 0;
    virtual bool Action4WasPressed() const = 0;

    virtual float LeftTrigger() const = 0;
    virtual float RightTrigger() const = 0;
    virtual float LeftBumper() const = 0;
    virtual float RightBumper() const = 0;

    /// The button that pauses.
    virtual float Command() const = 0;
    virtual bool CommandWasPressed() const = 0;

    virtual void SetProfileState(InputManagement::ProfileState state) = 0;
};
