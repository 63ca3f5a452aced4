/*
 * Writes small JSON descriptions into a temporary folder and checks the shapes, texture
 * coordinates, skins, colours and errors that come of them. The fixture makes that folder the
 * place where Resources looks, so palettes, shaders, scenes and meshes named in a description are
 * found there. Read wraps solids into a mesh file and returns the mesh, or lets the exception of
 * ReadMesh through. Problems that are logged and not thrown end up in the log capture, whose
 * errors the tests count.
 */
#include "engine/render/MeshReader.h"

#include "engine/RegisterTypes.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Texture.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestWorld.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;

namespace
{

class MeshReaderTest : public testing::Test
{
protected:
    MeshReaderTest()
    {
        // The scene further down names its components by type, which needs the types to be
        // registered.
        RegisterEngineTypes();
        Resources::SetFolders({folder.Path()});
        WriteFile(folder / "Palette.json", R"({"brick": "#c00000"})");
    }

    std::unique_ptr<Mesh> Read(const std::string& solids)
    {
        // Each call overwrites the same file. Its name also lets a description refer to itself as
        // "test".
        const std::string file = folder / "test.mesh.json";
        // The line break puts the solids on the second line of the file, where the test of
        // mistakes expects them to be reported.
        WriteFile(file, "{\"solids\": [\n" + solids + "]}");
        return ReadMesh(file);
    }

    /// Six times the volume that the triangles enclose; below zero where they look inwards.
    static float SignedVolume(const Mesh& mesh)
    {
        float volume = 0.0f;
        const std::vector<int>& corners = mesh.Triangles();
        for (std::size_t first = 0; first < corners.size(); first += 3)
        {
            const auto at = [&](std::size_t corner) {
                return mesh.Vertices()[static_cast<std::size_t>(corners[first + corner])];
            };
            // The triple product is six times the signed volume of the tetrahedron between the
            // origin and this triangle. Over a closed surface the parts outside the solid cancel
            // out, wherever it stands.
            volume += Dot(at(0), Cross(at(1), at(2)));
        }
        return volume;
    }

    TemporaryFolder folder;
    LogCapture log;
};

} // namespace

TEST_F(MeshReaderTest, EverySolidIsClosedAndLooksOutwards)
{
    const struct
    {
        const char* solid;
        // Worked out by hand: the lathe is a cone of radius 1 and height 3, so π * 3 / 3 = 3.14.
        // The five-cornered outline has an area of 2.5, times length 2 gives 5. The triangles run
        // the other way round than that outline and must still look outwards. The mirrored box
        // counts twice and is repeated three times, which makes 6.
        float volume; ///< m³
    } solids[] = {
        {R"({"box": [1, 2, 3]})", 6.0f},
        {R"({"box": [1, 2, 3], "bevel": 0.1})", 5.89f},
        {R"({"ball": [2, 2, 2], "detail": 3})", 4.15f},
        {R"({"cylinder": [1, 2], "sides": 64})", 6.27f},
        {R"({"lathe": [[0, 0], [1, 0], [0, 3]], "sides": 64, "turn": [90, 20, 0]})", 3.14f},
        {R"({"extrude": [[0, 0], [2, 0], [2, 2], [1, 0.5], [0, 2]], "length": 2})", 5.0f},
        {R"({"extrude": [[0, 0], [0, 1], [1, 0]], "length": 4, "along": "x"})", 2.0f},
        {R"({"extrude": [[0, 0], [0, 1], [1, 0]], "length": 4, "along": "y"})", 2.0f},
        {R"({"box": [1, 1, 1], "at": [3, 0, 0], "mirror": "x", "repeat": 3, "step": [0, 2, 0]})",
         6.0f},
    };
    for (const auto& [solid, volume] : solids)
    {
        // A solid turned inside out would give a negative volume. The tolerance leaves room for
        // flat facets in place of round surfaces.
        EXPECT_NEAR(SignedVolume(*Read(solid)) / 6.0f, volume, 0.03f) << solid;
    }
}

TEST_F(MeshReaderTest, PicturesLieUprightOnWalls)
{
    const std::unique_ptr<Mesh> box = Read(R"({"box": [2, 2, 2]})");
    for (std::size_t vertex = 0; vertex < box->Vertices().size(); ++vertex)
    {
        const Vector3& place = box->Vertices()[vertex];
        const Vector3& normal = box->Normals()[vertex];
        // Only the four side walls are checked here; the top and the bottom have a normal along y.
        if (normal.y == 0)
        {
            // For a wall with normal -z the viewer looks along +z, and up cross forward gives +x.
            // One unit of texture is one unit of length, and it rises with y.
            const Vector3 right = Cross(Vector3::Up(), -normal); // of who looks at the wall
            EXPECT_EQ(box->TextureCoordinates()[vertex], Vector2(Dot(place, right), place.y));
        }
        // Seen from above, the box's x and z from -1 to 1 are spread over 0 to 1. This holds for
        // the walls as well as for the top and the bottom.
        const Vector2 fromAbove{place.x * 0.5f + 0.5f, place.z * 0.5f + 0.5f};
        EXPECT_EQ(box->SecondTextureCoordinates()[vertex], fromAbove);
    }
}

TEST_F(MeshReaderTest, SkinsBendBetweenTheirBones)
{
    const std::string file = folder / "arm.mesh.json";
    // The box reaches from y = 0 to 2, just from one bone to the other. The ball above it follows
    // the second bone alone.
    WriteFile(file, R"({"bones": [[0, 0, 0], [0, 2, 0]], "solids": [
        {"box": [1, 2, 1], "at": [0, 1, 0], "bone": [0, 1]}, {"ball": [1, 1, 1], "at": [0, 3, 0], "bone": 1}]})");
    const std::unique_ptr<Mesh> mesh = ReadMesh(file);
    ASSERT_EQ(mesh->RestPoses().size(), 2u);
    // The rest pose leads from the mesh into the bone's own space, so the place where the bone
    // rests becomes the origin.
    EXPECT_EQ(mesh->RestPoses()[1].Point({0, 2, 0}), Vector3());
    for (std::size_t vertex = 0; vertex < mesh->Vertices().size(); ++vertex)
    {
        const BoneWeights& weights = mesh->Weights().at(vertex);
        // The second bone may stand in either slot, so its share is gathered from both.
        const float second = (weights.bones[0] == 1 ? weights.weights[0] : 0) +
                             (weights.bones[1] == 1 ? weights.weights[1] : 0);
        // The box has corners only at y = 0 and y = 2, so each follows one bone entirely, and the
        // bending happens along the sides between them.
        EXPECT_NEAR(second, mesh->Vertices()[vertex].y > 1 ? 1 : 0, 1e-6f);
    }
    // A simpler mesh without weights could not follow the bones from afar.
    EXPECT_FALSE(mesh->Simpler(2).Weights().empty());
}

TEST_F(MeshReaderTest, TakesColoursFromThePaletteAndGivesTheFarViewFewerTriangles)
{
    const std::unique_ptr<Mesh> mesh =
        Read(R"({"ball": [2, 2, 2], "detail": 2, "colour": "brick"}, {"box": [0.1, 0.1, 0.1]})");
    // The ball comes first, so the first colour is its own: 0xC0 / 255 is about 0.75.
    EXPECT_NEAR(mesh->Colours().front().r, 0.75f, 0.01f);
    // A ball has 20 triangles, four times as many with each level of detail: 20 * 4 * 4 = 320. The
    // box adds 12.
    EXPECT_EQ(mesh->Triangles().size() / 3, 320u + 12u);
    // One level simpler, the ball has 80 triangles and the tiny box is left out.
    EXPECT_EQ(mesh->Simpler(1).Triangles().size() / 3, 80u);
    // A level beyond the last gives the coarsest mesh there is, not an error.
    EXPECT_EQ(mesh->Simpler(9).Triangles().size() / 3, 20u);
}

TEST_F(MeshReaderTest, MistakesAreToldWithTheirLine)
{
    const std::pair<const char*, const char*> mistakes[] = {
        {R"({"sphere": 1})", "a solid has no \"sphere\""},
        {R"({"box": [1, 2]})", "here stand 3 values"},
        {R"({"box": [1, 1, 1], "colour": "ultraviolet"})", "name of the palette"},
        {R"({"cylinder": [1, 1], "sides": 1000000})", "lies between 3 and 128"},
        {R"({"cylinder": [0, 1]})", "a radius and a height above 0"},
        {R"({"lathe": [[0, 0], [0, 1], [1, 2]]})", "two points in a row lie on the axis"},
        {R"({"colour": "brick"})", "a solid is a box"},
    };
    for (const auto& [solid, message] : mistakes)
    {
        try
        {
            Read(solid);
            // Reached only if the mistake was accepted. It leaves the test at once, so the
            // remaining ones are not tried.
            FAIL() << solid;
        }
        catch (const std::exception& error)
        {
            EXPECT_THAT(error.what(), HasSubstr(message));
            EXPECT_THAT(error.what(), HasSubstr(".mesh.json:2:"));
        }
    }
}

TEST_F(MeshReaderTest, AMeshThatHoldsItselfComesToAnEnd)
{
    // The solid names the very file it stands in. This is logged once and not thrown, so Read
    // still returns.
    Read(R"({"mesh": "test"})");
    ASSERT_EQ(log.Texts(LogKind::Error).size(), 1u);
    EXPECT_THAT(log.Texts(LogKind::Error).front(), HasSubstr("part of itself"));
}

TEST_F(MeshReaderTest, TransparentShadersAreDrawnLast)
{
    // The file gives only the blending; the queue and the missing depth writing have to follow
    // from it.
    WriteFile(folder / "Shaders/Glass.shader.json", R"({"blending": "Alpha"})");
    const Material glass("Glass");
    EXPECT_EQ(glass.RenderQueue(), RenderQueue::transparent);
    EXPECT_FALSE(glass.Shader()->writesDepth);
}

TEST_F(MeshReaderTest, DamagedAndMissingAssetsGiveOneErrorAndAVisibleStandIn)
{
    WriteFile(folder / "Broken.png", "no picture");
    WriteFile(folder / "Broken.mesh.json", "{\"solids\": 5}");
    WriteFile(folder / "Scenes/test.scene.json", R"({"objects": [
        {"name": "Damaged", "components": [{"type": "MeshFilter", "mesh": "Broken"}]},
        {"name": "Missing", "components": [{"type": "MeshFilter", "mesh": "Nowhere"}]}
    ]})");
    TestWorld test;
    test.world.Scenes().Load("test");
    test.Step();
    // One error for each of the two filters, and neither keeps the scene from loading.
    EXPECT_EQ(log.Texts(LogKind::Error).size(), 2u);
    for (const char* name : {"Damaged", "Missing"})
    {
        const Ref<MeshFilter> filter = FindObject(name)->GetComponent<MeshFilter>();
        EXPECT_GT(filter->SharedMesh()->VertexCount(), 0) << name;
    }

    // Forgets the errors of the meshes, so that the count below is about the texture alone.
    log.Clear();
    const Ref<Texture> texture = Resources::Load<Texture>("Broken");
    EXPECT_EQ(texture->Pixel(0, 0), (Colour{1, 0, 1, 1}));
    EXPECT_EQ(Resources::Load<Texture>("Broken"), texture);
    EXPECT_EQ(log.Texts(LogKind::Error).size(), 1u);
}
