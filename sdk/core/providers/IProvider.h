#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <string>
#include <vector>

/// The base of every provider: the adapter of one outside service, such as an advert network.
///
/// How a provider comes to life:
///  1. Its class names `IProvider` as its base in `Describe` and stands in
///     sdk/mediation/RegisterTypes.cpp.
///  2. A record in content/PluginManager/common/pm_android_providers_data names the class with its
///     tag (see `PMProvider`). The registry, `PMProvidersManager`, has the core start it when its
///     turn has come and the player agrees. A few have no record; the core makes these itself.
///  3. The core calls `Initialize`, listens to the provider's events and registers it by its tag.
///
/// What a provider can do it says by implementing interfaces beside this one: those of
/// AdvertProviders.h for adverts, those of ServiceProviders.h for everything else. The core and the
/// mechanisms look for them with a dynamic_cast.
///
/// A provider reports by raising its own events and never touches `PluginEvents`: the core has
/// bound its callbacks (`PluginCallbacks`) to them, which know what else must happen. An advert
/// ends after the call that showed it has returned, never inside it.
///
/// The service itself stands behind a small interface in device/ (see `device::Replaceable`). As it
/// comes it answers "not available"; a test puts a scripted one in its place. The provider holds
/// only what is special about its service: sdk/mediation/ClientAnswer.h brings the service's
/// answers to the main thread, and providers of adverts build on those in sdk/mediation/networks.
class IProvider : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<IProvider>& type);

    /// Starts the provider, once. Here it only takes its place below the core.
    /// @param ids the values of the parameters that the provider's record names, in that order
    virtual void Initialize(engine::Transform& parent, const std::vector<std::string>& ids);

    /// It is about to open a screen of its own: the next return to the game is none from the
    /// background.
    engine::Event<> FalseBackFromBackgroundEvent;

    bool IsProviderEnable = true; ///< off: it is not asked for adverts
    std::string PluginVersion;    ///< of the outside service's client
};

/// A provider that must know whether it may recognise the player. One that shows adverts hears
/// whether the phone gives advertisers its identifier, whatever the player has answered; any other
/// hears whether the player agrees to analytics.
class IConsent
{
public:
    virtual ~IConsent() = default;

    /// Before `Initialize`.
    virtual void SetConsent(bool hasConsent) = 0;

    /// Something about consent has changed; the answer may be the same.
    virtual void ChangeConsent(bool hasConsent) = 0;
};

/// A provider that can also just watch, while another one shows its adverts.
class IProviderTracking
{
public:
    virtual ~IProviderTracking() = default;

    /// In place of `Initialize`.
    virtual void InitializeTracking(engine::Transform& parent,
                                    const std::vector<std::string>& ids) = 0;
};

/// A provider whose screens take the touches from the game for a while.
class ITouchesDisablingPossible
{
public:
    virtual ~ITouchesDisablingPossible() = default;

    engine::Event<> TouchesEnableEvent;
    engine::Event<> TouchesDisableEvent;
};
