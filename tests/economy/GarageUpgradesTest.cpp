/*
 * Proves by driving that upgrades make a difference, and that each level has a description. TryOut
 * drives one vehicle at one level and returns its speed and braking distance. The parameterised
 * test calls it for levels 0 to 3 of nine vehicles and compares the results by ratio, so slow and
 * fast vehicles share the same limits.
 */
#include "game/economy/GarageUpgrades.h"

#include "engine/physics/Rigidbody.h"
#include "game/economy/IAPStoreData.h"
#include "tests/support/Outing.h"

#include <gtest/gtest.h>

using Garage::GarageUpgrades;

namespace
{

struct Drive
{
    float speed = 0;           ///< after some seconds of full throttle, m/s
    float brakingDistance = 0; ///< from a speed that all levels reach, m
};

Drive TryOut(VehicleType vehicle, int level)
{
    // A new outing for each call gives all drives the same starting place and heading.
    Outing street("game_town", engine::NameOf(vehicle), {-60, 0, -102.2f}, 90);
    GarageUpgrades::LoadUpgradedVantorCarSettings(vehicle, level);
    engine::Rigidbody& body = *street.vehicle->GetComponent<engine::Rigidbody>();
    street.Drive(6, 1, 0);
    // The speed has to be read here, since the braking part overwrites the velocity.
    Drive result{body.Velocity().Length(), 0};

    constexpr float brakingSpeed = 8.0f; // m/s
    // Keeps the direction but sets the same speed for each level. Otherwise a faster vehicle would
    // need a longer way to stop and hide the better brakes.
    body.SetVelocity(body.Velocity().Normalised() * brakingSpeed);
    const engine::Vector3 start = street.Place();
    street.Drive(3, 0, 1);
    result.brakingDistance = (street.Place() - start).Length();
    return result;
}

} // namespace

class Upgrades : public testing::TestWithParam<VehicleType>
{
};

TEST_P(Upgrades, CanBeFeltInDriving)
{
    const Drive built = TryOut(GetParam(), 0);
    const Drive engine = TryOut(GetParam(), 1);
    const Drive tyres = TryOut(GetParam(), 2);
    const Drive tuned = TryOut(GetParam(), 3);
    EXPECT_GT(engine.speed, built.speed * 1.04f);
    EXPECT_LT(tyres.brakingDistance, built.brakingDistance * 0.95f);
    // Compared with level 2 and not with level 0, so the gain of level 1 cannot pass for that of
    // level 3. At 20 m/s for level 2, level 3 has to exceed 20.8 m/s.
    EXPECT_GT(tuned.speed, tyres.speed * 1.04f);
}

// The last argument names each case after its vehicle, so these names must differ from one
// another.
INSTANTIATE_TEST_SUITE_P(Garage, Upgrades,
                         testing::Values(VehicleType::ClassicAmerican, VehicleType::Quarnel,
                                         VehicleType::Ambulance, VehicleType::Quad,
                                         VehicleType::QuarnelBoat, VehicleType::Six_Wheeler,
                                         VehicleType::FireTruck, VehicleType::Quad_Stretchers,
                                         VehicleType::BigFiretruck),
                         [](const auto& test) { return engine::NameOf(test.param); });

TEST(GarageUpgrades, EachSaysWhatItChanges)
{
    engine::RegisterEngineTypes();
    RegisterGameTypes();
    UseGameContent();
    for (const VehicleType vehicle : IAP::IAPStoreData::IAPvehicleTypesOrder)
    {
        // Levels count from 1; a vehicle with a maximum of 0 is passed over.
        for (int level = 1; level <= GarageUpgrades::GetMaxUpgradeLevelForVehicle(vehicle); ++level)
        {
            EXPECT_NE(GarageUpgrades::GetDescription(vehicle, level), "")
                << engine::NameOf(vehicle) << level;
        }
    }
}
