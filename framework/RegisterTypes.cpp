#include "framework/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "framework/log/LoggerOutputs.h"

void RegisterFrameworkTypes(engine::TypeRegistry& registry)
{
    constexpr const char* moduleName = "Stavix";

    registry.Add<Stavix::FilteredLogger::Output::VantorOutput>(moduleName);
    registry.Add<Stavix::FilteredLogger::Output::ConsoleOutput>(moduleName);
}
