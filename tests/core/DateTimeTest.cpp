/*
 * Checks dates and time spans that are counted in ticks of 100 ns: their arithmetic, their limits
 * and their written forms. Most tests go through tables of texts and expected values. Reading
 * dates also depends on the time zone and on the current time, so that test fixes both before it
 * parses anything.
 */
#include "engine/core/DateTime.h"

#include <gtest/gtest.h>
#include <time.h>

#include <cstdlib>

using namespace engine;

namespace
{

const DateTime morning = DateTime::Of(2021, 3, 7, 9, 5, 1);

} // namespace

TEST(DateTime, CountsTicksSinceYearOne)
{
    EXPECT_EQ(DateTime::Of(1, 1, 1).ticks, 0);
    EXPECT_EQ(DateTime::Of(1970, 1, 1).ticks, 621'355'968'000'000'000);
    EXPECT_EQ(DateTime::Of(9999, 12, 31, 23, 59, 59).Year(), 9999);
    const DateTime leapDay = DateTime::Of(1904, 2, 29, 23, 59, 58);
    EXPECT_EQ(ToText(leapDay, sortableDate), "1904-02-29T23:59:58");
    // Month 13 runs over into the next year here, whereas ParseDate refuses it below.
    EXPECT_EQ(DateTime::Of(2021, 13, 1), DateTime::Of(2022, 1, 1));
    EXPECT_EQ(DateTime::FromUtcBinary(morning.ToUtcBinary()), morning);
    // The largest date has fewer than 2^62 ticks, so the sum only sets one bit above them and can
    // be undone.
    EXPECT_EQ(morning.ToUtcBinary(), morning.ticks + (1ll << 62));
}

TEST(DateTime, SumsStayWithinTheCalendar)
{
    // Sums beyond either end stop there: 10 million days are some 27,000 years, which leads back
    // to tick 0.
    EXPECT_EQ(morning + TimeSpan::FromDays(1e300), DateTime{DateTime::maximumTicks});
    EXPECT_EQ(morning - TimeSpan::FromDays(1e7), DateTime{});
    EXPECT_EQ((morning + TimeSpan::FromMinutes(90) - morning).TotalHours(), 1.5);
}

TEST(DateTime, EveryWrittenFormReadsBack)
{
    const std::pair<std::string_view, const char*> forms[] = {
        {storedDate, "03/07/2021 09:05:01"},
        {shownDate, "3/7/2021 9:05:01 AM"},
        {sortableDate, "2021-03-07T09:05:01"},
        {fileNameDate, "2021-03-07_09-05-01"},
    };
    for (const auto& [pattern, expected] : forms)
    {
        EXPECT_EQ(ToText(morning, pattern), expected);
        if (pattern != fileNameDate)
        {
            EXPECT_EQ(ParseDate(expected), morning) << expected;
        }
    }
}

TEST(DateTime, ReadsWhatPeopleWrite)
{
    setenv("TZ", "EST5", 1);
    // The C library takes over the changed zone only with this call. EST5 is 5 hours behind UTC,
    // so 14:05:01 on the clock is 09:05:01 local time.
    tzset();
    DateTime::SetClock([] { return DateTime::Of(2021, 3, 7, 14, 5, 1); });
    EXPECT_EQ(DateTime::Now(), morning);
    EXPECT_EQ(morning.ToUtc(), DateTime::UtcNow());

    // Missing parts come from the clock: "3/7" takes its year and "9:05 pm" its day. Texts with a
    // zone are turned into local time: 16:05:01 at +02:00 is 14:05:01 UTC and so 09:05:01 here.
    const std::pair<const char*, DateTime> cases[] = {
        {"3/7/21", morning.Date()},
        {"2021.03.07", morning.Date()},
        {"Sunday, 7 March 2021", morning.Date()},
        {"Mar 7, 2021 9:05:01", morning},
        {"3/7", morning.Date()},
        {"9:05 pm", DateTime::Of(2021, 3, 7, 21, 5)},
        {"12 AM", morning.Date()},
        {"2021-03-07T14:05:01Z", morning},
        {"2021-03-07T16:05:01+02:00", morning},
        {"Sun, 07 Mar 2021 14:05:01 GMT", morning},
    };
    for (const auto& [text, expected] : cases)
    {
        EXPECT_EQ(ParseDate(text), expected) << text;
    }
    for (const char* text :
         {"", " ", "soon", "7", "2/30/2021", "13/1/2021", "3/7/2021 25:00",
          "3/7/2021 9:", "1/2/3/4", "99999999999999", "3/7/2021 1:2:3:4", "300000000:1"})
    {
        EXPECT_EQ(ParseDate(text), std::nullopt) << text;
    }
}

TEST(TimeSpan, IsWrittenAndReadInOneForm)
{
    const std::pair<TimeSpan, const char*> cases[] = {
        {{}, "00:00:00"},
        {TimeSpan::FromSeconds(-90.5), "-00:01:30.5000000"},
        {TimeSpan::FromHours(51), "2.03:00:00"},
    };
    for (const auto& [span, text] : cases)
    {
        EXPECT_EQ(ToText(span), text);
        EXPECT_EQ(ParseTimeSpan(text), span);
    }
    EXPECT_EQ(ParseTimeSpan("3"), TimeSpan::FromDays(3));
    EXPECT_EQ(ParseTimeSpan("1:30"), TimeSpan::FromHours(1.5));
    // Hours end at 23 and minutes at 59, so "24:00" is refused and not read as a day.
    for (const char* text : {"", "1:60", "24:00", "1:2:3:4", "x", "--1", "-"})
    {
        EXPECT_EQ(ParseTimeSpan(text), std::nullopt) << text;
    }
}
