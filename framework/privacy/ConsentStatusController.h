#pragma once

#include "engine/core/Event.h"
#include "framework/privacy/ConsentStatusData.h"

#include <memory>
#include <string>

namespace Stavix::Privacy
{

/// The answers to all types: one comes from the device's own settings, the others from the store.
class ConsentStatusController final : public engine::Referable
{
public:
    /// @param storeTypeName the class that keeps the answers; without one none are kept
    explicit ConsentStatusController(const std::string& storeTypeName);

    /// Calls back when all answers can be read.
    void WaitForInitialization(std::function<void()> callback);

    ConsentStatus GetConsentStatus(ConsentType type) const;
    void SetConsentStatus(ConsentType type, ConsentStatus status);
    void SaveConsentStatuses();

    /// The player has changed the device's settings.
    engine::Event<ConsentType, ConsentStatus> ConsentStatusChanged;

private:
    void OnAdvertisingConsentChanged(ConsentStatus status);

    std::shared_ptr<IConsentStatusData> consentStatusData; ///< null when there is none
};

} // namespace Stavix::Privacy
