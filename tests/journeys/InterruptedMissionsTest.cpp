/*
 * Plays each campaign mission with a capable driver and disturbs it once in every step, then
 * expects three stars all the same. The test's condition runs once a frame: it lets the driver
 * play, watches the level's clock and calls Interrupt when the drawn moment has come. Interrupt
 * picks an entry of ways that suits the step and calls it through a member pointer. Such a method
 * steps the game itself, in a PlayUntil within the outer one, until the driver can take over
 * again. Ways that load the level anew also replace the driver.
 */
#include "engine/render/Screen.h"
#include "engine/scene/TimeHold.h"
#include "game/campaign/MissionDriver.h"
#include "game/level/CrashHandling.h"
#include "game/level/GameSettings.h"
#include "game/rewind/GameStateRecorder.h"
#include "tests/journeys/Launch.h"
#include "tests/support/Chance.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

using CrashContext = CrashHandling::CrashContext;

/// Drives well, but something comes between once in each step. What it is, and when, follows from
/// the sequence of chance.
class InterruptedMissions : public testing::TestWithParam<std::string>
{
protected:
    // Decides which interruptions suit a step; see DoingIn and Way::during.
    enum class Doing
    {
        Looking, ///< through binoculars
        Driving,
        Flying
    };

    // An entry that names no kinds of step suits all three, through the default of during.
    struct Way
    {
        const char* name;
        void (InterruptedMissions::*happen)();
        std::vector<Doing> during = {Doing::Looking, Doing::Driving, Doing::Flying};
    };
    static const std::vector<Way> ways;

    void GoBackALittle()
    {
        Crash();
        GoBackBy(chance.Float(0.1f, 3.0f));
    }
    // The 1000 s are more than any recording needs: GoBackBy stops at the recording's start.
    void GoBackToTheStart()
    {
        Crash();
        GoBackBy(1000.0f);
    }
    // Escape in the rewind window declines the rewind, which leads to the end screen and its Retry
    // button.
    void GiveUpAndTryAgain()
    {
        Crash();
        Press(Key::Escape);
        ASSERT_TRUE(game.PlayUntil(GameState::EndGameScreen));
        game.Step(50);
        game.Tap("EndGameMenu/Panel/Failure/Retry");
        BeginAnew();
    }
    void Pause()
    {
        Press(Key::Escape);
        ASSERT_TRUE(game.PlayUntilOpen("PauseMenu"));
        DriveOn();
    }
    void BeginAgain()
    {
        Press(Key::Escape);
        ASSERT_TRUE(game.PlayUntilOpen("PauseMenu"));
        game.Tap("PauseMenu/Panel/Restart");
        BeginAnew();
    }
    // Focus goes before the pause and comes back after it. A single step of 60 s stands for the
    // time away, and the game must then show its pause menu by itself.
    void LeaveTheProgram()
    {
        constexpr double minute = 60;
        game.world.SetFocused(false);
        game.world.SetPaused(true);
        game.Step(1, minute);
        game.world.SetPaused(false);
        game.world.SetFocused(true);
        ASSERT_TRUE(game.PlayUntilOpen("PauseMenu"));
        DriveOn();
    }
    // The usual size is read first, since Screen reports the swapped one in between: 1280 x 720
    // becomes 720 x 1280 for ten frames and then 1280 x 720 again.
    void TurnThePhone()
    {
        const Resolution usual{Screen::Width(), Screen::Height()};
        Screen::SetResolution(usual.height, usual.width, false);
        game.Step(10);
        Screen::SetResolution(usual.width, usual.height, false);
    }
    void LookFromElsewhere() { Press(KeyOf('c')); }
    // Stopped time is the sign that the map has opened. Only then does the same key close it;
    // otherwise a second press could open it and leave the clock standing.
    void OpenTheMap()
    {
        Press(KeyOf('m'));
        if (TimeHold::IsStopped()) // it opens only where its button is, once that has come
        {
            Press(KeyOf('m'));
        }
    }
    // Waits for nothing: what follows is left to the driver's next frames.
    void CrashInTheAir() { Level().CallCrashHandling(CrashContext::RegularCrash); }
    void LeaveTheArea()
    {
        Level().StartCrashHandlingProcess(CrashContext::EndAreaCrash, 1.0f);
        // Either a rewind begins or the level leaves CheckingContinue in another way. GoBackBy may
        // follow only the first, as it waits for the rewind window.
        const auto isDecided = [&] {
            return GameStateRecorder::IsGoingBack() || !game.IsAt(GameState::CheckingContinue);
        };
        ASSERT_TRUE(game.PlayUntil(isDecided));
        if (GameStateRecorder::IsGoingBack())
        {
            GoBackBy(0.5f);
        }
    }

    static GameManager& Level() { return *GameManager::Instance(); }

    // Key down and key up get frames of their own, so that a second press of the same key counts
    // as a new one.
    void Press(Key key)
    {
        game.input->Hold(key);
        game.Step(2);
        game.input->Release(key);
        game.Step(2);
    }

    // A failed ASSERT leaves only this method; the caller still goes on to its next line.
    void Crash()
    {
        Level().CallCrashHandling(CrashContext::RegularCrash);
        ASSERT_TRUE(game.PlayUntilOpen("TimeRewind"));
    }

    /// And drives on from there.
    void GoBackBy(float seconds)
    {
        const GameStateRecorder& recorder = *GameStateRecorder::Instance();
        ASSERT_TRUE(game.PlayUntilOpen("TimeRewind"));
        // Never before the recording's start, which the clock could not reach: at 10 s with a
        // start at 0.5 s, going back 3 s ends at 7 s, and going back 1000 s at 0.5 s.
        const float end = std::max(Level().ElapsedTime() - seconds, recorder.RecordingStartTime());
        game.input->Hold(Key::Left);
        EXPECT_TRUE(game.PlayUntil([&] { return Level().ElapsedTime() <= end; }));
        game.input->Release(Key::Left);
        game.Step();
        Press(KeyOf('r'));
        EXPECT_EQ(recorder.State(), RecorderState::Recording);
    }

    void DriveOn()
    {
        game.Tap("PauseMenu/Panel/Resume");
        EXPECT_TRUE(game.PlayUntil([] { return !Level().IsPaused(); }));
    }

    // The old driver was in the middle of the mission, so a fresh one replaces it. Begin is not
    // called, because the level is already loading without the menu.
    void BeginAnew()
    {
        EXPECT_TRUE(game.PlayUntil([] { return Level().IsLoadingLevel(); }));
        driver.emplace(*game.input, mission);
    }

    // An aeroplane counts first, whatever vehicle the step names.
    static Doing DoingIn(const Mission::Step& step)
    {
        return !step.aeroplane.empty()                   ? Doing::Flying
               : step.vehicle == VehicleType::Binoculars ? Doing::Looking
                                                         : Doing::Driving;
    }

    /// How long after the start of a step it happens, s.
    float Moment(const Mission::Step& step)
    {
        constexpr float toFind = 0.2f; // s, in the binoculars
        const Doing doing = DoingIn(step);
        // Dividing by a high speed keeps the moment early enough to fall within the step: 140 m on
        // the road give 1 + 140 / 14 = 11 s, and a fraction of 0.5 makes that 5.5 s.
        const float fastest = doing == Doing::Flying ? 95.0f : 14.0f; // m/s
        return chance.Fraction() *
               (doing == Doing::Looking ? toFind : 1.0f + step.Length() / fastest);
    }

    void Interrupt(const Mission::Step& step)
    {
        // A copy, from which the ways that don't suit this step are struck out. Each kind of step
        // must keep at least one, or there is nothing to pick.
        std::vector<Way> possible = ways;
        std::erase_if(possible, [&](const Way& way) {
            return std::ranges::find(way.during, DoingIn(step)) == way.during.end();
        });
        const int number = chance.Int(0, static_cast<int>(possible.size()));
        const Way& way = possible[static_cast<std::size_t>(number)];
        // Printed before the way happens, since that may replace the driver and with it the
        // whereabouts.
        std::cout << way.name << " in " << driver->Whereabouts() << "\n";
        // Nobody calls the driver's Play during the interruption, so keys it still held would stay
        // down and mix with those pressed here.
        driver->LetGo();
        (this->*way.happen)();
    }

    // The order of these members matters: game is built from device and chance, and driver, which
    // is given game's input, is destroyed before game.
    Random chance{SequenceOfChance(GetParam())};
    const TemporaryFolder device;
    // The game draws from a Random of its own with the same seed, so its draws don't shift those
    // of the test.
    Launch game{FolderOfAPlayer(device), {.random = std::make_shared<Random>(chance.Seed())}};
    const Mission mission = Mission::Load(GetParam());
    std::optional<MissionDriver> driver;
};

const std::vector<InterruptedMissions::Way> InterruptedMissions::ways{
    {"GoBackALittle", &InterruptedMissions::GoBackALittle, {Doing::Driving}},
    {"GoBackToTheStart", &InterruptedMissions::GoBackToTheStart, {Doing::Driving}},
    {"GiveUpAndTryAgain", &InterruptedMissions::GiveUpAndTryAgain, {Doing::Driving}},
    {"CrashInTheAir", &InterruptedMissions::CrashInTheAir, {Doing::Flying}},
    {"Pause", &InterruptedMissions::Pause},
    {"BeginAgain", &InterruptedMissions::BeginAgain},
    {"LeaveTheProgram", &InterruptedMissions::LeaveTheProgram},
    {"TurnThePhone", &InterruptedMissions::TurnThePhone},
    {"LookFromElsewhere", &InterruptedMissions::LookFromElsewhere},
    {"OpenTheMap", &InterruptedMissions::OpenTheMap, {Doing::Driving}},
    {"LeaveTheArea", &InterruptedMissions::LeaveTheArea, {Doing::Driving, Doing::Flying}}};

} // namespace

TEST_P(InterruptedMissions, AreWonLikeAnyOther)
{
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    ChooseDeviceClass(chance);
    driver.emplace(*game.input, mission);
    driver->Begin();

    // Also the index of the step that is to be interrupted next. It only grows, so a step that is
    // played again after a restart is not interrupted again.
    std::size_t interrupted = 0; // steps
    std::optional<float> moment; // on the level's clock
    const auto isOver = [&] {
        driver->Play();
        // The level's name must match too: after a step's interruption, the next one waits until
        // the level of the following step is being played.
        if (interrupted < mission.steps.size() && game.IsAt(GameState::Playing) &&
            !Level().IsPaused() &&
            GameSettings::Instance().levelSettings.LevelName() == mission.LevelOf(interrupted))
        {
            const Mission::Step& step = mission.steps[interrupted];
            const float now = Level().ElapsedTime();
            // Drawn once, in the first frame that gets here, and then kept until it has passed.
            moment = moment ? moment : now + Moment(step);
            if (now >= *moment)
            {
                // Cleared before the interruption, which may turn the clock back or load another
                // level.
                moment.reset();
                ++interrupted;
                Interrupt(step);
            }
        }
        // Read through the optional, so that it is the new driver's result if Interrupt has
        // replaced the driver.
        return driver->Result().isOver;
    };
    // Counts only the frames of the outer loop; those that an interruption plays are not included.
    constexpr double patience = 1200; // s
    EXPECT_TRUE(game.PlayUntil(isOver, patience)) << driver->Whereabouts();
    EXPECT_EQ(driver->Result().stars, 3) << driver->Result().ToText();
    EXPECT_EQ(interrupted, mission.steps.size());
}

INSTANTIATE_TEST_SUITE_P(Campaign, InterruptedMissions,
                         testing::ValuesIn(Mission::List(RepositoryFolder() + "/content")),
                         [](const auto& mission) { return mission.param; });
