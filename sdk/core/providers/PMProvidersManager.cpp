/*
 * Keeps the registry of providers and starts them one at a time when the game can spare it.
 * Initialize reads the records; PluginManagerIsStarted queues those that start by themselves, and
 * Item queues others when somebody asks for their tag. One routine works through both queues, held
 * back by game state, frame rate and the player's consent. It ends when no queued tag has consent,
 * so code that adds a tag or hears of new consent calls StartInitializator again. A queued tag
 * must have a record in providersData, because the queue code looks it up without a check.
 */
#include "sdk/core/providers/PMProvidersManager.h"

#include "engine/core/Application.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Resources.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Core.h"
#include "framework/privacy/ConsentService.h"
#include "sdk/config/PMUtils.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PlayerConsent.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/core/providers/PMSerializer.h"

#include <algorithm>

using namespace engine;
using Stavix::Privacy::ConsentStatus;
using Stavix::Privacy::ConsentType;
using Stavix::Privacy::IConsentService;

Ref<PMProvidersManager> PMProvidersManager::instance;

void PMProvidersManager::Describe(TypeBuilder<PMProvidersManager>&) {}

void PMProvidersManager::Initialize(PlatformPluginManager& core, Ref<IBannersMechanism> banners)
{
    // Until this is set, the static IsAlternativeTag answers false for every tag.
    instance = this;
    ppm = &core;
    bannersMechanism = banners;
    CreateCounters(core);
    LoadProvidersData();
    FollowConsent();
    Core::InitializationSucceeded.Add(this, &PMProvidersManager::OnFrameworkStarted);
    Core::InitializationFailed.Add(this,
                                   &PMProvidersManager::OnFrameworkStarted); // consent may work
    Core::WillDeinitialize.Add(this, &PMProvidersManager::UnfollowConsent);
}

void PMProvidersManager::CreateCounters(PlatformPluginManager& core)
{
    frameRate = core.CreatePart<IFrameRateCounter>("FPSCounter", "FPSCounter");
    if (frameRate != nullptr)
    {
        frameRate->Initialize();
    }
    // Only the exact text TRUE keeps the memory counter away; any other, "true" included, leaves
    // it in.
    if (PluginManager::GetLocalParameter("MEM_COUNTER_OFF") != "TRUE")
    {
        core.CreatePart<Component>("MemCounter", "MemoryCounter");
    }
}

void PMProvidersManager::LoadProvidersData()
{
    const std::string path =
        PMUtils::GetProvidersDataFilePath(Application::Current().isEditor ? "editor" : "android");
    const Ref<TextAsset> text = Resources::Load<TextAsset>(path);
    if (text == nullptr)
    {
        LogWarning("There are no adverts and no analytics: " + path + " is missing");
        return;
    }
    for (PMProvider& record : PMSerializer::Deserialize(text->Text()))
    {
        // Copied first, because the record is moved away while its tag is still needed as the key
        // and for the warning.
        const std::string tag = record.tag;
        if (!providersData.Add(tag, std::move(record)))
        {
            LogWarning("The provider \"" + tag + "\" is listed twice: the first one counts");
        }
    }
}

// --- The registry

Ref<IProvider> PMProvidersManager::Item(const std::string& tag)
{
    if (const Ref<IProvider>* running = providers.Find(tag))
    {
        return *running;
    }
    if (PMProvider* record = providersData.Find(tag))
    {
        // The start happens later, in the routine, so the caller gets null this time and can find
        // the provider on a later request. Asking again adds nothing while the tag is marked as
        // waiting.
        QueueProvider(*record);
        StartInitializator();
    }
    else if (IsAlternativeTag(tag) && !excludedTags.contains(tag) && unknownTags.insert(tag).second)
    {
        // The insert succeeds only the first time, so each unknown tag is logged once. Excluded
        // tags have lost their record on purpose and stay silent.
        LogWarning("An advert sequence names \"" + tag + "\", but no provider has this tag");
    }
    return nullptr;
}

bool PMProvidersManager::IsFree(const std::string& tag) const
{
    return !providers.Contains(tag) && !excludedTags.contains(tag);
}

void PMProvidersManager::Add(const std::string& tag, IProvider& provider)
{
    auto* banners = dynamic_cast<IBannerProvider*>(&provider);
    // The mechanism hears of a provider only when the registry took it, so a tag that is already
    // present brings no second one.
    if (providers.Add(tag, &provider) && banners != nullptr && bannersMechanism != nullptr)
    {
        bannersMechanism->AdProvider(tag, *banners);
    }
}

bool PMProvidersManager::IsAlternativeTag(const std::string& tag)
{
    // True means that no record carries the tag, which also holds for an excluded one.
    const bool isCrossPromotion = tag == "AA" || tag == "CP"; // which has no record
    return !isCrossPromotion && instance != nullptr && !instance->providersData.Contains(tag);
}

// --- The queue

void PMProvidersManager::QueueProvider(PMProvider& record)
{
    if (record.waitForInit)
    {
        return;
    }
    switch (record.priority)
    {
    case PMProviderPriority::on_demand:
        record.waitForInit = true;
        providerToInit.push_back(record.tag);
        break;
    case PMProviderPriority::on_idle:
        record.waitForInit = true;
        // Goes to the front, ahead of tags asked for earlier, while on_demand joins at the end:
        // with A and B waiting, C gives C, A, B.
        providerToInit.insert(providerToInit.begin(), record.tag);
        break;
    case PMProviderPriority::on_start: // with the configuration
    case PMProviderPriority::never:
        break;
    }
}

void PMProvidersManager::PluginManagerIsStarted()
{
    for (auto& [tag, record] : providersData)
    {
        // Both kinds share one queue, in the order in which providersData yields them. Those on
        // demand come in through Item instead.
        const bool startsByItself = record.priority == PMProviderPriority::on_start ||
                                    record.priority == PMProviderPriority::on_idle;
        if (startsByItself && !providers.Contains(tag) &&
            std::ranges::find(providerToInitOnStart, tag) == providerToInitOnStart.end())
        {
            record.waitForInit = true;
            providerToInitOnStart.push_back(tag);
        }
    }
    SortQueue();
    StartInitializator();
}

void PMProvidersManager::SortQueue()
{
    const Tags order =
        Split(PluginManager::GetParameter("PM_PROVIDER_QUEUE"), ";", EmptyPieces::Drop);
    // The key is the tag's place in the configured list. A tag that is not listed gets the list's
    // length and so goes last, and equal keys keep their order. With "B;A" the queue C, A, B has
    // the keys 2, 1, 0 and becomes B, A, C.
    std::ranges::stable_sort(providerToInit, {}, [&](const std::string& tag) {
        return std::ranges::find(order, tag) - order.begin();
    });
    // An advert provider that no sequence names leaves the queue. Its mark is cleared as well, so
    // that a later request through Item can queue it again.
    std::erase_if(providerToInit, [this](const std::string& tag) {
        PMProvider& record = providersData[tag];
        const bool isUnused = record.type == PMProviderType::ad && !Ad::UsedTags().contains(tag);
        record.waitForInit = record.waitForInit && !isUnused;
        return isUnused;
    });
}

void PMProvidersManager::StartInitializator()
{
    if (initializator == nullptr)
    {
        initializator = StartRoutine(PluginsInitializator());
    }
}

Routine PMProvidersManager::PluginsInitializator()
{
    while (CanAnyStart())
    {
        // At most one provider starts per frame, which spreads the load. Consent and queues may
        // change during the wait, so TakeNext can still come back empty.
        co_await EndOfFrame();
        const std::optional<std::string> tag = CanStartNow() ? TakeNext() : std::nullopt;
        if (tag)
        {
            // A copy, because a start that leads to ExcludeProvider would remove the record while
            // it is in use. The tag has already left its queue, so this loop does not repeat a
            // start that fails.
            const PMProvider record = providersData[*tag];
            RunGuarded(record.className, [&] { ppm->InitProvider(record); }); // others still wait
        }
    }
}

bool PMProvidersManager::CanStartNow() const
{
    constexpr float enoughFrames = 27; // a second

    // During gameplay, or without a frame counter, the routine goes on waiting.
    if (PluginManager::GetGameState() == PMGameState::gameplay || frameRate == nullptr)
    {
        return false;
    }
    const std::string text = PluginManager::GetRemoteParameter("PM_PROVIDER_INIT_FPS");
    // Without a text the threshold is 27. A number above zero is the lowest rate that will do;
    // zero, a negative number or unreadable text selects the relative rule below.
    const float threshold = text.empty() ? enoughFrames : ParseFloat(text).value_or(0.0f);
    if (threshold > 0)
    {
        return frameRate->Fps() >= threshold;
    }
    const float average = frameRate->AverageFPS();
    // The rate must lie above the average less a quarter of its distance to the minimum: an
    // average of 60 and a minimum of 20 give 60 - 0.25 * 40 = 50, so 51 is enough and 50 is not.
    return frameRate->Fps() > average - 0.25f * (average - frameRate->MinFPS());
}

std::optional<std::string> PMProvidersManager::TakeNext()
{
    for (Tags* queue : {&providerToInitOnStart, &providerToInit})
    {
        // The start queue has precedence. A tag without consent is stepped over and keeps its
        // place, so it does not hold up those behind it.
        const auto next = std::ranges::find_if(
            *queue, [this](const std::string& tag) { return HasConsentToStart(tag); });
        if (next != queue->end())
        {
            // Moved out before the erase, which invalidates the iterator.
            std::string tag = std::move(*next);
            queue->erase(next);
            return tag;
        }
    }
    return std::nullopt;
}

// Applies the same test as TakeNext but takes nothing. Frame rate and game state are left out on
// purpose: they make the routine wait, whereas missing consent makes it end.
bool PMProvidersManager::CanAnyStart() const
{
    const auto hasConsent = [this](const std::string& tag) { return HasConsentToStart(tag); };
    return std::ranges::any_of(providerToInitOnStart, hasConsent) ||
           std::ranges::any_of(providerToInit, hasConsent);
}

bool PMProvidersManager::HasConsentToStart(const std::string& tag) const
{
    return ProviderHaveConsent(providersData.At(tag));
}

// --- Exclusion

void PMProvidersManager::ExcludeProvider(const std::string& tag)
{
    // Must come before the removals, since it finds the provider or its record by this tag.
    ExcludeBannerProvider(tag); // the banners know those that run
    // From now on IsFree refuses the tag, and Item no longer warns about it.
    excludedTags.insert(tag);
    providers.Remove(tag);
    providersData.Remove(tag);
    std::erase(providerToInitOnStart, tag);
    std::erase(providerToInit, tag);
}

void PMProvidersManager::ExcludeAdProvider(const std::string& tag)
{
    if (const Ref<IProvider>* running = providers.Find(tag))
    {
        (*running)->IsProviderEnable = false;
    }
    else if (PMProvider* record = providersData.Find(tag))
    {
        // Not running yet, so the flag is left in the record, of which InitProvider later gets a
        // copy.
        record->enableAds = false;
    }
}

void PMProvidersManager::ExcludeVideoProvider(const std::string& tag)
{
    if (const Ref<IProvider>* running = providers.Find(tag))
    {
        // A running provider without videos is left as it is.
        if (auto* videos = dynamic_cast<IVideoAds*>(running->Get()))
        {
            videos->IsVideoEnable = false;
        }
    }
    else if (PMProvider* record = providersData.Find(tag))
    {
        record->enableVideo = false;
    }
}

void PMProvidersManager::ExcludeBannerProvider(const std::string& tag)
{
    if (const Ref<IProvider>* running = providers.Find(tag))
    {
        if (auto* banners = dynamic_cast<IBannerProvider*>(running->Get()))
        {
            // Only its banners are switched off; the flags for adverts and videos are separate.
            banners->IsBannerEnable = false;
        }
    }
    else if (PMProvider* record = providersData.Find(tag))
    {
        record->enableBanners = false;
    }
}

// --- Consent

bool PMProvidersManager::ProviderHaveConsent(const PMProvider& record)
{
    // A flag that is not set asks for nothing: with analitycsConsent alone only the answer on
    // analytics counts, and a record with neither flag never waits for consent.
    return (!record.analitycsConsent || IsConsentGranted(ConsentType::Analytics)) &&
           (!record.privacyConsent || IsConsentGranted(ConsentType::PrivacyPolicy));
}

bool PMProvidersManager::HasConsent(const IProvider& provider)
{
    // One of the three interfaces is enough, even if the provider does other things besides.
    const bool showsAdverts = dynamic_cast<const IAdsProvider*>(&provider) != nullptr ||
                              dynamic_cast<const IBannerProvider*>(&provider) != nullptr ||
                              dynamic_cast<const IVideoAds*>(&provider) != nullptr;
    return IsConsentGranted(showsAdverts ? ConsentType::AdvertisingIdentifier
                                         : ConsentType::Analytics);
}

void PMProvidersManager::FollowConsent()
{
    // This runs in Initialize and again once the framework has started, so an earlier binding goes
    // first; otherwise one change could be reported twice. If the service is not there at the
    // first call, the second makes up for it.
    UnfollowConsent();
    if (const auto service = Core::GetService<IConsentService>())
    {
        service->ConsentStatusChanged.Add(this, &PMProvidersManager::ConsentChange);
    }
}

void PMProvidersManager::UnfollowConsent()
{
    if (const auto service = Core::GetService<IConsentService>())
    {
        service->ConsentStatusChanged.Remove(this, &PMProvidersManager::ConsentChange);
    }
}

void PMProvidersManager::OnFrameworkStarted()
{
    FollowConsent();
    TellConsent(); // only now can anybody know what the player has said before
    StartInitializator();
}

// What has changed is ignored, because TellConsent works out each provider's answer anew. The
// routine may have ended with tags still lacking consent, hence the new start.
void PMProvidersManager::ConsentChange(ConsentType, ConsentStatus)
{
    TellConsent();
    StartInitializator();
}

void PMProvidersManager::TellConsent()
{
    // All of them: some have no tag, some were excluded after their start.
    for (const Ref<IProvider>& provider : FindAll<IProvider>(true))
    {
        // Each provider gets the answer for its own kind, so the same round may bring a yes for
        // analytics and a no for adverts.
        if (auto* consent = dynamic_cast<IConsent*>(provider.Get()))
        {
            // One that breaks must not keep it from the others.
            RunGuarded("ChangeConsent", [&] { consent->ChangeConsent(HasConsent(*provider)); });
        }
    }
}
