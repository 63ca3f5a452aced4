#include "game/economy/VideoAdRequest.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/core/PluginManager.h"

bool VideoAdRequest::IsVideoAdAvailable(VideoAdVariant videoAdVariant)
{
    constexpr bool isVideoCaching = true;
    return PluginManager::IsAnyVideoAdAvaileable(
        engine::TypeOf<VideoAdVariant>().ValueName(static_cast<int>(videoAdVariant)),
        isVideoCaching);
}

void Describe(engine::TypeBuilder<VideoAdRequest::VideoAdVariant>& type)
{
    using Variant = VideoAdRequest::VideoAdVariant;
    type.Value("VIDEO", Variant::VIDEO)
        .Value("CRASH", Variant::CRASH)
        .Value("UNLOCK_LEVEL", Variant::UNLOCK_LEVEL)
        .Value("EXTRA_STAR", Variant::EXTRA_STAR)
        .Value("FREE_ROAM_AUTO_AD", Variant::FREE_ROAM_AUTO_AD)
        .Value("CURRENCY_REWARD", Variant::CURRENCY_REWARD)
        .Value("CURRENCY_REWARD_DOUBLE", Variant::CURRENCY_REWARD_DOUBLE);
}
