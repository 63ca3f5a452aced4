/*
 * Checks what rays and moving spheres hit: all shapes of collider, a choice narrowed by filters,
 * things overlapped at the start, and objects that have just been changed. Many of the casts run
 * along z from 10 m before the origin, so that the distance of a hit less 10 is the z of its
 * point. Where several shapes are compared they stand at least 10 m apart in x, and a cast meets
 * one of them at a time.
 */
#include "engine/core/Time.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/render/Mesh.h"
#include "tests/support/PhysicsTestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

constexpr Ray alongZ(float x = 0, float y = 0)
{
    return {{x, y, -10}, Vector3::Forward()};
}

} // namespace

TEST(Queries, FindTheNearestOfAllShapes)
{
    PhysicsTestWorld test;
    const std::unique_ptr<Mesh> mesh = Mesh::Quad(2, 2);

    test.Add<BoxCollider>("Box").Transform().SetPosition({0, 0, 0});
    BoxCollider& flat = test.Add<BoxCollider>("Flat");
    flat.SetSize({1, 1, 0});
    flat.Transform().SetPosition({10, 0, 0});
    test.Add<SphereCollider>("Ball").Transform().SetPosition({20, 0, 0});
    CapsuleCollider& pill = test.Add<CapsuleCollider>("Pill");
    // Lies along the ray, so that its round end, 1 m from the centre, is met at 9.
    pill.SetAxis(CapsuleAxis::Z);
    pill.Transform().SetPosition({30, 0, 0});
    MeshCollider& pane = test.Add<MeshCollider>("Pane");
    pane.SetMesh(mesh.get());
    pane.Transform().SetPosition({40, 0, 0});
    MeshCollider& hull = test.Add<MeshCollider>("Hull");
    hull.SetMesh(mesh.get());
    hull.SetConvex(true);
    hull.Transform().SetPosition({50, 0, 0});
    Rigidbody& body = test.AddCrate({60, 0, 0}, "Crate");
    // Moves the centre of mass but not the shape, so the crate must still be met at 9.5.
    body.SetCentreOfMass({0, -0.3f, 0});

    const struct
    {
        const char* name;
        float x;
        float distance;
        float sphereDistance; ///< of a sphere of 0.25 m
    } cases[] = {{"Box", 0, 9.5f, 9.25f},   {"Flat", 10, 10, 9.75f}, {"Ball", 20, 9.5f, 9.25f},
                 {"Pill", 30, 9, 8.75f},    {"Pane", 40, 10, 9.75f}, {"Hull", 50, 10, 9.75f},
                 {"Crate", 60, 9.5f, 9.25f}};
    for (const auto& each : cases)
    {
        // A little off the centre, which costs the ball next to nothing: 10 less the root of 0.25
        // - 0.01 is 9.51, well within the tolerance.
        const std::optional<RayHit> hit = Physics::RayCast(alongZ(each.x, 0.1f));
        ASSERT_TRUE(hit) << each.name;
        EXPECT_EQ(hit->collider->Name(), each.name);
        EXPECT_NEAR(hit->distance, each.distance, 0.02f) << each.name;
        EXPECT_NEAR(hit->normal.z, -1.0f, 0.05f) << each.name;
        EXPECT_NEAR(hit->point.z, hit->distance - 10, 1e-4f) << each.name;

        const std::optional<RayHit> touched = Physics::SphereCast(alongZ(each.x, 0.1f), 0.25f);
        ASSERT_TRUE(touched) << each.name;
        // The distance is the way of the sphere's centre, so it is shorter by the radius. The
        // point lies on the surface that was hit, at the same z as for the ray: -0.5 for the box,
        // while the centre stops at -0.75.
        EXPECT_NEAR(touched->distance, each.sphereDistance, 0.03f) << each.name;
        EXPECT_NEAR(touched->point.z, each.distance - 10, 0.03f) << each.name;
        EXPECT_NEAR(touched->normal.z, -1.0f, 0.05f) << each.name;
    }
    EXPECT_EQ(Physics::RayCast(alongZ(60))->body, &body);
    // Halfway between Box and Flat there is nothing to hit.
    EXPECT_FALSE(Physics::RayCast(alongZ(5)));
}

TEST(Queries, CanBeNarrowed)
{
    PhysicsTestWorld test;
    for (int number = 0; number < 4; ++number)
    {
        BoxCollider& box = test.Add<BoxCollider>("Box" + std::to_string(number));
        // The near sides are met at 9.5, 12.5, 15.5 and 18.5, which the lengths below are chosen
        // by. Box0 is the one trigger, and the number of a box is also its layer.
        box.Transform().SetPosition({0, 0, 3.0f * number});
        box.SetTrigger(number == 0);
        box.Object().SetLayer(number);
    }
    const auto nearest = [](const QueryFilter& filter) {
        const std::optional<RayHit> hit = Physics::RayCast(alongZ(), filter);
        return hit ? hit->collider->Name() : "";
    };
    EXPECT_EQ(nearest({}), "Box0");
    EXPECT_EQ(nearest({.triggers = false}), "Box1");
    EXPECT_EQ(nearest({.layers = {1u << 2 | 1u << 3}}), "Box2");
    // Ends half a metre before Box0.
    EXPECT_EQ(nearest({.length = 9}), "");
    EXPECT_EQ(Physics::RayCastAll(alongZ()).size(), 4u);
    EXPECT_EQ(Physics::RayCastAll(alongZ(), {.length = 13}).size(), 2u);
    RayHit room[3];
    // There are four hits, but the array has room for three, and the count returned is what was
    // stored.
    EXPECT_EQ(Physics::RayCast(alongZ(), room), 3);
    // With triggers left out, Box1 comes first. Its side is 12.5 m away, and a sphere of 1 m
    // touches it after 11.5, within the length of 12.
    EXPECT_EQ(Physics::SphereCast(alongZ(), 1, room, {.length = 12, .triggers = false}), 1);

    // What a ray's start lies in is passed over.
    EXPECT_EQ(Physics::RayCast({{0, 0, 3}, Vector3::Forward()})->collider->Name(), "Box2");
}

TEST(Queries, SpheresReportWhatTheyOverlapAtTheirStart)
{
    PhysicsTestWorld test;
    const std::unique_ptr<Mesh> mesh = Mesh::Quad(2, 2);
    test.Add<BoxCollider>("Box").Transform().SetPosition({0, 0, 0});
    test.Add<SphereCollider>("Ball").Transform().SetPosition({20, 0, 0});
    test.Add<CapsuleCollider>("Pill").Transform().SetPosition({30, 0, 0});
    MeshCollider& pane = test.Add<MeshCollider>("Pane");
    pane.SetMesh(mesh.get());
    pane.Transform().SetPosition({40, 0, 0.5f});
    test.AddCrate({60, 0, 0}, "Crate");

    // All of them have a side at z = 0.5.
    const struct
    {
        const char* name;
        float x;
    } cases[] = {{"Box", 0}, {"Ball", 20}, {"Pill", 30}, {"Pane", 40}, {"Crate", 60}};
    for (const auto& each : cases)
    {
        // The sphere starts 0.5 m from the side with a radius of 0.8, so it overlaps from the
        // outset. The answer must be the same whether it moves away, towards the shape or along
        // it.
        for (const Vector3& way : {Vector3::Forward(), -Vector3::Forward(), Vector3::Right()})
        {
            const std::optional<RayHit> hit = Physics::SphereCast({{each.x, 0, 1}, way}, 0.8f);
            ASSERT_TRUE(hit) << each.name;
            EXPECT_EQ(hit->collider->Name(), each.name);
            EXPECT_EQ(hit->distance, 0.0f) << each.name;
            EXPECT_LT(Distance(hit->point, {each.x, 0, 0.5f}), 0.02f) << each.name;
            EXPECT_LT(Distance(hit->normal, Vector3::Forward()), 0.05f) << each.name;
        }
        // With a radius of 0.4 it starts 0.1 m clear of the side, and it moves away.
        EXPECT_FALSE(Physics::SphereCast({{each.x, 0, 1}, Vector3::Forward()}, 0.4f)) << each.name;
    }
    // Unlike a ray, a sphere also reports the collider in which its centre starts.
    EXPECT_EQ(Physics::SphereCast({{0, 0.1f, 0}, Vector3::Right()}, 0.2f)->distance, 0.0f)
        << "from within";
}

TEST(Queries, SeeEveryTransformAsItIsNow)
{
    PhysicsTestWorld test;
    SceneObject& window = SceneObject::Create("Window");
    SceneObject& button = SceneObject::Create("Button", &window.Transform());
    BoxCollider& collider = button.AddComponent<BoxCollider>();
    collider.SetSize({1, 1, 0});
    // Time stands still, so that no later physics step can carry the new transforms over; the
    // queries have to see them by themselves.
    Time::SetScale(0.0f);
    test.Step();
    const auto isHit = [](float x) { return Physics::RayCast(alongZ(x)).has_value(); };

    EXPECT_TRUE(isHit(0));
    window.Transform().SetPosition({5, 0, 0});
    EXPECT_FALSE(isHit(0));
    EXPECT_TRUE(isHit(5));
    window.Transform().SetLocalScale({3, 3, 1});
    // Three times as wide, the button reaches from 3.5 to 6.5.
    EXPECT_TRUE(isHit(6.4f));
    // At a scale of zero there is nothing left to hit.
    window.Transform().SetLocalScale({});
    EXPECT_FALSE(isHit(5));
    window.Transform().SetLocalScale({1, 1, 1});

    collider.SetEnabled(false);
    EXPECT_FALSE(isHit(5));
    window.Transform().SetPosition({7, 0, 0});
    EXPECT_EQ(collider.Bounds(), (Bounds{{7, 0, 0}, {1, 1, 0}})) << "disabled, and just moved";
    collider.SetEnabled(true);
    EXPECT_TRUE(isHit(7));
    // The collider sits on the child, and switching off the parent takes it out as well.
    window.SetActive(false);
    EXPECT_FALSE(isHit(7));
}

TEST(Queries, HitNothingInAWorldWithoutPhysics)
{
    TestWorld test;
    // Colliders, bodies and forces must be accepted here too, though there is no physics to act on
    // them.
    test.Add<BoxCollider>().Object().AddComponent<Rigidbody>().AddForce({0, 1, 0});
    test.Step();
    EXPECT_FALSE(Physics::RayCast(alongZ()));
}
