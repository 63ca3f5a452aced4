/*
 * Loads the campaigns' document and turns it into campaigns by location, keyword sequences, radio
 * tracks and parameter changes. Starting creates one component, which sets up the display object
 * and then runs GetConfig; the text goes on through ParseCrossPromoConfig and ReadDocument, and
 * FinishAttempt closes the attempt whether it worked or not. While a document is on its way
 * afterInitialization is false, and a refresh asked for in that time waits for
 * CrossPromoAfterInitEvent. The address lives in the preferences, where RefreshConfig replaces it
 * and the next start finds it.
 */
#include "sdk/crosspromo/PMCrossPromoMechanism.h"

#include "engine/core/Log.h"
#include "engine/files/Json.h"
#include "engine/net/HttpClient.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/scene/Find.h"
#include "engine/scene/Preferences.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"
#include "sdk/config/DocumentDownload.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/storage/PictureDownload.h"
#include "sdk/core/PluginManager.h"
#include "sdk/crosspromo/campaign/DocumentValues.h"
#include "sdk/crosspromo/campaign/PMCrossPromoPlayableData.h"
#include "sdk/crosspromo/display/PMCrossPromoObject.h"
#include "sdk/crosspromo/store/PMIOSApplicationInfo.h"
#include "sdk/ui/camera/PMCameraControler.h"
#include "sdk/ui/touch/DragObserverPMGUI.h"

using namespace engine;

namespace
{

constexpr const char* addressKey = "PM_CP_CONF"; ///< of the preference and the local parameter

/// The address that was used last, or the one that the application brings.
std::string FindAddress()
{
    if (Preferences().Has(addressKey))
    {
        return Preferences().GetText(addressKey);
    }
    const std::string address = PluginManager::GetLocalParameter(addressKey);
    // An empty parameter is not stored; otherwise Has would be true from then on, and a parameter
    // that is set later would not be looked at.
    if (!address.empty())
    {
        Preferences().SetText(addressKey, address);
    }
    return address;
}

void ReadKeywords(const JsonValue& document, const char* member, PMSequenceType type,
                  AdSequencePointer& keywords)
{
    // Without the member, the sequence from an earlier document stays as it is.
    if (const std::optional<std::string> text = TextMember(document, member))
    {
        ReadSequence(keywords, *text, "CROSS_PROMO", type);
        keywords->SortByPriorities();
    }
}

void ReadTracks(const JsonValue& tracks)
{
    // Collected apart and moved over after the loop, so a mistake in the middle of the list leaves
    // the earlier collection whole.
    std::vector<PMCrossPromoMusicData> music;
    for (const JsonValue& track : tracks.Array())
    {
        const auto text = [&track](const char* member) {
            const JsonValue& value = track.At(member);
            return value.IsText() ? value.Text() : std::string();
        };
        PMCrossPromoMusicData data{
            text("trackUrl"), text("title"), text("artist"), text("album"), {}, text("bannerUrl")};
        for (const JsonMember& link : track.At("additionalLinks").Object())
        {
            data.additionalLinks.Set(link.name, TextOf(link.value));
        }
        if (!data.songUrl.empty())
        {
            music.push_back(std::move(data));
        }
    }
    PMCrossPromoMusicDataCollection::musicData = std::move(music);
}

} // namespace

PMCrossPromoMechanism& PMCrossPromoMechanism::StartCrossPromoMechanism(engine::Transform& parent)
{
    // Later calls ignore their parent. The instance is set before Initialize runs, so code reached
    // from there already finds it through Instance().
    if (instance == nullptr)
    {
        instance =
            &SceneObject::Create("PMCPMechanism", &parent).AddComponent<PMCrossPromoMechanism>();
        instance->Initialize(parent);
    }
    return *instance;
}

void PMCrossPromoMechanism::Initialize(engine::Transform& parent)
{
    ZQLogger::Info("Start PM Cross Promo Mechanism Initialization");
    lastRefreshTime = DateTime::Now();
    // Without a camera or the template, crossPromoObj stays null. The campaigns are loaded all the
    // same, and showing an interstitial or a banner then ends in its fail event.
    if (const Ref<Camera> camera = PMCameraControler::FindPellorCamera())
    {
        DragObserverPMGUI::Ensure(&parent, *camera);
        if (const auto original = Templates::Load("PluginManager/CrossPromo/CrossPromo"))
        {
            crossPromoObj = Instantiate(*original, &Transform()).GetComponent<PMCrossPromoObject>();
        }
    }
    if (crossPromoObj != nullptr)
    {
        crossPromoObj->Initialize();
        ConnectDisplayObject();
    }

    const std::string address = FindAddress();
    ZQLogger::Info("CrossPromoConfig=", address);
    if (address.empty())
    {
        StartRoutine(WaitBeforeInitFail());
    }
    else
    {
        StartRoutine(GetConfig(address, true));
    }
    ZQLogger::Info("End PM Cross Promo Mechanism Initialization");
}

// --- Loading

Routine PMCrossPromoMechanism::WaitBeforeInitFail()
{
    // Finishing at once would raise the event before the caller of StartCrossPromoMechanism has
    // got the instance to subscribe to.
    co_await EndOfFrame();
    FinishAttempt();
}

void PMCrossPromoMechanism::FinishAttempt()
{
    // The flag has to be set before the event: a waiting RefreshConfigWhenReady is called by it
    // and sets the flag back to false for its own download. The other way round, the flag would
    // say that nothing is on its way while that download runs.
    afterInitialization = true;
    CrossPromoAfterInitEvent();
}

// Takes the address by value, because the routine goes on after its caller has returned and a
// reference could be gone by then.
Routine PMCrossPromoMechanism::GetConfig(std::string url, bool initialConfig)
{
    const std::string address = url + "?lang=" + PluginManager::GetDeviceLocalization();
    ZQLogger::Info("Start PM Cross Promo Downloading Config ", address);
    const auto transfer = DownloadDocument(address);
    co_await transfer;
    lastRefreshTime = DateTime::Now();
    if (!transfer->Error().empty())
    {
        LogWarning("WARNING problem with connections to get cross promo config: " + url + ": " +
                   transfer->Error());
        // A failed download ends the attempt too and leaves the earlier campaigns in place.
        // Without this a waiting refresh would not start.
        FinishAttempt();
        co_return;
    }
    co_await RealSeconds(0.25); // the game may be loading something itself
    // Has to be known before parsing, as reading the document may start DownloadRedCross, which
    // uses it to decide whether the picture may be a file.
    isDocumentLocal = IsFileUrl(url);
    ParseCrossPromoConfig(transfer->Text(), initialConfig);
}

void PMCrossPromoMechanism::RefreshConfig(Text crossPromoConfig)
{
    if (crossPromoConfig.empty())
    {
        return;
    }
    // Stored even when the refresh has to wait: RefreshConfigWhenReady reads the address from
    // here, so of several calls during one download the last address is used.
    Preferences().SetText(addressKey, crossPromoConfig);
    if (afterInitialization)
    {
        RefreshConfigWhenReady();
    }
    else
    {
        CrossPromoAfterInitEvent.Add(this, &PMCrossPromoMechanism::RefreshConfigWhenReady);
    }
}

void PMCrossPromoMechanism::RefreshConfigWhenReady()
{
    // Leaves the event first, so that the end of the new attempt does not start yet another one.
    CrossPromoAfterInitEvent.Remove(this, &PMCrossPromoMechanism::RefreshConfigWhenReady);
    afterInitialization = false;
    StartRoutine(GetConfig(Preferences().GetText(addressKey), false));
}

// --- Reading

void PMCrossPromoMechanism::ParseCrossPromoConfig(Text config, bool initialConfig)
{
    try
    {
        ReadDocument(ParseJson(config, "the cross-promotion's document"));
        OnCrossPromoInitSuccess(initialConfig);
    }
    catch (const JsonError& error)
    {
        LogWarning(std::string("WARNING EXCEPTION while parsing Cross Promo ") + error.what());
    }
    // Reached after a mistake in the document as well. CrossPromoInitSuccessEvent comes before it,
    // so for a downloaded document its listeners still find afterInitialization false.
    FinishAttempt();
    ZQLogger::Info("End Parsing Cross Promo Config");
}

// Takes over member by member. A JsonError ends the reading, but what came before it stays in
// force: keywords and tracks are already replaced when the campaigns turn out to be wrong.
void PMCrossPromoMechanism::ReadDocument(const JsonValue& document)
{
    document.Object(); // anything else is a mistake
    const PMCrossPromoCampaign::Prefixes prefixes{TextMember(document, "domain").value_or(""),
                                                  TextMember(document, "tracker").value_or("")};
    if (const std::optional<std::string> cross = TextMember(document, "cross"))
    {
        StartRoutine(DownloadRedCross(*cross));
    }
    ReadKeywords(document, "interstitialKeywordsSequence", PMSequenceType::interstitial,
                 CrossPromoKeywords::interstitials);
    ReadKeywords(document, "videoKeywordsSequence", PMSequenceType::video,
                 CrossPromoKeywords::videos);
    ReadKeywords(document, "bannerKeywordsSequence", PMSequenceType::interstitial,
                 CrossPromoKeywords::banners);
    if (const JsonValue* tracks = document.Find("radioTracks"))
    {
        ReadTracks(*tracks);
    }
    if (const JsonValue* list = document.Find("campaigns"))
    {
        const JsonValue::Items& items = list->Array();
        campaigns.clear(); // only now: a document of another kind must not take them away
        for (const JsonValue& campaign : items)
        {
            const std::string name = TextOf(campaign.At("name"));
            const JsonValue& applications = campaign.At("applications");
            // Of several campaigns with the same name the first is kept and the later ones are
            // ignored.
            if (!campaigns.contains(name))
            {
                campaigns[name] = std::make_unique<PMCrossPromoCampaign>(applications, prefixes);
            }
        }
    }
    const JsonValue* changes = document.Find("configOverride");
    if (changes != nullptr && changes->IsObject() && PluginManager::IsPluginManagerReady())
    {
        TextDictionary parameters;
        for (const JsonMember& change : changes->Object())
        {
            const JsonValue& value = change.value;
            // A number or a truth value goes on as text; a null, list or object is skipped with a
            // warning, and the other parameters still count.
            if (value.IsNull() || value.IsArray() || value.IsObject())
            {
                LogWarning("The campaigns have no text for the parameter " + change.name);
                continue;
            }
            parameters.Set(change.name, TextOf(value));
        }
        ConfigUpdateEvent(parameters);
    }
}

Routine PMCrossPromoMechanism::DownloadRedCross(std::string url)
{
    const auto download = PictureDownload::Start(url, {.mayBeFile = isDocumentLocal});
    ZQLogger::Info("START DOWNLOAD RedCross Promo for URL = ", download->Url());
    co_await download;
    Picture texture = download->Take();
    if (texture != nullptr && crossPromoObj != nullptr)
    {
        ZQLogger::Info("PMCrossPromoMechanism Red Cross downloading success");
        crossPromoObj->SetClosePicture(std::move(texture));
    }
}

// The pointer belongs to the map and is valid until a new document clears it, so it must not be
// kept across a wait.
PMCrossPromoCampaign* PMCrossPromoMechanism::FindCampaign(Text location) const
{
    const auto found = campaigns.find(location);
    return found != campaigns.end() ? found->second.get() : nullptr;
}

// --- The first advert

void PMCrossPromoMechanism::OnCrossPromoInitSuccess(bool initialConfig)
{
    CrossPromoInitSuccessEvent();
    // The first document after the start ends here; later ones go on to InitFirstAd, at once or
    // when the application info is ready.
    if (initialConfig)
    {
        return;
    }
    if (PMIOSApplicationInfo::RegisteredAppsUpdated())
    {
        InitFirstAd(false);
    }
    else
    {
        using Self = PMCrossPromoMechanism;
        auto& updated = PMIOSApplicationInfo::RegisteredAppsUpdatedEvent;
        // Removing it first keeps a single subscription when several documents arrive before the
        // application info does.
        updated.Remove(this, &Self::ShowFirstCrossPromoWhenApplicationInfoIsReady);
        updated.Add(this, &Self::ShowFirstCrossPromoWhenApplicationInfoIsReady);
    }
}

void PMCrossPromoMechanism::ShowFirstCrossPromoWhenApplicationInfoIsReady()
{
    PMIOSApplicationInfo::RegisteredAppsUpdatedEvent.Remove(
        this, &PMCrossPromoMechanism::ShowFirstCrossPromoWhenApplicationInfoIsReady);
    InitFirstAd(false);
}

void PMCrossPromoMechanism::InitFirstAd(bool blockAllAds)
{
    const PreferenceStore& preferences = Preferences();
    const std::string isOn = preferences.GetText("PM_CP_START_ON", "TRUE");
    const bool areAdsOff = preferences.GetInt("PM_BLOCK_ADS_AFTER_INAPP") == 1;
    ZQLogger::Info("PMCrossPromoMechanism InitFirstAd isInReview=", PluginManager::IsInReview(),
                   " ", isFirstInit, " ", isOn, " ", areAdsOff);
    // A stored count of 2 against a limit of 3 is too early, a count of 3 is enough. A missing
    // count is taken as 1.
    const bool isLateEnough = preferences.GetInt("PM_NUMBER_OF_STARTS", 1) >=
                              preferences.GetInt("PM_CP_AFTER_WHICH_START");
    if (isFirstInit && isOn != "FALSE" && !areAdsOff && !blockAllAds && isLateEnough &&
        PluginManager::GetGameState() != PMGameState::gameplay)
    {
        ZQLogger::Info("PMCrossPromoMechanism OnCrossPromoInitSuccess FIRST Interstitial");
        if (!PluginManager::IsInReview() && !PluginManager::IsConfigDownloaded())
        {
            ZQLogger::Info("PMCrossPromoMechanism, first config is still not loaded.");
        }
    }
    if (PluginManager::IsConfigDownloaded())
    {
        isFirstInit = false;
    }
}
