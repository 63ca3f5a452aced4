#pragma once

#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/mediation/networks/AdvertProvider.h"

/// An interstitial without a network: a native popup that offers to open a link. The remote
/// configuration says what it shows, in LINK_POPUP_TITLE, LINK_POPUP_TEXT and LINK_POPUP_URL.
class AndroidLinkPopupProvider final : public AdvertProvider, public IAdsProvider
{
public:
    static void Describe(engine::TypeBuilder<AndroidLinkPopupProvider>& type);

    void Initialize(engine::Transform& parent, const std::vector<std::string>& ids) override;

    bool ShowAd(Text variant) override;
    bool ShowMoreGames(Text /*variant*/) override { return false; }
    bool IsAdShowed() const override { return isAdShow; }

private:
    void OnButton(Text label);

    bool isAdShow = false;
};
