#pragma once

#include "engine/core/Ref.h"
#include "framework/privacy/ConsentTypes.h"

#include <functional>

namespace Stavix::Analytics
{

/// Keeps something in step with whether the player lets their play be analysed. Nothing is said
/// before they have decided.
class AnalyticsConsent final : public engine::Referable
{
public:
    /// Tells at once, where it is known, and whenever they change their mind.
    void Follow(std::function<void(bool hasConsent)> newReceiver);

private:
    void OnConsentStatusChanged(Privacy::ConsentType type, Privacy::ConsentStatus status);

    std::function<void(bool hasConsent)> receiver;
};

} // namespace Stavix::Analytics
