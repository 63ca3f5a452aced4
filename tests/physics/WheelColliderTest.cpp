/*
 * Puts a car on four wheel colliders and checks how they carry, drive, steer, brake and hold it.
 * The fixture builds the car anew for each test and lets it settle for 100 steps, so every test
 * begins with a car standing on level ground. The tests then set torques and angles on the wheels
 * or move the ground and the car, and read the outcome from the body and the wheels' contacts.
 */
#include "engine/physics/WheelCollider.h"

#include "tests/support/PhysicsTestWorld.h"

#include <gtest/gtest.h>

#include <array>

using namespace engine;

namespace
{

/// A car of a ton on four wheels, the first two of them in front.
class WheelColliderTest : public testing::Test
{
protected:
    WheelColliderTest()
    {
        test.AddGround({}, {1000, 1, 1000});
        BoxCollider& hull = test.Add<BoxCollider>("Car");
        hull.SetSize({1.8f, 1, 4});
        // Raised by half its height, the hull has its underside at the car's origin, where the
        // wheels are attached.
        hull.SetCentre({0, 0.5f, 0});
        body = &hull.Object().AddComponent<Rigidbody>();
        body->SetMass(1000);
        body->SetCentreOfMass({0, 0.1f, 0});
        for (std::size_t index = 0; index < wheels.size(); ++index)
        {
            SceneObject& place = SceneObject::Create("Wheel", &body->Transform());
            // Even indices lie on the left and odd ones on the right, so 0 and 1 are the front
            // wheels and 2 and 3 the rear ones.
            place.Transform().SetLocalPosition(
                {index % 2 == 0 ? -0.8f : 0.8f, 0, index < 2 ? 1.4f : -1.4f});
            wheels[index] = &place.AddComponent<WheelCollider>();
        }
        body->Transform().SetPosition({0, 0.6f, 0});
        // Two seconds let the springs come to rest, which the tests rely on.
        test.Step(100);
    }

    PhysicsTestWorld test;
    Ref<Rigidbody> body;
    std::array<Ref<WheelCollider>, 4> wheels;
};

} // namespace

TEST_F(WheelColliderTest, CarriesItsPartOfTheCar)
{
    for (const Ref<WheelCollider>& wheel : wheels)
    {
        // ASSERT leaves the test here, because the next lines read through the contact.
        ASSERT_TRUE(wheel->Contact());
        // Each wheel bears a quarter of 1000 kg, which is 250 * 9.81 = 2452.5 N.
        EXPECT_NEAR(wheel->Contact()->load, 250 * 9.81f, 50.0f);
        EXPECT_NEAR(wheel->Contact()->point.y, 0.0f, 1e-3f);
        EXPECT_NEAR(wheel->WheelPosition().y, wheel->radius, 1e-3f) << "it stands on the ground";
    }
    EXPECT_TRUE(body->IsSleeping());
    body->Transform().SetPosition({0, 5, 0});
    test.Step();
    EXPECT_FALSE(wheels[0]->Contact());
    // With nothing below, the spring hangs down to its full length. The car has fallen only about
    // 4 mm in this step.
    EXPECT_NEAR(wheels[0]->WheelPosition().y, 5 - wheels[0]->suspensionDistance, 0.01f);
}

TEST_F(WheelColliderTest, DrivesSteersAndBrakes)
{
    const auto all = [this](auto set) {
        for (const Ref<WheelCollider>& wheel : wheels)
        {
            set(*wheel);
        }
    };
    wheels[0]->SetMotorTorque(350);
    wheels[1]->SetMotorTorque(350);
    test.Step(250);
    // The 2000 N speed a ton up by 2 m/s², which makes 10 m/s in 250 steps or 5 s. Equal torque on
    // both front wheels must not pull it sideways.
    EXPECT_NEAR(body->Velocity().z, 10.0f, 0.5f) << "2000 N on a ton for 5 s";
    EXPECT_NEAR(body->Velocity().x, 0.0f, 0.01f);

    all([](WheelCollider& wheel) { wheel.SetMotorTorque(0); });
    wheels[0]->SetSteerAngle(10);
    wheels[1]->SetSteerAngle(10);
    test.Step(50);
    EXPECT_GT(body->AngularVelocity().y, 0.3f) << "to the right";
    EXPECT_NEAR(body->Transform().Up().y, 1.0f, 0.01f);

    all([](WheelCollider& wheel) { wheel.SetBrakeTorque(4000); });
    const float speed = body->Velocity().Length();
    test.Step(25);
    // The brakes ask for more than the tyres can pass on, so grip sets the limit: about 9.81 m/s²
    // for half a second takes off 4.9 m/s.
    EXPECT_NEAR(body->Velocity().Length(), speed - 9.81f / 2, 0.8f) << "as much as the grip gives";
    test.Step(150);
    EXPECT_TRUE(body->IsSleeping());
}

TEST_F(WheelColliderTest, HoldsACarOnASlope)
{
    Ref<SceneObject> ground = FindObject("Ground");
    ground->Transform().SetPose({0, -20, 0}, Quaternion::Euler(15, 0, 0));
    body->Transform().SetPose({0, -18.8f, 0}, Quaternion::Euler(15, 0, 0));
    for (const Ref<WheelCollider>& wheel : wheels)
    {
        wheel->SetBrakeTorque(4000);
    }
    test.Step(50);
    // The place is noted after a second of settling, so sinking into the springs doesn't count as
    // rolling.
    const Vector3 place = body->Transform().Position();
    test.Step(200);
    EXPECT_LT(Distance(body->Transform().Position(), place), 0.02f);
    for (const Ref<WheelCollider>& wheel : wheels)
    {
        wheel->SetBrakeTorque(0);
    }
    test.Step(100);
    // Without brakes a slope of 15 degrees pulls with 9.81 * sin(15°), about 2.5 m/s², so 2 s give
    // some 5 m. This shows that the brakes had held the car.
    EXPECT_GT(Distance(body->Transform().Position(), place), 3.0f);
}

TEST_F(WheelColliderTest, StandsOnTheEdgeOfAKerbAndNotOnItsSide)
{
    BoxCollider& kerb = test.Add<BoxCollider>("Kerb");
    kerb.SetSize({0.3f, 0.3f, 10});
    // The tilted bar has its upper right edge near x 0.77 and its lower one near 0.82, so straight
    // below the wheels at 0.8 lies its side.
    kerb.Transform().SetPose({0.65f, 0.05f, 0}, Quaternion::Euler({0, 0, 10})); // below two wheels
    body->WakeUp();
    test.Step();
    const Ref<WheelCollider>& wheel = wheels[1];
    ASSERT_TRUE(wheel->Contact());
    EXPECT_EQ(wheel->Contact()->collider, &kerb);
    // The side's normal has a y of only sin(10°), about 0.17, and even the top's is 0.985, so
    // neither face's own normal would do.
    EXPECT_GT(wheel->Contact()->normal.y, 0.99f) << "it would push the car over";
}
