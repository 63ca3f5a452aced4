#pragma once

#include "engine/core/Ref.h"
#include "framework/privacy/ConsentTypes.h"

#include <functional>

namespace Stavix::Privacy
{

/// Where answers are kept, for each type by itself.
class IConsentStatusData : public engine::Referable
{
public:
    static void Describe(engine::TypeBuilder<IConsentStatusData>& type);

    /// Calls back when it can be read.
    virtual void WaitForInitialization(std::function<void()> callback) = 0;

    virtual ConsentStatus GetConsentStatus(ConsentType type) const = 0;
    virtual void SetConsentStatus(ConsentType type, ConsentStatus status) = 0;
    virtual void SaveConsentStatuses() = 0;
};

} // namespace Stavix::Privacy

namespace Stavix::Privacy::Data
{

/// Keeps the answers among the program's preferences.
class PlayerPrefsConsentStatusData final : public IConsentStatusData
{
public:
    static void Describe(engine::TypeBuilder<PlayerPrefsConsentStatusData>& type);

    void WaitForInitialization(std::function<void()> callback) override { callback(); }
    ConsentStatus GetConsentStatus(ConsentType type) const override;
    void SetConsentStatus(ConsentType type, ConsentStatus status) override;
    void SaveConsentStatuses() override;
};

} // namespace Stavix::Privacy::Data
