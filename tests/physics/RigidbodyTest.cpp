/*
 * Checks how rigid bodies answer to forces, colliders and written poses by running small worlds
 * and comparing the outcome with values worked out by hand. Each test builds its own
 * PhysicsTestWorld, sets bodies up through their setters, lets time pass with Step and then reads
 * velocities and poses back. A plain step stands for 0.02 s, so 50 steps make a second, and the
 * expected numbers rest on that. Where frames are shorter than a step, Step takes the frame length
 * as its second argument. The time scale is static rather than part of a world, so a test that
 * alters it has to put it back.
 */
#include "engine/core/Time.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/render/Mesh.h"
#include "tests/support/PhysicsTestWorld.h"

#include <gtest/gtest.h>

#include <limits>

using namespace engine;

namespace
{

/// A body in empty space.
Rigidbody& AddFloating(PhysicsTestWorld& test)
{
    // Without gravity and angular drag a speed or spin stays as it was given, so a test can
    // foretell the pose by multiplying it with the time.
    Rigidbody& body = test.AddCrate({});
    body.SetUsesGravity(false);
    body.SetAngularDrag(0);
    return body;
}

} // namespace

TEST(Rigidbody, ForcesActInTheNextStepAsTheirKindSays)
{
    // With 10 on 2 kg over 0.02 s, Force gives 10 / 2 * 0.02 = 0.1 and Acceleration leaves out the
    // mass, 10 * 0.02 = 0.2. Impulse leaves out the time, 10 / 2 = 5, and VelocityChange leaves
    // out both.
    const struct
    {
        ForceMode mode;
        float velocity; ///< after a step with a push of 10 on 2 kg
    } cases[] = {{ForceMode::Force, 0.1f},
                 {ForceMode::Acceleration, 0.2f},
                 {ForceMode::Impulse, 5.0f},
                 {ForceMode::VelocityChange, 10.0f}};
    for (const auto& each : cases)
    {
        PhysicsTestWorld test;
        Rigidbody& body = AddFloating(test);
        body.SetMass(2);
        // A quarter turn about y lays the body's own z axis along the world's x axis, so a
        // relative push along z must show up in x.
        body.Transform().SetEulerAngles({0, 90, 0});
        body.AddRelativeForce({0, 0, 10}, each.mode);
        // A push is gathered until the next step, so nothing has changed yet.
        EXPECT_EQ(body.Velocity(), Vector3());
        test.Step();
        EXPECT_NEAR(body.Velocity().x, each.velocity, 1e-5f);
        // The position already moves with the new velocity in the very step that changed it.
        EXPECT_NEAR(body.Transform().Position().x, each.velocity * 0.02f, 1e-5f);
        test.Step();
        EXPECT_NEAR(body.Velocity().x, each.velocity, 1e-5f) << "it acts once";

        // A cube of 2 kg and 1 m resists turning with 1/3 kg m².
        body.SetAngularVelocity({});
        // The push acts half a metre beside the centre. Velocity times 2 kg gives back the
        // impulse, times 0.5 m the turning impulse, and dividing by 1/3 the spin: for Force 0.1 *
        // 2 * 0.5 * 3 = 0.3.
        body.AddForceAt({0, 10, 0}, body.Position() + Vector3{0.5f, 0, 0}, each.mode);
        test.Step();
        EXPECT_NEAR(body.AngularVelocity().z, each.velocity * 2 * 0.5f * 3, 1e-3f);
    }
}

TEST(Rigidbody, FallsWithDragAndFrozenAxes)
{
    PhysicsTestWorld test;
    Rigidbody& body = test.AddCrate({});
    test.Step(50);
    EXPECT_NEAR(body.Velocity().y, -9.81f, 1e-3f);
    // Falling in steps adds up to about 5.0 m after a second instead of the exact 4.905 m, which
    // the margin allows for.
    EXPECT_NEAR(body.Transform().Position().y, -9.81f / 2, 0.2f);

    body.SetVelocity({});
    body.SetDrag(2);
    test.Step(300);
    // Drag balances gravity where speed times drag equals 9.81, so at 9.81 / 2. After 6 s the
    // start no longer matters, and the margin is for drag being applied step by step.
    EXPECT_NEAR(body.Velocity().y, -9.81f / 2, 0.25f) << "top speed";

    body.SetVelocity({1, 1, 1});
    body.SetFrozenPosition({.y = true});
    // The turn tells the two frames apart: the body's own z axis now points along the world's x
    // axis. Freezing it must therefore take away the spin about x and leave the one about z.
    body.Transform().SetEulerAngles({0, 90, 0});
    body.SetFrozenRotation({.z = true});
    body.SetAngularVelocity({1, 1, 1});
    test.Step();
    EXPECT_EQ(body.Velocity().y, 0.0f);
    EXPECT_NEAR(body.AngularVelocity().x, 0.0f, 1e-4f) << "the body's own z axis";
    EXPECT_NEAR(body.AngularVelocity().z, 1.0f, 0.01f);
}

TEST(Rigidbody, MassLiesWhereTheCollidersAreOrWhereItIsPut)
{
    PhysicsTestWorld test;
    Rigidbody& body = AddFloating(test);
    body.SetMass(6);
    EXPECT_EQ(body.CentreOfMass(), Vector3());
    // A cube of mass m and edge 1 has an inertia of m / 6, so 6 kg give 1.
    EXPECT_NEAR(body.InertiaTensor().x, 1.0f, 1e-3f);

    SceneObject& trunk = SceneObject::Create("Trunk", &body.Transform());
    trunk.Transform().SetLocalPosition({0, 0, -2});
    trunk.AddComponent<BoxCollider>();
    // Two boxes of equal size at z 0 and z -2 share their centre at -1. The new collider counts at
    // once, without a step in between.
    EXPECT_EQ(body.CentreOfMass(), (Vector3{0, 0, -1}));

    body.SetCentreOfMass({0, -1, 0});
    body.SetInertiaTensor({1, 2, 3});
    body.SetInertiaTensorRotation({});
    // Losing a collider would shift a centre and an inertia reckoned from the shapes, but values
    // set by hand have to outlast it.
    DestroyNow(trunk);
    EXPECT_EQ(body.CentreOfMass(), (Vector3{0, -1, 0}));
    EXPECT_EQ(body.InertiaTensor(), (Vector3{1, 2, 3}));
    EXPECT_EQ(body.Transform().Position(), Vector3());

    // It turns about that centre.
    body.SetAngularVelocity({0, 0, 1});
    // The point lies 2 m above the centre at y -1, so a spin of 1 about z carries it along x with
    // -2.
    EXPECT_NEAR(body.VelocityAt({0, 1, 0}).x, -2.0f, 1e-5f);
    test.Step(50);
    EXPECT_NEAR(body.WorldCentreOfMass().y, -1.0f, 1e-3f);
    // After a second the body has turned by 1 radian about a centre 1 m below its origin, so the
    // origin has swung to -sin(1), about -0.84.
    EXPECT_NEAR(body.Transform().Position().x, -std::sin(1.0f), 0.01f);
}

TEST(Rigidbody, WritingTheTransformPutsTheBodyThereWithItsSpeed)
{
    PhysicsTestWorld test;
    Rigidbody& body = AddFloating(test);
    SceneObject& child = SceneObject::Create("Door", &body.Transform());
    Rigidbody& door = child.AddComponent<Rigidbody>();
    door.SetUsesGravity(false);
    body.SetVelocity({1, 0, 0});
    test.Step();
    // At scale 0 the frames go on but no physical time passes, so the written pose must stand
    // exactly, although the body still has its speed.
    Time::SetScale(0.0f);
    body.Transform().SetPose({0, 5, 0}, Quaternion::Euler(0, 90, 0));
    test.Step(5);
    EXPECT_EQ(body.Transform().Position(), (Vector3{0, 5, 0}));
    Time::SetScale(1.0f);
    test.Step(50);
    // Counted from the written x of 0, one second at speed 1 ends at 1. The way made before the
    // pose was written is gone.
    EXPECT_NEAR(body.Transform().Position().x, 1.0f, 1e-3f);
    EXPECT_NEAR(body.Transform().EulerAngles().y, 90.0f, 1e-2f);
    EXPECT_NEAR(door.Transform().Position().x, 0.0f, 1e-3f) << "a body of its own stays behind";
}

TEST(Rigidbody, AKinematicOneIsMovedAndPushesOthers)
{
    PhysicsTestWorld test;
    test.AddGround();
    Rigidbody& ram = test.AddCrate({0, 0.5f, 0}, "Ram");
    ram.SetKinematic(true);
    Rigidbody& crate = test.AddCrate({1.5f, 0.5f, 0});
    // A kinematic body doesn't answer to forces, so even this large one must leave it exactly in
    // place.
    ram.AddForce({1000, 0, 0});
    test.Step(100);
    EXPECT_EQ(ram.Transform().Position(), (Vector3{0, 0.5f, 0}));
    EXPECT_TRUE(crate.IsSleeping());
    for (int step = 0; step < 50; ++step)
    {
        // Fifty moves of 0.02 m bring the ram's front from 0.5 to 1.5, so the crate's centre has
        // to reach about 2. The crate is asleep at first, and the push has to wake it.
        ram.MovePosition(ram.Position() + Vector3{0.02f, 0, 0});
        test.Step();
    }
    EXPECT_NEAR(ram.Transform().Position().x, 1.0f, 1e-3f);
    EXPECT_GT(crate.Transform().Position().x, 1.9f);

    // Once it is no longer kinematic, gravity takes hold again and it comes to rest with its
    // centre half a metre above the ground.
    ram.SetKinematic(false);
    ram.Transform().SetPosition({0, 3, 0});
    test.Step(100);
    EXPECT_NEAR(ram.Transform().Position().y, 0.5f, 0.01f);
}

TEST(Rigidbody, PassesOverSpeedsThatAreNoNumbers)
{
    PhysicsTestWorld test;
    Rigidbody& body = AddFloating(test);
    const float nothing = std::numeric_limits<float>::quiet_NaN();
    // This good velocity comes first, so the test can tell a bad value that is passed over from
    // one that resets the body.
    body.SetVelocity({1, 0, 0});
    body.SetVelocity({nothing, 0, 0});
    body.SetAngularVelocity({0, nothing, 0});
    body.AddForce({0, 0, nothing});
    // Here the force is sound and only the point is not a number, which would spoil the turning
    // part.
    body.AddForceAt({0, 1, 0}, {nothing, 0, 0});
    body.AddTorque({nothing, 0, 0});
    test.Step(50);
    EXPECT_NEAR(body.Transform().Position().x, 1.0f, 0.01f);
    EXPECT_EQ(body.AngularVelocity(), Vector3());
}

TEST(Rigidbody, AnInterpolatedOneGlidesAtAnyFrameRate)
{
    PhysicsTestWorld test;
    Rigidbody& body = AddFloating(test);
    body.SetInterpolated(true);
    body.SetVelocity({1, 0, 0});
    // Four frames of 0.005 s go into one step. Without interpolation the crate would stand still
    // for three frames and then jump by 0.02.
    test.Step(10, 0.005);
    float last = body.Transform().Position().x;
    for (int frame = 0; frame < 40; ++frame)
    {
        test.Step(1, 0.005);
        const float now = body.Transform().Position().x;
        EXPECT_NEAR(now - last, 0.005f, 1e-4f);
        last = now;
    }
    // What is shown may lag behind the body's own position but never run ahead of it.
    EXPECT_GE(body.Position().x, last);

    body.Transform().SetPosition({10, 0, 0});
    test.Step(1, 0.005);
    // A written position is taken over at once and not glided to. The margin is one step's way,
    // 0.02, and a little more.
    EXPECT_NEAR(body.Transform().Position().x, 10.0f, 0.021f);
}

namespace
{

/// Turns its body by hand, as an aeroplane does.
class Steersman final : public Component
{
public:
    static void Describe(TypeBuilder<Steersman>&) {}

    // The turn is written to the Transform from within the step, so interpolation has to deal with
    // a pose changed by hand as well as with the body's own motion.
    void OnPhysicsStep() override { Transform().Rotate({0, degreesInAStep, 0}); }

    static constexpr float degreesInAStep = 2.0f;
};

} // namespace

TEST(Rigidbody, AnInterpolatedOneAlsoTurnsEvenlyByHand)
{
    PhysicsTestWorld test;
    Rigidbody& body = AddFloating(test);
    body.SetInterpolated(true);
    body.SetVelocity({1, 0, 0});
    body.Object().AddComponent<Steersman>();
    test.Step(10, 0.005);
    for (int frame = 0; frame < 40; ++frame)
    {
        const float last = body.Transform().EulerAngles().y;
        test.Step(1, 0.005);
        // Two degrees a step spread over four frames make half a degree a frame.
        EXPECT_NEAR(DeltaAngle(last, body.Transform().EulerAngles().y),
                    Steersman::degreesInAStep / 4, 0.01f);
    }
}

TEST(Rigidbody, AFastContinuousOneIsStoppedByAThinWall)
{
    // At 200 m/s the ball covers 4 m a step, from 8 to 12, and so leaps over the wall at 10.3. The
    // run without continuous detection has to pass through, or the other would prove nothing.
    for (const bool isContinuous : {false, true})
    {
        PhysicsTestWorld test;
        BoxCollider& wall = test.Add<BoxCollider>("Wall");
        wall.SetSize({0.05f, 10, 10});
        wall.Transform().SetPosition({10.3f, 0, 0});
        Rigidbody& ball = test.Add<SphereCollider>("Ball").Object().AddComponent<Rigidbody>();
        ball.SetUsesGravity(false);
        ball.SetContinuous(isContinuous);
        ball.SetVelocity({200, 0, 0});
        test.Step(10);
        EXPECT_EQ(ball.Transform().Position().x < 10.3f, isContinuous);
    }
}

TEST(Rigidbody, GlidesOverTheTrianglesOfAMeshRoad)
{
    PhysicsTestWorld test;
    constexpr int size = 30;
    std::vector<Vector3> vertices;
    std::vector<int> triangles;
    for (int number = 0; number < size * size; ++number)
    {
        const int column = number % size;
        vertices.push_back({column - 5.0f, 0, number / size - 15.0f});
        // The last column and the last row begin no square, as their neighbours would lie outside
        // the grid.
        if (column < size - 1 && number < size * (size - 1))
        {
            // Each square becomes two triangles that share the edge from 1 to size. The order of
            // the corners makes both face upwards.
            for (const int corner : {0, size, 1, 1, size, size + 1})
            {
                triangles.push_back(number + corner);
            }
        }
    }
    Mesh mesh;
    mesh.SetVertices(vertices);
    mesh.SetTriangles(triangles);
    // With no friction on either surface, only catching on an inner edge of the mesh could slow,
    // lift or tilt the crate.
    SurfaceMaterial ice;
    ice.friction = 0;
    MeshCollider& road = test.Add<MeshCollider>("Road");
    road.SetMesh(&mesh);
    road.SetMaterial(&ice);

    Rigidbody& crate = test.AddCrate({0, 0.51f, 0});
    crate.GetComponent<Collider>()->SetMaterial(&ice);
    // The slant carries it across edges of both directions and across diagonals. In 1.5 s it
    // covers 15 m in x, which is still on the road.
    crate.SetVelocity({10, 0, 3});
    test.Step(75);
    EXPECT_NEAR(crate.Transform().Position().x, 15.0f, 0.1f);
    EXPECT_NEAR(crate.Transform().Position().y, 0.5f, 0.02f);
    EXPECT_NEAR(crate.Transform().Up().y, 1.0f, 1e-3f);
    // A ball of radius 0.5 that starts at height 2 touches the road after 1.5 m.
    EXPECT_NEAR(Physics::SphereCast({{3, 2, 3}, -Vector3::Up()}, 0.5f)->distance, 1.5f, 0.01f);
}

TEST(Rigidbody, SwitchedOffAndOnAgainItKeepsItsShape)
{
    PhysicsTestWorld test;
    test.AddGround();
    Rigidbody& crate = test.AddCrate({0, 0.5f, 0});
    test.Step();
    crate.SetEnabled(false);
    // If the collider were not joined to the body again, the crate would fall through the ground
    // within the next second.
    crate.SetEnabled(true);
    test.Step(50);
    EXPECT_NEAR(crate.Transform().Position().y, 0.5f, 0.01f);
}

TEST(Rigidbody, TheSameInputsGiveTheSameRun)
{
    const auto run = [] {
        PhysicsTestWorld test;
        test.AddGround();
        std::vector<Rigidbody*> crates;
        for (int number = 0; number < 20; ++number)
        {
            // Shifting the crates sideways by 0, 0.1 and 0.2 in turn makes an uneven tower, whose
            // many contacts would bring out any dependence on order.
            crates.push_back(&test.AddCrate({0.1f * (number % 3), 1.1f * number + 1, 0}));
        }
        test.Step(200);
        std::vector<float> places;
        for (const Rigidbody* crate : crates)
        {
            const Vector3 place = crate->Transform().Position();
            places.insert(places.end(), {place.x, place.y, place.z});
        }
        return places;
    };
    // The places are compared without a margin, since the same inputs must give the very same
    // numbers in a second world of the same process.
    EXPECT_EQ(run(), run());
}
