#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

class AnalogInputHelper;
class ObserverTouch;

/// The throttle lever of an aeroplane: it stays where the player leaves it. A bar beside it shows
/// the speed.
class ThrottleController final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ThrottleController>& type);

    /// Null while nobody flies.
    static engine::Ref<ThrottleController> Instance();

    /// Pushes the lever by a share of its way, as keys and pads do.
    void Push(float share);

    void ResetSlider();
    void HandleRespawnAirplane();
    bool CheckDeadZone() const;

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void OnTouchDown(ObserverTouch& touch);
    void OnTouchUp(ObserverTouch& touch);

    void HandleSetThrottle(float value, bool inAir);
    void HandleBreakButton(bool) { Close(); }
    void HandleGameFinished();
    void HandleVehicleLoaded();
    void BindToFlight();

    /// Measures the way of the lever, once.
    void Init();
    void FollowFinger();

    void UpdateLeverValue();
    void SetZeroVal();

    /// Brings the lever to rest at once, also under a thumb that holds it.
    void Close();

    void PlaceLever(float height);

    /// The height of the finger in the world of the interface.
    float FingerHeight() const;

    // Settings
    float sensitivity = 4.0f; ///< how quickly the output follows the lever, 1/s
    float deadZone = 0.075f;
    float defaultValue = 0.0f;
    engine::Ref<engine::Transform> leverTrans;
    engine::Ref<engine::Transform> leverTrans_MAX; ///< where the lever ends
    engine::Ref<engine::Transform> barGreenParent; ///< may be absent

    // State
    engine::Ref<AnalogInputHelper> control;
    bool initialized = false;
    int currentTouchFingerId = -1; ///< -1: nobody holds the lever
    float touchDownPos = 0.0f;     ///< height of the finger
    float diffPos = 0.0f;          ///< from the lever to the finger that holds it
    float clampLeverValueMin = 0.0f;
    float clampLeverValueMax = 0.0f;
    float leverTargetPos = 0.0f;
    float value = 0.0f;
    float targetValue = 0.0f;
};

/// Brakes an airliner that has landed. Hidden until then.
class BreakButton final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BreakButton>& type);

    /// Null in a scene without one.
    static engine::Ref<BreakButton> Instance();

    static void Show();
    static void Hide();
    static bool IsShown();

    /// As a finger does; nothing while it is hidden.
    static void Press();

    void OnFirstFrame() override;

private:
    void HandleTouchDown(ObserverTouch&) { Press(); }
    void HandleVehicleLoaded() { Hide(); }
};
