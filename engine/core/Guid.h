#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{

/// An identifier that is unique wherever it was made. The bytes stand in the order of its text.
struct Guid
{
    std::array<std::uint8_t, 16> bytes{};

    static Guid New();

    /// Reads the 36-character text, in any letter case.
    static std::optional<Guid> Parse(std::string_view text);

    auto operator<=>(const Guid&) const = default;
};

/// 32 lower-case hexadecimal digits in groups of 8, 4, 4, 4 and 12.
std::string ToText(const Guid& guid);

} // namespace engine
