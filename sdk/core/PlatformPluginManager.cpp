/*
 * Starts the SDK's core and decides when it is ready for the game. Initialize makes the parts by
 * class name, connects their events, and only then starts loading the remote configuration, while
 * a timed routine limits the wait for servers. OnCreate has to run before it, since the parts are
 * handed the providers made there. Framework, configuration, cross-promotion and timer report in
 * any order, and each report ends in BecomeReady, which lets the first call through that finds all
 * conditions met. Steps that need the cross-promotion are queued until it has started.
 */
#include "sdk/core/PlatformPluginManager.h"

#include "device/Phone.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Preferences.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"
#include "framework/core/Core.h"
#include "sdk/config/PMUtils.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/storage/PMPopupManager.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/android/AndroidUtilitiesManager.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/core/providers/PMProvidersManager.h"
#include "sdk/core/providers/ProviderExclusions.h"
#include "sdk/core/providers/ProviderReports.h"
#include "sdk/mediation/PMAdSemafor.h"
#include "sdk/ui/camera/PMCameraControler.h"

using namespace engine;

namespace
{

/// True the first time that anyone asks for this preference on this device.
bool IsFirstTime(const char* key)
{
    // Asking uses the answer up: a key that reads 0 is set to 1 at once, so a second question gets
    // false even in the same run. Callers that need the answer later must keep it, as CountStart
    // does in its fields.
    const bool isFirst = Preferences().GetInt(key) == 0;
    if (isFirst)
    {
        Preferences().SetInt(key, 1);
    }
    return isFirst;
}

/// Two letters for a country of three; "US" when it is unknown.
std::string ConvertISO3ToISO2(const std::string& iso3)
{
    // Capitals first, so "deu" and "DEU" are looked up alike. An empty result becomes "US", so the
    // caller never gets an empty country.
    const std::string iso2 = device::ToIso2Country(ToUpper(iso3));
    return iso2.empty() ? "US" : iso2;
}

} // namespace

// Null until Initialize sets it, which is why the static GetLocalParameters checks it first.
Ref<PlatformPluginManager> PlatformPluginManager::instance;

void PlatformPluginManager::Describe(TypeBuilder<PlatformPluginManager>&) {}

PlatformPluginManager::PlatformPluginManager() = default;
// Defined where PMAdSemafor is a complete type, which the unique_ptr holding it needs for
// deletion.
PlatformPluginManager::~PlatformPluginManager() = default;

const TextDictionary* PlatformPluginManager::GetLocalParameters()
{
    return instance != nullptr ? instance->LocalParameters() : nullptr;
}

const TextDictionary* PlatformPluginManager::GetRemoteParameters() const
{
    // Never null, unlike the local parameters; the dictionary belongs to RemoteConfig, so the
    // caller must not delete it.
    return &RemoteConfig::Instance().RemoteParameters();
}

bool PlatformPluginManager::IsConfigDownloaded() const
{
    return RemoteConfig::Instance().IsConfigDownloaded();
}

bool PlatformPluginManager::IsPluginManagerReady() const
{
    // Two independent halves: IsInitialized() sets the flag, and RemoteConfig knows whether the
    // configuration was read. Both can hold while BecomeReady still waits for the framework or the
    // cross-promotion.
    return isInitialized && RemoteConfig::Instance().XmlWasRead();
}

// --- Start

void PlatformPluginManager::OnCreate()
{
    // Also for a start that fails: until the application quits, it may still be asked for things.
    providers =
        &SceneObject::Create("PMProvidersManager", &Transform()).AddComponent<PMProvidersManager>();
}

void PlatformPluginManager::Initialize()
{
    ZQLogger::Info("Start PPM init");
    instance = this;
    CountStart();
    // Holds a country in two capitals, not a language.
    androidLang = ConvertISO3ToISO2(AndroidUtilitiesManager::getISOCountry());
    for (const PMFunctionality functionality :
         {PMFunctionality::banners, PMFunctionality::interestitials, PMFunctionality::game_center,
          PMFunctionality::facebook})
    {
        functionalityMatrix[static_cast<int>(functionality)] = true;
    }
    CreateParts();

    // Success and failure lead to the same place: a framework that fails to start must not keep
    // the SDK from becoming ready.
    Core::InitializationSucceeded.Add(this, &PlatformPluginManager::BecomeReady);
    Core::InitializationFailed.Add(this, &PlatformPluginManager::BecomeReady);

    RemoteConfig& remoteConfig = RemoteConfig::Instance();
    remoteConfig.TryShowFirstCPEvent.Add(this, &PlatformPluginManager::TryShowFirstCrossPromo);
    remoteConfig.BlockProvidersEvent.Add(this, &PlatformPluginManager::BlockProviders);
    remoteConfig.AllConfigXmlsInterpretationEvent.Add(
        this, &PlatformPluginManager::AllConfigXmlsInterpretation);
    remoteConfig.RefreshConfigFailEvent.Add(this, &PlatformPluginManager::ConfigXmlReadFail);
    // Loading starts after the handlers are added, so that even an immediate result reaches them.
    remoteConfig.StartLoadingConfigXml();
    StartRoutine(StopWaitingForServers());

    CreateConsole();
    PrepareTesterGUI();
    ZQLogger::Info("End PPM init");
}

void PlatformPluginManager::CountStart()
{
    Preferences().SetInt("PM_NUMBER_OF_STARTS", Preferences().GetInt("PM_NUMBER_OF_STARTS") + 1);
    // Emptied at each start, so a campaign noted in an earlier run doesn't carry over.
    Preferences().SetText(PlayerPrefsKeys::PMLoadedCampaign, "");
    firstFirstLaunch = IsFirstTime("PM_FIRST_FIRST");
    firstSession = IsFirstTime("PM_FIRST_SESSION");
    if (IsFirstTime("PM_FirstStart"))
    {
        PMUtils::PlayerPrefsSetDate("PM_FirstStartDate", DateTime::Now());
        PMUtils::PlayerPrefsSetDate("PM_LastRTADate", DateTime::Now());
    }
    // The stored time is the base, and the real clock marks where this run begins; game time would
    // depend on how the game runs its clock.
    sessionTime = Preferences().GetFloat("PM_SESSION_TIME");
    sessionStartTime = Time::Real();
}

// The order matters: the banner mechanism is passed to the providers, and the initialized
// providers to the free points and the cross-promotion. A part whose class isn't registered is
// null, so each use is checked.
void PlatformPluginManager::CreateParts()
{
    interstitialSemafor = std::make_unique<PMAdSemafor>("INTERSTITIAL", 3);
    activityTracker = CreatePart<IActivityTracker>("PMActivityTracker", "PMActivityTracker");
    adTracker = CreatePart<IAdTracker>("PMAdTracker", "PMAdTracker");
    if (adTracker != nullptr)
    {
        adTracker->Initialize();
    }
    bannersMechanism = CreatePart<IBannersMechanism>("PMBannersMechanism", "PMBannersMechanism");
    if (bannersMechanism != nullptr)
    {
        bannersMechanism->Initialize(*this);
    }
    providers->Initialize(*this, bannersMechanism);
    ConnectDialogs();
    InitUtilityProviders();
    ConnectRewardForCode();
    ConnectFreePoints();
    ConnectInteractiveIcons();
    InitCrossPromoMechanism();
}

Component* PlatformPluginManager::CreateComponent(std::string objectName,
                                                  std::string_view className)
{
    const Type* type = TypeRegistry::Instance().Find(className);
    // Checked before the scene object is made, so a missing class leaves no empty object behind. A
    // registered type that isn't a component counts as missing too.
    if (type == nullptr || !type->component)
    {
        ZQLogger::Info(From(*this), "There is no ", className);
        return nullptr;
    }
    return &SceneObject::Create(std::move(objectName), &Transform()).AddComponent(*type);
}

void PlatformPluginManager::ConnectDialogs()
{
    auto& dialogs =
        SceneObject::Create("PMNativePopupManager", &Transform()).AddComponent<PMPopupManager>();
    dialogs.NativePopupActionEvent.Add(this, &PlatformPluginManager::OnPopupClick);
    dialogs.NativePromtAcceptEvent.Add(this, &PlatformPluginManager::OnPromptFinished);
    dialogs.NativePromtCancelEvent.Add(this, &PlatformPluginManager::OnPromptCancelled);
}

void PlatformPluginManager::ConnectRewardForCode()
{
    using Self = PlatformPluginManager;
    rewardForCode = CreatePart<IRewardForCode>("RewardForCode", "PMRewardForCode");
    if (rewardForCode != nullptr)
    {
        rewardForCode->FailToGetRewardEvent.Add(this, &Self::OnFailToGetReward);
        rewardForCode->GetRewardSuccessEvent.Add(this, &Self::OnGetRewardSuccess);
    }
}

void PlatformPluginManager::ConnectFreePoints()
{
    using Self = PlatformPluginManager;
    freePoints = CreatePart<IFreePointsEarning>("PMFreePointsEarning", "PMFreePointsEarning");
    if (freePoints == nullptr)
    {
        return;
    }
    freePoints->Initialize(*providers);
    freePoints->VideoWillShowEvent.Add(this, &Self::OnVideoWillShow);
    freePoints->VideoWatchedWithSuccessEvent.Add(this, &Self::OnVideoWatchedSuccess);
    freePoints->VideoWatchingCaneceledEvent.Add(this, &Self::OnVideoWatchingCancelled);
    freePoints->FailWhileWathchingVideoEvent.Add(this, &Self::OnFailWhileWathchingVideo);
    freePoints->FailWhileShowingOfferWallEvent.Add(this, &Self::OnFailWhileShowingOfferWall);
    freePoints->EarnPointsByOfferWallEvent.Add(this, &Self::OnEarnPointsByOfferWall);
    freePoints->GetOfferWallPointsEvent.Add(this, &Self::OnGetOfferWallPoints);
    freePoints->GetAllOfferWallPointsEvent.Add(this, &Self::OnGetAllOfferWallPoints);
    freePoints->FailToGetOfferWallPointsEvent.Add(this, &Self::OnFailToGetOfferWallPoints);
}

void PlatformPluginManager::ConnectInteractiveIcons()
{
    using Self = PlatformPluginManager;
    interactiveIcons = CreatePart<IInteractiveIconsManager>("InteractiveIconsManager",
                                                            "PMInteractiveIconsManager");
    if (interactiveIcons != nullptr)
    {
        interactiveIcons->Initialize();
        interactiveIcons->InteractiveIconWasHiddenEvent.Add(this,
                                                            &Self::OnInteractiveIconWasHidden);
        interactiveIcons->InteractiveIconWasShownEvent.Add(this, &Self::OnInteractiveIconWasShown);
    }
}

void PlatformPluginManager::InitCrossPromoMechanism()
{
    using Self = PlatformPluginManager;
    const Ref<IProvider> provider = MakeProvider("PMCrossPromoProvider", "PMCrossPromoProvider");
    // The cast goes sideways from IProvider to a second interface of the same object. It gives
    // null both for a missing provider and for one without that interface, so one check covers
    // both.
    auto* crossPromotion = dynamic_cast<ICrossPromoProvider*>(provider.Get());
    if (crossPromotion == nullptr)
    {
        return;
    }
    providers->Add("AA", *provider);
    ConnectProvider(*provider, "AA");
    crossPromo = &crossPromotion->InitializeOnStart(Transform());
    crossPromo->ConfigUpdateEvent.Add(this, &Self::UpdateConfiguration);
    crossPromo->InterstitialWillShowEvent.Add(this, &Self::OnInterstitialWillShow);
    // A start that was already complete before this line isn't lost, because HasCrossPromoStarted
    // asks the mechanism itself instead of relying on the event.
    crossPromo->CrossPromoAfterInitEvent.Add(this, &Self::OnCrossPromoStarted);
}

void PlatformPluginManager::CreateConsole()
{
    constexpr const char* name = "ZQSDKConsole";
    // A console that is already in the scene is kept, so there is no second one.
    if (ZQLogger::Debug() && FindObject(name) == nullptr)
    {
        CreatePart<Component>(name, "Console");
    }
}

void PlatformPluginManager::PrepareTesterGUI()
{
    constexpr const char* name = "TesterGUI";
    Ref<SceneObject> overlay = FindObject(name);
    if (overlay == nullptr)
    {
        if (const Ref<SceneObject> original = Templates::Load("PluginManager/TesterGUI"))
        {
            overlay = &Instantiate(*original);
            // The copy gets the name that the search above uses, so a later search finds it
            // instead of making another.
            overlay->SetName(name);
        }
    }
    if (overlay != nullptr)
    {
        overlay->Transform().SetParent(&Transform());
    }
}

// --- Readiness

void PlatformPluginManager::IsInitialized()
{
    ZQLogger::Info("IsInitialized : remoteConfig.XmlWasRead: ",
                   RemoteConfig::Instance().XmlWasRead(), ", isInitialized: ", isInitialized);
    // Despite its name this is no question: it records that initialization is done and tries to
    // open the gate.
    isInitialized = true;
    BecomeReady();
}

void PlatformPluginManager::SetXmlWasRead()
{
    ZQLogger::Info("SetXmlWasRead : RemoteConfig.XmlWasRead: ",
                   RemoteConfig::Instance().XmlWasRead(), ", isInitialized: ", isInitialized);
    RemoteConfig::Instance().SetXmlWasRead();
    BecomeReady();
}

// May be called any number of times. Whichever condition is met last opens the gate; earlier calls
// return without effect, and so do calls after it has opened.
void PlatformPluginManager::BecomeReady()
{
    // The cross-promotion holds things up only while isWaitingForServers is set; a framework that
    // is still initializing does so without a time limit.
    if (isPMReady || !IsPluginManagerReady() || Core::IsInitializing() ||
        (isWaitingForServers && !HasCrossPromoStarted()))
    {
        return;
    }
    // Set before the providers and the game's handlers run, so a call back into this method from
    // one of them returns at once.
    isPMReady = true;
    if (!Core::IsInitialized())
    {
        LogWarning("The framework doesn't run, so nobody asks the player for consent, and most "
                   "services stay away: Core::StartWithFirstScene starts it");
    }
    ZQLogger::Info("OnPluginManagerIsReady : at GAME TIME (s): ", Time::Now());
    PrepareProviders();
    ZQLogger::Info("OnPluginManagerIsReady : real TIME since startup = ", Time::Real());
    PMCameraControler::UpdateCamera();
    if (!PluginEvents::PluginManagerIsReadyEvent.HasHandlers())
    {
        ZQLogger::Warning("PluginManagerIsReadyEvent is NULL!");
    }
    // Raised after PrepareProviders, so the game's handlers find the providers prepared.
    PluginEvents::PluginManagerIsReadyEvent();
    LoadIcons();
}

// Limits the wait to one second of real time. If the cross-promotion needs 3 s and all else is
// there after 0.4 s, the SDK becomes ready at 1 s; if it needs 0.6 s, its own event opens the gate
// then.
Routine PlatformPluginManager::StopWaitingForServers()
{
    constexpr double patience = 1; // s
    co_await RealSeconds(patience);
    isWaitingForServers = false;
    // GoOnWithoutAnswer is asked only when no configuration has been read by now; one that came in
    // time is left alone.
    if (!RemoteConfig::Instance().XmlWasRead() && RemoteConfig::Instance().GoOnWithoutAnswer())
    {
        ExcludePlugins(*providers); // before any of them starts
        SetConfiguration();
    }
    BecomeReady();
}

bool PlatformPluginManager::HasCrossPromoStarted() const
{
    // Without a cross-promotion there is nothing to wait for, so it counts as started and queued
    // steps can't get stuck.
    return crossPromo == nullptr || crossPromo->IsAfterInitialization();
}

// Runs the step at once if possible, otherwise queues it. Asking for A, B and then A again leaves
// B, A: the first A is erased and the new one appended.
void PlatformPluginManager::AfterCrossPromoStart(Step step)
{
    if (HasCrossPromoStarted())
    {
        (this->*step)();
    }
    else
    {
        std::erase(stepsAfterCrossPromoStart, step); // once, and the latest wish last
        stepsAfterCrossPromoStart.push_back(step);
    }
}

void PlatformPluginManager::OnCrossPromoStarted()
{
    BecomeReady();
    // The exchange empties the member before the first step runs, so a step may call
    // AfterCrossPromoStart without changing the list being walked, and a repeated event doesn't
    // run the old steps again.
    for (const Step step : std::exchange(stepsAfterCrossPromoStart, {}))
    {
        (this->*step)();
    }
}
