/*
 * Logs the engine's real time and the span since the previous call, which a static variable
 * carries over.
 */
#include "sdk/config/TimeMesurement.h"

#include "engine/core/Time.h"
#include "sdk/config/ZQLogger.h"

void TimeMesurement::Log(std::string_view momentInfo)
{
    constexpr int secondsPerMinute = 60;
    constexpr int minutesPerHour = 60;
    // Initialised by the first call, whose period is therefore close to 0.
    static double lastTime = engine::Time::Real();

    const double now = engine::Time::Real();
    const int minutes = static_cast<int>(now) / secondsPerMinute;
    // 3725.5 s appear as 1:2:5.5, without leading zeros.
    ZQLogger::Info("TIME :: ", minutes / minutesPerHour, ":", minutes % minutesPerHour, ":",
                   static_cast<float>(now - minutes * secondsPerMinute), " | ", momentInfo);
    ZQLogger::Info("PERIOD TIME :: ", static_cast<float>(now - lastTime), " | ", momentInfo);
    lastTime = now;
}
