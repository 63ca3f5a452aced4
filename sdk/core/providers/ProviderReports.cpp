#include "sdk/core/providers/ProviderReports.h"

#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/core/providers/IProvider.h"

ProviderReports::ProviderReports(PlatformPluginManager& newCore, engine::Ref<IAdTracker> newTracker,
                                 IProvider& provider, std::string newTag)
    : core(newCore),
      tracker(dynamic_cast<ICrossPromoProvider*>(&provider) == nullptr ? newTracker : nullptr),
      recordTag(std::move(newTag))
{
    if (auto* interstitials = dynamic_cast<IInterstitialTracking*>(&provider))
    {
        interstitials->InterstitialCachedSuccessfulEvent.Add(
            &core, &PlatformPluginManager::OnInterstitialAvailable);
        interstitials->GetInterstitialRequestEvent.Add(this,
                                                       &ProviderReports::OnInterstitialRequest);
        interstitials->InterstitialDisplayEvent.Add(this, &ProviderReports::OnInterstitialDisplay);
        interstitials->InterstitialClickedEvent.Add(this, &ProviderReports::OnInterstitialClick);
    }
    if (auto* videos = dynamic_cast<IVideoTracking*>(&provider))
    {
        videos->VideoCachedSuccessfulEvent.Add(&core, &PlatformPluginManager::OnVideoAvailable);
        videos->GetVideoRequestEvent.Add(this, &ProviderReports::OnVideoRequest);
        videos->VideoDisplayEvent.Add(this, &ProviderReports::OnVideoDisplay);
        videos->VideoClickEvent.Add(this, &ProviderReports::OnVideoClick);
    }
}

void ProviderReports::OnInterstitialRequest(Text tag, Text variant)
{
    if (tracker != nullptr)
    {
        tracker->TrackRequest(recordTag, PMAdType::interstitial, "", variant, "");
    }
    core.OnInterstitialRequested(tag);
}

void ProviderReports::OnInterstitialDisplay(Text tag)
{
    if (tracker != nullptr)
    {
        tracker->TrackDisplay(recordTag, PMAdType::interstitial, "",
                              PlatformPluginManager::LastAd()->Variant(), "");
    }
    core.OnInterstitialDisplayed(tag);
}

void ProviderReports::OnInterstitialClick(Text tag)
{
    if (tracker != nullptr)
    {
        tracker->TrackClick(recordTag, PMAdType::interstitial, "",
                            PlatformPluginManager::LastAd()->Variant(), "");
    }
    core.OnInterstitialClicked(tag);
}

void ProviderReports::OnVideoRequest(Text tag, Text variant)
{
    if (tracker != nullptr)
    {
        tracker->TrackRequest(tag, PMAdType::video, "", variant, "");
    }
    core.OnVideoRequested(tag);
}

void ProviderReports::OnVideoDisplay(Text tag)
{
    if (tracker != nullptr)
    {
        tracker->TrackDisplay(tag, PMAdType::video, "",
                              PlatformPluginManager::LastVideo()->Variant(), "");
    }
    core.OnVideoDisplayed(tag);
}

void ProviderReports::OnVideoClick(Text tag)
{
    if (tracker != nullptr)
    {
        tracker->TrackClick(tag, PMAdType::video, "", PlatformPluginManager::LastVideo()->Variant(),
                            "");
    }
    core.OnVideoClicked(tag);
}
