/*
 * Puts vehicles on water and checks how the drive ends or what the player is told. The tests start
 * a mission, wait until it can be driven and then set the vehicle's position directly instead of
 * steering it there. From then on the game itself must notice the water, either by changing its
 * state or by opening the window for a rewind. The last test goes on after a rewind and expects a
 * different reason the second time.
 */
#include "engine/scene/Find.h"
#include "engine/sprites/SpriteFont.h"
#include "game/campaign/MissionDriver.h"
#include "game/level/CrashHandling.h"
#include "game/rewind/GameStateRecorder.h"
#include "tests/journeys/Launch.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// Where somebody who drives a mission leaves the land.
struct Shore
{
    const char* mission;
    Vector3 place;
};

class Sea : public testing::TestWithParam<Shore>
{
};

} // namespace

TEST_P(Sea, EndsTheDriveOfWhoeverCannotSwim)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver(*game.input, Mission::Load(GetParam().mission)).Begin();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    // The key is held so that the game goes from waiting to playing; the vehicle is moved only
    // once that has happened.
    game.input->Hold(Key::Up);
    ASSERT_TRUE(game.PlayUntil(GameState::Playing));
    GameManager::Instance()->Vehicle()->Transform().SetPosition(GetParam().place);
    EXPECT_TRUE(game.PlayUntil(GameState::CheckingContinue));
    // The state alone would also fit another kind of crash, so the context is checked as well.
    EXPECT_EQ(CrashHandling::Instance()->CurrentCrashContext(),
              CrashHandling::CrashContext::EndAreaCrash);
}

INSTANTIATE_TEST_SUITE_P(Places, Sea,
                         testing::Values(Shore{"level44", {0, 1, -60}}, // off the quay
                                         Shore{"level52", {0, 1, -205}},
                                         Shore{"level52", {-72, 66, 270}}, // the tarn
                                         Shore{"level11", {250, 1, -60}},
                                         Shore{"level38", {0, 1, -100}}), // a port without a bottom
                         [](const auto& shore) {
                             // Test names must be unique and level52 occurs twice, so the index is
                             // appended: its two shores become level521 and level522.
                             return shore.param.mission + std::to_string(shore.index);
                         });

TEST(Island, HasASeaThatBearsAeroplanesOnly)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver(*game.input, Mission::Load("level19")).Begin();
    ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    for (const char* step : {"by aeroplane", "by ambulance"})
    {
        SCOPED_TRACE(step);
        // Each round loads the level again and waits until it is ready; the trace tells which of
        // the two failed. Only after both is the vehicle put on the sea.
        GameManager::Instance()->LoadLevel(true);
        ASSERT_TRUE(game.PlayUntil(GameState::WaitingForPlayer));
    }
    GameManager::Instance()->StartGame();
    GameManager::Instance()->Vehicle()->Transform().SetPosition({300, 1, -3000});
    EXPECT_TRUE(game.PlayUntil(GameState::CheckingContinue));
}

TEST(Lake, IsNotTakenForTheWaveThatFollows)
{
    const TemporaryFolder device;
    Launch game(FolderOfAPlayer(device));
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    MissionDriver driver(*game.input, Mission::Load("level59"));
    driver.Begin();
    ASSERT_TRUE(game.PlayUntil(
        [&] {
            driver.Play();
            // The clock must be past 3 so that the later rewind to 2 lands before the vehicle was
            // put into the lake.
            return game.IsAt(GameState::Playing) && GameManager::Instance()->ElapsedTime() > 3;
        },
        60));
    driver.LetGo();
    // Waits for the window before reading its text. It uses EXPECT because a fatal assertion can't
    // stand in a lambda that returns a value.
    const auto reasonToRewind = [&] {
        EXPECT_TRUE(game.PlayUntilOpen("TimeRewind"));
        return FindObject("TimeRewind")->GetComponentInChildren<SpriteFont>()->Text();
    };
    GameManager::Instance()->Vehicle()->Transform().SetPosition({-72, 66, 270});
    EXPECT_EQ(reasonToRewind(), "You cannot go on there. Go back a little.");

    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    recorder.SetTime(2);
    recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    // The driver let go of the keys earlier, so the vehicle gets no input after the rewind and the
    // wave can reach it.
    game.Step(60);
    EXPECT_EQ(reasonToRewind(), "The wave caught you. Go back, and hurry!") << "who waits for it";
}
