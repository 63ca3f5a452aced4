/*
 * Answers come from two sources: AdvertisingIdentifier is read from the advertising id service,
 * the other types from a store object created by class name. A missing source reads as Unknown.
 * Changes reported by the advertising id service are passed on through ConsentStatusChanged, while
 * SetConsentStatus writes to the store and raises no event here. Callers wait for
 * WaitForInitialization before reading, and follow a round of SetConsentStatus with
 * SaveConsentStatuses.
 */
#include "framework/privacy/ConsentStatusController.h"

#include "engine/core/TypeBuilder.h"
#include "framework/application/AdvertisingIdService.h"
#include "framework/core/Core.h"
#include "framework/log/Log.h"
#include "framework/utility/ReflectionUtility.h"

namespace Stavix::Privacy
{

ConsentStatusController::ConsentStatusController(const std::string& storeTypeName)
    : consentStatusData(ReflectionUtility::CreateInstance<IConsentStatusData>(
          ReflectionUtility::GetTypeIncludingFormerNames(storeTypeName)))
{
    // A null store is a state the object goes on with, so the other methods test for it before
    // each use.
    if (consentStatusData == nullptr)
    {
        Log::ErrorFormat("{0} could not create instance of '{1}'. Consent statuses won't be saved. "
                         "Check '{2}'",
                         "ConsentStatusController", storeTypeName, "ConsentConfigNode");
    }
    if (const auto advertisingId = Core::GetService<IAdvertisingIdService>())
    {
        advertisingId->ConsentStatusChanged.Add(
            this, &ConsentStatusController::OnAdvertisingConsentChanged);
    }
}

void ConsentStatusController::OnAdvertisingConsentChanged(ConsentStatus status)
{
    ConsentStatusChanged(ConsentType::AdvertisingIdentifier, status);
}

// The two waits run in sequence, advertising id first and then the store; a source that is absent
// is skipped, so the callback still runs.
void ConsentStatusController::WaitForInitialization(std::function<void()> callback)
{
    // Captures the store pointer and not this, which keeps the store alive until the wait ends,
    // even if the controller is gone by then.
    const auto waitForStore = [store = consentStatusData, callback = std::move(callback)] {
        if (store != nullptr)
        {
            store->WaitForInitialization(callback);
        }
        else
        {
            callback();
        }
    };
    if (const auto advertisingId = Core::GetService<IAdvertisingIdService>())
    {
        advertisingId->GetAdvertisingIdInfoAsync(
            [waitForStore](const AdvertisingIdInfo&) { waitForStore(); });
    }
    else
    {
        waitForStore();
    }
}

ConsentStatus ConsentStatusController::GetConsentStatus(ConsentType type) const
{
    if (type == ConsentType::AdvertisingIdentifier)
    {
        const auto advertisingId = Core::GetService<IAdvertisingIdService>();
        // Reads the cached value, as this call cannot wait; WaitForInitialization requests the
        // info beforehand.
        return advertisingId != nullptr ? advertisingId->GetCachedConsentStatus()
                                        : ConsentStatus::Unknown;
    }
    return consentStatusData != nullptr ? consentStatusData->GetConsentStatus(type)
                                        : ConsentStatus::Unknown;
}

void ConsentStatusController::SetConsentStatus(ConsentType type, ConsentStatus status)
{
    if (consentStatusData != nullptr)
    {
        consentStatusData->SetConsentStatus(type, status);
    }
}

void ConsentStatusController::SaveConsentStatuses()
{
    if (consentStatusData != nullptr)
    {
        consentStatusData->SaveConsentStatuses();
    }
}

} // namespace Stavix::Privacy
