/*
 * Helpers without state of their own: lookups in text tables, parsing, trimming and cutting of
 * texts, and checks of web addresses. The lookups turn a missing key into none or an empty text,
 * so callers needn't test for it. TryGetEnum leaves its work to NumberOf, and Secure asks
 * IsThisDevice before it changes an address.
 */
#include "sdk/config/StringUtils.h"

#include "engine/core/Text.h"
#include "sdk/config/ZQLogger.h"

#include <algorithm>
#include <array>

using namespace engine;

namespace
{

constexpr std::string_view whiteSpaces = " \n\t";

/// Parts of the names of parameters that nobody is to read over a tester's shoulder.
constexpr std::array<std::string_view, 9> secretNames{
    "PRIVKEY", "DEVKEY", "APPKEY", "APIKEY", "GAMEKEY", "SECRET", "PASSWORD", "TOKEN", "SALT"};

} // namespace

std::optional<bool> StringUtils::TryParseBool(const TextDictionary& table, const std::string& key)
{
    const std::string* text = table.Find(key);
    return text != nullptr ? ParseBool(*text) : std::nullopt;
}

std::optional<float> StringUtils::TryParseFloat(const TextDictionary& table, const std::string& key)
{
    const std::string* text = table.Find(key);
    return text != nullptr ? ParseFloat(*text) : std::nullopt;
}

// Each piece is tried as a name first and as a number second, and the results are joined bit by
// bit. With values A = 1 and B = 4, "a, B" gives 5, which still has to pass IsDefined. One unknown
// piece makes the whole text fail.
std::optional<std::int64_t> StringUtils::NumberOf(const Type& enumeration, std::string_view text)
{
    std::int64_t sum = 0;
    for (const std::string& piece : Split(text, ","))
    {
        const std::string name = Trim(piece);
        std::optional<std::int64_t> number = enumeration.ValueNumber(name, true);
        if (!number)
        {
            number = ParseInt<std::int64_t>(name);
        }
        if (!number)
        {
            ZQLogger::Warning("PMStringUtils : TryGetEnum ERROR: ", enumeration.FullName(),
                              " has no value \"", name, "\"");
            return std::nullopt;
        }
        sum |= *number;
    }
    return enumeration.IsDefined(sum) ? std::optional(sum) : std::nullopt;
}

std::string StringUtils::GetString(const TextDictionary& table, const std::string& key)
{
    const std::string* text = table.Find(key);
    return text != nullptr ? *text : std::string();
}

bool StringUtils::HasWhitespaces(std::string_view text)
{
    return text.find_first_of(whiteSpaces) != std::string_view::npos;
}

std::string StringUtils::RemoveWhitespaces(std::string_view text)
{
    std::string result(text);
    std::erase_if(result, [](char c) { return whiteSpaces.find(c) != std::string_view::npos; });
    return result;
}

std::string StringUtils::TrimString(std::string_view text, std::string_view atStart,
                                    std::string_view atEnd)
{
    // When all characters are to go, the search returns npos; std::min turns that into the full
    // length, as removing more than the text holds is undefined.
    text.remove_prefix(std::min(text.find_first_not_of(atStart), text.size()));
    // If nothing remains, npos + 1 wraps around to 0 and the result is empty. "--a;;" with "-" and
    // ";" becomes "a".
    return std::string(text.substr(0, text.find_last_not_of(atEnd) + 1));
}

std::string StringUtils::ChangeLinkPrefixes(std::string_view message)
{
    // Works on lower case only: "https" turns into "htpts" and "www" into "wuwu".
    return Replace(Replace(Replace(message, "http", "htpt"), "ftp", "fpt"), "www", "wuwu");
}

std::vector<std::string> StringUtils::CutIntoPieces(std::string_view text)
{
    constexpr std::size_t longest = 8192;
    std::vector<std::string> pieces;
    while (text.size() > longest)
    {
        std::size_t end = longest;
        // Continuation bytes in UTF-8 have the form 10xxxxxx. If byte 8192 is the second of a
        // letter, the cut moves back to 8191, where the letter begins. Stopping at 1 guarantees
        // that each round removes something, even from text that isn't UTF-8.
        while (end > 1 && (static_cast<unsigned char>(text[end]) & 0xC0) == 0x80)
        {
            --end; // inside a letter of several bytes
        }
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end);
    }
    // Also reached by an empty text, so there is always at least one piece.
    pieces.emplace_back(text);
    return pieces;
}

bool StringUtils::IsWebAddress(std::string_view address)
{
    return address.starts_with("http://") || address.starts_with("https://");
}

bool StringUtils::IsThisDevice(std::string_view address)
{
    constexpr std::string_view start = "http://127.0.0.1";
    constexpr std::string_view endOfHost = ":/";
    if (!address.starts_with(start) || address.find('@') != std::string_view::npos)
    {
        return false; // with "@" the host only comes after it
    }
    // The character after the prefix must end the host: ":8080" or "/a" may follow, but "0" or
    // ".example" would make it another host. The comparison comes first because an address that
    // ends there has no next character.
    return address == start || endOfHost.find(address[start.size()]) != std::string_view::npos;
}

std::string StringUtils::Secure(const std::string& address)
{
    constexpr std::string_view open = "http://";
    return address.starts_with(open) && !IsThisDevice(address)
               ? "https://" + address.substr(open.size())
               : address;
}

std::string StringUtils::Shown(std::string_view key, std::string_view value)
{
    // In capitals, so that "myApiKeyId" is caught by "APIKEY" wherever it stands in the name.
    const std::string name = ToUpper(key);
    const bool isSecret = std::ranges::any_of(secretNames, [&](std::string_view secret) {
        return name.find(secret) != std::string::npos;
    });
    // An empty value stays empty, which shows that the parameter isn't set.
    return isSecret && !value.empty() ? "***" : std::string(value);
}

std::string StringUtils::ToDetailedString(const std::vector<int>& items)
{
    std::vector<std::string> texts;
    for (const int item : items)
    {
        texts.push_back(std::to_string(item));
    }
    return ToDetailedString(texts);
}

std::string StringUtils::ToDetailedString(const std::vector<std::string>& items)
{
    return "[" + Join(items, ",") + "]";
}
