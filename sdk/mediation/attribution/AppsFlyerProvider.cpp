/*
 * Starts the attribution service, sends it the player's events and keeps what it tells about where
 * the player comes from. Initialize sets up the client and ends in StartTrackLaunch, which sets
 * instance; that pointer is the sign for the other methods that events can be sent. Before it is
 * set, LogEvent queues its events, while the once-per-user and counting methods do nothing.
 * Preferences hold the advert counts and the marks of events already sent, so both outlast a
 * restart.
 */
#include "sdk/mediation/attribution/AppsFlyerProvider.h"

#include "device/AdvertMediator.h"
#include "engine/core/Application.h"
#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Json.h"
#include "engine/scene/Preferences.h"
#include "framework/analytics/FirebaseService.h"
#include "framework/core/Core.h"
#include "framework/core/HCCoreModules.h"
#include "framework/log/Log.h"
#include "sdk/config/PMUtils.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"
#include "sdk/mediation/ClientAnswer.h"

#include <algorithm>

using namespace engine;
using device::Attribution;

namespace
{

/// How the adverts of one kind are counted.
struct AdvertCount
{
    const char* key; ///< of the preference
    // Sent for each advert, with the running count under the parameter named next.
    const char* event;
    const char* parameter;
    // The start of a name that the count completes: "af_number_of_video_ads" and 50 give
    // "af_number_of_video_ads50".
    const char* milestone;
};

/// Null for kinds that are not counted.
const AdvertCount* FindCount(PMAdType type)
{
    // Static, because the function returns a pointer to one of these that must stay valid after it
    // ends.
    static constexpr AdvertCount interstitials{"AF_NUMBERS_OF_INTERSTITIAL_ADS",
                                               "af_number_of_interstitials", "af_interstitial_ads",
                                               "af_number_of_interstitial_ads"};
    static constexpr AdvertCount banners{"AF_NUMBERS_OF_BANNER_ADS", "af_number_of_banners",
                                         "af_banner_ads", "af_number_of_banner_ads"};
    static constexpr AdvertCount videos{"AF_NUMBERS_OF_VIDEO_ADS", "af_number_of_video",
                                        "af_video_ads", "af_number_of_video_ads"};
    switch (type)
    {
    case PMAdType::interstitial:
        return &interstitials;
    case PMAdType::banner:
        return &banners;
    case PMAdType::video:
        return &videos;
    default:
        return nullptr;
    }
}

/// The version of a module without its channel; empty when there is none.
std::string VersionOf(const std::string& moduleName)
{
    // The entry is cut at the first slash: "1.2.3/beta" gives "1.2.3".
    const std::string* entry = Zentiq::DadirOzezez::HCCoreModules::Modules.Find(moduleName);
    return entry != nullptr ? Split(*entry, "/").front() : std::string();
}

} // namespace

Ref<AppsFlyerProvider> AppsFlyerProvider::instance;

void AppsFlyerProvider::Describe(TypeBuilder<AppsFlyerProvider>& type)
{
    type.Base<IProvider>();
}

void AppsFlyerProvider::Initialize(engine::Transform& parent, const std::vector<std::string>& ids)
{
    IProvider::Initialize(parent, ids);
    ZQLogger::Info("START APPS FLYER INITIALIZE ");
    Attribution& client = Attribution::Current();
    // Set before the client is initialized and started, so that the player's choice already holds
    // when the service begins to work.
    client.SetAnonymous(!consent);
    // The key is the second id; a shorter list makes at() throw before the client is initialized.
    client.Initialize(ids.at(1), Application::Current().identifier,
                      Listener(this, &AppsFlyerProvider::OnConversionData));
    PluginManager::FacebookInviteCompletedEvent.Add(this, &AppsFlyerProvider::OnFacebookInvite);
    StartTrackLaunch();
    if (ToUpper(PluginManager::GetRemoteParameter("PM_DEBUG_ON")) == "TRUE")
    {
        PluginVersion = client.Version();
    }
    ZQLogger::Info("END APPS FLYER INITIALIZE ");
}

// --- Consent

void AppsFlyerProvider::ChangeConsent(bool hasConsent)
{
    consent = hasConsent;
    Attribution::Current().SetAnonymous(!consent);
    ApplyConsent();
}

/// The analytics' name for the player is for the service only while the player agrees.
void AppsFlyerProvider::ApplyConsent() const
{
    const auto firebase = Core::GetService<Stavix::IFirebaseService>();
    // Without the Firebase service or its id, an empty name is set. The same happens when consent
    // is withdrawn, which replaces a name set earlier.
    const bool isKnown = firebase != nullptr && !firebase->AppInstanceId().empty();
    Attribution::Current().SetUserId(consent && isKnown ? firebase->AppInstanceId()
                                                        : std::string());
}

// --- Start

void AppsFlyerProvider::StartTrackLaunch()
{
    ZQLogger::Info("AppsFlyerProvider :: StartTrackLaunch");
    ApplyConsent();
    Attribution::Current().Start(ZQLogger::Debug());
    // Has to come before TrackReturnDay and the loop below: with instance still null, the first
    // would send nothing and LogEvent would put the waiting events back in the queue.
    instance = this;
    // The additional data is sent at once if the core is ready, and otherwise when it reports that
    // it is.
    if (Core::IsInitialized())
    {
        SendAdditionalData();
    }
    else
    {
        Core::InitializationSucceeded.Add(this, &AppsFlyerProvider::SendAdditionalData);
    }
    TrackReturnDay();
    // The exchange empties the queue before anything is sent, so another call of StartTrackLaunch
    // does not send these events again.
    for (const WaitingEvent& event : std::exchange(waitingEvents, {}))
    {
        LogEvent(event.name, event.parameters);
    }
}

void AppsFlyerProvider::SendAdditionalData()
{
    // Leaves the event first, so that a later success of the core does not send the data again.
    // The direct call from StartTrackLaunch passes here too, without having been added.
    Core::InitializationSucceeded.Remove(this, &AppsFlyerProvider::SendAdditionalData);
    const bool hasMediator = TypeRegistry::Instance().Find("IronSourceProvider") != nullptr;
    Attribution::Current().SetAdditionalData(
        {{"zqsdk", std::string(PluginManager::version) + (hasMediator ? " IS" : " AL")},
         {"cp", VersionOf("decoreator_cross_promotion") + "," + VersionOf("core_cross_promotion")},
         {"ads", VersionOf("advertisements")},
         {"med", device::AdvertMediator::Current().Version()}});
    Stavix::Log::InfoFormat("AppsFlyerProvider :: setAdditionalData");
}

/// Reports once in each of some spans of days that the player has come back.
void AppsFlyerProvider::TrackReturnDay()
{
    constexpr const char* startedKey = "PMAF_FirstStart";
    constexpr int returns[] = {1, 3, 7, 14, 30, 50, 90, 180, 360, 540, 720}; // days

    // The very first start only leaves its mark, as nobody has come back yet.
    if (Preferences().GetInt(startedKey) == 0)
    {
        Preferences().SetInt(startedKey, 1);
        return;
    }
    const DateTime now = DateTime::Now();
    const TimeSpan since = now - PMUtils::PlayerPrefsGetDate("PM_FirstStartDate", now);
    // Finds the first limit that the elapsed time does not exceed. After 10 days that is 14, the
    // limit before it is 7, and the event is "user_return_day_8_14". The search begins at the
    // second entry so that std::prev has one to step back to; beyond 720 days nothing is sent.
    const auto* last = std::ranges::find_if(returns + 1, std::end(returns), [&](int days) {
        return since <= TimeSpan::FromDays(days);
    });
    if (last != std::end(returns))
    {
        TryTrackEventOncePerUser(Format("user_return_day_{0}_{1}", *std::prev(last) + 1, *last));
    }
}

// --- Events

void AppsFlyerProvider::LogEvent(Text eventName, Text eventValue)
{
    LogEvent(eventName, TextDictionary{{"af_value", eventValue}});
}

void AppsFlyerProvider::LogEvent(Text eventName, const TextDictionary& eventParams)
{
    // The service has not started yet, so the event waits for StartTrackLaunch.
    if (instance == nullptr)
    {
        waitingEvents.push_back({eventName, eventParams});
        return;
    }
    ZQLogger::Info("AF LOG EVENT ", eventName);
    Attribution::Current().SendEvent(eventName, eventParams);
}

// The prefixed key is both the mark in the preferences and the name that is sent, so "af_rate"
// goes out as "PM_AF_af_rate". Changing the prefix or a name would make events count as new for
// players who already sent them. Before the start it returns false without queueing or leaving a
// mark, so a later call can still succeed.
bool AppsFlyerProvider::TryTrackEventOncePerUser(Text eventName, const TextDictionary& parameters)
{
    const std::string key = "PM_AF_" + eventName;
    if (instance == nullptr || Preferences().Has(key))
    {
        return false;
    }
    LogEvent(key, parameters);
    // Marked only after the event was handed on: an interruption in between may repeat the event,
    // but does not lose it.
    Preferences().SetInt(key, 1);
    return true;
}

void AppsFlyerProvider::TrackLevelReached(int level, const std::vector<int>& levelToTrack)
{
    if (instance == nullptr)
    {
        return;
    }
    const TextDictionary parameters{{"af_level", std::to_string(level)}};
    LogEvent("af_level_reached", parameters);
    // The list is checked first, so a level outside it leaves no mark. For a listed level 5 the
    // first call also sends "PM_AF_af_level_5reached" and raises LevelReachedEvent; repeats send
    // only the general event above.
    if (std::ranges::find(levelToTrack, level) != levelToTrack.end() &&
        TryTrackEventOncePerUser(Format("af_level_{0}reached", level), parameters))
    {
        LevelReachedEvent(level);
    }
}

void AppsFlyerProvider::TrackWatchedAds(PMAdType type)
{
    constexpr int milestones[] = {10, 50, 75, 100, 200, 500};

    const AdvertCount* kind = FindCount(type);
    if (instance == nullptr || kind == nullptr)
    {
        return;
    }
    // The count is stored before it is reported. With 9 stored, the next video sends 10 under
    // "af_video_ads" and, as 10 is a milestone, the once-only event as well. Adverts seen before
    // the start, or of other kinds, are not counted.
    const int count = Preferences().GetInt(kind->key) + 1;
    Preferences().SetInt(kind->key, count);
    const TextDictionary parameters{{kind->parameter, std::to_string(count)}};
    LogEvent(kind->event, parameters);
    if (std::ranges::find(milestones, count) != std::end(milestones))
    {
        TryTrackEventOncePerUser(kind->milestone + std::to_string(count), parameters);
        AdsWachedEvent(count, type);
    }
}

void AppsFlyerProvider::TrackFacebookAccountConnect()
{
    if (instance == nullptr)
    {
        return;
    }
    const bool isConnected = PluginManager::IsFacebookLoggedIn();
    LogEvent("af_fb_connected", {{"af_fb", ToText(isConnected)}});
    // The report above goes out for either state, but listeners hear only of a real connection.
    if (isConnected)
    {
        FBAccountConnectedEvent(true);
    }
}

void AppsFlyerProvider::OnFacebookInvite()
{
    // Needs no check of instance, since LogEvent queues the event if the service has not started.
    LogEvent("af_fb_invite", {{"af_invite", "true"}});
    FBInviteCompleteEvent();
}

void AppsFlyerProvider::TrackJoinToClan(Text clanName)
{
    // Unlike a plain LogEvent, a join before the start is dropped, and listeners are not told
    // either.
    if (instance != nullptr)
    {
        LogEvent("af_clan_join", {{"af_join", clanName}});
        JoinToClanEvent(clanName);
    }
}

// Only the first call after the start is sent; later ones are ignored, even with another result or
// content.
void AppsFlyerProvider::TrackTutorial(bool success, Text contentId)
{
    TryTrackEventOncePerUser("af_tutorial_completion",
                             {{"af_success", ToText(success)}, {"af_content_id", contentId}});
}

void AppsFlyerProvider::TrackRate()
{
    // The rating is a constant, as the method receives none from its caller.
    TryTrackEventOncePerUser("af_rate",
                             {{"af_rating_value", "5"},
                              {"af_content_type", "app"},
                              {"af_content_id", PluginManager::GetLocalParameter("appId")},
                              {"af_max_rating_value", "5"}});
}

void AppsFlyerProvider::TrackShare()
{
    TryTrackEventOncePerUser(
        "af_share",
        {{"af_description", "Sharing app " + PluginManager::GetLocalParameter("appId")}});
}

// --- Where the player comes from

void AppsFlyerProvider::OnConversionData(Text conversionData)
{
    // Stored before the event is raised, because the three getters read it. The raw text is kept
    // so that they can also be asked later.
    recivedConversionData = conversionData;
    ReceivedConversionDataEvent(GetStatusInfoFromConversionData(), GetMediaInfoFromConversionData(),
                                GetCampaignInfoFromConversionData());
}

std::string AppsFlyerProvider::GetStatusInfoFromConversionData()
{
    return GetValueFromRecivedConversionData("af_status");
}

std::string AppsFlyerProvider::GetMediaInfoFromConversionData()
{
    return GetValueFromRecivedConversionData("media_source");
}

std::string AppsFlyerProvider::GetCampaignInfoFromConversionData()
{
    return GetValueFromRecivedConversionData("campaign");
}

// Parses the stored text anew on each call and answers with text in every case: "NO DATA" before
// anything has arrived, and "no key campaign" if that key is absent or the text is not valid JSON.
// Callers have to tell these from real values.
std::string AppsFlyerProvider::GetValueFromRecivedConversionData(Text key)
{
    if (recivedConversionData.empty())
    {
        return "NO DATA";
    }
    try
    {
        const JsonValue data = ParseJson(recivedConversionData);
        if (const JsonValue* value = data.Find(key))
        {
            if (value->GetKind() == JsonValue::Kind::Flag)
            {
                return ToText(value->Flag());
            }
            // Text is returned without quotes; other kinds are written as JSON, so the number 7
            // becomes "7".
            return value->IsText() ? value->Text() : WriteJson(*value);
        }
    }
    catch (const JsonError& error)
    {
        ZQLogger::Warning("AppsFlyerProvider :: ", error.what());
    }
    return "no key " + key;
}
