/*
 * Plays through the campaign menu of the launched game with taps, swipes and keys, and checks
 * which mission, chapter and vehicle are chosen afterwards. Each test starts at the Play window
 * with a fresh player folder. Progress is set up directly through star counts, unlocked levels and
 * coins, mostly before the window that shows it is opened. Since windows, drawn lines and level
 * loads take time, the tests step frames or wait for a window or game state between an action and
 * its check. Chapters count from 0 and hold five missions, so chapter 1 begins with level06.
 */
#include "engine/core/TypeBuilder.h"
#include "engine/render/LineRenderer.h"
#include "engine/sprites/SpriteFont.h"
#include "game/campaign/Mission.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/StoreManager.h"
#include "game/frontend/ChapterOpenButtonCommand.h"
#include "game/frontend/ChapterProgress.h"
#include "game/frontend/ChaptersManager.h"
#include "game/frontend/FreeRoamButton.h"
#include "game/frontend/LevelCommands.h"
#include "game/frontend/MapButton.h"
#include "game/frontend/MapManager.h"
#include "game/frontend/MissionButton.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/level/LevelPrefsManager.h"
#include "game/online/CustomPluginAgent.h"
#include "game/ui/displays/Label.h"
#include "sdk/crosspromo/display/PMCrossPromoObject.h"
#include "tests/journeys/Launch.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// The game's own menu, as a player with little progress finds it.
class CampaignMenu : public testing::Test
{
protected:
    // A failed ASSERT here keeps the test body from running, so the tests can count on an open
    // Play window.
    void SetUp() override
    {
        ASSERT_TRUE(game.PlayUntilOpen("Play"));
        game.Step(50);
    }

    // Opens a window directly, without the buttons that lead to it, and gives it 50 more frames. A
    // failed ASSERT leaves only this helper, not the test that called it.
    void Open(const std::string& window)
    {
        MenuManager::Instance().OpenMenu(window);
        ASSERT_TRUE(game.PlayUntilOpen(window));
        game.Step(50);
    }

    // Looked up at each call, because some tests go into a level and come back to the menu. It
    // dereferences the instance, so a MapManager must exist.
    static MapManager& Map() { return *MapManager::Instance(); }

    // Chapter 0 is the first card; at() throws for a chapter without one.
    static const Transform& ChapterCard(std::size_t chapter)
    {
        return ChaptersManager::Instance()->chapterButtons.at(chapter)->Transform();
    }

    static VehicleType ChosenVehicle()
    {
        return Garage::GarageConfigDataManager::Instance().Config().CurrentVehicleType();
    }

    // Static, so that it can be given to LockedLevel as a plain function; the name it hears
    // therefore has to be static as well.
    static void NoteLocked(const std::string& name) { locked = name; }
    static inline std::string locked;

    // Declared before game, so the folder is there before the launch and is removed only after the
    // game has gone.
    TemporaryFolder folder;
    Launch game{FolderOfAPlayer(folder)};
    IAP::StoreManager& store = IAP::StoreManager::Instance();
};

} // namespace

TEST_F(CampaignMenu, BeginsWithTheFirstMissionAndLocksTheOthers)
{
    EXPECT_EQ(MapManager::SelectedLevel(), "level01");
    EXPECT_EQ(MapManager::LastSelectedMapIndex(), 0);
    EXPECT_EQ(ChosenVehicle(), VehicleType::ClassicAmerican);
    EXPECT_EQ(Map().GetNextLevel("level05")->LevelName, "level06") << "across chapters";
    // The last mission has no next one and the first no previous one; both answer with null.
    EXPECT_EQ(Map().GetNextLevel(Mission::List(RepositoryFolder() + "/content").back()), nullptr);
    EXPECT_EQ(Map().GetPreviousLevel("level01"), nullptr);
    // The mission before level06 is level05, whose index is 4 because counting starts at 0.
    EXPECT_EQ(Map().GetPreviousLevel("level06")->IndexOnMap, 4);

    Open("LevelsWithoutGrid");
    Map().LockedLevel.Add(&CampaignMenu::NoteLocked);
    // Tapping a locked pin reports its name but leaves the selection on level01. The button beside
    // it must still act for the tapped mission: if it acted for level01, a level would start
    // instead of the hint.
    game.Tap(Map().GetMapLevel("level02")->MapButton->Transform());
    EXPECT_EQ(locked, "level02");
    EXPECT_EQ(MapManager::SelectedLevel(), "level01");
    game.Tap("LevelsWithoutGrid/Mission/Locked");
    EXPECT_TRUE(game.PlayUntilOpen("FinishToUnlock")) << "not the mission that was chosen before";
}

TEST_F(CampaignMenu, DrawsTheWayToAMissionThatHasBeenUnlocked)
{
    // Unlocked before the window opens, so that the window finds a new mission to draw the way to.
    LevelPrefsManager::UnlockLevel("level02", "Normal");
    Open("LevelsWithoutGrid");
    const MapButton& first = *Map().GetMapLevel("level01")->MapButton;
    EXPECT_TRUE(first.highlight->IsActive());
    EXPECT_EQ(MapManager::SelectedLevel(), "level01");

    // Highlight and selection move on only when the way has been drawn, so right after opening
    // they are still on level01.
    game.Step(250);
    EXPECT_FALSE(first.highlight->IsActive());
    EXPECT_TRUE(Map().GetMapLevel("level02")->MapButton->highlight->IsActive());
    EXPECT_EQ(MapManager::SelectedLevel(), "level02");
}

TEST_F(CampaignMenu, LeavesTheMissionThatThePlayerChoseMeanwhile)
{
    LevelPrefsManager::UnlockLevel("level02", "Normal");
    LevelPrefsManager::UnlockLevel("level03", "Normal");
    Open("LevelsWithoutGrid");
    // This tap falls into the time when the way is being drawn. When the drawing ends, it must not
    // replace the player's choice.
    game.Tap(Map().GetMapLevel("level01")->MapButton->Transform());
    game.Step(260);
    EXPECT_EQ(MapManager::SelectedLevel(), "level01");
}

TEST_F(CampaignMenu, DrawsTheWayToFreeRoamOnceTheChapterIsDone)
{
    for (const MapLevel* mission : Map().GetMap(0)->MapLevels)
    {
        mission->levelScoreData->StarCount = 1;
    }
    LevelPrefsManager::UnlockLevel("level06", "Normal");
    const MapButton& last = *Map().GetMapLevel("level05")->MapButton;
    // The share of the way drawn so far: the length of the line over the distance from its start
    // to its target, so 50 of 100 units gives 0.5. The line must already have points, which is why
    // it is called only after the window has opened.
    const auto way = [&] {
        const std::vector<Vector3>& line = last.completedLineRenderer->points;
        return Distance(line.front(), line.back()) /
               Distance(last.rendererStartPos->LocalPosition(),
                        last.rendererTarget->LocalPosition());
    };
    Open("LevelsWithoutGrid");
    game.Step(50);
    // Caught in the middle of drawing, so that a pause can be told from a line that has not begun
    // or is finished.
    const float half = way();
    EXPECT_GT(half, 0.2f);
    EXPECT_LT(half, 0.8f);

    const Ref<PMCrossPromoObject> advert = FindAll<PMCrossPromoObject>(true).front();
    advert->Object().SetActive(true);
    game.Step(50);
    EXPECT_NEAR(way(), half, 0.01f) << "nobody sees it behind an advert";
    advert->Object().SetActive(false);
    // With the advert gone the line goes on from where it stopped and reaches its target.
    game.Step(200);
    EXPECT_NEAR(way(), 1.0f, 0.02f);
    EXPECT_NE(MapManager::SelectedLevel(), "level06") << "that is on another page";
}

TEST_F(CampaignMenu, LeadsIntoALevelByReturnAlone)
{
    // The key is held for two frames and released for two, so that the game sees both the press
    // and the release before the next one.
    const auto press = [&](Key key) {
        game.input->Hold(key);
        game.Step(2);
        game.input->Release(key);
        game.Step(2);
    };
    press(Key::Return);
    ASSERT_TRUE(game.PlayUntilOpen("LevelsWithoutGrid"));
    game.Step(50);
    press(Key::Return);
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    EXPECT_EQ(GameSettings::Instance().loadedLevelSettings.LevelName(), "level01");
}

TEST_F(CampaignMenu, TakesANewPlayerStraightIntoALevelOnce)
{
    SceneObject& object = SceneObject::Create("Start");
    Button& button = object.AddComponent<Button>();
    object.AddComponent<SetGameModeAndTryStartGameCommand>();
    // The button is released from code, and the level has to start without any window in between.
    button.Release();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    EXPECT_EQ(GameSettings::Instance().loadedLevelSettings.LevelName(), "level01");

    // A second try while in the level must not launch again; the game still waits for the player
    // 50 frames later.
    PluginAgents::CustomPluginAgent::TryImmediateLaunch();
    game.Step(50);
    EXPECT_TRUE(game.IsAt(GameState::WaitingForPlayer)) << "the second press goes its usual way";
}

TEST_F(CampaignMenu, ShowsHowFarThePlayerHasCome)
{
    Map().GetMapLevel("level01")->levelScoreData->StarCount = 3;
    Map().GetMapLevel("level02")->levelScoreData->StarCount = 2;
    SceneObject& text = SceneObject::Create("Percent");
    SceneObject& bar = SceneObject::Create("Bar");
    auto& progress = SceneObject::Create("Progress").AddComponent<ProgressBarGlobalOrPerVeh>();
    progress.percentTxt = &text.AddComponent<SpriteFont>();
    progress.progressBar = &bar.Transform();
    game.Step();
    // 3 + 2 stars out of 5 missions with 3 each are 5 of 15, shown as 33% without the remainder;
    // the bar is scaled by the exact fraction.
    EXPECT_EQ(progress.percentTxt->Text(), "33%");
    EXPECT_NEAR(bar.Transform().LocalScale().x, 5.0f / 15.0f, 0.001f);

    // No frame is stepped before the check, so the text has to follow the change of vehicle at
    // once.
    Garage::GarageConfigDataManager::Instance().Config().SetCurrentVehicleType(VehicleType::RIB);
    EXPECT_EQ(progress.percentTxt->Text(), "0%");
    Garage::GarageConfigDataManager::Instance().Config().SetCurrentVehicleType(
        VehicleType::MotorBoat_Towing);
    EXPECT_EQ(progress.percentTxt->Text(), "0%") << "it has no chapter";

    auto& reset = SceneObject::Create("Reset").AddComponent<ResetProgressButtonCommand>();
    // With this set, the reset takes back the unlocking of level02 as well as the stars of the
    // chapter.
    reset.resetMissionsLockedState = true;
    LevelPrefsManager::UnlockLevel("level02", "Normal");
    reset.HandlePressed(*Map().GetMapLevel("level01")->MapButton->Mission());
    EXPECT_EQ(Map().GetMapLevel("level01")->levelScoreData->StarCount, 0);
    EXPECT_FALSE(LevelPrefsManager::IsLevelUnlocked("level02", "Normal"));
}

TEST_F(CampaignMenu, TellsWhatAMissionHolds)
{
    const MissionButton& mission = *Map().GetMapLevel("level02")->MapButton->Mission();
    EXPECT_EQ(mission.description->Text(), Mission::Load("level02").steps.front().description);
    // Reward and distance are fixed numbers that belong to the content of level02 and must be
    // changed with it, while the description is read from the content.
    EXPECT_EQ(mission.reward->Text(), "240");
    EXPECT_EQ(mission.distance->Text(), "0.05");
}

TEST_F(CampaignMenu, ArrowsLeadToTheNextChapterAndBack)
{
    Map().GetMapLevel("level01")->levelScoreData->StarCount = 2;
    Open("LevelsWithoutGrid");
    // Exactly the price of the next vehicle, so a count of 0 afterwards shows that it was bought
    // once.
    store.SetCurrencyCount(500);
    game.Tap("LevelsWithoutGrid/Next"); // which buys its vehicle
    game.Step(50);
    EXPECT_EQ(store.CurrencyCount(), 0);
    EXPECT_EQ(MapManager::SelectedLevel(), "level06");
    // Two stars from level01 out of 5 * 3 that the chapter can give.
    EXPECT_EQ(FindObject("LevelsWithoutGrid/Previous/Stars")->GetComponent<SpriteFont>()->Text(),
              "2/15");

    game.Tap("LevelsWithoutGrid/Previous");
    game.Step(50);
    EXPECT_EQ(MapManager::LastSelectedMapIndex(), 0);
    EXPECT_EQ(ChosenVehicle(), VehicleType::ClassicAmerican);
}

TEST_F(CampaignMenu, QuickTapsThroughTheChaptersBuyNothing)
{
    store.SetCurrencyCount(10000);
    // The second chapter is bought beforehand, so the first quick tap only turns the page. The
    // coins are counted after this, and any later loss must come from a tap.
    ASSERT_TRUE(store.TryCurrencyPurchase(IAP::IAPItemID::iap_unlock_car_500));
    Open("LevelsWithoutGrid");
    const int coins = store.CurrencyCount();
    // The taps are 15 frames apart. The first leads to chapter 1, and the other two must neither
    // buy chapter 2 nor go there.
    for (int tap = 0; tap < 3; ++tap)
    {
        game.Tap("LevelsWithoutGrid/Next");
        game.Step(15);
    }
    EXPECT_EQ(MapManager::LastSelectedMapIndex(), 1);
    EXPECT_EQ(store.CurrencyCount(), coins);

    game.Step(60);
    game.Tap("LevelsWithoutGrid/Next");
    EXPECT_LT(store.CurrencyCount(), coins) << "after a look it buys";
}

TEST_F(CampaignMenu, HasAPageAndACardForEachChapterWithMissions)
{
    const std::vector<std::string> missions = Mission::List(RepositoryFolder() + "/content");
    const std::size_t onMap = IAP::IAPStoreData::LevelsOnMap(missions.size());
    // With 40 missions on the map and 5 to a chapter this gives 8 chapters, the last ending with
    // missions[39]. The check of that last pin holds only if the missions on the map fill whole
    // chapters.
    const auto chapters = static_cast<int>(onMap) / IAP::IAPStoreData::levelsPerChapter;
    // Stops the test here if there are too few, before chapters - 1 is used as an index.
    ASSERT_GE(chapters, 8);
    EXPECT_EQ(Map().GetMap(chapters - 1)->MapLevels.back()->MapButton->Name(), missions[onMap - 1]);
    for (int chapter = 0; chapter < chapters; ++chapter)
    {
        EXPECT_NE(Map().GetMap(chapter)->FreeRoam.FreeRoamButton, nullptr) << chapter;
    }
    const auto& buttons = ChaptersManager::Instance()->chapterButtons;
    EXPECT_EQ(buttons.size(), static_cast<std::size_t>(chapters));
}

TEST_F(CampaignMenu, SellsTheNextChapterOnceThereAreCoins)
{
    Open("Chapters");
    const Transform& chapter = ChapterCard(1);
    // CanUnlock concerns the order of the chapters and not the coins: it is true here although the
    // tap below finds too few.
    EXPECT_TRUE(chapter.GetComponent<ChapterOpenButtonCommand>()->CanUnlock());
    EXPECT_EQ(chapter.FindChild("ForSale/Price")->GetComponent<Label>()->Text(), "500");
    game.Tap(chapter);
    ASSERT_TRUE(game.PlayUntilOpen("CommonCurrencyNotEnoughMenu"));

    // The coins arrive while the offer is open, and it has to change without another tap. Of the
    // 600, the price of 500 leaves 100.
    store.SetCurrencyCount(600);
    ASSERT_TRUE(game.PlayUntilOpen("CommonCurrencyEnoughMenu")) << "the offer changes by itself";
    game.Step(50);
    game.Tap("Offers/CommonCurrencyEnoughMenu/Panel/Offer/Buy");
    game.Step(50);
    EXPECT_EQ(store.CurrencyCount(), 100);
    EXPECT_TRUE(Map().GetMap(1)->IsUnlocked());
    EXPECT_EQ(ChosenVehicle(), VehicleType::RIB);
    EXPECT_TRUE(LevelPrefsManager::IsLevelUnlocked("level06", "Normal"));

    game.Tap("Offers/CommonCurrencyEnoughMenu/Panel/Bought/Open");
    ASSERT_TRUE(game.PlayUntilOpen("LevelsWithoutGrid"));
    game.Step(50);
    EXPECT_EQ(MapManager::LastSelectedMapIndex(), 1);
    EXPECT_EQ(MapManager::SelectedLevel(), "level06");
    const MapButton& pin = *Map().GetMapLevel("level06")->MapButton;
    // Unlike a mission unlocked by play, the first one of a bought chapter is highlighted and free
    // of its lock after 50 frames.
    EXPECT_TRUE(pin.highlight->IsActive());
    EXPECT_FALSE(pin.Mission()->levelLockedObject->IsActive()) << "no way is drawn to it";
}

TEST_F(CampaignMenu, TheGarageSellsTheNextVehicleAfterAMissionToo)
{
    store.SetCurrencyCount(500);
    ASSERT_TRUE(store.TryCurrencyPurchase(IAP::IAPItemID::iap_unlock_car_500));
    Open("LevelsWithoutGrid");
    // Goes into a level and leaves it through the pause menu, so that the garage is opened in a
    // menu that was loaded a second time.
    game.Tap("LevelsWithoutGrid/Mission/Start");
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    Open("PauseMenu");
    game.Tap("PauseMenu/Panel/Menu");
    ASSERT_TRUE(game.PlayUntilOpen("LevelsWithoutGrid"));

    Garage::GarageConfigDataManager::Instance().Config().SetCurrentVehicleType(VehicleType::RIB);
    Open("Garage");
    // The three vehicles in turn are owned, next for sale, and not yet for sale because the one
    // before it has not been bought.
    EXPECT_NE(FindObject("Garage/Choice/Drive"), nullptr);
    game.Tap("Garage/Next");
    EXPECT_NE(FindObject("Garage/Choice/Buy"), nullptr);
    game.Tap("Garage/Next");
    EXPECT_NE(FindObject("Garage/Choice/Locked"), nullptr) << "one after the other";

    game.Tap("Garage/Back");
    ASSERT_TRUE(game.PlayUntilOpen("LevelsWithoutGrid"));
    // Browsing ended two vehicles further on, but the chapter stays that of the RIB.
    EXPECT_EQ(MapManager::LastSelectedMapIndex(), 1) << "it was only looked at";
    EXPECT_NE(FindObject("LevelsWithoutGrid/Mission"), nullptr);
}

TEST_F(CampaignMenu, TheChapterScreenLeavesTheChosenChapterAlone)
{
    store.SetCurrencyCount(500);
    ASSERT_TRUE(store.TryCurrencyPurchase(IAP::IAPItemID::iap_unlock_car_500));

    Open("Chapters");
    // The chapter is already paid for, so its card leads straight to the missions without an
    // offer.
    game.Tap(ChapterCard(1));
    ASSERT_TRUE(game.PlayUntilOpen("LevelsWithoutGrid"));
    game.Step(50);
    EXPECT_EQ(MapManager::LastSelectedMapIndex(), 1);

    Open("Chapters"); // and nothing is picked there
    Open("Play");
    EXPECT_EQ(MapManager::LastSelectedMapIndex(), 1);
    EXPECT_EQ(ChosenVehicle(), VehicleType::RIB);
}

TEST_F(CampaignMenu, ASwipeLeadsToTheNextChapterWhoseVehicleIsForSale)
{
    Open("LevelsWithoutGrid");
    game.input->TouchDown({1000, 400});
    // The finger moves 100 units a frame from 1000 down to 300 and is lifted at 200, so the game
    // sees a swipe to the left rather than a jump.
    for (float x = 1000; x > 200; x -= 100)
    {
        game.input->TouchMove({x, 400});
        game.Step();
    }
    game.input->TouchUp({200, 400});
    game.Step(50);
    EXPECT_EQ(MapManager::LastSelectedMapIndex(), 1);
    EXPECT_EQ(FindObject("LevelsWithoutGrid/Next"), nullptr) << "no chapter is bought out of order";

    EXPECT_EQ(FindObject("LevelsWithoutGrid/Buy/Text")->GetComponent<Label>()->Text(), "500");
    game.Tap("LevelsWithoutGrid/Buy");
    EXPECT_TRUE(game.PlayUntilOpen("CommonCurrencyNotEnoughMenu"));

    // Chapter 2 cannot be bought before chapter 1, so Later takes the place of Buy. FindObject
    // gives null for the Buy button that was tapped just before, so null here means that it is not
    // shown.
    Map().SetSelectedChapterIndex(2);
    EXPECT_EQ(FindObject("LevelsWithoutGrid/Buy"), nullptr);
    EXPECT_NE(FindObject("LevelsWithoutGrid/Later"), nullptr);

    game.Tap("Offers/CommonCurrencyNotEnoughMenu/Panel/OK");
    game.Step(50);
    // The offer has been closed, so Return reaches the page below and presses Later, which opens
    // the chapters.
    game.input->Hold(Key::Return);
    game.Step();
    game.input->Release(Key::Return);
    EXPECT_TRUE(game.PlayUntilOpen("Chapters")) << "keys begin at whatever the large button is";
}

TEST_F(CampaignMenu, ComesBackToWhatWasDrivenOrBoughtLast)
{
    // Wins the current level without driving: it starts the game once it waits for the player,
    // then calls the closing animation directly. The 300 frames give the end screen time before
    // its buttons are tapped. A failed ASSERT leaves only this lambda.
    const auto win = [&] {
        ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
        GameManager::Instance()->StartGame();
        game.Step(50);
        GameManager::Instance()->PlayEndGameAnimation();
        ASSERT_TRUE(game.PlayUntil(GameState::EndGameScreen));
        game.Step(300);
    };
    const auto goHome = [&](const std::string& button) {
        game.Tap(button);
        ASSERT_TRUE(game.PlayUntilOpen("LevelsWithoutGrid"));
    };
    const std::string atTheEnd = "EndGameMenu/Panel/Success/";
    Open("LevelsWithoutGrid");
    game.Tap("LevelsWithoutGrid/Mission/Start");
    win();
    goHome(atTheEnd + "Menu");
    EXPECT_EQ(MapManager::SelectedLevel(), "level02") << "it has been opened";

    game.Step(300);
    // level01 is picked after the way to level02 is finished. Winning it again opens nothing new,
    // so the choice has to stay.
    game.Tap(Map().GetMapLevel("level01")->MapButton->Transform());
    game.Tap("LevelsWithoutGrid/Mission/Start");
    win();
    goHome(atTheEnd + "Menu");
    game.Step(300);
    EXPECT_EQ(MapManager::SelectedLevel(), "level01") << "it was picked to be repeated";

    // levelSettings says what is to be loaded next, so the name must be set before LoadLevel.
    // Starting level05 this way skips the missions in between.
    GameSettings::Instance().levelSettings.SetLevelName("level05");
    LevelLoader::LoadLevel("game");
    ASSERT_TRUE(game.PlayUntilOpen("MissionDescription"));
    // The description is closed before win() waits for the game to be ready for the player.
    game.Tap("MissionDescription/Panel/OK");
    win();
    store.SetCurrencyCount(500);
    // The vehicle is bought on the end screen, outside the map, and the menu still has to come
    // back to its chapter and first mission.
    game.Tap(atTheEnd + "NewVehicle");
    ASSERT_TRUE(game.PlayUntilOpen("EndScreenCurrencyEnoughMenu"));
    game.Step(50);
    game.Tap("Offers/EndScreenCurrencyEnoughMenu/Panel/Offer/Buy");
    game.Step(50);
    game.Tap("Offers/EndScreenCurrencyEnoughMenu/Panel/Bought/Open");
    game.Step(50);
    goHome(atTheEnd + "Menu");
    EXPECT_EQ(MapManager::LastSelectedMapIndex(), 1);
    EXPECT_EQ(MapManager::SelectedLevel(), "level06");

    // Both mode and name have to be set, since the settings still hold those of the mission
    // before.
    GameSettings::Instance().levelSettings.SetGameMode(GameMode::Sandbox);
    GameSettings::Instance().levelSettings.SetLevelName("FreeRoam_Water");
    LevelLoader::LoadLevel("game");
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    Open("PauseMenu");
    goHome("PauseMenu/Panel/Menu");
    EXPECT_EQ(MapManager::LastSelectedMapIndex(), 1) << "free roam belongs to no chapter";
    EXPECT_EQ(ChosenVehicle(), VehicleType::RIB);
}

TEST_F(CampaignMenu, OpensFreeRoamOnceAllMissionsOfTheChapterAreDone)
{
    Open("LevelsWithoutGrid");
    const MapGroup& chapter = *Map().GetMap(0);
    const Transform& pin = chapter.FreeRoam.FreeRoamButton->Transform();
    // No mission has a star yet, so the tap must leave level01 selected.
    game.Tap(pin);
    EXPECT_EQ(MapManager::SelectedLevel(), "level01");

    for (MapLevel* mission : chapter.MapLevels)
    {
        mission->levelScoreData->StarCount = 1;
    }
    // The pin does its check again only when told to, so without this call it could still act on
    // the old star counts.
    chapter.FreeRoam.FreeRoamButton->AddButtonToMapOnInitialized(); // as the next visit would
    game.Tap(pin);
    EXPECT_EQ(MapManager::SelectedLevel(), "FreeRoam");
    game.Tap("LevelsWithoutGrid/Mission/Start");
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    // The start button is the same as for missions; the chosen pin has to bring the change to
    // Sandbox mode.
    EXPECT_EQ(GameSettings::Instance().loadedLevelSettings.GameMode(), GameMode::Sandbox);
}
