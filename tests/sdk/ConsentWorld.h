#pragma once

#include "device/Phone.h"
#include "engine/files/Resources.h"
#include "framework/RegisterTypes.h"
#include "framework/application/AdvertisingIdService.h"
#include "framework/core/Core.h"
#include "framework/privacy/ConsentService.h"

#include <memory>

/// Starts the framework, beside the SDK, with a player who can be asked for consent.
inline void StartFrameworkWithConsent()
{
    engine::Resources::Provide("Core/config", std::make_unique<engine::TextAsset>(
                                                  R"({"consent": {"consentStatusDataTypeName":
                "Stavix.Privacy.Data.PlayerPrefsConsentStatusData"}})"));
    RegisterFrameworkTypes(engine::TypeRegistry::Instance());
    Core::Initialize();
}

/// The player changes their mind.
inline void SayConsent(Stavix::Privacy::ConsentType type, bool isGranted)
{
    using Stavix::Privacy::ConsentStatus;

    const auto service = Core::GetService<Stavix::Privacy::IConsentService>();
    const ConsentStatus status = isGranted ? ConsentStatus::Granted : ConsentStatus::Denied;
    service->SetConsentStatus(type, status);
    service->ConsentStatusChanged(type, status);
}

/// The player decides in the phone's own settings whether advertisers may know them.
inline void LetAdvertisersKnow(bool isAllowed)
{
    device::Phone::Current().limitsAdTracking = !isAllowed;
    Core::GetService<Stavix::IAdvertisingIdService>()->GetAdvertisingIdInfoAsync(
        [](const Stavix::AdvertisingIdInfo&) {});
}
