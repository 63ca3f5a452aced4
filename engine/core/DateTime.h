#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{

/// A length of time in ticks of 100 ns; sums beyond its range stay at the nearest end.
struct TimeSpan
{
    static constexpr std::int64_t ticksPerSecond = 10'000'000;
    static constexpr std::int64_t ticksPerDay = 86'400 * ticksPerSecond;

    std::int64_t ticks = 0;

    static TimeSpan FromSeconds(double seconds);
    static TimeSpan FromMinutes(double minutes);
    static TimeSpan FromHours(double hours);
    static TimeSpan FromDays(double days);

    double TotalSeconds() const;
    double TotalMinutes() const;
    double TotalHours() const;

    auto operator<=>(const TimeSpan&) const = default;
};

TimeSpan operator+(TimeSpan a, TimeSpan b);
TimeSpan operator-(TimeSpan a, TimeSpan b);

/// "[-][days.]hours:minutes:seconds[.fraction]", as "1.02:03:04.5000000".
std::string ToText(TimeSpan span);
std::optional<TimeSpan> ParseTimeSpan(std::string_view text);

/// A date with its time of day, in ticks of 100 ns since the first day of year 1. Whether it is
/// local time or UTC is known to whoever holds it.
struct DateTime
{
    static constexpr std::int64_t maximumTicks = 3'155'378'975'999'999'999; ///< end of year 9999

    std::int64_t ticks = 0;

    static DateTime Now();
    static DateTime UtcNow();

    /// Lets a test say what UTC time it is; none goes back to the machine's clock.
    static void SetClock(std::function<DateTime()> utcNow);

    /// Parts beyond their range run over into the next: month 13 is January.
    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    int Millisecond() const;

    DateTime Date() const; ///< midnight of this day
    TimeSpan TimeOfDay() const;

    DateTime ToLocal() const; ///< of a UTC time
    DateTime ToUtc() const;   ///< of a local time

    /// A UTC time as one number with its mark in the top bits, as stored by reports.
    std::int64_t ToUtcBinary() const;
    static DateTime FromUtcBinary(std::int64_t binary);

    auto operator<=>(const DateTime&) const = default;
};

DateTime operator+(DateTime date, TimeSpan span);
DateTime operator-(DateTime date, TimeSpan span);
TimeSpan operator-(DateTime a, DateTime b);

/// Patterns for `ToText`. A group of letters stands for a part of the date: yyyy, MM or M, dd or d,
/// HH or H (of 24), hh or h (of 12), mm, ss, fff (milliseconds), tt (AM or PM).
inline constexpr std::string_view storedDate = "MM/dd/yyyy HH:mm:ss";
inline constexpr std::string_view shownDate = "M/d/yyyy h:mm:ss tt";
inline constexpr std::string_view sortableDate = "yyyy-MM-ddTHH:mm:ss";
inline constexpr std::string_view fileNameDate = "yyyy-MM-dd_HH-mm-ss";

std::string ToText(DateTime date, std::string_view pattern = shownDate);

/// Reads the stored, shown and sortable forms, and what people write: month before day, or year
/// first; month names; two-digit years; no time or no date (today). A time zone turns it into local
/// time.
std::optional<DateTime> ParseDate(std::string_view text);

} // namespace engine
