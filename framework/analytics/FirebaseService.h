#pragma once

#include "engine/core/Dictionary.h"
#include "engine/core/Value.h"
#include "framework/analytics/AnalyticsConsent.h"
#include "framework/core/CoreService.h"

#include <memory>
#include <string>

namespace device
{
class JavaObject;
}

namespace Stavix
{

/// Sends what happens in the game to the analytics of the Java layer, which collects it if the
/// player has agreed. Before the service has started, calls do nothing.
class IFirebaseService
{
public:
    using Parameters = engine::Dictionary<std::string, engine::Value>;

    static void Describe(engine::TypeBuilder<IFirebaseService>& type);
    virtual ~IFirebaseService() = default;

    virtual void LogEvent(const std::string& eventName) = 0;

    /// @param parameters flags, whole numbers and floats of either size, texts or null; others are
    /// left out
    virtual void LogEvent(const std::string& eventName, const Parameters& parameters) = 0;

    /// Only the first time in the life of this installation.
    virtual void LogEventOnce(const std::string& eventName) = 0;

    virtual void SetConsent(bool hasConsent) = 0;
    virtual void SetUserId(const std::string& userID) = 0;
    virtual void SetUserPropertyString(const std::string& name,
                                       const std::string& propertyString) = 0;

    /// What the analytics know this installation by; empty until they have said it.
    virtual const std::string& AppInstanceId() const = 0;
};

} // namespace Stavix

namespace Stavix::Analytics
{

class FirebaseService final : public CoreService, public IFirebaseService
{
public:
    static void Describe(engine::TypeBuilder<FirebaseService>& type);

    void LogEvent(const std::string& eventName) override;
    void LogEvent(const std::string& eventName, const Parameters& parameters) override;
    void LogEventOnce(const std::string& eventName) override;
    void SetConsent(bool hasConsent) override;
    void SetUserId(const std::string& userID) override;
    void SetUserPropertyString(const std::string& name, const std::string& propertyString) override;
    const std::string& AppInstanceId() const override { return appInstanceId; }

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

private:
    template <class... Arguments>
    void Call(const char* method, const Arguments&... arguments);

    void AskForAppInstanceId();
    void FollowConsent();

    std::shared_ptr<device::JavaObject> analytics; ///< null while the service is not running
    std::string appInstanceId;
    AnalyticsConsent consent;
};

} // namespace Stavix::Analytics
