/*
 * Couples trailers to vehicles and checks that the pair holds together, stays upright and neither
 * overtakes nor folds too far. The fixture sets a vehicle on a road and hangs the trailer on it,
 * after which each test drives the vehicle and measures the trailer against it. The joint's two
 * anchors and the angle between the forward axes are the main measures. Speeds are in m/s, so
 * limits in km/h are divided by 3.6.
 */
#include "game/vehicles/Trailer.h"

#include "engine/physics/ConfigurableJoint.h"
#include "game/level/GameManager.h"
#include "game/vehicles/TrailerCoupling.h"
#include "tests/support/Outing.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;

namespace
{

struct Pair
{
    const char* vehicle;
    const char* trailer;
};

// GoogleTest finds this by the argument's namespace and uses it to show the pair in its messages,
// so it has to stay beside Pair.
void PrintTo(const Pair& pair, std::ostream* out)
{
    *out << pair.trailer << " behind " << pair.vehicle;
}

SceneObject& Couple(const std::string& trailerName, Vehicle& vehicle)
{
    const Ref<SceneObject> original = Templates::Load("Moldins/PerLevel/Trailers/" + trailerName);
    // The trailer is made well away from the vehicle, and Couple has to bring the two together.
    SceneObject& trailer = Instantiate(*original, {30, 0, -30}, {});
    trailer.GetComponent<TrailerCoupling>()->Couple(vehicle);
    return trailer;
}

class Towing : public testing::TestWithParam<Pair>
{
protected:
    // Must be declared before the trailer: members are built in this order, and Couple needs the
    // vehicle to exist.
    ProvingGround ground{GetParam().vehicle, ProvingGround::Surface::Road};
    SceneObject& trailer = Couple(GetParam().trailer, *ground.vehicle);
};

} // namespace

TEST_P(Towing, TheTrailerFollowsItsVehicle)
{
    trailer.GetComponent<Trailer>()->BrakeWith(*ground.vehicle);

    // How far the joint is pulled apart: its anchor on the trailer and the one on the vehicle,
    // both in world space, should coincide.
    const auto gap = [&] {
        const Ref<ConfigurableJoint> joint = trailer.GetComponent<ConfigurableJoint>();
        return Distance(trailer.Transform().ToWorldPoint(joint->Anchor()),
                        ground.vehicle->Transform().ToWorldPoint(joint->ConnectedAnchor()));
    };
    const auto bend = [&] {
        return Angle(trailer.Transform().Forward(), ground.vehicle->Transform().Forward());
    };
    const Vector3 start = ground.Place();
    ground.Drive(3, 0, 0);
    EXPECT_LT(Distance(ground.Place(), start), 0.05f) << "stands still";

    ground.Drive(15, 1, 0);
    EXPECT_GT(ground.vehicle->DrivingDirection(), 40 / 3.6f);
    EXPECT_LT(bend(), 1.5f);
    EXPECT_LT(gap(), 0.05f);

    ground.Drive(1.5, 0.3f, 0, 0.6f);
    EXPECT_GT(bend(), 1.5f) << "bends where it is coupled";
    // Brakes in tenths of a second and stops as soon as the vehicle is slow, because a brake held
    // longer would drive it backwards and push the trailer.
    for (int i = 0; i < 60 && ground.vehicle->Velocity() > 0.5f; ++i)
    {
        ground.Drive(0.1, 0, 1);
    }
    EXPECT_LT(ground.vehicle->Velocity(), 0.5f);
    EXPECT_LT(bend(), 30.0f) << "does not overtake when braked";
    EXPECT_LT(Angle(trailer.Transform().Up(), Vector3::Up()), 5.0f);
    EXPECT_LT(gap(), 0.05f);
    EXPECT_TRUE(ground.log.Texts(LogKind::Error).empty());
}

TEST_P(Towing, TheTrailerStaysUprightInAFastBend)
{
    ground.Drive(20, 1, 0);
    EXPECT_GT(ground.vehicle->DrivingDirection(), 60 / 3.6f);
    // Looks ten times a second through the five seconds of the bend, since a trailer that tips and
    // falls back would go unnoticed at the end.
    for (int i = 0; i < 50; ++i)
    {
        ground.Drive(0.1, 0.5f, 0, 1);
        EXPECT_LT(Angle(trailer.Transform().Up(), Vector3::Up()), 5.0f);
    }
}

/// The faster it is pushed, the less time there is to steer before it folds.
TEST_P(Towing, TheTrailerIsPushedAtARunningPaceAtMost)
{
    ground.vehicle->SetManualReverse(true);
    // With manual reverse set, this puts the lever back, and the throttle then drives backwards.
    PlayerInput::Instance().GearDown();
    ground.Drive(3, 1, 0);
    EXPECT_LT(ground.vehicle->DrivingDirection(), -2.0f);
    // The two limits allow 7.2 to 11.2 km/h backwards at full throttle.
    EXPECT_GT(ground.vehicle->DrivingDirection(), -3.1f);
}

/// Whoever pushes it about a corner finds it beside the vehicle, never under it.
TEST_P(Towing, TheTrailerFoldsOnlySoFar)
{
    ground.vehicle->SetManualReverse(true);
    PlayerInput::Instance().GearDown();
    for (int second = 0; second < 40; ++second)
    {
        ground.Drive(1, 0.6f, 0, 1);
        EXPECT_LT(Angle(trailer.Transform().Forward(), ground.vehicle->Transform().Forward()),
                  92.0f);
    }
    // After 40 seconds at full lock the trailer must really have folded, or the limit in the loop
    // would never have been put to use.
    EXPECT_GT(Angle(trailer.Transform().Forward(), ground.vehicle->Transform().Forward()), 45.0f);
}

TEST_P(Towing, TheTrailerStandsOnItsWheelsAfterAHardLanding)
{
    // This reference follows the vehicle, whereas the two places below are copies taken once it
    // has settled, before anything is lifted.
    const Transform& tower = ground.vehicle->Transform();
    ground.Drive(2, 0, 0);
    const Vector3 rest = trailer.Transform().Position();
    const Vector3 place = tower.Position();
    for (const Vector3 lean : {Vector3{0, 0, 0}, {20, 0, 0}, {-10, 0, 10}})
    {
        const Quaternion turn = Quaternion::Euler(lean);
        const Vector3 above = place + Vector3{0, 3, 0};
        ground.vehicle->Transform().SetPose(above, turn);
        // The trailer's offset is turned along with the vehicle, so the joint is not stretched at
        // the start. With the nose 20 degrees down, 5 m straight behind becomes 4.70 m behind and
        // 1.71 m up.
        trailer.Transform().SetPose(above + turn * (rest - place), turn);
        for (const Ref<Rigidbody>& body :
             {ground.vehicle->Rigidbody(), trailer.GetComponent<Rigidbody>()})
        {
            // Setting a pose leaves the velocities alone, and what remains of the last landing
            // would spoil the next drop.
            body->SetVelocity({});
            body->SetAngularVelocity({});
        }
        ground.Drive(5, 0, 0);
        EXPECT_NEAR(trailer.Transform().Position().y, rest.y, 0.1f) << lean.x << ", " << lean.z;
        EXPECT_LT(Angle(trailer.Transform().Up(), Vector3::Up()), 5) << lean.x << ", " << lean.z;
    }
}

TEST_P(Towing, TheTrailerStandsUpAfterLyingOnItsSide)
{
    GameManager& level = ground.Add<GameManager>("Level");
    level.SetEnabled(false); // loads nothing
    level.StartGame();
    const ConfigurableJoint& joint = *trailer.GetComponent<ConfigurableJoint>();
    // The trailer is laid over about this point: its centre is set so that the turned anchor falls
    // on the hook, which keeps the joint whole.
    const Vector3 hook = ground.vehicle->Transform().ToWorldPoint(joint.ConnectedAnchor());
    const Quaternion onItsSide = Quaternion::Euler(0, 50, 90);
    trailer.Transform().SetPose(hook - onItsSide * joint.Anchor(), onItsSide);
    ground.Drive(8, 0, 0);
    EXPECT_LT(Angle(trailer.Transform().Up(), Vector3::Up()), 5);
    // Righting the trailer must not tip the vehicle over in exchange, nor set it moving.
    EXPECT_LT(ground.Lean(), 3);
    EXPECT_LT(ground.vehicle->Velocity(), 0.05f);
}

INSTANTIATE_TEST_SUITE_P(Trailers, Towing,
                         testing::Values(Pair{"Quarnel", "JetSki"}, Pair{"Quarnel", "StrandedCar"},
                                         Pair{"Six_Wheeler", "Container"}));

/// Where it stands decides how the places of its wheels are rounded.
TEST(Trailer, StandsStillOnItsSingleAxleWhereverItIs)
{
    // Each place gets a fresh ground and pair, so no creeping is carried over from one to the
    // next.
    for (const float place : {-9.0f, -20.0f, -22.0f, 30.0f})
    {
        ProvingGround ground("Quarnel", ProvingGround::Surface::Road);
        ground.vehicle->Transform().SetPose({place, 0, 88}, Quaternion::Euler(0, 90, 0));
        Couple("JetSki", *ground.vehicle);
        ground.Drive(1, 0, 0);
        // The vehicle faces along x, so rolling off would show here; the height check catches a
        // pair that hops or sinks.
        EXPECT_NEAR(ground.Place().x, place, 0.1f);
        EXPECT_NEAR(ground.Place().y, 0, 0.1f);
    }
}
