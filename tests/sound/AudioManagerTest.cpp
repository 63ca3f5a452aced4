/*
 * Checks how the AudioManager shares out its sources and falls silent when the game pauses. The
 * fixture builds a scene with one manager and four sources, of which the first plays the music and
 * the others take the sounds. Tests then set the pause directly or through a system window, step
 * the scene and look at the volumes, at AudioListener or at recorded samples.
 */
#include "game/sound/AudioManager.h"

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/AudioSystem.h"
#include "engine/scene/TimeHold.h"
#include "game/ui/dialogs/SystemWindow.h"
#include "tests/support/GameScene.h"
#include "tests/support/Sounds.h"

#include <gtest/gtest.h>

#include <algorithm>

using engine::AudioListener;
using engine::AudioSource;

namespace
{

class AudioManagerTest : public testing::Test
{
protected:
    AudioManagerTest()
    {
        audio.SetMusicVolume(0.8f);
        scene.Step(5);
    }

    GameScene scene{R"({"name": "Audio", "components": [{"type": "AudioManager"},
        {"type": "AudioSource"}, {"type": "AudioSource"}, {"type": "AudioSource"}, {"type": "AudioSource"}]})"};
    // Members are built in the order of their declaration: the scene has to come first, as it
    // creates the manager that this line and the next one use.
    AudioManager& audio = *AudioManager::Instance();
    std::vector<engine::Ref<AudioSource>> sources = audio.GetComponents<AudioSource>();
};

/// What the phone shows in front of the game.
class Notice final : public SystemWindow
{
public:
    Notice() : SystemWindow(0) {}
    using SystemWindow::HoldGame;
    using SystemWindow::LetGameGoOn;
};

} // namespace

TEST_F(AudioManagerTest, FadesEvenlyToAPauseAtAnyFrameRate)
{
    for (const int framesPerSecond : {20, 100})
    {
        const double frame = 1.0 / framesPerSecond;
        audio.SetPause(true);
        // A quarter of a second is half of the fade: at 20 frames a second 5 steps of 0.05 s. One
        // such step moves the volume by 0.1, which the tolerance allows for.
        scene.Step(framesPerSecond / 4, frame);
        EXPECT_NEAR(AudioListener::Volume(), 0.5f, 0.11f) << framesPerSecond;
        EXPECT_NEAR(sources[0]->volume, 0.4f, 0.09f) << "the music fades with the rest";
        EXPECT_FALSE(AudioListener::IsPaused());
        // The extra frame takes the time past the half second, where the fade ends and the
        // listener stops.
        scene.Step(framesPerSecond / 4 + 1, frame);
        EXPECT_TRUE(AudioListener::IsPaused());

        audio.SetPause(false);
        EXPECT_EQ(AudioListener::Volume(), 1.0f);
        EXPECT_EQ(sources[0]->volume, 0.0f) << "the music does not come back with a bang";
        // The music needs at most 0.1 s to return: 2 frames at 20 a second, 6 at 100.
        scene.Step(1 + framesPerSecond / 20, frame);
        EXPECT_FLOAT_EQ(sources[0]->volume, 0.8f);
    }
}

TEST_F(AudioManagerTest, ASoundLeavesThoseBeforeItAlone)
{
    for (const char* sound : {"one", "two", "three"})
    {
        audio.Play(ProvideTone(sound, 1.0f));
    }
    // Three sounds without a step between them must end up on three sources; the first one is left
    // to the music.
    EXPECT_TRUE(sources[1]->IsPlaying() && sources[2]->IsPlaying() && sources[3]->IsPlaying());
}

TEST_F(AudioManagerTest, AnExplosionRingsOutEvenlyWhileAllElseFallsSilent)
{
    engine::AudioSystem& ears = scene.world.AddSystem(
        std::make_unique<engine::AudioSystem>(engine::AudioSystem::Output::Memory));
    // Steps one frame and returns the peak of the samples recorded for the same 0.02 s.
    const auto listen = [&] {
        scene.Step(1, 0.02);
        return std::ranges::max(ears.Record(0.02f));
    };
    audio.Play(ProvideTone("explosion", 2.0f));
    // The first frame is thrown away, and the second gives the loudness to compare with.
    listen();
    const float loudness = listen();
    EXPECT_GT(loudness, 0.1f);

    audio.SetPause(true);
    // 40 frames are 0.8 s, longer than the fade of half a second, so both the fade and the silence
    // after it are covered.
    for (int frame = 0; frame < 40; ++frame)
    {
        EXPECT_NEAR(listen(), loudness, 0.02f) << frame;
    }
}

TEST_F(AudioManagerTest, IsSilentBehindASystemWindowButNotWheneverTimeStands)
{
    // Time is held until the end of the test, so the later change of the pause can only come from
    // the window.
    engine::TimeHold replay("replay");
    replay.Stop();
    scene.Step(50);
    EXPECT_FALSE(audio.Pause());

    Notice notice;
    notice.HoldGame();
    scene.Step(50);
    EXPECT_TRUE(audio.Pause());
    notice.LetGameGoOn();
    scene.Step();
    EXPECT_FALSE(audio.Pause());
}

TEST_F(AudioManagerTest, ALevelThatLoadsBehindASystemWindowIsNeverHeard)
{
    Notice notice;
    notice.HoldGame();
    scene.world.Scenes().Load("game");
    // A single frame has to be enough here, with no time for a fade.
    scene.Step();
    EXPECT_TRUE(AudioListener::IsPaused());
}

TEST_F(AudioManagerTest, PlaysOnBehindASystemWindowInMenus)
{
    // Without a level the scene counts as a menu, where a system window does not pause the sound.
    engine::Destroy(scene.Level().Object());
    Notice notice;
    notice.HoldGame();
    scene.Step(50);
    EXPECT_FALSE(audio.Pause());
}
