#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <cstdint>
#include <vector>

/// One of a thing's own axes, or its opposite.
enum class RotationAxis : std::int32_t
{
    X = 0,
    Y = 1,
    Z = 2,
    minusX = 3,
    minusY = 4,
    minusZ = 5
};
void Describe(engine::TypeBuilder<RotationAxis>& type);

/// Turns a boat's rudders and propellers as the player steers and gives throttle. Propellers next
/// to each other turn opposite ways.
class RuddersAndPropellersRotation final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<RuddersAndPropellersRotation>& type);

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void SpeedUpPropellers(float throttle, float brakes);
    void TurnPropellers();
    void TurnRudders(float steer);

    std::vector<engine::Ref<engine::Transform>> rudders;
    float maxRudderAngle = 45.0f;      ///< degrees
    float rudderRotationAngle = 20.0f; ///< degrees per second
    float rudderStartYRotation = 0.0f; ///< of the first rudder at rest, degrees
    RotationAxis ruddersRotationAxle = RotationAxis::Y;

    std::vector<engine::Ref<engine::Transform>> propellers;
    float propellersRotationAngle = 0.0f; ///< degrees per second
    RotationAxis propellersRotationAxle = RotationAxis::Z;
    float dx = 15.0f; ///< how much quicker they get in 1/60 s
};
