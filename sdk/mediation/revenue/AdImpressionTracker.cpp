/*
 * Adds the revenue of each impression to a lifetime sum, reports the sums it passes, and queues
 * the impression for the server. TrackImpression does this in order: revenue, announcements,
 * completing the record, saving the queue, sending. One routine sends the queue from its front and
 * removes a record only after the server has answered with status 200. The sum and the queue live
 * in the preferences, from which Initialize restores them; the positions in the two lists of
 * floors are worked out anew from the sum.
 */
#include "sdk/mediation/revenue/AdImpressionTracker.h"

#include "device/Attribution.h"
#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Preferences.h"
#include "framework/analytics/FirebaseService.h"
#include "framework/core/Core.h"
#include "framework/log/Log.h"
#include "sdk/config/DocumentDownload.h"
#include "sdk/core/PlayerConsent.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/providers/ServiceProviders.h"
#include "sdk/mediation/attribution/AppsFlyerProvider.h"
#include "sdk/mediation/revenue/ConversionReporter.h"

#include <algorithm>
#include <array>
#include <cmath>

using namespace engine;

namespace
{

constexpr const char* revenueKey = "HC_LIFETIME_REVENUE";
constexpr const char* queueKey = "MP_IMP_LIST";

// Sums that are announced, US dollars.
constexpr std::array revenueFloors{0.1, 0.2, 0.3, 0.4, 0.5, 1.0, 2.0};
// Must stay in ascending order, as the search and the loops below rely on it. The leading 0.0 is
// the state before the first sum and is never reported itself.
constexpr std::array fbImpressionFloors{0.0, 0.1, 0.2, 0.3, 0.4, 0.5, 0.6, 0.7, 0.8,  0.9,  1.0,
                                        1.5, 2.0, 2.5, 3.0, 3.5, 4.0, 4.5, 5.0, 10.0, 20.0, 50.0};

/// The last floor that is not above the revenue; the first one when all are.
template <class Floors>
std::size_t LastFloorOf(const Floors& floors, double revenue)
{
    // A floor equal to the revenue counts as reached: among the revenue floors, 0.3 finds 0.4 as
    // the first one above and gives index 2. With nothing reached, subtracting one would leave the
    // list, hence the 0.
    const auto above = std::ranges::upper_bound(floors, revenue);
    return above == floors.begin() ? 0 : static_cast<std::size_t>(above - floors.begin() - 1);
}

/// Whole seconds since the start of 1970.
std::string Timestamp()
{
    const TimeSpan since = DateTime::UtcNow() - DateTime::Of(1970, 1, 1);
    return std::to_string(since.ticks / TimeSpan::ticksPerSecond);
}

bool IsOn(const std::string& remoteParameter)
{
    // Any text but "true", in whatever case, means off, and so does an empty one.
    return ToUpper(PluginManager::GetRemoteParameter(remoteParameter)) == "TRUE";
}

std::string TextOf(const JsonValue& object, const char* member)
{
    const JsonValue* value = object.Find(member);
    return value != nullptr && value->IsText() ? value->Text() : std::string();
}

std::string AddressFor(const JsonValue& impression)
{
    const std::string address = PluginManager::GetParameter("ZQSDK_IMPRESSION_DATA_API");
    // A complete address from the parameters serves the records of every mediation; only without
    // it does the mediation decide the path.
    if (!address.empty())
    {
        return address;
    }
    const bool isPlain = TextOf(impression, "ad_mediation") == "MoPub";
    return PluginManager::GetLocalParameter("PM_IMPRESSION_URL") +
           (isPlain ? "/send-data/v1" : "/send-data/ironsource/v1");
}

/// The server has taken the record; it may still not like it.
void CheckAnswer(const std::string& answer)
{
    const std::string place = "AdImpressionTracker :: SendingImpressionData :: ";
    try
    {
        const JsonValue reply = ParseJson(answer);
        if (reply.At("status").Text() != "ok")
        {
            LogError(place + "Server Error :: " + TextOf(reply, "message"));
        }
    }
    catch (const JsonError&)
    {
        LogError(place + "Can't Deserialize server response");
    }
}

} // namespace

void AdImpressionTracker::Describe(TypeBuilder<AdImpressionTracker>&) {}

// Has to run before the first TrackImpression, which would otherwise count from zero and overwrite
// the stored sum and queue.
void AdImpressionTracker::Initialize()
{
    lifetimeRevenue = ParseDouble(Preferences().GetText(revenueKey)).value_or(0.0);
    actualFloor = LastFloorOf(revenueFloors, lifetimeRevenue);
    // Sums passed in earlier sessions are not sent to Facebook again: a stored 0.35 gives index 3,
    // the floor 0.3, so 0.4 is the next to be reported.
    actualFbFloor = LastFloorOf(fbImpressionFloors, lifetimeRevenue);
    DeserializeImpressions();
    StartSending();
}

void AdImpressionTracker::TrackImpression(JsonValue impression, const std::string& adMediation,
                                          std::optional<double> revenue)
{
    if (!impression.IsObject())
    {
        return; // others may know what to do with its revenue
    }
    // An impression of unknown revenue adds nothing to the sum, but its record is sent all the
    // same.
    IncreaseLifetimeRevenue(revenue.value_or(0.0));
    TrackImpressionInFacebook();

    impression.Set("ad_mediation", adMediation);
    impression.Set("app_id", PluginManager::GetLocalParameter("appId"));
    const bool isKnown = IsConsentGranted(Stavix::Privacy::ConsentType::AdvertisingIdentifier);
    // Without consent the member is still there, as an empty text.
    impression.Set("appsflyer_id",
                   isKnown ? device::Attribution::Current().DeviceId() : std::string());
    impression.Set("server_version", "v1");
    impression.Set("event_timestamp", Timestamp());
    impressions.push_back(std::move(impression));
    // Saved before sending begins, so the record survives if the game ends before the server
    // answers.
    SerializeImpressions();
    StartSending();
}

// --- Revenue

void AdImpressionTracker::IncreaseLifetimeRevenue(double revenue)
{
    lifetimeRevenue += revenue;
    // Written with full precision, since single impressions earn tiny amounts and rounding would
    // lose some of them at the next start.
    Preferences().SetText(revenueKey, ToExactText(lifetimeRevenue));
    if (const Ref<ConversionReporter> reporter = ConversionReporter::Instance())
    {
        // The reporter gets the whole sum, not the increase.
        reporter->UpdateConversionValue(static_cast<float>(lifetimeRevenue));
    }
    // One impression can pass several floors, and each gets its own event: going from 0 to 0.25
    // announces 0.1 and 0.2 and stops at 0.3. The sum must be above the floor, not just equal to
    // it.
    for (; actualFloor < revenueFloors.size() && lifetimeRevenue > revenueFloors[actualFloor];
         ++actualFloor)
    {
        const std::string event =
            "ad_revenue_over_" + Replace(ToText(revenueFloors[actualFloor]), ".", "_");
        if (const auto firebase = Core::GetService<Stavix::IFirebaseService>())
        {
            firebase->LogEventOnce(event);
        }
        if (IsOn("AF_TRACKING_IMPRESSION"))
        {
            AppsFlyerProvider::LogEvent(event, TextDictionary());
        }
    }
}

void AdImpressionTracker::TrackImpressionInFacebook()
{
    // Looks one floor ahead, because the current one is already known. Unlike the loop above,
    // reaching a floor exactly is enough.
    while (actualFbFloor + 1 < fbImpressionFloors.size() &&
           lifetimeRevenue >= fbImpressionFloors[actualFbFloor + 1])
    {
        SentImpressionToFacebook(++actualFbFloor);
    }
}

void AdImpressionTracker::SentImpressionToFacebook(std::size_t floor)
{
    constexpr double lastValuedFloor = 1; // US dollars
    constexpr double valueOfFloor = 0.1;

    const std::string sum = ToFixedText(fbImpressionFloors[floor], 2);
    // Two decimals keep the names uniform: the floor 0.1 becomes ad_revenue_0_10_usd.
    PluginManager::LogEvent("ad_revenue_" + Replace(sum, ".", "_") + "_usd");
    const Ref<IFacebookProvider> facebook = Find<IFacebookProvider>();
    // Up to one dollar the floors lie 0.1 apart, so a value of 0.1 for each adds up to the sum
    // reached. Higher floors are further apart and send only the event above.
    if (facebook != nullptr && fbImpressionFloors[floor] <= lastValuedFloor &&
        IsOn("FB_TRACKING_IMPRESSION"))
    {
        facebook->FacebookLogValue(valueOfFloor, "USD");
        Stavix::Log::InfoFormat("AdImpressionTracker :: reported the value of {0} USD", sum);
    }
}

// --- Records

void AdImpressionTracker::SerializeImpressions() const
{
    if (impressions.empty())
    {
        Preferences().Delete(queueKey);
    }
    else
    {
        Preferences().SetText(queueKey,
                              WriteJson(JsonValue::Items(impressions.begin(), impressions.end())));
    }
    // Also brings to storage the revenue sum that was set earlier in the same TrackImpression.
    Preferences().Flush();
}

void AdImpressionTracker::DeserializeImpressions()
{
    const std::string stored = Preferences().GetText(queueKey);
    if (stored.empty())
    {
        return;
    }
    try
    {
        const JsonValue list = ParseJson(stored);
        // Entries that are not objects are dropped, because sending sets a member on each record.
        std::ranges::copy_if(list.Array(), std::back_inserter(impressions),
                             [](const JsonValue& record) { return record.IsObject(); });
    }
    catch (const JsonError&)
    {
        LogError("AdImpressionTracker :: DeserializeImpressions :: Can't Deserialize impression "
                 "list");
    }
}

void AdImpressionTracker::StartSending()
{
    // Two routines at once would both send the front record and then remove two.
    if (sending == nullptr)
    {
        sending = StartRoutine(SendingImpressionData());
    }
}

Routine AdImpressionTracker::SendingImpressionData()
{
    while (!impressions.empty())
    {
        JsonValue& oldest = impressions.front();
        // Renewed at each attempt, while event_timestamp keeps the time of the impression.
        oldest.Set("request_timestamp", Timestamp());
        HttpRequest request;
        request.url = AddressFor(oldest);
        request.method = "POST";
        request.headers = {{"Content-Type", "application/json"}};
        request.body = WriteJson(oldest);
        const std::shared_ptr<HttpTransfer> transfer = DownloadDocument(std::move(request));
        co_await transfer;
        if (!transfer->Error().empty() || transfer->Answer().status != 200)
        {
            ++failCount;
            // The pause is the cube of the failures in a row: 1, 8, then 27 seconds. Afterwards
            // the same record is tried again, so the order is kept.
            co_await Seconds(std::pow(failCount, 3));
            continue;
        }
        failCount = 0;
        // A refusal inside the answer is only logged; the record leaves the queue anyway.
        CheckAnswer(transfer->Text());
        // Impressions tracked during the wait were added at the back, so the front is still the
        // record just sent. If the game ends before the save below, that record is sent again
        // after the next start.
        impressions.pop_front();
        SerializeImpressions();
    }
}
