/*
 * Plays whole stretches of the game as a player would: launch, menu, mission, reward, and the next
 * launch on the same device. A temporary folder stands for the device, and whatever one launch
 * should leave to another goes through it. PlayUntil() and PlayUntilOpen() carry a journey from
 * one state to the next, and a MissionDriver drives where a mission has to be completed. Network,
 * social network and preferences are prepared before the launch where a test needs them, since the
 * game meets them as it starts.
 */
#include "engine/core/Log.h"
#include "engine/scene/Preferences.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/campaign/MissionDriver.h"
#include "game/economy/StoreManager.h"
#include "game/frontend/LevelCommands.h"
#include "game/frontend/LevelReward.h"
#include "game/frontend/MapManager.h"
#include "game/level/GameSettings.h"
#include "game/level/IScore.h"
#include "game/level/LevelLoader.h"
#include "tests/journeys/Launch.h"
#include "tests/support/ScriptedNetwork.h"
#include "tests/support/ScriptedSocialNetwork.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Cameras::CameraType;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// A new player is put into the first mission, and goes on to the second one.
void PlayForTheFirstTime(const std::string& folder)
{
    // Lives only as long as this function, so the first launch has ended before the caller begins
    // the second one on the same folder.
    Launch game(folder);
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer))
        << "the first mission begins by itself";
    MissionDriver driver(*game.input, Mission::Load("level01"));
    // Asked once a frame while the game is played, so that asking is also what drives: each call
    // gives the input for the coming frame and then tells whether the mission is over.
    const auto isOver = [&] {
        driver.Play();
        return driver.Result().isOver;
    };
    ASSERT_TRUE(game.PlayUntil(isOver, 60)) << "the car stands in the bay";
    ASSERT_TRUE(GameManager::Instance()->Score()->StarCount == 3) << "all stars";

    // The button is in the scene before the reward is shown, so finding it is not enough; the wait
    // below is for it to become active.
    const Ref<ClaimRewardButton> claim = FindAll<ClaimRewardButton>(true).at(0);
    ASSERT_TRUE(game.PlayUntil([&] { return claim->Object().IsActiveInHierarchy(); }))
        << "coins can be claimed";
    game.Step(100);
    game.Tap(claim->Transform());
    // Both are needed: the name tells which level was loaded, the state that it is already being
    // driven.
    ASSERT_TRUE(game.PlayUntil([&] {
        return game.IsAt(GameState::Playing) &&
               GameSettings::Instance().loadedLevelSettings.LevelName() == "level02";
    })) << "the second mission follows";
}

} // namespace

TEST(Journey, FromTheFirstLaunchToStarsThatTheNextLaunchRemembers)
{
    const TemporaryFolder device;
    // A failed assert in the function would leave only the function. This stops the test as well,
    // before a second launch looks for stars that were never won.
    ASSERT_NO_FATAL_FAILURE(PlayForTheFirstTime(device.Path()));

    Launch game(device.Path());
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    EXPECT_EQ(IAP::StoreManager::Instance().CurrencyCount(), 240);

    game.Step(50);
    game.Tap("Play/PlayButton");
    ASSERT_TRUE(game.PlayUntilOpen("LevelsWithoutGrid"));
    EXPECT_EQ(MapManager::Instance()->GetMapLevel("level01")->levelScoreData->StarCount, 3);
    EXPECT_EQ(MapManager::SelectedLevel(), "level02") << "the next one to drive";
    game.Step(100);
    game.Tap(FindAll<PlayMission>(true).at(0)->Transform());
    EXPECT_EQ(Preferences().GetInt("FirstModeSelectLogged"), 1) << "analytics hear of the press";
    EXPECT_TRUE(game.PlayUntil(GameState::Playing));
}

TEST(Journey, ATrialBeginsWithoutTheWeb)
{
    const TemporaryFolder device;
    const auto network = std::make_shared<ScriptedNetwork>();
    // Has to be set before the launch, as the game may ask for the web while it starts.
    network->isReachable = false;
    Platform platform;
    platform.network = network;
    Launch game(device.Path(), std::move(platform));
    game.world.Scenes().Load("trials/fire");
    EXPECT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
}

TEST(Journey, AnalyticsFollowThePlayerFromMissionToMission)
{
    const auto network = std::make_shared<ScriptedSocialNetwork>();
    network->isStarted = true;
    // Put in place before the launch, so that nothing the game reports while starting is missed.
    device::SocialNetwork::SetCurrent(network);
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    const auto finishMission = [&] {
        // Made anew for each run: a driver whose mission is over would end the next one at once.
        MissionDriver driver(*game.input, Mission::Load("level01"));
        const auto isOver = [&] {
            driver.Play();
            return driver.Result().isOver;
        };
        return game.PlayUntil(isOver, 60) && game.PlayUntilOpen("EndGameMenu");
    };
    const auto tapInEndMenu = [&](const Transform& button) {
        game.Step(200);
        // What was written up to here is read and dropped, so that the text returned below tells
        // only of the tap and what follows it.
        network->Diary();
        game.Tap(button);
        game.Step(600); // also through a talk
        return network->Diary();
    };

    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    game.Step(50);
    game.Tap("Play/PlayButton");
    ASSERT_TRUE(game.PlayUntilOpen("LevelsWithoutGrid"));
    game.Step(100);
    game.Tap(FindAll<PlayMission>(true).at(0)->Transform());
    EXPECT_NE(network->Diary().find("PLAY_BUTTON_QUARNEL"), std::string::npos);

    ASSERT_TRUE(finishMission());
    const std::string again = tapInEndMenu(FindAll<RetryLevelCommand>(true).at(0)->Transform());
    EXPECT_NE(again.find(R"(END_SCREEN_RETRY_LEVEL{"LevelIndex":"1"})"), std::string::npos);

    // The retry has loaded the same mission again, so the driver for level01 still fits.
    ASSERT_TRUE(finishMission());
    const std::string next = tapInEndMenu(FindAll<LoadNextLevelCommand>(true).at(0)->Transform());
    const std::size_t start = next.find("STARTED");
    ASSERT_NE(start, std::string::npos);
    // Searched from "STARTED" onwards, because events before it may still name the mission that
    // has just ended.
    EXPECT_NE(next.find(R"("GameMode_Level":"Quarnel_level02")", start), std::string::npos);
}

TEST(Journey, ASaveOfTheStoreIsTakenOverAtTheFirstLaunch)
{
    const TemporaryFolder device;
    // Written by a temporary object that is gone at the end of the statement, before the launch
    // reads the file.
    PreferenceFile(device / "preferences.json")
        .SetText("cloudsave", R"({"lastSave": 638000000000000000, "coins": 7, "level": 2.5,
                                  "name": "Bull", "lastTimeTick": 638000000000000000})");
    Launch game(device.Path());
    // The text becomes "null" once the save has been taken over, so that a later launch won't put
    // old values over newer ones.
    ASSERT_TRUE(game.PlayUntil([] { return Preferences().GetText("cloudsave") == "null"; }, 1));
    EXPECT_EQ(Preferences().GetInt("coins"), 7);
    EXPECT_EQ(Preferences().GetFloat("level"), 2.5f);
    EXPECT_EQ(Preferences().GetText("name"), "Bull");
    // Each value keeps the kind it had: 7 is a whole number, 2.5 a fraction. These 18 digits are
    // too many for a 32-bit number and are kept as text.
    EXPECT_EQ(Preferences().GetText("lastTimeTick"), "638000000000000000");
}

TEST(Journey, OneThumbDrivesWhileTheOtherChangesTheCamera)
{
    const TemporaryFolder device;
    Launch game(device.Path());
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    game.Step(50);
    const Transform& pedal = FindObject("ButtonsRight/Pedals/Throttle")->Transform();
    const Vector3 place =
        DragObserver::Instance()->Cam->WorldToScreen(pedal.Position() + Vector3{0, 10, 0});
    // Finger 1 is never lifted, so both camera buttons are tapped while the throttle is down. The
    // speed checked below shows that the tap didn't take the pedal away.
    game.input->TouchDown({place.x, place.y}, 1);
    game.Step(50);
    game.Tap("Cameras/Inside");
    EXPECT_EQ(CameraSettingsManager::Instance().CurrentCamType(), CameraType::Cabin);
    EXPECT_GT(GameManager::Instance()->Vehicle()->Velocity(), 1.0f);
    EXPECT_NE(FindObject("Mirror"), nullptr) << "the driver sees what is behind";
    game.Tap("Cameras/Behind");
    EXPECT_EQ(FindObject("Mirror"), nullptr);
}

TEST(Journey, AMissionThatIsNotThereLeadsBackToTheMenu)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));

    // Must exist before the level is loaded, or the error would be logged unheard.
    const LogCapture log;
    GameSettings::Instance().levelSettings.SetLevelName("level99");
    LevelLoader::LoadLevel("game", false);
    // The menu is open and there is no GameManager yet, so the next condition would be true at
    // once. Waiting for the level to appear first makes it mean that the game has come back.
    ASSERT_TRUE(game.PlayUntil([] { return GameManager::Instance() != nullptr; }));
    ASSERT_TRUE(
        game.PlayUntil([&] { return GameManager::Instance() == nullptr && IsWindowOpen("Play"); }));
    EXPECT_TRUE(log.Has(LogKind::Error, "level level99 cannot be played; going back to the menu"));
}

TEST(Journey, ACarThatLeavesTheBeachForTheSeaIsRewound)
{
    const TemporaryFolder device;
    Launch game(device.Path());
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    game.input->Hold(Key::Up);
    game.Step(40);
    game.input->Hold(Key::Right); // where the sea is
    game.Step(70);
    game.input->Release(Key::Right);
    // The throttle is still held, so the car keeps going into the water until the rewind opens.
    ASSERT_TRUE(game.PlayUntilOpen("TimeRewind"));
    EXPECT_LT(GameManager::Instance()->Vehicle()->Transform().Position().y, -1.5f);
    for (const Transform* button : FindObject("TimeRewind/Film")->Transform().Children())
    {
        EXPECT_FALSE(button->Object().IsActive()) << "these are for film makers";
    }
}
