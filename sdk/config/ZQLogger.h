#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"

#include <string>
#include <string_view>

/// How much the SDK writes to the log.
enum class ShowLogs
{
    NONE = 0,
    WARNINGS = 1,
    IMPORTANT = 2, ///< and lines of high priority
    STANDARD = 3,
    ALL = 4,
};

void Describe(engine::TypeBuilder<ShowLogs>& type);

/// The level for a word of the parameter "PM_LOG_LEVEL": the lowest priority that is still written.
ShowLogs PMLogLevelToShowLogs(std::string_view pmLogLevel);

/// How much a line matters; the number is the lowest level at which it is written.
enum class LogPriority
{
    High = 2,
    Standard = 3,
    Low = 4,
};

/// Put first in a line: the type name of who writes it.
template <class Caller>
struct From
{
    explicit From(const Caller& newCaller) : caller(newCaller) {}
    const Caller& caller;
};

template <class Caller>
std::string ToText(const From<Caller>& from)
{
    if constexpr (std::derived_from<Caller, engine::Component>)
    {
        return from.caller.GetType().FullName() + " : ";
    }
    else
    {
        return engine::TypeOf<Caller>().FullName() + " : ";
    }
}

/// The SDK's log lines. They go to the engine's log while the debug switch is on and the level
/// allows it. A line is given in pieces, which are put together only when it is written.
class ZQLogger
{
public:
    template <class... Pieces>
    static void Info(LogPriority priority, const Pieces&... pieces)
    {
        if (isDebug && static_cast<int>(logsToShow) >= static_cast<int>(priority))
        {
            WriteInfo(PutTogether(pieces...));
        }
    }

    template <class... Pieces>
    static void Info(const Pieces&... pieces)
    {
        Info(LogPriority::Standard, pieces...);
    }

    template <class... Pieces>
    static void Warning(const Pieces&... pieces)
    {
        if (isDebug && logsToShow >= ShowLogs::WARNINGS)
        {
            WriteWarning(PutTogether(pieces...));
        }
    }

    /// Writes where the program is.
    static void StackTrace(std::string_view message);

    static bool Debug() { return isDebug; }
    static void EnableDebug();
    static void DisableDebug();

    static ShowLogs LogsToShow() { return logsToShow; }
    static void SetLogsToShow(ShowLogs level) { logsToShow = level; }

    /// The debug switch was set, on or off.
    static inline engine::Event<bool> DebugWasSet;

private:
    template <class... Pieces>
    static std::string PutTogether(const Pieces&... pieces)
    {
        using engine::ToText;
        std::string line;
        ((line += ToText(pieces)), ...);
        return line;
    }

    static void WriteInfo(const std::string& message);
    static void WriteWarning(const std::string& message);

    static inline bool isDebug = true;
    static inline ShowLogs logsToShow = ShowLogs::STANDARD;
};
