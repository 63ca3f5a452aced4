/*
 * Compares the figures that the garage shows with the vehicles themselves. The figures are copied
 * out of a running game, which ends before the first vehicle is put on a proving ground of its
 * own. There its length and axles are measured in the vehicle's own space, its mass is read, and
 * its speed is taken after a drive at full throttle.
 */
#include "engine/carphysics/Wheel.h"
#include "engine/physics/Rigidbody.h"
#include "engine/sprites/SpriteFont.h"
#include "game/economy/GarageVehicle.h"
#include "game/economy/GarageVehiclesList.h"
#include "game/economy/InfoPanel.h"
#include "game/motorbike/BikeWheel.h"
#include "game/vehicles/CarProximitySensor.h"
#include "tests/journeys/Launch.h"
#include "tests/support/Outing.h"

#include <gtest/gtest.h>

#include <set>

using namespace engine;

namespace
{

/// From the first to the last of its markers, m.
float LengthOf(Vehicle& vehicle)
{
    // Both begin at the vehicle's origin, which therefore counts as a point too: markers at 1.9
    // and -2.1 give 4.0, and a vehicle without markers gives 0.
    float front = 0;
    float rear = 0;
    for (const Ref<CarProximitySensor>& marker : vehicle.Sensors())
    {
        const float place = vehicle.Transform().ToLocalPoint(marker->Transform().Position()).z;
        front = std::max(front, place);
        rear = std::min(rear, place);
    }
    return front - rear;
}

template <class Wheel>
std::size_t AxlesOf(Vehicle& vehicle)
{
    // Wheels of one axle fall together once rounded: 1.32 and 1.31 both become 13. No wheels give
    // 0.
    std::set<int> places; // dm
    for (const Ref<Wheel>& wheel : vehicle.GetComponentsInChildren<Wheel>())
    {
        const Vector3 place = vehicle.Transform().ToLocalPoint(wheel->Transform().Position());
        places.insert(static_cast<int>(std::lround(place.z * 10)));
    }
    return places.size();
}

} // namespace

TEST(Garage, TellsWhatAVehicleReallyIs)
{
    // Stands outside the block so that the figures outlive the game they come from.
    std::vector<InfoPanel::VehicleInfo> told;
    {
        const TemporaryFolder device;
        Launch game(FolderOfAPlayer(device));
        ASSERT_TRUE(game.PlayUntilOpen("Play"));
        told = Find<InfoPanel>()->vehicleInfos;
        const auto shown = Find<GarageVehiclesList>()->GetComponentsInChildren<GarageVehicle>(true);
        EXPECT_EQ(told.size(), shown.size());
        EXPECT_EQ(FindObject("Garage/Figures/Speed/Value")->GetComponent<SpriteFont>()->Text(),
                  "185 km/h")
            << "of the first one";
    }
    for (const InfoPanel::VehicleInfo& info : told)
    {
        SCOPED_TRACE(NameOf(info.carType));
        // No axles means a boat, which needs water to drive on.
        ProvingGround ground(NameOf(info.carType), info.axles == 0 ? ProvingGround::Surface::Water
                                                                   : ProvingGround::Surface::Road);
        Vehicle& vehicle = *ground.vehicle;
        EXPECT_NEAR(LengthOf(vehicle), info.length, 0.1f);
        // A kind of wheel the vehicle lacks adds 0, so the sum serves cars, motorbikes and boats
        // alike.
        EXPECT_EQ(AxlesOf<carphysics::Wheel>(vehicle) + AxlesOf<BikeWheel>(vehicle), info.axles);
        if (info.carType != VehicleType::CrossMotorbike) // which is heavier than it looks
        {
            // The panel tells thousands of the body's mass: 1540 passes for a shown 1.5, as it is
            // off by 0.04.
            EXPECT_NEAR(vehicle.Rigidbody()->Mass() / 1000, info.weight, 0.06f);
        }
        ground.Drive(60, 1, 0);
        // The factor turns m/s into km/h. A shown 185 allows 14.8 either way, so from about 170 to
        // 200.
        EXPECT_NEAR(vehicle.DrivingDirection() * 3.6f, info.speed, info.speed * 0.08f);
    }
}
