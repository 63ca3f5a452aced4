#pragma once

#include "engine/input/InputSource.h"
#include "game/controls/pads/IInputDevice.h"

/// A pad that is connected to the machine. It drives only while no window wants its buttons, and
/// what was pressed in a window doesn't drive before it is let go.
class PadDevice final : public IInputDevice
{
public:
    PadDevice(const engine::GamePad& pad, InputManagement::ProfileState state);

    int Id() const { return id; }

    /// The player does something with this pad.
    bool IsInUse() const;

    std::string Name() const override { return name; }
    float LeftStickX() const override;
    float LeftStickY() const override;
    float LeftStickButton() const override { return Button(8); }
    float RightStickX() const override;
    float RightStickY() const override;
    float RightStickButton() const override { return Button(9); }
    float DPadX() const override;
    float DPadY() const override { return Driving().directionPad.y; }
    float Action1() const override { return Button(0); }
    bool Action1WasPressed() const override { return WasPressed(0); }
    float Action2() const override { return Button(1); }
    bool Action2WasPressed() const override { return WasPressed(1); }
    float Action3() const override { return Button(2); }
    bool Action3WasPressed() const override { return WasPressed(2); }
    float Action4() const override { return Button(3); }
    bool Action4WasPressed() const override { return WasPressed(3); }
    float LeftTrigger() const override;
    float RightTrigger() const override;
    float LeftBumper() const override { return Button(4); }
    float RightBumper() const override { return Button(5); }
    float Command() const override { return Button(10); }
    bool CommandWasPressed() const override { return WasPressed(10); }
    void SetProfileState(InputManagement::ProfileState state) override;

private:
    /// As the pad stands; at rest while it works windows.
    engine::GamePad Driving() const;
    engine::GamePad Now() const;
    float Button(int number) const;
    bool WasPressed(int number) const;

    const int id;
    const std::string name;
    InputManagement::ProfileState profile;
};
