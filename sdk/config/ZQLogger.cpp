/*
 * Turns configuration words into log levels and hands finished lines to the engine's log. The
 * templates in the header test the debug switch and the level before they put a line together, so
 * WriteInfo and WriteWarning write whatever reaches them. StackTrace calls WriteInfo directly and
 * therefore tests the switch itself, but not the level.
 */
#include "sdk/config/ZQLogger.h"

#include "engine/core/Log.h"

void Describe(engine::TypeBuilder<ShowLogs>& type)
{
    type.Value("NONE", ShowLogs::NONE)
        .Value("WARNINGS", ShowLogs::WARNINGS)
        .Value("IMPORTANT", ShowLogs::IMPORTANT)
        .Value("STANDARD", ShowLogs::STANDARD)
        .Value("ALL", ShowLogs::ALL);
}

ShowLogs PMLogLevelToShowLogs(std::string_view pmLogLevel)
{
    if (pmLogLevel == "LOW")
    {
        return ShowLogs::ALL;
    }
    if (pmLogLevel == "HIGH" || pmLogLevel == "HIGHER" || pmLogLevel == "HIGHEST")
    {
        return ShowLogs::IMPORTANT;
    }
    // The comparisons are case-sensitive, so "high" ends here as well, like an empty or unknown
    // word.
    return ShowLogs::STANDARD;
}

void ZQLogger::StackTrace(std::string_view message)
{
    if (isDebug)
    {
        WriteInfo("-----------START STACK TRACE :: " + std::string(message) + "--------------");
        WriteInfo("stack trace to string = " + engine::CurrentStack());
        WriteInfo("-----------END STACK TRACE-------------------------------");
    }
}

void ZQLogger::EnableDebug()
{
    // The flag changes before the event is raised, so a listener that asks Debug() sees the new
    // state.
    isDebug = true;
    DebugWasSet(true);
}

void ZQLogger::DisableDebug()
{
    isDebug = false;
    DebugWasSet(false);
}

void ZQLogger::WriteInfo(const std::string& message)
{
    engine::LogInfo("INFO : " + message);
}

void ZQLogger::WriteWarning(const std::string& message)
{
    engine::LogWarning("WARN : " + message);
}
