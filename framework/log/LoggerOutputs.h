#pragma once

#include "framework/log/LoggerConfig.h"

namespace Stavix::FilteredLogger::Output
{

/// Writes to the engine's log.
class VantorOutput final : public ILoggerOutput
{
public:
    static void Describe(engine::TypeBuilder<VantorOutput>& type);

    void Log(std::string_view message, std::uint32_t priority, Severity severity,
             std::string_view context) override;
};

/// Writes lines to standard output.
class ConsoleOutput final : public ILoggerOutput
{
public:
    static void Describe(engine::TypeBuilder<ConsoleOutput>& type);

    void Log(std::string_view message, std::uint32_t priority, Severity severity,
             std::string_view context) override;
};

} // namespace Stavix::FilteredLogger::Output
