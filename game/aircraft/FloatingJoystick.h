#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <array>

class AnalogInputHelper;
class ObserverTouch;

/// Base of the sticks that aeroplanes are flown with: a stick comes up under the finger, follows it
/// within a ring, and springs back. It feeds "CyclicUpDown" and "CyclicLeftRight".
class FloatingJoystick : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<FloatingJoystick>& type);

    bool useJoy() const { return _useJoy; }

    /// Also tells the level's FlightManager.
    void SetUseJoy(bool use);
    void UseJoystick_START() { SetUseJoy(true); }
    void UseJoystick_STOP();

    /// Puts ring and knob to the middle.
    void ResetJoy();

    void OnFirstFrame() override;
    void OnEnable() override;
    void OnFrame() override;

protected:
    virtual void HandleTouchDown(ObserverTouch& touch);
    virtual void HandleTouchUp(ObserverTouch& touch);

    /// Forgets the finger.
    void LetGo();

    float joystickRange = 20.0f;                ///< way of the knob from the middle
    float iPhoneAspectMultiplier = 1.5f;        ///< of that, on very wide screens
    float joystickSensivity = 20.0f;            ///< how quickly the knob follows the finger, 1/s
    bool lockJoy = false;                       ///< the joystick stays where it is
    engine::Ref<engine::Transform> joystickPad; ///< the knob
    engine::Ref<engine::Transform> joystickOuterRing;
    engine::Ref<engine::Transform> joystickTotal; ///< both

private:
    void FollowFinger();
    void SpringBack();

    std::array<engine::Ref<AnalogInputHelper>, 2> inputHelpers; ///< up and down, left and right
    engine::Vector2 value;
    bool _useJoy = false;
    bool firstTouch = false; ///< the joystick stands under the finger
    int currentTouchFingerId = -1;
    engine::Vector3 joyDefPos; ///< its middle for the present finger
};

/// A stick that is faint until it is touched.
class FlightJoystick final : public FloatingJoystick
{
public:
    static void Describe(engine::TypeBuilder<FlightJoystick>& type);

    void OnFirstFrame() override;

    /// The flight is over for now: nobody holds the stick.
    void FinishAction();

private:
    void HandleVehicleLoaded();
    void HandleTouchDown(ObserverTouch& touch) override;
    void HandleTouchUp(ObserverTouch& touch) override;
    void PadVisualEffect(bool fullAlpha);
};

/// A stick that rests while no level is played.
class JoystickController final : public FloatingJoystick
{
public:
    JoystickController() { joystickSensivity = 15.0f; }

    static void Describe(engine::TypeBuilder<JoystickController>& type);

    void OnCreate() override;

private:
    void HandleVehicleLoaded();
    void HandleGameFinished();
};
