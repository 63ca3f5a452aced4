/*
 * Checks that upgrades bought for a vehicle survive saving and change the real car. A
 * configuration is provided as a resource, the manager builds the upgrades from it, and their
 * levels are saved. ApplyUpgrade then gets just the car and the vehicle type, so the gains it
 * brings must come from what was stored.
 */
#include "engine/carphysics/Drivetrain.h"
#include "engine/carphysics/Wheel.h"
#include "engine/files/Folders.h"
#include "game/economy/VehicleUpgradeManager.h"
#include "game/saving/BinaryDataObject.h"
#include "game/saving/Serializer.h"
#include "game/vehicles/Car.h"
#include "tests/support/Outing.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace VorurazIvoz::VehicleModifications;

TEST(VehicleUpgrades, AddTheirLevelsToACarAndOutliveTheProgram)
{
    Outing street("game_town", "ClassicAmerican", {-60, 0, -102.2f}, 90);
    const TemporaryFolder folder;
    // Redirects the folders before the manager saves, so the levels end up in the temporary
    // folder.
    engine::Folders::SetCurrent(engine::Folders::Below(folder.Path()));
    // Throws if the outing's vehicle is no Car, instead of going on with a wrong type.
    Car& car = dynamic_cast<Car&>(*street.vehicle);
    VantorCarUpgrades stored;
    // One value is set by hand; finding it on the wheel at the end shows that the configuration
    // was read.
    stored.GripUpgrade->GripForwardIncrease = 0.2f;
    auto configuration = std::make_unique<BinaryDataObject>();
    configuration->data = Serializer::SerializeXML(stored);
    engine::Resources::Provide("VehicleUpgrades/ClassicAmerican_UpgradesConfig",
                               std::move(configuration));

    VehicleUpgradeManager& manager = VehicleUpgradeManager::Instance();
    auto upgrades = manager.LoadUpgrades(VehicleType::ClassicAmerican);
    ASSERT_NE(upgrades, nullptr);
    ASSERT_EQ(upgrades->Upgrades.size(), 5u);
    upgrades->Upgrades[0]->Upgrade(); // gears
    upgrades->Upgrades[1]->Upgrade(); // speed, twice
    upgrades->Upgrades[1]->Upgrade();
    upgrades->Upgrades[3]->Upgrade(); // grip
    upgrades->Upgrades[4]->Downgrade();
    manager.SaveUpgradesState(VehicleType::ClassicAmerican, *upgrades);

    const carphysics::Drivetrain& drivetrain = *car.Drivetrain();
    // The numbers are copied before the upgrade is applied, while drivetrain and wheel are
    // references and show the new state afterwards.
    const float power = drivetrain.maxPower;
    const float shiftTime = drivetrain.shiftTime;
    const carphysics::Wheel& wheel = *car.GetComponentInChildren<carphysics::Wheel>();
    const float grip = wheel.forwardGripFactor;
    manager.ApplyUpgrade(car, VehicleType::ClassicAmerican); // loaded anew
    // Two levels of speed add 100 together; gears and grip have one level each, worth 0.15 and
    // 0.2.
    EXPECT_FLOAT_EQ(drivetrain.maxPower, power + 100);
    EXPECT_FLOAT_EQ(drivetrain.shiftTime, shiftTime - 0.15f);
    EXPECT_FLOAT_EQ(wheel.forwardGripFactor, grip + 0.2f);
}
