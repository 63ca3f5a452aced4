#include "framework/log/LoggerOutputs.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"

#include <cstdio>

namespace Stavix::FilteredLogger::Output
{

void VantorOutput::Describe(engine::TypeBuilder<VantorOutput>& type)
{
    type.Implements<ILoggerOutput>();
}

void VantorOutput::Log(std::string_view message, std::uint32_t /*priority*/, Severity severity,
                       std::string_view context)
{
    switch (severity)
    {
    case Severity::Info:
        return engine::LogInfo(message, context);
    case Severity::Warning:
        return engine::LogWarning(message, context);
    case Severity::Error:
        return engine::LogError(message, context);
    default: // combinations name no kind of line
        return;
    }
}

void ConsoleOutput::Describe(engine::TypeBuilder<ConsoleOutput>& type)
{
    type.Implements<ILoggerOutput>();
}

void ConsoleOutput::Log(std::string_view message, std::uint32_t /*priority*/, Severity severity,
                        std::string_view /*context*/)
{
    if (severity == Severity::Info || severity == Severity::Warning || severity == Severity::Error)
    {
        const std::string line = std::string(message) + "\n";
        std::fwrite(line.data(), 1, line.size(), stdout);
    }
}

} // namespace Stavix::FilteredLogger::Output
