#pragma once

#include "framework/analytics/AnalyticsConsent.h"
#include "framework/core/CoreService.h"

#include <exception>
#include <memory>
#include <string>

namespace device
{
class JavaObject;
}

namespace Stavix
{

/// Says more about the state of the game when it crashes. Reports are only collected if the player
/// lets their play be analysed. Before the service has started, calls do nothing.
class IFirebaseCrashlyticsService
{
public:
    static void Describe(engine::TypeBuilder<IFirebaseCrashlyticsService>& type);
    virtual ~IFirebaseCrashlyticsService() = default;

    virtual void SetCustomKey(const std::string& key, const std::string& value) = 0;
    virtual void SetCustomKey(const std::string& key, int value) = 0;
    virtual void SetCustomKey(const std::string& key, float value) = 0;
    virtual void SetCustomKey(const std::string& key, bool value) = 0;

    virtual void LogMessage(const std::string& message) = 0;
    virtual void SetUserId(const std::string& identifier) = 0;
    virtual void LogException(const std::exception& exception) = 0;
    virtual void SetCrashlyticsCollectionEnabled(bool enabled) = 0;
};

} // namespace Stavix

namespace Stavix::Analytics
{

class AndroidFirebaseCrashlyticsService final : public CoreService,
                                                public IFirebaseCrashlyticsService
{
public:
    static void Describe(engine::TypeBuilder<AndroidFirebaseCrashlyticsService>& type);

    void SetCustomKey(const std::string& key, const std::string& value) override;
    void SetCustomKey(const std::string& key, int value) override;
    void SetCustomKey(const std::string& key, float value) override;
    void SetCustomKey(const std::string& key, bool value) override;
    void LogMessage(const std::string& message) override;
    void SetUserId(const std::string& identifier) override;
    void LogException(const std::exception& exception) override;
    void SetCrashlyticsCollectionEnabled(bool enabled) override;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override { crashlytics = nullptr; }

private:
    template <class... Arguments>
    void Call(const char* method, const Arguments&... arguments);

    std::shared_ptr<device::JavaObject> crashlytics; ///< null while the service is not running
    AnalyticsConsent consent;
};

} // namespace Stavix::Analytics
