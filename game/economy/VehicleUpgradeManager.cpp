/*
 * Brings together the two halves of a vehicle's upgrades: what a level is worth, from the
 * configuration, and how many levels the player has, from the stored documents. Loading by vehicle
 * type reads the configuration first and then lays the stored levels over it, while loading by
 * path stops after the configuration. Saving goes the other way and writes names and levels alone.
 * Both loads replace CurrentUpgrades, which hands out the same object that the caller gets.
 */
#include "game/economy/VehicleUpgradeManager.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/TypeBuilder.h"

#include <algorithm>

namespace VorurazIvoz::VehicleModifications
{

void UpgradeState::Describe(engine::TypeBuilder<UpgradeState>& type)
{
    type.Property("Name", &UpgradeState::Name).Property("Level", &UpgradeState::Level);
}

void UpgradesState::Describe(engine::TypeBuilder<UpgradesState>& type)
{
    type.Property("states", &UpgradesState::states);
}

VehicleUpgradeManager& VehicleUpgradeManager::Instance()
{
    return engine::OnePerWorld([] { return new VehicleUpgradeManager; });
}

std::string VehicleUpgradeManager::CreateSettingsPath(VehicleType vehicleType)
{
    return "VehicleUpgrades/" + engine::NameOf(vehicleType) + "_UpgradesConfig";
}

std::string VehicleUpgradeManager::CreateStateFilePath(VehicleType vehicleType)
{
    return "VehicleUpgradeState/" + engine::NameOf(vehicleType);
}

std::shared_ptr<VehicleUpgrades> VehicleUpgradeManager::LoadUpgrades(const std::string& path)
{
    // The old set is dropped even when nothing is found, so CurrentUpgrades is null after a failed
    // load.
    CurrentUpgrades = XMLResourcesDataManager::LoadData<VantorCarUpgrades>(path);
    if (CurrentUpgrades != nullptr)
    {
        // LoadUpgradesState searches the Upgrades list, so the list has to be filled before any
        // levels are laid over it.
        CurrentUpgrades->InitUpgrades();
    }
    else
    {
        engine::LogInfo("Settings not found at " + path);
    }
    return CurrentUpgrades;
}

std::shared_ptr<VehicleUpgrades> VehicleUpgradeManager::LoadUpgrades(VehicleType vehicleType)
{
    const std::shared_ptr<VehicleUpgrades> upgrades = LoadUpgrades(CreateSettingsPath(vehicleType));
    if (upgrades != nullptr)
    {
        LoadUpgradesState(vehicleType, *upgrades);
    }
    return upgrades;
}

void VehicleUpgradeManager::LoadUpgradesState(VehicleType vehicleType, VehicleUpgrades& upgrades)
{
    const auto stored = DocsDataManager::LoadData<UpgradesState>(CreateStateFilePath(vehicleType));
    if (stored == nullptr)
    {
        // Without a stored document the upgrades keep the levels that they were loaded with.
        return;
    }
    for (const std::shared_ptr<UpgradeState>& state : stored->states)
    {
        if (state == nullptr)
        {
            continue;
        }
        // Levels are matched by name, not by position, so the order of the list may change between
        // saving and loading. A stored name that no upgrade bears is passed over, and an upgrade
        // without a stored entry keeps its level. The level is set directly, without raising
        // LevelChanged.
        const auto upgrade = std::ranges::find(upgrades.Upgrades, state->Name,
                                               [](const auto& entry) { return entry->Name(); });
        if (upgrade != upgrades.Upgrades.end())
        {
            (*upgrade)->Level = state->Level;
        }
    }
}

void VehicleUpgradeManager::SaveUpgradesState(VehicleType vehicleType,
                                              const VehicleUpgrades& upgrades)
{
    std::vector<std::shared_ptr<UpgradeState>> states;
    for (const std::shared_ptr<VehicleUpgrade>& upgrade : upgrades.Upgrades)
    {
        states.push_back(
            std::make_shared<UpgradeState>(UpgradeState{upgrade->Name(), upgrade->Level}));
    }
    SaveData(CreateStateFilePath(vehicleType),
             UpgradesState{engine::Array<std::shared_ptr<UpgradeState>>(std::move(states))});
}

void VehicleUpgradeManager::ApplyUpgrade(::Vehicle& vehicle, VehicleType vehicleType)
{
    // This loads configuration and levels again on each call, and so replaces CurrentUpgrades as
    // well.
    ApplyUpgrade(vehicle, LoadUpgrades(vehicleType));
}

void VehicleUpgradeManager::ApplyUpgrade(::Vehicle& vehicle,
                                         const std::shared_ptr<VehicleUpgrades>& upgrades)
{
    if (upgrades != nullptr)
    {
        upgrades->ApplyUpgrades(vehicle);
    }
}

} // namespace VorurazIvoz::VehicleModifications
