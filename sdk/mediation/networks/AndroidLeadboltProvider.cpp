/*
 * Loads interstitials and rewarded videos on request, remembers whether one of each is in store,
 * and turns the network's reports into events. Initialize has to come first, as requests to cache
 * are dropped before it. An advert passes from loading to stored to shown, with a flag for each
 * stage, and most reports count only while their flag is set: a Loaded report that no request
 * waits for, or a second ending, raises nothing. Endings are raised at the end of the frame, when
 * the flags are already down.
 */
#include "sdk/mediation/networks/AndroidLeadboltProvider.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "sdk/config/ZQLogger.h"

#include <utility>

using device::AdvertNetwork;

namespace
{

const std::string leadboltTag = "LB";

AdvertNetwork& Leadbolt()
{
    return AdvertNetwork::Named("Leadbolt");
}

} // namespace

void AndroidLeadboltProvider::Describe(engine::TypeBuilder<AndroidLeadboltProvider>& type)
{
    type.Base<IProvider>();
}

void AndroidLeadboltProvider::Initialize(engine::Transform& parent,
                                         const std::vector<std::string>& ids)
{
    ZQLogger::Info("START LEADBOLT INITIALIZE");
    IProvider::Initialize(parent, ids);
    // An empty list makes at() throw, and then isInitialized stays false.
    StartNetwork(Leadbolt(), ids.at(0));
    isInitialized = true;
    ZQLogger::Info("END LEADBOLT INITIALIZE");
}

void AndroidLeadboltProvider::OnReport(Kind kind, Report report, Text detail)
{
    if (report == Report::LoadFailed || report == Report::ShowFailed)
    {
        // The last value tells the two failures apart: true for a load, false for a show. Every
        // kind but video is logged as "inapp".
        ZQLogger::Info("LB : onModuleFailedEvent : ", kind == Kind::Video ? "video" : "inapp",
                       " : ", detail, " : ", report == Report::LoadFailed);
    }
    if (kind == Kind::Interstitial)
    {
        OnInterstitial(report);
    }
    else if (kind == Kind::Video)
    {
        OnVideo(report);
    }
}

// --- Interstitials

void AndroidLeadboltProvider::CacheInterstitial(Text variant)
{
    if (!isInitialized)
    {
        return;
    }
    engine::LogInfo("LB : CacheInterstitial : before if");
    // There is one interstitial at a time: no load starts while another is loading, in store or on
    // show.
    if (!isAdCached && !isAdShown && !adWhileCaching)
    {
        Track(GetInterstitialRequestEvent, "GetInterstitialRequestEvent", leadboltTag, variant);
        engine::LogInfo("LB : CacheInterstitial : in if");
        adWhileCaching = true;
        Leadbolt().Load(Kind::Interstitial);
    }
    engine::LogInfo("LB : CacheInterstitial : after if");
}

bool AndroidLeadboltProvider::ShowAd(Text variant)
{
    // While a load is under way the answer is false at once, with no further request counted.
    if (!isInitialized || adWhileCaching)
    {
        return false;
    }
    engine::LogInfo("LB : ShowAd : " + engine::ToText(isAdCached));
    if (!isAdCached)
    {
        engine::LogInfo("LB : ShowAd : NO : " + engine::ToText(adWhileCaching));
        // The advert being loaded is not shown when it arrives; it waits in store for another
        // ShowAd.
        CacheInterstitial(variant);
        return false;
    }
    FalseBackFromBackgroundEvent();
    isAdShown = true;
    // Showing uses the advert up, so the next one needs a load of its own.
    isAdCached = false;
    engine::LogInfo("LB : ShowAd : YES ");
    Leadbolt().Show(Kind::Interstitial, "");
    return true;
}

void AndroidLeadboltProvider::OnInterstitial(Report report)
{
    switch (report)
    {
    case Report::Loaded:
        // Only a load begun by CacheInterstitial fills the store. LoadFailed, in contrast, is
        // counted whether or not one was awaited.
        if (std::exchange(adWhileCaching, false))
        {
            isAdCached = true;
            Track(InterstitialCachedSuccessfulEvent, "OnInterstitialCachedSuccessfulEvent",
                  leadboltTag);
        }
        break;
    case Report::LoadFailed:
        isAdCached = false;
        adWhileCaching = false;
        Track(InterstitialCachedFailEvent, "OnInterstitialCachedFailEvent", leadboltTag);
        break;
    case Report::Opened:
        Track(InterstitialDisplayEvent, "OnInterstitialDisplayEvent", leadboltTag);
        break;
    case Report::ShowFailed:
        // A flag already cleared by ForgetAd or by an earlier ending keeps the event from being
        // raised.
        if (std::exchange(isAdShown, false))
        {
            RaiseLater(AdFailEvent);
        }
        break;
    case Report::Closed:
        if (std::exchange(isAdShown, false))
        {
            RaiseLater(EndOfAdEvent);
        }
        break;
    default:
        break;
    }
}

// --- Rewarded videos

void AndroidLeadboltProvider::CacheVideo(Text variant)
{
    if (isInitialized && !videoCached)
    {
        Track(GetVideoRequestEvent, "OnGetVideoRequestEvent", leadboltTag, variant);
        videoWhileCaching = true;
        Leadbolt().Load(Kind::Video);
    }
}

void AndroidLeadboltProvider::ShowVideoForCoin(Text /*variant*/)
{
    // Tests for the video and takes it out of store in one step, so a cached video is shown once
    // at most. Without one the request ends in the failure event.
    if (!std::exchange(videoCached, false))
    {
        RaiseLater(FailWhileWathchingVideoEvent);
        return;
    }
    FalseBackFromBackgroundEvent();
    isVideoShown = true;
    Leadbolt().Show(Kind::Video, "");
}

void AndroidLeadboltProvider::OnVideo(Report report)
{
    constexpr int points = 1;

    switch (report)
    {
    case Report::Loaded:
        if (std::exchange(videoWhileCaching, false))
        {
            videoCached = true;
            Track(VideoCachedSuccessfulEvent, "OnVideoCachedSuccessfulEvent", leadboltTag);
        }
        break;
    case Report::LoadFailed:
        videoCached = false;
        videoWhileCaching = false;
        Track(VideoCachedFailEvent, "OnVideoCachedFailEvent", leadboltTag);
        break;
    case Report::Opened:
        Track(VideoDisplayEvent, "OnVideoDisplayEvent", leadboltTag);
        break;
    case Report::Rewarded:
        // The first of these reports decides how the video ends. Rewarded and then Closed gives
        // success alone, because the reward has taken the flag; Closed without a reward before it
        // gives failure.
        if (std::exchange(isVideoShown, false))
        {
            RaiseLater(VideoWatchedWithSuccessEvent, points);
        }
        break;
    case Report::ShowFailed:
    case Report::Closed:
        if (std::exchange(isVideoShown, false))
        {
            RaiseLater(FailWhileWathchingVideoEvent);
        }
        break;
    default:
        break;
    }
}
