/*
 * Stands in for a real network and lets a test decide what it has to show. Once initialised, an
 * instance enters itself in the shared list All, through which tests reach it to set its answers
 * and read what it was asked. It leaves the list when it is destroyed.
 */
#pragma once

#include "engine/core/TypeBuilder.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/core/providers/IProvider.h"

#include <string>
#include <vector>

/// An advert network that does what the test says. The tags of its records are the test's choice;
/// `All` holds the running ones in the order of their start.
class ScriptedNetworkProvider : public IProvider,
                                public IAdsProvider,
                                public ICachedInterstitial,
                                public IInterstitialTracking,
                                public IConsent,
                                public IKillShowedAd,
                                public ITouchesDisablingPossible
{
public:
    // Keeps All free of dangling pointers. An instance that was never initialised is not in the
    // list, and then this does nothing.
    ~ScriptedNetworkProvider() override { std::erase(All, this); }

    static void Describe(engine::TypeBuilder<ScriptedNetworkProvider>& type)
    {
        type.Base<IProvider>();
    }

    // Shared by the whole program and owns nothing; the pointers are valid only while the
    // providers live.
    static inline std::vector<ScriptedNetworkProvider*> All;

    void Initialize(engine::Transform& parent, const std::vector<std::string>& newIds) override
    {
        IProvider::Initialize(parent, newIds);
        ids = newIds;
        All.push_back(this);
    }

    bool ShowAd(const std::string& variant) override
    {
        // Counts refused requests too, as it comes before the answer.
        ++asked;
        shownVariant = variant;
        return hasAds;
    }
    bool ShowMoreGames(const std::string& /*variant*/) override { return hasAds; }
    bool IsAdShowed() const override { return false; }
    void CacheInterstitial(const std::string& /*variant*/) override { ++cacheRequests; }
    bool IsInterstitialCached() override { return isCached; }
    void SetConsent(bool hasConsent) override { consent = hasConsent; }
    void ChangeConsent(bool hasConsent) override { consent = hasConsent; }
    // Reports the end of an advert whether or not one was shown.
    void KillShowedAd() override { EndOfAdEvent(); }

    bool hasAds = true;
    bool isCached = false;

    std::vector<std::string> ids;
    std::string shownVariant;
    int asked = 0;
    int cacheRequests = 0;
    bool consent = false;
};
