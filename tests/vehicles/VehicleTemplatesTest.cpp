/*
 * Takes finished vehicle templates into game levels, or onto a plain sheet of water, and checks
 * that they drive, float, turn, brake and light up as a whole. An Outing loads the level and sets
 * the vehicle at a place and heading; Drive then works its controls for some seconds. Checks build
 * on each other within a test, since the vehicle goes on from where the last drive ended.
 */
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Light.h"
#include "game/boats/WaterSurface.h"
#include "game/level/RealTimeManager.h"
#include "tests/support/Outing.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(VehicleTemplates, TheEstateCarStandsStillDrivesStraightAndBrakes)
{
    Outing street("game_town", "ClassicAmerican", {-60, 0, -102.2f}, 90);
    const Vector3 start = street.Place();
    street.Drive(5, 0, 0);
    EXPECT_LT(Distance(street.Place(), start), 0.01f);

    street.Drive(5, 1, 0);
    EXPECT_GT(street.vehicle->DrivingDirection(), 50 / 3.6f);
    // The car heads along x, so any change in z is how far it strayed from a straight line.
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
    // Heading 180 leads towards smaller z, so the boat has covered more than 35 m from its start
    // at 60.
    EXPECT_LT(basin.Place().z, 25.0f);
    EXPECT_TRUE(basin.log.Texts(LogKind::Error).empty());
}

TEST(VehicleTemplates, TheInflatableBoatLeansIntoItsTurnsAndIsSlowAstern)
{
    Outing sea("empty", "RIB", {}, 0);
    BoxCollider& water = sea.Add<BoxCollider>("Water");
    water.SetSize({2000, 20, 2000});
    // The box is 20 m thick, so with its centre at -10 its top, the water's surface, lies at 0.
    water.Transform().SetPosition({0, -10, 0});
    water.Object().SetLayer(Layers::Number("WaterSurface"));
    water.Object().AddComponent<WaterSurface>();
    sea.vehicle->Transform().SetPosition({0, 0.3f, 0});
    // The boat was there before the water was, so any speed it has picked up is cleared before it
    // is driven.
    sea.vehicle->Rigidbody()->SetVelocity({});

    // Euler angles may come as 350 where a lean of -10 is meant; DeltaAngle gives the signed value
    // that the limits need.
    const auto roll = [&] { return DeltaAngle(0, sea.vehicle->Transform().EulerAngles().z); };
    sea.Drive(10, 1, 0);
    const float ahead = sea.vehicle->DrivingDirection();
    sea.Drive(2, 1, 0, 1);
    EXPECT_LT(roll(), -6) << "to the right";
    sea.Drive(3, 1, 0, -1);
    EXPECT_GT(roll(), 6);

    // Twenty seconds are enough to stop from full speed and then gather way astern.
    sea.Drive(20, 0, 1);
    EXPECT_LT(sea.vehicle->DrivingDirection(), -1.5f);
    // Both sides are negative: a boat that makes 12 m/s ahead may do at most 4.2 astern.
    EXPECT_GT(sea.vehicle->DrivingDirection(), ahead * -0.35f);
}

TEST(VehicleTemplates, WheelsThrowUpWhatTheyRollOnAndPressRutsIntoIt)
{
    struct Trip
    {
        Vector3 start;
        float heading;
        std::string thrownUp; ///< empty on the road
    };
    Outing beach("game_beach", "Quarnel", {-40, 1.2f, 24}, 90);
    for (const Trip& trip : {Trip{{-40, 1.2f, 24}, 90, "Sand"}, Trip{{-100, 1.2f, 67.8f}, 90, ""},
                             Trip{{-140, 1.2f, 100}, 90, "Grass"}})
    {
        beach.Bring("Quarnel", trip.start, trip.heading);
        beach.Drive(2, 1, 0);
        // Looked up after Bring on each trip, so that it belongs to the vehicle now in use.
        const Transform& wheel = *beach.vehicle->Transform().FindChild("RearAxle/Left");
        for (const std::string kind : {"Sand", "Gravel", "Grass"})
        {
            const int count = wheel.FindChild(kind)->GetComponent<ParticleSystem>()->Count();
            // Checks both ways: the named kind must fly and the other two must not. On the road
            // thrownUp is empty and matches none of them.
            EXPECT_EQ(count > 0, kind == trip.thrownUp) << kind << " at " << beach.Place().x;
        }
        // The trips run along x, so the width of the mesh's bounds in x is the length of the ruts.
        const float ruts =
            wheel.FindChild("Ruts")->GetComponent<Renderer>()->LocalBounds().size.x; // m
        EXPECT_EQ(ruts > 3.0f, !trip.thrownUp.empty()) << ruts << " m of ruts";
    }
}

TEST(VehicleTemplates, HeadlightsShineByNight)
{
    Outing street("game_town", "ClassicAmerican", {-60, 0, -102.2f}, 90);
    Instantiate(*Templates::Load("Core/TimeOfDay"));
    const Light& lights =
        *street.vehicle->Transform().FindChild("FrontLights/Way")->GetComponent<Light>();
    // Night stands between two times with daylight, so the lights have to go on and also off
    // again.
    for (const DayTime time : {DayTime::day, DayTime::night, DayTime::afternoon})
    {
        RealTimeManager::instance->SetPropertiesBasedOnEnum(time);
        street.Step();
        EXPECT_EQ(lights.Enabled(), time == DayTime::night) << NameOf(time);
    }
}
