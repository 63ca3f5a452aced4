/*
 * Collects the garage vehicles among this object's children and keeps one of them on show.
 * OnCreate fills the list and ties each vehicle to its saved parameters, which has to happen
 * before anything asks for the current one. Every switch goes through Show, which hides the old
 * vehicle, moves the index and shows the new one.
 */
#include "game/economy/GarageVehiclesList.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/GarageVehicle.h"
#include "game/scenes/SceneSingleton.h"

#include <algorithm>

engine::Ref<GarageVehiclesList> GarageVehiclesList::Instance()
{
    return SceneSingleton<GarageVehiclesList>::Find();
}

void GarageVehiclesList::OnCreate()
{
    Garage::GarageConfig& config = Garage::CurrentConfig();
    for (engine::Transform* child : Transform().Children())
    {
        const engine::Ref<GarageVehicle> vehicle = child->GetComponent<GarageVehicle>();
        // Children without a GarageVehicle, or whose vehicle the game lacks, are passed over. The
        // order of the rest is the order in which ShowNext and ShowPrevious step.
        if (vehicle != nullptr && GarageModel::Exists(vehicle->vehicleType))
        {
            vehicle->serializableParameters =
                config.GetSerializableParameters(vehicle->vehicleType);
            garageVehicles.push_back(vehicle);
        }
    }
}

void GarageVehiclesList::OnFirstFrame()
{
    // If the configured vehicle is not in the list, the one at the present index is shown instead,
    // so the platform does not stay empty.
    if (!TryShowSpecificVehicle(Garage::CurrentConfig().CurrentVehicleType()))
    {
        CurrentGarageVehicle().StartShowAnim();
    }
}

GarageVehicle& GarageVehiclesList::CurrentGarageVehicle() const
{
    // at() throws when the list is empty, so callers need at least one vehicle.
    return *garageVehicles.at(currentIndex);
}

void GarageVehiclesList::Show(std::size_t index)
{
    // Hiding comes first, so showing the same index again leaves the vehicle visible and replays
    // its drop.
    CurrentGarageVehicle().StartHideAnim();
    currentIndex = index;
    CurrentGarageVehicle().StartShowAnim();
}

void GarageVehiclesList::ShowNext()
{
    Show((currentIndex + 1) % garageVehicles.size());
}

void GarageVehiclesList::ShowPrevious()
{
    // Adding the size first keeps the unsigned index from wrapping below zero: with 5 vehicles,
    // index 0 gives (0 + 5 - 1) % 5 = 4.
    Show((currentIndex + garageVehicles.size() - 1) % garageVehicles.size());
}

bool GarageVehiclesList::TryShowSpecificVehicle(VehicleType vehicleType)
{
    const auto found =
        std::ranges::find(garageVehicles, GetGarageVehicleOfVehicleType(vehicleType).Get());
    if (found == garageVehicles.end())
    {
        return false;
    }
    Show(static_cast<std::size_t>(found - garageVehicles.begin()));
    return true;
}

engine::Ref<GarageVehicle> GarageVehiclesList::GetGarageVehicleOfVehicleType(
    VehicleType vehicleType) const
{
    const auto found = std::ranges::find(garageVehicles, vehicleType,
                                         [](const auto& vehicle) { return vehicle->vehicleType; });
    return found != garageVehicles.end() ? *found : nullptr;
}
