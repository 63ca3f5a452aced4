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

    float LeftStickX() const override;
    float LeftStickY() const override;
    float RightStickX() const override;
    float RightStickY() const override;
    float DPadX() const override;
    float Action1() const override { return Button(0); }
    bool Action1WasPressed() const override { return WasPressed(0); }
    float Action2() const override { return Button(1); }
    float Action4() const override { return Button(3); }
    bool Action4WasPressed() const override { return WasPressed(3); }
    float LeftTrigger() const override;
    float RightTrigger() const override;
    float LeftBumper() const override { return Button(4); }
    float RightBumper() const override { return Button(5); }
    void SetProfileState(InputManagement::ProfileState state) override;

private:
    /// As the pad stands; at rest while it works windows.
    engine::GamePad Driving() const;
    engine::GamePad Now() const;
    float Button(int number) const;
    bool WasPressed(int number) const;

    const int id;
    InputManagement::ProfileState profile;
};
