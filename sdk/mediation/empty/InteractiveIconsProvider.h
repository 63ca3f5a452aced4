#pragma once

#include "engine/core/Vector.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/mediation/networks/AdvertProvider.h"

#include <vector>

/// In place of a banner, a row of icons of other games along an edge of the screen. Its tag is
/// "II".
class InteractiveIconsProvider final : public AdvertProvider,
                                       public IAdsProvider,
                                       public IBannerProvider
{
public:
    static void Describe(engine::TypeBuilder<InteractiveIconsProvider>& type);

    bool ShowAd(const std::string& /*variant*/) override { return false; }
    bool ShowMoreGames(const std::string& /*variant*/) override { return false; }
    bool IsAdShowed() const override { return false; }

    bool ShowBanner(BannerPosition position) override;
    bool HideBanner() override;
    bool IsBannerShowed() const override { return !icons.empty(); }

private:
    std::vector<engine::Vector2> icons; ///< centres of the places in the row, pixels
};
