#pragma once

#include "framework/core/CoreService.h"
#include "framework/privacy/ConsentTypes.h"

#include <functional>
#include <string>
#include <vector>

namespace Stavix
{

struct AdvertisingIdInfo
{
    bool isSupported = false;
    std::string id;
    Privacy::ConsentStatus consentStatus = Privacy::ConsentStatus::Unknown;
    std::string errorMessage;
};

/// The identifier that adverts know this device by, and whether its owner lets them.
class IAdvertisingIdService
{
public:
    using Callback = std::function<void(const AdvertisingIdInfo& info)>;

    static void Describe(engine::TypeBuilder<IAdvertisingIdService>& type);
    virtual ~IAdvertisingIdService() = default;

    /// The owner has changed their mind. Noticed whenever the information is fetched.
    engine::Event<Privacy::ConsentStatus> ConsentStatusChanged;

    /// Asks the device, each time anew; who asks while it is being asked gets the same answer.
    virtual void GetAdvertisingIdInfoAsync(Callback callback) = 0;

    /// As the device last said; Unknown before that.
    virtual Privacy::ConsentStatus GetCachedConsentStatus() const = 0;
};

class AdvertisingIdService final : public CoreService, public IAdvertisingIdService
{
public:
    static void Describe(engine::TypeBuilder<AdvertisingIdService>& type);

    void GetAdvertisingIdInfoAsync(Callback callback) override;
    Privacy::ConsentStatus GetCachedConsentStatus() const override
    {
        return cachedAdvertisingIdInfo.consentStatus;
    }

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}

private:
    void FetchAdvertisingIdInfo();
    void GiveUpLater();
    void OnAdvertisingIdInfoReceived(const AdvertisingIdInfo& info);

    std::vector<Callback> waiting; ///< for the answer of the device; empty while it is not asked
    int lastQuestion = 0;          ///< to the device
    AdvertisingIdInfo cachedAdvertisingIdInfo;
};

} // namespace Stavix
