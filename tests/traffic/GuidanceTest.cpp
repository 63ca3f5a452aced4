/*
 * Places the player's car in a small town, guides it to a target and checks the lanes chosen, the
 * place to steer for and the arrows on the road. StandAt and GuideTo step the scene after each
 * change, as the guidance is read only after it has had frames to react. A target set through the
 * fixture's GuideTo stands for the player's own choice, while gps.GuideTo and MissionRoad stand
 * for a mission's. Distances are in metres, and most tests start on High Street, which runs along
 * x at z 47.8. The last two tests check the geometry and the point search without a scene.
 */
#include "engine/core/Random.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Renderer.h"
#include "game/mission/finishes/GameFinishMonitor.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/traffic/guidance/GuidanceTargets.h"
#include "game/traffic/guidance/MissionRoad.h"
#include "game/traffic/guidance/TrafficGPS.h"
#include "game/traffic/lanegraph/TrafficPointData.h"
#include "game/traffic/lanegraph/TrafficUtils.h"
#include "tests/traffic/TrafficScene.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;
using namespace VorurazIvoz::Traffic_v2;

namespace
{

/// The player in the town, guided to a place.
class Guidance : public testing::Test
{
protected:
    Guidance()
    {
        scene.Begin();
        scene.Step(3);
    }

    // The heading is in degrees about the vertical: 0 looks along z, 90 along x and 270 back along
    // x.
    void StandAt(const Vector3& place, float heading)
    {
        scene.Car().Transform().SetPose(place, Quaternion::Euler({0, heading, 0}));
        scene.Step(10);
    }

    void GuideTo(const Vector3& place)
    {
        gps.SetTargetPoint(gps.FindClosestTrafficPoints(place, false), place);
        scene.Step(10);
    }

    std::vector<std::string> Way() const
    {
        std::vector<std::string> names;
        for (const Ref<TrafficLineGroup>& lane : gps.path)
        {
            names.push_back(lane->GUID);
        }
        return names;
    }

    /// On the road ahead.
    std::vector<Ref<Transform>> Marks() const
    {
        std::vector<Ref<Transform>> marks;
        for (int number = 0; number < gps.Transform().ChildCount(); ++number)
        {
            // An arrow counts only while its first child is drawn, so hidden ones are left out.
            Transform& child = gps.Transform().Child(number);
            if (child.Name() == "RoadArrow" && child.Child(0).GetComponent<Renderer>()->Enabled())
            {
                marks.push_back(&child);
            }
        }
        return marks;
    }

    PlayerScene scene{"town",
                      R"({"name": "Recorder", "components": [{"type": "GameStateRecorder"}]})"};
    // Has to stay below scene: members are made in order of declaration, and the instance is
    // dereferenced at once.
    TrafficGPS& gps = *TrafficGPS::Instance();
};

} // namespace

TEST_F(Guidance, LeadsAlongTheShortestWayAndFollowsThePlayer)
{
    StandAt({0, 0, 47.8f}, 90);
    GuideTo({83, 0, -30});
    EXPECT_THAT(Way(), testing::ElementsAre("High Street 2 Forwards guidance",
                                            "Church Road 2 Back guidance",
                                            "Market Street 3 Forwards guidance"));
    // The line for the maps lies far above the town, so its points are compared at height 10001.
    EXPECT_LT(Distance(gps.pathPointsPositions.front(), {0, 10001, 47.8f}), 1.0f);
    EXPECT_LT(Distance(gps.pathPointsPositions.back(), {83, 10001, -30}), 1.0f);

    // The player misses the turn.
    StandAt({70, 0, 47.8f}, 90);
    // The turn was at x 37.8. From x 70 the way must begin with the next piece of High Street and
    // still end in the same lane as before.
    const std::vector<std::string> way = Way();
    EXPECT_EQ(way.front(), "High Street 3 Forwards guidance");
    EXPECT_EQ(way.back(), "Market Street 3 Forwards guidance");

    scene.Level().VehicleLoaded(); // the player begins again
    scene.Step(10);
    EXPECT_EQ(Way(), way);
}

TEST_F(Guidance, TellsWhereTheWayLiesAhead)
{
    const Vector3 target{83, 0, -30};
    StandAt({0, 0, 47.8f}, 90);
    GuideTo(target);
    // Twenty metres on from x 0 is x 20 in the same lane.
    EXPECT_LT(Distance(gps.WayAhead(target, 20).value(), {20, 0, 47.8f}), 1.0f);
    // The corner is at x 37.8, which leaves 32.2 of the 70 m for the side street: 47.8 less 32.2
    // is about 15. The wide tolerance allows for the curve.
    EXPECT_LT(Distance(gps.WayAhead(target, 70).value(), {37.8f, 0, 15}), 8.0f) << "round a corner";
    // A distance beyond the end of the way gives the target itself.
    EXPECT_EQ(gps.WayAhead(target, 1000), target);
    EXPECT_FALSE(gps.WayAhead({0, 0, 0}, 20).has_value()) << "it leads elsewhere";
    // The car is now 32.8 m from the lane. The distance is counted from the place on the way
    // beside it, so the result is the same as from the street.
    StandAt({0, 0, 15}, 90);
    EXPECT_LT(Distance(gps.WayAhead(target, 20).value(), {20, 0, 47.8f}), 1.0f)
        << "the car is between the houses";
}

TEST_F(Guidance, BeginsWhereverThePlayerStands)
{
    // On the wrong side of the street, and in a yard.
    const Vector3 target{83, 0, -30};
    // At z 52 the car faces along x in the lane for the other direction; at z 35, below, it is off
    // the street.
    StandAt({0, 0, 52}, 90);
    GuideTo(target);
    EXPECT_EQ(Way().front(), "High Street 2 Forwards guidance");
    StandAt({0, 0, 35}, 90);
    GuideTo(target);
    EXPECT_EQ(Way().front(), "High Street 2 Forwards guidance");
    EXPECT_LT(Distance(gps.WayAhead(target, 20).value(), {20, 0, 47.8f}), 1.0f);
    GuideTo({-83, 0, -30});
    EXPECT_EQ(Way().front(), "High Street 2 Back guidance") << "one may turn left out of it, too";
}

TEST_F(Guidance, FindsANewWayFromBetweenTwoStreets)
{
    // Just past the corner at x 37.8, so between two pieces of High Street. A way found from here
    // must not keep the next one from being found.
    StandAt({40, 0, 47.8f}, 90);
    GuideTo({83, 0, 47.8f});
    ASSERT_FALSE(Way().empty());
    GuideTo({83, 0, -30});
    EXPECT_FALSE(Way().empty());
}

TEST_F(Guidance, GoesOnForWhoDrivesOnTheWrongSide)
{
    StandAt({0, 0, 47.8f}, 90);
    GuideTo({83, 0, -30});
    // The car is in the oncoming lane but keeps its heading, so the lane that leads in its
    // direction is expected and not the one under it.
    StandAt({70, 0, 52}, 90);
    EXPECT_EQ(Way().front(), "High Street 3 Forwards guidance");
}

TEST_F(Guidance, TurnsBackToATargetThatIsBehind)
{
    StandAt({20, 0, 47.8f}, 90);
    GuideTo({-20, 0, 45});
    // The target is behind the car and beside the lane it drives in. To stop on that side one has
    // to turn twice, hence three lanes.
    EXPECT_THAT(Way(), testing::ElementsAre("High Street 2 Forwards guidance",
                                            "High Street 2 Back guidance",
                                            "High Street 2 Forwards guidance"));

    // A mission's goal may be reached from the other side.
    gps.GuideTo({-20, 0, 45}, 40);
    // The same target as a mission's goal takes one turn, as it may be reached from the lane
    // across.
    scene.Step(10);
    EXPECT_THAT(Way(), testing::ElementsAre("High Street 2 Forwards guidance",
                                            "High Street 2 Back guidance"));
}

TEST_F(Guidance, LeadsNobodyRoundTheBlockWhoHasJustPassedTheTarget)
{
    const Vector3 target{-20, 0, 45};
    struct Place
    {
        const char* name;
        float east;
        float heading;
        bool isLed;
    };
    // The target is at x -20. Fifteen metres past it and still driving away, the player gets no
    // marks; once turned round, or 30 m past it, he is led again.
    for (const Place& place :
         {Place{"before it", -28, 90, true}, Place{"just past it", -5, 90, false},
          Place{"turned round", -5, 270, true}, Place{"far past it", 10, 90, true}})
    {
        SCOPED_TRACE(place.name);
        StandAt({place.east, 0, 47.8f}, place.heading);
        GuideTo(target);
        EXPECT_EQ(gps.WayAhead(target, 18).has_value(), place.isLed);
        EXPECT_EQ(gps.IsWayMarked(), place.isLed);
        EXPECT_FALSE(Way().empty()) << "the maps show it all the same";
    }
}

TEST_F(Guidance, OfAMissionEndsOnceNothingIsLeftToReach)
{
    scene.Car().Object().AddComponent<SetTargetToNextGoal>();
    StandAt({-20, 0, 47.8f}, 90);
    // Shows that the component had found a goal by itself, so that the empty way below means
    // something.
    EXPECT_FALSE(gps.pathPointsPositions.empty());
    Destroy(scene.Level().FinishMonitor()->Object());
    scene.Step(10);
    EXPECT_TRUE(gps.pathPointsPositions.empty());
    EXPECT_FALSE(gps.IsWayMarked());
}

TEST_F(Guidance, EndsWithoutATarget)
{
    StandAt({0, 0, 47.8f}, 90);
    GuideTo({83, 0, -30});
    // Far from every street. The way to the earlier target must go, not stay as it was.
    GuideTo({1000, 0, 1000});
    EXPECT_TRUE(gps.path.empty());
    EXPECT_TRUE(gps.pathPointsPositions.empty());
}

TEST_F(Guidance, OfAMissionFollowsItsRoadFromGoalToGoal)
{
    // Out, round a post, and back beside the way out.
    const Vector3 start{0, 0, 0};
    const Vector3 post{0, 0, 100};
    const Vector3 finish{10, 0, 0};
    MissionRoad& road = scene.Car().Object().AddComponent<MissionRoad>();
    // The two legs are 10 m apart, so a player between them is near both. WayBetween has to pick
    // the leg that belongs to the current goal.
    road.points = {start, post, {10, 0, 100}, finish};
    const auto wayAhead = [&](const Vector3& from, const Vector3& to, const Vector3& player) {
        return MissionRoad::WayAhead(road.WayBetween(from, to), player, false, 18, 3);
    };
    // The place is 18 m ahead or three times the player's distance from the way, whichever is
    // more: 2 m beside it gives 50 + 18 = 68.
    EXPECT_LT(Distance(wayAhead(start, post, {2, 0, 50}).value(), {0, 0, 68}), 0.1f);
    // Here the player is 8 m from the way back, so it is 24 m ahead: 50 - 24 = 26.
    EXPECT_LT(Distance(wayAhead(post, finish, {2, 0, 50}).value(), {10, 0, 26}), 0.1f);
    // Eighteen metres on would be past the goal, so the place stops at it.
    EXPECT_LT(Distance(wayAhead(start, post, {0, 0, 95}).value(), post), 0.1f);
    EXPECT_LT(Distance(wayAhead(start, post, {-15, 0, 20}).value(), {0, 0, 65}), 0.1f)
        << "back to it";
    EXPECT_FALSE(wayAhead(start, post, {-50, 0, 50}).has_value()) << "it was left";
    EXPECT_FALSE(wayAhead(start, {200, 0, 50}, {0, 0, 50}).has_value()) << "it leads elsewhere";
}

TEST_F(Guidance, LeadsThroughAGateOnTheSideWhereTheWayGoesOn)
{
    SceneObject& gate = SceneObject::Create("Gate");
    gate.Transform().SetPose({0, 0, 50}, Quaternion::Euler({0, 45, 0}));
    MissionRoad& road = scene.Car().Object().AddComponent<MissionRoad>();
    // The road comes along z, and behind the gate it turns off along x. The gate stands at 45
    // degrees between the two.
    road.points = {{0, 0, 0}, gate.Transform().Position(), {60, 0, 50}};
    const auto placeFrom = [&](const Vector3& player, float distance) {
        // In the gate's own space x is the offset from its middle, with positive values to the
        // right.
        return gate.Transform().ToLocalPoint(
            road.PlaceInGate(gate.Transform(), 14, player, distance));
    };
    // The gate is 50 m away and 18 m do not reach it, so the middle will do.
    EXPECT_NEAR(placeFrom({0, 0, 0}, 18).x, 0, 0.1f) << "it is far away";
    // The gate is 20 m away, so 40 m reach 20 m past it. A straight line there would cross the
    // gate's line some 14 m to the right; 3.5 is as far as the place may go.
    EXPECT_NEAR(placeFrom({0, 0, 30}, 40).x, 3.5f, 0.1f) << "not past it";
    // The gate is about 9.5 m away, so 22 m reach some 12.5 m past it. The straight line there
    // crosses the gate about 2.2 m to the right, which is within the limit.
    EXPECT_NEAR(placeFrom({-9, 0, 47}, 22).x, 2.2f, 0.1f) << "straight to what comes next";
}

TEST_F(Guidance, LeavesWhoTurnsBackRoomForIt)
{
    StandAt({20, 0, 47.8f}, 90);
    gps.GuideTo({-20, 0, 45}, 40);
    scene.Step(10);
    const std::vector<std::string> way = Way();
    ASSERT_EQ(way.size(), 2);
    // Swinging out to turn takes the car past the end of its lane, at a slant of 20 degrees. The
    // way must not be planned anew for that.
    StandAt({50, 0, 47.8f}, 110);
    EXPECT_EQ(Way(), way);
    StandAt({70, 0, 47.8f}, 90);
    EXPECT_EQ(Way().front(), "High Street 3 Forwards guidance") << "this one drives on";
}

TEST_F(Guidance, LeadsPastABayBeforeOneBacksIntoIt)
{
    const Vector3 bay{0, 0, 0};
    // The way passes the bay, goes on to z 35 and comes back to z 0, so its last leg lies on top
    // of the one before. Position alone cannot tell which of them the player is on.
    const std::vector<Vector3> way{{-40, 0, 0}, {0, 0, 20}, {0, 0, 35}, bay};
    const auto heading = [&](const Vector3& player, bool isReversing) {
        // Positive means that the place to steer for is further up, negative that it is back
        // towards the bay.
        return MissionRoad::WayAhead(way, player, isReversing, 18, 3).value().z - player.z;
    };
    // At z 22 one still drives on; at z 34 the end of the leg is almost reached and the way back
    // begins. In reverse gear the way back counts already at z 22.
    EXPECT_GT(heading({0, 0, 22}, false), 0);
    EXPECT_LT(heading({0, 0, 34}, false), 0) << "there one has to back up";
    EXPECT_LT(heading({0, 0, 22}, true), 0);
}

TEST_F(Guidance, MarksNoLaneThatTheMissionsRoadLeaves)
{
    const Vector3 start{0, 0, 47.8f}; // on the right lane of High Street
    const Vector3 target{83, 0, 47.8f};
    MissionRoad& road = scene.Car().Object().AddComponent<MissionRoad>();
    // Stands and guides anew each time, so that no answer depends on the one before.
    const auto isMarked = [&] {
        StandAt(start, 90);
        gps.GuideTo(target, 40);
        scene.Step(10);
        return gps.IsWayMarked();
    };
    road.points = {start, target};
    EXPECT_TRUE(isMarked());
    // This road runs in the oncoming lane, so marks in the right one would lead away from it.
    road.points = {{0, 0, 52.5f}, {60, 0, 52.5f}, target};
    EXPECT_FALSE(isMarked()) << "it passes those who queue";
    EXPECT_EQ(gps.pathPointsPositions.at(1), Vector3(60, 10001, 52.5f)) << "so do the maps";

    // Back to the lane, so that from here on the rock alone can take the marks away.
    road.points = {start, target};
    // The layer needs its name before Layers::Number can look it up below.
    Layers::SetName(13, "NoSkidMarks");
    SceneObject& rock = SceneObject::Create("Rock");
    rock.AddComponent<BoxCollider>().SetSize({3, 3, 3});
    for (const char* layer : {"Default", "NoSkidMarks"})
    {
        rock.SetLayer(Layers::Number(layer));
        rock.Transform().SetPosition({16, 1, 47.8f});
        EXPECT_FALSE(isMarked()) << "something lies on the lane, on the layer " << layer;
        // Now 6.8 m beside the middle of the lane. As the marks come back, it was the rock's place
        // that mattered and not that it exists.
        rock.Transform().SetPosition({16, 1, 41});
        EXPECT_TRUE(isMarked());
    }
}

TEST_F(Guidance, MarksWhereAMissionLeavesTheStreet)
{
    gps.distanceBetweenArrows = 4.0f;
    const Vector3 target{83.4f, 0, 0}; // in the clinic's car park
    MissionRoad& road = scene.Car().Object().AddComponent<MissionRoad>();
    // Along the street to x 83.4, then 22.4 m straight off it to the target.
    road.points = {{110, 0, -22.4f}, {83.4f, 0, -22.4f}, target};
    StandAt(road.points.front(), 270);
    gps.GuideTo(target, 40);
    scene.Step(10);
    // Makes sure that there is a last mark to look at.
    ASSERT_GT(Marks().size(), 4);
    EXPECT_LT(Distance(Marks().back()->Position(), target), 10.0f);
    // The last mark already points off the street, along z.
    EXPECT_LT(Distance(Marks().back()->Forward(), Vector3::Forward()), 0.1f);

    // Off the street and facing the target, which is about 21 m away. Marks would send the player
    // back to where he came from.
    StandAt({67, 0, -13}, 0);
    gps.GuideTo(target, 40);
    scene.Step(10);
    EXPECT_FALSE(gps.IsWayMarked()) << "back to the street, with the target in sight";
}

TEST_F(Guidance, MarksTheStreetForWhoHasLeftTheMissionsRoad)
{
    MissionRoad& road = scene.Car().Object().AddComponent<MissionRoad>();
    road.points = {{110, 0, -22.4f}, {60, 0, -22.4f}};
    const auto isMarkedFrom = [&](float beside) {
        // Ten metres along the mission's road and some way to its side. At 17 m the road counts as
        // left and the street is marked; at 12 m the player is still led back to the road itself.
        StandAt(road.points.front() + Vector3{-10, 0, beside}, 270);
        gps.GuideTo(road.points.back(), 40);
        scene.Step(10);
        return gps.IsWayMarked();
    };
    EXPECT_TRUE(isMarkedFrom(17));
    EXPECT_FALSE(isMarkedFrom(12)) << "there the mission's road leads across the land";
}

TEST_F(Guidance, MarksNoWayBackBeforeOneHasTurned)
{
    gps.distanceBetweenArrows = 4.0f;
    StandAt({20, 0, 47.8f}, 90);
    GuideTo({-20, 0, 45});
    ASSERT_EQ(Way().size(), 3) << "it is behind";
    // The loop below would prove nothing if there were no marks.
    ASSERT_GT(Marks().size(), 1);
    for (const Ref<Transform>& mark : Marks())
    {
        // The way leads back along the same street, but no arrow may point that way while the car
        // still drives along x.
        EXPECT_GT(mark->Forward().x, -0.5f);
    }
}

TEST_F(Guidance, LeavesItsMarksWhereTheyLieWhileThePlayerFollowsThem)
{
    constexpr float gap = 4.0f; // m
    gps.distanceBetweenArrows = gap;
    const Vector3 start{0, 0, 47.8f};
    StandAt(start, 90);
    GuideTo({83, 0, -30});
    // Copied once before the car moves, so that all places are measured along the same line even
    // if the guidance plans anew.
    std::vector<Vector3> way;
    for (const auto& point : gps.PathPoints)
    {
        way.push_back(point->cachedGlobalPosition);
    }
    const auto placeAfter = [&](float driven) {
        return TrafficUtils::AheadOnWay(way, TrafficUtils::ClosestPlaceOnWay(way, start), driven);
    };
    const auto marks = [&] {
        std::vector<Vector3> places;
        for (const Ref<Transform>& mark : Marks())
        {
            places.push_back(mark->Position());
        }
        return places;
    };
    std::vector<Vector3> before;
    // 440 steps of a quarter of a metre, short enough to notice a mark that moves a little.
    for (float driven = 0.0f; driven < 110.0f; driven += 0.25f) // round two corners
    {
        SCOPED_TRACE(driven);
        const Vector3 place = placeAfter(driven);
        scene.Car().Transform().SetPose(
            place, Quaternion::LookRotation(placeAfter(driven + 1.0f) - place));
        scene.Step(2);
        const std::vector<Vector3> now = marks();
        ASSERT_GT(now.size(), 2);
        for (std::size_t number = 1; number < now.size(); ++number)
        {
            // A metre of tolerance, as marks are closer in a straight line than along a bend.
            EXPECT_NEAR(Distance(now[number - 1], now[number]), gap, 1.0f);
        }
        for (const Vector3& last : before)
        {
            // A mark within 8 m of the car may vanish. Any other must still have a mark within 0.2
            // m of its old place, or the arrows would seem to slide along with the car.
            const bool isPassed = Distance(last, place) < 2.0f * gap;
            EXPECT_TRUE(isPassed || std::ranges::any_of(now, [&](const Vector3& mark) {
                            return Distance(mark, last) < 0.2f;
                        }));
        }
        before = now;
    }
}

TEST_F(Guidance, BeginsAnewAfterARewind)
{
    const Vector3 target{-20, 0, 45};
    StandAt({-30, 0, 47.8f}, 90);
    GuideTo(target);
    const std::vector<std::string> way = Way();
    StandAt({25, 0, 47.8f}, 90);
    // Past the target the way has changed, so finding the first way again below is due to the
    // rewind.
    ASSERT_NE(Way(), way) << "it is behind";

    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    // Moves the car while the rewind is going on, as a rewind does, back to where the first way
    // was planned.
    StandAt({-30, 0, 47.8f}, 90);
    recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    scene.Step(10);
    EXPECT_EQ(Way(), way);
}

TEST_F(Guidance, ToWhatThePlayerChoosesIsTheShortestWayAndNotTheMissions)
{
    const Vector3 start{0, 0, 47.8f};
    const Vector3 target{122.6f, 0, -60};
    StandAt(start, 90);
    GuideTo(target);
    const std::vector<std::string> shortest = Way();

    MissionRoad& road = scene.Car().Object().AddComponent<MissionRoad>();
    // A detour: it goes down to z -102.2 and comes back up to the target, so its lanes differ from
    // the shortest way.
    road.points = {
        start, {37.8f, 0, 47.8f}, {37.8f, 0, -102.2f}, {127.2f, 0, -102.2f}, {127.2f, 0, -60}};
    gps.GuideTo(target, 40);
    scene.Step(10);
    EXPECT_NE(Way(), shortest);
    // The mission's road is still there, but a target that the player chose must not follow it.
    GuideTo(target);
    EXPECT_EQ(Way(), shortest);
}

TEST(TrafficUtils, TellTheWayOutFromTheWayBackBesideIt)
{
    // Out along x 0, back along x 6 and then away to x 60.
    const std::vector<Vector3> way{{0, 0, 0}, {0, 0, 50}, {6, 0, 50}, {6, 0, 0}, {60, 0, 0}};
    const auto place = [&](const Vector3& player, float besideItself) {
        return TrafficUtils::ClosestPlaceOnWay(way, player, besideItself).place;
    };
    // The way back is 2 m away and the way out 4 m. Without an allowance the nearer one wins; with
    // 10 m the earlier one does.
    EXPECT_EQ(place({4, 0, 20}, 0), Vector3(6, 0, 20));
    EXPECT_EQ(place({4, 0, 20}, 10), Vector3(0, 0, 20));
    // The way out is 3 m further off than the turn, which is within the allowance. But from there
    // it is only 5 m along the way to the turn, so the nearest place stands.
    EXPECT_EQ(place({4, 0, 49}, 10), Vector3(4, 0, 50)) << "round the turn";
    // The way out is 28 m further off than the last leg, more than the allowance, so the nearest
    // place wins.
    EXPECT_EQ(place({30, 0, 2}, 10), Vector3(30, 0, 0)) << "much nearer";
}

TEST(TrafficQuadTree, FindsWhatLiesInABox)
{
    // A fixed seed, so that each run has the same points.
    Random random(7);
    TrafficQuadTree::Points points;
    for (int index = 0; index < 500; ++index)
    {
        points.push_back(std::make_shared<TrafficPointData>());
        // Every tenth lies where others lie.
        points.back()->cachedGlobalPosition =
            index % 10 == 0
                ? Vector3{1, 2, 3}
                : Vector3{random.Float(-50, 50), random.Float(-5, 5), random.Float(-50, 50)};
    }
    TrafficQuadTree tree({{}, {100, 10, 100}});
    for (const auto& point : points)
    {
        ASSERT_TRUE(tree.Insert(point));
        // A second insertion succeeds but must not add the point again, or the counts below would
        // be too high.
        ASSERT_TRUE(tree.Insert(point)) << "is there already";
    }
    for (const float side : {0.5f, 20.0f, 90.0f})
    {
        // Each box is centred on the shared place, so even the smallest finds the fifty points
        // there. A plain count over all points tells what the tree should find.
        const Bounds box{{1, 2, 3}, {side, side, side}};
        TrafficQuadTree::Points found;
        tree.QueryRange(box, found);
        const auto isInside = [&](const auto& point) {
            return box.Contains(point->cachedGlobalPosition);
        };
        EXPECT_EQ(static_cast<std::ptrdiff_t>(found.size()),
                  std::count_if(points.begin(), points.end(), isInside));
    }
}
