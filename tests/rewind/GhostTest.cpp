/*
 * Follows ghosts, recorded runs shown beside the player, from the table of records to the car on
 * the level. The first tests take a table alone: where it is at a time, and when it is refused.
 * The Racing scene then drives whole levels, so that a won run goes into a file and the next
 * restart brings it back as a ghost. The remaining tests write runs for missions with GhostWriter,
 * and read challenges from their texts or draw them at random.
 */
#include "engine/scene/ValueReader.h"
#include "game/boats/Boat.h"
#include "game/campaign/GhostWriter.h"
#include "game/level/LevelDataManager.h"
#include "game/rewind/ghosts/GhostManager.h"
#include "game/rewind/ghosts/GhostPlayer.h"
#include "game/rewind/ghosts/PellorAsyncMultiplayerManager.h"
#include "tests/level/LevelScene.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <limits>

using namespace engine;
using namespace PellorGhost;
using PluginAgents::PellorAsyncMultiplayer::MultiplayerData;
using PluginAgents::PellorAsyncMultiplayer::PellorAsyncMultiplayerManager;
using VorurazIvoz::Gameplay::GameResult;

namespace
{

/// A drive ahead: at each time, as many metres.
std::shared_ptr<GhostRecordsTable> RunWithTimes(const std::vector<float>& times)
{
    auto run = std::make_shared<GhostRecordsTable>();
    std::vector<std::shared_ptr<GhostRecord>> records;
    for (const float time : times)
    {
        records.push_back(std::make_shared<GhostRecord>(Vector3{0, 0, time}, Quaternion(),
                                                        Quaternion(), Quaternion(), time));
    }
    run->Data = Array(records);
    run->Count = static_cast<int>(times.size());
    // An empty run needs a case of its own, since back() must not be called on an empty vector.
    run->Time = times.empty() ? 0.0f : times.back();
    return run;
}

// The name holds the vehicle as well as the level, and a file under another vehicle's name is
// refused.
const std::string ghostFile = "/Ghosts/ghost_Normal_Quarnel_Six_Wheeler_level01.bin";

/// A level that asks for a ghost, and keeps the player's runs.
class Racing : public LevelScene
{
public:
    // The scene saves finished runs, and its level holds a Ghost element. The Own_Quad template is
    // there for the tests that set the prefix to Own_ and load a ghost for a Quad.
    Racing()
        : LevelScene(
              R"({"name": "Ghosts", "components": [{"type": "GhostManager", "saveOnGameFinish": true}]})",
              {{"Levels/Quarnel/level01.document", Level01()},
               {"Moldins/PerLevel/Own_Quad.template.json",
                R"({"name": "Own", "children": [{"name": "Player", "components": [{"type": "GhostPlayer", "bodyTrans": "Body"}],
                    "children": [{"name": "Body"}]}]})"},
               {"Moldins/PerLevel/Ghost.template.json",
                R"({"name": "Ghost", "components": [{"type": "GhostLevelElement"}]})"}})
    {
    }

    /// Starts the level, and ends it after some seconds.
    void Drive(float seconds, GameResult result = GameResult::Finished)
    {
        Level().StartGame();
        Step(static_cast<int>(seconds / frameLength));
        Level().PlayEndGameAnimation(result);
        // The tests read the ghost's file right after this, so the run has to be written by the
        // time the end screen shows.
        EXPECT_TRUE(PlayUntil(GameState::EndGameScreen));
    }

    void Restart()
    {
        // The level looks for a saved ghost when it restarts, so a run just driven shows up as a
        // ghost after this and not before.
        Level().RestartLevel();
        EXPECT_TRUE(PlayUntil(GameState::WaitingForPlayer));
    }

    static std::string File() { return Folders::Current().persistent + ghostFile; }
    // Null as long as the level has no ghost.
    Ref<GhostPlayer> Ghost() const { return GhostManager::Instance()->ghostCar(); }

private:
    static LevelFile Level01()
    {
        VorurazIvoz::Levels::ElementParameterMap records;
        records.Set("recordGhostData", true);
        records.Set("delayStart", 0.1f);
        // The base has to be named, because Racing's own Drive, which takes seconds, hides the one
        // that builds a level.
        return LevelScene::Drive("level01").Place("Ghost", {}, records);
    }
};

/// As a mission ships with it.
void ReadWrittenRun(const std::string& file, GhostRecordsTable& run)
{
    ValueReader().Read(ReadJsonFile(file), TypeOf<GhostRecordsTable>(), &run);
    // A failed ASSERT leaves just this function. Callers wrap it in ASSERT_NO_FATAL_FAILURE so
    // that they stop too, and do not go on with a run that was not read.
    ASSERT_TRUE(run.IsSound());
}

} // namespace

TEST(GhostRun, IsShownBetweenItsRecords)
{
    // Places are counted in records. At 0.5 s the run is 0.3 s into the 0.4 s between records 2
    // and 3, which gives 2.75; beyond the end it stays at the last record, 3.
    const auto run = RunWithTimes({0.0f, 0.1f, 0.2f, 0.6f});
    for (const auto& [time, place] :
         {std::pair(0.0f, 0.0f), {0.15f, 1.5f}, {0.2f, 2.0f}, {0.5f, 2.75f}, {9.0f, 3.0f}})
    {
        EXPECT_NEAR(run->PlaceAt(time), place, 0.001f) << time;
    }
    // With no times to go by, the length is shared out among the records: 8 s over four is 2 s
    // each, so 5 s is 2.5.
    const auto withoutTimes = RunWithTimes({0, 0, 0, 0});
    withoutTimes->Time = 8;
    EXPECT_EQ(withoutTimes->PlaceAt(5.0f), 2.5f) << "in even steps";
    EXPECT_EQ(RunWithTimes({0})->PlaceAt(3.0f), 0.0f);
}

TEST(GhostRun, FromOutsideIsCheckedBeforeItIsUsed)
{
    EXPECT_TRUE(RunWithTimes({0, 1, 2})->IsSound());
    EXPECT_FALSE(RunWithTimes({})->IsSound());
    // Times that go backwards are refused.
    EXPECT_FALSE(RunWithTimes({0, 2, 1})->IsSound());
    auto run = RunWithTimes({0, 1, 2});
    // The count is kept apart from the records, and must agree with them: here it says four where
    // there are three.
    run->Count = 4;
    EXPECT_FALSE(run->IsSound());
    run = RunWithTimes({0, 1, 2});
    run->Data[1]->WheelsRotations_y = Array<float>();
    EXPECT_FALSE(run->IsSound());
    run = RunWithTimes({0, 1, 2});
    // NaN makes every ordered comparison false, so a bad position can slip past a plain check of
    // its range.
    run->Data[1]->BodyPosition_x = std::numeric_limits<float>::quiet_NaN();
    EXPECT_FALSE(run->IsSound());
    // This replaces the record with the NaN, so the missing record is now the one thing wrong with
    // the run.
    run->Data[1] = nullptr;
    EXPECT_FALSE(run->IsSound());
}

TEST(Ghost, IsTheBestOfThePlayersRuns)
{
    Racing race;
    EXPECT_EQ(race.Ghost(), nullptr);
    race.Drive(2.0f);
    const Bytes first = ReadFile(Racing::File());
    race.Restart();
    ASSERT_NE(race.Ghost(), nullptr);

    race.Drive(3.0f);
    EXPECT_EQ(ReadFile(Racing::File()), first) << "that was slower";
    race.Restart();
    // Quicker than the best run, but lost, so it must not be kept; the same second driven to a win
    // replaces the file below.
    race.Drive(1.0f, GameResult::Failed);
    EXPECT_EQ(ReadFile(Racing::File()), first) << "that was lost";
    race.Restart();
    race.Drive(1.0f);
    EXPECT_NE(ReadFile(Racing::File()), first);
}

TEST(Ghost, IsLeftOutAndNamedWhenItsFileIsOfNoUse)
{
    Racing race;
    // Text stands where the run belongs, so the restart finds a file that it cannot read as one.
    WriteFile(Racing::File(), "not a run");
    race.Restart();
    EXPECT_EQ(race.Ghost(), nullptr);
    EXPECT_TRUE(race.log.Has(LogKind::Warning,
                             "the ghost run " + Racing::File() + " is damaged, and left out"));

    const std::string other =
        Folders::Current().persistent + "/Ghosts/ghost_Normal_Quarnel_RIB_level01.bin";
    // The contents are still no run, yet the warning now speaks of another vehicle, so that is
    // told from the file's name.
    MoveFile(Racing::File(), other);
    race.Restart();
    EXPECT_EQ(race.Ghost(), nullptr);
    EXPECT_TRUE(race.log.Has(LogKind::Warning,
                             "the ghost run " + other + " is from another vehicle, and left out"));
}

TEST(Ghost, HasALookAndASpeedOfItsOwnWhereItsVehicleHasThem)
{
    Racing race;
    GhostManager& ghosts = *GhostManager::Instance();
    ghosts.ghostMoldinPrefix = "Moldins/PerLevel/Own_";
    ghosts.ghostSpeed = 2;
    // The run covers 10 m in 10 s. At a speed of 2 the ghost is at twice the level's time, so
    // after 1.5 s it has gone 3 m.
    ghosts.LoadGhost(VehicleType::Quad, RunWithTimes({0, 10}));
    ASSERT_NE(race.Ghost(), nullptr);
    EXPECT_EQ(race.Ghost()->Body().Name(), "Body");
    race.Ghost()->Play();
    race.Level().StartGame();
    race.Step(100);
    const float time = race.Level().ElapsedTime();
    EXPECT_GT(time, 1.0f);
    EXPECT_NEAR(race.Ghost()->Body().Position().z, 2 * time, 0.1f);

    // The root lies above the GhostPlayer's own object. A Ref reads as null once its object is
    // gone, so this shows that the whole template was removed and not just the player in it.
    const Ref<SceneObject> whole = &race.Ghost()->Transform().Root().Object();
    ghosts.DestroyCurrentGhost();
    EXPECT_EQ(whole, nullptr);
}

TEST(Ghost, StartsOnceForAVehicleThatTouchesItsLineWithSeveralColliders)
{
    // The handler is a plain function pointer, made with + from a lambda that can capture nothing,
    // so the counter has to be static.
    static int starts = 0;
    Racing race;
    GhostManager& ghosts = *GhostManager::Instance();
    ghosts.ghostMoldinPrefix = "Moldins/PerLevel/Own_";
    ghosts.LoadGhost(VehicleType::Quad, RunWithTimes({0, 10}));
    ASSERT_NE(race.Ghost(), nullptr);
    race.Ghost()->PlaybackStarted.Add(+[] { ++starts; });
    race.Level().StartGame();
    ghosts.PlayGhost(0.1f);
    // A second collider asks again while the delay of the first call is still running. The steps
    // below take play past the 0.1 s, and the two calls must give one start.
    ghosts.PlayGhost(0.1f);
    race.Step(20);
    EXPECT_EQ(starts, 1);
}

TEST(Ghost, ComesBackWithTheNextWonRunWhenItsFileWasDamaged)
{
    Racing race;
    race.Drive(1.0f);
    WriteFile(Racing::File(), "not a run");
    race.Restart();
    // A lost run must not take the damaged file's place either, so there is still no ghost after
    // the next restart.
    race.Drive(1.0f, GameResult::Failed);
    race.Restart();
    EXPECT_EQ(race.Ghost(), nullptr);
    race.Drive(2.0f); // no record, but there is no better run
    race.Restart();
    EXPECT_NE(race.Ghost(), nullptr);
}

TEST(Ghost, OfAnOpponentGoesBeforeTheLevelsOwn)
{
    static Ref<GhostPlayer> opponent;
    Racing race;
    GhostManager::Instance()->ghostMoldinPrefix = "Moldins/PerLevel/Own_";
    race.Drive(1.0f); // from now on the level has a ghost of its own
    // The handler runs during the restart and puts the opponent in place early. The level's own
    // saved run must then leave it alone, so the ghost found afterwards has to be this very one.
    race.Level().LevelPreload.Add(+[] {
        GhostManager::Instance()->LoadGhost(VehicleType::Quad, RunWithTimes({0, 10}));
        opponent = GhostManager::Instance()->ghostCar();
    });
    race.Restart();
    ASSERT_NE(opponent, nullptr);
    EXPECT_EQ(race.Ghost(), opponent);
}

TEST(Ghost, IsWrittenDownForAMissionToShipWith)
{
    const TemporaryFolder folder;
    const std::string file = folder.Path() + "/rival.run.json";
    GhostWriter writer(file);
    LevelScene scene;
    scene.Level().StartGame();
    for (int frame = 0; frame < 1000; ++frame)
    {
        // The car moves 2 cm a frame along z, and so comes to about 20 m in 1000 frames, with x
        // held at 50. Each place is stepped before the writer notes it.
        scene.Car().Transform().SetPosition({50, 0, static_cast<float>(frame) / 50});
        scene.Step();
        writer.Note();
    }
    writer.Write("level01");

    GhostRecordsTable run;
    ASSERT_NO_FATAL_FAILURE(ReadWrittenRun(file, run));
    EXPECT_LT(run.Time, scene.Level().ElapsedTime()) << "only a good player can win";
    // The record before the last is still on the driven line; the last has been moved aside, more
    // than 2 m from x = 50.
    EXPECT_NEAR(run.Data[run.Data.Size() - 2]->Position().z, 20, 2);
    EXPECT_GT(run.Data[run.Data.Size() - 1]->Position().x, 52) << "out of the player's way";
}

TEST(Ghost, OfABoatStaysOnTheWaterWhileThePlayersHeels)
{
    const TemporaryFolder folder;
    const std::string file = folder.Path() + "/rival.run.json";
    GhostWriter writer(file);
    LevelScene scene;
    // The Boat component is what sets this car apart from the one in the test before.
    scene.Car().Object().AddComponent<Boat>();
    scene.Level().StartGame();
    for (int frame = 0; frame < 200; ++frame)
    {
        // The boat stays at the origin and tips from 10 degrees on one side to 10 on the other
        // every 50 frames. The written height must not follow that.
        scene.Car().Transform().SetPose({}, Quaternion::Euler(2, 90, frame % 100 < 50 ? 10 : -10));
        scene.Step();
        writer.Note();
    }
    writer.Write("level01");

    GhostRecordsTable run;
    ASSERT_NO_FATAL_FAILURE(ReadWrittenRun(file, run));
    for (std::size_t index = 0; index < run.Data.Size(); ++index)
    {
        EXPECT_NEAR(run.Data[index]->Position().y, 0, 0.01f);
    }
}

TEST(Challenge, IsReadFromItsTextsOrRefused)
{
    const LevelScene scene;
    // The first number gives the vehicle and the second the seed, while the level comes from the
    // other text. Written out again, the two numbers must give the same text.
    const auto challenge = MultiplayerData::TryParsePrimaryData("121:5", "Quarnel_level01");
    ASSERT_TRUE(challenge);
    EXPECT_EQ(challenge->enemyVehicle, VehicleType::Quad);
    EXPECT_EQ(challenge->randomSeed, 5);
    EXPECT_EQ(challenge->levelName, "level01");
    EXPECT_EQ(challenge->GeneratePrimaryData(), "121:5");
    // Too few parts, too many, or one that is no number: none of these may give a challenge.
    for (const char* text : {"", "121", "121:5:6", "121:x"})
    {
        EXPECT_FALSE(MultiplayerData::TryParsePrimaryData(text, "Quarnel_level01")) << text;
    }
    // A category is a known mode and a level, joined by one underscore. A second underscore, an
    // unknown mode or a path in the level's place is refused.
    for (const char* text : {"", "level01", "Quarnel_level_01", "Other_level01", "Quarnel_../x"})
    {
        EXPECT_FALSE(MultiplayerData::TryParseCategory(text)) << text;
    }
}

TEST(Challenge, AtRandomLeavesOutWhatHasNone)
{
    using PluginAgents::PellorAsyncMultiplayer::PellorAsyncMultiplayerData;
    const LevelScene scene;
    const std::vector<std::string> levels =
        LevelDataManager::Instance().GetLevelList(GameMode::Quarnel, false);
    ASSERT_FALSE(levels.empty());
    for (const std::string& level : levels)
    {
        // Every level of the mode but the first is ignored, so a draw that falls on this mode can
        // give just that one.
        if (level != levels.front())
        {
            PellorAsyncMultiplayerData::ignoredLevels->push_back({GameMode::Quarnel, level});
        }
    }
    // The draw is random, so it is repeated to give an ignored level a fair chance to turn up.
    // Draws from other modes pass as they are.
    for (int draw = 0; draw < 20; ++draw)
    {
        const MultiplayerData match = PellorAsyncMultiplayerManager::SelectRandomMatchData();
        EXPECT_TRUE(match.gameMode != GameMode::Quarnel || match.levelName == levels.front());
    }
}
