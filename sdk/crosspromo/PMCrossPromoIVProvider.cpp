/*
 * Shows cross-promotion videos as interstitials. The mechanism loads a video and reports the
 * application it advertises; that sets the loaded flag, which a successful show uses up. From then
 * on the video counts as being on the screen and holds the touches, until a click, a close, a
 * cancel, a failure or ForgetAd ends it. Whichever comes first does the cleaning up, and later
 * ones find nothing left to end.
 */
#include "sdk/crosspromo/PMCrossPromoIVProvider.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"
#include "sdk/crosspromo/PMCrossPromoMechanism.h"
#include "sdk/crosspromo/store/AppsFlyerReporter.h"
#include "sdk/crosspromo/video/CrossPromoAdsManager.h"
#include "sdk/mediation/PMAdTracker.h"

using namespace engine;

namespace
{

// Goes out with the events of this provider; the click is counted under "AA" instead.
constexpr const char* tagOfInterstitials = "AAV";

} // namespace

void PMCrossPromoIVProvider::Describe(TypeBuilder<PMCrossPromoIVProvider>& type)
{
    type.Base<IProvider>();
}

void PMCrossPromoIVProvider::Initialize(engine::Transform& parent,
                                        const std::vector<std::string>& ids)
{
    IProvider::Initialize(parent, ids);
    using Self = PMCrossPromoIVProvider;
    auto& player = SceneObject::Create("CrossPromoInterstitialVideoAdsManager", &Transform())
                       .AddComponent<CrossPromoInterstitialVideoAdsManager>();
    player.CrossPromoAdsManagerInterstitialVideoClickEvent.Add(
        this, &Self::InterstitialVideoClickHandler);
    player.CrossPromoAdsManagerInterstitialVideoCanceledEvent.Add(
        this, &Self::InterstitialVideoClosedHandler);
    player.CrossPromoAdsManagerInterstitialVideoCloseEvent.Add(
        this, &Self::InterstitialVideoClosedHandler);
    player.CrossPromoAdsManagerInterstitialVideoFailEvent.Add(this,
                                                              &Self::InterstitialVideoFailHandler);

    crossPromoMechanism = PMCrossPromoMechanism::Instance();
    // Without a mechanism nothing can set interstitialLoaded, so ShowAd returns before it would
    // need one.
    if (crossPromoMechanism != nullptr)
    {
        crossPromoMechanism->interstitialVideoCacheSucces.Add(
            this, &Self::InterstitialVideoCacheSuccesHandler);
        crossPromoMechanism->interstitialVideoCacheFailEvent.Add(
            this, &Self::InterstitialVideoCacheFailHandler);
    }
}

void PMCrossPromoIVProvider::CacheInterstitial(Text variant)
{
    // Read at each request, so a changed parameter works from the next one on. Only "false", in
    // any letter case, switches the videos off.
    const bool isOff =
        ToUpper(PluginManager::GetParameter("PM_CROSS_PROMO_INTERSTITIAL_VIDEOS")) == "FALSE";
    if (isOff || crossPromoMechanism == nullptr)
    {
        // The failure is reported before this call returns. It also clears the loaded flag, so a
        // video loaded earlier can't be shown any more.
        InterstitialVideoCacheFailHandler(variant);
    }
    else
    {
        crossPromoMechanism->CacheInterstitialVideo("DEFAULT", variant);
    }
}

void PMCrossPromoIVProvider::InterstitialVideoCacheSuccesHandler(Text appId)
{
    ZQLogger::Info("PM CRROSSPROMO IV INTERSTITIAL LOAD SUCCESS");
    interstitialVideoAdAppId = appId;
    // Set before the event, so that a listener may show the video at once.
    interstitialLoaded = true;
    InterstitialCachedSuccessfulEvent(tagOfInterstitials);
}

void PMCrossPromoIVProvider::InterstitialVideoCacheFailHandler(Text /*variant*/)
{
    ZQLogger::Info("PM CRROSSPROMO IV INTERSTITIAL LOAD FAIL");
    interstitialLoaded = false;
    InterstitialCachedFailEvent(tagOfInterstitials);
}

bool PMCrossPromoIVProvider::ShowAd(Text variant)
{
    // One load is good for one show: a second call without a new load returns false.
    if (!std::exchange(interstitialLoaded, false))
    {
        return false;
    }
    InterstitialDisplayEvent(tagOfInterstitials);
    FalseBackFromBackgroundEvent();
    lastInterstitialVariant = variant;
    // The flag and the touches come before the start of the video. If the player reported its end
    // from within that call, LeaveScreen would otherwise ignore it and the touches would stay
    // taken.
    isOnScreen = true;
    touches.Take();
    crossPromoMechanism->ShowInterstitialVideo();
    return true;
}

void PMCrossPromoIVProvider::InterstitialVideoClickHandler()
{
    PMAdTracker::Instance().TrackClick("AA", PMAdType::interstitial, interstitialVideoAdAppId,
                                       lastInterstitialVariant, "");
    AppsFlyerReporter::OpenStoreAndReport(interstitialVideoAdAppId, "af_cross_promotion",
                                          "intesrtitialVideo", "crosspromo_intesrtitialVideo");
    InterstitialClickedEvent(tagOfInterstitials);
    // A click ends the advert as well. When the player reports its close afterwards, no second end
    // goes out.
    InterstitialVideoClosedHandler();
}

// Pairs each Take with one GiveBack. ForgetAd calls this alone, so it frees the screen without
// raising an event.
bool PMCrossPromoIVProvider::LeaveScreen()
{
    if (!std::exchange(isOnScreen, false))
    {
        return false;
    }
    touches.GiveBack();
    return true;
}

void PMCrossPromoIVProvider::InterstitialVideoClosedHandler()
{
    if (LeaveScreen())
    {
        // The state is already reset here, so a listener that shows the next advert right away
        // does not have it undone.
        EndOfAdEvent();
    }
}

void PMCrossPromoIVProvider::InterstitialVideoFailHandler()
{
    if (LeaveScreen())
    {
        // Takes the place of EndOfAdEvent: one show raises at most one of the two.
        AdFailEvent();
    }
}
