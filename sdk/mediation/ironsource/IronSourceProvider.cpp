/*
 * Runs adverts through IronSource mediation, keeps the player's consent in step across the SDKs
 * involved and reports what impressions earn. Initialize sets up consent, the segment and the
 * impression listener before it starts the network, so that the settings are in place first and no
 * early impression is missed. After that, each impression with a known revenue goes to the
 * tracker, Firebase and the attribution service, each under its own conditions.
 */
#include "sdk/mediation/ironsource/IronSourceProvider.h"

#include "device/Attribution.h"
#include "device/Java.h"
#include "engine/core/Device.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "framework/analytics/FirebaseService.h"
#include "framework/core/Core.h"
#include "framework/log/Log.h"
#include "framework/privacy/ConsentService.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/providers/ServiceProviders.h"
#include "sdk/mediation/ClientAnswer.h"
#include "sdk/mediation/revenue/AdImpressionTracker.h"

using namespace engine;
using device::AdvertMediator;
using device::Attribution;
using device::JavaClass;

namespace
{

constexpr const char* AdMediationName = "IronSource";

/// The network's own watch over the quality of adverts.
std::shared_ptr<device::JavaObject> AdQuality()
{
    return JavaClass("com.ironsource.adqualitysdk.sdk.IronSourceAdQuality")
        .CallForObject("getInstance");
}

} // namespace

void IronSourceProvider::Describe(TypeBuilder<IronSourceProvider>& type)
{
    type.Base<IProvider>();
}

void IronSourceProvider::Initialize(engine::Transform& parent, const std::vector<std::string>& ids)
{
    // Throws std::out_of_range for an empty list, before anything has been started. The same key
    // serves the quality watch and the network.
    const std::string& key = ids.at(0);

    ZQLogger::Info("START Init IronSource");
    IProvider::Initialize(parent, ids);
    // Must exist before the listener is registered, since OnImpression uses the pointer without a
    // check.
    impressionTracker = &SceneObject::Create("AdImpressionTracker", &Transform())
                             .AddComponent<AdImpressionTracker>();
    impressionTracker->Initialize();

    // The value is the one already held; the call is made for its effect of passing it on to the
    // SDKs.
    ChangeConsent(consent); // before anybody starts
    SetSegment();
    AdQuality()->Call("initialize", JavaClass("com.zentiq.MainActivity").shared_from_this(), key);
    AdvertMediator& client = AdvertMediator::Current();
    client.ListenToImpressions(Listener(this, &IronSourceProvider::OnImpression));
    StartNetwork(client, key);
    ZQLogger::Info("END Init IronSource");
}

void IronSourceProvider::SetSegment()
{
    AdvertMediator::Segment segment;
    for (const char* suffix : {"1", "2", "3"})
    {
        const std::string name =
            PluginManager::GetParameter(std::string("ironsource_custom_segment_name_") + suffix);
        const std::string value =
            PluginManager::GetParameter(std::string("ironsource_custom_segment_value_") + suffix);
        // An incomplete pair is skipped silently, because the conditions stop before Add: the name
        // "level" with an empty value adds nothing and logs nothing. The warning appears only when
        // Add refuses a complete pair.
        if (!name.empty() && !value.empty() && !segment.Add(name, value))
        {
            ZQLogger::Warning("IronSourceProvider :: there are two segments named ", name);
        }
    }
    // Added whatever the parameters hold, so the segment has an entry even without custom pairs.
    segment.Set("RAMMemory", std::to_string(Device::Current().memorySize));
    AdvertMediator::Current().SetSegment(segment, Listener(this, &IronSourceProvider::OnSegment));
}

void IronSourceProvider::OnSegment(Text name)
{
    Stavix::Log::InfoFormat("IronSourceProvider :: onSegmentReceivedEvent :: {0}", name);
}

void IronSourceProvider::OnApplicationPause(bool isPaused)
{
    AdvertMediator::Current().SetPaused(isPaused);
}

// --- Consent

void IronSourceProvider::ChangeConsent(bool hasConsent)
{
    // Kept so that Initialize can apply it again.
    consent = hasConsent;
    SetFacebookConsent(consent);
    AdQuality()->Call("setUserConsent", consent);
    AdvertMediator& client = AdvertMediator::Current();
    client.SetConsent(consent);
    // The flag is the reverse of consent: a player who agrees gets "false".
    client.SetMetaData("do_not_sell", consent ? "false" : "true");
    client.SetUserId(consent ? Attribution::Current().DeviceId() : std::string());
}

/// Adverts of that network come through this one too.
void IronSourceProvider::SetFacebookConsent(bool hasConsent)
{
    using namespace Stavix::Privacy;

    ZQLogger::Info("IronSourceProvider :: SetFacebookConsent");
    const Ref<IFacebookProvider> facebook = Find<IFacebookProvider>();
    const auto service = Core::GetService<IConsentService>();
    // All three are needed: the provider has to be present and initialized, and the consent
    // service available. Otherwise the tracking setting is left alone.
    if (facebook != nullptr && facebook->IsFacebookInitialized() && service != nullptr)
    {
        const ConsentStatus status = service->GetConsentStatus(ConsentType::AdvertisingIdentifier);
        // The tracking setting follows the consent service, not the hasConsent argument, so the
        // two can differ. An unknown status changes nothing; any known one other than Granted
        // switches tracking off.
        if (status != ConsentStatus::Unknown)
        {
            const bool isGranted = status == ConsentStatus::Granted;
            ZQLogger::Info(
                "IronSourceProvider :: SetFacebookConsent :: SetAdvertiserTrackingEnabled ",
                isGranted ? "TRUE" : "FALSE");
            facebook->SetAdvertiserTracking(isGranted);
        }
    }
    if (hasConsent)
    {
        // Reflection builds a Java String array of length 0. For the Facebook SDK an empty list of
        // options means that data use is not limited.
        const auto noLimits = JavaClass("java.lang.reflect.Array")
                                  .CallForObject("newInstance", "java.lang.String", 0);
        JavaClass("com.facebook.ads.AdSettings").Call("setDataProcessingOptions", noLimits, 0, 0);
    }
}

// --- Revenue

void IronSourceProvider::OnImpression(const AdvertMediator::Impression& impression)
{
    // Without a revenue there is nothing to report, and none of the receivers hears of the
    // impression.
    if (!impression.revenue)
    {
        return;
    }
    const double revenue = *impression.revenue;
    // The comparison is exact, so "true" in lower case does not disable the tracker. The parameter
    // affects the tracker alone; the reports below are sent regardless.
    if (PluginManager::GetParameter("RAREZE_DISABLE_SENDING_IMPRESSION_DATA_IS") != "TRUE")
    {
        impressionTracker->TrackImpression(impression.data, AdMediationName, revenue);
    }
    // The reports below read all three values, so one missing value ends the method here. The
    // tracker has had its share by then: an impression with a revenue but no instance counts there
    // and nowhere else.
    if (!impression.network || !impression.adUnit || !impression.instance)
    {
        return;
    }
    // Firebase may be absent; the attribution report after this block doesn't depend on it.
    if (const auto firebase = Core::GetService<Stavix::IFirebaseService>())
    {
        firebase->LogEvent("ad_impression", {{"ad_platform", "ironSource"},
                                             {"ad_source", *impression.network},
                                             {"ad_format", *impression.adUnit},
                                             {"ad_unit_name", *impression.instance},
                                             {"currency", "USD"},
                                             {"value", revenue}});
    }
    // Each receiver gets the full amount, not a share: an impression worth 0.01 is reported as
    // 0.01 here and in the Firebase event.
    Attribution::Current().ReportRevenue(
        {*impression.network,
         AdMediationName,
         revenue,
         "USD",
         {{"ad_format", *impression.adUnit}, {"ad_unit_name", *impression.instance}}});
}
