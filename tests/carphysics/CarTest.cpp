/*
 * Drives a simulated car on a large plane and compares its motion with simple physics: top speed
 * from power, braking distance from grip, load on the axles and turning circle. The fixture builds
 * ground and car and lets the springs settle; a test then sets the driver's pedals or the body's
 * velocity, steps the world and measures. TestDriver hands those pedals to the simulation at each
 * request, so an input stays in force until the test changes it. Further tests cover a trailer, a
 * kerb, reversing, setup texts and a slope.
 */
#include "engine/carphysics/CarController.h"
#include "engine/carphysics/CarDynamics.h"
#include "engine/carphysics/Drivetrain.h"
#include "engine/carphysics/Setup.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace carphysics;

namespace
{

/// Does with the pedals what the test says.
class TestDriver final : public CarController
{
public:
    static void Describe(TypeBuilder<TestDriver>& type) { type.Base<CarController>(); }

    CarInput GetInput() override
    {
        // Works on a copy, so that the input set by the test stays as it is. Asking for the gear
        // already engaged means that the driver never requests a shift.
        CarInput asked = input;
        asked.targetGear = drivetrain->gear;
        return asked;
    }

    CarInput input;
};

/// A family car of 1,400 kg on a large plane, which may be tilted.
class CarTest : public testing::Test
{
protected:
    explicit CarTest(float slope = 0.0f)
    {
        Physics::AddTo(test.world);
        SceneObject& ground = SceneObject::Create("ground");
        // The box is 1 m thick, so its top is at height 0, where the car is put.
        ground.Transform().SetPosition({0, -0.5f, 0});
        // Reaches 6,000 m each way, for the test that drives for 90 seconds.
        ground.AddComponent<BoxCollider>().SetSize({12000, 1, 12000});
        ground.Transform().RotateAround({}, Vector3::Right(), slope);

        car = &SceneObject::Create("car");
        car->SetActive(false); // until all its parts are there
        // The same turn about the same point as the ground's, so the car stands square on the
        // plane at any slope.
        car->Transform().RotateAround({}, Vector3::Right(), slope);
        BoxCollider& hull = car->AddComponent<BoxCollider>();
        // With its centre at 0.8 m and a height of 0.9 m, the hull's underside is 0.35 m above the
        // ground, and the wheels carry the car.
        hull.SetSize({1.7f, 0.9f, 4.2f});
        hull.SetCentre({0, 0.8f, 0});
        body = &car->AddComponent<Rigidbody>();
        body->SetMass(1400);
        axles = &car->AddComponent<Axles>();
        axles->frontAxle.leftWheel = AddWheel({-0.75f, 0.32f, 1.3f}, *car);
        axles->frontAxle.rightWheel = AddWheel({0.75f, 0.32f, 1.3f}, *car);
        axles->rearAxle.leftWheel = AddWheel({-0.75f, 0.32f, -1.3f}, *car);
        axles->rearAxle.rightWheel = AddWheel({0.75f, 0.32f, -1.3f}, *car);
        axles->frontAxle.maxSteeringAngle = 35;
        axles->rearAxle.powered = true;
        axles->rearAxle.handbrakeFrictionTorque = 2500;
        drivetrain = &car->AddComponent<Drivetrain>();
        driver = &car->AddComponent<TestDriver>();
        dynamics = &car->AddComponent<CarDynamics>();
        car->SetActive(true);
        for (int step = 0; step < 75; ++step) // the springs settle, the engine starts
        {
            test.Step();
            // Keeps the highest point of the settling, which the position afterwards would no
            // longer show.
            hop = std::max(hop, Place().y);
        }
    }

    // Makes the wheel a child of the vehicle, at a place in the vehicle's own coordinates. Called
    // while the vehicle is inactive, so that the wheels wake together with the other parts.
    static Ref<Wheel> AddWheel(const Vector3& place, SceneObject& vehicle)
    {
        SceneObject& wheel = SceneObject::Create("wheel", &vehicle.Transform());
        wheel.Transform().SetLocalPosition(place);
        return &wheel.AddComponent<Wheel>();
    }

    // Steps whole frames; a remainder shorter than a frame is dropped.
    void Drive(double seconds) { test.Step(static_cast<int>(seconds / TestWorld::frameLength)); }
    float Speed() const { return dynamics->ForwardSpeed(); }
    Vector3 Place() const { return car->Transform().Position(); }

    TestWorld test;
    float hop = 0.0f; ///< how high the car jumped at first, m
    Ref<SceneObject> car;
    Ref<Rigidbody> body;
    Ref<Axles> axles;
    Ref<Drivetrain> drivetrain;
    Ref<TestDriver> driver;
    Ref<CarDynamics> dynamics;
};

class SlopeTest : public CarTest
{
protected:
    SlopeTest() : CarTest(12.0f) {}
};

} // namespace

TEST_F(CarTest, StandsLevelAndStillWhereItWasPut)
{
    const Vector3 place = Place();
    EXPECT_NEAR(place.y, 0.0f, 0.01f);
    EXPECT_LT(hop, 0.005f);
    Drive(20);
    EXPECT_LT(Distance(Place(), place), 0.001f);
    EXPECT_LT(Angle(car->Transform().Up(), Vector3::Up()), 0.5f);
}

TEST_F(CarTest, DrivesStraightUpToTheSpeedThatItsPowerAllows)
{
    driver->input.throttle = 1.0f;
    Drive(10);
    EXPECT_GT(Speed(), 100 / 3.6f) << "from 0 to 100 km/h";
    // Long enough to stop gaining speed, so that the engine's power equals what is lost on the
    // way.
    Drive(80);
    // Power goes into wind and rolling resistance.
    const float wind = 0.6f * dynamics->dragArea * std::pow(Speed(), 3.0f);
    // Power is force times speed: the rolling force is the coefficient times the weight, 1400 *
    // 9.81 = 13,734 N. Wind takes the cube, since its force already grows with the square of the
    // speed.
    const float rolling = dynamics->rollingResistance * 1400 * 9.81f * Speed();
    // maxPower is in kW. The two losses must stay below it but use at least three quarters, which
    // leaves the rest for other losses.
    EXPECT_LT(wind + rolling, drivetrain->maxPower * 1000);
    EXPECT_GT(wind + rolling, drivetrain->maxPower * 1000 * 0.75f);
    EXPECT_NEAR(Place().x, 0.0f, 0.5f);
}

TEST_F(CarTest, BrakesAsHardAsItsTyresGripAndThenStands)
{
    body->SetVelocity({0, 0, 100 / 3.6f});
    for (const Ref<Wheel>& wheel : axles->allWheels)
    {
        // The wheels must turn as fast as the road passes beneath them, or they would start in a
        // skid and spoil the measured distance.
        wheel->angularVelocity = 100 / 3.6f / wheel->radius;
    }
    driver->input.brake = 1.0f;
    const float start = Place().z;
    int frames = 0;
    // The count of frames ends the loop if the car does not stop.
    while (Speed() > 0.1f && ++frames < 500)
    {
        test.Step();
    }
    const float distance = Place().z - start;
    // The shortest way to stop is v² / (2 g μ). With a friction of 1, 27.8 m/s would need about 39
    // m.
    const float ideal =
        std::pow(100 / 3.6f, 2.0f) / (2 * 9.81f * axles->allWheels[0]->tyre.friction);
    EXPECT_GT(distance, ideal * 0.95f);
    EXPECT_LT(distance, ideal * 1.25f);
    EXPECT_NEAR(Place().x, 0.0f, 0.1f);
}

TEST_F(CarTest, BrakingMovesWeightToTheFront)
{
    body->SetVelocity({0, 0, 20});
    driver->input.brake = 1.0f;
    // Short enough that the car is still braking from 20 m/s when the loads are read.
    Drive(0.6);
    const float front = axles->frontAxle.leftWheel->load + axles->frontAxle.rightWheel->load;
    const float rear = axles->rearAxle.leftWheel->load + axles->rearAxle.rightWheel->load;
    EXPECT_GT(front, rear * 1.3f);
    // Braking shifts load between the axles but adds none, so the sum stays near the car's weight.
    EXPECT_NEAR(front + rear, 1400 * 9.81f, 1400 * 9.81f * 0.15f);
}

TEST_F(CarTest, AWheelInTheAirLeavesTheLoadOfTheOtherAsItIs)
{
    // Gives the left front wheel's load with the car held up and tilted by 15 degrees, so that the
    // right wheel, about 0.39 m above its usual height, is off the ground. Pose and speeds are set
    // again before each step, so both measurements see the same attitude.
    const auto loadOfLeftWheel = [&](float antiRollBarRate) {
        axles->frontAxle.antiRollBarRate = antiRollBarRate;
        for (int step = 0; step < 2; ++step)
        {
            car->Transform().SetPose({0, 0.2f, 0}, Quaternion::Euler(0, 0, 15));
            body->SetVelocity({});
            body->SetAngularVelocity({});
            test.Step();
        }
        return axles->frontAxle.leftWheel->load;
    };
    const float load = loadOfLeftWheel(0);
    EXPECT_GT(load, 0);
    EXPECT_EQ(axles->frontAxle.rightWheel->load, 0);
    // An anti-roll bar moves load between two wheels on the ground; with one of them in the air,
    // even a stiff bar must change nothing.
    EXPECT_FLOAT_EQ(loadOfLeftWheel(20000), load);
}

TEST_F(CarTest, TurnsOnASmallCircleWhenSlowAndStaysOnItsWheelsWhenFast)
{
    driver->input.throttle = 0.15f;
    driver->input.steer = 1.0f;
    Drive(6);
    const float turnRate = body->AngularVelocity().y;
    // Radius is speed over turn rate: 5 m/s at 1 rad/s makes a circle of 5 m radius.
    const float radius = body->Velocity().Length() / turnRate;
    EXPECT_GT(turnRate, 0.0f) << "to the right";
    EXPECT_GT(radius, 3.0f);
    EXPECT_LT(radius, 9.0f);

    body->SetVelocity(car->Transform().Forward() * 35);
    driver->input.throttle = 1.0f;
    // At 35 m/s, or 126 km/h, the steering goes from one side to the other every 0.7 s, which
    // would tip a car that leans too much.
    for (int change = 0; change < 10; ++change)
    {
        driver->input.steer = -driver->input.steer;
        Drive(0.7);
        EXPECT_LT(Angle(car->Transform().Up(), Vector3::Up()), 15.0f);
    }
}

TEST_F(CarTest, FollowsTheWheelWithBothPedalsDown)
{
    // Each pass has one pedal fully down together with full steering. The tyres must leave enough
    // grip for the turn in both cases.
    for (const CarInput& pedals : {CarInput{.throttle = 1}, CarInput{.brake = 1}})
    {
        // Picks up speed first, without steering, because the direction of the velocity means
        // nothing at a standstill.
        driver->input = {.throttle = 1};
        Drive(4);
        const Vector3 before = car->Transform().Forward();
        driver->input = pedals;
        driver->input.steer = 1;
        for (int part = 0; part < 10; ++part)
        {
            Drive(0.12);
            // Nose and velocity have to agree at each of the ten moments; a skid would pull them
            // apart.
            EXPECT_LT(Angle(car->Transform().Forward(), body->Velocity()), 15.0f) << "no skid";
        }
        // Staying in line is not enough: the car must really have turned in these 1.2 s.
        EXPECT_GT(Angle(car->Transform().Forward(), before), 15.0f);
    }
}

TEST_F(CarTest, ATrailerBrakesWithTheVehicleThatDrawsIt)
{
    SceneObject& trailer = SceneObject::Create("trailer");
    trailer.SetActive(false);
    // Ten metres to the side of the car, so that the two do not touch.
    trailer.Transform().SetPosition({10, 0, 0});
    trailer.AddComponent<BoxCollider>().SetCentre({0, 1, 0});
    Rigidbody& load = trailer.AddComponent<Rigidbody>();
    load.SetMass(800);
    Axles& trailerAxles = trailer.AddComponent<Axles>();
    trailerAxles.frontAxle.leftWheel = AddWheel({-0.75f, 0.32f, 1}, trailer);
    trailerAxles.frontAxle.rightWheel = AddWheel({0.75f, 0.32f, 1}, trailer);
    trailerAxles.rearAxle.leftWheel = AddWheel({-0.75f, 0.32f, -1}, trailer);
    trailerAxles.rearAxle.rightWheel = AddWheel({0.75f, 0.32f, -1}, trailer);
    CarDynamics& wheels = trailer.AddComponent<CarDynamics>();
    trailer.SetActive(true);
    Drive(1);

    load.SetVelocity({0, 0, 10});
    // The car stands with its brake held for three seconds, which would otherwise change it into
    // reverse.
    drivetrain->autoReverse = false;
    driver->input.brake = 1.0f;
    Drive(1);
    EXPECT_GT(wheels.ForwardSpeed(), 9.0f) << "nobody draws it";
    // From here on the trailer takes its braking from the car's driver. There is no joint between
    // the two, so nothing else can slow it this much.
    wheels.BrakeWith(driver);
    Drive(2);
    EXPECT_LT(wheels.ForwardSpeed(), 0.5f);
}

TEST_F(CarTest, RollsOutWithoutPedalsAndStandsWithoutRocking)
{
    driver->input.throttle = 1;
    Drive(1);
    driver->input.throttle = 0;
    Drive(5);
    EXPECT_LT(body->Velocity().Length(), 0.01f);

    driver->input.throttle = 1;
    Drive(1);
    driver->input = {.brake = 1};
    while (Speed() > 0.1f)
    {
        test.Step();
    }
    // The brake is let go at almost no speed, the moment at which springs and tyres could start to
    // rock the car.
    driver->input.brake = 0;
    Drive(0.3);
    const Vector3 place = Place();
    Drive(0.3);
    EXPECT_LT(Distance(Place(), place), 0.005f);
}

TEST_F(CarTest, SlidesWhenPushedAndRecovers)
{
    // Moving 8 m/s sideways and 20 m/s ahead, the car goes about 22 degrees off its nose.
    body->SetVelocity({8, 0, 20});
    Drive(0.2);
    EXPECT_GT(std::abs(axles->rearAxle.leftWheel->slipAngle), 5.0f);
    Drive(3);
    const Vector3 velocity = body->Velocity();
    EXPECT_LT(Angle(car->Transform().Forward(), velocity), 3.0f);
}

TEST_F(CarTest, TakesAKerb)
{
    SceneObject& kerb = SceneObject::Create("kerb");
    // The box is 0.24 m high around height 0, so its top is at 0.12 m; it begins at z = 10. Both
    // numbers return in the checks below.
    kerb.Transform().SetPosition({0, 0.0f, 20});
    kerb.AddComponent<BoxCollider>().SetSize({20, 0.24f, 20});
    body->SetVelocity({0, 0, 5});
    driver->input.throttle = 0.2f;
    Drive(4);
    EXPECT_GT(Place().z, 12.0f);
    EXPECT_NEAR(Place().y, 0.12f, 0.05f);
    EXPECT_LT(Angle(car->Transform().Up(), Vector3::Up()), 4.0f);
}

TEST_F(CarTest, BrakingOnAtStandstillChangesIntoReverseAndBack)
{
    driver->input.brake = 1.0f;
    Drive(3);
    EXPECT_EQ(drivetrain->gear, Drivetrain::firstReverse);
    EXPECT_TRUE(driver->reverse);
    EXPECT_LT(Speed(), -2.0f);
    // A whole new input, so the brake is released as the throttle goes down.
    driver->input = {.throttle = 1.0f};
    Drive(4);
    EXPECT_GE(drivetrain->gear, Drivetrain::first);
    EXPECT_GT(Speed(), 2.0f);

    // There is no such gear, and the drivetrain must not take over the number.
    drivetrain->Shift(99);
    EXPECT_LT(drivetrain->gear, 99);
}

TEST_F(CarTest, ASetupTextChangesTheCarUnlessItHasMistakes)
{
    LogCapture log;
    // Gives the section otherAxles.0 an axle to write to; there is still none with index 1.
    axles->otherAxles.emplace_back();
    // Uses each form that a setup may take: a comment, a list, a section for one axle, one for all
    // wheels, and a factor with *=. The car has no rudder, and the question mark lets that section
    // pass without an error.
    const std::string sound = R"(
        # stronger
        [Drivetrain]
        maxPower = 150
        gearRatios = -3, 0, 3.5, 2
        [Axles.rearAxle]
        brakeFrictionTorque = 900
        [Axles.otherAxles.0]
        brakeFrictionTorque = 700
        [Wheels]
        tyre.friction = 1.3
        [Rudder?]
        angle = 3
        [CarDynamics]
        dragArea *= 0.5)";
    carphysics::Setup& setup = car->AddComponent<carphysics::Setup>();
    const float power = drivetrain->maxPower;
    const float dragArea = car->GetComponent<CarDynamics>()->dragArea;
    setup.LoadSetup(sound + R"(
        colour = red
        [Axles.otherAxles.1]
        suspensionRate = 3)");
    // The mistakes come after a valid maxPower, and still that value is not applied: a setup
    // counts as a whole or not at all.
    EXPECT_EQ(drivetrain->maxPower, power);
    ASSERT_EQ(log.Texts(LogKind::Error).size(), 3u);
    EXPECT_NE(log.Texts(LogKind::Error)[0].find("line 16"), std::string::npos);
    EXPECT_NE(log.Texts(LogKind::Error)[1].find("line 17"), std::string::npos);

    setup.LoadSetup(sound);
    EXPECT_EQ(drivetrain->maxPower, 150.0f);
    EXPECT_EQ(drivetrain->gearRatios.size(), 4u);
    // Values for an axle end up on its wheels.
    EXPECT_EQ(axles->rearAxle.leftWheel->brakeFrictionTorque, 900.0f);
    EXPECT_EQ(axles->frontAxle.rightWheel->tyre.friction, 1.3f);
    EXPECT_EQ(axles->otherAxles[0].brakeFrictionTorque, 700.0f);
    // Exactly half also shows that the refused text changed nothing; applied twice, the factor
    // would leave a quarter.
    EXPECT_EQ(car->GetComponent<CarDynamics>()->dragArea, dragArea / 2);
    EXPECT_EQ(log.Texts(LogKind::Error).size(), 3u) << "no new ones";
}

TEST_F(SlopeTest, StandsOnASlopeByItselfAndWithTheHandBrake)
{
    // Taken once and used for both checks, so creeping with and without the hand brake adds up
    // over all 20 seconds.
    const Vector3 place = Place();
    driver->input.handbrake = 1.0f;
    Drive(10);
    EXPECT_LT(Distance(Place(), place), 0.01f);
    driver->input.handbrake = 0.0f;
    Drive(10);
    EXPECT_LT(Distance(Place(), place), 0.01f);
}
