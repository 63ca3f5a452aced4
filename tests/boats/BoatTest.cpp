/*
 * Sails boats through a simulated sea and checks how they float, steer, run aground, tow and leave
 * a wake. Most tests build a Sea, set the values of its throttle and steering controls, step the
 * world and look at the boat's body. A step lasts 0.02 seconds, so 500 of them are ten seconds.
 * Limits are mostly loose, since they describe behaviour and not exact paths.
 */
#include "engine/core/Time.h"
#include "engine/physics/ConfigurableJoint.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "game/boats/BoatController.h"
#include "game/boats/BoatTowing.h"
#include "game/boats/HomeCurrent.h"
#include "game/boats/WaterPropPhysics.h"
#include "game/boats/WaterSurface.h"
#include "game/boats/WaveTrail.h"
#include "game/controls/InputControll.h"
#include "game/controls/PlayerInput.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

constexpr int waterLayer = 4;

/// A boat on a calm sea whose surface is at height 0.
class Sea : public GameScene
{
public:
    Sea()
        : GameScene(R"({"name": "Throttle", "components": [{"type": "SteeringAccelerometer"}]},
                         {"name": "Steer", "components": [{"type": "SteeringAccelerometer"}]})")
    {
        Layers::SetName(waterLayer, "WaterSurface");
        BoxCollider& water = Add<BoxCollider>("Water");
        water.SetSize({1000, 20, 1000});
        // The box is 20 m high and its centre lies 10 m down, which puts its top at height 0.
        water.Transform().SetPosition({0, -10, 0});
        water.Object().SetLayer(waterLayer);
        water.Object().AddComponent<WaterSurface>();

        BoxCollider& hull = Add<BoxCollider>("Boat");
        hull.SetSize({2, 1, 5});
        boat = &hull.Object().AddComponent<BoatController>();
        // Fetched only after the controller has been added, since no Rigidbody is added here by
        // itself.
        body = hull.GetComponent<Rigidbody>();
        hull.Transform().SetPosition({0, 0.5f, 0});
        // Switched off, the controls keep what SetValue gives them and do not overwrite it with
        // input of their own.
        Get<InputControll>("Throttle").SetEnabled(false); // the test sets the values
        Get<InputControll>("Steer").SetEnabled(false);
    }

    // A Sea has no joint at first; a test that calls this adds one to the boat beforehand.
    ConfigurableJoint& GetJoint() const { return Get<ConfigurableJoint>("Boat"); }

    Ref<BoatController> boat;
    Ref<Rigidbody> body;
};

} // namespace

TEST(Boats, FloatAndGoWhereTheyAreSteered)
{
    Sea sea;
    sea.Step(500);
    EXPECT_NEAR(sea.body->Position().y, 0.0f, 1.5f) << "it neither sinks nor flies";
    EXPECT_LT(sea.body->Velocity().Length(), 0.5f);

    sea.Get<InputControll>("Throttle").SetValue(1.0f);
    sea.Step(500);
    const float speed = Dot(sea.body->Velocity(), sea.body->Transform().Forward());
    EXPECT_GT(speed, 2.0f);
    // Up to about 25 degrees of heel still pass.
    EXPECT_GT(sea.body->Transform().Up().y, 0.9f) << "upright";

    const Vector3 before = sea.body->Transform().Forward();
    sea.Get<InputControll>("Steer").SetValue(1.0f);
    sea.Step(150);
    // The cross product of the old and the new heading points up after a turn to the right; 0.05
    // is a turn of about 3 degrees.
    EXPECT_GT(Cross(before, sea.body->Transform().Forward()).y, 0.05f) << "to the right";

    // The throttle stays at 1, so the boat slows down only if it no longer listens to it.
    sea.boat->canControl = false;
    sea.Step(1000);
    EXPECT_LT(sea.body->Velocity().Length(), speed / 2.0f) << "the water slows it down";
}

TEST(Boats, GetOffABeachThatTheyHaveRunOnTo)
{
    Sea sea;
    BoxCollider& beach = sea.Add<BoxCollider>("Beach");
    beach.SetSize({100, 10, 100});
    beach.Transform().SetPosition({0, -2, 65});
    // The tilt raises the far end: the beach comes up from about 4 m under water near z = 15 and
    // breaks the surface at about z = 43.
    beach.Transform().SetEulerAngles({-8, 0, 0});
    sea.Get<InputControll>("Throttle").SetValue(1.0f);
    sea.Step(1500);
    const float aground = sea.body->Position().z;
    // The rest makes sense only if the boat really lies still on the beach.
    ASSERT_LT(sea.body->Velocity().Length(), 0.1f);

    sea.Get<InputControll>("Throttle").SetValue(-1.0f);
    sea.Step(500);
    EXPECT_LT(sea.body->Position().z, aground - 5.0f);
}

TEST(Boats, AreNotPushedOffQuaysAndOtherShips)
{
    enum class Ahead
    {
        Nothing,
        Quay,
        Ship
    };
    // Tells how fast the boat moves astern 0.2 seconds after the throttle is reversed. With a wall
    // it has pressed its bow against it for 20 seconds; without one it has just lain still. A push
    // away from the wall would show as extra speed in this short time.
    const auto speedAstern = [](Ahead ahead) {
        Sea sea;
        if (ahead != Ahead::Nothing)
        {
            BoxCollider& wall = sea.Add<BoxCollider>("Wall");
            wall.SetSize({20, 10, 4});
            wall.Transform().SetPosition({0, 0, 20});
            if (ahead == Ahead::Ship)
            {
                // A kinematic body cannot be shoved away by the boat but makes the wall a body of
                // its own, unlike the quay.
                wall.Object().AddComponent<Rigidbody>().SetKinematic(true);
            }
            sea.Get<InputControll>("Throttle").SetValue(1.0f);
        }
        sea.Step(1000);
        sea.Get<InputControll>("Throttle").SetValue(-1.0f);
        sea.Step(10);
        return -sea.body->Velocity().z;
    };
    const float usual = speedAstern(Ahead::Nothing);
    EXPECT_NEAR(speedAstern(Ahead::Quay), usual, 0.1f);
    EXPECT_NEAR(speedAstern(Ahead::Ship), usual, 0.1f);
}

TEST(Boats, AreCarriedBackFromTheEdgeOfTheSea)
{
    Sea sea;
    constexpr float edge = 60; // m
    BoxCollider& water = sea.Add<BoxCollider>("Current");
    water.SetSize({400, 6, 30});
    water.SetTrigger(true);
    water.Object().AddComponent<HomeCurrent>();
    // The current is 30 m deep and so reaches from z = 30 to the edge at 60.
    water.Transform().SetPosition({0, 0, edge - 15});
    water.Transform().SetEulerAngles({0, 180, 0}); // flows home

    sea.body->SetVelocity({0, 0, 15});
    // Full throttle all the time, so the current has to win against the engine.
    sea.Get<InputControll>("Throttle").SetValue(1.0f);
    float farthest = 0;
    for (int i = 0; i < 150; ++i)
    {
        sea.Step(10);
        farthest = std::max(farthest, sea.body->Position().z);
    }
    // The boat must have entered the current, or the other two checks would prove nothing.
    EXPECT_GT(farthest, edge - 30);
    EXPECT_LT(farthest, edge);
    EXPECT_LT(sea.body->Position().z, farthest - 5) << "it has turned round";
}

TEST(Boats, TurnsAreMeasuredTheShortWayAndWithinOneDegree)
{
    struct Turn
    {
        float from;
        float to;
        float expected;
    };
    for (const Turn& turn : {Turn{350, 10, -1}, Turn{10, 350, 1}, Turn{181, 179, -1},
                             Turn{90, 90.02f, 0}, Turn{90, 90.5f, 0.5f}})
    {
        // The target comes first in the call. Results stay within -1 and 1, so 181 to 179 gives -1
        // and not -2; half a degree comes through as it is, and 0.02 counts as no turn.
        EXPECT_NEAR(BoatController::DiffRot(turn.to, turn.from), turn.expected, 1e-4f)
            << turn.from << " to " << turn.to;
    }
}

TEST(Boats, TowAtHalfThrottleUntilTheyLetGo)
{
    Sea sea;
    Rigidbody& barge = sea.AddCrate({0, 0, -8}, "Barge");
    Transform& anchor = SceneObject::Create("Anchor", &barge.Transform()).Transform();
    sea.boat->Object().AddComponent<ConfigurableJoint>();
    BoatTowing& towing = sea.boat->Object().AddComponent<BoatTowing>();
    const auto topSpeed = [&] {
        sea.Get<InputControll>("Throttle").SetValue(1.0f);
        sea.Step(600);
        return sea.body->Velocity().Length();
    };
    towing.ConnectBoat(barge, anchor);
    // Connecting the same barge again must change nothing.
    towing.ConnectBoat(barge, anchor);
    sea.Step(100);
    EXPECT_EQ(sea.GetJoint().ConnectedBody(), &barge);
    // The anchor sits at the barge's origin, so the connected point has to end up close to zero.
    EXPECT_LT(sea.GetJoint().ConnectedAnchor().Length(), 0.2f) << "drawn in to its place";
    const float towingSpeed = topSpeed();
    towing.Disconnect();
    EXPECT_EQ(sea.GetJoint().ConnectedBody(), nullptr);
    // Measured in the same way as the towing speed, so only the lost tow can explain the gain.
    EXPECT_GT(topSpeed(), towingSpeed * 1.2f);
}

TEST(Boats, LetBuoysFloatBesideThem)
{
    Sea sea;
    Rigidbody& buoy = sea.AddCrate({10, -3, 0}, "Buoy");
    buoy.SetMass(400);
    WaterPropPhysics& floats = buoy.Object().AddComponent<WaterPropPhysics>();
    floats.size = {1, 1, 1};
    // Twice the mass: the buoy is carried when half its volume is under water, which puts its
    // centre at the surface. It starts 3 m down and has 30 seconds to rise and settle.
    floats.volume = 800.0f;
    sea.Step(1500);
    EXPECT_NEAR(buoy.Position().y, 0.0f, 0.2f) << "half of it is under water";
}

TEST(Boats, LeaveAWakeThatFadesWhenTheyStop)
{
    Sea sea;
    MeshFilter& wake = sea.Add<MeshFilter>("Wake");
    wake.Object().AddComponent<WaveTrail>();
    for (int step = 0; step < 50; ++step)
    {
        // 0.2 m in each step of 0.02 seconds are 10 m/s; the drifting further down, at 0.005 m, is
        // 0.25 m/s.
        wake.Transform().SetPosition({0, 0, static_cast<float>(step) * 0.2f});
        sea.Step();
    }
    const auto foam = [&wake] {
        // Stays 0 for a mesh without vertices, so no wake and a transparent one count alike.
        float thickest = 0.0f;
        for (const Colour& colour : wake.OwnMesh().Colours())
        {
            thickest = std::max(thickest, colour.a);
        }
        return thickest;
    };
    EXPECT_GT(foam(), 0.5f);
    sea.Step(110);
    EXPECT_EQ(wake.OwnMesh().VertexCount(), 0);

    for (int step = 0; step < 90; ++step)
    {
        wake.Transform().SetPosition({0, 0, static_cast<float>(step) * 0.005f});
        sea.Step();
    }
    EXPECT_EQ(foam(), 0.0f) << "a drifting boat leaves none";
    wake.Transform().SetPosition({});
    sea.Step();
    // Makes sure that there is a strip to lose before the next check expects none.
    ASSERT_GT(wake.OwnMesh().VertexCount(), 0);
    // The boat is moved while time stands still, and the wake must be dropped, not drawn out to
    // the new place.
    Time::SetScale(0.0f);
    wake.Transform().SetPosition({0, 0, 5});
    sea.Step();
    EXPECT_EQ(wake.OwnMesh().VertexCount(), 0) << "a rewind takes the boat along no way";
}

TEST(Boats, TurnTheirRuddersAndPropellersAsTheyAreDriven)
{
    GameScene scene(R"({"name": "Boat", "components": [{"type": "RuddersAndPropellersRotation",
                           "rudders": ["Rudder"], "propellers": ["Port", "Starboard"]}],
                        "children": [{"name": "Rudder"}, {"name": "Port"}, {"name": "Starboard"}]})");
    PlayerInput& player = PlayerInput::Instance();
    // From here on throttle and steering come from the remote values set below.
    player.UseRemote = true;
    const Transform& port = FindObject("Port")->Transform();
    const auto turnInAFrame = [&] {
        const Quaternion before = port.Rotation();
        scene.Step();
        return Angle(before, port.Rotation());
    };
    player.remoteThrottle = 1.0f;
    // 90 degrees a second make 1.8 in one frame; the top speed of 720 makes 14.4.
    EXPECT_NEAR(turnInAFrame(), 90.0f * 0.02f, 0.05f) << "at once at its lowest speed";
    scene.Step(60);
    EXPECT_NEAR(turnInAFrame(), 720.0f * 0.02f, 0.05f) << "and no faster than this";
    const Quaternion opposite = FindObject("Starboard")->Transform().Rotation();
    // The propellers turn against each other, so one rotation is the inverse of the other.
    EXPECT_NEAR(Angle(port.Rotation().Inverse(), opposite), 0.0f, 0.1f);
    player.remoteThrottle = 0.0f;
    scene.Step(60);
    EXPECT_NEAR(turnInAFrame(), 0.0f, 0.05f);

    const Transform& rudder = FindObject("Rudder")->Transform();
    player.remoteSteer = 0.5f;
    scene.Step(100);
    // Half steering gives half of 45 degrees, to the opposite side. DeltaAngle reads it as -22.5
    // even if the angle is given as 337.5.
    EXPECT_NEAR(DeltaAngle(0, rudder.LocalEulerAngles().y), -22.5f, 0.1f);
    player.remoteSteer = 0.0f;
    scene.Step(100);
    EXPECT_NEAR(DeltaAngle(0, rudder.LocalEulerAngles().y), 0.0f, 0.1f);
}
