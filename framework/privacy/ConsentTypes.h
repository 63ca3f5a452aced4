#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace engine
{
template <class T>
class TypeBuilder;
}

namespace Stavix::Privacy
{

/// What a player can agree to. Values combine.
enum class ConsentType : std::int32_t
{
    None = 0,
    PrivacyPolicy = 1,
    Analytics = 2,
    Profiling = 4,
    AdvertisingIdentifier = 8,
    Over16YearsOld = 16,
    All = 31
};
void Describe(engine::TypeBuilder<ConsentType>& type);

constexpr ConsentType operator|(ConsentType a, ConsentType b)
{
    return static_cast<ConsentType>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr ConsentType operator&(ConsentType a, ConsentType b)
{
    return static_cast<ConsentType>(static_cast<int>(a) & static_cast<int>(b));
}
constexpr ConsentType Without(ConsentType types, ConsentType unwanted)
{
    return static_cast<ConsentType>(static_cast<int>(types) & ~static_cast<int>(unwanted));
}
constexpr bool Contains(ConsentType types, ConsentType wanted)
{
    return (types & wanted) == wanted;
}

/// Each type by itself, in ascending order.
std::span<const ConsentType> SingleConsentTypes();
bool IsSingle(ConsentType type);

/// The names of all types in it: "Analytics, Profiling".
std::string ToText(ConsentType types);

enum class ConsentStatus : std::int32_t
{
    Unknown = 0, ///< not asked yet
    Granted = 1,
    Denied = 2
};
void Describe(engine::TypeBuilder<ConsentStatus>& type);

std::string ToText(ConsentStatus status);

/// What a player has said to one type.
struct ConsentState
{
    ConsentType consentType = ConsentType::None;
    ConsentStatus consentStatus = ConsentStatus::Unknown;

    bool operator==(const ConsentState&) const = default;
};

/// What has come of asking.
struct ConsentViewResult
{
    static ConsentViewResult Failure(std::string error) { return {std::move(error), {}}; }

    std::string error; ///< empty when all went well
    std::vector<ConsentState> consentsStates;
};

} // namespace Stavix::Privacy
