/*
 * Enters the component types of cross promotion into the engine's type registry, grouped into
 * adverts, icons, more games and the store. It is one function that the owner of the registry
 * calls, and it keeps no state of its own.
 */
#include "sdk/crosspromo/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/crosspromo/PMCrossPromoIVProvider.h"
#include "sdk/crosspromo/PMCrossPromoMechanism.h"
#include "sdk/crosspromo/PMCrossPromoProvider.h"
#include "sdk/crosspromo/display/PMCrossPromoObject.h"
#include "sdk/crosspromo/display/PictureQuad.h"
#include "sdk/crosspromo/icons/PMInteractiveIconController.h"
#include "sdk/crosspromo/icons/PMInteractiveIconsManager.h"
#include "sdk/crosspromo/moregames/AppBanner.h"
#include "sdk/crosspromo/moregames/AppIcon.h"
#include "sdk/crosspromo/moregames/PellorMoreGamesWindowManager.h"
#include "sdk/crosspromo/moregames/QVMoreGamesProvider.h"
#include "sdk/crosspromo/store/PMIOSApplicationInfo.h"
#include "sdk/crosspromo/store/WhitelistMechanism.h"
#include "sdk/crosspromo/video/CrossPromoAdsManager.h"

// A further component of this module needs its line here and the include of its header above.
void RegisterSdkCrossPromoTypes(engine::TypeRegistry& registry)
{
    // One name for all the entries below, so that they are registered under the same module.
    constexpr const char* module = "ZQSDK";

    // --- adverts
    registry.Add<PMCrossPromoMechanism>(module);
    registry.Add<PMCrossPromoObject>(module);
    registry.Add<PictureQuad>(module);
    registry.Add<PMCrossPromoProvider>(module);
    registry.Add<PMCrossPromoIVProvider>(module);
    registry.Add<CrossPromoInterstitialVideoAdsManager>(module);
    registry.Add<CrossPromoAdsManager>(module);

    // --- icons
    registry.Add<PMInteractiveIconsManager>(module);
    registry.Add<PMInteractiveIconController>(module);
    // This type, AppButton and CrossPromoInterstitialVideoAdsManager have no header of their own
    // name above; they come in with the headers of their neighbours.
    registry.Add<PMSceneInteractiveIconButton>(module);

    // --- more games
    registry.Add<PellorMoreGamesWindowManager>(module);
    registry.Add<AppButton>(module);
    registry.Add<AppIcon>(module);
    registry.Add<AppBanner>(module);
    registry.Add<QVMoreGamesProvider>(module);

    // --- the store
    registry.Add<PMIOSApplicationInfo>(module);
    registry.Add<WhitelistMechanism>(module);
}
