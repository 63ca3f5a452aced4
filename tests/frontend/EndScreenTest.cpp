/*
 * Plays the whole game up to the end of a level and checks the screen that follows: stars and
 * times, unlocked levels, rewards, adverts and the sale of the next chapter. A fixture launches
 * the game in a folder of its own and brings it to the point where it waits for the player. From
 * there the tests finish or fail the level, tap buttons and step until the expected state is
 * reached. The last test checks the choice of comments without playing.
 */
#include "game/frontend/EndScreen.h"

#include "engine/sprites/SpriteFont.h"
#include "game/economy/ClaimDoubleReward.h"
#include "game/economy/StoreManager.h"
#include "game/frontend/CurrencyMenus.h"
#include "game/frontend/EndScreenComments.h"
#include "game/frontend/LevelCommands.h"
#include "game/frontend/LevelReward.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelPrefsManager.h"
#include "sdk/core/PluginManager.h"
#include "tests/journeys/Launch.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// The first mission of a new player.
class EndOfALevel : public testing::Test
{
protected:
    void SetUp() override { ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer)); }

    // Starts the level, lets it run for 50 steps and forces the given result, so no real driving
    // is needed. The last 300 steps give the end screen time to show its contents. A failed
    // assertion leaves only this method, and the calling test goes on.
    void PlayAndEnd(GameResult result)
    {
        GameManager::Instance()->StartGame();
        game.Step(50);
        GameManager::Instance()->PlayEndGameAnimation(result);
        ASSERT_TRUE(game.PlayUntil(GameState::EndGameScreen));
        game.Step(300);
    }

    // Declared before the game, which needs its path. Members are destroyed in reverse order, so
    // the game is gone before its folder is.
    TemporaryFolder folder;
    Launch game{folder.Path()};
};

} // namespace

TEST_F(EndOfALevel, OpensTheNextMissionAfterASuccessOnly)
{
    PlayAndEnd(GameResult::Failed);
    // The reference is used again after the restart below, so the screen has to outlive a reload
    // of the level.
    const EndScreen& screen = *EndScreen::Instance();
    EXPECT_TRUE(IsWindowOpen("EndGameMenu"));
    EXPECT_TRUE(screen.elementsFailure->IsActive());
    EXPECT_FALSE(screen.stars.star1->IsActive());
    // A failed run leaves no best time.
    EXPECT_EQ(screen.personalBest->Text(), "N/A");
    EXPECT_FALSE(LevelPrefsManager::IsLevelUnlocked("level02", "Normal"));

    GameManager::Instance()->RestartLevel();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    PlayAndEnd(GameResult::Finished);
    EXPECT_TRUE(screen.elementsSuccess->IsActive());
    EXPECT_FALSE(screen.elementsFailure->IsActive());
    EXPECT_TRUE(screen.stars.star3->IsActive());
    EXPECT_EQ(screen.levelName->Text(), "MISSION 1");
    // The first finished run is by itself the best, so both texts agree.
    EXPECT_EQ(screen.personalBest->Text(), screen.timeFont->Text());
    EXPECT_TRUE(LevelPrefsManager::IsLevelUnlocked("level02", "Normal"));
    // One success opens the next level for the other difficulty as well.
    EXPECT_TRUE(LevelPrefsManager::IsLevelUnlocked("level02", "Baby"));
}

TEST_F(EndOfALevel, PaysWhoeverDrivesOnWithoutClaiming)
{
    PlayAndEnd(GameResult::Finished);
    game.Tap(Find<LoadNextLevelCommand>()->Transform());
    ASSERT_TRUE(game.PlayUntil(GameState::Playing)) << "it begins by itself";
    EXPECT_EQ(GameSettings::Instance().loadedLevelSettings.LevelName(), "level02");
    // The reward was never claimed, yet it is credited on the way to the next level.
    EXPECT_EQ(IAP::StoreManager::Instance().CurrencyCount(), 240);
}

TEST_F(EndOfALevel, ShowsTheRankAmongAllPlayersWhereThereIsRoom)
{
    EndScreen& screen = *EndScreen::Instance();
    // The test supplies the text field itself, and the rank events then write into it.
    screen.worldRank = &game.Add<SpriteFont>();
    PluginManager::GetWorldRankSucesfullEvent("99999");
    EXPECT_EQ(screen.worldRank->Text(), "99999");
    PluginManager::GetWorldRankSucesfullEvent("123456");
    // Up to five digits are shown in full; 123456 has six and is shortened.
    EXPECT_EQ(screen.worldRank->Text(), "100k+");
    PluginManager::GetWorldRankSucesfullEvent("first");
    // An answer that is not a number is treated like a missing rank.
    EXPECT_EQ(screen.worldRank->Text(), "N/A");
}

TEST_F(EndOfALevel, WaitsForAnAdvertToEnd)
{
    PluginManager::EndOfAdEvent(); // of another advert
    game.Step(10);
    // No level has ended, so the event must not open the menu.
    EXPECT_FALSE(IsWindowOpen("EndGameMenu"));

    // Set after the level has loaded and before it ends, which makes the end screen wait for the
    // advert.
    game.world.Outside().preferences->SetInt("AdWasShown", 1);
    PlayAndEnd(GameResult::Finished);
    EXPECT_FALSE(IsWindowOpen("EndGameMenu"));
    // Progress is saved without waiting for the advert, so it is kept even if the player quits
    // during it.
    EXPECT_TRUE(LevelPrefsManager::IsLevelUnlocked("level02", "Normal")) << "whatever follows";
    PluginManager::EndOfAdEvent();
    game.Step(10);
    EXPECT_TRUE(IsWindowOpen("EndGameMenu"));

    // One that never ended, because the player closed the game.
    game.world.Outside().preferences->SetInt("AdWasShown", 1);
    GameManager::Instance()->RestartLevel();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    PlayAndEnd(GameResult::Finished);
    // No EndOfAdEvent is sent this time. The mark was set before the level was loaded again, and
    // such an old mark does not hold the screen back.
    EXPECT_TRUE(IsWindowOpen("EndGameMenu"));
}

TEST_F(EndOfALevel, SellsTheNextChapterWhereOneEnds)
{
    GameSettings::Instance().levelSettings.SetLevelName("level05");
    GameManager::Instance()->LoadLevel(false);
    ASSERT_TRUE(game.PlayUntilOpen("MissionDescription"));
    game.Tap("MissionDescription/Panel/OK");
    PlayAndEnd(GameResult::Finished);
    // Finishing the last level of a chapter does not open the next one; that has to be bought
    // below.
    EXPECT_FALSE(LevelPrefsManager::IsLevelUnlocked("level06", "Normal"));

    const ClaimRewardButton& wayOn = *FindAll<ClaimRewardButton>(true).at(0);
    // Set after the level has ended, so that the reward for finishing it cannot change the sum of
    // 400 and 100.
    IAP::StoreManager::Instance().SetCurrencyCount(400);
    IAP::StoreManager::Instance().SetUnclaimedReward(100); // just what is missing
    game.Tap(FindAll<OpenCurrencyEndScreenMenu>(true).at(0)->Transform());
    ASSERT_TRUE(game.PlayUntilOpen("EndScreenCurrencyEnoughMenu"));
    // The unclaimed 100 went into the balance for the offer, so the button for doubling it is
    // gone.
    EXPECT_EQ(FindObject("EndGameMenu/Panel/Success/Double"), nullptr)
        << "nothing is left to be doubled";
    game.Step(50);
    game.Tap("Offers/EndScreenCurrencyEnoughMenu/Panel/Offer/Buy");
    game.Step(50);
    game.Tap("Offers/EndScreenCurrencyEnoughMenu/Panel/Bought/Open");
    game.Step(50);
    // With nothing left to claim and the chapter bought, the same button now leads onwards.
    EXPECT_EQ(wayOn.claimButtonTxt->Text(), "NEXT");
    game.Tap(wayOn.Transform());

    // Held by reference, so the condition below sees the name change when the next level is
    // loaded.
    const Settings::LevelSettings& loaded = GameSettings::Instance().loadedLevelSettings;
    ASSERT_TRUE(game.PlayUntil([&] { return loaded.LevelName() == "level06"; }));
    EXPECT_EQ(loaded.VehicleType(), VehicleType::RIB);
}

TEST_F(EndOfALevel, PraisesOnlyWhoWasQuick)
{
    const TimeComments comments;
    const float best = GameManager::Instance()->BestTime();
    // Each pair holds a multiple of the best time and the expected group: 0.9 of it earns group 0,
    // 2.1 times as long falls to group 3.
    for (const auto& [share, group] : {std::pair{0.9f, 0}, {1.2f, 1}, {1.9f, 2}, {2.1f, 3}})
    {
        // Checks only that the text belongs to its group, so the test does not depend on which of
        // its texts is chosen.
        EXPECT_THAT(comments.Texts()[static_cast<std::size_t>(group)],
                    testing::Contains(comments.GetText(best * share)))
            << share;
    }
    PlayAndEnd(GameResult::Finished);
    // The short run made by PlayAndEnd counts as quick, so the remark on the screen comes from the
    // first group.
    EXPECT_THAT(comments.Texts()[0],
                testing::Contains(FindObject("EndGameMenu/Panel/Success/Time/Remark")
                                      ->GetComponent<SpriteFont>()
                                      ->Text()));
}

TEST(EndComments, GrowWarmerWithPointsButNotWithoutAStar)
{
    const TestWorld world;
    const TotalComments comments;
    struct Case
    {
        float points;
        int stars;
        std::size_t group;
    };
    // The limit itself belongs to the better group: 6000 points give group 0, while 5999 give
    // group 1 even with three stars. Without a star 6000 points fall to group 5, and 999 points
    // end in group 6 either way.
    for (const auto& [points, stars, group] : {Case{6000, 1, 0}, Case{5999, 3, 1}, Case{2000, 1, 4},
                                               Case{999, 1, 6}, Case{6000, 0, 5}, Case{999, 0, 6}})
    {
        EXPECT_THAT(comments.Texts()[group], testing::Contains(comments.GetText(points, stars)))
            << points << " points, " << stars << " stars";
    }
}
