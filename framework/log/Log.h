#pragma once

#include "framework/log/LogText.h"
#include "framework/log/LoggerConfig.h"

#include <atomic>

namespace Stavix::FilteredLogger
{

class Logger;

/// How much a formatted message matters, and the name of the object that it is about.
struct LogSubject
{
    std::uint32_t priority = 0;
    std::string_view context;
};

/// What the framework, and those who use it, write to the log with. Text is only made when an
/// output takes the message: a costly one belongs into a format or a function. All but development
/// builds leave out `Info`, unless the configuration's `releaseBuildFilterSettings` let it through
/// (`LoggerConfiguratorConfigNode`).
///
///     Log::Info("ready");
///     Log::WarningFormat("{0} of {1} files are missing", missing, all);
///     Log::InfoFormat({.priority = 2, .context = Name()}, "{0} m to go", distance);
///     Log::Error([&] { return Describe(everything); });
class Log
{
public:
    /// Messages of low priority can be filtered out.
    /// @param context the name of the object that the message is about
    static void Info(const LogText& text, std::uint32_t priority = 0, std::string_view context = {})
    {
        WriteIfTaken(Severity::Info, text, priority, context);
    }
    static void Warning(const LogText& text, std::uint32_t priority = 0,
                        std::string_view context = {})
    {
        WriteIfTaken(Severity::Warning, text, priority, context);
    }
    static void Error(const LogText& text, std::uint32_t priority = 0,
                      std::string_view context = {})
    {
        WriteIfTaken(Severity::Error, text, priority, context);
    }

    template <class... Arguments>
    static void InfoFormat(LogFormat<std::type_identity_t<Arguments>...> format,
                           const Arguments&... arguments)
    {
        FormatIfTaken(Severity::Info, {}, format, arguments...);
    }
    template <class... Arguments>
    static void InfoFormat(const LogSubject& subject,
                           LogFormat<std::type_identity_t<Arguments>...> format,
                           const Arguments&... arguments)
    {
        FormatIfTaken(Severity::Info, subject, format, arguments...);
    }
    template <class... Arguments>
    static void WarningFormat(LogFormat<std::type_identity_t<Arguments>...> format,
                              const Arguments&... arguments)
    {
        FormatIfTaken(Severity::Warning, {}, format, arguments...);
    }
    template <class... Arguments>
    static void WarningFormat(const LogSubject& subject,
                              LogFormat<std::type_identity_t<Arguments>...> format,
                              const Arguments&... arguments)
    {
        FormatIfTaken(Severity::Warning, subject, format, arguments...);
    }
    template <class... Arguments>
    static void ErrorFormat(LogFormat<std::type_identity_t<Arguments>...> format,
                            const Arguments&... arguments)
    {
        FormatIfTaken(Severity::Error, {}, format, arguments...);
    }
    template <class... Arguments>
    static void ErrorFormat(const LogSubject& subject,
                            LogFormat<std::type_identity_t<Arguments>...> format,
                            const Arguments&... arguments)
    {
        FormatIfTaken(Severity::Error, subject, format, arguments...);
    }

    /// Whether the output of a configuration, or else the main one, would take such a message.
    static bool CanDisplayLog(Severity severity, std::uint32_t priority = 0,
                              const ILoggerOutputConfig* config = nullptr,
                              std::source_location caller = std::source_location::current());

    static void AddConfig(const LoggerOutputConfigPtr& config);
    static void RemoveConfig(const LoggerOutputConfigPtr& config);

    /// Whether messages are told apart by the code that writes them.
    static bool AutogenerateCategories();
    static void SetAutogenerateCategories(bool on);

    /// False while the logger is being made: messages then go straight to the engine's log.
    static bool IsCreated();

private:
    static void WriteIfTaken(Severity severity, const LogText& text, std::uint32_t priority,
                             std::string_view context)
    {
        if (Overlap(severity, accepted.load(std::memory_order_relaxed)))
        {
            Write(severity, text, priority, context);
        }
    }

    template <class... Arguments>
    static void FormatIfTaken(Severity severity, const LogSubject& subject,
                              const LogFormat<Arguments...>& format, const Arguments&... arguments)
    {
        if (Overlap(severity, accepted.load(std::memory_order_relaxed)))
        {
            const auto build = [&] { return engine::Format(format.text, arguments...); };
            Write(severity, LogText(build, format.place), subject.priority, subject.context);
        }
    }

    static void Write(Severity severity, const LogText& text, std::uint32_t priority,
                      std::string_view context);

    /// The process's logger, made on first use; null while it is being made.
    static Logger* Current();

    friend class Logger;

    /// What any output takes, so that all other calls end at once.
    static inline std::atomic<Severity> accepted = everySeverity;
};

} // namespace Stavix::FilteredLogger

namespace Stavix
{
using FilteredLogger::Log;
}
