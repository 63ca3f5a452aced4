#include "sdk/crosspromo/PMCrossPromoMechanism.h"
#include "sdk/crosspromo/video/CrossPromoAdsBinding.h"

PMCrossPromoApplicationPointer PMCrossPromoMechanism::Prepare(Text location, CPVideoType type)
{
    const bool isInterstitial = type == CPVideoType::interstitial;
    PMCrossPromoCampaign* campaign = FindCampaign(location);
    if (campaign == nullptr)
    {
        return nullptr;
    }
    const App app =
        campaign->GetNextCrossPromo(isInterstitial ? PMCrossPromoCreativeType::interstitialVideo
                                                   : PMCrossPromoCreativeType::video);
    if (app != nullptr)
    {
        const PMCrossPromoVideoData& video =
            isInterstitial ? *app->GetInterstitialVideo() : *app->GetVideo();
        CrossPromoAdsBinding::LoadStream(video.videoURL, video.videoDuration, video.videoExitTime,
                                         video.loop, type);
    }
    return app;
}

bool PMCrossPromoMechanism::Play(const App& app, CPVideoType type)
{
    if (app == nullptr)
    {
        return false;
    }
    app->WasDisplayed();
    CrossPromoAdsBinding::ShowVideo(type);
    return true;
}

void PMCrossPromoMechanism::CacheVideo(Text location, Text variant)
{
    currentVideoApp = Prepare(location, CPVideoType::video);
    if (currentVideoApp != nullptr)
    {
        VideoCacheSucces(currentVideoApp->appId);
    }
    else
    {
        VideoCacheFailEvent(variant);
    }
}

bool PMCrossPromoMechanism::ShowVideoForCoin()
{
    return Play(currentVideoApp, CPVideoType::video);
}

void PMCrossPromoMechanism::CacheInterstitialVideo(Text location, Text variant)
{
    currentInterstitialVideoApp = Prepare(location, CPVideoType::interstitial);
    if (currentInterstitialVideoApp != nullptr)
    {
        interstitialVideoCacheSucces(currentInterstitialVideoApp->appId);
    }
    else
    {
        interstitialVideoCacheFailEvent(variant);
    }
}

bool PMCrossPromoMechanism::ShowInterstitialVideo()
{
    return Play(currentInterstitialVideoApp, CPVideoType::interstitial);
}
