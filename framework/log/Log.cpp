#include "framework/log/Log.h"

#include "engine/core/MainThreadQueue.h"
#include "engine/core/OnePerWorld.h"
#include "framework/log/Logger.h"
#include "framework/log/LoggerOutputs.h"

namespace Stavix::FilteredLogger
{
namespace
{

std::atomic<Logger*> logger = nullptr;

Logger& Need(Logger* made)
{
    if (made == nullptr)
    {
        throw std::logic_error("the logger is configured by the main thread, once it is made");
    }
    return *made;
}

} // namespace

Logger* Log::Current()
{
    static bool isBeingMade = false; // main thread only
    if (Logger* made = logger.load(std::memory_order_acquire))
    {
        return made;
    }
    if (!engine::IsMainThread() || isBeingMade)
    {
        return nullptr; // what the configuration is read with logs as well
    }
    isBeingMade = true;
    Logger* fresh = new Logger;
    fresh->LoadOutputConfigs();
    logger.store(fresh, std::memory_order_release);
    isBeingMade = false;
    engine::AtEndOfWorld([] {                             // the next one configures its own
        static auto& retired = *new std::vector<Logger*>; // other threads may still use it
        retired.push_back(logger.exchange(nullptr));
        accepted = everySeverity;
    });
    return fresh;
}

void Log::Write(Severity severity, const LogText& text, std::uint32_t priority,
                std::string_view context)
{
    if (Logger* made = Current())
    {
        made->Log(text, priority, severity, context);
    }
    else
    {
        text.Give([&](std::string_view message) {
            Output::VantorOutput().Log(message, priority, severity, context);
        });
    }
}

bool Log::CanDisplayLog(Severity severity, std::uint32_t priority,
                        const ILoggerOutputConfig* config, std::source_location caller)
{
    const Logger* made = Current();
    return made == nullptr ||
           made->CanDisplayLog(priority, severity, config, caller.function_name());
}

void Log::AddConfig(const LoggerOutputConfigPtr& config)
{
    Need(Current()).AddConfig(config);
}

void Log::RemoveConfig(const LoggerOutputConfigPtr& config)
{
    Need(Current()).RemoveConfig(config);
}

bool Log::AutogenerateCategories()
{
    return Need(Current()).AutogenerateCategories();
}

void Log::SetAutogenerateCategories(bool on)
{
    Need(Current()).SetAutogenerateCategories(on);
}

bool Log::IsCreated()
{
    return Current() != nullptr;
}

} // namespace Stavix::FilteredLogger
