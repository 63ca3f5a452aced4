#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// The game's requests for videos that the player watches for something.
class VideoAdRequest
{
public:
    /// What the video is watched for; the names are the SDK's names of the sequences.
    enum class VideoAdVariant : std::int32_t
    {
        VIDEO = 0,
        CRASH = 1,
        UNLOCK_LEVEL = 2,
        EXTRA_STAR = 3,
        FREE_ROAM_AUTO_AD = 4,
        CURRENCY_REWARD = 5,
        CURRENCY_REWARD_DOUBLE = 6
    };

    /// Whether such a video could start now; asking makes the SDK fetch one.
    static bool IsVideoAdAvailable(VideoAdVariant videoAdVariant);
};

void Describe(engine::TypeBuilder<VideoAdRequest::VideoAdVariant>& type);
