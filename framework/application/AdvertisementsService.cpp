#include "framework/application/AdvertisementsService.h"

#include "device/Java.h"
#include "engine/core/TypeBuilder.h"
#include "framework/host/JavaListening.h"
#include "framework/log/Log.h"
#include "framework/utility/ReflectionUtility.h"

#include <utility>

namespace Stavix
{

void AdvertisingIdentifierStatusProvider::Describe(
    engine::TypeBuilder<AdvertisingIdentifierStatusProvider>&)
{
}

void AdvertisingIdentifierStatusProvider::GetAdvertisingIdentifierStatus(Callback callback)
{
    waiting.push_back(std::move(callback));
    if (waiting.size() == 1)
    {
        try
        {
            RequestAdvertisingIdentifierStatus();
        }
        catch (const device::JavaError& error)
        {
            Answer({false, "", error.what()});
        }
    }
}

void AdvertisingIdentifierStatusProvider::Answer(const AdvertisingIdentifierStatus& status)
{
    for (const Callback& callback : std::exchange(waiting, {}))
    {
        callback(status);
    }
}

void AndroidAdvertisingIdentifierStatusProvider::Describe(
    engine::TypeBuilder<AndroidAdvertisingIdentifierStatusProvider>& type)
{
    type.Base<AdvertisingIdentifierStatusProvider>();
}

void AndroidAdvertisingIdentifierStatusProvider::RequestAdvertisingIdentifierStatus()
{
    const auto listener =
        ListenOnMainThread(this, [this](const device::JavaListener::Arguments& arguments) {
            Answer({true, arguments.at(0).Or(std::string()), arguments.at(1).Or(std::string())});
        });
    const auto advertisements = device::JavaClass("com.stavix.advertisements.NativeAdvertisements")
                                    .CallForObject("getInstance");
    advertisements->Call("setVantorProxyListener", listener);
    advertisements->Call("determineAdvertisingInfo");
}

void IAdvertisementsService::Describe(engine::TypeBuilder<IAdvertisementsService>& type)
{
    type.With(ServiceIdentifyingType{});
}

void AdvertisementsService::Describe(engine::TypeBuilder<AdvertisementsService>& type)
{
    type.Base<CoreService>().Implements<IAdvertisementsService>();
}

AdvertisementsService::AdvertisementsService()
{
    const std::vector<const engine::Type*> providers = ReflectionUtility::GetInheritingTypes(
        engine::TypeOf<AdvertisingIdentifierStatusProvider>());
    if (providers.empty())
    {
        Log::Error("Unable to create AdvertisingIdentifierStatusProvider. Implementation not "
                   "found.");
        return;
    }
    advertisingIdentifierStatusProvider =
        ReflectionUtility::CreateInstance<AdvertisingIdentifierStatusProvider>(providers.front());
}

void AdvertisementsService::GetAdvertisingIdentifierStatusAsync(Callback callback)
{
    if (advertisingIdentifierStatusProvider == nullptr)
    {
        Log::Error("Cannot perform GetAdvertisingIdentifierStatusAsync. Advertising identifier "
                   "status provider does not exist.");
        return callback(std::nullopt);
    }
    advertisingIdentifierStatusProvider->GetAdvertisingIdentifierStatus(std::move(callback));
}

} // namespace Stavix
