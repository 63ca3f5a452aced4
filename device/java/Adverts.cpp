#include "device/java/Classes.h"
#include "engine/scene/Find.h"

namespace device
{

namespace
{

/// The player of promotion videos has nothing to show: each video closes as soon as it begins. It
/// does not know which kind it is, so all hear of it who listen.
engine::Value CloseVideo(const JavaCall&)
{
    SendJavaMessage("CrossPromoAdsManager", "VideoClose");
    constexpr const char* interstitials = "CrossPromoInterstitialVideoAdsManager";
    if (engine::FindObject(interstitials) != nullptr)
    {
        SendJavaMessage(interstitials, "InterstitialVideoClose");
    }
    return {};
}

} // namespace

void JavaClasses::AddAdverts()
{
    Add("com.ironsource.adqualitysdk.sdk.IronSourceAdQuality")
        .Answer("getInstance", GiveItself)
        .Accept({"initialize", "setUserConsent"});
    Add("com.facebook.ads.AdSettings").Accept({"setDataProcessingOptions"});
    Add("com.pellor.cpads.CPVideoPlayerPlugin")
        .Accept({"LoadStream"})
        .Answer("StartVideo", CloseVideo);
}

} // namespace device
