#include "engine/RegisterTypes.h"
#include "engine/core/Log.h"
#include "engine/scene/Templates.h"
#include "game/RegisterTypes.h"
#include "game/controls/PlayerInput.h"
#include "game/vehicles/Vehicle.h"
#include "tests/support/GameContent.h"
#include "tests/support/PhysicsTestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// One of the game's vehicles in one of its places, driven by the test.
class Outing : public PhysicsTestWorld
{
public:
    Outing(const std::string& scene, const std::string& vehicleName, const Vector3& start,
           float heading)
    {
        RegisterEngineTypes();
        RegisterGameTypes();
        UseGameContent();
        world.Scenes().Load(scene);
        Step();

        const Ref<SceneObject> original =
            Templates::Load("Moldins/PerLevel/Vehicles/" + vehicleName + "/Normal/Car");
        vehicle = Instantiate(*original, start, Quaternion::Euler(0, heading, 0))
                      .GetComponentInChildren<Vehicle>();
        PlayerInput::Instance().UseRemote = true;
        Drive(2, 0, 0); // it settles
    }

    void Drive(double seconds, float throttle, float brakes)
    {
        PlayerInput::Instance().remoteThrottle = throttle;
        PlayerInput::Instance().remoteBrakes = brakes;
        Step(static_cast<int>(seconds / frameLength));
    }

    Vector3 Place() const { return vehicle->Transform().Position(); }
    float Lean() const { return Angle(vehicle->Transform().Up(), Vector3::Up()); }

    LogCapture log;
    Ref<Vehicle> vehicle;
};

} // namespace

TEST(VehicleTemplates, TheEstateCarStandsStillDrivesStraightAndBrakes)
{
    Outing street("game_town", "ClassicAmerican", {-60, 0, -102.2f}, 90);
    const Vector3 start = street.Place();
    street.Drive(5, 0, 0);
    EXPECT_LT(Distance(street.Place(), start), 0.01f);

    street.Drive(5, 1, 0);
    EXPECT_GT(street.vehicle->DrivingDirection(), 50 / 3.6f);
    EXPECT_NEAR(street.Place().z, start.z, 0.3f);

    street.Drive(2.5, 0, 1);
    EXPECT_LT(street.vehicle->Velocity(), 1.0f);
    EXPECT_LT(street.Lean(), 3.0f);
    EXPECT_TRUE(street.log.Texts(LogKind::Error).empty());
}

TEST(VehicleTemplates, TheInflatableBoatFloatsUprightAndGoesAhead)
{
    Outing basin("game_harbour", "RIB", {10, 0, 60}, 180);
    EXPECT_NEAR(basin.Place().y, 0.3f, 0.2f);
    EXPECT_LT(basin.Lean(), 8.0f);

    basin.Drive(8, 1, 0);
    EXPECT_GT(basin.vehicle->DrivingDirection(), 30 / 3.6f);
    EXPECT_LT(basin.Lean(), 15.0f);
    EXPECT_LT(basin.Place().z, 25.0f);
    EXPECT_TRUE(basin.log.Texts(LogKind::Error).empty());
}
