#include "framework/application/AdvertisingIdService.h"

#include "device/Java.h"
#include "engine/core/TypeBuilder.h"
#include "framework/core/Core.h"
#include "framework/host/JavaListening.h"
#include "framework/host/TesselHostService.h"
#include "framework/log/Log.h"

#include <utility>

namespace Stavix
{
namespace
{

using Privacy::ConsentStatus;

AdvertisingIdInfo InfoOf(const device::JavaListener::Arguments& arguments)
{
    const bool isLimitAdTrackingEnabled = arguments.at(0).Or(true);
    return {true, arguments.at(1).Or(std::string()),
            isLimitAdTrackingEnabled ? ConsentStatus::Denied : ConsentStatus::Granted,
            arguments.at(2).Or(std::string())};
}

} // namespace

void IAdvertisingIdService::Describe(engine::TypeBuilder<IAdvertisingIdService>& type)
{
    type.With(ServiceIdentifyingType{});
}

void AdvertisingIdService::Describe(engine::TypeBuilder<AdvertisingIdService>& type)
{
    type.Base<CoreService>().Implements<IAdvertisingIdService>();
}

void AdvertisingIdService::GetAdvertisingIdInfoAsync(Callback callback)
{
    Log::Info("AdvertisingIdService::GetAdvertisingIdInfo");
    waiting.push_back(std::move(callback));
    if (waiting.size() == 1)
    {
        FetchAdvertisingIdInfo();
    }
}

void AdvertisingIdService::FetchAdvertisingIdInfo()
{
    GiveUpLater();
    const auto listener =
        ListenOnMainThread(this, [this](const device::JavaListener::Arguments& arguments) {
            OnAdvertisingIdInfoReceived(InfoOf(arguments));
        });
    try
    {
        device::JavaClass("com.stavix.gaid.GoogleAdvertisingId")
            .Call("fetchAdvertisingIdInfo", listener);
    }
    catch (const device::JavaError& error)
    {
        OnAdvertisingIdInfoReceived(
            {false, "", cachedAdvertisingIdInfo.consentStatus, error.what()});
    }
}

void AdvertisingIdService::GiveUpLater()
{
    constexpr float patience = 3; // s; a player who has tapped an advert is waiting

    const auto host = Core::TesselHost();
    if (host == nullptr)
    {
        return;
    }
    host->InvokeAfterRealtime(
        [self = engine::Ref<AdvertisingIdService>(this), question = ++lastQuestion] {
            if (self != nullptr && self->lastQuestion == question && !self->waiting.empty())
            {
                self->OnAdvertisingIdInfoReceived({false, "",
                                                   self->cachedAdvertisingIdInfo.consentStatus,
                                                   "the device does not answer"});
            }
        },
        patience);
}

void AdvertisingIdService::OnAdvertisingIdInfoReceived(const AdvertisingIdInfo& info)
{
    Log::InfoFormat("AdvertisingIdService::OnAdvertisingIdInfoReceived "
                    "AdvertisingIdInfo.ConsentStatus: {0}",
                    engine::NameOf(info.consentStatus));
    const std::vector<Callback> answered = std::exchange(waiting, {});
    if (cachedAdvertisingIdInfo.consentStatus != info.consentStatus)
    {
        cachedAdvertisingIdInfo = info;
        ConsentStatusChanged(info.consentStatus);
    }
    for (const Callback& callback : answered)
    {
        callback(info);
    }
}

} // namespace Stavix
