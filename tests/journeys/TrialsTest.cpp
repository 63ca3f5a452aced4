/*
 * Plays short levels built round one mission element, and some missions, by pressing keys, tapping
 * and stepping frames, and compares what the game then shows and counts. Many tests note the
 * level's clock, play on, rewind and expect the earlier state again, since what an element changes
 * must be taken back with it. The game runs in a launch object over a temporary folder, and a
 * level has to be loaded before its managers are asked for. The last tests cut a game short and
 * start another on the same folder to see what was saved.
 */
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Screen.h"
#include "engine/sprites/SpriteFont.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "game/campaign/MissionDriver.h"
#include "game/controls/GearStick.h"
#include "game/controls/VehicleCommands.h"
#include "game/economy/StoreManager.h"
#include "game/level/ComfortPoints.h"
#include "game/level/GameSettings.h"
#include "game/level/IScore.h"
#include "game/level/LevelLoader.h"
#include "game/level/LevelPrefsManager.h"
#include "game/level/LevelScoreDataManager.h"
#include "game/level/PointsManager.h"
#include "game/level/pickups/PersistentPickup.h"
#include "game/level/statistics/StatisticsManager.h"
#include "game/mission/AnimationManager.h"
#include "game/mission/DolphinBehaviour.h"
#include "game/mission/EmergencyCheckpoint.h"
#include "game/mission/Evacuee.h"
#include "game/mission/LevelAnimation.h"
#include "game/mission/PointOfInterest.h"
#include "game/mission/PointsOfInterestManager.h"
#include "game/mission/ShipSinking.h"
#include "game/mission/StoryManager.h"
#include "game/mission/WaypointManager.h"
#include "game/mission/weather/RainSystem.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/rewind/ReplayView.h"
#include "game/rewind/ghosts/GhostManager.h"
#include "game/rewind/ghosts/GhostPlayer.h"
#include "game/traffic/guidance/GPSMarker.h"
#include "game/traffic/guidance/TrafficGPS.h"
#include "game/traffic/lanegraph/TrafficPointData.h"
#include "game/traffic/pointchain/TrafficManager.h"
#include "game/traffic/roadrules/Sign.h"
#include "game/ui/menu/MenuManager.h"
#include "tests/journeys/Launch.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace engine;
using PellorGhost::GhostManager;
using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Cameras::RelativeCameraPosition;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Gameplay::GameState;
using VorurazIvoz::Pickups::Coins::PersistentCoin;
using VorurazIvoz::Pickups::Coins::PickupCoinManager;
using VorurazIvoz::Scoring::ComfortPoints;
using VorurazIvoz::Statistics::StatisticsManager;
using VorurazIvoz::Weather::RainSystem;

namespace
{

/// Plays the short levels that show one mission element each. All of them lead straight ahead.
class Trials : public testing::Test
{
protected:
    // Throws because gtest's fatal assertions cannot be used in a constructor. The exception makes
    // the test fail before its body runs.
    Trials()
    {
        if (!game.PlayUntilOpen("Play"))
        {
            throw std::runtime_error("the menu does not open");
        }
    }

    // The name and the vehicle are chosen before loading, because the loader is only told to open
    // the scene "game". Ends in WaitingForPlayer, with the clock not started by the test; a level
    // that begins by itself, as the one with binoculars does, needs its own way in.
    void Begin(const std::string& trial, VehicleType vehicle = VehicleType::ClassicAmerican)
    {
        GameSettings::Instance().levelSettings.SetLevelName("trials/" + trial);
        GameSettings::Instance().levelSettings.SetVehicleType(vehicle);
        LevelLoader::LoadLevel("game");
        ASSERT_TRUE(game.PlayUntil([] { return GameManager::Instance() != nullptr; }));
        ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    }

    // Both are looked up at each call instead of being kept, so they follow a restart or the next
    // step. They may be used once a level with a vehicle is there.
    GameManager& Level() { return *GameManager::Instance(); }
    Vehicle& Driven() { return *Level().Vehicle(); }

    /// Drives ahead for some metres, and stops there.
    void Drive(float metres)
    {
        // The way is the straight distance from this point, so it holds on roads that lead
        // straight ahead. On a curve the car would drive further than asked.
        const Vector3 start = Driven().Transform().Position();
        const auto hasArrived = [&] {
            // The vehicle can be gone while levels are exchanged, and the lines below need one.
            // This counts as having arrived, so the caller has to check where it is.
            if (Level().Vehicle() == nullptr || !game.IsAt(Level().GameState()))
            {
                return true;
            }
            constexpr float deceleration = 2.0f; // m/s², less than the brakes can
            // A car that brakes with a over the way s may drive at the root of 2as: with 16 m left
            // that is 8 m/s, with 1 m left 2 m/s. Below 0.3 m the first condition already decides,
            // so the root is not taken of a negative way after driving too far.
            const float way = metres - Distance(Driven().Transform().Position(), start);
            const bool isTooFast =
                way < 0.3f || Driven().Velocity() > std::sqrt(2 * deceleration * way);
            // One of the two keys is held in each frame, so the car either speeds up or brakes and
            // follows the falling limit closely.
            Hold(Key::Space, isTooFast);
            Hold(Key::Up, !isTooFast);
            // Half a metre is the tolerance of the stop. An ended level stops the drive as well,
            // so a test may ask for more metres than the level has left.
            return (way < 0.5f && Driven().Velocity() < 0.1f) || HasEnded();
        };
        EXPECT_TRUE(game.PlayUntil(hasArrived, 60));
        // Space stays as the last frame left it, so the car may still be braking. A test that then
        // drives by hand has to release it first.
        Hold(Key::Up, false);
    }

    void Hold(Key key, bool isHeld) { isHeld ? game.input->Hold(key) : game.input->Release(key); }

    bool HasEnded()
    {
        return game.IsAt(GameState::EndGameAnimation) || game.IsAt(GameState::EndGameScreen);
    }

    static std::string ReasonOfFailure()
    {
        // The text belongs to the end screen, so callers wait for GameState::EndGameScreen before
        // asking.
        return FindObject("EndGameMenu/Panel/Failure/Remark")->GetComponent<SpriteFont>()->Text();
    }

    // Jumps to the time at once and leaves the recorder rewinding, so that a test can look at the
    // state there or set further times. To play on from it, the caller has to call StopRewind.
    void RewindTo(float time)
    {
        GameStateRecorder& recorder = *GameStateRecorder::Instance();
        recorder.StartRewind();
        recorder.SetTime(time);
    }

    // Declared before the game, which is made from this folder. Members are destroyed in reverse
    // order, so the game closes while its folder still exists.
    const TemporaryFolder device;
    Launch game{FolderOfAPlayer(device)};
};

} // namespace

TEST_F(Trials, AFireIsPutOutByStandingStill)
{
    Begin("fire");
    const EmergencyCheckpoint& fire = *Find<EmergencyCheckpoint>();
    const float size = fire.EmergencyObject()->LocalScale().y;
    Drive(37);
    ASSERT_TRUE(game.PlayUntil([&] { return fire.PercentFinished() > 0.5f; }));
    EXPECT_LT(fire.EmergencyObject()->LocalScale().y, size);
    EXPECT_GT(FindObject("WaterCannon/Cannon/Jet")->GetComponent<ParticleSystem>()->Count(), 0);
    // The clock at which the fire is half out. The rewind below returns to this time and expects
    // about 0.5 again, within 0.05.
    const float halfDone = Level().ElapsedTime();

    // Finished first, so that the rewind has to take back a completed waypoint and not just the
    // progress towards it.
    ASSERT_TRUE(game.PlayUntil([&] { return fire.isFinished; }));
    EXPECT_TRUE(WaypointManager::Instance()->VisitedAll());

    RewindTo(halfDone);
    game.Step(5);
    EXPECT_FALSE(WaypointManager::Instance()->VisitedAll()) << "it burns again";
    EXPECT_NEAR(fire.PercentFinished(), 0.5f, 0.05f);
    GameStateRecorder::Instance()->StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    EXPECT_TRUE(game.PlayUntil([&] { return fire.isFinished; })) << "and can be put out again";
}

TEST_F(Trials, TheWaterStopsWhenTheFireIsPassedOver)
{
    Begin("fire");
    EmergencyCheckpoint& fire = *Find<EmergencyCheckpoint>();
    Drive(37);
    ASSERT_TRUE(game.PlayUntil([&] { return fire.PercentFinished() > 0.1f; }));
    const ParticleSystem& jet =
        *FindObject("WaterCannon/Cannon/Jet")->GetComponent<ParticleSystem>();
    const AudioSource& sound = *jet.GetComponent<AudioSource>();
    ASSERT_TRUE(jet.IsPlaying());
    EXPECT_TRUE(sound.IsPlaying());
    fire.SetActive(0.0f);
    // Drops already in the air live on after the jet stops, so the count needs some frames to
    // reach zero.
    game.Step(150);
    EXPECT_EQ(jet.Count(), 0);
    EXPECT_FALSE(sound.IsPlaying());
}

TEST_F(Trials, AFloodIsMeasuredInPlaceOfTheClock)
{
    Begin("flood");
    // Both displays exist in the level; the layer decides which of them is seen. The flood has to
    // be on the GUI layer and the clock on another.
    const int visible = Layers::Number("GUI");
    EXPECT_EQ(FindObject("Display/Flood")->Layer(), visible);
    EXPECT_NE(FindObject("Display/Time")->Layer(), visible);
    Level().StartGame();
    game.Step(500);
    const float water = FindObject("Display/Flood/Water")->Transform().LocalScale().x;
    // The bar's width is the part of the time used up: with a limit of 100 s and 90 s left it is
    // 0.1. The second check makes sure that it has really moved, since two zeros would agree as
    // well.
    EXPECT_NEAR(water, 1.0f - Level().TimeLeft() / Level().TimeLimit(), 0.01f);
    EXPECT_GT(water, 0.05f);
}

TEST_F(Trials, TheFloodFollowsAndIsThereWhenTheTimeRunsOut)
{
    Begin("flood");
    const Transform& wave = FindObject("GameElements/Water/Wave")->Transform();
    // The lead of the car over the wave along x; it falls as the water gains on it.
    const auto distance = [&] { return Driven().Transform().Position().x - wave.Position().x; };
    game.Step(5);
    const float atFirst = distance();
    EXPECT_GT(atFirst, 50);
    Drive(30);
    const float wayOfTheWater = wave.Position().x;
    const float halfway = Level().ElapsedTime();
    // The lead is smaller although the car has driven 30 m away from the water, so the wave moves
    // from the start.
    EXPECT_LT(distance(), atFirst);
    ASSERT_TRUE(game.PlayUntil([&] { return Level().ElapsedTime() > halfway + 10; }));
    EXPECT_GT(wave.Position().x, wayOfTheWater) << "it does not wait";

    RewindTo(halfway);
    game.Step(5);
    EXPECT_NEAR(wave.Position().x, wayOfTheWater, 0.5f);
    GameStateRecorder::Instance()->StopRewind(GameStateRecorder::StopRewindMethod::Regular);

    // The player drives in a circle.
    const Vector3 place = Driven().Transform().Position();
    // Puts the car back in each frame but keeps its speed at 3 m/s, so it counts as moving without
    // getting away. A car that stands is caught before the time is up, as the next test shows, and
    // this one would then not see the clock run out.
    const auto goRound = [&] {
        Driven().Transform().SetPosition(place);
        Driven().Rigidbody()->SetVelocity({3, 0, 0});
        return HasEnded();
    };
    ASSERT_TRUE(game.PlayUntil(goRound, 200));
    EXPECT_EQ(Level().GameResult(), GameResult::Failed);
    EXPECT_LT(distance(), 18);
    ASSERT_TRUE(game.PlayUntil(GameState::EndGameScreen));
    EXPECT_EQ(ReasonOfFailure(), "The wave was faster.");
}

TEST_F(Trials, WhoWaitsForTheFloodOrTurnsBackIntoItMustRewind)
{
    Begin("flood");
    Drive(20);
    // Being caught asks whether to go on instead of failing the level at once, so the state to
    // wait for is CheckingContinue.
    const auto isCaught = [&] { return Level().GameState() == GameState::CheckingContinue; };
    ASSERT_TRUE(game.PlayUntil(isCaught, 45));
    // Time is left, so it was the water that stopped the car and not the clock.
    EXPECT_GT(Level().TimeLeft(), 0);

    RewindTo(1.0f);
    GameStateRecorder::Instance()->StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    // Behind the starting place, where the water already is. This time the car goes into the wave,
    // instead of the wave coming to it.
    Driven().Transform().SetPosition({-100, 0.5f, 47.8f});
    EXPECT_TRUE(game.PlayUntil(GameState::CheckingContinue));
}

TEST_F(Trials, AShipSinksUnlessSomebodyComes)
{
    Begin("ship", VehicleType::RIB);
    const Transform& hull = FindObject("SinkingShip/Ship/Hull")->Transform();
    Level().StartGame();
    game.Step(1000);
    const float depth = hull.LocalPosition().y;
    EXPECT_LT(depth, -0.3f);

    RewindTo(5.0f);
    // Checked without a step in between: setting the time alone has to lift the hull.
    EXPECT_GT(hull.LocalPosition().y, depth) << "it comes up again";
    GameStateRecorder::Instance()->StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    // Nobody comes this time either, so the ship sinks again after the rewind and the level fails
    // with its own reason.
    ASSERT_TRUE(game.PlayUntil([&] { return game.IsAt(GameState::EndGameScreen); }, 60));
    EXPECT_EQ(Level().GameResult(), GameResult::Failed);
    EXPECT_EQ(ReasonOfFailure(), "The ship has sunk.");
}

/// Missions, of which only the steps' beginnings matter.
class Steps : public testing::Test
{
protected:
    // Goes through the missions' own beginning rather than loading a scene, so talks may come
    // first; HasBegun skips them.
    void Begin(const std::string& mission)
    {
        ASSERT_TRUE(game.PlayUntilOpen("Play"));
        MissionDriver(*game.input, Mission::Load(mission)).Begin();
        ASSERT_TRUE(HasBegun());
    }

    // Can be called after each load or restart. It skips a talk whenever its window is open, and
    // waits until a level is there, is loaded and is not loading a further step. Between two
    // levels there may be no manager at all, hence the check for null.
    bool HasBegun()
    {
        return game.PlayUntil([&] {
            if (IsWindowOpen("StoryMenu"))
            {
                VorurazIvoz::Story::StoryManager::Instance()->SkipDialog();
            }
            const Ref<GameManager> level = GameManager::Instance();
            return level != nullptr && level->IsLevelLoaded() && !level->IsLoadingLevel();
        });
    }

    const TemporaryFolder device;
    Launch game{FolderOfAPlayer(device)};
};

TEST_F(Steps, BinocularsAreLaidAsideForATalkAndAtTheEnd)
{
    Begin("level05");
    GameManager& level = *GameManager::Instance();
    // Loads the next step, in which the binoculars are used.
    level.LoadLevel(true);
    ASSERT_TRUE(HasBegun());
    // Kept over the restart and the later loads, so the view has to be an object that outlasts the
    // steps. That is also why it must be switched off by hand: no unloading does it.
    const SceneObject& rim = *FindObject("BinocularsView/Rim");
    EXPECT_TRUE(rim.IsActive());
    level.RestartLevel();
    // Stops at the open talk instead of skipping it, since the rim is to be hidden while people
    // speak. The HasBegun after it then skips the talk.
    ASSERT_TRUE(game.PlayUntilOpen("StoryMenu"));
    EXPECT_FALSE(rim.IsActive());

    ASSERT_TRUE(HasBegun());
    level.LoadLevel(true);
    ASSERT_TRUE(HasBegun());
    EXPECT_TRUE(rim.IsActive());
    level.PlayEndGameAnimation(GameResult::Failed);
    EXPECT_FALSE(rim.IsActive());
}

TEST_F(Steps, ATapBesideAllStreetsLeavesTheMissionsGoalOnTheMap)
{
    Begin("level01");
    ASSERT_TRUE(HasBegun());
    game.Step(2);
    auto& gps = *VorurazIvoz::Traffic_v2::TrafficGPS::Instance();
    const SceneObject& flag = gps.destinationTargetMap->Object();
    ASSERT_TRUE(flag.IsActive());
    // No street point under the finger. The mission's goal set before must stay, and so must its
    // flag on the map.
    gps.SetTargetPoint(nullptr, {}); // as the map does
    game.Step(2);
    EXPECT_TRUE(flag.IsActive());
}

TEST_F(Steps, ASinkingFerryIsAfloatAgainInTheNextPlay)
{
    Begin("level70");
    GameManager& level = *GameManager::Instance();
    // The second round is the real test: an animation that kept its place from the first would
    // begin above 0.01.
    for (int play = 0; play < 2; ++play)
    {
        ASSERT_TRUE(HasBegun());
        level.LoadLevel(true);
        ASSERT_TRUE(HasBegun());
        // Looked up in each round, since a ferry found in the round before belongs to a step that
        // has been left.
        const Animator& ferry = *Find<ShipSinking>()->GetComponentInChildren<Animator>();
        EXPECT_LT(ferry.CurrentState().normalisedTime, 0.01f);
        level.StartGame();
        game.Step(500);
        EXPECT_GT(ferry.CurrentState().normalisedTime, 0.05f);
        level.LoadLevel(true); // which leaves it behind
        ASSERT_TRUE(HasBegun());
        // Not waited for here; the first check of the next round does that.
        level.RestartLevel();
    }
}

TEST_F(Trials, ARewindOutOfReverseLooksAheadAgain)
{
    Begin("flood");
    Drive(20);
    // Noted before the gear is changed, so that the rewind crosses the change. The position is the
    // camera's place relative to the car: in front while reversing, behind while driving ahead.
    const float forwards = Level().ElapsedTime();
    game.Step(50);
    Find<GearStick>()->Toggle();
    game.Step(50);
    const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    EXPECT_EQ(cameras.CurrentCameraPosition(), RelativeCameraPosition::Front);
    RewindTo(forwards);
    EXPECT_EQ(cameras.CurrentCameraPosition(), RelativeCameraPosition::Back);
}

TEST_F(Trials, PlacesGiveTimeAndEndTheLevel)
{
    Begin("points");
    const float limit = Level().TimeLimit();
    Drive(35);
    EXPECT_EQ(PointsOfInterestManager::Instance()->visitedPoints(), 1);
    EXPECT_EQ(Level().TimeLimit(), limit + 10.0f);
    // Counts the people who have not yet come along: two at the beginning, one after the first
    // place was visited.
    const auto waiting = [] {
        return std::ranges::count_if(FindAll<Evacuee>(),
                                     [](const auto& one) { return !one->HasComeAlong(); });
    };
    EXPECT_EQ(waiting(), 1) << "who waited there has come along";
    // The furthest place starts at x = 60 and drifts by 0.2 m a second. After 5 s it is at 61,
    // which gives 1.0; after the rewind to 0.5 s it must be 0.1.
    const auto drifted = [] {
        float furthest = 0.0f;
        for (const auto& point : FindAll<PointOfInterest>())
        {
            furthest = std::max(furthest, point->Transform().Position().x);
        }
        return furthest - 60.0f;
    };
    EXPECT_NEAR(drifted(), 0.2f * Level().ElapsedTime(), 0.02f);

    RewindTo(0.5f);
    game.Step(2);
    EXPECT_NEAR(drifted(), 0.2f * 0.5f, 0.02f) << "it comes back";
    // The visit, the added 10 s and the person aboard are three separate effects of one place, and
    // each has to be undone.
    EXPECT_EQ(PointsOfInterestManager::Instance()->visitedPoints(), 0);
    EXPECT_EQ(Level().TimeLimit(), limit) << "the time is taken back";
    EXPECT_EQ(waiting(), 2) << "and waits again";
    GameStateRecorder::Instance()->StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    // The last place ends the level, and Drive then returns even if the 90 m are not reached.
    Drive(90);
    EXPECT_TRUE(HasEnded());
    EXPECT_EQ(Level().GameResult(), GameResult::Finished);
}

TEST_F(Trials, OneOfSeveralPlacesIsNextUntilAnotherIsClearlyNearer)
{
    Begin("points");
    PointsOfInterestManager& points = *PointsOfInterestManager::Instance();
    const auto next = [&](float east) {
        return std::round(points.NextPoint({east, 0, 47.8f})->Transform().Position().x);
    };
    // The calls depend on each other, because the manager remembers its last choice. At 16 the
    // place at 5 is 11 m away and the one at 30 is 14 m. At 19 it is 14 against 11, too small a
    // gain to change; at 23 it is 18 against 7, and the choice moves to 30. Back at 16 the place
    // at 5 is nearer by 3 m, which again is not enough.
    EXPECT_EQ(next(16), 5);
    EXPECT_EQ(next(19), 5) << "the one at 30 is a little nearer";
    EXPECT_EQ(next(23), 30);
    EXPECT_EQ(next(16), 30);
}

TEST_F(Trials, DriftingGivesPoints)
{
    Begin("drift");
    const PointsManager& points = *PointsManager::Instance();
    Hold(Key::Up, true);
    Hold(Key::Right, true);
    ASSERT_TRUE(game.PlayUntil([&] { return points.IsDrifting(); }));
    // The times below are set around this start: half a second after it the drift must be running,
    // a tenth before it there must be none.
    const float start = Level().ElapsedTime();
    game.Step(50);
    EXPECT_GT(points.currentPoints, 100);
    const SpriteFont& text = *FindObject("Drift/Running/Value")->GetComponent<SpriteFont>();
    const Colour running = text.TopColour();
    Hold(Key::Up, false);
    Hold(Key::Right, false);
    ASSERT_TRUE(game.PlayUntil([&] { return !points.IsDrifting(); }));
    // The running points go into the total when the drift ends, so with a single drift both are
    // equal.
    EXPECT_EQ(points.GetTotalPoints(), points.currentPoints);

    EXPECT_FALSE(text.TopColour() == running);

    RewindTo(start + 0.5f);
    EXPECT_TRUE(points.IsDrifting());
    EXPECT_TRUE(text.TopColour() == running) << "the drift goes on";
    // The recorder is still rewinding, so another time can be set without starting again.
    GameStateRecorder::Instance()->SetTime(start - 0.1f);
    EXPECT_FALSE(points.IsDrifting());
    EXPECT_EQ(points.GetTotalPoints(), 0);
    const Transform& shown = FindObject("Drift/Running")->Transform();
    const Vector3 place = shown.Position();
    // Frames pass while rewinding too; the display needs them to slide away.
    game.Step(100);
    EXPECT_GT(Distance(shown.Position(), place), 10) << "its points have left the screen";
}

TEST_F(Trials, NobodyStartsBeforeGreen)
{
    GameSettings::Instance().levelSettings.SetLevelName("trials/start");
    LevelLoader::LoadLevel("game");
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    EXPECT_FALSE(Driven().CanDrive());
    // Held from before the start, so the same press has to be ignored until green and then take
    // effect without being repeated.
    Hold(Key::Up, true);
    game.Step(150);
    EXPECT_LT(Driven().Velocity(), 0.1f);
    game.Step(200);
    EXPECT_GT(Driven().Velocity(), 1.0f);
}

TEST_F(Trials, PeopleTalkBeforeAndAfterTheDrive)
{
    GameSettings::Instance().levelSettings.SetLevelName("trials/dialogue");
    LevelLoader::LoadLevel("game");
    // Loaded by hand instead of with Begin, which would run past this first talk without looking
    // at it.
    ASSERT_TRUE(game.PlayUntilOpen("StoryMenu"));
    EXPECT_TRUE(Level().IsLoadingLevel()) << "play waits for them";
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    EXPECT_FALSE(IsWindowOpen("StoryMenu"));
    ASSERT_TRUE(game.PlayUntilOpen("MissionDescription"));
    game.Tap("MissionDescription/Panel/OK");

    // Reaching the goal opens the second talk, and the end screen has to wait until it is over.
    // Nothing skips it here, so it ends by itself.
    Drive(34);
    ASSERT_TRUE(game.PlayUntil([] { return IsWindowOpen("StoryMenu"); }));
    EXPECT_FALSE(game.IsAt(GameState::EndGameScreen));
    EXPECT_TRUE(game.PlayUntil(GameState::EndGameScreen));
}

TEST_F(Trials, ARestartLeavesTheTalkAtTheEnd)
{
    GameSettings::Instance().levelSettings.SetLevelName("trials/dialogue");
    LevelLoader::LoadLevel("game");
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    ASSERT_TRUE(game.PlayUntilOpen("MissionDescription"));
    game.Tap("MissionDescription/Panel/OK");
    Level().StartGame();
    Level().PlayEndGameAnimation();
    ASSERT_TRUE(game.PlayUntilOpen("StoryMenu"));
    // The talk is under way when the level is restarted. If its end still led on to the end
    // screen, that would show within the 200 frames after the restart.
    game.Step(50);
    Level().RestartLevel();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    game.Step(200);
    EXPECT_TRUE(game.IsAt(GameState::WaitingForPlayer));
    EXPECT_FALSE(IsWindowOpen("StoryMenu"));
}

TEST_F(Trials, WhoSkipsWhatIsSaidEndsItOnce)
{
    GameSettings::Instance().levelSettings.SetLevelName("trials/dialogue");
    LevelLoader::LoadLevel("game");
    ASSERT_TRUE(game.PlayUntilOpen("StoryMenu"));
    // Static, because the event takes a plain function, which the plus makes of the lambda, and
    // such a lambda can capture nothing.
    static int ends = 0;
    VorurazIvoz::Story::StoryManager& story = *VorurazIvoz::Story::StoryManager::Instance();
    story.DialogFinished.Add(+[] { ++ends; });
    game.Step(5); // the speakers are still coming
    // The second skip comes in the same frame, before the game could react to the first. The 100
    // frames at the end give a late second event time to arrive.
    story.SkipDialog();
    story.SkipDialog();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    game.Step(100);
    EXPECT_EQ(ends, 1);
}

TEST_F(Trials, AComicLeadsToTheNextStep)
{
    Begin("comic");
    game.Step(60); // the comic comes after the level
    ASSERT_TRUE(AnimationManager::Instance()->IsAnimationRegistered());
    Drive(32);
    ASSERT_TRUE(game.PlayUntilOpen("Comic"));
    const float time = Level().ElapsedTime();
    game.Step(50);
    // Compared exactly: the clock must not move at all while the comic is open.
    EXPECT_EQ(Level().ElapsedTime(), time) << "reading costs no time";
    game.Tap("Comic/Skip");
    // Waiting for the sub-step makes sure that this is the new step and not the one just left,
    // which had been in the same state.
    ASSERT_TRUE(game.PlayUntil(
        [&] { return Level().CurrentLevelIsSubStep() && game.IsAt(GameState::WaitingForPlayer); }));
    EXPECT_TRUE(IsWindowOpen("Comic")) << "the page stays as long as the player wants";
    // Registers another comic while the first is still on the screen. Closing the first must not
    // remove the second from the manager.
    SceneObject::Create("NextComic").AddComponent<LevelAnimation>().comicAtlasPath =
        "2D/Comics/Harbour";
    game.Step(60);
    game.Tap("Comic/Next");
    game.Step(50);
    EXPECT_FALSE(IsWindowOpen("Comic"));
    EXPECT_TRUE(AnimationManager::Instance()->IsAnimationRegistered()) << "the next page waits";
    Drive(28);
    EXPECT_TRUE(game.PlayUntil(GameState::EndGameAnimation));
}

TEST_F(Trials, NobodyParksHalfOutsideABay)
{
    Begin("rain");
    // Stops just short of the goal, so that the car is partly in the bay. After 100 frames of
    // standing the level must still be running; 2 m further on it ends.
    Drive(118.4f);
    game.Step(100);
    EXPECT_TRUE(game.IsAt(GameState::Playing));
    Drive(2);
    EXPECT_TRUE(game.PlayUntil(GameState::EndGameAnimation));

    Begin("comic");
    // The same with a waypoint inside a level: 30 m are too short, and the 2 m more make the 32 m
    // at which the comic's test arrives.
    Drive(30);
    game.Step(100);
    EXPECT_FALSE(WaypointManager::Instance()->VisitedAll());
    Drive(2);
    EXPECT_TRUE(game.PlayUntil([] { return WaypointManager::Instance()->VisitedAll(); }));
}

TEST_F(Trials, DolphinsCheerAtTheBoat)
{
    Begin("dolphins", VehicleType::RIB);
    const auto dolphins = FindAll<DolphinBehaviour>();
    const Vector3 place = dolphins.front()->Transform().Position();
    Level().StartGame();
    game.Step(100);
    EXPECT_GT(Distance(dolphins.front()->Transform().Position(), place), 3.0f);
    Hold(Key::Up, true);
    // The boat just drives ahead with the key held; the dolphin has to notice it coming near.
    EXPECT_TRUE(game.PlayUntil([&] { return dolphins.front()->IsCheering(); }));
}

TEST_F(Trials, ABusStopCountsWhenTheDoorsHaveOpened)
{
    Begin("bus");
    Drive(30);
    game.Step(10);
    // Arriving is not enough; the index moves when the doors open.
    EXPECT_EQ(WaypointManager::Instance()->ActiveWaypointIndex(), 0);
    const Evacuee& passenger = *Find<Evacuee>();
    const Vector3 place = passenger.Transform().Position();
    const float closed = Level().ElapsedTime();
    const SpriteFont& hint = *FindObject("Hints/Box/Text")->GetComponent<SpriteFont>();
    // The hint has to be open at this moment, or the key press below would not show that the doors
    // are served in spite of it.
    ASSERT_TRUE(hint.Text().starts_with("STOP AT")) << hint.Text();
    Hold(Key::Return, true);
    game.Step();
    Hold(Key::Return, false);
    EXPECT_EQ(WaypointManager::Instance()->ActiveWaypointIndex(), 1) << "though a hint was open";
    game.Step(100);
    // The passenger remains as an object and only its figure, the first child, is switched off.
    // That lets a rewind bring it back to the same place.
    EXPECT_FALSE(passenger.Transform().Child(0).Object().IsActive()) << "they are aboard";
    RewindTo(closed - 0.1f);
    game.Step(2);
    EXPECT_TRUE(passenger.Transform().Child(0).Object().IsActive()) << "they wait again";
    EXPECT_LT(Distance(passenger.Transform().Position(), place), 0.01f);
    EXPECT_EQ(WaypointManager::Instance()->ActiveWaypointIndex(), 0);
    EXPECT_FALSE(ChangeDoorCommand::Instance()->DoorsOpened);
}

TEST_F(Trials, ABusStopIsServedOnlyFromWithin)
{
    Begin("bus");
    const SceneObject& doors = ChangeDoorCommand::Instance()->Object();
    Drive(30);
    game.Step(10);
    EXPECT_TRUE(doors.IsActive());

    const Vector3 place = Driven().Transform().Position();
    // Leaves the stop and puts a crate where the car had stood. Something else in the stop must
    // not bring the button for the doors back.
    Drive(25);
    game.AddCrate(place, "NextBus");
    game.Step(10);
    EXPECT_FALSE(doors.IsActive());
}

TEST_F(Trials, ACoinIsFoundOnceAndPaidWithThePause)
{
    Begin("coins");
    const PickupCoinManager& coins = PickupCoinManager::Instance();
    const int balance = IAP::StoreManager::Instance().CurrencyCount();
    Drive(19);
    // Gives the game some frames to take up the coin after the car has come to rest.
    game.Step(50);
    EXPECT_EQ(coins.CurrentlyCollectedCoinsCount(), 1);
    EXPECT_EQ(FindAll<PersistentCoin>().size(), 2U);

    // Before any pause the coin is merely collected, so the rewind puts it back and three lie
    // there again.
    RewindTo(0.2f);
    EXPECT_EQ(coins.CurrentlyCollectedCoinsCount(), 0);
    EXPECT_EQ(FindAll<PersistentCoin>().size(), 3U) << "it lies there again";
    GameStateRecorder::Instance()->StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    Drive(19);
    game.Step(50);

    // Opening the pause pays the collected coin into the balance. From then on neither a rewind
    // nor a restart may bring it back, or it could be found and paid twice.
    game.Tap("Display/Buttons/Pause");
    ASSERT_TRUE(game.PlayUntilOpen("PauseMenu"));
    EXPECT_EQ(IAP::StoreManager::Instance().CurrencyCount(), balance + 1);
    RewindTo(0.2f);
    EXPECT_EQ(FindAll<PersistentCoin>().size(), 2U) << "what is paid stays the player's";
    GameStateRecorder::Instance()->StopRewind(GameStateRecorder::StopRewindMethod::Regular);

    Level().RestartLevel();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    EXPECT_EQ(FindAll<PersistentCoin>().size(), 2U);
    // Still one more than at the beginning, so the restart has not paid the coin again.
    EXPECT_EQ(IAP::StoreManager::Instance().CurrencyCount(), balance + 1);
}

TEST_F(Trials, HintsHoldTheCarAndComeOnArrival)
{
    Begin("hints");
    const SpriteFont& text = *FindObject("Hints/Box/Text")->GetComponent<SpriteFont>();
    Hold(Key::Up, true);
    game.Step(100);
    // The text is typed out letter by letter: after 100 frames its beginning is there, after 200
    // the whole of it with the cursor behind.
    EXPECT_EQ(text.Text().find("READ THIS"), 0U);
    // The key is held all the while, so the hint alone keeps the level waiting. Once all hints are
    // skipped, the same press starts it.
    EXPECT_TRUE(game.IsAt(GameState::WaitingForPlayer));
    game.Step(100);
    EXPECT_EQ(text.Text(), "READ THIS FIRST.\nTHE CAR WAITS UNTIL YOU ARE DONE._");
    game.Tap("Hints/Box/SkipAll");
    ASSERT_TRUE(game.PlayUntil(GameState::Playing));
    const auto isTold = [&] { return text.Text().starts_with("THERE IT IS"); };
    Drive(43);
    // The first 43 m end before the gate, and the hint must stay away there; the next 5 m lead
    // through it.
    EXPECT_FALSE(game.PlayUntil(isTold, 20)) << "first through the gate";
    Drive(5);
    EXPECT_TRUE(game.PlayUntil(isTold));
}

TEST_F(Trials, StormsGoBackWithTheLevel)
{
    Begin("rain");
    const RainSystem& rain = *RainSystem::Instance();
    Level().StartGame();
    ASSERT_TRUE(game.PlayUntil([&] { return rain.stormPower > 0.9f; }, 60));
    const float heavy = Level().ElapsedTime();
    // The drive moves the car away from where it was at the beginning. The rain has to come back
    // with it, which the distance of the drops from the car shows.
    Drive(60);
    RewindTo(1.0f);
    game.Step(2);
    EXPECT_NEAR(rain.stormPower, 0.55f, 0.1f);
    const Bounds drops = rain.GetComponentInChildren<ParticleSystem>()->Bounds();
    EXPECT_LT(Distance(drops.centre, Driven().Transform().Position()), 15.0f);
    // Forwards again within the same rewind, so the storm must follow the clock in both
    // directions.
    GameStateRecorder::Instance()->SetTime(heavy);
    game.Step(2);
    EXPECT_NEAR(rain.stormPower, 0.9f, 0.1f);
}

TEST_F(Trials, PassengersJudgeTheDriveAndRewind)
{
    Begin("comfort");
    const ComfortPoints& comfort = *ComfortPoints::Instance();
    EXPECT_EQ(comfort.currentPoints, 500.0f);
    Drive(30);
    game.Step(10);
    game.Tap("Display/Buttons/ChangeDoorButton");
    // Opening the doors in time gives 40 points, and closing them gives 40 more: 500, 540, 580.
    EXPECT_EQ(comfort.currentPoints, 540.0f) << "on time";
    EXPECT_EQ(WaypointManager::Instance()->ActiveWaypointIndex(), 1);
    // Leaves the passengers time to get on before the doors are closed.
    game.Step(350);
    game.Tap("Display/Buttons/ChangeDoorButton");
    EXPECT_EQ(comfort.currentPoints, 580.0f) << "with closed doors";

    RewindTo(0.5f);
    EXPECT_EQ(comfort.currentPoints, 500.0f);
    EXPECT_EQ(WaypointManager::Instance()->ActiveWaypointIndex(), 0);
    GameStateRecorder::Instance()->StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    Drive(30);
    game.Step(10);
    game.Tap("Display/Buttons/ChangeDoorButton");
    game.Step(350);
    game.Tap("Display/Buttons/ChangeDoorButton");
    // The third stop ends the level, so here the doors are opened and not closed.
    Drive(60);
    game.Step(10);
    game.Tap("Display/Buttons/ChangeDoorButton");
    ASSERT_TRUE(game.PlayUntil(GameState::EndGameScreen));
    EXPECT_EQ(Level().GameResult(), GameResult::Finished);
    EXPECT_EQ(Level().Score()->StarCount, 2);

    Level().RestartLevel();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    // FindObject does not find what is hidden, so a result here means that the controls are shown
    // again.
    EXPECT_NE(FindObject("Driving"), nullptr) << "it was hidden at the stops";
}

TEST_F(Trials, ARewindToBeforeABusStopLetsThePlayerStopAnew)
{
    Begin("comfort");
    const ComfortPoints& comfort = *ComfortPoints::Instance();
    const SceneObject& doors = ChangeDoorCommand::Instance()->Object();
    // Rewinds and plays on at once, with a few frames for the display to follow.
    const auto playOnFrom = [&](float time) {
        RewindTo(time);
        GameStateRecorder::Instance()->StopRewind(GameStateRecorder::StopRewindMethod::Regular);
        game.Step(5);
    };
    Drive(30);
    game.Step(10);
    const float stopped = Level().ElapsedTime();
    // Noted before the doors open, since serving the stop sets the next deadline. The rewind has
    // to restore this one.
    const float deadline = comfort.NextBusStopTime;
    game.Tap("Display/Buttons/ChangeDoorButton");
    game.Step(20);
    EXPECT_EQ(FindObject("Driving"), nullptr) << "the passengers get on";
    // Just before the doors were opened, while the car already stands at the stop.
    playOnFrom(stopped - 0.1f);
    EXPECT_NE(FindObject("Driving"), nullptr);
    EXPECT_EQ(comfort.NextBusStopTime, deadline);

    game.Tap("Display/Buttons/ChangeDoorButton");
    game.Step(350);
    const float points = comfort.currentPoints;
    Hold(Key::Space, false);
    Hold(Key::Up, true);
    // The car drives off with its doors open, which costs points; falling points show that the
    // game has noticed it.
    ASSERT_TRUE(game.PlayUntil([&] { return comfort.currentPoints < points; }));
    Hold(Key::Up, false);
    playOnFrom(stopped - 0.1f);
    EXPECT_TRUE(doors.IsActive()) << "the doors, left open, are closed again and can be opened";
}

TEST_F(Trials, PassengersLikeSeatbeltsOnce)
{
    Begin("comfort");
    game.Step(50);
    game.Tap("Comfort/Seatbelt");
    game.Step(50);
    game.Tap("Comfort/Seatbelt");
    // The belt gives 40 points once: 580 would mean that the second tap had been paid as well.
    EXPECT_EQ(ComfortPoints::Instance()->currentPoints, 540.0f);
}

TEST_F(Trials, TheGuidanceShowsTheWayAndItsRulesCount)
{
    Begin("guidance");
    const auto& gps = *VorurazIvoz::Traffic_v2::TrafficGPS::Instance();
    game.Step(10);
    ASSERT_GT(gps.path.size(), 2u);
    EXPECT_TRUE(FindObject("Guidance/Minimap/Content")->IsActive());

    const ComfortPoints& comfort = *ComfortPoints::Instance();
    Drive(20);
    // The car breaks the rules by merely driving, so the points must have fallen below the 500 at
    // the start.
    EXPECT_LT(comfort.currentPoints, 500.0f) << "neither seat belt nor lights";
}

TEST_F(Trials, ATapOnTheFullMapChoosesWhereToGo)
{
    Begin("guidance");
    const auto& gps = *VorurazIvoz::Traffic_v2::TrafficGPS::Instance();
    game.Step(10);
    const auto target = gps.TargetPoint();
    // Found through its parent, because the full map is still hidden and FindObject would not
    // return it.
    const SceneObject& map = FindObject("Guidance")->Transform().FindChild("FullMap")->Object();
    game.Tap("Guidance/Buttons/Row/Destination");
    game.Step(5);
    ASSERT_TRUE(map.IsActive());
    EXPECT_EQ(FindObject("Guidance/Minimap"), nullptr) << "it makes room";

    // To the north-west of the middle, where West Road and High Street meet.
    const Vector2 size{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    // The interface is laid out for 1280 by 720. On a screen of 2560 by 1440 the unit is 2, so 266
    // to the left become 532 pixels.
    const float unit = std::min(size.x / 1280, size.y / 720);
    const auto tap = [&](const Vector2& place) {
        game.input->TouchDown(place);
        game.Step();
        game.input->TouchUp(place);
        game.Step(10);
    };
    tap(size * 0.5f + Vector2{-266, 70} * unit);
    ASSERT_NE(gps.TargetPoint(), nullptr);
    EXPECT_NE(gps.TargetPoint(), target);
    // The goal snaps to a point of the lanes, so it need not be exactly where the finger was; 30 m
    // are allowed.
    EXPECT_LT(Distance(gps.TargetPoint()->cachedGlobalPosition, {-121, 0, 48}), 30.0f);

    tap(Vector2{0, size.y} + Vector2{52, -42} * unit); // the way back
    EXPECT_FALSE(map.IsActive());
    EXPECT_TRUE(game.IsAt(GameState::WaitingForPlayer)) << "what lies below is not pressed";
    EXPECT_TRUE(FindObject("Guidance/Minimap/Content")->IsActive());
}

TEST_F(Trials, KeysChooseOnTheFullMapWhereToGo)
{
    Begin("guidance");
    const auto& gps = *VorurazIvoz::Traffic_v2::TrafficGPS::Instance();
    game.Step(10);
    const auto target = gps.TargetPoint();
    const SceneObject& map = FindObject("Guidance")->Transform().FindChild("FullMap")->Object();
    // Releases the key and lets two frames pass, so that the next press counts as a new one.
    const auto press = [&](Key key, int frames = 2) {
        game.input->Hold(key);
        game.Step(frames);
        game.input->Release(key);
        game.Step(2);
    };
    press(KeyOf('m'));
    ASSERT_TRUE(map.IsActive());
    // Held longer than the others, to move the map far enough that Return chooses another goal
    // than the mission's.
    press(Key::Left, 40);
    EXPECT_TRUE(game.IsAt(GameState::WaitingForPlayer)) << "the car stands meanwhile";
    press(Key::Return);
    ASSERT_NE(gps.TargetPoint(), nullptr);
    EXPECT_NE(gps.TargetPoint(), target);

    press(Key::Escape);
    EXPECT_FALSE(map.IsActive());
    // The same Escape must close the map and nothing more. The frames give a pause menu time to
    // open if the key had reached it too.
    game.Step(20);
    EXPECT_FALSE(IsWindowOpen("PauseMenu"));
}

TEST_F(Trials, SignsAndLinesOfTheTownAreJudged)
{
    Begin("guidance");
    Level().StartGame();
    const ComfortPoints& comfort = *ComfortPoints::Instance();
    // Sets the car down instead of driving it there, and gives the rules 50 frames to judge it.
    const auto put = [&](const Vector3& place, float heading) {
        Driven().Transform().SetPose(place, Quaternion::Euler({0, heading, 0}));
        game.Step(50);
    };
    put({-70, 0, 45}, 90);
    // Read after the first placing, so that points lost by being set down are not taken for the
    // bridge's.
    const float start = comfort.currentPoints;
    put({0, 6.1f, 125.8f}, 90); // with the wheels of one side
    EXPECT_LT(comfort.currentPoints, start) << "on the bridge's double line";

    const auto hasStopped = [] {
        const auto signs = FindAll<SignStop>();
        return std::any_of(signs.begin(), signs.end(), [](const auto& sign) {
            return sign->state == Sign::SignState::PlayerStoppedInZone;
        });
    };
    // Still 20 m before the place below and outside the sign's zone, so standing here must not
    // count as having stopped.
    put({-47.2f, 0, -62}, 180);
    EXPECT_FALSE(hasStopped());
    put({-47.2f, 0, -82}, 180);
    EXPECT_TRUE(hasStopped()) << "where Mill Road meets Quay Street";
}

TEST_F(Trials, SimpleCarsDriveAtTheCrossroadsInTheCountry)
{
    Begin("crossroads");
    // This is the manager of the simple cars, another class than the one of the same name for lane
    // traffic.
    const auto& cars = VorurazIvoz::Traffic::TrafficManager::Instance()->ActiveCars;
    ASSERT_EQ(cars.size(), 8u);
    const Vector3 start = cars[0]->Transform().Position();
    game.Step(300);
    EXPECT_GT(Distance(cars[0]->Transform().Position(), start), 10.0f);
    // The other cars drive although the player has not started yet.
    EXPECT_TRUE(game.IsAt(GameState::WaitingForPlayer));
}

// Begins the level with binoculars in place of a vehicle. Begin cannot be used, because it waits
// for WaitingForPlayer and this level goes straight to Playing.
class BinocularTrial : public Trials
{
protected:
    void SetUp() override
    {
        GameSettings::Instance().levelSettings.SetLevelName("trials/binoculars");
        GameSettings::Instance().levelSettings.SetVehicleType(VehicleType::Binoculars);
        LevelLoader::LoadLevel("game");
        ASSERT_TRUE(game.PlayUntil(GameState::Playing)) << "it begins by itself";
        game.Step(50);
    }
};

TEST_F(BinocularTrial, ATapOnWhatIsLookedForEndsTheLevel)
{
    const Camera& view = *FindObject("Binoculars/View")->GetComponent<Camera>();
    const Transform& boat = FindObject("Target")->Transform();
    // Aims 2 m above the boat's origin. It is computed anew at each call, since the view turns.
    const auto place = [&] { return view.WorldToScreen(boat.Position() + Vector3{0, 2, 0}); };
    const Vector2 middle{view.PixelRect().width / 2, view.PixelRect().height / 2};
    ASSERT_FALSE(std::abs(place().x - middle.x) < middle.x / 2) << "it is not in the middle";

    // A finger drags the view until the boat is there.
    const float step = place().x > middle.x ? 4.0f : -4.0f;
    float finger = middle.x;
    game.input->TouchDown(middle);
    EXPECT_TRUE(game.PlayUntil([&] {
        game.input->TouchMove({finger += step, middle.y});
        return std::abs(place().x - middle.x) < middle.x / 3;
    }));
    game.input->TouchUp({finger, middle.y});
    game.Step(5);
    // The long drag ended with the finger lifted, and that must not have counted as a tap on the
    // boat.
    ASSERT_TRUE(game.IsAt(GameState::Playing));
    // Fixed before the touch, so that finger down and finger up are at the same place even if the
    // view still moves.
    const Vector2 target{place().x, place().y};
    game.input->TouchDown(target);
    game.Step(3);
    EXPECT_LT(DragObserver::Instance()->GetFirstTouch(), 0) << "it turns no other view";
    game.input->TouchUp(target);
    EXPECT_TRUE(game.PlayUntil(GameState::EndGameAnimation));
}

TEST_F(BinocularTrial, ArrowsTurnTheViewAndReturnTapsInItsMiddle)
{
    const Transform& view = FindObject("Binoculars/View")->Transform();
    const Transform& boat = FindObject("Target")->Transform();
    const auto press = [&](Key back, Key on, float angle) {
        constexpr float speed = 25.0f; // degrees per second
        const Key key = angle < 0 ? back : on;
        Hold(key, true);
        // Turns an angle into frames: 50 degrees at 25 a second take 2 s, divided by the length of
        // a frame.
        game.Step(static_cast<int>(std::abs(angle) / speed / Launch::frameLength));
        Hold(key, false);
        game.Step(200); // the view follows slowly
    };
    // The boat as seen from the view, with x to the right and z ahead. The angle to the side is
    // then atan2(x, z), for example 45 degrees for 10 and 10.
    const auto place = [&] { return view.ToLocalPoint(boat.Position() + Vector3{0, 2, 0}); };
    press(Key::Left, Key::Right, std::atan2(place().x, place().z) * radiansToDegrees);
    // Measured after the turn to the side has come to rest, because that turn changes what lies
    // ahead.
    press(Key::Down, Key::Up, std::atan2(place().y, place().z) * radiansToDegrees);
    ASSERT_TRUE(game.IsAt(GameState::Playing));
    Hold(Key::Return, true);
    EXPECT_TRUE(game.PlayUntil(GameState::EndGameAnimation));
}

TEST_F(Trials, ThePlayersBestRunRacesAlong)
{
    Begin("race");
    EXPECT_EQ(GhostManager::Instance()->ghostCar(), nullptr) << "nobody has driven yet";
    Hold(Key::Up, true);
    ASSERT_TRUE(game.PlayUntil([&] { return HasEnded(); }));
    Hold(Key::Up, false);

    Level().RestartLevel();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    // The finished run was kept and now drives as the ghost, which starts where the player does.
    ASSERT_NE(GhostManager::Instance()->ghostCar(), nullptr);
    const Transform& ghost = GhostManager::Instance()->ghostCar()->Transform();
    const Vector3 start = ghost.Position();
    EXPECT_LT(Distance(start, Driven().Transform().Position()), 1.0f);
    Level().StartGame();
    game.Step(200);
    const float way = Distance(ghost.Position(), start);
    EXPECT_GT(way, 5.0f);

    // The rewind moves the ghost as well as the player, so it must be nearer to its start than
    // after the 200 frames.
    RewindTo(2.0f);
    game.Step(2);
    EXPECT_LT(Distance(ghost.Position(), start), way) << "it goes back as well";
}

TEST_F(Trials, ARecordingIsFilmedWithoutTheInterface)
{
    Begin("race");
    Level().StartGame();
    game.Step(100);
    GameStateRecorder::Instance()->StartRewind();
    ASSERT_TRUE(game.PlayUntilOpen("TimeRewind"));
    const Transform& film = FindObject("TimeRewind/Film")->Transform();
    for (const Transform* button : film.Children())
    {
        EXPECT_FALSE(button->Object().IsActive()) << "only where the publisher allows it";
    }

    const Transform& target = *CameraSettingsManager::Instance().CarCamera()->target;
    const Vector3 place = target.LocalPosition();
    // Found and called directly, since the button is hidden. Its step raises the camera's target
    // by 0.05, and the axis none puts the target back on the vehicle.
    MoveCameraTargetCommand& up = *film.FindChild("Up")->GetComponent<MoveCameraTargetCommand>();
    up.PosOffset(up.ButtonAxis);
    EXPECT_NEAR(target.LocalPosition().y, place.y + 0.05f, 0.001f);
    up.PosOffset(CameraDirectionAxis::none);
    EXPECT_EQ(target.Position(), Driven().Transform().Position());

    const Camera& interface = *DragObserver::Instance()->Cam;
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.SetTime(recorder.RecordingStartTime());
    // Shown by the test itself, because the film's buttons are hidden here and a tap needs a
    // visible one.
    film.FindChild("Play")->Object().SetActive(true);
    game.Step(60); // the sounds have faded
    game.Tap("TimeRewind/Film/Play");
    EXPECT_FALSE(interface.Enabled());
    // The film ends by itself at the end of the recording, and only then does the interface come
    // back.
    EXPECT_TRUE(game.PlayUntil([&] { return interface.Enabled(); }));
    EXPECT_EQ(Level().ElapsedTime(), recorder.RecordingEndTime());

    const Camera& outside = *CameraSettingsManager::Instance().CarCamera()->camera;
    // Filming changes how far the outside camera sees. The value is noted to check that it is
    // restored when a window breaks the film off in the middle.
    const float sight = outside.farDistance;
    recorder.SetTime(recorder.RecordingStartTime());
    game.Tap("TimeRewind/Film/Play");
    EXPECT_NE(outside.farDistance, sight);
    MenuManager::Instance().OpenMenu("PauseMenu");
    game.Step(2);
    EXPECT_EQ(outside.farDistance, sight) << "another window ends the film";
    EXPECT_LT(Level().ElapsedTime(), recorder.RecordingEndTime());
    MenuManager::Instance().CloseMenu("PauseMenu");
    game.Step(60);

    film.FindChild("Hide")->Object().SetActive(true);
    game.Step(20);
    game.Tap("TimeRewind/Film/Hide");
    EXPECT_FALSE(interface.Enabled());
    // With the interface hidden, the button for moving up is made active and tapped. The target
    // must stay where it is, although the same button worked above.
    const Vector3 moved = target.LocalPosition();
    up.Object().SetActive(true);
    game.Step(5);
    game.Tap("TimeRewind/Film/Up");
    EXPECT_EQ(target.LocalPosition(), moved) << "nobody presses what is hidden";
    MenuManager::Instance().OpenMenu("PauseMenu");
    EXPECT_TRUE(interface.Enabled());
}

TEST_F(Trials, FollowingEndsWhenTheOtherCarHasArrived)
{
    Begin("follow");
    const Transform& other = GhostManager::Instance()->ghostCar()->Transform();
    EXPECT_TRUE(other.GetComponentInChildren<MeshRenderer>()->castsShadow) << "it is no ghost";
    const auto followUntilTheEnd = [&] {
        const float distance = Distance(other.Position(), Driven().Transform().Position());
        // Keeps a distance between 15 and 16.5 m: at 18 m it speeds up, at 14 m it brakes, and at
        // 16 m it holds neither key and rolls.
        Hold(Key::Up, distance > 16.5f);
        Hold(Key::Space, distance < 15);
        return HasEnded();
    };
    EXPECT_TRUE(game.PlayUntil(followUntilTheEnd, 40));
    EXPECT_EQ(Level().GameResult(), GameResult::Finished);

    const auto brakeLightOf = [](const Transform& vehicle) {
        const auto lamp = vehicle.FindChild("RearLights/LeftBrake")->GetComponent<MeshRenderer>();
        return lamp->SharedMaterial()->Float("_Intensity");
    };
    // The player's lamp glows while the other car's stays dark, so the brake light of one vehicle
    // must not reach the other through a common material.
    EXPECT_GT(brakeLightOf(Driven().Transform()), 0.0f);
    EXPECT_EQ(brakeLightOf(other), 0.0f);
}

namespace
{

void TakeACoin(Launch& game)
{
    // Runs in the child processes of the tests below. It checks nothing itself; a coin not found
    // shows in what the parent reads afterwards.
    game.PlayUntilOpen("Play");
    GameSettings::Instance().levelSettings.SetLevelName("trials/coins");
    LevelLoader::LoadLevel("game");
    game.PlayUntil(GameState::WaitingForPlayer);
    game.input->Hold(Key::Up);
    game.PlayUntil([] { return PickupCoinManager::Instance().CurrentlyCollectedCoinsCount() > 0; });
}

void CloseWindowWhileDriving(const std::string& folder)
{
    {
        // The inner block destroys the game before the process ends, as closing the window does.
        // The exit after it runs no destructors.
        Launch game(folder);
        TakeACoin(game);
    }
    std::_Exit(9);
}

/// Takes a coin, loses the level, and is killed in the middle of the next frame.
void PlayUntilKilled(const std::string& folder)
{
    // Still alive at the exit below, which skips its destructor. What the parent finds must
    // therefore have been written by the end of the level.
    Launch game(folder);
    TakeACoin(game);
    GameManager::Instance()->PlayEndGameAnimation(GameResult::Failed);
    game.PlayUntil(GameState::EndGameScreen);
    std::_Exit(9);
}

} // namespace

TEST(SuddenEnd, LeavesCoinsAndStatisticsAsTheyWereAtTheEndOfTheLevel)
{
    const TemporaryFolder device;
    FolderOfAPlayer(device);
    // Runs in a process of its own, and 9 shows that it came as far as its last line. The parent
    // opens the folder afterwards, so the coin it sees can only have come from there.
    EXPECT_EXIT(PlayUntilKilled(device.Path()), testing::ExitedWithCode(9), "");

    Launch game(device.Path());
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    EXPECT_EQ(IAP::StoreManager::Instance().CurrencyCount(), 1);
    GameSettings::Instance().levelSettings.SetLevelName("trials/coins");
    LevelLoader::LoadLevel("game");
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    EXPECT_EQ(FindAll<PersistentCoin>().size(), 2U) << "the third is the player's already";
    // The lost run has to be in the statistics too, although the game was never closed properly.
    const auto run = StatisticsManager::Instance().Stats().GetLastScore();
    ASSERT_NE(run, nullptr);
    EXPECT_EQ(run->LevelName, "trials/coins");
}

TEST(SuddenEnd, KeepsWhatWasFoundWhenTheWindowIsClosed)
{
    const TemporaryFolder device;
    FolderOfAPlayer(device);
    // No pause and no end of the level has paid the coin here, so closing the game has to save it.
    EXPECT_EXIT(CloseWindowWhileDriving(device.Path()), testing::ExitedWithCode(9), "");

    Launch game(device.Path());
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    EXPECT_EQ(IAP::StoreManager::Instance().CurrencyCount(), 1);
}

TEST(SuddenEnd, KeepsAWinThatOthersStillTalkAbout)
{
    const TemporaryFolder device;
    {
        Launch game(device.Path()); // a new player begins in the first mission
        ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
        GameManager::Instance()->StartGame();
        GameManager::Instance()->PlayEndGameAnimation();
        // The level is won, but the talk after it still holds back the end screen when the block
        // closes the game.
        ASSERT_TRUE(game.PlayUntilOpen("StoryMenu"));
    }
    const Launch game(device.Path());
    const auto records = LevelScoreDataManager::Instance().LoadModeScores(
        GameMode::Quarnel, GameDifficulty::Normal, VehicleType::ClassicAmerican);
    EXPECT_EQ(records.at(0)->StarCount, 3);
    EXPECT_TRUE(LevelPrefsManager::IsLevelUnlocked("level02", "Normal"));
    // The reward may still wait to be claimed, so the balance and the unclaimed part are added up.
    EXPECT_EQ(IAP::StoreManager::Instance().CurrencyCount() +
                  IAP::StoreManager::Instance().UnclaimedReward(),
              240);
}
