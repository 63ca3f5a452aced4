/*
 * Plays the program from its start menu with simulated keys, taps and pauses, and checks which
 * windows are open, whether level time stands, which camera shows the level and how the car moves.
 * Each test gets its own folder and launch from the fixture, goes into a level through Load or
 * Begin unless it stays in the menus, acts, and lets frames pass before it looks at the outcome.
 * What the tests share with the program are its singletons, and the level's own can be used only
 * once a level has been loaded. Waits name a state or a window; fixed step counts let things
 * settle or prove that nothing happens.
 */
#include "device/NativeDialogs.h"
#include "engine/core/Time.h"
#include "engine/files/Files.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Preferences.h"
#include "engine/scene/TimeHold.h"
#include "engine/sprites/SpriteFont.h"
#include "game/cameras/ActionCamera.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "game/economy/StoreManager.h"
#include "game/frontend/CurrencyMenus.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/mission/AnimationManager.h"
#include "game/mission/StoryManager.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/navigation/MenuNavigation.h"
#include "tests/journeys/Launch.h"

#include <gtest/gtest.h>

#include <cerrno>

using namespace engine;
using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// A player who opens one window above the other, leaves the program in the middle of something and
/// presses keys where nobody expects them.
class Windows : public testing::Test
{
protected:
    // Returns as soon as the level's manager exists, which is before the level waits for the
    // player. Tests use it directly when they need what opens in between, such as a talk or the
    // mission description. The settings come before LoadLevel, because "game" is the same for
    // every level and the name in the settings tells them apart. A failed ASSERT leaves this
    // helper, not the test that called it.
    void Load(const std::string& level, VehicleType vehicle = VehicleType::ClassicAmerican)
    {
        ASSERT_TRUE(game.PlayUntilOpen("Play"));
        GameSettings::Instance().levelSettings.SetLevelName(level);
        GameSettings::Instance().levelSettings.SetVehicleType(vehicle);
        LevelLoader::LoadLevel("game");
        ASSERT_TRUE(game.PlayUntil([] { return GameManager::Instance() != nullptr; }));
    }

    // Goes further than Load: the level is ready and has had 30 more steps, but StartGame has not
    // been called here.
    void Begin(const std::string& level, VehicleType vehicle = VehicleType::ClassicAmerican)
    {
        Load(level, vehicle);
        ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
        game.Step(30);
    }

    // Takes 33 steps in all: three with the key down, so that it is seen as held, and 30 after the
    // release for windows to open or close. Tests that count steps have to add these.
    void Press(Key key)
    {
        game.input->Hold(key);
        game.Step(3);
        game.input->Release(key);
        game.Step(30);
    }

    // Frames pass on both sides of the return, so the program meets the pause and the coming back
    // as separate events.
    void LeaveProgram()
    {
        game.world.SetPaused(true);
        game.Step(10);
        game.world.SetPaused(false);
        game.Step(10);
    }

    /// Whether the level's time stands, also for the next moments.
    bool Stands()
    {
        // An exact comparison is right here, since a clock that stands gives back the same number
        // and the slightest advance must count as running. The check itself moves the program on
        // by 20 steps.
        const double before = Time::Now();
        game.Step(20);
        return Time::Now() == before;
    }

    // Valid only after Load has seen the manager; before that there is nothing to dereference.
    GameManager& Level() { return *GameManager::Instance(); }

    // Has to stay above the launch: members are built in the order of declaration and destroyed in
    // reverse, so the folder is there before the program starts and outlives it.
    const TemporaryFolder device;
    Launch game{FolderOfAPlayer(device)};
};

/// A phone on which all dialogs stay open.
class OpenDialogs final : public device::NativeDialogs
{
public:
    // Keeps the titles in order and with repeats, so a test can tell one message from two. No
    // answer is given to the caller.
    void Show(device::NativeDialog dialog) override { titles.push_back(dialog.title); }

    std::vector<std::string> titles;
};

/// Whether the screen says what is to be done.
bool IsDescribed()
{
    return FindObject("Display/Gauges/Goal/Panel") != nullptr;
}

/// How many cameras show the whole level.
int Views()
{
    // Adds up flags, each counting 0 or 1, so 1 means that exactly one of these four cameras is
    // on. Both objects named below must be in the scene, as they are dereferenced unchecked.
    const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    int views = cameras.CarCamera()->camera->Enabled() + cameras.CabCamera()->Enabled();
    for (const char* name : {"ActionCamera", "FloodCamera"})
    {
        views += FindObject(name)->GetComponent<Camera>()->Enabled();
    }
    return views;
}

} // namespace

TEST_F(Windows, TheMissionIsReadBehindAPauseAndAfterIt)
{
    Load("trials/dialogue");
    ASSERT_TRUE(game.PlayUntilOpen("MissionDescription"));
    // The description holds the time at this point, so coming back has no reason to add a pause
    // window. Escape still opens one above it, and closing that must not release the description's
    // hold.
    LeaveProgram();
    EXPECT_FALSE(IsWindowOpen("PauseMenu")) << "the level stands already";
    Press(Key::Escape);
    ASSERT_TRUE(IsWindowOpen("PauseMenu"));
    game.Tap("PauseMenu/Panel/Resume");
    game.Step(30);
    EXPECT_FALSE(IsWindowOpen("PauseMenu"));
    EXPECT_TRUE(IsWindowOpen("MissionDescription"));
    EXPECT_TRUE(Stands()) << "there is still something to read";

    Press(Key::Escape);
    game.Tap("PauseMenu/Panel/Restart");
    // Waiting for the loading state first keeps the next wait from ending on the old run, which
    // may still be waiting for the player.
    ASSERT_TRUE(game.PlayUntil(GameState::LoadingLevel));
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    game.Step(30);
    EXPECT_FALSE(IsWindowOpen("Loading"));
    EXPECT_FALSE(IsWindowOpen("MissionDescription"));
    EXPECT_FALSE(Stands()) << engine::TimeHold::Holders();
}

TEST_F(Windows, WhoLeavesWhileALevelLoadsFindsItWaiting)
{
    Load("trials/binoculars", VehicleType::Binoculars);
    game.Step(5);
    LeaveProgram();
    game.Step(100);
    ASSERT_TRUE(IsWindowOpen("PauseMenu"));
    EXPECT_TRUE(Stands());
    // A hundred steps have passed since the return, so a run that had gone on behind the pause
    // window would show a larger time.
    EXPECT_LT(Level().ElapsedTime(), 0.1f);
    game.Tap("PauseMenu/Panel/Resume");
    game.Step(200);
    EXPECT_FALSE(Stands()) << engine::TimeHold::Holders();
}

TEST_F(Windows, ATalkWaitsForThePlayerAndCanBeLeft)
{
    Load("trials/dialogue");
    ASSERT_TRUE(game.PlayUntilOpen("StoryMenu"));
    LeaveProgram();
    ASSERT_TRUE(IsWindowOpen("PauseMenu"));
    // Long enough to show that the talk does not close by itself behind the pause.
    game.Step(1000);
    EXPECT_TRUE(IsWindowOpen("StoryMenu"));
    // The first Escape closes the pause window that came with the return, the second opens it
    // anew.
    Press(Key::Escape);
    EXPECT_FALSE(IsWindowOpen("PauseMenu")) << "the level still loads behind the talk";
    Press(Key::Escape);
    ASSERT_TRUE(IsWindowOpen("PauseMenu"));
    game.Tap("PauseMenu/Panel/Restart");
    // Gives the old talk time to go, so that the wait below finds the new one.
    game.Step(50);
    ASSERT_TRUE(game.PlayUntilOpen("StoryMenu")) << "it begins again";
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    EXPECT_FALSE(IsWindowOpen("Loading"));
}

TEST_F(Windows, WhoHoldsAKeyDrivesOnceTheLastOneHasClosed)
{
    // Speed along the car's nose: reversing at 4 gives -4, and sliding sideways gives 0. The
    // vehicle is fetched on each call, so the lambda also holds after the restart.
    const auto speedAhead = [this] {
        const Vehicle& car = *Level().Vehicle();
        return Dot(car.Rigidbody()->Velocity(), car.Transform().Forward());
    };
    Load("level05");
    ASSERT_TRUE(game.PlayUntilOpen("StoryMenu"));
    // The key goes down before the description opens and stays down. It must neither close the
    // window nor start the run, yet drive the car once OK is tapped, without a new press.
    game.input->Hold(Key::Up);
    ASSERT_TRUE(game.PlayUntilOpen("MissionDescription"));
    game.Step(100);
    EXPECT_TRUE(IsWindowOpen("MissionDescription"));
    EXPECT_TRUE(game.IsAt(GameState::WaitingForPlayer));
    game.Tap("MissionDescription/Panel/OK");
    game.Step(50);
    EXPECT_GT(speedAhead(), 3);

    Level().RestartLevel();
    game.Step(5);
    game.input->Release(Key::Up);
    game.input->Hold(Key::Down);
    ASSERT_TRUE(game.PlayUntil(GameState::Playing));
    game.Step(100);
    EXPECT_TRUE(IsDescribed()) << "nobody can have read it yet";
    EXPECT_LT(speedAhead(), -3);

    game.input->Release(Key::Down);
    game.input->Hold(Key::Up);
    // From reverse to forward the held key first brakes, then rests, then drives: near 0 ten steps
    // after the car has slowed to 0.1, above 3 after 150 more.
    ASSERT_TRUE(game.PlayUntil([&] { return speedAhead() > -0.1f; }));
    game.Step(10);
    EXPECT_NEAR(speedAhead(), 0, 0.1f) << "who has braked stands for a moment";
    game.Step(150);
    EXPECT_GT(speedAhead(), 3);
    EXPECT_FALSE(IsDescribed());

    game.input->Release(Key::Up);
    game.input->Hold(Key::Down);
    // The other direction differs: a key held from forward driving brakes to a stand and stays
    // there, even for 300 steps. Only a new press reverses.
    game.Step(300);
    EXPECT_NEAR(speedAhead(), 0, 0.1f)
        << "who may be in a bay stands until the key is pressed again";
    game.input->Release(Key::Down);
    // This step lets the release be seen; without it the key would go up and down between two
    // frames and look held throughout.
    game.Step();
    game.input->Hold(Key::Down);
    game.Step(100);
    EXPECT_LT(speedAhead(), -3);
}

TEST_F(Windows, WhoBacksIntoAStopStandsThereWithTheKeyHeld)
{
    Begin("level13", VehicleType::Quarnel);
    Level().StartGame();
    WaypointManager& route = *WaypointManager::Instance();
    // Counts the stops before the bay as visited without driving there. The loop relies on each
    // visit making the next waypoint active.
    while (!route.ActiveWaypoint()->MustStop())
    {
        route.CountVisit(*route.ActiveWaypoint(), true);
    }
    const Transform& bay = route.ActiveWaypoint()->Transform();
    Transform& car = Level().Vehicle()->Transform();
    // The car's place along the bay's own forward axis: 0 is level with the bay's origin, positive
    // is ahead of it.
    const auto ahead = [&] { return bay.ToLocalPoint(car.Position()).z; };
    // Sets the car down at rest, facing as the bay does, and backs it 1.5 before changing to the
    // forward key. From 3 that means below 1.5, from -2 below -3.5.
    const auto backFrom = [&](float start) {
        game.input->Release(Key::Up);
        car.SetPose(bay.ToWorldPoint({0, 0.5f, start}), bay.Rotation());
        Level().Vehicle()->Rigidbody()->SetVelocity({});
        game.Step(50);
        game.input->Hold(Key::Down);
        ASSERT_TRUE(game.PlayUntil([&] { return ahead() < start - 1.5f; }));
        game.input->Release(Key::Down);
        game.input->Hold(Key::Up);
    };
    // Starting behind the bay's origin, backing leads away from it, so the car must drive on
    // through and get past 4. Starting at 3 it backs towards the origin, and there the stop has to
    // count with the forward key held.
    backFrom(-2);
    EXPECT_TRUE(game.PlayUntil([&] { return ahead() > 4; }, 5)) << "it only made room for itself";
    backFrom(3);
    EXPECT_TRUE(game.PlayUntil([&] { return route.VisitedAll(); }, 5));
}

TEST_F(Windows, WhatIsToBeDoneGoesWithALevelThatEndsAtOnce)
{
    Begin("level03");
    EXPECT_TRUE(IsDescribed());
    Level().StartGame();
    // The description outlasts the start, so its absence two steps after the failure comes from
    // the ending and not from the player setting off.
    game.Step(10);
    EXPECT_TRUE(IsDescribed());
    Level().PlayEndGameAnimation(GameResult::Failed);
    game.Step(2);
    EXPECT_FALSE(IsDescribed());
}

TEST_F(Windows, AHintWaitsUntilTheDescriptionHasBeenRead)
{
    Load("level03");
    game.input->Hold(Key::Up);
    ASSERT_TRUE(game.PlayUntil(GameState::Playing));
    const SpriteFont& hint = *FindObject("Hints/Box/Text")->GetComponent<SpriteFont>();
    game.Step(100);
    Press(Key::Escape);
    ASSERT_TRUE(IsWindowOpen("PauseMenu"));
    // Longer than the 200 steps that suffice below once the window is closed. The description is
    // still there afterwards, so time behind the pause does not count as reading time.
    game.Step(300);
    game.Tap("PauseMenu/Panel/Resume");
    game.Step(30);
    EXPECT_TRUE(IsDescribed()) << "nobody reads behind a window";
    EXPECT_EQ(hint.Text(), "");
    game.Step(200);
    EXPECT_FALSE(IsDescribed());
    EXPECT_NE(hint.Text(), "");
}

TEST_F(Windows, APauseAfterLeavingTheAreaTakesNoRewindAway)
{
    Begin("trials/areas");
    Level().StartGame();
    game.Step(50);
    Level().StartCrashHandlingProcess(CrashHandling::CrashContext::EndAreaCrash, 1.0f);
    // The pause falls between the crash and the opening of the rewind window, which must still
    // come after the second Escape.
    game.Step(5);
    Press(Key::Escape);
    ASSERT_TRUE(IsWindowOpen("PauseMenu"));
    EXPECT_TRUE(Stands());
    Press(Key::Escape);
    EXPECT_TRUE(game.PlayUntilOpen("TimeRewind"));
}

TEST_F(Windows, APauseRightAfterARestartHolds)
{
    Begin("trials/fire");
    Level().RestartLevel();
    game.Step(4);
    // Opened directly while the restart is under way. The end of loading must lift its own hold on
    // time and leave that of the pause.
    MenuManager::Instance().OpenMenu("PauseMenu");
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    EXPECT_TRUE(Stands());
    EXPECT_TRUE(IsWindowOpen("PauseMenu"));
    EXPECT_FALSE(IsWindowOpen("Loading"));
}

TEST_F(Windows, AComicStopsTheDriverAndGoesWithItsLevel)
{
    Begin("trials/comic");
    game.Step(60); // the comic comes after the level
    AnimationManager& comics = *AnimationManager::Instance();
    ASSERT_TRUE(comics.IsAnimationRegistered());
    Level().StartGame();
    comics.PlayAnimation();
    game.Step(30);
    ASSERT_TRUE(IsWindowOpen("Comic"));
    game.input->Hold(Key::Up);
    // A held driving key must not set the time going behind the comic.
    EXPECT_TRUE(Stands());
    game.input->Release(Key::Up);
    Press(Key::Escape);
    game.Tap("PauseMenu/Panel/Resume");
    game.Step(30);
    EXPECT_FALSE(IsWindowOpen("PauseMenu")) << "it lies above the comic";
    EXPECT_TRUE(IsWindowOpen("Comic"));
    EXPECT_TRUE(Stands());

    Level().RestartLevel();
    // Checked without a step in between: the registration has to be gone when RestartLevel
    // returns, not some frames later.
    EXPECT_FALSE(comics.IsAnimationRegistered());
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    EXPECT_FALSE(IsWindowOpen("Comic"));
    EXPECT_FALSE(Level().CurrentLevelIsSubStep()) << "it starts again";
    EXPECT_FALSE(Stands()) << engine::TimeHold::Holders();
}

TEST_F(Windows, ARunThatHasItsResultHasNoNextStep)
{
    Begin("trials/comic");
    Level().StartGame();
    EXPECT_TRUE(Level().HasNextStep());
    Level().PlayEndGameAnimation(GameResult::Failed);
    // Asks for the next step after the run has failed. The request must change nothing: the end
    // screen still comes and the result stays Failed.
    Level().LoadLevel(true);
    EXPECT_TRUE(game.PlayUntil(GameState::EndGameScreen));
    EXPECT_EQ(Level().GameResult(), GameResult::Failed);
}

TEST_F(Windows, TheNextLevelInTheSamePlaceHasItsTalkAtTheEndToo)
{
    Begin("trials/dialogue");
    // Wins the level and tells whether a talk opened within the limit of 8. False is a proper
    // answer here, not a failure of the test.
    const auto win = [&] {
        Level().StartGame();
        Level().PlayEndGameAnimation();
        return game.PlayUntil([] { return IsWindowOpen("StoryMenu"); }, 8);
    };
    game.Tap("MissionDescription/Panel/OK");
    EXPECT_TRUE(win());
    ASSERT_TRUE(game.PlayUntil(GameState::EndGameScreen));
    Level().RestartLevel();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    EXPECT_FALSE(win()) << "it has been heard";

    // Goes to another level and back. The first round expects no talk, the second expects it
    // again, although a mere restart above did not bring it back.
    for (const char* next : {"trials/fire", "trials/dialogue"})
    {
        // Each round waits for the end screen of the win before it; the first one belongs to the
        // win after the restart.
        ASSERT_TRUE(game.PlayUntil(GameState::EndGameScreen));
        GameSettings::Instance().levelSettings.SetLevelName(next);
        Level().LoadLevel(false);
        ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
        // The name is made a std::string because comparing two C strings would compare their
        // addresses.
        EXPECT_EQ(win(), std::string(next) == "trials/dialogue");
    }
}

TEST_F(Windows, OneCameraShowsTheLevel)
{
    Begin("trials/fire");
    ActionCameraController& action = *ActionCameraController::Instance();
    Level().StartGame();
    action.ActivateActionCam();
    EXPECT_EQ(Views(), 1);
    // The choice is made while the action camera is running. It must not cut in, but be remembered
    // and take effect when that camera is done, as the last check shows.
    game.Tap("Cameras/Inside");
    EXPECT_EQ(Views(), 1);
    EXPECT_TRUE(action.GetComponent<Camera>()->Enabled());
    game.Step(400);
    EXPECT_EQ(Views(), 1);
    EXPECT_FALSE(action.GetComponent<Camera>()->Enabled());
    EXPECT_EQ(Time::Scale(), 1.0f);
    EXPECT_TRUE(CameraSettingsManager::Instance().CabCamera()->Enabled())
        << "what was chosen meanwhile";
}

TEST_F(Windows, OneCanLookFromInsideWhenALevelGoesOnInAnotherPlace)
{
    Begin("trials/fire");
    GameSettings::Instance().levelSettings.SetLevelName("trials/flight");
    // Goes straight from one level to the next without the start menu, so the view from inside has
    // to work with whatever the change of place has left.
    Level().LoadLevel(false);
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    game.Tap("Cameras/Inside");
    EXPECT_EQ(Views(), 1);
}

TEST_F(Windows, WhoGivesUpARewindWithATowCanTryAgain)
{
    Load("level25", VehicleType::MotorBoat_Towing);
    ASSERT_TRUE(game.PlayUntilOpen("StoryMenu"));
    VorurazIvoz::Story::StoryManager::Instance()->SkipDialog();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    game.Step(30);
    Level().StartGame();
    game.input->Hold(Key::Up);
    // Driving for a while puts enough time on the clock for the rewind to go back two seconds.
    game.Step(250);
    game.input->Release(Key::Up);
    Level().CallCrashHandling(CrashHandling::CrashContext::RegularCrash);
    ASSERT_TRUE(game.PlayUntilOpen("TimeRewind"));
    // Giving up happens from a moment in the past, not from the crash: with 5 seconds elapsed the
    // recorder stands at 3 when Escape is pressed.
    GameStateRecorder::Instance()->SetTime(Level().ElapsedTime() - 2.0f);
    Press(Key::Escape);
    ASSERT_TRUE(game.PlayUntil(GameState::EndGameScreen));
    game.Step(50);
    game.Tap("EndGameMenu/Panel/Failure/Retry");
    // Shows that the tap really began a new load before the wait for its end.
    EXPECT_TRUE(game.PlayUntil([&] { return Level().IsLoadingLevel(); }));
    EXPECT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    EXPECT_FALSE(IsWindowOpen("Loading"));
}

TEST_F(Windows, TheFloodIsShownByOneCameraWhateverIsPressed)
{
    Load("level59", VehicleType::Quad_Stretchers_Loaded);
    ASSERT_TRUE(game.PlayUntilOpen("FloodView"));
    game.Step(30);
    EXPECT_EQ(Views(), 1);
    Press(KeyOf('c'));
    Press(KeyOf('c'));
    EXPECT_EQ(Views(), 1);
    // The display still exists while the flood is shown; it has been moved up out of the way, so
    // its height is what tells.
    EXPECT_GT(FindObject("Display")->Transform().Position().y, 50.0f) << "the controls are away";
    game.Tap("FloodView/Exit");
    game.Step(30);
    EXPECT_EQ(Views(), 1);
    EXPECT_FALSE(FindObject("FloodCamera")->GetComponent<Camera>()->Enabled());
}

TEST_F(Windows, WhatComesUnaskedLiesAboveTheShop)
{
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    // Being open is not enough: a button may exist and still lie under another window. The steps
    // let the window settle before the navigation is asked.
    const auto isInReach = [&](const std::string& path) {
        game.Step(60);
        return MenuNavigation::CanBePressed(*FindObject(path)->GetComponent<Button>());
    };
    MenuManager::Instance().OpenMenu("Shop");
    // Comes before the offer opens, as the window expected below is the one for a player with
    // enough coins.
    IAP::StoreManager::Instance().SetCurrencyCount(10'000);
    CurrencyMenus::OpenCommon(VehicleType::RIB);
    ASSERT_TRUE(isInReach("Offers/CommonCurrencyEnoughMenu/Panel/Offer/Later"));
    game.Tap("Offers/CommonCurrencyEnoughMenu/Panel/Offer/Buy");
    EXPECT_TRUE(isInReach("Offers/CommonCurrencyEnoughMenu/Panel/Bought/Open"));
}

TEST_F(Windows, TheLevelStandsBehindTheTownMap)
{
    Begin("trials/guidance");
    Level().StartGame();
    game.input->Hold(Key::Up);
    game.Step(100);
    game.input->Release(Key::Up);
    Press(KeyOf('m'));
    EXPECT_NE(FindObject("Guidance/FullMap"), nullptr);
    EXPECT_TRUE(Stands());
    // Unlike the driving level in other tests, a level already standing behind the map gets no
    // change from the return; the map stays open.
    LeaveProgram();
    EXPECT_NE(FindObject("Guidance/FullMap"), nullptr) << "where the player has left it";

    MenuManager::Instance().OpenMenu("PauseMenu");
    game.Step(30);
    EXPECT_EQ(FindObject("Guidance/FullMap"), nullptr);
    game.Tap("PauseMenu/Panel/Restart");
    game.Step();
    // Tapped one step after the restart was asked for. A map opened now could leave its hold on
    // time or its block on touches to the new run, which the checks below rule out.
    game.Tap("Guidance/Buttons/Row/Destination"); // which is about to be switched off
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    game.Step(30);
    EXPECT_FALSE(Stands()) << engine::TimeHold::Holders();
    EXPECT_FALSE(DragObserver::BlockTouches());
    Press(Key::Escape);
    EXPECT_TRUE(IsWindowOpen("PauseMenu"));
}

TEST_F(Windows, TheTownMapStaysShutWhenItsButtonGoesUnderTheFinger)
{
    Begin("trials/guidance");
    Level().StartGame();
    SceneObject& button = *FindObject("Guidance/Buttons/Row/Destination");
    // Touches take screen points, so the button's place is converted with the camera the touch
    // handling uses. Tap would not do, as the button has to vanish between finger down and finger
    // up.
    const Vector3 place =
        DragObserver::Instance()->Cam->WorldToScreen(button.Transform().Position());
    game.input->TouchDown({place.x, place.y});
    game.Step(3);
    button.SetActive(false); // as in a next step at sea
    game.input->TouchUp({place.x, place.y});
    game.Step(3);
    EXPECT_FALSE(Stands()) << TimeHold::Holders();
}

TEST_F(Windows, ARetryWhileTheNextStepLoadsBeginsTheMissionAgain)
{
    Begin("trials/comic");
    Level().StartGame();
    game.Step(50);
    Level().LoadLevel(true);
    MenuManager::Instance().OpenMenu("PauseMenu", false);
    game.Tap("PauseMenu/Panel/Restart");
    // The old step is still current right after the tap. Waiting for that to change shows that the
    // restart won over the next step already being loaded.
    ASSERT_TRUE(Level().CurrentLevelIsSubStep());
    ASSERT_TRUE(game.PlayUntil([&] { return !Level().CurrentLevelIsSubStep(); }));
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    game.Step(30);
    EXPECT_FALSE(IsWindowOpen("Loading"));
}

TEST_F(Windows, ArrowsGoAlongARowAndFromMissionToMission)
{
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    const auto open = [&](const std::string& window) {
        MenuManager::Instance().OpenMenu(window);
        game.PlayUntilOpen(window);
        game.Step(60);
    };
    // Returns the parent's and the object's own name, since names like "More" may repeat between
    // rows. The selection carries over between calls, so a single Left starts from where the last
    // arrows ended.
    const auto reach = [&](std::initializer_list<Key> arrows) {
        for (const Key arrow : arrows)
        {
            Press(arrow);
        }
        const Transform& reached = Find<MenuNavigation>()->Selected()->Transform();
        return reached.Parent()->Name() + "/" + reached.Name();
    };
    using enum Key;
    open("Settings");
    EXPECT_EQ(reach({Up, Up, Up}), "Music/More");
    EXPECT_EQ(reach({Left}), "Music/Less") << "others are nearer, but not beside it";
    // Closes the settings first, so the arrows below move in the level list.
    Press(Key::Escape);
    open("LevelsWithoutGrid");
    EXPECT_EQ(reach({Up, Up}), "Chapter01/level04");
    EXPECT_EQ(reach({Left}), "Chapter01/level03");
    EXPECT_EQ(reach({Right, Right, Right}), "Chapter01/FreeRoam");
}

TEST_F(Windows, WhoPlaysAgainBeforeTheCreditsLeavesTheEndScreen)
{
    Begin("trials/fire");
    Level().StartGame();
    game.Step(50);
    Level().PlayEndGameAnimation();
    ASSERT_TRUE(game.PlayUntilOpen("EndGameMenu"));
    game.Step(100);
    const Vector3 again = DragObserver::Instance()->Cam->WorldToScreen(
        FindObject("EndGameMenu/Panel/Success/Again")->Transform().Position());
    game.input->TouchDown({again.x, again.y});
    // One step lets the press land on the button before the credits open over it. The release
    // comes afterwards and must still start the level again.
    game.Step();
    MenuManager::Instance().OpenMenu("Credits");
    game.input->TouchUp({again.x, again.y});
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    game.Step(30);
    EXPECT_FALSE(IsWindowOpen("Credits"));
    EXPECT_FALSE(IsWindowOpen("EndGameMenu"));
}

TEST_F(Windows, WhoeverPlaysOnAReadOnlyDiskHearsSoOnce)
{
    const auto phone = std::make_shared<OpenDialogs>();
    // Set before the first steps, and kept in a shared pointer so that the titles can be read at
    // the end.
    device::NativeDialogs::SetCurrent(phone);
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    engine::SetDiskFault([] { return EROFS; });
    // Writes a new amount and waits for the outcome, which has to be a failure while the fault is
    // set. The steps after it give a message time to appear.
    const auto save = [&](int coins) {
        IAP::StoreManager::Instance().SetCurrencyCount(coins);
        Preferences().Flush();
        EXPECT_FALSE(Preferences().WaitUntilStored());
        game.Step(10);
    };
    save(100);
    save(200);
    // Taken back because the fault is set through a free function and does not belong to this
    // fixture.
    engine::SetDiskFault(nullptr);
    // Compares the whole list, so a second message after the second failed save would break the
    // test as surely as none at all.
    EXPECT_EQ(phone->titles, std::vector<std::string>{"Nothing is saved"});
}
