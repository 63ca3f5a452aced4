#pragma once

#include "engine/core/Component.h"

#include <string>

namespace carphysics
{

/// Applies a set-up text to the car on the same object:
///
///     # comment
///     [Drivetrain]
///     maxPower = 120
///     gearRatios = -3.4, 0, 3.6, 2.1, 1.4, 1.05
///     [Axles.frontAxle]
///     brakeFrictionTorque = 1800
///     [Axles.otherAxles.0]
///     brakeFrictionTorque = 1500
///     [Wheels]
///     tyre.friction *= 1.15
///     [BoatController?]
///     motorForce = 5600
///
/// Sections name a component of the car and, after a point, a record in it, or the number of one in
/// a list; "Wheels" means all of them. One that ends in a question mark is left out where the car
/// has no such part. "*=" multiplies what there is. A text with a mistake in it changes nothing,
/// and each mistake is logged with its line.
class Setup final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Setup>& type);

    void LoadSetup(const std::string& text);
};

} // namespace carphysics
