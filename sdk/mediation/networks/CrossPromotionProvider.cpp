/*
 * Starts a network and passes its reports on as events, while the provider itself is switched off
 * and answers requests for a video with failure. The network starts once Core is initialized,
 * either straight from Initialize or when Core announces it. Reports on interstitials and videos
 * have handlers of their own; of the others, only a failed load has an effect.
 */
#include "sdk/mediation/networks/CrossPromotionProvider.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "framework/core/Core.h"
#include "framework/log/Log.h"
#include "sdk/core/PluginManager.h"

using namespace engine;

namespace
{

const std::string crossPromotionTag = "CP";

/// How long a banner shows the same content, s.
float BannerRefreshTime()
{
    constexpr float usual = 20;

    const std::string text = PluginManager::GetParameter("BannerRefreshTime");
    const std::optional<float> seconds = ParseFloat(text);
    // Text that is not a number gives the usual 20 s, with a warning unless it is empty: "45"
    // gives 45 s, "abc" warns and gives 20 s.
    if (!seconds && !text.empty())
    {
        LogWarning("CrossPromotion banner time refresh parse error: " + text);
    }
    return seconds.value_or(usual);
}

} // namespace

void CrossPromotionProvider::Describe(TypeBuilder<CrossPromotionProvider>& type)
{
    type.Base<IProvider>();
}

void CrossPromotionProvider::Initialize(engine::Transform& parent,
                                        const std::vector<std::string>& ids)
{
    Stavix::Log::InfoFormat("CrossPromotionProvider :: Initialize :: START");
    IProvider::Initialize(parent, ids);
    IsProviderEnable = false; // it has nothing to show
    // Core may have been ready before this provider was, so its state is checked first instead of
    // relying on an event that may have passed.
    if (Core::IsInitialized())
    {
        CoreInitialized();
    }
    else
    {
        Core::InitializationSucceeded.Add(this, &CrossPromotionProvider::CoreInitialized);
    }
    Stavix::Log::InfoFormat("CrossPromotionProvider :: Initialize :: END");
}

void CrossPromotionProvider::CoreInitialized()
{
    // Unsubscribing comes first, so that a repeated event does not start the network twice.
    Core::InitializationSucceeded.Remove(this, &CrossPromotionProvider::CoreInitialized);
    StartNetwork(device::AdvertNetwork::Named("CrossPromotion"), "", BannerRefreshTime());
}

void CrossPromotionProvider::CacheVideo(Text /*variant*/)
{
    Stavix::Log::InfoFormat("CrossPromotionProvider :: ShowVideoForCoin :: CacheVideo");
}

void CrossPromotionProvider::ShowVideoForCoin(Text /*variant*/)
{
    RaiseLater(FailWhileWathchingVideoEvent);
}

void CrossPromotionProvider::OnReport(Kind kind, Report report, Text /*detail*/)
{
    if (kind == Kind::Interstitial)
    {
        OnInterstitial(report);
    }
    else if (kind == Kind::Video)
    {
        OnVideo(report);
    }
    else if (report == Report::LoadFailed)
    {
        // Reports on a banner end up here, as the other two kinds are taken above.
        BannerIsNotShownEvent();
    }
}

void CrossPromotionProvider::OnInterstitial(Report report)
{
    switch (report)
    {
    case Report::Opened:
        Track(InterstitialDisplayEvent, "OnInterstitialDisplayEvent", crossPromotionTag);
        break;
    case Report::Clicked:
        Track(InterstitialClickedEvent, "OnInterstitialClickedEvent", crossPromotionTag);
        break;
    case Report::Closed:
        // The end is raised at once and so comes before TouchesEnableEvent.
        EndOfAdEvent();
        TouchesEnableEvent();
        break;
    case Report::ShowFailed:
        // The failure waits for the end of the frame, so here TouchesEnableEvent comes first:
        // whoever handles AdFailEvent does so after it.
        RaiseLater(AdFailEvent);
        TouchesEnableEvent();
        break;
    default:
        break;
    }
}

void CrossPromotionProvider::OnVideo(Report report)
{
    switch (report)
    {
    case Report::Opened:
        Stavix::Log::InfoFormat("CrossPromotionProvider :: OnRewardedDisplay");
        Track(VideoDisplayEvent, "OnVideoDisplayEvent", crossPromotionTag);
        break;
    case Report::Clicked:
        Stavix::Log::InfoFormat("CrossPromotionProvider :: OnRewardedClick");
        Track(VideoClickEvent, "OnVideoClickEvent", crossPromotionTag);
        break;
    case Report::ShowFailed:
        Stavix::Log::InfoFormat("CrossPromotionProvider :: OnRewardedFail");
        // Put off as for interstitials, so TouchesEnableEvent is raised before listeners hear of
        // the failure.
        RaiseLater(FailWhileWathchingVideoEvent);
        TouchesEnableEvent();
        break;
    default:
        break;
    }
}
