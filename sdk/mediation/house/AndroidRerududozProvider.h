#pragma once

#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/mediation/networks/AdvertProvider.h"

/// Shows more games on a page of the web. The parameter "PM_RERUDUDOZ_URL" is its address.
class AndroidRerududozProvider final : public AdvertProvider, public IAdsProvider
{
public:
    static void Describe(engine::TypeBuilder<AndroidRerududozProvider>& type);

    /// @param ids by which the page knows the publisher; may be missing
    void Initialize(engine::Transform& parent, const std::vector<std::string>& ids) override;

    bool ShowAd(Text /*variant*/) override { return false; }
    bool ShowMoreGames(Text variant) override;
    bool IsAdShowed() const override { return false; }

private:
    engine::Routine EndSoon();

    std::string rerududozId;
};
