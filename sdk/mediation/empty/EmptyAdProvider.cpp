/*
 * Says yes to an interstitial or a banner without drawing anything, and reports the end of the one
 * and the hiding of the other through RaiseLater, not within the call itself.
 */
#include "sdk/mediation/empty/EmptyAdProvider.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/config/ZQLogger.h"

void EmptyAdProvider::Describe(engine::TypeBuilder<EmptyAdProvider>& type)
{
    type.Base<IProvider>();
}

bool EmptyAdProvider::ShowAd(const std::string& /*variant*/)
{
    ZQLogger::Info("SHOW EMPTY AD HELL YEAH");
    RaiseLater(EndOfAdEvent);
    return true;
}

bool EmptyAdProvider::ShowBanner(BannerPosition /*position*/)
{
    isBannerShowed = true;
    return true;
}

bool EmptyAdProvider::HideBanner()
{
    isBannerShowed = false;
    RaiseLater(BannerHideEvent);
    return true;
}
