/*
 * Checks which contact events bodies, scenery and triggers send, when they come and what they
 * carry. A Listener on an object writes each beginning and end down as a word with the name of the
 * other collider; the tests step the world and compare the text they take from it with what should
 * have been heard. Events come out of a step, so a change made between steps is noticed in the
 * next one for which time runs.
 */
#include "engine/core/Time.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/SphereCollider.h"
#include "tests/support/PhysicsTestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// Writes down what it hears of contacts.
class Listener : public Component
{
public:
    void OnTriggerEnter(Collider& other) override { Write("trigger+", other); }
    // Stays are counted and not written, as one comes with every step and would bury the
    // beginnings and ends.
    void OnTriggerStay(Collider&) override { ++stays; }
    void OnTriggerExit(Collider& other) override { Write("trigger-", other); }
    void OnCollisionEnter(const Collision& collision) override
    {
        Write("hit+", *collision.collider);
        last = collision;
    }
    void OnCollisionStay(const Collision&) override { ++stays; }
    void OnCollisionExit(const Collision& collision) override
    {
        Write("hit-", *collision.collider);
        last = collision;
    }

    // Hands over what was written since the last call and starts afresh, the count of stays
    // included. The last collision is kept.
    std::string Take()
    {
        stays = 0;
        return std::exchange(text, {});
    }

    // A copy, so that contacts and velocity can be looked at after the event is over.
    Collision last;
    int stays = 0;

private:
    void Write(const std::string& what, const Collider& other)
    {
        text += what + other.Name() + " ";
    }

    std::string text;
};

BoxCollider& AddZone(PhysicsTestWorld& test, const Vector3& position, const Vector3& size)
{
    BoxCollider& zone = test.Add<BoxCollider>("Zone");
    zone.SetTrigger(true);
    zone.SetSize(size);
    zone.Transform().SetPosition(position);
    zone.Object().AddComponent<Listener>();
    return zone;
}

} // namespace

TEST(Contacts, ACollisionBeginsGoesOnAtRestAndEnds)
{
    PhysicsTestWorld test;
    Listener& ground = test.AddGround().Object().AddComponent<Listener>();
    // The crate is 1 m high, so its underside starts 1 m above the ground. It lands with the root
    // of 2 * 9.81 * 1, about 4.4 m/s, which is the relative velocity expected below.
    Rigidbody& crate = test.AddCrate({0, 1.5f, 0});
    Listener& listener = crate.Object().AddComponent<Listener>();
    listener.SetEnabled(false);

    test.Step(100);
    EXPECT_EQ(listener.Take(), "hit+Ground ") << "also while it is disabled";
    EXPECT_EQ(ground.Take(), "hit+Crate ");
    const Collision& collision = listener.last;
    ASSERT_FALSE(collision.contacts.empty());
    EXPECT_NEAR(collision.relativeVelocity.y, std::sqrt(2 * 9.81f), 0.3f)
        << "the ground comes towards the crate";
    EXPECT_NEAR(collision.contacts[0].normal.y, 1.0f, 1e-3f);
    EXPECT_NEAR(collision.contacts[0].point.y, 0.0f, 0.1f);
    // The collision names the other collider, Ground, but its contact points name the listener's
    // own.
    EXPECT_EQ(collision.contacts[0].collider, crate.GetComponent<Collider>());
    // The ground has no Rigidbody, so the crate sees no body, while the ground sees the crate's.
    EXPECT_EQ(collision.body, nullptr);
    EXPECT_EQ(ground.last.body, &crate);
    EXPECT_LT(ground.last.relativeVelocity.y, 0.0f);

    test.Step(100);
    EXPECT_TRUE(crate.IsSleeping());
    // Sets the count back to 0, so that the 10 stays are those of the sleeping crate, one for each
    // step.
    listener.Take();
    test.Step(10);
    EXPECT_EQ(listener.stays, 10);

    crate.Transform().SetPosition({0, 5, 0});
    test.Step();
    EXPECT_EQ(listener.Take(), "hit-Ground ");
    EXPECT_TRUE(listener.last.contacts.empty());
}

TEST(Contacts, EachColliderOfABodyEntersAndLeavesATriggerByItself)
{
    PhysicsTestWorld test;
    Listener& zone = *AddZone(test, {0, 0, 0}, {2, 2, 2}).GetComponent<Listener>();

    Rigidbody& car = test.Add<Rigidbody>("Car");
    car.SetUsesGravity(false);
    Listener& listener = car.Object().AddComponent<Listener>();
    // The parts are children without bodies of their own, so they belong to the car's body, and
    // the listener on the car hears of both.
    for (const auto& [name, place] : {std::pair{"Front", 2.0f}, std::pair{"Back", -2.0f}})
    {
        SceneObject& part = SceneObject::Create(name, &car.Transform());
        part.Transform().SetLocalPosition({0, 0, place});
        part.AddComponent<SphereCollider>();
    }
    car.Transform().SetPosition({0, 0, -10});
    car.SetVelocity({0, 0, 10});

    // A step is 0.02 s, so 30 steps at 10 m/s are 6 m. The front ball, with a radius of 0.5, then
    // reaches to -1.5 and the zone begins at -1.
    test.Step(30); // to -4
    EXPECT_EQ(zone.Take(), "");
    test.Step(30); // to 2: the front part has passed through, the back one is inside
    EXPECT_EQ(zone.Take(), "trigger+Front trigger-Front trigger+Back ");
    EXPECT_EQ(listener.Take(), "trigger+Zone trigger-Zone trigger+Zone ");
    EXPECT_NEAR(car.Velocity().z, 10.0f, 1e-3f) << "a trigger lets pass";

    // Jumps count as soon as time goes on.
    Time::SetScale(0.0f);
    // Puts the front part at 0, inside the zone, and the back one at -4, outside. Nothing is heard
    // of it while time stands still.
    car.Transform().SetPosition({0, 0, -2});
    test.Step(3);
    EXPECT_EQ(zone.Take(), "");
    Time::SetScale(1.0f);
    test.Step();
    EXPECT_EQ(zone.Take(), "trigger+Front trigger-Back ");

    // The front part is still inside at this moment, so an exit could be expected.
    DestroyNow(car.Object());
    test.Step();
    EXPECT_EQ(zone.Take(), "") << "nothing leaves by being destroyed";
}

TEST(Contacts, WhoTouchesWhom)
{
    Layers::SetName(8, "Ghost");
    enum class Kind
    {
        Scenery,
        Kinematic,
        Free
    };
    // The listener and the trigger flag go to the first object, the layer to the other one.
    const struct
    {
        const char* name;
        Kind first;
        Kind second;
        bool isTrigger;
        int layer;
        const char* heard;
    } cases[] = {
        {"free bodies collide", Kind::Free, Kind::Free, false, 0, "hit+Other "},
        {"a kinematic one hits a free one", Kind::Kinematic, Kind::Free, false, 0, "hit+Other "},
        {"kinematic ones do not collide", Kind::Kinematic, Kind::Kinematic, false, 0, ""},
        {"nor with scenery", Kind::Scenery, Kind::Kinematic, false, 0, ""},
        {"but they enter triggers", Kind::Scenery, Kind::Kinematic, true, 0, "trigger+Other "},
        {"which scenery does not", Kind::Scenery, Kind::Scenery, true, 0, ""},
        {"layers can be kept apart", Kind::Free, Kind::Free, false, 8, ""},
        {"for triggers too", Kind::Scenery, Kind::Free, true, 8, ""},
    };
    for (const auto& each : cases)
    {
        PhysicsTestWorld test;
        // Matters just for the cases that put the other object into layer 8; the rest stay within
        // layer 0.
        Physics::SetLayersTouch(0, 8, false);
        const auto add = [&](const char* name, Kind kind, float height) -> SceneObject& {
            SceneObject& object = test.Add<SphereCollider>(name).Object();
            object.Transform().SetPosition({0, height, 0});
            if (kind != Kind::Scenery)
            {
                Rigidbody& body = object.AddComponent<Rigidbody>();
                body.SetKinematic(kind == Kind::Kinematic);
                body.SetUsesGravity(false);
            }
            return object;
        };
        // Balls of radius 0.5 with centres 0.9 m apart overlap by 0.1 m from the start, so that no
        // case depends on movement. Gravity is off for the same reason.
        SceneObject& first = add("First", each.first, 0);
        Listener& listener = first.AddComponent<Listener>();
        first.GetComponent<Collider>()->SetTrigger(each.isTrigger);
        add("Other", each.second, 0.9f).SetLayer(each.layer);
        test.Step(2);
        EXPECT_EQ(listener.Take(), each.heard) << each.name;
    }
}
