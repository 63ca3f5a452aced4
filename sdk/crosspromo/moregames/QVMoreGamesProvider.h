#pragma once

#include "sdk/core/Mechanisms.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/crosspromo/TouchesLock.h"
#include "sdk/mediation/networks/AdvertProvider.h"

class PellorMoreGamesWindowManager;

/// The provider "MG": the publisher's own more-games window.
class QVMoreGamesProvider final : public AdvertProvider,
                                  public IAdsProvider,
                                  public IMoreGamesProvider,
                                  public ITouchesDisablingPossible
{
public:
    static void Describe(engine::TypeBuilder<QVMoreGamesProvider>& type);

    /// Whether the window is open; the back key belongs to it then.
    static bool IsShowed() { return instance != nullptr && instance->isMoreGamesShowed; }

    /// Takes the window for closed.
    static void EndOfMoreGames();

    void Initialize(engine::Transform& parent, const std::vector<std::string>& ids) override;

    bool ShowAd(Text /*variant*/) override { return false; }
    bool ShowMoreGames(Text variant) override;
    bool IsAdShowed() const override { return isMoreGamesShowed; }
    int CountMoreGamesAppsToShow() override;

private:
    void OnClosed();
    void OnFailed();
    engine::Routine EndLater(const engine::Event<>* outcome);
    void End(const engine::Event<>& outcome);

    static inline engine::Ref<QVMoreGamesProvider> instance;

    engine::Ref<PellorMoreGamesWindowManager> window; ///< null where there is no template for it
    TouchesLock touches{*this};
    bool isMoreGamesShowed = false;
};
