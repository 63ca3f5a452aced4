#include "framework/log/LoggerConfig.h"

#include "engine/core/TypeBuilder.h"

namespace Stavix::FilteredLogger
{

void Describe(engine::TypeBuilder<Severity>& type)
{
    type.Value("None", Severity::None)
        .Value("Info", Severity::Info)
        .Value("Warning", Severity::Warning)
        .Value("Error", Severity::Error)
        .Value("All", Severity::All);
}

void CategoryConfig::Describe(engine::TypeBuilder<CategoryConfig>& type)
{
    type.Field("category", &CategoryConfig::category)
        .Field("logTypeFilter", &CategoryConfig::logTypeFilter)
        .Field("minimumPriority", &CategoryConfig::minimumPriority)
        .Field("readOnlyCategory", &CategoryConfig::readOnlyCategory);
}

Severity CategoryConfig::EvaluateSeverityFilter(bool logInfo, bool logWarning, bool logError)
{
    return (logInfo ? Severity::Info : Severity::None) |
           (logWarning ? Severity::Warning : Severity::None) |
           (logError ? Severity::Error : Severity::None);
}

Severity CategoryConfig::EvaluateSeverityFilter(const std::array<bool, 3>& switches)
{
    return EvaluateSeverityFilter(switches[0], switches[1], switches[2]);
}

} // namespace Stavix::FilteredLogger
