#include "sdk/mediation/Ad.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/scene/Preferences.h"
#include "sdk/config/ZQLogger.h"

#include <array>
#include <optional>

using namespace engine;

namespace
{

/// Each of these ends a tag or the value of an option; six of them begin one.
constexpr std::string_view separators = "!@#$%^&*|?+=";

/// The texts behind each occurrence of a marker, in order.
std::vector<std::string> ValuesOf(std::string_view options, char marker)
{
    std::vector<std::string> values;
    for (std::size_t position = options.find(marker); position != std::string_view::npos;
         position = options.find(marker, position + 1))
    {
        const std::size_t end = options.find_first_of(separators, position + 1);
        values.emplace_back(options.substr(position + 1, end - position - 1));
    }
    return values;
}

/// The text behind the first one; none without the marker.
std::optional<std::string> ValueOf(std::string_view options, char marker)
{
    const std::vector<std::string> values = ValuesOf(options, marker);
    return values.empty() ? std::nullopt : std::optional(values.front());
}

float ParsePercentage(const std::string& text)
{
    const float percent = ParseFloat(text).value_or(0.0f);
    return percent >= 0 && percent <= 100 ? percent / 100 : 0;
}

int NextId()
{
    static int last = -1;
    return ++last;
}

} // namespace

Ad::Ad(std::string_view token, std::shared_ptr<AdSequence> newSequence)
    : id(NextId()),
      sequence(ToUpper(token) == "EMPTY" ? nullptr : std::move(newSequence)),
      adName(token.substr(0, token.find_first_of(separators)))
{
    const std::string_view options = token.substr(adName.size());
    adParams = options;
    adLocation = ValueOf(options, '@').value_or("");
    adAlternative = ValuesOf(options, '&');
    alwaysMoreGames = ValueOf(options, '$').has_value();
    percentage = ParsePercentage(ValueOf(options, '%').value_or(""));
    if (const std::optional<std::string> limit = ValueOf(options, '*'))
    {
        forever = !ParseInt(*limit).has_value();
        dayLimit = ParseInt(*limit).value_or(-1);
    }
    if (const std::optional<std::string> order = ValueOf(options, '#'))
    {
        priority = ParseInt(*order).value_or(forcedFirst);
    }
    if (usedTags.insert(adName).second)
    {
        ZQLogger::Info("USED TAG == ", adName);
    }
}

std::string Ad::Variant() const
{
    return sequence != nullptr ? sequence->variant : "unrecognized";
}

void Ad::SetPriority(int newPriority)
{
    if (priority == forcedFirst && newPriority == noPriority)
    {
        priority = newPriority;
    }
    else
    {
        ZQLogger::Info("PM Ad class: impossible to change priority from ", priority, " to ",
                       newPriority);
    }
}

void Ad::Clear()
{
    adName.clear();
    adLocation.clear();
    adParams.clear();
    adAlternative.clear();
}

void Ad::AdShowed()
{
    if (priority == forcedFirst)
    {
        priority = wasForced;
    }
    if (dayLimit >= 0)
    {
        counter = IsSameDay() ? counter + 1 : 1;
    }
    if (sequence != nullptr)
    {
        ++sequence->impressionCounter;
    }
}

bool Ad::LimitReached()
{
    if (dayLimit < 0)
    {
        return false;
    }
    if (!IsSameDay())
    {
        counter = 0;
        return false;
    }
    return counter >= dayLimit;
}

bool Ad::IsSameDay() const
{
    const DateTime today = DateTime::Now();
    const std::string key = "PM_SEQ_" + std::to_string(id);
    const std::array<std::pair<std::string, int>, 3> date{
        {{key + "_Y", today.Year()}, {key + "_M", today.Month()}, {key + "_D", today.Day()}}};

    bool isSame = true;
    for (const auto& [part, number] : date)
    {
        isSame = isSame && Preferences().GetInt(part, -1) == number;
        Preferences().SetInt(part, number);
    }
    return isSame;
}
