/*
 * Looks up the player's answers in the consent service for the rest of the SDK.
 */
#include "sdk/core/PlayerConsent.h"

#include "engine/core/Log.h"
#include "framework/core/Core.h"
#include "framework/privacy/ConsentService.h"

using namespace Stavix::Privacy;

bool IsConsentGranted(ConsentType type)
{
    const auto service = Core::GetService<IConsentService>();
    return service != nullptr && service->GetConsentStatus(type) == ConsentStatus::Granted;
}

void WarnWithoutAdvertConsent()
{
    // Either consent is enough to stay silent; the warning needs both to be absent, which includes
    // having no consent service.
    if (!IsConsentGranted(ConsentType::PrivacyPolicy) &&
        !IsConsentGranted(ConsentType::AdvertisingIdentifier))
    {
        engine::LogWarning("Advertising identifier and Privacy Policy  consent not granted!");
    }
}
