/*
 * Writes log lines to standard error and hands them to subscribed functions. The shorter logging
 * functions lead to WriteLog, which prints the line if the output level allows it and then calls
 * the active listeners while it holds the log's mutex. Subscriptions add and remove their
 * listeners under the same mutex, so another thread cannot remove one in the middle of a delivery.
 * LogCapture builds on a subscription and keeps its lines behind a mutex of its own.
 */
#include "engine/core/Log.h"

#include <cxxabi.h>
#include <execinfo.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <mutex>
#include <set>

namespace engine
{

struct LogListener
{
    LogSubscription::Handler handler;
    // Changed and read under the log's mutex. It tells a delivery that works on a copy of the list
    // that this listener has since unsubscribed.
    bool active = true;
};

namespace
{

struct Log
{
    // Recursive, because a handler runs with the mutex held and may itself log, subscribe or
    // unsubscribe on the same thread.
    std::recursive_mutex mutex;
    std::vector<std::shared_ptr<LogListener>> listeners;
    bool delivering = false;
    // Atomic, because WriteLog reads it before it takes the mutex.
    std::atomic<LogOutput> output = LogOutput::Everything;
    std::set<std::string, std::less<>> writtenOnce;
};

/// Never destroyed, so that static objects can still log while the program ends.
Log& TheLog()
{
    static Log& log = *new Log;
    return log;
}

void PrintLine(const LogMessage& message)
{
    // Indexed by the number of the LogKind, so the order must follow that enum; LogKind::Log,
    // number 3, prints as "info".
    static constexpr const char* names[] = {"error", "assert", "warning", "info", "exception"};
    std::string line = std::string("[") + names[static_cast<int>(message.kind)] + "] ";
    line += message.text;
    if (!message.context.empty())
    {
        line += " (" + message.context + ")";
    }
    line += '\n';
    // The line goes out in a single call, so that lines from several threads do not mix.
    std::fwrite(line.data(), 1, line.size(), stderr);
}

void Deliver(const LogMessage& message, const LogListener& listener)
{
    try
    {
        listener.handler(message);
    }
    catch (const std::exception& error)
    {
        // Printed directly and not through WriteLog, so it appears whatever the output level is
        // and reaches no listener.
        PrintLine({LogKind::Exception, error.what(), "log listener"});
    }
}

/// Turns "program(_ZN3foo3barEv+0x12) [0x1234]" into "foo::bar()".
std::string ReadableFrame(const std::string& frame)
{
    const size_t open = frame.find('(');
    const size_t plus = frame.find('+', open + 1);
    // The last test catches a frame without a function name, such as "program(+0x12)", which is
    // returned unchanged.
    if (open == frame.npos || plus == frame.npos || plus == open + 1)
    {
        return frame;
    }
    const std::string name = frame.substr(open + 1, plus - open - 1);
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> readable(
        abi::__cxa_demangle(name.c_str(), nullptr, nullptr, &status), &std::free);
    // Demangling gives null for a name that is not a mangled one; the plain name is then used.
    return readable ? readable.get() : name;
}

} // namespace

void LogInfo(std::string_view text, std::string_view context)
{
    WriteLog(LogKind::Log, text, context);
}

void LogWarning(std::string_view text, std::string_view context)
{
    WriteLog(LogKind::Warning, text, context);
}

void LogWarningOnce(std::string_view text)
{
    {
        const std::lock_guard lock(TheLog().mutex);
        // The insertion is also the test: of several threads with the same text, only one gets
        // past it. Texts are kept until the program ends, so a text with changing numbers in it
        // counts as new each time.
        if (!TheLog().writtenOnce.emplace(text).second)
        {
            return;
        }
    }
    LogWarning(text);
}

void LogError(std::string_view text, std::string_view context)
{
    WriteLog(LogKind::Error, text, context);
}

void LogException(std::string_view text, std::string_view context)
{
    WriteLog(LogKind::Exception, text, context);
}

void WriteLog(LogKind kind, std::string_view text, std::string_view context)
{
    const LogMessage message{kind, std::string(text), std::string(context)};
    Log& log = TheLog();
    // Relies on LogOutput ascending from Nothing to Everything. At Problems, a warning needs level
    // 1 and is printed, while an info line needs level 2 and is not. Listeners get both.
    const LogOutput needed = kind == LogKind::Log ? LogOutput::Everything : LogOutput::Problems;
    if (log.output >= needed)
    {
        PrintLine(message);
    }

    const std::lock_guard lock(log.mutex);
    if (log.delivering)
    {
        return; // a listener logs: it must not hear itself
    }
    log.delivering = true;
    // The copy also shares ownership, so a handler that destroys its own subscription stays alive
    // until it returns.
    const auto listeners = log.listeners; // they may come and go meanwhile
    for (const auto& listener : listeners)
    {
        if (listener->active)
        {
            Deliver(message, *listener);
        }
    }
    log.delivering = false;
}

void SetLogOutput(LogOutput output)
{
    TheLog().output = output;
}

std::string CurrentStack()
{
    constexpr int maximumDepth = 64;
    // The innermost frame is CurrentStack itself and is left out.
    constexpr int ownFrames = 1;
    void* addresses[maximumDepth];
    const int depth = backtrace(addresses, maximumDepth);
    // The names come as one allocated block, so freeing the array frees them too. If it is null,
    // the loop does not run and the stack is empty.
    const std::unique_ptr<char*, decltype(&std::free)> frames(backtrace_symbols(addresses, depth),
                                                              &std::free);
    std::string stack;
    for (int i = ownFrames; frames && i < depth; ++i)
    {
        stack += ReadableFrame(frames.get()[i]) + "\n";
    }
    return stack;
}

LogSubscription::LogSubscription(Handler handler)
    : listener(std::make_shared<LogListener>(LogListener{std::move(handler)}))
{
    Log& log = TheLog();
    const std::lock_guard lock(log.mutex);
    log.listeners.push_back(listener);
}

LogSubscription::~LogSubscription()
{
    // Default-made and moved-from subscriptions hold no listener.
    if (listener)
    {
        Log& log = TheLog();
        const std::lock_guard lock(log.mutex);
        listener->active = false;
        std::erase(log.listeners, listener);
    }
}

LogSubscription& LogSubscription::operator=(LogSubscription&& other) noexcept
{
    // After the swap the old listener belongs to the other object and keeps receiving lines until
    // that one is destroyed.
    std::swap(listener, other.listener);
    return *this;
}

struct LogCapture::Lines
{
    mutable std::mutex mutex;
    std::vector<LogMessage> messages;
};

LogCapture::LogCapture()
    : lines(std::make_shared<Lines>()),
      subscription([lines = lines](const LogMessage& message) {
          // The handler holds its own share of the lines and no pointer to the capture, so moving
          // the capture does not disturb it.
          const std::lock_guard lock(lines->mutex);
          lines->messages.push_back(message);
      })
{
}

std::vector<LogMessage> LogCapture::Messages() const
{
    const std::lock_guard lock(lines->mutex);
    return lines->messages;
}

std::vector<std::string> LogCapture::Texts(LogKind kind) const
{
    std::vector<std::string> texts;
    // Messages returns a copy, so moving the texts out of it leaves the stored lines intact.
    for (LogMessage& message : Messages())
    {
        if (message.kind == kind)
        {
            texts.push_back(std::move(message.text));
        }
    }
    return texts;
}

bool LogCapture::Has(LogKind kind, std::string_view text) const
{
    const std::vector<std::string> texts = Texts(kind);
    return std::find(texts.begin(), texts.end(), text) != texts.end();
}

void LogCapture::Clear()
{
    const std::lock_guard lock(lines->mutex);
    lines->messages.clear();
}

} // namespace engine
