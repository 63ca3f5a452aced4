/*
 * Builds draw calls from the renderers of a small world and checks which things share a call, in
 * what order the calls come and which vertices are streamed. Place puts a mesh with a material at
 * a distance, and Build gathers the renderers into a view and hands it to the fixture's one
 * Batches object. The tests then read the calls, instances and stream vertices from that object. A
 * later Build replaces the calls of an earlier one, so a test can add things and build again.
 */
#include "engine/render/Batches.h"

#include "engine/render/Camera.h"
#include "engine/render/MeshBuilder.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SkinnedRenderer.h"
#include "engine/render/Texture.h"
#include "tests/support/TestWorld.h"

#include <gmock/gmock.h>

using namespace engine;

namespace
{

/// Puts things before a camera and counts the draw calls that they take.
class BatchesTest : public testing::Test
{
protected:
    BatchesTest() : camera(test.Add<Camera>()), quad(Mesh::Quad())
    {
        MeshBuilder builder;
        // Two rounds of splitting make 320 triangles, each with corners of its own. The tests rely
        // on this being enough for the ball to be drawn as instances instead of being joined into
        // the stream like the quads.
        builder.AddBall(Vector3::One(), 2); // 960 vertices
        ball = builder.Build();
    }

    // The renderer gets bare pointers, so the mesh and the material must live until the last
    // Build. The reference it returns lets a test change the renderer before building.
    MeshRenderer& Place(const Mesh& mesh, float distance, Material& material)
    {
        MeshRenderer& renderer = test.Add<MeshRenderer>();
        renderer.GetComponent<MeshFilter>()->SetSharedMesh(const_cast<Mesh*>(&mesh));
        renderer.SetSharedMaterial(&material);
        renderer.Transform().SetPosition({0, 0, distance});
        return renderer;
    }

    const std::vector<Batches::Batch>& Build()
    {
        View view(camera);
        for (Renderer* renderer : Renderer::All())
        {
            // Nothing is culled here, so the number of calls doesn't depend on what the camera
            // would see.
            view.shown.Add(*renderer, renderer->Bounds(), 0);
        }
        batches.Build(view.shown, view);
        return batches.All();
    }

    TestWorld test;
    // Must stay below the world, because members are initialised in this order and the camera is
    // made by it.
    Camera& camera;
    std::unique_ptr<Mesh> quad;
    std::unique_ptr<Mesh> ball;
    Material paint{"Standard"};
    Material glass{"Transparent/Diffuse"};
    Batches batches;
};

} // namespace

TEST_F(BatchesTest, CopiesShareACallWhateverTheirColour)
{
    Material red("Standard");
    red.SetColour({1, 0, 0, 1});
    for (int index = 0; index < 10; ++index)
    {
        // The two materials alternate in depth, so a single call can't come about by grouping
        // neighbours of one colour.
        Place(*ball, 5.0f + static_cast<float>(index), index % 2 == 0 ? paint : red);
    }
    ASSERT_EQ(Build().size(), 1u);
    EXPECT_EQ(batches.All()[0].instanceCount, 10);

    Material bricks("Standard");
    Texture texture(1, 1);
    bricks.SetMainTexture(&texture);
    Place(*ball, 5, bricks);
    EXPECT_EQ(Build().size(), 2u) << "another texture needs a call of its own";
}

TEST_F(BatchesTest, WhatFadesBeforeTheCameraComesAfterWhatLiesBehindIt)
{
    Material post("Standard");
    // Only the post at 3 is nearer than the fade distance of 4. Those at 10 and 20 join the
    // painted ball at 30 in a first call of three instances with no fading, and the near one
    // follows in a call that fades.
    post.SetFloat("_FadeDistance", 4);
    for (const float distance : {3.0f, 10.0f, 20.0f})
    {
        Place(*ball, distance, post);
    }
    Place(*ball, 30, paint);
    ASSERT_EQ(Build().size(), 2u) << "from afar posts are drawn like everything else";
    EXPECT_EQ(batches.All()[0].instanceCount, 3);
    EXPECT_EQ(batches.All()[0].surface.fadeDistance, 0);
    EXPECT_EQ(batches.All()[1].surface.fadeDistance, 4);
}

TEST_F(BatchesTest, SmallMeshesAreJoinedInTheWorldsSpace)
{
    const std::unique_ptr<Mesh> wide = Mesh::Quad(4, 1);
    Place(*quad, 5, paint);
    Place(*wide, 6, paint);
    ASSERT_EQ(Build().size(), 1u);
    // Two quads of 6 indices and 4 vertices each, although they are different meshes and so can't
    // be instances of one another.
    EXPECT_EQ(batches.All()[0].indexCount, 12);
    ASSERT_EQ(batches.StreamVertices().size(), 8u);
    std::vector<float> depths;
    for (const PackedVertex& vertex : batches.StreamVertices())
    {
        depths.push_back(vertex.position.z);
    }
    // Each quad is flat at z = 0 in its own space, so depths of 5 and 6 show that the positions
    // were moved into the world. The order of the two quads is left open.
    EXPECT_THAT(depths, testing::UnorderedElementsAre(5, 5, 5, 5, 6, 6, 6, 6));
}

TEST_F(BatchesTest, SkinFollowsItsBones)
{
    // The first and last corners hang on bone 0, the second on bone 1 and the third on both by
    // halves.
    quad->SetWeights({{{0}, {1}}, {{1}, {1}}, {{0, 1}, {0.5f, 0.5f}}, {{0}, {1}}});
    quad->SetRestPoses({Matrix(), Matrix()});
    SkinnedRenderer& arm = test.Add<SkinnedRenderer>();
    arm.SetSharedMesh(quad.get());
    arm.bones = {&SceneObject::Create("upper").Transform(),
                 &SceneObject::Create("lower").Transform()};
    // With identity rest poses a corner moves just as its bones do: the second goes to 8, and the
    // third to 0.5 * 0 + 0.5 * 8 = 4. The bounds have to follow the bones too.
    arm.bones[1]->SetPosition({0, 0, 8});

    Build();
    ASSERT_EQ(batches.StreamVertices().size(), 4u);
    const auto depth = [this](std::size_t vertex) {
        return batches.StreamVertices()[vertex].position.z;
    };
    EXPECT_EQ(depth(0), 0);
    EXPECT_EQ(depth(1), 8);
    EXPECT_EQ(depth(2), 4);
    EXPECT_EQ(arm.Bounds().Max().z, 8);
}

TEST_F(BatchesTest, SolidThingsComeFromNearToFarAndTransparentOnesFromFarToNear)
{
    MeshBuilder builder;
    builder.AddBall({2, 2, 2}, 2);
    const std::unique_ptr<Mesh> other = builder.Build();
    Place(*other, 30, glass);
    Place(*other, 20, paint);
    Place(*ball, 10, paint);
    Place(*ball, 40, glass);
    // The lower sorting order puts this ball before everything else, even before solid things,
    // although it is transparent.
    Place(*ball, 5, glass).sortingOrder = -1;

    std::vector<std::pair<const Mesh*, int>> order;
    for (const Batches::Batch& batch : Build())
    {
        const Instance& first = batches.Instances()[static_cast<std::size_t>(batch.firstInstance)];
        // The last column of the pose holds the translation, so this is the distance given to
        // Place. After the ball at 5 come the solid ones at 10 and 20, then the transparent ones
        // at 40 and 30.
        order.emplace_back(batch.mesh, static_cast<int>(first.pose[2][3]));
    }
    EXPECT_THAT(order, testing::ElementsAre(std::pair(ball.get(), 5), std::pair(ball.get(), 10),
                                            std::pair(other.get(), 20), std::pair(ball.get(), 40),
                                            std::pair(other.get(), 30)));
}
