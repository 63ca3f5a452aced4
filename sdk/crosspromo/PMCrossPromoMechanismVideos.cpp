/*
 * Chooses, loads and shows the campaign videos, with one prepared slot for rewarded videos and one
 * for interstitial ones. Prepare picks an application and one of its videos and hands the stream
 * to the native player; Play shows what a slot holds. Both slots share videoInPlayer, which notes
 * whose stream was handed over last, so that Play can load its own again when the other kind came
 * in between.
 */
#include "sdk/core/PluginManager.h"
#include "sdk/crosspromo/PMCrossPromoMechanism.h"
#include "sdk/crosspromo/video/CrossPromoAdsBinding.h"

bool PMCrossPromoMechanism::Prepare(Text location, CPVideoType type, PreparedVideo& prepared)
{
    const bool isInterstitial = type == CPVideoType::interstitial;
    PMCrossPromoCampaign* campaign = FindCampaign(location);
    // Clears the slot first, so that after a failed attempt its application is null and Play does
    // nothing instead of showing the earlier video.
    prepared = {};
    if (campaign != nullptr)
    {
        prepared.app =
            campaign->GetNextCrossPromo(isInterstitial ? PMCrossPromoCreativeType::interstitialVideo
                                                       : PMCrossPromoCreativeType::video);
    }
    if (prepared.app == nullptr)
    {
        return false;
    }
    prepared.video =
        isInterstitial ? prepared.app->GetInterstitialVideo() : prepared.app->GetVideo();
    Load(prepared, type);
    return true;
}

void PMCrossPromoMechanism::Load(const PreparedVideo& prepared, CPVideoType type)
{
    const PMCrossPromoVideoData& video = *prepared.video;
    CrossPromoAdsBinding::LoadStream(video.videoURL, video.videoDuration, video.videoExitTime,
                                     video.loop, type);
    videoInPlayer = prepared.video;
}

void PMCrossPromoMechanism::Play(const PreparedVideo& prepared, CPVideoType type)
{
    if (prepared.app == nullptr)
    {
        return;
    }
    if (videoInPlayer != prepared.video)
    {
        Load(prepared, type); // one of the other kind has taken its place meanwhile
    }
    prepared.app->WasDisplayed();
    CrossPromoAdsBinding::ShowVideo(type);
}

void PMCrossPromoMechanism::CacheVideo(Text location, Text variant)
{
    if (Prepare(location, CPVideoType::video, currentVideo))
    {
        // Success is told once LoadStream has returned; nothing here waits for a report from the
        // player.
        VideoCacheSucces(currentVideo.app->appId);
    }
    else
    {
        VideoCacheFailEvent(variant);
    }
}

void PMCrossPromoMechanism::ShowVideoForCoin()
{
    Play(currentVideo, CPVideoType::video);
}

void PMCrossPromoMechanism::ShowVideoOnStart(Text location)
{
    if (Prepare(location, CPVideoType::video, currentVideo))
    {
        // VideoCacheSucces is not raised on this path, so the provider asks for this identifier
        // when the start video is clicked.
        firstVideoAppId = currentVideo.app->appId;
        PluginManager::TriggerBackFromBackground();
        ShowVideoForCoin();
    }
}

void PMCrossPromoMechanism::CacheInterstitialVideo(Text location, Text variant)
{
    if (Prepare(location, CPVideoType::interstitial, currentInterstitialVideo))
    {
        interstitialVideoCacheSucces(currentInterstitialVideo.app->appId);
    }
    else
    {
        interstitialVideoCacheFailEvent(variant);
    }
}

void PMCrossPromoMechanism::ShowInterstitialVideo()
{
    Play(currentInterstitialVideo, CPVideoType::interstitial);
}
