/*
 * Forwards events, user data and consent to a Java analytics object, packing event parameters into
 * an Android Bundle. On start it asks for the installation's id, which arrives later through a
 * listener, and follows the player's consent once the core is initialized. Calls are dropped while
 * there is no Java object.
 */
#include "framework/analytics/FirebaseService.h"

#include "device/Java.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Preferences.h"
#include "framework/core/Core.h"
#include "framework/host/JavaListening.h"
#include "framework/privacy/ConsentService.h"

namespace Stavix
{

void IFirebaseService::Describe(engine::TypeBuilder<IFirebaseService>& type)
{
    type.With(ServiceIdentifyingType{});
}

} // namespace Stavix

namespace Stavix::Analytics
{
namespace
{

/// The Java method that takes a value of this kind; none for a kind that analytics do not know.
std::string_view PutterOf(const engine::Value& value)
{
    // Null has no type of its own and goes as a text, which a Bundle accepts as null.
    if (value.IsNull() || value.As<std::string>() != nullptr)
    {
        return "putString";
    }
    if (value.As<bool>() != nullptr)
    {
        return "putBoolean";
    }
    if (value.As<std::int32_t>() != nullptr)
    {
        return "putInt";
    }
    if (value.As<std::int64_t>() != nullptr)
    {
        return "putLong";
    }
    if (value.As<float>() != nullptr)
    {
        return "putFloat";
    }
    // The empty name tells LogEvent to leave the parameter out.
    return value.As<double>() != nullptr ? "putDouble" : std::string_view();
}

} // namespace

void FirebaseService::Describe(engine::TypeBuilder<FirebaseService>& type)
{
    type.Base<CoreService>()
        .Implements<IFirebaseService>()
        .With(RequiredServices{{&engine::TypeOf<Privacy::IConsentService>}})
        .With(ServiceInitializationConfiguration{true});
}

void FirebaseService::OnInitialize()
{
    analytics = device::JavaClass("com.zentiq.sdk.firebase.core.Analytics").shared_from_this();
    AskForAppInstanceId();
    if (Core::IsInitialized())
    {
        FollowConsent();
    }
    else
    {
        // Consent is first looked at when the whole core is up; FollowConsent then runs from this
        // signal.
        Core::InitializationSucceeded.Add(this, &FirebaseService::FollowConsent);
    }
}

void FirebaseService::OnDeinitialize()
{
    // Matters when the service ends before initialization has succeeded, as FollowConsent has not
    // yet removed itself.
    Core::InitializationSucceeded.Remove(this, &FirebaseService::FollowConsent);
    analytics = nullptr;
}

void FirebaseService::AskForAppInstanceId()
{
    const auto instance = analytics->CallForObject("getInstance");
    // The listener is set before the question is put, because the answer comes through it and not
    // as a return value.
    instance->Call(
        "setVantorProxyListener",
        ListenOnMainThread(this, [this](const device::JavaListener::Arguments& arguments) {
            appInstanceId = arguments.at(0).Or(std::string());
        }));
    instance->Call("getAppInstanceId");
}

void FirebaseService::FollowConsent()
{
    // Keeps a later success signal from following consent a second time. When called straight from
    // OnInitialize, nothing was added.
    Core::InitializationSucceeded.Remove(this, &FirebaseService::FollowConsent);
    consent.Follow([this](bool hasConsent) { SetConsent(hasConsent); });
}

template <class... Arguments>
void FirebaseService::Call(const char* method, const Arguments&... arguments)
{
    if (analytics != nullptr)
    {
        analytics->Call(method, arguments...);
    }
}

void FirebaseService::LogEvent(const std::string& eventName)
{
    Call("logEvent", eventName);
}

void FirebaseService::LogEvent(const std::string& eventName, const Parameters& parameters)
{
    // Tested here and not left to Call, so that no Bundle is built for an event that would be
    // dropped.
    if (analytics == nullptr)
    {
        return;
    }
    const auto bundle = device::JavaClass("android.os.Bundle").shared_from_this();
    for (const auto& [name, value] : parameters)
    {
        if (const std::string_view putter = PutterOf(value); !putter.empty())
        {
            bundle->Call(putter, name, value);
        }
    }
    analytics->Call("logEvent", eventName, bundle);
}

void FirebaseService::LogEventOnce(const std::string& eventName)
{
    engine::PreferenceStore& preferences = engine::Preferences();
    const std::string key = "event_" + eventName + "_tracked";
    // The mark is stored under the event's name: "start" gives "event_start_tracked". An unmarked
    // event is expected to read as 0. While the service is not running no mark is set, so the
    // event can still be sent later.
    if (analytics != nullptr && preferences.GetInt(key) == 0)
    {
        preferences.SetInt(key, 1);
        LogEvent(eventName);
    }
}

void FirebaseService::SetConsent(bool hasConsent)
{
    Call("setConsent", hasConsent);
}

void FirebaseService::SetUserId(const std::string& userID)
{
    Call("setUserId", userID);
}

void FirebaseService::SetUserPropertyString(const std::string& name,
                                            const std::string& propertyString)
{
    Call("setUserProperty", name, propertyString);
}

} // namespace Stavix::Analytics
