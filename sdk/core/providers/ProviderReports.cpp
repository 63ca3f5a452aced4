/*
 * Stands between one provider and the core. The constructor finds out which advert interfaces the
 * provider implements and subscribes to the events of those alone. Requests, displays and clicks
 * are counted first, if there is a tracker, and handed on in either case. Reports that an advert
 * has ended or failed get through only while the provider counts as the one on the screen.
 */
#include "sdk/core/providers/ProviderReports.h"

#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/core/providers/IProvider.h"

using engine::Ref;

// A cross-promotion gets a null tracker, which is what switches off the counting in the handlers
// below. The choice reads showsByItself, so that member has to stay declared before the tracker:
// members are initialized in the order of their declaration, not in the order of this list.
ProviderReports::ProviderReports(PlatformPluginManager& newCore, engine::Ref<IAdTracker> newTracker,
                                 IProvider& newProvider, std::string newTag)
    : core(newCore),
      provider(&newProvider),
      showsByItself(dynamic_cast<ICrossPromoProvider*>(&newProvider) != nullptr),
      tracker(showsByItself ? nullptr : newTracker),
      recordTag(std::move(newTag))
{
    if (auto* adverts = dynamic_cast<IAdsProvider*>(&newProvider))
    {
        adverts->EndOfAdEvent.Add(this, &ProviderReports::OnEndOfAd);
        adverts->AdFailEvent.Add(this, &ProviderReports::OnAdFail);
        adverts->EndOfMoreGamesEvent.Add(this, &ProviderReports::OnEndOfMoreGames);
    }
    if (auto* interstitials = dynamic_cast<IInterstitialTracking*>(&newProvider))
    {
        // News of a loaded interstitial goes straight to the core; nothing is counted for it here.
        interstitials->InterstitialCachedSuccessfulEvent.Add(
            &core, &PlatformPluginManager::OnInterstitialAvailable);
        interstitials->GetInterstitialRequestEvent.Add(this,
                                                       &ProviderReports::OnInterstitialRequest);
        interstitials->InterstitialDisplayEvent.Add(this, &ProviderReports::OnInterstitialDisplay);
        interstitials->InterstitialClickedEvent.Add(this, &ProviderReports::OnInterstitialClick);
    }
    if (auto* videos = dynamic_cast<IVideoTracking*>(&newProvider))
    {
        videos->VideoCachedSuccessfulEvent.Add(&core, &PlatformPluginManager::OnVideoAvailable);
        videos->GetVideoRequestEvent.Add(this, &ProviderReports::OnVideoRequest);
        videos->VideoDisplayEvent.Add(this, &ProviderReports::OnVideoDisplay);
        videos->VideoClickEvent.Add(this, &ProviderReports::OnVideoClick);
    }
}

// Keeps a late report from ending the advert of another provider that owns the screen by now. With
// no owner at all, a cross-promotion is still heard, because it may show something that the core
// has not entered as its own.
bool ProviderReports::HasScreen() const
{
    const Ref<IProvider>& owner = core.ScreenOwner();
    return owner == provider || (owner == nullptr && showsByItself);
}

void ProviderReports::OnEndOfAd()
{
    if (HasScreen())
    {
        core.EndOfAd();
    }
}

void ProviderReports::OnAdFail()
{
    if (HasScreen())
    {
        core.AdFail();
    }
}

void ProviderReports::OnEndOfMoreGames()
{
    if (HasScreen())
    {
        core.EndOfMoreGames();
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
        // The event carries no variant, so it is taken from the last advert the core knows. That
        // one has to be set before a provider reports a display or a click.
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
        // The same holds for videos: the last video has to be known by now. Without a tracker it
        // is not looked up.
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
