/*
 * Accepts requests for the publisher's own adverts and leaves showing them to a template placed
 * under the provider at start.
 */
#include "sdk/mediation/house/PellorAdsProvider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Templates.h"
#include "sdk/config/ZQLogger.h"

using namespace engine;

void PellorAdsProvider::Describe(TypeBuilder<PellorAdsProvider>& type)
{
    type.Base<IProvider>();
}

void PellorAdsProvider::Initialize(engine::Transform& parent, const std::vector<std::string>& ids)
{
    ZQLogger::Info("Start Pellor Ads Initialization");
    IProvider::Initialize(parent, ids);
    // A missing template is passed over, and requests are still accepted.
    if (const Ref<SceneObject> original = Templates::Load("PluginManager/PellorBannerAll"))
    {
        Instantiate(*original, &Transform());
    }
    ZQLogger::Info("Finish Pellor Ads Initialization");
}

bool PellorAdsProvider::ShowAd(Text /*variant*/)
{
    // Stays set until ForgetAd clears it.
    isAdShow = true;
    return true;
}

bool PellorAdsProvider::HideBanner()
{
    // Raised on each call, because no banner state is kept.
    BannerHideEvent();
    return true;
}
