#pragma once

#include <string>
#include <vector>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// When the registry starts a provider.
enum class PMProviderPriority
{
    on_start = 0,  ///< first of all, once there is a configuration
    on_idle = 1,   ///< after those
    on_demand = 2, ///< once somebody asks for it
    never = 3,
};

void Describe(engine::TypeBuilder<PMProviderPriority>& type);

enum class PMProviderType
{
    utility = 1,
    ad = 2, ///< started only when a sequence names it
    mix = 3,
};

void Describe(engine::TypeBuilder<PMProviderType>& type);

/// The record of a provider: what it is and when to start it. `PMSerializer` reads them.
struct PMProvider
{
    std::string tag; ///< its name in sequences and in the registry
    std::string providerName;
    std::string className;
    PMProviderPriority priority = PMProviderPriority::on_idle;
    PMProviderType type = PMProviderType::ad;
    std::vector<std::string> keys;           ///< the parameters that hold its identifiers
    std::vector<std::string> alternativeTag; ///< further names of the same provider

    bool useInMediation = false; ///< another provider's mediation shows its adverts

    // --- What the player must have agreed to. Only analytics and privacy hold a provider back; the
    // other three are read and written, and change nothing.

    bool idfaConsent = false;
    bool analitycsConsent = false;
    bool privacyConsent = false;
    bool profilingConsent = false;
    bool ageConsent = false;

    // --- Not in the text: what the configuration has excluded, and whether it waits for its start

    bool enableAds = true;
    bool enableVideo = true;
    bool enableBanners = true;
    bool waitForInit = false;

    /// Whether it has what no provider can do without.
    bool HaveAllFields() const
    {
        return !tag.empty() && !providerName.empty() && !className.empty();
    }
};
