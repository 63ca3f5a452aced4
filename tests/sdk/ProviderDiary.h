/*
 * Turns the events of a provider into words that a test can compare with one string. The
 * constructor finds out by dynamic_cast which advert interfaces the provider also implements and
 * subscribes to their events; the handlers then append a word and a space to one shared string,
 * which Read hands out and empties. A diary has to exist before the events that it is to record
 * are raised.
 */
#pragma once

#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/core/providers/IProvider.h"

#include <string>
#include <utility>

/// Writes down what a provider of adverts reports, in order.
class ProviderDiary : public engine::Referable
{
public:
    using Text = const std::string&;
    using Self = ProviderDiary;

    // The casts go sideways from IProvider to other bases of the same object. They yield null
    // where the provider lacks an interface, and that block is skipped.
    explicit ProviderDiary(IProvider& provider)
    {
        provider.FalseBackFromBackgroundEvent.Add(this, &Self::OnAway);
        if (auto* adverts = dynamic_cast<IAdsProvider*>(&provider))
        {
            adverts->EndOfAdEvent.Add(this, &Self::OnEnd);
            adverts->AdFailEvent.Add(this, &Self::OnFail);
        }
        if (auto* tracking = dynamic_cast<IInterstitialTracking*>(&provider))
        {
            tracking->GetInterstitialRequestEvent.Add(this, &Self::OnRequest);
            tracking->InterstitialCachedSuccessfulEvent.Add(this, &Self::OnCached);
            tracking->InterstitialCachedFailEvent.Add(this, &Self::OnNotCached);
            tracking->InterstitialDisplayEvent.Add(this, &Self::OnDisplay);
            tracking->InterstitialClickedEvent.Add(this, &Self::OnClick);
        }
        if (auto* banners = dynamic_cast<IBannerProvider*>(&provider))
        {
            banners->BannerHideEvent.Add(this, &Self::OnHide);
            banners->BannerIsNotShownEvent.Add(this, &Self::OnNoBanner);
            banners->ClickOnBannerEvent.Add(this, &Self::OnClick);
        }
        if (auto* videos = dynamic_cast<IVideoAds*>(&provider))
        {
            videos->VideoWatchedWithSuccessEvent.Add(this, &Self::OnReward);
            videos->FailWhileWathchingVideoEvent.Add(this, &Self::OnVideoFail);
        }
        // Videos share the handlers of interstitials, so a provider with both kinds tells them
        // apart by the tag alone.
        if (auto* tracking = dynamic_cast<IVideoTracking*>(&provider))
        {
            tracking->GetVideoRequestEvent.Add(this, &Self::OnRequest);
            tracking->VideoCachedSuccessfulEvent.Add(this, &Self::OnCached);
            tracking->VideoCachedFailEvent.Add(this, &Self::OnNotCached);
            tracking->VideoDisplayEvent.Add(this, &Self::OnDisplay);
        }
    }

    /// What was reported since the last call.
    std::string Read() { return std::exchange(diary, {}); }

private:
    void OnAway() { diary += "away "; }
    void OnEnd() { diary += "end "; }
    void OnFail() { diary += "fail "; }
    // Tag "A" with variant "V" becomes "request-A-V ".
    void OnRequest(Text tag, Text variant) { diary += "request-" + tag + "-" + variant + " "; }
    void OnCached(Text tag) { diary += "cached-" + tag + " "; }
    void OnNotCached(Text tag) { diary += "uncached-" + tag + " "; }
    void OnDisplay(Text tag) { diary += "display-" + tag + " "; }
    void OnClick(Text tag) { diary += "click-" + tag + " "; }
    void OnHide() { diary += "hide "; }
    void OnNoBanner() { diary += "nobanner "; }
    void OnReward(int points) { diary += "reward" + std::to_string(points) + " "; }
    void OnVideoFail() { diary += "videofail "; }

    // Expected texts have to include the space that follows the last word, as in "away end ".
    std::string diary;
};
