/*
 * Examines the finished sounds of the game sample by sample, as Resources loads them from the
 * built content. One test keeps every sound in the listed folders between too quiet and too loud;
 * the other wants music of some length and loops whose end runs into their start. Both first point
 * Resources at the content and register the audio types, without which no clip could be loaded.
 */
#include "engine/audio/AudioClip.h"
#include "engine/audio/RegisterTypes.h"
#include "engine/files/Files.h"
#include "tests/support/BuiltContent.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// The largest step between two neighbouring values of a channel, and the one from end to start.
std::pair<int, int> Steps(const AudioClip& clip)
{
    // The clip must not be empty, as its first and last values are read below.
    const std::vector<std::int16_t>& samples = clip.Samples();
    const std::size_t channels = static_cast<std::size_t>(clip.Channels());
    int largest = 0;
    // Channels lie interleaved, so the neighbour of a value is as many places back as there are
    // channels. In stereo, index 2 is compared with index 0, left with left.
    for (std::size_t index = channels; index < samples.size(); ++index)
    {
        largest = std::max(largest, std::abs(samples[index] - samples[index - channels]));
    }
    // The seam is measured on the first channel only.
    return {largest, std::abs(samples.front() - samples[samples.size() - channels])};
}

} // namespace

TEST(BuiltSounds, AreHeardAndNeverOverdriven)
{
    Resources::SetFolders({BuiltContentFolder()});
    RegisterAudioTypes(TypeRegistry::Instance());
    int count = 0;
    std::vector<std::string> folders{"Music", "Music/Places"};
    for (const std::string& folder : ListFolders(BuiltContentFolder() + "/Audio/Sound"))
    {
        folders.push_back("Sound/" + folder);
    }
    for (const std::string& folder : folders)
    {
        for (const Ref<AudioClip>& clip : Resources::LoadFolder<AudioClip>("Audio/" + folder))
        {
            ++count;
            const auto [lowest, highest] =
                std::minmax_element(clip->Samples().begin(), clip->Samples().end());
            EXPECT_GT(*highest, 800) << clip->Name();
            // The signs turn both values into int, so that std::max gets two of one type and the
            // negation of -32768 does not overflow.
            EXPECT_LT(std::max(-*lowest, +*highest), 32500) << clip->Name();
        }
    }
    // Guards the loops above, which would pass without a single check if the folders were empty.
    EXPECT_GT(count, 50);
}

TEST(BuiltSounds, LoopsJoinWithoutAClickAndTunesAreLongerThanMostMissions)
{
    Resources::SetFolders({BuiltContentFolder()});
    RegisterAudioTypes(TypeRegistry::Instance());
    std::vector<Ref<AudioClip>> loops = Resources::LoadFolder<AudioClip>("Audio/Music");
    for (const Ref<AudioClip>& tune : Resources::LoadFolder<AudioClip>("Audio/Music/Places"))
    {
        loops.push_back(tune);
    }
    // Runs before the short loops join the list, because only music has to last 90 seconds.
    for (const Ref<AudioClip>& tune : loops)
    {
        EXPECT_GE(tune->Length(), 90.0f) << tune->Name();
    }
    for (const char* path :
         {"Audio/Sound/Car/skid", "Audio/Sound/Car/engine-throttle", "Audio/Sound/Boat/waves",
          "Audio/Sound/Places/surf", "Audio/Sound/Places/stream", "Audio/Sound/Places/traffic",
          "Audio/Sound/Places/gale"})
    {
        loops.push_back(Resources::Load<AudioClip>(path));
        ASSERT_NE(loops.back(), nullptr) << path;
    }
    for (const Ref<AudioClip>& clip : loops)
    {
        const auto [largest, atTheSeam] = Steps(*clip);
        // The seam may not be steeper than the sound is elsewhere: a jump of 2000 clicks in a clip
        // whose largest step is 900, but not in a noisy one that has such steps all the time.
        EXPECT_LE(atTheSeam, largest) << clip->Name();
    }
}
