#pragma once

#include <array>
#include <compare>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{

/// A version number of two to four parts. A missing part comes before 0, so 1.2 < 1.2.0.
struct Version
{
    static constexpr int missing = -1;

    std::array<int, 4> parts{0, 0, missing, missing};

    /// None unless the text is two to four whole numbers, none below 0, with points between.
    static std::optional<Version> Parse(std::string_view text);

    auto operator<=>(const Version&) const = default;
};

std::string ToText(const Version& version);

} // namespace engine
