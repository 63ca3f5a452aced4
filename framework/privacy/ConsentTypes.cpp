/*
 * Gives the consent enums their names for reflection and splits combined ConsentType values into
 * single flags. SingleConsentTypes is the one list that both IsSingle and ToText rely on, so a new
 * flag has to be added there as well as to the enum, its All value and Describe.
 */
#include "framework/privacy/ConsentTypes.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"

#include <algorithm>

namespace Stavix::Privacy
{

void Describe(engine::TypeBuilder<ConsentType>& type)
{
    type.Value("None", ConsentType::None)
        .Value("PrivacyPolicy", ConsentType::PrivacyPolicy)
        .Value("Analytics", ConsentType::Analytics)
        .Value("Profiling", ConsentType::Profiling)
        .Value("AdvertisingIdentifier", ConsentType::AdvertisingIdentifier)
        .Value("Over16YearsOld", ConsentType::Over16YearsOld)
        .Value("All", ConsentType::All);
}

void Describe(engine::TypeBuilder<ConsentStatus>& type)
{
    type.Value("Unknown", ConsentStatus::Unknown)
        .Value("Granted", ConsentStatus::Granted)
        .Value("Denied", ConsentStatus::Denied);
}

std::span<const ConsentType> SingleConsentTypes()
{
    static constexpr ConsentType types[] = {
        ConsentType::PrivacyPolicy, ConsentType::Analytics, ConsentType::Profiling,
        ConsentType::AdvertisingIdentifier, ConsentType::Over16YearsOld};
    return types;
}

// None, All and mixtures are not in the list: 2 is single, 2 | 4 = 6 is not.
bool IsSingle(ConsentType type)
{
    return std::ranges::find(SingleConsentTypes(), type) != SingleConsentTypes().end();
}

// For 6 the loop finds 2 and 4 and gives "Analytics, Profiling". None matches no flag, so its own
// name is used instead of an empty text.
std::string ToText(ConsentType types)
{
    std::vector<std::string> names;
    for (const ConsentType type : SingleConsentTypes())
    {
        if (Contains(types, type))
        {
            names.push_back(engine::NameOf(type));
        }
    }
    return names.empty() ? engine::NameOf(types) : engine::Join(names, ", ");
}

std::string ToText(ConsentStatus status)
{
    return engine::NameOf(status);
}

} // namespace Stavix::Privacy
