/*
 * Keeps each answer as an integer preference of its own, under a key built from the type's name.
 * Setting writes single values, and SaveConsentStatuses flushes them together.
 */
#include "framework/privacy/ConsentStatusData.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Preferences.h"

namespace Stavix::Privacy
{

void IConsentStatusData::Describe(engine::TypeBuilder<IConsentStatusData>&) {}

} // namespace Stavix::Privacy

namespace Stavix::Privacy::Data
{
namespace
{

// Analytics gives "consent_status_Analytics"; a renamed type would no longer find its stored
// answer.
std::string KeyOf(ConsentType type)
{
    return "consent_status_" + engine::NameOf(type);
}

} // namespace

void PlayerPrefsConsentStatusData::Describe(engine::TypeBuilder<PlayerPrefsConsentStatusData>& type)
{
    type.Base<IConsentStatusData>();
}

ConsentStatus PlayerPrefsConsentStatusData::GetConsentStatus(ConsentType type) const
{
    return static_cast<ConsentStatus>(engine::Preferences().GetInt(KeyOf(type)));
}

void PlayerPrefsConsentStatusData::SetConsentStatus(ConsentType type, ConsentStatus status)
{
    // The enum's number is what is stored, so renumbering ConsentStatus would change the meaning
    // of answers already kept.
    engine::Preferences().SetInt(KeyOf(type), static_cast<int>(status));
}

void PlayerPrefsConsentStatusData::SaveConsentStatuses()
{
    engine::Preferences().Flush();
}

} // namespace Stavix::Privacy::Data
