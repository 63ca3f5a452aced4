/*
 * Drives vehicles from water to land and from land into water, and checks how fast, how high and
 * how upright they are. Shore lays out its own sea, beach and land from colliders, while the other
 * tests use a game level or a ProvingGround. Drive takes seconds, throttle and brake and runs the
 * whole simulation for that time, so each check depends on where the drives before it left the
 * vehicle.
 */
#include "tests/support/Outing.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

constexpr float landHeight = 1.5f; // m above the sea

/// A vehicle on the sea, with a beach and then flat land before it.
class Shore : public testing::TestWithParam<const char*>, protected Outing
{
protected:
    Shore()
    {
        constexpr float slope = 8.0f;        // degrees
        constexpr float beachLength = 60.0f; // m
        constexpr float landBegins = 50.0f;  // m ahead
        BoxCollider& sea = AddGround({}, {400, 20, 400});
        sea.Object().SetLayer(Layers::Number("WaterSurface"));
        sea.Object().AddComponent<WaterSurface>();

        const Quaternion rising = Quaternion::Euler(-slope, 0, 0);
        BoxCollider& beach = AddGround({}, {100, 1, beachLength});
        // The pose belongs to the box's centre, so the way from the centre to its upper far edge
        // is turned and taken off, which puts that edge exactly where the land begins. At 8
        // degrees the slope leaves the water 1.5 / tan(8) = 10.7 m before that, at about z = 39,
        // and lies some 5.5 m deep under the start.
        beach.Transform().SetPose(Vector3{0, landHeight, landBegins} -
                                      rising * Vector3{0, 0.5f, beachLength / 2},
                                  rising);
        // Two hundred metres long and centred 100 m further on, the land starts right at the
        // beach's upper edge without a gap.
        AddGround({0, landHeight, landBegins + 100}, {200, 1, 200});
        Step();
        Bring(GetParam(), {}, 0);
    }
};

} // namespace

TEST_P(Shore, CanBeCrossedBothWays)
{
    // Each vehicle floats at its own height, so the return is compared with this and not with a
    // fixed number.
    const float afloat = Place().y;
    Drive(14, 1, 0);
    EXPECT_GT(Place().z, 70.0f);
    EXPECT_NEAR(Place().y, landHeight, 0.5f);
    EXPECT_LT(Lean(), 8.0f);

    // The brake held at a standstill drives backwards. It goes on second by second until the
    // vehicle is back near the start; the limit of 60 makes a stuck vehicle fail the checks below
    // instead of running for ever.
    for (int i = 0; i < 60 && Place().z > 5; ++i)
    {
        Drive(1, 0, 1);
    }
    EXPECT_LT(Place().z, 10.0f);
    EXPECT_NEAR(Place().y, afloat, 0.4f);
    EXPECT_LT(Lean(), 15.0f);
}

INSTANTIATE_TEST_SUITE_P(Vehicles, Shore, testing::Values("QuarnelBoat", "Hovercraft"));

TEST(Hovercraft, RidesOverABeachWithoutTouchingIt)
{
    Outing outing("game_islands", "Hovercraft", {66, 3, 112}, 130);
    // The unary plus below turns the lambda into a plain function pointer, which rules out
    // captures, so the counter has to be static.
    static int touches = 0;
    outing.vehicle->VehicleCollision.Add(+[](const Collision&) { ++touches; });
    outing.Drive(12, 1, 0);
    EXPECT_GT(outing.vehicle->Velocity(), 10.0f);
    EXPECT_EQ(touches, 0);
}

/// Which is held back, and yet gets out again.
class DrownedVehicle : public testing::TestWithParam<const char*>
{
};

TEST_P(DrownedVehicle, CrawlsUnderWater)
{
    ProvingGround ground(GetParam(), ProvingGround::Surface::Road);
    // Moves the water and not the vehicle: the surface is shifted until it lies the given depth
    // above the vehicle's present height. It then sets a starting speed in m/s, drives 8 seconds
    // at full throttle and returns km/h.
    const auto drive = [&](float depth, float speed) {
        WaterSurface& water = *Find<WaterSurface>();
        const float level = ground.Place().y + depth;
        water.Transform().Translate(Vector3::Up() * (level - water.Level()));
        ground.vehicle->Rigidbody()->SetVelocity(ground.vehicle->Transform().Forward() * speed);
        ground.Drive(8, 1, 0);
        return ground.vehicle->Velocity() * 3.6f;
    };
    EXPECT_GT(drive(0.3f, 0), 35) << "a ford";
    // 15 m/s is 54 km/h, so the water has to take more than half of that away despite full
    // throttle.
    EXPECT_LT(drive(0.8f, 15), 25);
    EXPECT_LT(drive(3, 15), 15);
    // From a standstill in the same deep water it must still move, or a drowned vehicle could
    // never get out.
    EXPECT_GT(drive(3, 0), 3);
}

INSTANTIATE_TEST_SUITE_P(Vehicles, DrownedVehicle,
                         testing::Values("ClassicAmerican", "BigFiretruck", "Quad",
                                         "CrossMotorbike"));

TEST(Amphibian, SwimsWhereItsLeverLeadsAndStopsWhenBraked)
{
    ProvingGround sea("QuarnelBoat", ProvingGround::Surface::Water);
    sea.vehicle->SetManualReverse(true); // it has a lever, as the game's cars do
    // The brake is held for 8 seconds, far longer than stopping takes, to show that with the lever
    // in use it does not go on to drive the other way.
    const auto stops = [&sea] {
        sea.Drive(8, 0, 1);
        return sea.vehicle->Velocity() < 0.3f;
    };
    PlayerInput::Instance().GearDown();
    sea.Drive(5, 1, 0);
    EXPECT_LT(sea.vehicle->DrivingDirection(), -1.5f);
    EXPECT_TRUE(stops()) << "and does not swim ahead";
    PlayerInput::Instance().GearUp();
    sea.Drive(5, 1, 0);
    EXPECT_GT(sea.vehicle->DrivingDirection(), 5.0f);
    EXPECT_TRUE(stops());

    // Without the lever the brake does both, so holding it must now carry the boat more than 2 m
    // back along z.
    sea.vehicle->SetManualReverse(false); // the player may do without
    const float place = sea.Place().z;
    sea.Drive(15, 0, 1);
    EXPECT_LT(sea.Place().z, place - 2.0f);
}

TEST(Amphibian, ThrowsWaterUpAsItDrivesIn)
{
    Outing trip("game_valley", "QuarnelBoat", {-85, 4, -40}, 90);
    // Looks the splash up anew on each call, because it does not exist until the boat meets the
    // water.
    const auto splash = [] { return FindObject("Splash/Water Surface Splash"); };
    EXPECT_EQ(splash(), nullptr) << "on the bank";
    // Steps of a tenth of a second catch the splash soon after it appears; a hundred of them give
    // up after 10 seconds.
    for (int i = 0; i < 100 && splash() == nullptr; ++i)
    {
        trip.Drive(0.1, 1, 0);
    }
    // An ASSERT, since the next line goes through the pointer.
    ASSERT_NE(splash(), nullptr);
    // The splash's forward axis must point within about 37 degrees of straight up, as the cosine
    // of that is 0.8.
    EXPECT_GT(splash()->Transform().Forward().y, 0.8f);
}
