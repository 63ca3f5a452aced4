/*
 * Runs the game against a local server that answers wrongly in one of several moods, and checks
 * that the menu, a mission and the adverts' calls get by without an exception. The server is then
 * made honest in the same run, and its settings and an advert must arrive. The fixture writes the
 * server's addresses into the preferences before the game exists, because the game reads them from
 * that file. Its PlayUntil holds each frame back until the server has answered.
 */
#include "tests/support/LyingServer.h"

#include "engine/core/Log.h"
#include "game/campaign/MissionDriver.h"
#include "game/scenes/VantorSceneManager.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/core/PluginManager.h"
#include "tests/journeys/Launch.h"
#include "tests/support/PatientHttpClient.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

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

    /// Plays no faster than the server answers, if it does.
    template <class Condition>
    bool PlayUntil(Condition hasHappened, double seconds = 30)
    {
        // Frames pass far faster than real time, so without waiting the seconds would run out
        // before an answer came. A silent server never answers, and waiting for it would not end.
        const auto waits = [&] {
            if (server.Mood() != ServerMood::Silent)
            {
                http->WaitForAnswers();
            }
            return hasHappened();
        };
        return game->PlayUntil(waits, seconds);
    }

    /// All that makes the SDK ask its server.
    void UseAdverts()
    {
        PluginManager::RefreshConfig();
        PluginManager::CacheAdWithVariant("BACK_TO_MAINMENU");
        PluginManager::ShowCachedAdWithVariant("BACK_TO_MAINMENU");
        PluginManager::ShowBanner();
        PluginManager::ShowMoreGames();
        PluginManager::RegisterInteractiveIconPlace(100, 100, 80);
        // Pausing and going on stands for a player who leaves the program and returns.
        game->world.SetPaused(true);
        game->world.SetPaused(false);
        // The configuration must have been read to its end, well or badly, before the adverts are
        // put away.
        EXPECT_TRUE(PlayUntil([] { return !RemoteConfig::Instance().ReadingXml(); }));
        PluginManager::HideBanner();
        PluginManager::UnregisterAllInteractiveIconPlaces(0);
        if (PluginManager::IsAdVisible()) // also a slow server brings other games in the end
        {
            // An advert left open would cover the mission that is played next.
            game->input->Hold(Key::Escape);
            game->Step(2);
            game->input->Release(Key::Escape);
            EXPECT_TRUE(PlayUntil([] { return !PluginManager::IsAdVisible(); }));
        }
    }

    // The game comes last, so it is destroyed before the client, the log and the server that it
    // uses. It is optional because the test sets the server's mood first.
    const TemporaryFolder device;
    LyingServer server;
    LogCapture log;
    const std::shared_ptr<PatientHttpClient> http = std::make_shared<PatientHttpClient>();
    std::optional<Launch> game;
};

} // namespace

TEST_P(LyingJourney, GoesOnAndShowsAdvertsOnceTheServerTellsTheTruth)
{
    // Before the game starts, so that its very first request already meets this mood.
    server.SetMood(GetParam());
    game.emplace(device.Path(), Platform{.http = http});
    ASSERT_TRUE(PlayUntil([] { return IsWindowOpen("Play"); }, 5)) << "nobody waits longer";
    UseAdverts();

    MissionDriver driver(*game->input, Mission::Load("level01"));
    driver.Begin();
    const auto isOver = [&] {
        driver.Play();
        return driver.Result().isOver;
    };
    ASSERT_TRUE(PlayUntil(isOver, 90));
    EXPECT_EQ(driver.Result().stars, 3);
    // The end of the mission is left by loading the menu directly, without its windows.
    VantorSceneManager::LoadVantorScene(VantorSceneManager::MenuSceneName());
    ASSERT_TRUE(game->PlayUntilOpen("Play"));

    server.SetMood(ServerMood::Honest);
    UseAdverts();
    EXPECT_EQ(PluginManager::GetRemoteParameter("BANNER_SEQUENCE"), "AA");
    // Asks again in every frame, since a single request might come before the new configuration is
    // in use.
    EXPECT_TRUE(PlayUntil([] {
        PluginManager::CacheAdWithVariant("BACK_TO_MAINMENU");
        return PluginManager::IsAdCached("BACK_TO_MAINMENU");
    }));
    PluginManager::ShowCachedAdWithVariant("BACK_TO_MAINMENU");
    EXPECT_TRUE(PluginManager::IsAdVisible());
    // Covers the whole run, the time of the lies included.
    EXPECT_EQ(log.Texts(LogKind::Exception), std::vector<std::string>());
}

INSTANTIATE_TEST_SUITE_P(Moods, LyingJourney, testing::ValuesIn(lyingMoods),
                         [](const auto& mood) { return ToText(mood.param); });
