#pragma once

#include "engine/core/Vector.h"
#include "sdk/config/testing/TesterScreen.h"
#include "sdk/core/Mechanisms.h"

#include <map>
#include <set>
#include <string>

class IProvider;
class PMProvidersManager;

/// Lists the SDK's providers for testers, who can try out the adverts of each.
class ProvidersGUI final : public TesterScreen
{
public:
    static void Describe(engine::TypeBuilder<ProvidersGUI>& type);

    void ShowProvidersGUI();

    /// Looks again who runs.
    void RefreshProviders();

    /// Shows an advert of one provider; a popup tells when it has none.
    void ShowAd(const std::string& tag, IProvider& provider, PMAdType type);

    void OnFrame() override;

protected:
    void Draw() override;

private:
    void DrawList();
    void DrawProvider(const std::string& tag, IProvider& provider);
    void DrawTests(const std::string& tag, IProvider& provider);
    void DrawState(bool isGood);
    void DrawButtons();
    void LoadProvidersConfig(const std::string& platform);

    void HideBanner();
    void OnEndOfAd() { adIsCurrentlyDisplayed = false; }
    void OnBackFromBackground();
    void OnClick(const std::string& /*tag*/) { OnEndOfAd(); }
    void OnWatched(int /*points*/) { OnEndOfAd(); }
    void FollowAdverts();
    void FollowAdvertsOf(IProvider& provider);
    template <class... Args>
    void Follow(engine::Event<Args...>& event, void (ProvidersGUI::*handler)(Args...));

    std::map<std::string, engine::Ref<IProvider>> providers; ///< those that run, by tag
    std::set<std::string> idleTags;                          ///< of those that could
    std::set<std::string> cachedAds;
    std::set<std::string> availableVideoProviders;
    std::string bannerShown;         ///< tag of whose banner is shown from here; empty: none
    std::string providersConfigText; ///< shown in place of the list unless it is empty
    bool adIsCurrentlyDisplayed = false;
    double lastCacheRefreshTime = 0; ///< s since the start of the program
    engine::Vector2 scrollPosition;
};
