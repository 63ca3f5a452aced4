/*
 * Turns the bytes of sound files into 16-bit samples and back, then loads damaged files through
 * Resources. Good sounds are decoded straight from bytes, so a failure there lies in the decoder
 * and not in the search for files.
 */
#include "engine/audio/AudioClip.h"

#include "engine/audio/RegisterTypes.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "tests/support/BuiltContent.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(AudioClip, ReadsWaveAndOggFiles)
{
    const std::unique_ptr<AudioClip> ogg =
        AudioClip::FromBytes(ReadFile(RepositoryFolder() + "/tests/audio/tone.ogg"));
    EXPECT_EQ(ogg->Rate(), 8000);
    EXPECT_NEAR(ogg->Length(), 0.05f, 1e-3f);
    EXPECT_GT(*std::max_element(ogg->Samples().begin(), ogg->Samples().end()), 10000);

    // Four values of 8 bits, two channels: silence, then as loud as it goes.
    const std::string wave = std::string("RIFF\x28\0\0\0WAVEfmt \x10\0\0\0\1\0\2\0", 24) +
                             std::string("\x40\x1f\0\0\x80\x3e\0\0\2\0\x08\0", 12) +
                             std::string("data\4\0\0\0\x80\x80\xff\xff", 12);
    const std::unique_ptr<AudioClip> clip = AudioClip::FromBytes(AsBytes(wave));
    EXPECT_EQ(clip->Channels(), 2);
    // Two channels with two values each lie interleaved in one list, so the first two entries are
    // the silent moment and the last two the loud one.
    ASSERT_EQ(clip->Samples().size(), 4u);
    // One step of 8 bits is 256 in 16 bits, so 300 allows for a silence that lands one step beside
    // zero.
    EXPECT_NEAR(clip->Samples()[1], 0, 300);
    EXPECT_GT(clip->Samples()[2], 32000);
    // Writing keeps 16 bits, so a second reading must give the very same values.
    EXPECT_EQ(AudioClip::FromBytes(clip->ToWave())->Samples(), clip->Samples());
}

TEST(AudioClip, ADamagedSoundIsOneLoggedErrorAndThenMissing)
{
    const TemporaryFolder folder;
    WriteFile(folder / "noise.ogg", "OggS and then nothing");
    WriteFile(folder / "empty.wav", "RIFF");
    Resources::SetFolders({folder.Path()});
    RegisterAudioTypes(TypeRegistry::Instance());
    LogCapture log;
    for (int attempt = 0; attempt < 2; ++attempt)
    {
        EXPECT_EQ(Resources::Load<AudioClip>("noise"), nullptr);
        EXPECT_EQ(Resources::Load<AudioClip>("empty"), nullptr);
    }
    // Each file is asked for twice but complained about once: the first failure is remembered, and
    // the second attempt gives null without a new message.
    EXPECT_EQ(log.Texts(LogKind::Error).size(), 2u);
}
