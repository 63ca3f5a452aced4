#pragma once

#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/mediation/networks/NetworkProvider.h"

/// Brings the interstitials of a network that never says what becomes of them: each counts as over
/// some seconds after the last was asked for.
class AndroidAdbuddizProvider final : public NetworkProvider, public IAdsProvider
{
public:
    static void Describe(engine::TypeBuilder<AndroidAdbuddizProvider>& type);

    void Initialize(engine::Transform& parent, const std::vector<std::string>& ids) override;

    /// Always false: the network may have nothing, so that another one is asked as well.
    bool ShowAd(Text variant) override;
    bool ShowMoreGames(Text variant) override;
    bool IsAdShowed() const override { return isAdShow; }
    void ForgetAd() override { isAdShow = false; }

private:
    void OnReport(Kind kind, Report report, Text detail) override;
    void Show();
    engine::Routine InstantFinish();

    bool isAdShow = false;
    double endAdTime = 0; ///< real time, s
};
