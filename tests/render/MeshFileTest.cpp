/*
 * Writes a packed mesh of two parts to a file, reads it back and compares the two, then damages
 * the bytes and expects ReadPackedMesh to throw a std::runtime_error instead of returning a mesh.
 */
#include "engine/render/MeshFile.h"

#include "engine/files/Files.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshBuilder.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(MeshFile, KeepsAMeshAndRefusesADamagedOne)
{
    MeshBuilder builder;
    builder.colour = {1.0f, 0.0f, 0.2f, 1.0f};
    builder.AddBox({1, 2, 3});
    // What is added from here on goes into the second part, so the ball's triangles are found
    // under index 1.
    builder.part = 1;
    builder.AddBall({1, 1, 1});
    const std::unique_ptr<Mesh> original = builder.Build();

    const TemporaryFolder folder;
    const std::string file = folder / "box.mesh";
    const Bytes packed = PackMesh(*original);
    WriteFile(file, packed);
    const std::unique_ptr<Mesh> copy = ReadPackedMesh(file);
    EXPECT_EQ(copy->Vertices(), original->Vertices());
    EXPECT_EQ(copy->Normals(), original->Normals());
    EXPECT_EQ(copy->Colours(), original->Colours());
    ASSERT_EQ(copy->PartCount(), 2);
    EXPECT_EQ(copy->Triangles(1), original->Triangles(1));

    // Cut off anywhere, or with a corner that there is not.
    for (std::size_t size = 0; size < packed.size(); size += 97)
    {
        // Begins with an empty file and grows in steps of 97 bytes, so the cuts fall into
        // different places of the format.
        WriteFile(file, ByteView(packed).first(size));
        EXPECT_THROW(ReadPackedMesh(file), std::runtime_error) << size;
    }
    Bytes wrong = packed;
    // The length stays right, so only a check of the corners against the number of vertices can
    // notice this.
    wrong[wrong.size() - 6] = 0x7F; // in the last triangle, before the empty part
    WriteFile(file, wrong);
    EXPECT_THROW(ReadPackedMesh(file), std::runtime_error);
}
