#pragma once

#include "engine/core/Array.h"
#include "game/economy/VehicleUpgrades.h"
#include "game/level/VehicleType.h"
#include "game/saving/DocsDataManager.h"
#include "game/saving/ResourcesDataManager.h"

namespace VorurazIvoz::VehicleModifications
{

struct UpgradeState
{
    std::string Name;
    float Level = 0.0f;

    static void Describe(engine::TypeBuilder<UpgradeState>& type);
};

/// The levels of a vehicle's upgrades, as they are stored.
struct UpgradesState
{
    engine::Array<std::shared_ptr<UpgradeState>> states;

    static void Describe(engine::TypeBuilder<UpgradesState>& type);
};

/// Loads a vehicle's upgrades with the player's levels, and gives them to a car. Nothing of the
/// game offers these upgrades yet: the garage's are whole set-ups (see GarageUpgrades).
class VehicleUpgradeManager final : private DocsDataManager, private XMLResourcesDataManager
{
public:
    static VehicleUpgradeManager& Instance();

    /// Null where there is no configuration.
    std::shared_ptr<VehicleUpgrades> LoadUpgrades(VehicleType vehicleType);
    std::shared_ptr<VehicleUpgrades> LoadUpgrades(const std::string& path);

    void LoadUpgradesState(VehicleType vehicleType, VehicleUpgrades& upgrades);
    void SaveUpgradesState(VehicleType vehicleType, const VehicleUpgrades& upgrades);

    void ApplyUpgrade(::Vehicle& vehicle, VehicleType vehicleType);

    /// @param upgrades null changes nothing
    void ApplyUpgrade(::Vehicle& vehicle, const std::shared_ptr<VehicleUpgrades>& upgrades);

    static std::string CreateSettingsPath(VehicleType vehicleType);
    static std::string CreateStateFilePath(VehicleType vehicleType);

    std::shared_ptr<VehicleUpgrades> CurrentUpgrades; ///< loaded last
};

} // namespace VorurazIvoz::VehicleModifications
