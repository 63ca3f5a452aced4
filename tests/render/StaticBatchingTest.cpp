/*
 * Builds a small group of quads, merges it with CombineStaticMeshes and checks which ones were
 * taken, what the merged mesh looks like and that a second run finds nothing to do.
 */
#include "engine/render/StaticBatching.h"

#include "engine/physics/Rigidbody.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(StaticBatching, MergesWhatStandsStillAndLooksAlike)
{
    TestWorld test;
    const std::unique_ptr<Mesh> quad = Mesh::Quad();
    SceneObject& scenery = SceneObject::Create("Scenery");
    // All things get the same mesh and no material, so they differ only in place until a test line
    // below changes one of them.
    const auto add = [&](const Vector3& place) -> SceneObject& {
        SceneObject& thing = SceneObject::Create("Thing", &scenery.Transform());
        thing.AddComponent<MeshFilter>().SetSharedMesh(quad.get());
        thing.AddComponent<MeshRenderer>();
        thing.Transform().SetPosition(place);
        return thing;
    };
    const auto isDrawn = [](const SceneObject& thing) {
        return thing.GetComponent<MeshRenderer>()->Enabled();
    };
    SceneObject& house = add({1, 0, 1});
    SceneObject& shed = add({5, 0, 2});
    // Alike in looks but much too far from the others to be merged with them.
    SceneObject& farAway = add({500, 0, 0});
    SceneObject& ball = add({3, 0, 3});
    // A body can move, so it must not be baked into a mesh that stands still.
    ball.AddComponent<Rigidbody>();
    SceneObject& shadowless = add({2, 0, 2});
    shadowless.GetComponent<MeshRenderer>()->castsShadow = false;

    // Counts the originals that were merged, the house and the shed, and not the new object.
    EXPECT_EQ(CombineStaticMeshes(scenery), 2);
    EXPECT_FALSE(isDrawn(house));
    EXPECT_FALSE(isDrawn(shed));
    EXPECT_TRUE(isDrawn(farAway) && isDrawn(ball) && isDrawn(shadowless));

    // The merged object is added as the last child of the root.
    const SceneObject& merged = scenery.Transform().Children().back()->Object();
    const Bounds bounds = merged.GetComponent<MeshRenderer>()->Bounds();
    // The quads are 1 wide and stand at x = 1 and x = 5, so together they reach from 0.5 to 5.5.
    EXPECT_NEAR(bounds.Min().x, 0.5f, 1e-4f);
    EXPECT_NEAR(bounds.Max().x, 5.5f, 1e-4f);
    EXPECT_EQ(merged.GetComponent<MeshFilter>()->SharedMesh()->VertexCount(), 8);

    EXPECT_EQ(CombineStaticMeshes(scenery), 0) << "it has been done";
}
