/*
 * Loads an interstitial when asked to show one and shows it as soon as it arrives, and creates or
 * destroys banners on request. Two flags follow an interstitial: isAdLoading says that the coming
 * advert is still wanted, while isAdShow lasts until the load fails or ForgetAd is called, since
 * no report of a closing is handled. Banners depend on isBannerShow alone.
 */
#include "sdk/mediation/networks/AndroidMdotMProvider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Screen.h"
#include "engine/scene/Preferences.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"

#include <utility>

using namespace engine;
using device::AdvertNetwork;
using device::BannerShape;

namespace
{

const std::string mdotMTag = "MM";
const std::string networkName = "MdotM";

AdvertNetwork& MdotM()
{
    return AdvertNetwork::Named(networkName);
}

/// Notes the first start of an application that has the network's mail address.
void MarkInstallation()
{
    constexpr const char* marker = "MdotM_FirstInstall";

    // Only the presence of the marker matters, not its text. Without the mail address nothing is
    // stored, so a later start that has one still counts as the first.
    if (!Preferences().Has(marker) && !PluginManager::GetLocalParameter("MdotM_mail").empty())
    {
        ZQLogger::Info("Install Tracking");
        Preferences().SetText(marker, "cos");
    }
}

bool IsLargeScreen()
{
    // A side has to match exactly, in either orientation: 1024 by 768 is large, 1280 by 800 is
    // not.
    const auto isLarge = [](int side) { return side == 1024 || side == 2048; };
    return isLarge(Screen::Width()) || isLarge(Screen::Height());
}

} // namespace

void AndroidMdotMProvider::Describe(TypeBuilder<AndroidMdotMProvider>& type)
{
    type.Base<IProvider>();
}

void AndroidMdotMProvider::Initialize(engine::Transform& parent,
                                      const std::vector<std::string>& ids)
{
    constexpr float refreshTime = 30; // s

    ZQLogger::Info("[PM] [MM] Start MdotM Initialization");
    IProvider::Initialize(parent, ids);
    StartNetwork(MdotM(), ids.at(0), refreshTime);
    MarkInstallation();
    ZQLogger::Info("Finish MdotM Initialization");
}

void AndroidMdotMProvider::OnApplicationPause(bool isPaused)
{
    if (isPaused && isAdShow)
    {
        FalseBackFromBackgroundEvent();
    }
}

void AndroidMdotMProvider::OnReport(Kind kind, Report report, Text /*detail*/)
{
    if (kind == Kind::Interstitial)
    {
        OnInterstitial(report);
    }
    else if (kind == Kind::Banner)
    {
        OnBanner(report);
    }
}

// --- Interstitials

bool AndroidMdotMProvider::ShowAd(Text variant)
{
    // Both flags are set before the load starts, and the answer is true before anything has
    // arrived. A load that fails is told later, by AdFailEvent.
    isAdShow = true;
    isAdLoading = true;
    Track(GetInterstitialRequestEvent, "GetInterstitialRequestEvent", mdotMTag, variant);
    MdotM().Load(Kind::Interstitial);
    return true;
}

void AndroidMdotMProvider::ForgetAd()
{
    isAdShow = false;
    // An advert that arrives after this is neither shown nor counted as cached.
    isAdLoading = false;
}

void AndroidMdotMProvider::OnInterstitial(Report report)
{
    switch (report)
    {
    case Report::Loaded:
        if (std::exchange(isAdLoading, false))
        {
            MdotM().Show(Kind::Interstitial, "");
            Track(InterstitialCachedSuccessfulEvent, "OnInterstitialCachedSuccessfulEvent",
                  networkName);
        }
        break;
    case Report::LoadFailed:
        Track(InterstitialCachedFailEvent, "OnInterstitialCachedFailEvent", networkName);
        // After ForgetAd a failed load is still counted above, but nobody is told that the advert
        // failed.
        if (std::exchange(isAdLoading, false))
        {
            isAdShow = false;
            AdFailEvent();
        }
        break;
    case Report::Clicked:
        Track(InterstitialClickedEvent, "OnInterstitialClickedEvent", networkName);
        break;
    default:
        break;
    }
}

// --- Banners

bool AndroidMdotMProvider::ShowBanner(BannerPosition position)
{
    BannerShape shape;
    // Positions from up_left on belong to the top edge, and the remainder by three gives the side,
    // so 1 and 4 share a side on different edges. The order of the values in both enumerations has
    // to stay in step with this.
    shape.edge =
        position >= BannerPosition::up_left ? BannerShape::Edge::Top : BannerShape::Edge::Bottom;
    shape.side = static_cast<BannerShape::Side>(static_cast<int>(position) % 3);
    shape.width = IsLargeScreen() ? 728 : 320;
    shape.height = IsLargeScreen() ? 90 : 50;
    MdotM().CreateBanner(shape);
    // Set without waiting for the banner to load; a LoadFailed report takes it back.
    isBannerShow = true;
    return true;
}

bool AndroidMdotMProvider::HideBanner()
{
    isBannerShow = false;
    MdotM().DestroyBanner();
    BannerHideEvent();
    return true;
}

void AndroidMdotMProvider::OnBanner(Report report)
{
    if (report == Report::LoadFailed)
    {
        isBannerShow = false;
        MdotM().DestroyBanner();
        BannerIsNotShownEvent();
    }
    else if (report == Report::Clicked)
    {
        ZQLogger::Info("[PM] [MM] clickBanner");
        FalseBackFromBackgroundEvent();
        ClickOnBannerEvent(mdotMTag);
        // HideBanner raises BannerHideEvent, so a click reported after the banner was hidden must
        // not raise it again.
        if (isBannerShow)
        {
            HideBanner(); // the network itself leaves it there
        }
    }
}
