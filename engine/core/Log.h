#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// Kind of a log line. The numbers are part of stored and sent reports.
enum class LogKind
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
};

struct LogMessage
{
    LogKind kind = LogKind::Log;
    std::string text;
    std::string context; ///< where it comes from: an object's name or a call stack; may be empty
};

/// Write one line to the log. They may be called from any thread.
void LogInfo(std::string_view text, std::string_view context = {});
void LogWarning(std::string_view text, std::string_view context = {});
void LogError(std::string_view text, std::string_view context = {});
void LogException(std::string_view text, std::string_view context = {});
void WriteLog(LogKind kind, std::string_view text, std::string_view context = {});

/// For a mistake that would come back every frame: writes each text only the first time.
void LogWarningOnce(std::string_view text);

/// What of the log also goes to standard error.
enum class LogOutput
{
    Nothing,
    Problems, ///< warnings and worse
    Everything
};

/// Everything, unless it is set.
void SetLogOutput(LogOutput output);

/// The functions that led here, one a line, innermost first.
std::string CurrentStack();

struct LogListener;

/// Hands every log line to a function for as long as it lives. The function runs on the thread
/// that logs, one line at a time; lines that it logs itself only reach standard error.
class LogSubscription
{
public:
    using Handler = std::function<void(const LogMessage&)>;

    LogSubscription() = default;
    explicit LogSubscription(Handler handler);
    ~LogSubscription();
    LogSubscription(LogSubscription&& other) noexcept = default;
    LogSubscription& operator=(LogSubscription&& other) noexcept;

private:
    std::shared_ptr<LogListener> listener;
};

/// Collects the lines logged while it lives, for tests.
class LogCapture
{
public:
    LogCapture();

    std::vector<LogMessage> Messages() const;

    /// The texts of all lines of this kind, in order.
    std::vector<std::string> Texts(LogKind kind) const;

    /// Whether a line of this kind has exactly this text.
    bool Has(LogKind kind, std::string_view text) const;

    void Clear();

private:
    struct Lines;

    std::shared_ptr<Lines> lines;
    LogSubscription subscription;
};

} // namespace engine
