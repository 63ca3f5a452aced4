/*
 * Rides the motorbike through the motocross scene with remote inputs and checks its speed, place,
 * lean and falls against ranges. The fixture loads the scene and lets the bike settle; Ride then
 * sets the inputs and steps the world for some seconds, and TimeTo rides until a speed has been
 * crossed. Some tests put their own walls or slopes in the way, and others report a collision to
 * BikeFall by hand to make the bike fall at a chosen moment. The last tests read, refuse and write
 * the text that holds the bike's setup.
 */
#include "game/motorbike/Bike.h"

#include "engine/RegisterTypes.h"
#include "engine/core/Log.h"
#include "engine/physics/Collision.h"
#include "engine/physics/Rigidbody.h"
#include "game/RegisterTypes.h"
#include "game/controls/PlayerInput.h"
#include "game/motorbike/BikeAxles.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/motorbike/BikeDynamics.h"
#include "game/motorbike/BikeFall.h"
#include "game/motorbike/BikeSetup.h"
#include "game/motorbike/BikeWheel.h"
#include "game/motorbike/TouchScreenBikeController.h"
#include "tests/support/GameContent.h"
#include "tests/support/PhysicsTestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// Speeds are in m/s, so 50 * kmh is about 13.9.
constexpr float kmh = 1 / 3.6f;

/// The cross motorbike in its field, ridden by the test.
class BikeTest : public testing::Test, public PhysicsTestWorld
{
protected:
    BikeTest()
    {
        // The types have to be known before the scene is loaded, since its components are made
        // from their names.
        RegisterEngineTypes();
        RegisterGameTypes();
        UseGameContent();
        world.Scenes().Load("motocross");
        Step();
        bike = Find<Bike>();
        dynamics = bike->GetComponent<BikeDynamics>();
        body = bike->Rigidbody();
        // Without this the remote fields that Ride writes would have no effect.
        PlayerInput::Instance().UseRemote = true;
        // The usual start: the bike looks along z and keeps x = 30 when it goes straight. Tests
        // that put walls in its way or measure its drift count on that.
        PutAt({30, 0, -200});
    }

    void PutAt(const Vector3& place)
    {
        bike->Transform().SetPosition(place);
        // Heading and speed are kept; the two seconds without input let the suspension settle at
        // the new place.
        Ride(2, 0, 0);
    }

    // The inputs stay set after the call until the next one replaces them. The hand brake isn't
    // among them and has to be set and released by the test.
    void Ride(double seconds, float throttle, float brakes, float steer = 0)
    {
        PlayerInput& player = PlayerInput::Instance();
        player.remoteThrottle = throttle;
        player.remoteBrakes = brakes;
        player.remoteSteer = steer;
        // Whole frames are stepped; a fraction of a frame at the end is dropped.
        Step(static_cast<int>(seconds / frameLength));
    }

    /// Seconds until the speed has passed a value, at full throttle or brake.
    float TimeTo(float speed)
    {
        // Decided once, before the loop: from a standstill TimeTo(12) gives full throttle, and at
        // 100 km/h TimeTo(1) brakes. The loop ends when the comparison flips, or after 30 s if the
        // speed is out of reach.
        const bool faster = Speed() < speed;
        float seconds = 0;
        for (; (Speed() < speed) == faster && seconds < 30; seconds += 0.02f)
        {
            Ride(0.02, faster ? 1.0f : 0.0f, faster ? 0.0f : 1.0f);
            // Kept over all calls within a test, so it covers speeding up as well as braking.
            highestPitch = std::max(highestPitch, std::abs(Pitch()));
        }
        return seconds;
    }

    Vector3 Place() const { return bike->Transform().Position(); }
    // Signed: it is below zero when the bike goes backwards.
    float Speed() const { return bike->DrivingDirection(); }
    // An Euler angle may read 350 where -10 is meant; DeltaAngle brings it to the range around
    // zero that the comparisons need.
    float Pitch() const { return DeltaAngle(0, bike->Transform().EulerAngles().x); }
    bool IsDown() const { return bike->GetComponent<BikeFall>()->IsDown(); }

    // As a member it exists before the constructor's body runs, so errors while the scene is
    // loaded are caught too.
    LogCapture log;
    Ref<Bike> bike;
    Ref<BikeDynamics> dynamics;
    Ref<Rigidbody> body;
    float highestPitch = 0; ///< degrees
};

} // namespace

TEST_F(BikeTest, StandsStillWhenParked)
{
    const Vector3 place = Place();
    EXPECT_NEAR(place.y, 0, 0.03f);
    Ride(20, 0, 0);
    EXPECT_LT(Distance(Place(), place), 0.02f);
    EXPECT_TRUE(log.Texts(LogKind::Error).empty());
}

TEST_F(BikeTest, GoesAndBrakesAsACrossMotorbikeDoesAndKeepsStraight)
{
    EXPECT_NEAR(TimeTo(50 * kmh), 3.0f, 0.4f);
    TimeTo(100 * kmh);
    EXPECT_NEAR(Place().x, 30, 0.3f);
    const float start = Place().z;
    // Braking stops at 1 m/s and not at 0, because a brake held on at a standstill makes the bike
    // go back. 48 m from 27.8 m/s means about 8 m/s² of deceleration.
    TimeTo(1);
    EXPECT_NEAR(Place().z - start, 48, 10) << "braking distance from 100 km/h";
    EXPECT_NEAR(Place().x, 30, 0.3f);
    EXPECT_LT(highestPitch, 12) << "both wheels stay near the ground";
    EXPECT_FALSE(IsDown());
}

TEST_F(BikeTest, LeansIntoItsTurnsAndUprightAgain)
{
    Ride(2, 1, 0);
    Ride(1, 0.3f, 0, 0.6f);
    const float roll = DeltaAngle(0, dynamics->chassis->LocalEulerAngles().z);
    EXPECT_LT(roll, -20) << "to the right";
    EXPECT_GT(body->AngularVelocity().y, 0.2f);
    Ride(2, 0.3f, 0, 0);
    EXPECT_NEAR(dynamics->horizontalLean, 0, 2);

    // Slows to 3 m/s in short parts, as the narrow turn below is meant for walking pace.
    while (Speed() > 3)
    {
        Ride(0.1, 0, 0.5f);
    }
    Ride(2, 0.2f, 0, 1);
    // Speed divided by turning rate gives the radius: 3.2 m/s at 1 rad/s is a circle of 3.2 m.
    const float radius = body->Velocity().Length() / body->AngularVelocity().y;
    EXPECT_NEAR(radius, 3.2f, 1) << "turns on a lane";
}

TEST_F(BikeTest, DrivesOffAtFullThrottleWithoutSpinningRound)
{
    Ride(2, 1, 0, 0.3f);
    EXPECT_NEAR(bike->Transform().EulerAngles().y, 33, 10) << "in a bend";
    EXPECT_GT(Speed(), 6);

    BoxCollider& hill = Add<BoxCollider>("Hill");
    hill.SetSize({200, 1, 200});
    // The slab hangs 50 m up, clear of the field. It is tilted about x, so it falls away along z.
    hill.Transform().SetPose({0, 50, 0}, Quaternion::Euler(-8, 0, 0));
    // The speed from the first part would otherwise carry over to the slope.
    body->SetVelocity({});
    // Turned by 90 degrees the bike looks along x, across the slope. The slab is 1 m thick with
    // its top near 50.5, so the bike drops some 20 cm and settles during the next ride.
    bike->Transform().SetPose({0, 50.7f, 0}, Quaternion::Euler(0, 90, 0));
    Ride(3, 0, 0);
    Ride(3, 1, 0);
    EXPECT_NEAR(bike->Transform().EulerAngles().y, 90, 20) << "across a slope";
    EXPECT_GT(Speed(), 8);
}

TEST_F(BikeTest, HoldsAnyTurnThatIsSteeredAtAnySpeed)
{
    PutAt({-150, 0, -230});
    for (const float speed : {8.0f, 16.0f, 24.0f})
    {
        TimeTo(speed);
        // Full right, full left, then straight. The bike isn't put back in between, so each turn
        // begins from the lean that the one before has left.
        for (const float steer : {1.0f, -1.0f, 0.0f})
        {
            Ride(1.2, 0.4f, 0, steer);
            // The angle between where the bike points and where it moves is its slide.
            EXPECT_LT(Angle(bike->Transform().Forward(), body->Velocity()), 20) << speed;
        }
        EXPECT_FALSE(IsDown()) << speed;
    }
}

TEST_F(BikeTest, BrakesHardInABendWithoutFalling)
{
    for (const float steer : {0.3f, 1.0f})
    {
        body->SetVelocity({});
        // Place and heading are both set back, as the first bend has turned the bike.
        bike->Transform().SetPose({-100, 0, -240}, {});
        Ride(2, 0, 0);
        TimeTo(30);
        float slide = 0; // degrees
        // Stops above standstill: the direction of a very small velocity says little, and the
        // brake would soon drive the bike back. A fall ends the loop too.
        while (Speed() > 2 && !IsDown())
        {
            Ride(0.1, 0, 1, steer);
            slide = std::max(slide, Angle(bike->Transform().Forward(), body->Velocity()));
        }
        EXPECT_FALSE(IsDown()) << steer;
        EXPECT_LT(slide, 20) << steer;
    }
}

TEST_F(BikeTest, HoldsItsLineUnderTheHandBrake)
{
    TimeTo(25);
    PlayerInput::Instance().remoteHandBrake = 1;
    Ride(3, 0, 0);
    // Ride leaves the hand brake alone, so it was on for the whole three seconds and would stay
    // on.
    PlayerInput::Instance().remoteHandBrake = 0;
    EXPECT_LT(Speed(), 20);
    EXPECT_FALSE(IsDown());
    EXPECT_NEAR(Place().x, 30, 0.5f);
}

TEST_F(BikeTest, JumpsAndLandsOnItsWheels)
{
    PutAt({0, 0, 10});
    float highest = 0;
    for (int part = 0; part < 90; ++part)
    {
        // Holds about 15 m/s over the jump: full throttle below it, a little above it. The 90
        // parts make 9 s.
        Ride(0.1, Speed() < 15 ? 1.0f : 0.2f, 0);
        highest = std::max(highest, Place().y);
    }
    // Having been this high proves that the bike did leave the ground; the height near 0 below
    // shows that it is back on it.
    EXPECT_GT(highest, 1.3f);
    EXPECT_GT(Place().z, 85);
    EXPECT_NEAR(Place().y, 0, 0.1f);
    EXPECT_FALSE(IsDown());
}

TEST_F(BikeTest, LandsOnItsWheelsWhenItsNoseDropsAtTheLip)
{
    TimeTo(12);
    bike->Transform().SetPosition(Place() + Vector3{0, 3, 0});
    // 3 rad/s turn the nose down. A fall from 3 m takes about 0.8 s, in which the bike would turn
    // by some 134 degrees if nothing countered it, and it would land on its head.
    body->SetAngularVelocity({3, 0, 0});
    Ride(3, 0, 0);
    EXPECT_FALSE(IsDown());
    EXPECT_NEAR(Place().y, 0, 0.1f);
    EXPECT_LT(std::abs(Pitch()), 3);
}

TEST_F(BikeTest, RidesThroughButtonsThatHangInTheWorld)
{
    BoxCollider& button = Add<BoxCollider>("Button");
    // The layer is what makes the difference here. The box is 100 m wide and stands right across
    // the way, so as an ordinary obstacle it would stop the bike.
    button.Object().SetLayer(Layers::Number("GUI"));
    button.SetSize({100, 100, 1});
    button.Transform().SetPosition({30, 0, -170});
    float highest = 0;
    for (int part = 0; part < 60; ++part)
    {
        Ride(0.1, Speed() < 10 ? 1.0f : 0.2f, 0);
        highest = std::max(highest, Place().y);
    }
    EXPECT_GT(Place().z, -160);
    // Getting past isn't enough; the bike must not have been lifted over the box either.
    EXPECT_LT(highest, 0.1f);
    EXPECT_FALSE(IsDown());
}

TEST_F(BikeTest, FallsWhenItHitsAWallAndIsPickedUp)
{
    BoxCollider& wall = Add<BoxCollider>("Wall");
    wall.SetSize({10, 4, 1});
    wall.Transform().SetPosition({30, 2, -170});
    TimeTo(12);
    // Full throttle into the wall. The time is long enough to hit it and topple, and short enough
    // that the bike hasn't been picked up yet.
    Ride(1.6, 1, 0);
    EXPECT_TRUE(IsDown());
    EXPECT_GT(Angle(bike->Transform().Up(), Vector3::Up()), 45) << "it lies on its side";
    // Covers both the rest of the time on the ground and the picking up.
    Ride(8, 0, 0);
    EXPECT_FALSE(IsDown());
    EXPECT_LT(Angle(bike->Transform().Up(), Vector3::Up()), 3);
    // The wall reaches from x = 25 to 35, so at 60 the way is free.
    bike->Transform().SetPosition({60, 0, -200});
    Ride(3, 1, 0);
    EXPECT_GT(Speed(), 8);
}

TEST_F(BikeTest, LiesOnTheGroundAndNotInItWhenItFallsInABend)
{
    // Measured at the chassis, which leans by itself inside the bike's own Transform.
    const auto lean = [&] { return Angle(dynamics->chassis->Up(), Vector3::Up()); };
    for (const float steer : {-1.0f, 1.0f})
    {
        PutAt({30, 0, -200});
        TimeTo(10);
        Ride(1, 0.5f, 0, steer);
        const float inTheBend = lean();
        ASSERT_GT(inTheBend, 25);
        Collision crash;
        // A hit from the side to which the bike leans: 10 m/s to the right when steering right, to
        // the left when steering left.
        crash.relativeVelocity = bike->Transform().Right() * (steer * 10);
        crash.contacts.push_back({.point = Place(), .normal = bike->Transform().Right() * steer});
        bike->GetComponent<BikeFall>()->OnCollisionEnter(crash);
        ASSERT_TRUE(IsDown());
        // The fall has to start from the lean of the bend. A jump at this moment would be seen as
        // a jerk.
        EXPECT_NEAR(lean(), inTheBend, 1);
        Ride(2, 0, 0);
        EXPECT_GT(lean(), 50);
        // A lean near 90 degrees would press the side of the bike into the ground.
        EXPECT_LT(lean(), 80);
        // Time to be picked up, because the next round needs a bike that stands.
        Ride(8, 0, 0);
    }
}

TEST_F(BikeTest, StopsAtWallsAndRollsOverKerbs)
{
    for (const float speed : {5 * kmh, 10 * kmh})
    {
        // The first two are kerbs that the bike has to climb, the others are walls that have to
        // stop it. The limit used below is 0.5 m.
        for (const float height : {0.12f, 0.2f, 0.8f, 1.0f, 3.0f})
        {
            bike->Transform().SetPose({30, 0, -200}, {});
            body->SetVelocity({});
            BoxCollider& wall = Add<BoxCollider>("Wall");
            wall.SetSize({10, height, 2});
            // Half the height as y sets the foot of the box on the ground. It is 2 m deep around z
            // = -194, so its front is at -195 and its back at -193.
            wall.Transform().SetPosition({30, height / 2, -194});
            float highest = 0;
            float steepest = 0;
            for (int part = 0; part < 120; ++part)
            {
                // Throttle is given below the chosen speed, so at a wall the bike keeps pushing
                // for the rest of the 12 s and could climb it or tip over if the wheels found a
                // hold.
                Ride(0.1, Speed() < speed ? 0.6f : 0, 0);
                highest = std::max(highest, Place().y);
                steepest = std::max(steepest, std::abs(Pitch()));
            }
            if (height < 0.5f)
            {
                // Past the back of the kerb, so the bike is over it and not stuck on top.
                EXPECT_GT(Place().z, -193) << height;
            }
            else
            {
                // 0.8 m in front of the wall, which is the distance from the bike's origin to its
                // foremost point of contact.
                EXPECT_NEAR(Place().z, -195.8f, 0.2f) << height;
                EXPECT_LT(highest, 0.15f) << height;
                EXPECT_LT(steepest, 12) << height;
            }
            EXPECT_FALSE(IsDown()) << height;
            // Removed at once, since the next box is put at the same place without a step in
            // between.
            DestroyNow(wall.Object());
        }
    }
}

TEST_F(BikeTest, SoonRollsOutAfterATapOfTheThrottle)
{
    Ride(1, 1, 0);
    // The way is measured from where the throttle is let go, so only the rolling counts.
    const float start = Place().z;
    Ride(12, 0, 0);
    EXPECT_NEAR(Speed(), 0, 0.1f);
    EXPECT_LT(Place().z - start, 20);
}

TEST_F(BikeTest, IsAtRestWhileItLies)
{
    TimeTo(20);
    // Gear numbers count from reverse at 0 and neutral at 1, so 2 is the first gear. The bike must
    // be in a higher one for the later check to mean something.
    EXPECT_GT(bike->Drivetrain()->gear, 2);
    Collision crash;
    crash.relativeVelocity = {0, 0, -20};
    crash.contacts.push_back({.point = Place(), .normal = {0, 0, -1}});
    bike->GetComponent<BikeFall>()->OnCollisionEnter(crash);
    ASSERT_TRUE(IsDown());
    // Full throttle while the bike lies: the input must reach neither the engine nor the wheels.
    Ride(0.1, 1, 0);
    EXPECT_EQ(dynamics->velo, 0) << "the rider sits still";
    EXPECT_EQ(bike->Drivetrain()->throttle, 0) << "the engine does not howl";
    EXPECT_LT(bike->Drivetrain()->rpm, bike->Drivetrain()->engageRPM);
    // Back in first gear, ready to drive off once it is picked up.
    EXPECT_EQ(bike->Drivetrain()->gear, 2);
    EXPECT_EQ(bike->Axles()->rearAxle.wheel->slipVelo, 0);
}

TEST_F(BikeTest, IsPickedUpAlongTheSlopeThatItLiesOn)
{
    BoxCollider& hill = Add<BoxCollider>("Hill");
    hill.SetSize({40, 1, 60});
    hill.Transform().SetPosition({30, 8, -120});
    // Tilted by -25 degrees, the slab rises along z, so a bike that looks along z points uphill
    // and has a pitch of -25 as well.
    hill.Transform().SetEulerAngles({-25, 0, 0});
    bike->Transform().SetPose({30, 9.2f, -120}, Quaternion::Euler(-25, 0, 0));
    Step();
    Collision crash;
    crash.relativeVelocity = {0, 0, -20};
    crash.contacts.push_back({.point = Place(), .normal = {0, 0, -1}});
    bike->GetComponent<BikeFall>()->OnCollisionEnter(crash);
    // Waits for the picking up and gives up after 20 s, so a bike that stays down fails the next
    // check and doesn't hang the test.
    for (int part = 0; part < 200 && IsDown(); ++part)
    {
        Ride(0.1, 0, 0);
    }
    ASSERT_FALSE(IsDown());
    // The bike has to be set up along the slope. Set up level with the world it would have a pitch
    // of 0, with one wheel in the hill or in the air.
    EXPECT_NEAR(Pitch(), -25, 8);
    Ride(2, 0, 0);
    EXPECT_FALSE(IsDown());
    EXPECT_NEAR(Pitch(), -25, 8);
}

TEST_F(BikeTest, BrakingOnAtStandstillDrivesBack)
{
    // A standing bike has nothing left to brake, so the held brake becomes reverse.
    Ride(3, 0, 1);
    EXPECT_LT(Speed(), -1);
    EXPECT_TRUE(bike->CarController()->reverse);
    Ride(3, 1, 0);
    EXPECT_GT(Speed(), 3);
    bike->SetCanDrive(false);
    // Both inputs are full, but with driving forbidden the throttle must not count and the brake
    // must not turn into reverse at the end.
    Ride(6, 1, 1);
    EXPECT_NEAR(Speed(), 0, 0.3f) << "it may only brake";
}

TEST_F(BikeTest, TheGearStickChoosesReverseAndThenLeavesTheGearsToTheMotorbike)
{
    // The brake alone no longer leads to reverse now; the bike just stands until GearDown chooses
    // it.
    bike->SetManualReverse(true);
    Ride(3, 0, 1);
    EXPECT_NEAR(Speed(), 0, 0.1f);
    PlayerInput::Instance().GearDown();
    // With reverse chosen it is the throttle that drives back.
    Ride(3, 1, 0);
    EXPECT_LT(Speed(), -2);
    Ride(3, 0, 1);
    PlayerInput::Instance().GearUp();
    Ride(7, 1, 0);
    EXPECT_GT(Speed(), 10);
    // One GearUp was enough: the higher gears are changed by the gearbox itself.
    EXPECT_GT(bike->Drivetrain()->gear, 2);
}

TEST_F(BikeTest, TakesASetupTextWhollyOrNotAtAll)
{
    BikeDrivetrain& gearbox = *bike->Drivetrain();
    gearbox.gear = 5; // which the new gearbox does not have
    const BikeAxle& front = bike->Axles()->frontAxle;
    // Mixes both kinds of line ends and has comments after a value and in front of a key. Sections
    // may leave keys out, and those keep their values.
    VantorBikeSettingsProcessor::LoadSetting("[engine]\r\n"
                                             "maxPower=70 # more\r\n"
                                             "#maxRPM=1\r\n"
                                             "[transmission]\n"
                                             "gears=2\ngear-ratio-r=-2\n"
                                             "gear-ratio-1=2.5\ngear-ratio-2=1.5\n"
                                             "shiftUpRPM=0\n"
                                             "[tires-frontAxle]\n"
                                             "tireType=Sport_front\n"
                                             "[wheels-frontAxle-wheel]\n"
                                             "position=(0, 0.5, 0.8)\n",
                                             *dynamics);
    EXPECT_EQ(gearbox.maxPower, 70);
    // The line with maxRPM begins with #, so its 1 isn't read.
    EXPECT_EQ(gearbox.maxRPM, 10000);
    // Reverse comes first, then a neutral of 0 that the text doesn't name, then the two gears.
    // Valid gears are thus 0 to 3, and the 5 set above lies outside.
    EXPECT_EQ(gearbox.gearRatios, (std::vector<float>{-2, 0, 2.5f, 1.5f}));
    // A 0 in the text asks for a value that is worked out, and isn't used as a limit.
    EXPECT_EQ(gearbox.shiftUpRPM, 8600);
    EXPECT_EQ(front.tires, carphysics::TyreType::sport_front);
    EXPECT_EQ(front.wheel->a, carphysics::TablesOf(front.tires).lateral) << "the wheel has it";
    EXPECT_EQ(front.wheel->Transform().LocalPosition().z, 0.8f);

    // No text, a word in place of a number, a curve row with one value in place of two, and gears
    // without their ratios. Where maxPower=99 comes first it is valid, so 70 below shows that
    // nothing before the mistake was applied either.
    for (const std::string mistake :
         {"", "[engine]\nmaxPower=99\nminRPM=slow\n", "[engine]\nmaxPower=99\ntorque-curve=5\n",
          "[engine]\nmaxPower=99\n[transmission]\ngears=3\n"})
    {
        const std::size_t errors = log.Texts(LogKind::Error).size();
        VantorBikeSettingsProcessor::LoadSetting(mistake, *dynamics);
        // One mistake is reported once, and each text adds to the errors of those before.
        EXPECT_EQ(log.Texts(LogKind::Error).size(), errors + 1) << mistake;
        EXPECT_EQ(gearbox.maxPower, 70) << mistake;
    }
    // The bike must still drive after the refused texts, with its shorter gearbox.
    Ride(3, 1, 0);
    EXPECT_GT(Speed(), 8);
}

TEST_F(BikeTest, WritesItsSetupIntoATextAndKeepsTheComments)
{
    BikeSetup& setup = bike->Object().AddComponent<BikeSetup>();
    // The brackets inside comments must not be taken for sections, and the real [brakes] is
    // indented. Both values differ from the bike's own, so the checks can tell that they were
    // replaced.
    setup.setupFileText = "# not [brakes]\n[engine]\n# [CV]\nmaxPower=1 # strong\n\n"
                          " [brakes]\nfrontRearBrakeBalance=0.1\n";
    setup.SaveSetup();
    EXPECT_NE(setup.setupFileText.find("maxPower=92 # strong"), std::string::npos);
    EXPECT_NE(setup.setupFileText.find("[brakes]\nfrontRearBrakeBalance=0.75"), std::string::npos);
    // The text had no section for the tyres, so it can be found because SaveSetup added what was
    // missing.
    EXPECT_EQ(setup.LoadValue("tireType", "tires-rearAxle"), "dirtbike_rear");

    bike->Drivetrain()->engineTorqueFromFile = true;
    bike->Drivetrain()->torqueRPMValues = {{1000, 60}, {9000, 80}};
    setup.SaveSetup();
    // A row is written as rpm and torque with a comma between them.
    EXPECT_NE(setup.setupFileText.find("torque-curve=9000,80"), std::string::npos);

    // Emptied first, so the two rows below can come from nowhere but the text.
    bike->Drivetrain()->torqueRPMValues.clear();
    // A copy is passed, so that the text being read isn't the setup's own field, which loading may
    // replace.
    setup.LoadSetup(std::string(setup.setupFileText));
    EXPECT_EQ(bike->Drivetrain()->torqueRPMValues.size(), 2u);
    EXPECT_TRUE(log.Texts(LogKind::Error).empty());
}

TEST_F(BikeTest, ReadsBackWhatItHasWritten)
{
    BikeSetup& setup = bike->Object().AddComponent<BikeSetup>();
    setup.SaveSetup();
    const float power = bike->Drivetrain()->maxPower;
    // Changed on purpose: if loading did nothing, the old value would still be there and the check
    // would prove nothing.
    bike->Drivetrain()->maxPower = 1;
    setup.LoadSetup(std::string(setup.setupFileText));
    // Compared exactly, so the text has to hold enough digits to give the same float again.
    EXPECT_EQ(bike->Drivetrain()->maxPower, power);
    EXPECT_TRUE(log.Texts(LogKind::Error).empty());
}
