#include "framework/log/LogEvents.h"

#include "engine/core/TypeBuilder.h"
#include "framework/log/Log.h"

namespace Stavix::FilteredLogger
{

void LogEvents::Describe(engine::TypeBuilder<LogEvents>& type)
{
    type.Field("message", &LogEvents::message)
        .Method("Info", &LogEvents::Info)
        .Method("Warning", &LogEvents::Warning)
        .Method("Error", &LogEvents::Error);
}

void LogEvents::Info()
{
    Log::Info(message);
}

void LogEvents::Warning()
{
    Log::Warning(message);
}

void LogEvents::Error()
{
    Log::Error(message);
}

} // namespace Stavix::FilteredLogger
