/*
 * Keeps the fuel between 0 and the capacity whenever either is set through its setter.
 */
#include "engine/carphysics/FuelTank.h"

#include "engine/core/TypeBuilder.h"

namespace carphysics
{

void FuelTank::Describe(engine::TypeBuilder<FuelTank>& type)
{
    type.Field("tankCapacity", &FuelTank::tankCapacity)
        .Field("currentFuel", &FuelTank::currentFuel)
        .Field("tankWeight", &FuelTank::tankWeight)
        .Field("fuelDensity", &FuelTank::fuelDensity);
}

void FuelTank::SetTankCapacity(float litres)
{
    tankCapacity = std::max(litres, 0.0f);
    // Only after the new capacity is stored: 50 l in a tank cut to 30 l become 30.
    SetCurrentFuel(currentFuel);
}

void FuelTank::SetCurrentFuel(float litres)
{
    currentFuel = std::clamp(litres, 0.0f, tankCapacity);
}

} // namespace carphysics
