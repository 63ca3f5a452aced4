/*
 * Finds the loaded vehicle and its trailers, links their brakes, applies upgrades and difficulty,
 * and measures the sizes. OnVehicleLoaded runs the steps in order and raises VehicleLoaded last,
 * when trailers and vehicleSize are filled.
 */
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"
#include "game/economy/GarageUpgrades.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelElement.h"
#include "game/vehicles/Trailer.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleSettingsManager.h"

namespace VorurazIvoz::Gameplay
{

namespace
{

/// The box around a vehicle's meshes, at least as large as cameras and traffic need it.
engine::Bounds MeasureVehicle(engine::SceneObject& object)
{
    constexpr float smallest = 1.5f; // m
    engine::Bounds bounds = Util::CalculateObjectBounds(object);
    // Each side is raised on its own: 0.9 by 1.2 by 3.0 becomes 1.5 by 1.5 by 3.0.
    bounds.size = {std::max(bounds.size.x, smallest), std::max(bounds.size.y, smallest),
                   std::max(bounds.size.z, smallest)};
    return bounds;
}

/// The object that the level placed, of which the vehicle is a part.
engine::Transform& PlacedRoot(engine::Transform& part)
{
    // The search begins at the parent and stops at the nearest ancestor with a LevelElement;
    // without one the part itself is returned.
    for (engine::Ref<engine::Transform> place = part.Parent(); place != nullptr;
         place = place->Parent())
    {
        if (place->GetComponent<LevelElement>() != nullptr)
        {
            return *place;
        }
    }
    return part;
}

} // namespace

engine::Ref<::Trailer> GameManager::Trailer() const
{
    // The front one has the lowest index, thanks to the sorting in OnVehicleLoaded.
    return trailers.empty() ? engine::Ref<::Trailer>() : trailers.front();
}

void GameManager::OnVehicleLoaded()
{
    vehicle = engine::Find<::Vehicle>();
    if (vehicle == nullptr)
    {
        return;
    }
    trailers = engine::FindAll<::Trailer>();
    std::stable_sort(trailers.begin(), trailers.end(),
                     [](const auto& a, const auto& b) { return a->index < b->index; });
    for (const engine::Ref<::Trailer>& trailer : trailers)
    {
        trailer->BrakeWith(*vehicle);
    }
    const Settings::LevelSettings& selected = GameSettings::Instance().levelSettings;
    Garage::GarageUpgrades::LoadUpgradedVantorCarSettings(selected.VehicleType());
    VehicleSettings::VehicleSettingsManager::FitToDifficulty(*vehicle, selected.GameDifficulty());
    // Started only after upgrades and difficulty have been applied to the settings.
    vehicle->StartDrivetrain();
    vehicle->VehicleCollision.Add(this, &GameManager::HandleVehicleCollision);
    SetupVehicleSize();
    VehicleLoaded();
}

void GameManager::SetupVehicleSize()
{
    engine::Transform& root = PlacedRoot(vehicle->Transform());
    const engine::Vector3 position = root.Position();
    const engine::Quaternion rotation = root.Rotation();
    // Boxes along the world axes grow when the object is turned: 10 m by 2.5 m at 45 degrees would
    // measure about 8.8 m both ways. So everything is measured unrotated at the origin and put
    // back afterwards.
    root.SetPose({}, engine::Quaternion::Identity());

    // Emptied first, since the trailers' boxes are appended below and would pile up with each
    // load.
    vehicleSize = {};
    vehicleSize.cabBounds = MeasureVehicle(vehicle->Object());
    vehicleSize.totalBounds = vehicleSize.cabBounds;
    for (const engine::Ref<::Trailer>& trailer : trailers)
    {
        vehicleSize.trailersBounds.push_back(MeasureVehicle(trailer->Object()));
        vehicleSize.totalBounds.Encapsulate(vehicleSize.trailersBounds.back());
    }
    root.SetPose(position, rotation);
}

} // namespace VorurazIvoz::Gameplay
