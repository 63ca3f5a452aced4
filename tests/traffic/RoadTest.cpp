/*
 * Checks how a road turns its control points into evenly spaced places and rotations along a
 * curve. Each test adds control points under a holder object, has the curve calculated and reads
 * the resulting positions. The calculation must be run again after a control point changes.
 */
#include "engine/core/Maths.h"
#include "game/traffic/lanegraph/TrafficRoad.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace VorurazIvoz::Traffic_v2;

namespace
{

class RoadTest : public testing::Test
{
protected:
    TrafficRoadControlPoint& AddPoint(const Vector3& position)
    {
        SceneObject& point = SceneObject::Create("Point");
        point.Transform().SetParent(&holder.Transform());
        point.Transform().SetPosition(position);
        return point.AddComponent<TrafficRoadControlPoint>();
    }

    TestWorld test;
    SceneObject& holder = SceneObject::Create("Control points");
    // Uses the world and the holder, so both must be declared above it. The points are found
    // through the holder, which is why AddPoint() makes them its children.
    TrafficRoad& road = [this]() -> TrafficRoad& {
        TrafficRoad& component = test.Add<TrafficRoad>("Road");
        component.controlPoints = &holder;
        return component;
    }();
};

} // namespace

TEST_F(RoadTest, HasEvenlySpacedPlacesFromTheFirstControlPointToTheLast)
{
    AddPoint({0, 0, 0});
    AddPoint({100, 0, 0});
    AddPoint({100, 0, 100});
    const float length = road.CalculateCurveLength();

    // With three points and degree 2 this is the plain quadratic curve.
    EXPECT_NEAR(length, 162.3f, 0.5f);
    ASSERT_EQ(road.positions.size(), 9u) << "the last one has moved to the end";
    // Leaves out the last gap. Places every 20 m along 162.3 m give nine, from 0 to 160 m; the
    // ninth is moved to the end, so its gap is about 2 m longer.
    for (std::size_t index = 1; index + 1 < road.positions.size(); ++index)
    {
        EXPECT_NEAR(Distance(road.positions[index - 1], road.positions[index]), 20.0f, 1.0f);
    }
    EXPECT_EQ(road.positions.front(), Vector3::Zero());
    EXPECT_LT(Distance(road.positions.back(), {100, 0, 100}), 0.5f);
    EXPECT_GT(Dot(road.rotations.front() * Vector3::Forward(), Vector3::Right()), 0.99f);
    EXPECT_GT(Dot(road.rotations.back() * Vector3::Forward(), Vector3::Forward()), 0.99f);
}

TEST_F(RoadTest, AControlPointMayWantItsPlacesCloserTogether)
{
    TrafficRoadControlPoint& first = AddPoint({0, 0, 0});
    for (float east = 100; east <= 400; east += 100)
    {
        AddPoint({east, 0, 0});
    }
    road.CalculateCurveLength();
    const std::size_t usual = road.positions.size();
    first.overrideDistance = true;
    first.pointsDistance = 5.0f;
    road.CalculateCurveLength();
    EXPECT_GT(road.positions.size(), usual + 8);
    EXPECT_NEAR(Distance(road.positions[0], road.positions[1]), 5.0f, 0.6f);
    // The override of the first point must not reach the far end. The last gap is skipped here
    // too.
    EXPECT_NEAR(Distance(*(road.positions.end() - 3), *(road.positions.end() - 2)), 20.0f, 1.0f);
}

TEST_F(RoadTest, TooFewControlPointsMakeNoRoad)
{
    EXPECT_EQ(road.CalculateCurveLength(), 0.0f);
    AddPoint({0, 0, 0});
    AddPoint({50, 0, 0});
    // Two points are still too few for a curve of degree 2, which needs three.
    EXPECT_EQ(road.CalculateCurveLength(), 0.0f);
    EXPECT_TRUE(road.positions.empty());
}
