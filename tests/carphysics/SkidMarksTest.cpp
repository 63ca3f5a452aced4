/*
 * Checks how tyre marks grow into a visible strip and how part of it can be hidden again. Each
 * AddMark takes the index of the section before it and returns the one to go on from, so callers
 * chain the results. The outcome is read from LocalBounds and from the drawn mesh.
 */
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
    // A section only 0.1 further on is not added; the old index comes back, so the chain goes on
    // from there.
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

TEST(SkidMarks, HideWhatIsTakenBackAndGoOnFromThere)
{
    TestWorld test;
    SkidMarks& marks = test.Add<SkidMarks>("Marks");
    int last = SkidMarks::none;
    for (float z = 0; z <= 4; ++z)
    {
        last = marks.AddMark({0, 0, z}, Vector3::Up(), 0.2f, 1, last);
    }
    // Of five sections one unit apart the first three stay, z from 0 to 2, hence a length of 2.
    marks.SetCount(3);
    EXPECT_NEAR(marks.LocalBounds().size.z, 2.0f, 1e-4f);
    marks.SetCount(5);
    EXPECT_NEAR(marks.LocalBounds().size.z, 4.0f, 1e-4f) << "time may go forwards again";

    marks.SetCount(3);
    // Here last still names the fifth section, which is hidden by now.
    marks.AddMark({1, 0, 2}, Vector3::Up(), 0.2f, 1, last);
    EXPECT_NEAR(marks.LocalBounds().size.z, 2.0f, 1e-4f) << "the old way stays hidden";
}
