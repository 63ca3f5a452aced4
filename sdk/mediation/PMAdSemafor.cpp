/*
 * Counts failures per provider tag and refuses a tag once its count has reached the limit, until
 * the ban time since its last counted failure is over. BanAd and IsAdBanned work on the same
 * records. The limits follow the remote parameters at each configuration change.
 */
#include "sdk/mediation/PMAdSemafor.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PluginManager.h"

using namespace engine;

PMAdSemafor::PMAdSemafor(std::string newAdType, std::optional<int> adMaxTry)
    : adType(std::move(newAdType))
{
    if (PluginManager::IsPluginManagerReady())
    {
        SetConfiguration();
    }
    adBanMaxTry = adMaxTry.value_or(adBanMaxTry);
    PlatformPluginManager::ConfigurationWasChangedEvent.Add(this, &PMAdSemafor::SetConfiguration);
}

void PMAdSemafor::SetConfiguration()
{
    const std::string prefix = "PM_" + adType;
    // An empty parameter keeps the present limit, while text that is no number brings back the
    // default.
    if (const std::string tries = PluginManager::GetRemoteParameter(prefix + "_BAN_TRY");
        !tries.empty())
    {
        adBanMaxTry = ParseInt(tries).value_or(defaultMaxTry);
    }
    if (const std::string time = PluginManager::GetRemoteParameter(prefix + "_BAN_TIME");
        !time.empty())
    {
        adBanMaxTime = ParseFloat(time).value_or(defaultMaxTime);
    }
}

void PMAdSemafor::BanAd(const std::string& adTag)
{
    Failures& record = failures[adTag];
    ++record.count;
    record.lastTime = Time::Real();
}

bool PMAdSemafor::IsAdBanned(const std::string& adTag)
{
    const Failures* record = failures.Find(adTag);
    if (record == nullptr)
    {
        return false;
    }
    // With a limit of 2, one failure makes the count 1; the next question raises it to 2 and still
    // lets the provider through, and the one after that is refused.
    if (record->count < adBanMaxTry)
    {
        BanAd(adTag);
        return false;
    }
    const bool isOver = Time::Real() - record->lastTime > adBanMaxTime;
    if (isOver)
    {
        UnBanAd(adTag);
    }
    return !isOver;
}
