#pragma once

#include "engine/core/Component.h"

namespace carphysics
{

/// A tank on a child object of a vehicle. An engine whose tanks are all empty gives no torque.
class FuelTank final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<FuelTank>& type);

    float TankCapacity() const { return tankCapacity; } ///< l
    void SetTankCapacity(float litres);

    float CurrentFuel() const { return currentFuel; } ///< l, at most what fits in
    void SetCurrentFuel(float litres);

    float tankWeight = 10.0f;   ///< when empty, kg
    float fuelDensity = 0.737f; ///< kg/l

private:
    float tankCapacity = 50.0f;
    float currentFuel = 50.0f;
};

} // namespace carphysics
