/*
 * Measures named stretches of time with a steady clock and writes them to the log. StartExecution
 * opens an entry, EndExecution freezes it, and the queries read it at any point after the start.
 * Entries stay in a shared map that has no lock, so calls must not overlap between threads.
 */
#include "framework/host/Performance.h"

#include "framework/log/Log.h"

#include <chrono>
#include <map>

namespace Stavix
{
namespace
{

using Clock = std::chrono::steady_clock;
using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;

struct Stopwatch
{
    // A running stopwatch gives the time so far, a stopped one the fixed span.
    Clock::duration Elapsed() const { return (isRunning ? Clock::now() : end) - start; }

    Clock::time_point start;
    Clock::time_point end;
    bool isRunning = true;
};

std::map<std::string, Stopwatch, std::less<>>& Stopwatches()
{
    // Never deleted, so it can still be used while other static objects are being destroyed.
    static auto& all = *new std::map<std::string, Stopwatch, std::less<>>;
    return all;
}

} // namespace

void Performance::StartExecution(std::string_view key)
{
    // Starting a key again discards its earlier measurement.
    Stopwatches()[std::string(key)] = {Clock::now(), {}, true};
}

void Performance::EndExecution(std::string_view key)
{
    const auto found = Stopwatches().find(key);
    if (found == Stopwatches().end())
    {
        Log::InfoFormat("Performance: The key \"{0}\" not being currently measured. ignoring", key);
        return;
    }
    Stopwatch& stopwatch = found->second;
    // A repeated end keeps the first end time and logs the same span again.
    if (stopwatch.isRunning)
    {
        stopwatch.end = Clock::now();
        stopwatch.isRunning = false;
    }
    using std::chrono::duration_cast;
    // Both numbers are cut off, not rounded: 1.5 ms is logged as 1 ms and 15000 ticks.
    Log::InfoFormat("Performance: Execution of \"{0}\" took {1} ms ({2} ticks)", key,
                    duration_cast<std::chrono::milliseconds>(stopwatch.Elapsed()).count(),
                    duration_cast<Ticks>(stopwatch.Elapsed()).count());
}

std::optional<std::int64_t> Performance::TryGetExecutionTimeTicks(std::string_view key)
{
    const auto found = Stopwatches().find(key);
    if (found == Stopwatches().end())
    {
        Log::InfoFormat("Performance: The key \"{0}\" has not been measured", key);
        return std::nullopt;
    }
    return std::chrono::duration_cast<Ticks>(found->second.Elapsed()).count();
}

std::optional<double> Performance::TryGetExecutionTimeSeconds(std::string_view key)
{
    const std::optional<std::int64_t> ticks = TryGetExecutionTimeTicks(key);
    // A tick is a ten-millionth of a second, so 25000000 ticks give 2.5.
    return ticks ? std::optional(std::chrono::duration<double>(Ticks(*ticks)).count())
                 : std::nullopt;
}

} // namespace Stavix
