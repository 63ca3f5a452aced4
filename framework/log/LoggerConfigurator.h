#pragma once

#include "framework/config/ConfigNode.h"
#include "framework/core/CoreService.h"
#include "framework/log/LoggerConfig.h"

#include <memory>
#include <string>
#include <vector>

/// The log as the framework's configuration wants it.
namespace Stavix::FilteredLoggerConfigurator
{

using FilteredLogger::CategoryConfig;
using FilteredLogger::Severity;

/// What one kind of build writes, and where to.
struct BuildFilterSettings
{
    static void Describe(engine::TypeBuilder<BuildFilterSettings>& type);

    std::string outputType = "Stavix.FilteredLogger.Output.VantorOutput"; ///< a class of output
    Severity typeFilter = FilteredLogger::everySeverity;
    bool autogenerateCategories = true;
};

/// Categories that belong together, for whoever edits them.
struct CategoryGroup
{
    static void Describe(engine::TypeBuilder<CategoryGroup>& type);

    bool disableNameChanges = false;
    bool disableCategoriesChanges = false;
    std::string name = "New Group";
    std::vector<CategoryConfig> categories;
};

class LoggerConfiguratorConfigNode : public Config::JsonConfigNode,
                                     public FilteredLogger::ILoggerOutputConfig
{
public:
    static void Describe(engine::TypeBuilder<LoggerConfiguratorConfigNode>& type);

    std::vector<CategoryConfig> Categories() const override;
    Severity TypeFilter() const override;
    const engine::Type* OutputProviderType() const override;
    bool DisableBuiltInOutput() const override { return true; }

    /// Those of the kind of build that runs.
    const BuildFilterSettings& CurrentBuildFilterSettings() const;

    BuildFilterSettings releaseBuildFilterSettings{.typeFilter =
                                                       Severity::Warning | Severity::Error};
    BuildFilterSettings devBuildFilterSettings;
    BuildFilterSettings editorFilterSettings;

    CategoryGroup predefinedCategories{true, true, "Predefined Categories", {}};
    std::vector<CategoryConfig> customCategories;
    std::vector<CategoryGroup> groupedCategories;
};

/// Hands the configuration to the log, again whenever a patch has changed it.
class LoggerConfiguratorOutputLoader final : public engine::Referable,
                                             public FilteredLogger::ILoggerOutputConfigLoader
{
public:
    static void Describe(engine::TypeBuilder<LoggerConfiguratorOutputLoader>& type);

    /// What the log follows; null before it is loaded.
    static std::shared_ptr<LoggerConfiguratorConfigNode> LoggerOutputConfig() { return node; }

    bool AutogenerateCategories() const override;
    FilteredLogger::LoggerOutputConfigPtr Load() override;

private:
    void OnConfigNodeUpdatedExternally();

    static inline std::shared_ptr<LoggerConfiguratorConfigNode> node;
};

} // namespace Stavix::FilteredLoggerConfigurator

namespace Stavix
{

/// The configuration of the log, as a service that others start after.
class ILoggerConfiguratorService
{
public:
    static void Describe(engine::TypeBuilder<ILoggerConfiguratorService>& type);
    virtual ~ILoggerConfiguratorService() = default;

    /// What the log follows; null when there is no configuration.
    virtual std::shared_ptr<FilteredLogger::ILoggerOutputConfig> LoggerOutputConfig() const = 0;
};

} // namespace Stavix

namespace Stavix::FilteredLoggerConfigurator
{

class LoggerConfiguratorService final : public CoreService, public ILoggerConfiguratorService
{
public:
    static void Describe(engine::TypeBuilder<LoggerConfiguratorService>& type);

    std::shared_ptr<FilteredLogger::ILoggerOutputConfig> LoggerOutputConfig() const override
    {
        return LoggerConfiguratorOutputLoader::LoggerOutputConfig();
    }

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

} // namespace Stavix::FilteredLoggerConfigurator
