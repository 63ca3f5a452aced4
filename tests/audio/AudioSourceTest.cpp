/*
 * Checks when an AudioSource counts as playing, with no sound system in the world. The tests move
 * the clock by hand and ask the source, which works out from the passed time, its pitch and its
 * pauses how far its clip has come. The clip lasts one second, so steps of 0.9 and 0.2 seconds
 * look just before and just after its end.
 */
#include "engine/audio/AudioSource.h"

#include "engine/audio/AudioListener.h"
#include "engine/core/TypeBuilder.h"
#include "tests/support/Sounds.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

class AudioSourceTest : public testing::Test
{
protected:
    AudioSourceTest() { source.SetClip(ProvideTone("beep", 1.0f)); }

    // Declared before the source, since members are made in this order and the source is added to
    // this world.
    TestWorld test;
    AudioSource& source = test.Add<AudioSource>();
};

} // namespace

TEST_F(AudioSourceTest, PlaysForAsLongAsItsClipLasts)
{
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    test.clock->Advance(0.9);
    EXPECT_TRUE(source.IsPlaying());
    test.clock->Advance(0.2);
    EXPECT_FALSE(source.IsPlaying());

    source.Play();
    test.clock->Advance(0.5);
    // Half a second of the clip is left, which takes a whole second at half pitch: after 0.9
    // seconds it still sounds, after 1.1 it is over.
    source.SetPitch(0.5f);
    test.clock->Advance(0.9);
    EXPECT_TRUE(source.IsPlaying()) << "the second half takes twice as long";
    test.clock->Advance(0.2);
    EXPECT_FALSE(source.IsPlaying());

    source.SetPitch(1.0f);
    source.PlayDelayed(2.0f);
    // Two seconds of waiting and 0.9 of the clip. The waiting counts as playing too.
    test.clock->Advance(2.9);
    EXPECT_TRUE(source.IsPlaying());
    source.SetLooping(true);
    test.clock->Advance(100.0);
    EXPECT_TRUE(source.IsPlaying());
    source.Stop();
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioSourceTest, StandsStillInAPauseUnlessItIgnoresIt)
{
    AudioSource& button = test.Add<AudioSource>();
    button.SetClip(source.Clip());
    button.SetIgnoresListenerPause(true);
    source.Play();
    button.Play();
    AudioListener::SetPaused(true);
    test.clock->Advance(5.0);
    // The button ran on through the pause and its one second is over, while the source has not
    // moved from its start.
    EXPECT_FALSE(button.IsPlaying());
    AudioListener::SetPaused(false);
    test.clock->Advance(0.9);
    EXPECT_TRUE(source.IsPlaying());

    source.Pause();
    EXPECT_FALSE(source.IsPlaying());
    test.clock->Advance(5.0);
    // It goes on from 0.9 seconds, so the 5 seconds in between do not count and 0.2 more reach the
    // end.
    source.Resume();
    EXPECT_TRUE(source.IsPlaying());
    test.clock->Advance(0.2);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioSourceTest, PlaysOneShotsBesideItsClipAndFallsSilentWithItsObject)
{
    source.PlayOneShot(ProvideTone("long", 2.0f));
    source.Play();
    source.PlayOneShot(nullptr);
    test.clock->Advance(1.5);
    EXPECT_TRUE(source.IsPlaying());
    // The clip ended after one second, the one-shot lasts two, and the null one added nothing.
    EXPECT_EQ(source.Sounds().size(), 1u);
    source.Object().SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
    source.Object().SetActive(true);
    EXPECT_TRUE(source.IsPlaying()) << "plays by itself when it is switched on";
}

TEST_F(AudioSourceTest, CopiesOfALoopDoNotSoundAsOne)
{
    std::vector<double> places;
    for (int copy = 0; copy < 3; ++copy)
    {
        AudioSource& fire = test.Add<AudioSource>();
        fire.SetClip(source.Clip());
        fire.SetLooping(true);
        fire.Object().SetActive(false);
        fire.Object().SetActive(true);
        // Read before the clock moves, so the differences come from where each copy starts and not
        // from when.
        places.push_back(fire.Sounds().at(0).position);
    }
    EXPECT_GT(std::abs(places[0] - places[1]), 0.02);
    EXPECT_GT(std::abs(places[1] - places[2]), 0.02);
    EXPECT_GT(std::abs(places[2] - places[0]), 0.02);
}
