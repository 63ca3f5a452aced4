/*
 * Follows one vehicle choice through the garage configuration. Text files in the scene give the
 * number of upgrades, a listener notes the announced vehicle, and a save followed by a load shows
 * what is remembered. The configuration belongs to a singleton, and the first check expects it
 * untouched, with type -1 and no vehicles.
 */
#include "game/economy/GarageConfigDataManager.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace Garage;

namespace
{

std::vector<VehicleType> told;

void NoteVehicle(VehicleType vehicle)
{
    told.push_back(vehicle);
}

} // namespace

TEST(GarageConfig, CountsUpgradesOnceAndRemembersTheVehicle)
{
    const std::string upgrades = "VantorCarSettingsUpgrades/Quarnel/";
    // Level 1 has two files here, yet the maximum asked for below is 2: the trailer file adds no
    // level, and neither does the readme.
    const GameScene scene("", {{upgrades + "upgradeLevel01.txt", "1"},
                               {upgrades + "upgradeLevel01_trailer.txt", "1"},
                               {upgrades + "upgradeLevel02.txt", "2"},
                               {upgrades + "readme.txt", "none"}});
    GarageConfigDataManager& manager = GarageConfigDataManager::Instance();
    GarageConfig& config = manager.Config();
    EXPECT_EQ(config.ToString(), "[GARAGE CONFIG]\nCurrentVehicleType: -1, Vehicles Count: 0");

    config.CurrentGarageVehicleTypeChanged.Add(&NoteVehicle);
    config.SetCurrentVehicleType(VehicleType::Quarnel);
    // Setting the same vehicle again must not raise the event, so told holds one entry.
    config.SetCurrentVehicleType(VehicleType::Quarnel);
    EXPECT_EQ(told, std::vector{VehicleType::Quarnel});

    EXPECT_EQ(config.GetSerializableParameters(VehicleType::Quarnel)->maxUpgradeLevel, 2);
    EXPECT_EQ(config.GetSerializableParameters(VehicleType::RIB)->maxUpgradeLevel, 0);
    config.GetSerializableParameters(VehicleType::Quarnel)->upgradeLevel = 1;

    manager.SaveGarageConfig();
    const GarageConfig& loaded = manager.LoadGarageConfig();
    EXPECT_EQ(loaded.CurrentVehicleType(), VehicleType::Quarnel);
    EXPECT_EQ(manager.Config().GetSerializableParameters(VehicleType::Quarnel)->upgradeLevel, 1);
}
