/*
 * Turns moments and lengths of time into calendar parts and text and back, with everything held as
 * 64-bit counts of 100 ns ticks. Calendar work goes through std::chrono and local time through the
 * C library, both by way of the Unix epoch. Results are mostly held in range by three helpers:
 * SpanOf for doubles, Sum for additions and DateOf for dates. Date text is first split into
 * tokens, which DateReader walks once to collect a time, a zone and loose numbers; only at the end
 * does it decide which number is the year, month or day.
 */
#include "engine/core/DateTime.h"

#include "engine/core/Text.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>
#include <limits>

namespace engine
{
namespace
{

constexpr std::int64_t ticksPerMinute = 60 * TimeSpan::ticksPerSecond;
constexpr std::int64_t ticksPerHour = 60 * ticksPerMinute;
// Days from the first day of year 1 to 1 January 1970.
constexpr std::int64_t unixEpochTicks = 719'162 * TimeSpan::ticksPerDay;
// Bit 62 lies above maximumTicks (about 3.16e18 against 4.61e18), so the mark never overlaps the
// ticks of a date in range.
constexpr std::int64_t utcMark = std::int64_t(1) << 62;

using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::ticksPerSecond>>;

std::function<DateTime()>& GivenClock()
{
    // An empty function means that the machine's clock is used.
    static std::function<DateTime()> clock;
    return clock;
}

TimeSpan SpanOf(double value, std::int64_t unit)
{
    // Slightly below the int64 limit of about 9.223e18, so llrint never gets a value it cannot
    // represent. Infinities end here too, while NaN becomes 0.
    constexpr double end = 9.2e18;
    const double ticks = value * static_cast<double>(unit);
    return {std::isnan(ticks) ? 0 : std::llrint(std::clamp(ticks, -end, end))};
}

std::int64_t Sum(std::int64_t a, std::int64_t b)
{
    std::int64_t sum = 0;
    if (__builtin_add_overflow(a, b, &sum))
    {
        // Only two numbers of the same sign can overflow, so the sign of a alone tells which end
        // was passed.
        return a < 0 ? std::numeric_limits<std::int64_t>::min()
                     : std::numeric_limits<std::int64_t>::max();
    }
    return sum;
}

DateTime DateOf(std::int64_t ticks)
{
    // Keeps each result between the start of year 1 and the end of year 9999.
    return {std::clamp<std::int64_t>(ticks, 0, DateTime::maximumTicks)};
}

std::chrono::year_month_day CalendarDay(DateTime date)
{
    const std::int64_t days = (date.ticks - unixEpochTicks) / TimeSpan::ticksPerDay;
    // Division rounds towards zero, which is a day too late before 1970. Noon on 31 December 1969
    // is half a day before the epoch: the division gives 0, and taking off one gives the right
    // day, -1.
    const bool isPartDay = date.ticks < unixEpochTicks && date.ticks % TimeSpan::ticksPerDay != 0;
    return std::chrono::sys_days(std::chrono::days(days - isPartDay));
}

std::int64_t UnixSeconds(DateTime date)
{
    // Each side is divided on its own because date ticks are not negative and so round down. Half
    // a second before the epoch gives -1, where dividing the difference would give 0.
    return date.ticks / TimeSpan::ticksPerSecond - unixEpochTicks / TimeSpan::ticksPerSecond;
}

std::string Digits(std::int64_t value, size_t width)
{
    const std::string digits = std::to_string(value);
    // Pads but never cuts: 7 with width 2 gives 07, while 2024 with width 2 stays 2024.
    return std::string(width - std::min(width, digits.size()), '0') + digits;
}

/// A number, a word or a single sign of a date text.
struct Token
{
    std::string text;
    // Stays -1 for words and signs, so a test for >= 0 finds the numbers.
    int number = -1;
};

bool IsLetter(char c)
{
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

std::vector<Token> SplitDateText(std::string_view text)
{
    std::vector<Token> tokens;
    for (size_t start = 0; start < text.size();)
    {
        // A sign is neither digit nor letter, so the loop below stops at once and the sign becomes
        // a token of its own. "10:30pm" splits into 10, :, 30 and pm.
        const auto isSame = IsDigit(text[start]) ? IsDigit : IsLetter;
        size_t end = start + 1;
        while (isSame(text[start]) && end < text.size() && isSame(text[end]))
        {
            ++end;
        }
        Token token{ToLower(text.substr(start, end - start))};
        token.number = ParseInt(token.text).value_or(-1);
        if (token.text != " ")
        {
            tokens.push_back(token);
        }
        start = end;
    }
    return tokens;
}

/// Gathers the parts of a date as people write it.
class DateReader
{
public:
    // Serves for one Read only, since reading uses up the tokens and fills the fields.
    explicit DateReader(std::string_view text) : tokens(SplitDateText(text)) {}

    std::optional<DateTime> Read()
    {
        while (at < tokens.size())
        {
            // A number opens a time only when a colon, am or pm follows; any other number belongs
            // to the date.
            const bool isTime =
                tokens[at].number >= 0 && (Is(1, ":") || Is(1, "am") || Is(1, "pm"));
            if (!(isTime ? ReadTime() : ReadDatePart()))
            {
                return std::nullopt;
            }
        }
        const bool hasDate = !numbers.empty() || month != 0;
        if ((!hasDate && !hasTime) || (hasDate && !ArrangeDate()))
        {
            return std::nullopt;
        }
        const DateTime day =
            hasDate ? DateTime::Of(year, month, dayOfMonth) : DateTime::Now().Date();
        // DateTime::Of carries surplus days into the next month, so 30 February 2023 comes back as
        // 2 March and no longer matches what was read.
        if (hasDate && (day.Month() != month || day.Day() != dayOfMonth))
        {
            return std::nullopt; // 30 February
        }
        const DateTime date = day + time;
        // The zone is what local time was ahead of UTC: 12:00+02:00 becomes 10:00 UTC, then this
        // machine's local time.
        return hasZone ? (date - zone).ToLocal() : date;
    }

private:
    bool Is(size_t ahead, std::string_view text) const
    {
        return at + ahead < tokens.size() && tokens[at + ahead].text == text;
    }

    int NumberAt(size_t ahead) const
    {
        return at + ahead < tokens.size() ? tokens[at + ahead].number : -1;
    }

    bool ReadTime()
    {
        int hour = tokens[at++].number;
        int parts[] = {0, 0}; // minutes, seconds
        for (int& part : parts)
        {
            if (Is(0, ":"))
            {
                // A colon without a number after it leaves -1 here, which the range check below
                // refuses. The position may then pass the end, which Is and NumberAt allow for.
                part = NumberAt(1);
                at += 2;
            }
        }
        std::int64_t fraction = 0;
        if (Is(0, ".") && NumberAt(1) >= 0)
        {
            fraction = TimeSpan::FromSeconds(*ParseDouble("0." + tokens[at + 1].text)).ticks;
            at += 2;
        }
        if (Is(0, "am") || Is(0, "pm"))
        {
            if (hour < 1 || hour > 12)
            {
                return false;
            }
            // Twelve counts as zero, so 12 am gives 0, 12 pm gives 12 and 1 pm gives 13.
            hour = hour % 12 + (Is(0, "pm") ? 12 : 0);
            ++at;
        }
        // A second time in the same text is refused as well.
        if (hasTime || hour >= 24 || parts[0] < 0 || parts[0] >= 60 || parts[1] < 0 ||
            parts[1] >= 60)
        {
            return false;
        }
        hasTime = true;
        time.ticks = hour * ticksPerHour + parts[0] * ticksPerMinute +
                     parts[1] * TimeSpan::ticksPerSecond + fraction;
        return ReadZone();
    }

    bool ReadZone()
    {
        if (Is(0, "z") || Is(0, "gmt") || Is(0, "utc"))
        {
            hasZone = true;
            ++at;
        }
        else if ((Is(0, "+") || Is(0, "-")) && Is(2, ":") && NumberAt(1) >= 0 && NumberAt(3) >= 0)
        {
            hasZone = true;
            // Limiting the hours to 24 keeps the product within 64 bits, however large the number
            // read.
            zone.ticks = std::min(NumberAt(1), 24) * ticksPerHour + NumberAt(3) * ticksPerMinute;
            zone.ticks *= Is(0, "-") ? -1 : 1;
            at += 4;
        }
        // No zone is no error. The tokens stay for the date, so "10:30-5-2024" still reads its
        // dash as a separator.
        return true;
    }

    bool ReadDatePart()
    {
        static constexpr std::string_view months[] = {
            "january", "february", "march",     "april",   "may",      "june",
            "july",    "august",   "september", "october", "november", "december"};
        static constexpr std::string_view weekdays[] = {
            "monday", "tuesday", "wednesday", "thursday", "friday", "saturday", "sunday"};

        const Token& token = tokens[at++];
        if (token.number >= 0)
        {
            numbers.push_back(token);
            return numbers.size() <= 3;
        }
        if (token.text.size() == 1)
        {
            // The t is the letter between date and time in the sortable form; tokens are already
            // in lower case.
            return std::string_view("/-.,_t").find(token.text) != std::string_view::npos;
        }
        const auto isName = [&](std::string_view name) {
            // Names count in full or as their first three letters: "sep" passes, "sept" does not.
            return token.text == name || (token.text.size() == 3 && name.starts_with(token.text));
        };
        const auto named = std::find_if(std::begin(months), std::end(months), isName);
        // A second month name falls through to the weekdays, matches none and ends the reading.
        if (named != std::end(months) && month == 0)
        {
            month = static_cast<int>(named - months) + 1;
            return true;
        }
        // Weekdays are accepted and dropped; they are not compared with the date.
        return std::any_of(std::begin(weekdays), std::end(weekdays), isName);
    }

    /// Finds out which number is the year, the month and the day.
    bool ArrangeDate()
    {
        const bool hasMonth = month != 0;
        // A named month leaves two numbers to find, day and year; otherwise there are three. One
        // fewer means that the year was left out.
        const size_t longest = hasMonth ? 2 : 3;
        if (numbers.size() > longest || numbers.size() + 1 < longest)
        {
            return false;
        }
        year = DateTime::Now().Year();
        if (numbers.size() == longest)
        {
            // More than two digits in the first number mark it as the year, as in 2024-05-01.
            // Otherwise the year stands last, as in 5/1/2024 or 5/1/24.
            const bool isYearFirst = numbers[0].text.size() > 2;
            const auto place = isYearFirst ? numbers.begin() : numbers.end() - 1;
            constexpr int lastShortYear = 49; // 49 is 2049, 50 is 1950
            year = place->number;
            if (place->text.size() <= 2)
            {
                year += year <= lastShortYear ? 2000 : 1900;
            }
            numbers.erase(place);
        }
        if (!hasMonth)
        {
            month = numbers.front().number;
        }
        // With the year taken out, the day is last: 5/1 is 1 May, and after a month name it is the
        // only number left.
        dayOfMonth = numbers.back().number;
        return year >= 1 && year <= 9999 && month >= 1 && month <= 12 && dayOfMonth >= 1 &&
               dayOfMonth <= 31;
    }

    std::vector<Token> tokens;
    size_t at = 0;

    std::vector<Token> numbers; ///< those of the date, in order
    int year = 0;
    int month = 0;
    int dayOfMonth = 0;
    bool hasTime = false;
    TimeSpan time;
    bool hasZone = false;
    TimeSpan zone;
};

} // namespace

TimeSpan TimeSpan::FromSeconds(double seconds)
{
    return SpanOf(seconds, ticksPerSecond);
}

TimeSpan TimeSpan::FromMinutes(double minutes)
{
    return SpanOf(minutes, ticksPerMinute);
}

TimeSpan TimeSpan::FromHours(double hours)
{
    return SpanOf(hours, ticksPerHour);
}

TimeSpan TimeSpan::FromDays(double days)
{
    return SpanOf(days, ticksPerDay);
}

double TimeSpan::TotalSeconds() const
{
    return static_cast<double>(ticks) / ticksPerSecond;
}

double TimeSpan::TotalMinutes() const
{
    return static_cast<double>(ticks) / ticksPerMinute;
}

double TimeSpan::TotalHours() const
{
    return static_cast<double>(ticks) / ticksPerHour;
}

TimeSpan operator+(TimeSpan a, TimeSpan b)
{
    return {Sum(a.ticks, b.ticks)};
}

TimeSpan operator-(TimeSpan a, TimeSpan b)
{
    // The smallest int64 has no positive counterpart, so b is raised by one tick in that case
    // before it is negated.
    return {Sum(a.ticks, -std::max(b.ticks, -std::numeric_limits<std::int64_t>::max()))};
}

std::string ToText(TimeSpan span)
{
    // Dividing before taking the absolute value keeps even the smallest int64 in range, since
    // neither quotient nor remainder can reach it.
    const std::int64_t days = std::abs(span.ticks / TimeSpan::ticksPerDay);
    const std::int64_t rest = std::abs(span.ticks % TimeSpan::ticksPerDay);
    const std::int64_t fraction = rest % TimeSpan::ticksPerSecond;
    std::string text = span.ticks < 0 ? "-" : "";
    text += days > 0 ? std::to_string(days) + "." : "";
    text += Digits(rest / ticksPerHour, 2) + ":" + Digits(rest / ticksPerMinute % 60, 2) + ":" +
            Digits(rest / TimeSpan::ticksPerSecond % 60, 2);
    return fraction > 0 ? text + "." + Digits(fraction, 7) : text;
}

std::optional<TimeSpan> ParseTimeSpan(std::string_view text)
{
    std::string rest = Trim(text);
    const bool negative = rest.starts_with('-');
    std::vector<std::string> parts = Split(rest.substr(negative), ":");
    if (parts.size() > 3)
    {
        return std::nullopt;
    }

    // Days stand alone, or before the hours with a point between.
    std::string days = "0";
    const size_t point = parts[0].find('.');
    if (parts.size() == 1)
    {
        // A lone part is the day count: "5" is five days, and the hours take over the "0".
        std::swap(days, parts[0]);
    }
    else if (point != std::string::npos)
    {
        days = parts[0].substr(0, point);
        parts[0].erase(0, point + 1);
    }
    // Missing parts at the end count as zero, so "1.02:03" is one day, two hours and three
    // minutes.
    parts.resize(3, "0");

    const std::optional<int> dayCount = ParseInt(days);
    const std::optional<int> hours = ParseInt(parts[0]);
    const std::optional<int> minutes = ParseInt(parts[1]);
    const std::optional<double> seconds = ParseDouble(parts[2]);
    const auto isWithin = [](const auto& value, int end) {
        // The sign bit also catches a negative zero in the seconds; a minus is accepted only in
        // front of the whole text.
        return value && !std::signbit(static_cast<double>(*value)) && *value < end;
    };
    // An int64 holds slightly more than this many days. Staying below it leaves room for a full
    // day of hours, minutes and seconds.
    constexpr int mostDays = 10'675'199;
    if (!isWithin(dayCount, mostDays) || !isWithin(hours, 24) || !isWithin(minutes, 60) ||
        !isWithin(seconds, 60))
    {
        return std::nullopt;
    }
    const std::int64_t ticks = *dayCount * TimeSpan::ticksPerDay + *hours * ticksPerHour +
                               *minutes * ticksPerMinute + TimeSpan::FromSeconds(*seconds).ticks;
    return TimeSpan{negative ? -ticks : ticks};
}

DateTime DateTime::Now()
{
    return UtcNow().ToLocal();
}

DateTime DateTime::UtcNow()
{
    if (GivenClock())
    {
        return GivenClock()();
    }
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return {unixEpochTicks + std::chrono::duration_cast<Ticks>(sinceEpoch).count()};
}

void DateTime::SetClock(std::function<DateTime()> utcNow)
{
    GivenClock() = std::move(utcNow);
}

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second)
{
    using namespace std::chrono;
    // Adding months carries into the years, so month 13 of 2023 is January 2024 and month 0 is
    // December 2022.
    const year_month firstMonth = std::chrono::year(year) / January + months(month - 1);
    // The day is added as a plain count, so 31 April becomes 1 May and day 0 the last day of the
    // month before.
    const std::int64_t days = sys_days(firstMonth / 1).time_since_epoch().count() + day - 1;
    return DateOf(unixEpochTicks + days * TimeSpan::ticksPerDay + hour * ticksPerHour +
                  minute * ticksPerMinute + second * TimeSpan::ticksPerSecond);
}

int DateTime::Year() const
{
    return static_cast<int>(CalendarDay(*this).year());
}

int DateTime::Month() const
{
    return static_cast<int>(static_cast<unsigned>(CalendarDay(*this).month()));
}

int DateTime::Day() const
{
    return static_cast<int>(static_cast<unsigned>(CalendarDay(*this).day()));
}

int DateTime::Hour() const
{
    // Tick 0 is a midnight, so whole hours modulo 24 give the hour without a calendar.
    return static_cast<int>(ticks / ticksPerHour % 24);
}

int DateTime::Minute() const
{
    return static_cast<int>(ticks / ticksPerMinute % 60);
}

int DateTime::Second() const
{
    return static_cast<int>(ticks / TimeSpan::ticksPerSecond % 60);
}

int DateTime::Millisecond() const
{
    return static_cast<int>(ticks / (TimeSpan::ticksPerSecond / 1000) % 1000);
}

DateTime DateTime::Date() const
{
    return {ticks - TimeOfDay().ticks};
}

TimeSpan DateTime::TimeOfDay() const
{
    return {ticks % TimeSpan::ticksPerDay};
}

DateTime DateTime::ToLocal() const
{
    const time_t seconds = UnixSeconds(*this);
    tm local{};
    localtime_r(&seconds, &local);
    // Only the offset is taken from the C library, summer time included, so the fraction of a
    // second survives.
    return DateOf(ticks + local.tm_gmtoff * TimeSpan::ticksPerSecond);
}

DateTime DateTime::ToUtc() const
{
    tm local{};
    local.tm_year = Year() - 1900;
    local.tm_mon = Month() - 1;
    local.tm_mday = Day();
    local.tm_hour = Hour();
    local.tm_min = Minute();
    local.tm_sec = Second();
    // Lets mktime find out whether summer time applied on that date.
    local.tm_isdst = -1;
    // Local time read as if it were UTC, less the true Unix time, is the zone's offset. At two
    // hours ahead, 12:00 local is 10:00 UTC, giving 7200 seconds to take off.
    const std::int64_t offset = UnixSeconds(*this) - mktime(&local);
    return DateOf(ticks - offset * TimeSpan::ticksPerSecond);
}

std::int64_t DateTime::ToUtcBinary() const
{
    return ticks | utcMark;
}

DateTime DateTime::FromUtcBinary(std::int64_t binary)
{
    // The mask drops the mark and the sign bit; DateOf then limits whatever number remains.
    return DateOf(binary & (utcMark - 1));
}

DateTime operator+(DateTime date, TimeSpan span)
{
    return DateOf(Sum(date.ticks, span.ticks));
}

DateTime operator-(DateTime date, TimeSpan span)
{
    // Negating through the TimeSpan subtraction handles the smallest int64 too.
    return date + (TimeSpan() - span);
}

TimeSpan operator-(DateTime a, DateTime b)
{
    return {a.ticks - b.ticks};
}

std::string ToText(DateTime date, std::string_view pattern)
{
    std::string text;
    for (size_t start = 0; start < pattern.size();)
    {
        const char letter = pattern[start];
        // A run of one repeated character forms a group; at the end of the pattern the search
        // finds nothing and the size is used.
        const size_t end = std::min(pattern.find_first_not_of(letter, start), pattern.size());
        const size_t width = end - start;
        switch (letter)
        {
        case 'y':
            text += Digits(date.Year(), width);
            break;
        case 'M':
            text += Digits(date.Month(), width);
            break;
        case 'd':
            text += Digits(date.Day(), width);
            break;
        case 'H':
            text += Digits(date.Hour(), width);
            break;
        case 'h':
            // Maps hours 0 and 12 to 12, and 13 to 1: (13 + 11) % 12 + 1.
            text += Digits((date.Hour() + 11) % 12 + 1, width);
            break;
        case 'm':
            text += Digits(date.Minute(), width);
            break;
        case 's':
            text += Digits(date.Second(), width);
            break;
        case 'f':
            text += Digits(date.Millisecond(), width);
            break;
        case 't':
            text += date.Hour() < 12 ? "AM" : "PM";
            break;
        default:
            // Other characters are copied, such as the capital T of sortableDate. There is no
            // escape, so the letters handled above cannot stand for themselves.
            text += pattern.substr(start, width);
            break;
        }
        start = end;
    }
    return text;
}

std::optional<DateTime> ParseDate(std::string_view text)
{
    return DateReader(text).Read();
}

} // namespace engine
