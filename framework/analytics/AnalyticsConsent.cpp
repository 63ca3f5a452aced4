/*
 * Turns the player's decision on analytics into a yes or no for one receiver. The present status
 * and later changes go through the same handler, so both are filtered alike.
 */
#include "framework/analytics/AnalyticsConsent.h"

#include "framework/core/Core.h"
#include "framework/privacy/ConsentService.h"

namespace Stavix::Analytics
{

using Privacy::ConsentStatus;
using Privacy::ConsentType;

void AnalyticsConsent::Follow(std::function<void(bool hasConsent)> newReceiver)
{
    // Stored before the handler is added, which calls it without a test for empty.
    receiver = std::move(newReceiver);
    const auto consent = Core::GetService<Privacy::IConsentService>();
    consent->ConsentStatusChanged.Add(this, &AnalyticsConsent::OnConsentStatusChanged);
    OnConsentStatusChanged(ConsentType::Analytics,
                           consent->GetConsentStatus(ConsentType::Analytics));
}

void AnalyticsConsent::OnConsentStatusChanged(ConsentType type, ConsentStatus status)
{
    if (type == ConsentType::Analytics && status != ConsentStatus::Unknown)
    {
        // Decided but not granted counts as no.
        receiver(status == ConsentStatus::Granted);
    }
}

} // namespace Stavix::Analytics
