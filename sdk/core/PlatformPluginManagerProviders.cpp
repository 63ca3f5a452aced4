/*
 * Makes providers from the names of their classes, starts them and enters them under their tags.
 * InitProvider works from a config record and applies its exclusions and the mediation setting;
 * StartProvider takes its class, tags and ids directly. Both tell the provider the player's
 * consent before starting it, and enter it only after the start has succeeded. TryStart guards
 * each start and clears away a provider that fails, so its caller must not use that provider any
 * more. Missing ids lead to a popup, whose button ends the application.
 */
#include "engine/core/Application.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PlayerConsent.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/core/providers/PMProvidersManager.h"
#include "sdk/core/providers/ProviderExclusions.h"
#include "sdk/core/providers/ProviderReports.h"

#include <algorithm>

using namespace engine;

namespace
{

/// Switches off what the record excludes of a provider. True when nothing is left of one that shows
/// adverts.
bool CheckThatProviderIsDisabled(IProvider& provider, const PMProvider& record)
{
    const bool showsAds = dynamic_cast<IAdsProvider*>(&provider) != nullptr;
    auto* banners = dynamic_cast<IBannerProvider*>(&provider);
    auto* videos = dynamic_cast<IVideoAds*>(&provider);
    if (showsAds && !record.enableAds)
    {
        provider.IsProviderEnable = false;
    }
    if (banners != nullptr && !record.enableBanners)
    {
        banners->IsBannerEnable = false;
    }
    if (videos != nullptr && !record.enableVideo)
    {
        videos->IsVideoEnable = false;
    }
    const bool showsAnything = showsAds || banners != nullptr || videos != nullptr;
    const bool isAnythingLeft = (showsAds && record.enableAds) ||
                                (banners != nullptr && record.enableBanners) ||
                                (videos != nullptr && record.enableVideo);
    // A provider with banners and videos whose record excludes only the banners loses these and
    // stays. If the record excludes both, the result is true and the caller destroys it. A
    // provider that shows none of the three kinds is kept whatever the record says.
    return showsAnything && !isAnythingLeft;
}

/// Before a provider starts, so that it knows from its first call on.
void TellConsent(IProvider& provider)
{
    if (auto* consent = dynamic_cast<IConsent*>(&provider))
    {
        consent->SetConsent(PMProvidersManager::HasConsent(provider));
    }
}

} // namespace

Ref<IProvider> PlatformPluginManager::MakeProvider(std::string objectName,
                                                   std::string_view className)
{
    const Type* type = TypeRegistry::Instance().Find(className);
    // The type is checked before an object is made, so a registered class that is no provider
    // leaves nothing behind in the scene.
    if (type == nullptr || !type->IsA(TypeOf<IProvider>()))
    {
        ZQLogger::Info("PlatformPluginManager :: InitProvider :: ERROR :: There is no ", className,
                       " in assembly");
        return nullptr;
    }
    return CreatePart<IProvider>(std::move(objectName), className);
}

void PlatformPluginManager::PrepareProviders()
{
    InitAdProviders();
    ExcludePlugins(*providers);
    InitVideoProviders();
}

Ref<IProvider> PlatformPluginManager::InitProvider(const PMProvider& record)
{
    ZQLogger::Info("InitProvider ", record.tag, " type=", record.className);
    if (std::ranges::find(blockedProviders, record.tag) != blockedProviders.end())
    {
        ZQLogger::Info("PM Init Provider blocked: ", record.tag);
        return nullptr;
    }
    const bool isMediated =
        record.useInMediation && PluginManager::GetParameter("PM_USE_MEDIATION") == "TRUE";
    // A tag that is taken is not started twice, which lets the records be gone through again after
    // a new config. With mediation on, a mediated record goes on only if its type is mix.
    if (!providers->IsFree(record.tag) || (isMediated && record.type != PMProviderType::mix))
    {
        return nullptr;
    }
    const Ref<IProvider> provider = MakeProvider(record.className, record.className);
    if (provider == nullptr)
    {
        LogWarning("The provider \"" + record.tag + "\" cannot start: there is no class \"" +
                   record.className + "\" among the registered providers");
        return nullptr;
    }
    auto* tracking = dynamic_cast<IProviderTracking*>(provider.Get());
    // Under mediation a provider is started for tracking only, so one that cannot track is of no
    // use. The object already exists by now and has to be destroyed, not just forgotten.
    if (CheckThatProviderIsDisabled(*provider, record) || (isMediated && tracking == nullptr))
    {
        Destroy(provider->Object());
        return nullptr;
    }

    const std::vector<std::string> ids = GetProviderIds(record);
    TellConsent(*provider);
    TrackForAWhile(PMActivityType::init_provider, record.tag);
    // A mediated provider is started for tracking, without event connections, alternative tags or
    // a place among the video providers. The result is null even if it has started, so null does
    // not mean failure to the caller.
    if (isMediated)
    {
        if (TryStart(*provider, [&] { tracking->InitializeTracking(Transform(), ids); }))
        {
            providers->Add(record.tag, *provider);
        }
        return nullptr;
    }
    // Connecting comes before the start, so that events raised during Initialize are not lost. If
    // the start fails, TryStart removes the reports again.
    ConnectProvider(*provider, record.tag);
    if (!TryStart(*provider, [&] { provider->Initialize(Transform(), ids); }))
    {
        return nullptr;
    }
    RegisterProvider(record.tag, *provider);
    // An alternative tag that is already taken is skipped; the others still lead to this provider.
    for (const std::string& tag : record.alternativeTag)
    {
        RegisterProvider(tag, *provider);
    }
    return provider;
}

void PlatformPluginManager::RegisterProvider(Text tag, IProvider& provider)
{
    // The first provider to hold a tag keeps it. Only a newly entered one is passed on to the
    // video providers.
    if (providers->IsFree(tag))
    {
        providers->Add(tag, provider);
        if (freePoints != nullptr)
        {
            freePoints->AddNewProvider(tag, provider);
        }
    }
}

std::vector<std::string> PlatformPluginManager::GetProviderIds(const PMProvider& record)
{
    std::vector<std::string> ids;
    for (const std::string& key : record.keys)
    {
        // A missing parameter still takes its place as an empty id, so the ids stay in the order
        // of the record's keys. The provider goes on starting meanwhile, as the application ends
        // only when the popup's button is clicked.
        ids.push_back(PluginManager::GetParameter(key));
        if (ids.back().empty())
        {
            ZQLogger::Info("PLUGIN MANAGER DOESN'T HAVE PARAMETER <", key,
                           "> SO ADD THIS PARAMETER TO PLIST OR XML");
            LogWarning("The provider \"" + record.tag + "\" needs the parameter \"" + key +
                       "\", which is missing or empty: the application ends, unless the "
                       "remote parameter PM_FORCE_QUIT_ON is FALSE");
            QuitAppWhenMissingPlistKey(key);
        }
    }
    return ids;
}

void PlatformPluginManager::QuitAppWhenMissingPlistKey(Text missingKey)
{
    if (PluginManager::GetRemoteParameter("PM_FORCE_QUIT_ON") == "FALSE")
    {
        return;
    }
    const std::string key = '"' + missingKey + '"';
    using Self = PlatformPluginManager;
    // Removing before adding keeps a single subscription however many keys are missing: two
    // missing keys ask for two popups, but QuitAfterPopup is connected once.
    PluginEvents::PopupButtonClickEvent.Remove(this, &Self::QuitAfterPopup);
    PluginEvents::PopupButtonClickEvent.Add(this, &Self::QuitAfterPopup);
    PluginManager::ShowPopup("YOU FORGOT KEY " + key + " IN PLIST",
                             "You forgot key " + key +
                                 " in plist, application will be killed. Greetings from PM Team.",
                             "OK");
}

void PlatformPluginManager::QuitAfterPopup(Text /*button*/)
{
    PluginEvents::PopupButtonClickEvent.Remove(this, &PlatformPluginManager::QuitAfterPopup);
    Application::Current().Quit();
}

void PlatformPluginManager::ConnectProvider(IProvider& provider, Text tag)
{
    using Self = PlatformPluginManager;
    provider.FalseBackFromBackgroundEvent.Add(this, &Self::BlockBackFromBackground);
    providerReports.push_back(std::make_unique<ProviderReports>(*this, adTracker, provider, tag));
    if (auto* touches = dynamic_cast<ITouchesDisablingPossible*>(&provider))
    {
        touches->TouchesEnableEvent.Add(this, &Self::OnEnableAllTouches);
        touches->TouchesDisableEvent.Add(this, &Self::OnDisableAllTouches);
    }
}

Ref<IProvider> PlatformPluginManager::StartProvider(std::string objectName,
                                                    std::string_view className, Texts tags,
                                                    Texts ids)
{
    const Ref<IProvider> provider = MakeProvider(std::move(objectName), className);
    if (provider == nullptr)
    {
        return nullptr;
    }
    TellConsent(*provider);
    // The reports carry the first tag only, or an empty one if there are no tags.
    ConnectProvider(*provider, tags.empty() ? std::string() : tags.front());
    if (!TryStart(*provider, [&] { provider->Initialize(Transform(), ids); }))
    {
        return nullptr;
    }
    for (const std::string& tag : tags)
    {
        // Tags are added here without asking whether they are free, and the video providers are
        // not told. Callers have to choose tags that are not in use.
        providers->Add(tag, *provider);
    }
    return provider;
}

bool PlatformPluginManager::TryStart(IProvider& provider, const std::function<void()>& work)
{
    const bool hasStarted = RunGuarded(provider.Name(), work);
    if (!hasStarted)
    {
        // The reports go before the object they refer to is destroyed. A mediated provider has
        // none, so nothing is erased for it.
        std::erase_if(providerReports,
                      [&](const auto& reports) { return reports->Of() == &provider; });
        Destroy(provider.Object());
    }
    return hasStarted;
}

void PlatformPluginManager::TryManualInitProvider(Text providerTag)
{
    const bool hasConsent = IsConsentGranted(Stavix::Privacy::ConsentType::AdvertisingIdentifier);
    // Without consent to the advertising identifier nothing is started by hand. An unknown tag is
    // ignored below, and InitProvider turns away one that is already taken, so asking again does
    // not make a second provider.
    if (instance == nullptr || !hasConsent)
    {
        return;
    }
    if (const PMProvider* record = instance->providers->GetProvidersData().Find(providerTag))
    {
        instance->InitProvider(*record);
    }
}

// --- What the SDK is doing right now

void PlatformPluginManager::TrackForAWhile(PMActivityType type, Text tag)
{
    if (activityTracker != nullptr)
    {
        StartRoutine(
            WaitBeforeActivityIsEnd(activityTracker->StartTrackPluginActivityAndGetId(type, tag)));
    }
}

Routine PlatformPluginManager::WaitBeforeActivityIsEnd(int activityId)
{
    // The end comes after a fixed 1.5 s and says nothing about whether the work is done. The wait
    // counts in real seconds, so a changed game speed does not stretch it.
    co_await RealSeconds(1.5);
    activityTracker->StopTrackPluginActivity(activityId);
}
