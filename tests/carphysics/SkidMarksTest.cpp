#include "engine/carphysics/SkidMarks.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"
#include "engine/render/Mesh.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;
using carphysics::SkidMarks;

TEST(SkidMarks, AreAsWideAsTheTyreFromTheirFirstSectionOn)
{
    TestWorld test;
    SkidMarks& marks = test.Add<SkidMarks>("Marks");
    const int first = marks.AddMark({}, Vector3::Up(), 0.2f, 1, SkidMarks::none);
    EXPECT_EQ(marks.AddMark({0, 0, 0.1f}, Vector3::Up(), 0.2f, 1, first), first) << "too near";
    marks.AddMark({0, 0, 1}, Vector3::Up(), 0.2f, 1, first);

    const Bounds bounds = marks.LocalBounds();
    EXPECT_NEAR(bounds.size.x, 0.2f, 1e-4f);
    EXPECT_NEAR(bounds.size.z, 1.0f, 1e-4f);

    DrawList list(test.Add<Camera>("Camera"));
    marks.Draw(list);
    ASSERT_EQ(list.Items().size(), 1u);
    for (const Vector3& corner : list.Items()[0].mesh->Vertices())
    {
        EXPECT_NEAR(std::abs(corner.x), 0.1f, 1e-4f) << "no end tapers off";
    }

    // A car that was put elsewhere draws no line to there.
    marks.AddMark({0, 0, 100}, Vector3::Up(), 0.2f, 1, first);
    EXPECT_NEAR(marks.LocalBounds().size.z, 1.0f, 1e-4f);
}
