#include "tests/support/LyingServer.h"

#include "engine/core/Log.h"
#include "engine/net/CurlHttpClient.h"
#include "game/campaign/MissionDriver.h"
#include "game/scenes/VantorSceneManager.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/core/PluginManager.h"
#include "tests/journeys/Launch.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

using namespace engine;

namespace
{

/// The game with the SDK's own adverts from a server that lies.
class LyingJourney : public testing::TestWithParam<ServerMood>
{
protected:
    LyingJourney()
    {
        server.ServePromotion();
        FolderOfAPlayer(device);
        PreferenceFile preferences(device / "preferences.json");
        preferences.SetText(PlayerPrefsKeys::PM_NEW_START_CNF_FOR_TEST,
                            server.Url("/configuration.xml"));
        preferences.SetText("PM_CP_CONF", server.Url("/earlier.json")); // the last campaign's
    }

    /// Plays no faster than a server can answer.
    template <class Condition>
    static bool PlayUntil(Launch& game, Condition hasHappened)
    {
        return game.PlayUntil([&] {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return hasHappened();
        });
    }

    /// All that makes the SDK ask its server.
    static void UseAdverts(Launch& game)
    {
        PluginManager::RefreshConfig();
        PluginManager::CacheAdWithVariant("BACK_TO_MAINMENU");
        PluginManager::ShowCachedAdWithVariant("BACK_TO_MAINMENU");
        PluginManager::ShowBanner();
        PluginManager::ShowMoreGames();
        PluginManager::RegisterInteractiveIconPlace(100, 100, 80);
        game.world.SetPaused(true);
        game.world.SetPaused(false);
        EXPECT_TRUE(PlayUntil(game, [] { return !RemoteConfig::Instance().ReadingXml(); }));
        PluginManager::HideBanner();
        PluginManager::UnregisterAllInteractiveIconPlaces(0);
    }

    const TemporaryFolder device;
    LyingServer server;
    LogCapture log;
};

} // namespace

TEST_P(LyingJourney, GoesOnAndShowsAdvertsOnceTheServerTellsTheTruth)
{
    server.SetMood(GetParam());
    Launch game(device.Path(), {.http = std::make_shared<CurlHttpClient>()});
    ASSERT_TRUE(game.PlayUntil([] { return IsWindowOpen("Play"); }, 5)) << "nobody waits longer";
    UseAdverts(game);

    MissionDriver driver(*game.input, Mission::Load("level01"));
    driver.Begin();
    const auto isOver = [&] {
        driver.Play();
        return driver.Result().isOver;
    };
    ASSERT_TRUE(game.PlayUntil(isOver, 90));
    EXPECT_EQ(driver.Result().stars, 3);
    VantorSceneManager::LoadVantorScene(VantorSceneManager::MenuSceneName());
    ASSERT_TRUE(game.PlayUntilOpen("Play"));

    server.SetMood(ServerMood::Honest);
    UseAdverts(game);
    EXPECT_EQ(PluginManager::GetRemoteParameter("BANNER_SEQUENCE"), "AA");
    EXPECT_TRUE(PlayUntil(game, [] {
        PluginManager::CacheAdWithVariant("BACK_TO_MAINMENU");
        return PluginManager::IsAdCached("BACK_TO_MAINMENU");
    }));
    PluginManager::ShowCachedAdWithVariant("BACK_TO_MAINMENU");
    EXPECT_TRUE(PluginManager::IsAdVisible());
    EXPECT_EQ(log.Texts(LogKind::Exception), std::vector<std::string>());
}

INSTANTIATE_TEST_SUITE_P(Moods, LyingJourney, testing::ValuesIn(lyingMoods),
                         [](const auto& mood) { return ToText(mood.param); });
