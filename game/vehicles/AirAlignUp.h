#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace carphysics
{
class CarDynamics;
}
namespace engine
{
class Rigidbody;
}
class BikeDynamics;

/// What turns a body upright that leans, about its own axes, for a strength of 1; it keeps its
/// heading.
engine::Vector3 UprightTorque(const engine::Transform& body);

/// Turns a vehicle upright while it flies, so that it lands on its wheels. Each kind of vehicle has
/// its own class below.
template <class Dynamics>
class AirAlignUp : public engine::Component
{
public:
    void OnFirstFrame() override;
    void OnPhysicsStep() override;

protected:
    float strength = 5.0f;

private:
    engine::Ref<Dynamics> dynamics;
    engine::Ref<engine::Rigidbody> rb;
};

class CarAirAlignUp final : public AirAlignUp<carphysics::CarDynamics>
{
public:
    static void Describe(engine::TypeBuilder<CarAirAlignUp>& type);
};

class BikeAirAlignUp final : public AirAlignUp<BikeDynamics>
{
public:
    static void Describe(engine::TypeBuilder<BikeAirAlignUp>& type);
};
