#include "sdk/mediation/empty/EmptyAdProvider.h"

#include "engine/core/TypeBuilder.h"

void EmptyAdProvider::Describe(engine::TypeBuilder<EmptyAdProvider>& type)
{
    type.Base<IProvider>();
}

bool EmptyAdProvider::ShowAd(const std::string& /*variant*/)
{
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
