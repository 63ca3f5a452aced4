#include "sdk/config/StringUtils.h"

#include "engine/core/Text.h"
#include "sdk/config/ZQLogger.h"

#include <algorithm>

using namespace engine;

namespace
{

constexpr std::string_view whiteSpaces = " \n\t";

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
    text.remove_prefix(std::min(text.find_first_not_of(atStart), text.size()));
    return std::string(text.substr(0, text.find_last_not_of(atEnd) + 1));
}

std::string StringUtils::ChangeLinkPrefixes(std::string_view message)
{
    return Replace(Replace(Replace(message, "http", "htpt"), "ftp", "fpt"), "www", "wuwu");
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
