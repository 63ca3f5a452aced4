#pragma once

#include "framework/core/CoreService.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Stavix
{

struct AdvertisingIdentifierStatus
{
    bool isSupported = false;
    std::string advertisingIdentifier; ///< empty where the device has none, or keeps it to itself
    std::string errorMessage;
};

/// Asks one kind of device for its advertising identifier.
class AdvertisingIdentifierStatusProvider : public engine::Referable
{
public:
    using Callback = std::function<void(const std::optional<AdvertisingIdentifierStatus>& status)>;

    static void Describe(engine::TypeBuilder<AdvertisingIdentifierStatusProvider>& type);

    /// Who asks while the device is being asked gets the same answer.
    void GetAdvertisingIdentifierStatus(Callback callback);

protected:
    virtual void RequestAdvertisingIdentifierStatus() = 0;

    /// For derived classes: what the device has answered.
    void Answer(const AdvertisingIdentifierStatus& status);

private:
    std::vector<Callback> waiting;
};

class AndroidAdvertisingIdentifierStatusProvider final : public AdvertisingIdentifierStatusProvider
{
public:
    static void Describe(engine::TypeBuilder<AndroidAdvertisingIdentifierStatusProvider>& type);

protected:
    void RequestAdvertisingIdentifierStatus() override;
};

/// The advertising identifier, for those who only want to know whether there is one.
class IAdvertisementsService
{
public:
    using Callback = AdvertisingIdentifierStatusProvider::Callback;

    static void Describe(engine::TypeBuilder<IAdvertisementsService>& type);
    virtual ~IAdvertisementsService() = default;

    /// None on a device that nobody can ask.
    virtual void GetAdvertisingIdentifierStatusAsync(Callback callback) = 0;
};

class AdvertisementsService final : public CoreService, public IAdvertisementsService
{
public:
    static void Describe(engine::TypeBuilder<AdvertisementsService>& type);

    AdvertisementsService();
    void GetAdvertisingIdentifierStatusAsync(Callback callback) override;

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}

private:
    std::shared_ptr<AdvertisingIdentifierStatusProvider> advertisingIdentifierStatusProvider;
};

} // namespace Stavix
