/*
 * Checks meshes, mesh filters, materials and textures without drawing anything. The common theme
 * is what is shared and what is owned: changes to a renderer's own mesh or material must not reach
 * others, while changes to a shared one must. The rest covers values derived from a mesh's
 * vertices, the defaults that a shader gives its material, and image data that is damaged or
 * claims too much.
 */
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Texture.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Mesh, BoundsAndNormalsFollowTheTriangles)
{
    const std::unique_ptr<Mesh> quad = Mesh::Quad(2, 4);
    EXPECT_EQ(quad->Bounds().size, (Vector3{2, 4, 0}));
    quad->RecalculateNormals();
    EXPECT_EQ(quad->Normals()[0], -Vector3::Forward()) << "it faces the side it is seen from";

    std::vector<Vector3> vertices = quad->Vertices();
    vertices[0].z = 5;
    // Setting vertices has to refresh the bounds without a further call.
    quad->SetVertices(vertices);
    EXPECT_EQ(quad->Bounds().Max().z, 5);
}

TEST(MeshFilter, ItsOwnMeshAndMaterialLeaveTheSharedOnesAlone)
{
    TestWorld test;
    const std::unique_ptr<Mesh> shared = Mesh::Quad();
    Material paint("Standard");
    MeshRenderer& first = test.Add<MeshRenderer>();
    MeshRenderer& second = test.Add<MeshRenderer>();
    for (MeshRenderer* renderer : {&first, &second})
    {
        renderer->GetComponent<MeshFilter>()->SetSharedMesh(shared.get());
        renderer->SetSharedMaterial(&paint);
    }

    const Ref<MeshFilter> filter = first.GetComponent<MeshFilter>();
    // Asking for the own mesh puts a separate copy into the filter, so clearing it leaves the
    // shared quad with its 4 vertices. From then on SharedMesh returns the copy.
    filter->OwnMesh().Clear();
    EXPECT_EQ(filter->SharedMesh(), &filter->OwnMesh());
    EXPECT_EQ(shared->VertexCount(), 4);

    // The same goes for materials: the second renderer still shows the untouched white one.
    first.OwnMaterial().SetColour({1, 0, 0, 1});
    EXPECT_EQ(second.SharedMaterial()->Colour(), Colour::White());

    // A copy of the object must not lose them with the original.
    SceneObject& copy = Instantiate(first.Object());
    // The copy was made from an object with a mesh and a material of its own. They must outlive
    // that object for as long as the copy uses them.
    DestroyNow(first.Object());
    test.Step();
    // No vertices means that this is the cleared mesh; falling back to the shared quad would give
    // 4.
    EXPECT_EQ(copy.GetComponent<MeshFilter>()->SharedMesh()->VertexCount(), 0);
    EXPECT_EQ(copy.GetComponent<MeshRenderer>()->SharedMaterial()->Colour(), (Colour{1, 0, 0, 1}));

    // The second renderer never asked for its own material, so it still follows the shared one.
    paint.SetColour({0, 1, 0, 1});
    EXPECT_EQ(second.SharedMaterial()->Colour(), (Colour{0, 1, 0, 1}));
}

TEST(Material, FallsBackToItsShaderAndReportsAMissingOneOnce)
{
    Material material("Transparent/Diffuse");
    // The colour was never set on this material, so it is known only through the shader.
    EXPECT_TRUE(material.HasProperty("_Color"));
    EXPECT_FALSE(material.HasProperty("_Mode"));
    EXPECT_EQ(material.RenderQueue(), RenderQueue::transparent);
    material.SetTextureOffset("_MainTex", {0.25f, 0.5f});
    EXPECT_EQ(material.TextureOffset("_MainTex"), (Vector2{0.25f, 0.5f}));
    // Setting the offset must not disturb the scale, which stays at 1.
    EXPECT_EQ(material.TextureScale("_MainTex"), (Vector2{1, 1}));

    LogCapture log;
    EXPECT_NE(Material("Nowhere").Shader(), nullptr);
    // A second material with the same missing shader shows magenta too but adds no further error.
    EXPECT_EQ(Material("Nowhere").Colour(), (Colour{1, 0, 1, 1}));
    EXPECT_EQ(log.Texts(LogKind::Error).size(), 1u);
}

TEST(Texture, SurvivesPngAndRejectsWhatIsNoPicture)
{
    Texture texture(3, 2, Colour::Clear());
    texture.SetPixel(0, 0, {1, 0, 0, 1});
    texture.SetPixel(2, 1, {0, 0, 1, 1});
    const std::unique_ptr<Texture> read = Texture::FromBytes(texture.ToPng());
    EXPECT_EQ(read->Width(), 3);
    // PNG keeps every pixel. JPEG loses some detail, so for that only the size is compared.
    EXPECT_EQ(read->Pixels(), texture.Pixels());
    EXPECT_EQ(Texture::FromBytes(texture.ToJpeg(88))->Height(), 2);
    EXPECT_THROW(texture.Pixel(3, 0), std::out_of_range);
    EXPECT_THROW(Texture::FromBytes(AsBytes("no picture")), std::runtime_error);

    // The header of a file may promise anything.
    Bytes huge = texture.ToPng();
    constexpr std::size_t placeOfWidth = 16;
    // A PNG holds its width as four bytes, highest first, after the signature and the head of the
    // first chunk. This turns 3 into 0x00800003, more than eight million, and must be refused for
    // its size.
    huge[placeOfWidth + 1] = 0x80;
    EXPECT_THROW(Texture::FromBytes(huge), std::invalid_argument);
}

TEST(Texture, RejectsJpegsWithMoreCodesThanATableHolds)
{
    const Bytes picture = Texture(3, 2).ToJpeg(88);
    const auto withCodes = [&picture](int codes) {
        // A table that nothing uses, with codes of 15 and 16 bits, right behind the start mark.
        constexpr std::size_t start = 2;
        // The length counts its own 2 bytes, then 1 byte for the table's class and number and 16
        // for the counts, then one byte for each code.
        const int length = 2 + 17 + codes;
        Bytes segment{0xFF, 0xC4, static_cast<std::uint8_t>(length >> 8),
                      static_cast<std::uint8_t>(length), 0x13};
        // No codes of 1 to 14 bits.
        segment.resize(segment.size() + 14);
        // Each count is a single byte, so the codes are split over two lengths: 257 becomes 128
        // and 129, and 500 becomes 250 twice.
        segment.push_back(static_cast<std::uint8_t>(codes / 2));
        segment.push_back(static_cast<std::uint8_t>(codes - codes / 2));
        segment.resize(segment.size() + static_cast<std::size_t>(codes), 0x01);
        Bytes file = picture;
        file.insert(file.begin() + start, segment.begin(), segment.end());
        return file;
    };
    // A code stands for one byte, so 256 is the most that a table can need. This one is just
    // allowed, and one more is not.
    EXPECT_EQ(Texture::FromBytes(withCodes(256))->Width(), 3);
    EXPECT_THROW(Texture::FromBytes(withCodes(257)), std::runtime_error);
    EXPECT_THROW(Texture::FromBytes(withCodes(500)), std::runtime_error);
}
