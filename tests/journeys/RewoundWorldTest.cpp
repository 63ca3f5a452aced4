/*
 * Drives campaign missions, winds the recorder back and compares what is then there with what was
 * there before. The first test looks at the colliders at one moment, plays on, rewinds to that
 * moment and looks again; it passes if both looks agree path by path. The second winds back in
 * small steps past the visit of a waypoint and then expects the way to be marked. In both, the
 * "Play" menu has to be open before a driver begins its mission.
 */
#include "engine/physics/Collider.h"
#include "engine/scene/Find.h"
#include "game/campaign/MissionDriver.h"
#include "game/mission/WaypointManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/traffic/guidance/TrafficGPS.h"
#include "tests/journeys/Launch.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <map>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// Where everything is that one can drive against, by its name.
std::map<std::string, std::vector<Vector3>> Look()
{
    const LayerMask notInTheWorld = LayerMask::Of({"GUI", "GUIInvisible", "Camera"});
    std::map<std::string, std::vector<Vector3>> places;
    for (const Ref<Collider>& shape : FindAll<Collider>())
    {
        if (shape->Enabled() && !notInTheWorld.Contains(shape->Object().Layer()))
        {
            // Objects can share a path, and one object can carry more than one collider, so a path
            // keeps a list of places.
            places[PathOf(shape->Transform())].push_back(shape->Transform().Position());
        }
    }
    return places;
}

/// Missions in which much moves.
class RewoundWorld : public testing::TestWithParam<const char*>
{
};

} // namespace

TEST_P(RewoundWorld, StandsWhereItStood)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver driver(*game.input, Mission::Load(GetParam()));
    driver.Begin();
    const auto playUntil = [&](float time) {
        return game.PlayUntil(
            [&] {
                driver.Play();
                return game.IsAt(GameState::Playing) &&
                       GameManager::Instance()->ElapsedTime() >= time;
            },
            120);
    };
    ASSERT_TRUE(playUntil(5));
    // The clock is read again because the wait may end a little past 5. If it ends at 5.02, the
    // look belongs to 5.02, the drive goes on to at least 10.02 and the rewind aims at 5.02.
    const float time = GameManager::Instance()->ElapsedTime();
    auto before = Look();
    ASSERT_TRUE(playUntil(time + 5));

    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.StartRewind();
    recorder.SetTime(time);
    game.Step();
    auto after = Look();
    const auto isClose = [](const Vector3& a, const Vector3& b) { return Distance(a, b) < 0.3f; };
    for (const auto& [path, places] : after)
    {
        // An empty list makes the comparison below fail for a path that appears only after the
        // rewind. Paths that are known keep their places.
        before.try_emplace(path); // what wasn't there
    }
    for (const auto& [path, places] : before)
    {
        // A path that has vanished gets an empty list here and fails too, as lists of different
        // lengths are no permutation of each other. The order in which colliders are found doesn't
        // matter.
        const std::vector<Vector3>& now = after[path];
        EXPECT_TRUE(
            std::is_permutation(places.begin(), places.end(), now.begin(), now.end(), isClose))
            << path;
    }
}

INSTANTIATE_TEST_SUITE_P(Campaign, RewoundWorld,
                         testing::Values("level08", "level12", "level16", "level30", "level38",
                                         "level59", "level66"),
                         [](const auto& level) { return std::string(level.param); });

TEST(Guidance, LeadsAgainToAPlaceBesideTheStreetThatARewindBringsBack)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver driver(*game.input, Mission::Load("level11"));
    driver.Begin();
    const auto hasVisitedPlace = [&] {
        driver.Play();
        return game.IsAt(GameState::Playing) &&
               WaypointManager::Instance()->ActiveWaypointIndex() > 0;
    };
    ASSERT_TRUE(game.PlayUntil(hasVisitedPlace));
    game.Step(10);

    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    const float now = GameManager::Instance()->ElapsedTime();
    recorder.StartRewind();
    // Goes back in steps of 0.1 to nearly 4 before the present, with a frame after each, as a
    // player's slow rewind would.
    for (float back = 0.0f; back < 4.0f; back += 0.1f)
    {
        recorder.SetTime(now - back);
        game.Step();
    }
    recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    game.Step(10);
    EXPECT_TRUE(VorurazIvoz::Traffic_v2::TrafficGPS::Instance()->IsWayMarked());
}
