#include "game/campaign/MissionDriver.h"
#include "game/level/CrashHandling.h"
#include "tests/journeys/Launch.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// Plays a mission from the menu to its end.
MissionDriver::Report Play(const std::string& name, MissionDriver::Style style)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    EXPECT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver driver(*game.input, Mission::Load(name), style);
    driver.Begin();
    constexpr double patience = 600; // s
    const auto isOver = [&] {
        driver.Play();
        return driver.Result().isOver;
    };
    EXPECT_TRUE(game.PlayUntil(isOver, patience)) << driver.Whereabouts();
    return driver.Result();
}

/// All missions that there are.
class Missions : public testing::TestWithParam<std::string>
{
};

} // namespace

TEST_P(Missions, AGoodDriverEarnsAllStars)
{
    const MissionDriver::Report result = Play(GetParam(), MissionDriver::Style::Good);
    std::cout << GetParam() << ": " << result.ToText() << "\n";
    EXPECT_EQ(result.stars, 3) << result.ToText();
    EXPECT_EQ(result.crashes, 0);

    // Whoever looks through binoculars gets time to find something.
    float seconds = 0.0f;
    float timeToLook = 0.0f;
    for (const Mission::Step& step : Mission::Load(GetParam()).steps)
    {
        seconds += step.seconds;
        timeToLook += step.vehicle == VehicleType::Binoculars ? step.seconds : 0.0f;
    }
    if (seconds < 0.0f)
    {
        return; // there is no clock
    }
    const float tolerance = 1.0f + 0.2f * seconds; // traffic is never the same
    EXPECT_LT(result.seconds, seconds + tolerance) << "write down how many \"seconds\" it takes";
    EXPECT_GT(result.seconds, seconds - timeToLook - tolerance) << "the same";
}

TEST_P(Missions, ACarefulDriverEarnsAStar)
{
    const MissionDriver::Report result = Play(GetParam(), MissionDriver::Style::Careful);
    EXPECT_GE(result.stars, 1) << result.ToText();
}

INSTANTIATE_TEST_SUITE_P(Campaign, Missions,
                         testing::ValuesIn(Mission::List(RepositoryFolder() + "/content")),
                         [](const auto& mission) { return mission.param; });

/// Traffic stops for a player who stands on the road.
class WaitingPlayer : public testing::TestWithParam<const char*>
{
};

TEST_P(WaitingPlayer, IsHitByNobody)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver(*game.input, Mission::Load(GetParam())).Begin();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    game.input->Hold(Key::Up);
    ASSERT_TRUE(game.PlayUntil(GameState::Playing));
    game.input->Release(Key::Up);
    game.input->Hold(Key::Space);
    game.Step(60);

    const Transform& player = GameManager::Instance()->Vehicle()->Transform();
    const Vector3 place = player.Position();
    game.PlayUntil([&] { return !game.IsAt(GameState::Playing); }, 90);
    EXPECT_LT(Distance(player.Position(), place), 0.2f);
    EXPECT_FALSE(CrashHandling::Instance()->IsHandlingCrash());
}

INSTANTIATE_TEST_SUITE_P(Town, WaitingPlayer,
                         testing::Values("level17", "level18"),
                         [](const auto& level) { return std::string(level.param); });
