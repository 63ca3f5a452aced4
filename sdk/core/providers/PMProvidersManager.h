#pragma once

#include "engine/core/Component.h"
#include "engine/core/Dictionary.h"
#include "framework/privacy/ConsentTypes.h"
#include "sdk/core/Mechanisms.h"
#include "sdk/core/providers/IProvider.h"
#include "sdk/core/providers/PMProvider.h"

#include <optional>
#include <set>
#include <string>
#include <vector>

class PlatformPluginManager;

/// The registry of providers: who runs, who could, and who waits for their start.
///
/// Providers start one at a time and never while somebody plays: one in a frame, if the frames come
/// fast enough. One that lacks the player's consent waits for it and lets the others pass. Asking
/// for a provider that does not run yet puts it into the queue.
class PMProvidersManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PMProvidersManager>& type);

    /// Reads the records and makes the counters.
    void Initialize(PlatformPluginManager& core, engine::Ref<IBannersMechanism> banners);

    /// A provider that runs; null otherwise, and then it is queued.
    engine::Ref<IProvider> Item(const std::string& tag);
    bool ContainsKey(const std::string& tag) { return Item(tag) != nullptr; }

    /// What a running provider offers; null when it doesn't.
    template <class Ability>
    Ability* Find(const std::string& tag)
    {
        return dynamic_cast<Ability*>(Item(tag).Get());
    }

    /// Whether a tag has no provider and may get one: it runs not yet, and nobody has excluded it.
    bool IsFree(const std::string& tag) const;

    /// Registers a provider that runs. The first one of a tag stays.
    void Add(const std::string& tag, IProvider& provider);

    const engine::Dictionary<std::string, engine::Ref<IProvider>>& GetProviders() const
    {
        return providers;
    }
    const engine::Dictionary<std::string, PMProvider>& GetProvidersData() const
    {
        return providersData;
    }

    /// A configuration has been applied: queues the providers that start by themselves.
    void PluginManagerIsStarted();

    /// Whether the tag can only be a further name of a provider.
    static bool IsAlternativeTag(const std::string& tag);

    // --- Exclusion, of providers that run and of those that would

    void ExcludeProvider(const std::string& tag);
    void ExcludeAdProvider(const std::string& tag);
    void ExcludeVideoProvider(const std::string& tag);
    void ExcludeBannerProvider(const std::string& tag);

    /// Whether the player agrees to a provider: to be known to advertisers for those that show
    /// adverts, to analytics for all others.
    static bool HasConsent(const IProvider& provider);

private:
    using Tags = std::vector<std::string>;

    void CreateCounters(PlatformPluginManager& core);
    void LoadProvidersData();

    void QueueProvider(PMProvider& record);
    void SortQueue();
    void StartInitializator();
    engine::Routine PluginsInitializator();
    bool CanStartNow() const;

    /// Takes the tag out of the queues whose turn it is; none when all lack the player's consent.
    std::optional<std::string> TakeNext();
    bool CanAnyStart() const;
    bool HasConsentToStart(const std::string& tag) const;
    static bool ProviderHaveConsent(const PMProvider& record);

    void FollowConsent();
    void UnfollowConsent();
    void OnFrameworkStarted();
    void TellConsent();
    void ConsentChange(Stavix::Privacy::ConsentType type, Stavix::Privacy::ConsentStatus status);

    static engine::Ref<PMProvidersManager> instance;

    engine::Ref<PlatformPluginManager> ppm;
    engine::Ref<IBannersMechanism> bannersMechanism;
    engine::Ref<IFrameRateCounter> frameRate;

    engine::Dictionary<std::string, engine::Ref<IProvider>> providers; ///< by tag
    engine::Dictionary<std::string, PMProvider> providersData;         ///< by tag
    Tags providerToInitOnStart;
    Tags providerToInit;                ///< after those
    std::set<std::string> excludedTags; ///< for the whole run
    std::set<std::string> unknownTags;  ///< that were asked for
    engine::RoutineHandle initializator;
};
