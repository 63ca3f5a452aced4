#pragma once

#include "engine/core/TypeBuilder.h"
#include "sdk/core/SdkTypes.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Typed reads from text tables, and small things done to texts.
class StringUtils
{
public:
    /// None when the key is missing, or its text is nothing of that kind.
    static std::optional<bool> TryParseBool(const TextDictionary& table, const std::string& key);
    static std::optional<float> TryParseFloat(const TextDictionary& table, const std::string& key);
    template <class Enumeration>
    static std::optional<Enumeration> TryParseEnum(const TextDictionary& table,
                                                   const std::string& key)
    {
        const std::string* text = table.Find(key);
        return text != nullptr ? TryGetEnum<Enumeration>(*text) : std::nullopt;
    }

    /// From a value's name in any letter case, several with commas between, or its number. None,
    /// with a warning, when it has no such value.
    template <class Enumeration>
    static std::optional<Enumeration> TryGetEnum(std::string_view text)
    {
        const std::optional<std::int64_t> number = NumberOf(engine::TypeOf<Enumeration>(), text);
        return number ? std::optional(static_cast<Enumeration>(*number)) : std::nullopt;
    }

    /// Empty when the key is missing.
    static std::string GetString(const TextDictionary& table, const std::string& key);

    /// Blanks, tabs and line feeds.
    static bool HasWhitespaces(std::string_view text);
    static std::string RemoveWhitespaces(std::string_view text);

    /// Takes some characters off the start and others off the end.
    static std::string TrimString(std::string_view text, std::string_view atStart,
                                  std::string_view atEnd);

    /// Spoils the beginnings of web addresses, so that no viewer makes links of them.
    static std::string ChangeLinkPrefixes(std::string_view message);

    /// Pieces of at most 8192 bytes, as many as text fields can take; letters stay whole.
    static std::vector<std::string> CutIntoPieces(std::string_view text);

    /// Whether an address leads to a web server, and not to files of the device.
    static bool IsWebAddress(std::string_view address);

    /// Whether a web address leads to a server on this device.
    static bool IsThisDevice(std::string_view address);

    /// The same web address over a secure connection, which servers on this device do without.
    static std::string Secure(const std::string& address);

    /// The value of a parameter as people may see it: those that are secrets become stars.
    static std::string Shown(std::string_view key, std::string_view value);

    /// "[1,2,3]".
    static std::string ToDetailedString(const std::vector<int>& items);
    static std::string ToDetailedString(const std::vector<std::string>& items);

private:
    static std::optional<std::int64_t> NumberOf(const engine::Type& enumeration,
                                                std::string_view text);
};
