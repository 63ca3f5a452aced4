#include "engine/core/TypeBuilder.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/android/AndroidPluginManager.h"
#include "sdk/core/android/PellorAndroidNative.h"
#include "sdk/core/providers/PMProvidersManager.h"
#include "sdk/core/providers/ServiceProviders.h"

using namespace engine;

// --- Analytics

IGameAnalyticsProvider* AndroidPluginManager::Analytics() const
{
    for (const auto& [tag, provider] : providers->GetProviders())
    {
        if (auto* analytics = dynamic_cast<IGameAnalyticsProvider*>(provider.Get()))
        {
            return analytics;
        }
    }
    return nullptr;
}

void AndroidPluginManager::LogGAEvent(Texts parameters)
{
    if (IGameAnalyticsProvider* analytics = Analytics())
    {
        analytics->LogEvent(parameters);
    }
}

void AndroidPluginManager::LogGAEventWithValue(Texts parameters, float value)
{
    if (IGameAnalyticsProvider* analytics = Analytics())
    {
        analytics->LogEventWithValue(parameters, value);
    }
}

void AndroidPluginManager::LogGAProgressionEvent(GAProgressionStatus status, Text progression1,
                                                 Text progression2, Text progression3, int score)
{
    if (IGameAnalyticsProvider* analytics = Analytics())
    {
        analytics->LogProgressionEvent(status, progression1, progression2, progression3, score);
    }
}

void AndroidPluginManager::LogGAProgressionEvent(GAProgressionStatus status, Text progression1,
                                                 Text progression2, Text progression3)
{
    if (IGameAnalyticsProvider* analytics = Analytics())
    {
        analytics->LogProgressionEvent(status, progression1, progression2, progression3,
                                       std::nullopt);
    }
}

void AndroidPluginManager::LogGAResourcessEvent(GAResourceFlowType flowType, Text currency,
                                                int amount, Text itemType, Text itemId)
{
    if (IGameAnalyticsProvider* analytics = Analytics())
    {
        analytics->LogResourcessEvent(flowType, currency, static_cast<float>(amount), itemType,
                                      itemId);
    }
}

void AndroidPluginManager::SetGADimension1(GADimensionDef1 value)
{
    if (IGameAnalyticsProvider* analytics = Analytics())
    {
        analytics->SetDimension(1, NameOf(value));
    }
}

void AndroidPluginManager::SetGADimension2(GADimensionDef2 value)
{
    if (IGameAnalyticsProvider* analytics = Analytics())
    {
        analytics->SetDimension(2, NameOf(value));
    }
}

void AndroidPluginManager::SetGADimension3(GADimensionDef3 value)
{
    if (IGameAnalyticsProvider* analytics = Analytics())
    {
        analytics->SetDimension(3, NameOf(value));
    }
}

// --- Sharing

void AndroidPluginManager::OpenSharePanel(Texts items, Text mailTitle, Vector2 position)
{
    if (sharing != nullptr)
    {
        sharing->OpenSharePanel(items, mailTitle, position);
    }
}

void AndroidPluginManager::OpenSharePanel(Text message, Picture picture, Text mailTitle)
{
    if (sharing != nullptr)
    {
        sharing->OpenSharePanel(message, picture, mailTitle);
    }
}

bool AndroidPluginManager::IsWhatsAppAvailable()
{
    const bool isThere = AppIsInstalled("com.whatsapp");
    ZQLogger::Info(isThere ? "Application Whatsapp found on device"
                           : "Application Whatsapp NOT found on device");
    return isThere;
}

void AndroidPluginManager::SendWhatsAppMessage(Text message)
{
    PellorAndroidNative::ShareWithWhatsApp(message);
}

// --- Facebook

void AndroidPluginManager::LogEvent(Text eventName, const TextDictionary& parameters)
{
    if (facebook != nullptr)
    {
        facebook->FacebookLogEvent(eventName, parameters);
    }
}

void AndroidPluginManager::FacebookLogin()
{
    if (facebook != nullptr)
    {
        facebook->FacebookLogin();
    }
}

void AndroidPluginManager::FacebookLogin(Texts permissions)
{
    if (facebook != nullptr)
    {
        facebook->FacebookLogin(permissions);
    }
}

void AndroidPluginManager::FacebookLogout()
{
    if (facebook != nullptr)
    {
        facebook->FacebookLogout();
    }
}

void AndroidPluginManager::FacebookInvite(Text subject, Text message, Text link)
{
    FacebookInvite(subject, message, link, {});
}

void AndroidPluginManager::FacebookInvite(Text subject, Text message, Text link, Texts users)
{
    if (facebook != nullptr)
    {
        facebook->FacebookInvite(subject, message, link, users);
    }
}

void AndroidPluginManager::FacebookShare(Text subject, Text link, Text picture, Text message)
{
    if (facebook != nullptr)
    {
        facebook->FacebookShare(subject, link, picture, message);
    }
}

void AndroidPluginManager::FacebookGraphRequest(Text path, HTTPMethod method,
                                                const Dictionary<std::string, Value>& parameters,
                                                const FacebookAnswer& answer)
{
    if (facebook != nullptr)
    {
        facebook->FacebookGraphRequest(path, method, answer, parameters);
    }
}

void AndroidPluginManager::FacebookGraphRequest(Text path, HTTPMethod method,
                                                const FacebookAnswer& answer)
{
    FacebookGraphRequest(path, method, {}, answer);
}

void AndroidPluginManager::FacebookGraphRequest(Text path, const FacebookAnswer& answer)
{
    FacebookGraphRequest(path, HTTPMethod::GET, answer);
}

void AndroidPluginManager::FacebookAppRequest(Text message, Texts to, Text data, Text title,
                                              Texts excludeIds, int maxRecipients,
                                              const FacebookAnswer& answer)
{
    if (facebook != nullptr)
    {
        facebook->FacebookAppRequest(message, to, data, title, excludeIds, maxRecipients, answer);
    }
}

void AndroidPluginManager::GetFacebookUserName()
{
    if (facebook != nullptr)
    {
        facebook->GetFBUserName();
    }
}

std::string AndroidPluginManager::FacebookUserId()
{
    return facebook != nullptr ? facebook->FacebookUserId() : std::string();
}

std::string AndroidPluginManager::FacebookAccessToken()
{
    return facebook != nullptr ? facebook->FacebookAccessToken() : std::string();
}

bool AndroidPluginManager::IsFacebookLoggedIn()
{
    return facebook != nullptr && facebook->IsFacebookLoggedIn();
}

bool AndroidPluginManager::IsFacebookInitialized()
{
    return facebook != nullptr && facebook->IsFacebookInitialized();
}
