#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <cstdint>
#include <vector>

namespace engine
{
class Camera;
class Rigidbody;
} // namespace engine
class AnalogInputHelper;
class ObserverTouch;

/// What a lever drives with.
enum class AnalogBarControllerType : std::int32_t
{
    vertical = 0,   ///< throttle above the middle, brakes below it
    horizontal = 1, ///< the rudder
    heli = 2        ///< throttle alone
};
void Describe(engine::TypeBuilder<AnalogBarControllerType>& type);

/// A lever that follows the finger and springs back. Two bars and two rows of dots beside it show
/// how far it is moved, or how fast the boat is.
class AnalogBarController final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AnalogBarController>& type);

    /// Lets the lever rest.
    void ResetSlider();

    /// The same for its button: nothing happens to the controls while a finger holds the lever.
    void ResetSliderButton();

    bool CheckDeadZone() const;

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    /// Measures the way of the lever, which rests; it moves with the controls when they slide in.
    void Init();

    void OnTouchDown(ObserverTouch& touch);
    void OnTouchUp(ObserverTouch& touch);
    void HandleVehicleLoaded();
    void HandleGameFinished();
    void HandleEndAnimationStarted();

    void FollowFinger();
    void ShowInput(); ///< while nobody holds the lever: that of keys, or of the level
    void SetTargetValue();
    void UpdateLeverValue();
    void SetInput();
    void ShowVelocity();
    void ShowBars(float red, float green);
    void SetDots(float red, float green);

    bool IsHorizontal() const { return type == AnalogBarControllerType::horizontal; }

    /// The coordinate that the lever moves along.
    float& Along(engine::Vector3& position) const
    {
        return IsHorizontal() ? position.x : position.y;
    }

    std::vector<engine::Ref<engine::SceneObject>> dotsRed;
    std::vector<engine::Ref<engine::SceneObject>> dotsGreen;
    AnalogBarControllerType type = AnalogBarControllerType::vertical;
    float sensitivity = 4.0f; ///< how quickly the value follows the lever
    engine::Ref<engine::Transform> leverTrans;
    engine::Ref<engine::Transform> leverTrans_MAX; ///< where the lever ends
    engine::Ref<engine::Transform> barRedParent;
    engine::Ref<engine::Transform> barGreenParent;
    bool showRigidVelocityOnBars = false;
    float velocityOnBarFactor = 0.15f; ///< share of the bar for each m/s
    float deadZone = 0.075f;           ///< so near to rest the lever snaps to it

    std::vector<engine::Ref<AnalogInputHelper>> inputHelpers;
    engine::Ref<engine::Camera> observerCamera;
    engine::Ref<engine::Rigidbody> rigid; ///< whose speed is shown
    bool initialized = false;
    bool steeringEnabled = true;
    int currentTouchFingerId = -1; ///< -1: nobody holds the lever
    engine::Vector3 leverTargetPos;
    engine::Vector3 leverDefaultLocalPosition;
    float clampLeverValueMin = 0.0f;
    float clampLeverValueMax = 0.0f;
    float value = 0.0f;
    float targetValue = 0.0f;
    float defaultValue = 0.0f;
};
