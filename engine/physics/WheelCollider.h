#pragma once

#include "engine/core/Component.h"
#include "engine/core/Quaternion.h"

#include <memory>
#include <optional>

namespace engine
{

class Rigidbody;
struct WheelState;

/// Where a wheel stands on the ground.
struct WheelContact
{
    Vector3 point;
    Vector3 normal;
    Ref<Collider> collider;
    float load = 0.0f; ///< N
};

/// A sprung wheel of a body, for cars that need no more than that. Its object stands where the
/// wheel is when the suspension is fully pressed in.
class WheelCollider final : public Component
{
public:
    WheelCollider();
    ~WheelCollider() override;
    static void Describe(TypeBuilder<WheelCollider>& type);

    // --- Settings

    float radius = 0.35f;              ///< m
    float suspensionDistance = 0.2f;   ///< how far the wheel can hang down, m
    float suspensionSpring = 35000.0f; ///< N/m
    float suspensionDamper = 4500.0f;  ///< Ns/m
    float forwardGrip = 1.0f;          ///< greatest force along the wheel per load
    float sidewaysGrip = 1.0f;         ///< greatest force across the wheel per load

    /// Looks for the ground once in so many physics steps, and takes it for even in between. Higher
    /// numbers save time where there are many cars.
    int stepsPerLook = 1;

    // --- What drives it

    /// Nm. Positive drives forward.
    void SetMotorTorque(float torque);
    void SetBrakeTorque(float torque);

    /// Degrees, to the right.
    void SetSteerAngle(float degrees) { steerAngle = degrees; }

    // --- Where it is

    /// As of the last physics step; none in the air.
    const std::optional<WheelContact>& Contact() const { return contact; }

    /// Where the visible wheel belongs: moved by the suspension, steered and rolling.
    Vector3 WheelPosition() const;
    Quaternion WheelRotation() const;

    /// Puts the visible wheel there.
    void PlaceModel(engine::Transform& model) const;

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Simulation;

    // What happens in a physics step, each for all wheels in turn. The simulation asks several
    // times for grip, since every wheel's force changes what the others have to hold.
    void BeginStep(float seconds);
    void Grip(float seconds);
    void EndStep(float seconds);

    void FindGround();
    void StandOn(const WheelContact& ground, float depth);
    void WakeBody();

    /// The body that the wheel carries; null when there is none.
    const Ref<Rigidbody>& Carried();

    float motorTorque = 0.0f;
    float brakeTorque = 0.0f;
    float steerAngle = 0.0f;

    Ref<Rigidbody> body;
    std::optional<WheelContact> contact;
    bool isOnScenery = false; ///< and not on something that moves
    int stepsSinceLook = 0;
    float compression = 0.0f; ///< of the suspension, m
    float rolled = 0.0f;      ///< degrees
    std::unique_ptr<WheelState> state;
};

} // namespace engine
