#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace Stavix
{

/// Stopwatches by name, for what happens now and then.
class Performance
{
public:
    /// Starts a stopwatch, or starts it anew.
    static void StartExecution(std::string_view key);

    /// Stops it, and logs what it says.
    static void EndExecution(std::string_view key);

    /// How long it took, or has taken so far, s; none when it was never started.
    static std::optional<double> TryGetExecutionTimeSeconds(std::string_view key);

    /// The same in ticks of 100 ns.
    static std::optional<std::int64_t> TryGetExecutionTimeTicks(std::string_view key);
};

} // namespace Stavix
