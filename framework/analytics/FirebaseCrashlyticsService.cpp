/*
 * Forwards crash keys, messages and exceptions to a Java object. Its methods go through Call,
 * which drops them while there is no object, and the consent follower switches collection on or
 * off by the same path.
 */
#include "framework/analytics/FirebaseCrashlyticsService.h"

#include "device/Java.h"
#include "engine/core/TypeBuilder.h"
#include "framework/analytics/FirebaseService.h"

namespace Stavix
{

void IFirebaseCrashlyticsService::Describe(engine::TypeBuilder<IFirebaseCrashlyticsService>& type)
{
    type.With(ServiceIdentifyingType{});
}

} // namespace Stavix

namespace Stavix::Analytics
{

void AndroidFirebaseCrashlyticsService::Describe(
    engine::TypeBuilder<AndroidFirebaseCrashlyticsService>& type)
{
    // FirebaseService in turn requires IConsentService, which consent.Follow looks up in
    // OnInitialize.
    type.Base<CoreService>()
        .Implements<IFirebaseCrashlyticsService>()
        .With(RequiredServices{{&engine::TypeOf<FirebaseService>}})
        .With(ServiceInitializationConfiguration{true});
}

void AndroidFirebaseCrashlyticsService::OnInitialize()
{
    crashlytics = device::JavaClass("com.zentiq.sdk.firebase.FCrashlytics").shared_from_this();
    // Follow may answer before it returns, so the Java object has to be there already, or Call
    // would drop that first answer.
    consent.Follow([this](bool hasConsent) { SetCrashlyticsCollectionEnabled(hasConsent); });
}

template <class... Arguments>
void AndroidFirebaseCrashlyticsService::Call(const char* method, const Arguments&... arguments)
{
    // Also covers a consent change that arrives after OnDeinitialize has cleared the object.
    if (crashlytics != nullptr)
    {
        crashlytics->Call(method, arguments...);
    }
}

void AndroidFirebaseCrashlyticsService::SetCustomKey(const std::string& key,
                                                     const std::string& value)
{
    Call("setCustomKey", key, value);
}

void AndroidFirebaseCrashlyticsService::SetCustomKey(const std::string& key, int value)
{
    Call("setCustomKey", key, value);
}

void AndroidFirebaseCrashlyticsService::SetCustomKey(const std::string& key, float value)
{
    Call("setCustomKey", key, value);
}

void AndroidFirebaseCrashlyticsService::SetCustomKey(const std::string& key, bool value)
{
    Call("setCustomKey", key, value);
}

void AndroidFirebaseCrashlyticsService::LogMessage(const std::string& message)
{
    Call("logMessage", message);
}

void AndroidFirebaseCrashlyticsService::SetUserId(const std::string& identifier)
{
    Call("setUserId", identifier);
}

void AndroidFirebaseCrashlyticsService::LogException(const std::exception& exception)
{
    // Only the text of what() crosses to Java; the exception's C++ type is not passed on.
    Call("logException", exception.what());
}

void AndroidFirebaseCrashlyticsService::SetCrashlyticsCollectionEnabled(bool enabled)
{
    Call("setCrashlyticsCollectionEnabled", enabled);
}

} // namespace Stavix::Analytics
