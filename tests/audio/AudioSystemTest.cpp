/*
 * Lets an AudioSystem mix into memory and measures what comes out: levels on each side, steps
 * between samples, pitch and echoes. A test changes a source or the listener, steps the world so
 * that the system takes the change up, and records the following stretch. Levels glide to their
 * new value, so many tests throw one recording away before they measure. The last test opens real
 * speakers instead, to see when a failed attempt is repeated.
 */
#include "engine/audio/AudioSystem.h"

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/EchoFilter.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "tests/support/Sounds.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

struct Loudness
{
    float left = 0.0f;
    float right = 0.0f;
    float Sum() const { return left + right; }
};

/// Hears what the listener hears.
class AudioSystemTest : public testing::Test
{
protected:
    AudioSystemTest()
    {
        listener.Transform().SetPosition({10, 0, 0});
        source.SetClip(ProvideTone("hum", 1.0f));
        source.SetLooping(true);
        source.minDistance = 2.0f;
    }

    /// The mean level on each side, over a stretch of time after the next frame.
    Loudness Listen(float seconds = 0.2f)
    {
        test.Step();
        const std::vector<float> samples = audio.Record(seconds);
        Loudness loudness;
        // Samples come in pairs, left before right.
        for (std::size_t index = 0; index < samples.size(); index += 2)
        {
            loudness.left += std::abs(samples[index]);
            loudness.right += std::abs(samples[index + 1]);
        }
        const float count = static_cast<float>(samples.size() / 2);
        return {loudness.left / count, loudness.right / count};
    }

    // The order matters: the world has to exist before the system, the listener and the source are
    // added to it.
    TestWorld test;
    AudioSystem& audio =
        test.world.AddSystem(std::make_unique<AudioSystem>(AudioSystem::Output::Memory));
    AudioListener& listener = test.Add<AudioListener>();
    AudioSource& source = test.Add<AudioSource>();
};

} // namespace

TEST_F(AudioSystemTest, HearsWhereASoundComesFromAndHowFarItIs)
{
    EXPECT_EQ(Listen().Sum(), 0.0f);
    // Two metres to the right of the listener, who stands at 10. That is just the source's
    // minDistance, so it is heard at full level.
    source.Transform().SetPosition({12, 0, 0});
    source.Play();
    const Loudness near = Listen();
    EXPECT_GT(near.right, 2.0f * near.left);

    listener.Transform().SetEulerAngles({0, 180, 0});
    // Thrown away, as it still holds the glide from the old place to the new one.
    Listen();
    const Loudness turned = Listen();
    EXPECT_GT(turned.left, 2.0f * turned.right);

    source.Transform().SetPosition({18, 0, 0});
    Listen();
    // The level falls with minDistance divided by distance: 2 m of 8 m leave a quarter.
    EXPECT_NEAR(Listen().Sum(), turned.Sum() / 4.0f, 0.02f);

    source.Stop();
    Listen();
    EXPECT_EQ(Listen().Sum(), 0.0f);
}

TEST_F(AudioSystemTest, LoopsBeginStandStillAndEndWithoutAClick)
{
    constexpr int rate = 22050;
    // Every value is 16000, about 0.49 of full scale, so the clip has no steps of its own and each
    // change in the output comes from the way it is faded. A sudden start would be a step of 0.49.
    source.SetClip(Resources::Provide<AudioClip>(
        "level", std::make_unique<AudioClip>(std::vector<std::int16_t>(rate, 16000), 1, rate)));
    source.isInSpace = false;

    // Kept from one change to the next, so that a jump between two recordings is noticed as well.
    float last = 0.0f;
    const auto change = [&](auto&& makeChange, bool isHeardAfterwards) {
        makeChange();
        float largestStep = 0.0f;
        for (int frame = 0; frame < 5; ++frame)
        {
            test.Step(1, frame == 0 ? 0.0 : 0.02); // a loop is heard from its first value on
            const std::vector<float> samples = audio.Record(0.02f);
            for (std::size_t index = 0; index < samples.size(); index += 2)
            {
                largestStep = std::max(largestStep, std::abs(samples[index] - last));
                last = samples[index];
            }
        }
        // With steps below 0.01 the way from silence to 0.49 takes at least 49 samples, and it
        // must be done within the five recordings.
        EXPECT_LT(largestStep, 0.01f);
        EXPECT_EQ(last > 0.3f, isHeardAfterwards);
    };
    // The second round starts the source again after a Stop, which has to be as smooth as the
    // first start.
    for (int round = 0; round < 2; ++round)
    {
        change([&] { source.Play(); }, true);
        change([&] { source.Pause(); }, false);
        change([&] { source.Resume(); }, true);
        change([] { AudioListener::SetPaused(true); }, false);
        change([] { AudioListener::SetPaused(false); }, true);
        change([&] { source.Stop(); }, false);
    }
}

TEST_F(AudioSystemTest, ATuneGoesOnWithoutItsFirstPlayerAndComesBackAfterItsLast)
{
    source.SetClip(ProvideTone("tune", 30.0f));
    AudioSource& other = test.Add<AudioSource>();
    other.SetClip(source.Clip());
    other.SetLooping(true);
    source.Play();
    other.Play();
    EXPECT_GT(Listen().Sum(), 0.0f);
    // Both sources share one clip. Stopping the one that began first must not silence the other,
    // and once both have stopped a new Play must be heard again.
    source.Stop();
    Listen();
    EXPECT_GT(Listen().Sum(), 0.0f);
    other.Stop();
    Listen();
    EXPECT_EQ(Listen().Sum(), 0.0f);
    source.Play();
    Listen();
    EXPECT_GT(Listen().Sum(), 0.0f);
}

TEST_F(AudioSystemTest, FollowsTheListenersVolumeAndPause)
{
    AudioSource& music = test.Add<AudioSource>();
    music.SetClip(source.Clip());
    music.SetLooping(true);
    music.isInSpace = false;
    music.ignoresListenerVolume = true;
    music.Play();
    Listen();
    // The yardstick for the rest of the test: the music by itself, after its fade-in.
    const float alone = Listen().Sum();
    source.isInSpace = false;
    source.Play();
    EXPECT_GT(Listen().Sum(), 1.5f * alone);
    AudioListener::SetVolume(0.0f);
    Listen();
    // Only the source obeys the volume, so the music is left at its old level.
    EXPECT_NEAR(Listen().Sum(), alone, 0.01f);
    AudioListener::SetPaused(true);
    Listen();
    // Ignoring the volume does not exempt the music from a pause.
    EXPECT_EQ(Listen().Sum(), 0.0f);
    AudioListener::SetPaused(false);
    Listen();
    EXPECT_NEAR(Listen().Sum(), alone, 0.01f);
    // Both sources have to count again for the last comparison, which expects more than the music
    // alone.
    AudioListener::SetVolume(1.0f);

    audio.SetMuted(true);
    // Takes up the fade, so that the next recording can be compared with exactly zero.
    audio.Record(0.1f);
    EXPECT_EQ(Listen().Sum(), 0.0f) << "the player is elsewhere";
    audio.SetMuted(false);
    Listen();
    EXPECT_GT(Listen().Sum(), alone);
}

TEST_F(AudioSystemTest, AnApproachingSoundIsHigherUnlessItsDopplerLevelIsZero)
{
    // Half waves that are heard while the source comes nearer at 60 m/s.
    const auto approach = [this] {
        source.Play();
        std::vector<float> heard;
        for (int frame = 0; frame < 25; ++frame)
        {
            const float distance = 100.0f - 60.0f * 0.02f * static_cast<float>(frame);
            source.Transform().SetPosition(listener.Transform().Position() +
                                           Vector3{0, 0, distance});
            test.Step();
            const std::vector<float> samples = audio.Record(0.02f);
            heard.insert(heard.end(), samples.begin(), samples.end());
        }
        int crossings = 0;
        // Leaves out the first quarter of a second, in which the pitch may still be settling.
        for (std::size_t index = heard.size() / 2; index + 2 < heard.size(); index += 2)
        {
            // Counts the way up through zero, once per wave, on one channel.
            crossings += heard[index] <= 0.0f && heard[index + 2] > 0.0f ? 1 : 0;
        }
        // The second half of 25 frames of 0.02 seconds lasts a quarter of a second, so four times
        // its waves are the waves per second. One wave more or less makes 4 Hz, and the tolerance
        // of 12 allows for three.
        return static_cast<float>(crossings) * 4.0f;
    };
    // The source comes from 100 m to about 71 m and so stays within minDistance: it gets higher
    // but not louder.
    source.minDistance = 200.0f;
    // With sound at 343.3 m/s this expects about 533 Hz for the tone of 440 Hz.
    EXPECT_NEAR(approach(), 440.0f * 343.3f / (343.3f - 60.0f), 12.0f);
    source.dopplerLevel = 0.0f;
    EXPECT_NEAR(approach(), 440.0f, 12.0f);
}

TEST_F(AudioSystemTest, AnEchoFollowsItsSound)
{
    source.Object().AddComponent<EchoFilter>().delay = 350.0f;
    source.isInSpace = false;
    source.SetLooping(false);
    source.SetClip(ProvideTone("click", 0.05f));
    source.Play();
    // The recordings follow each other: 0 to 0.1 seconds holds the click, 0.1 to 0.3 nothing, and
    // 0.3 to 0.4 the echo that starts at 0.35.
    EXPECT_GT(Listen(0.1f).Sum(), 0.0f);
    EXPECT_LT(Listen(0.2f).Sum(), 1e-3f);
    EXPECT_GT(Listen(0.1f).Sum(), 0.01f) << "comes back after 350 ms";
}

TEST(Speakers, ThatCannotBeOpenedAreTriedAgainOnlyWithANewSoundServer)
{
    const TemporaryFolder runtime;
    // Both variables have to be set before the system is made, since it tries the speakers at
    // once. The empty folder keeps a sound server of this machine out of the test.
    setenv("XDG_RUNTIME_DIR", runtime.Path().c_str(), 1);
    setenv("ALSOFT_DRIVERS", "oss", 1); // which complains of each try
    TestWorld test;
    const auto complaints = [](auto&& happens) {
        testing::internal::CaptureStderr();
        happens();
        return !testing::internal::GetCapturedStderr().empty();
    };
    const auto minutesPass = [&test] { test.Step(200, 1.0); };
    EXPECT_TRUE(complaints([&] { test.world.AddSystem(std::make_unique<AudioSystem>()); }));
    EXPECT_FALSE(complaints(minutesPass));
    // The file stands where PulseAudio puts its socket, so it looks like a server that has just
    // started. Nothing answers there, hence one more complaint and then quiet again.
    WriteFile(runtime / "pulse/native", "");
    EXPECT_TRUE(complaints(minutesPass));
    EXPECT_FALSE(complaints(minutesPass));
}
