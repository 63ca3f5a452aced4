#pragma once

#include "framework/log/LogText.h"
#include "framework/log/LoggerConfig.h"

#include <atomic>

namespace Stavix::FilteredLogger
{

/// The outputs that are configured before anyone says otherwise: all to the engine's log.
class DefaultOutputConfig final : public ILoggerOutputConfig
{
public:
    std::vector<CategoryConfig> Categories() const override { return {}; }
    Severity TypeFilter() const override { return everySeverity; }
    const engine::Type* OutputProviderType() const override;
    bool DisableBuiltInOutput() const override { return false; }
};

/// Hands each message to the outputs that take it. Messages may come from any thread;
/// configurations change on the main thread.
class Logger final : public engine::Referable
{
public:
    Logger();

    /// Takes the configurations of all registered loaders, now and whenever they change.
    void LoadOutputConfigs();

    void AddConfig(const LoggerOutputConfigPtr& config);
    void RemoveConfig(const LoggerOutputConfigPtr& config);

    void Log(const LogText& text, std::uint32_t priority, Severity severity,
             std::string_view context = {});

    /// Whether the output of a configuration would take a message from this function; an unknown
    /// one takes all. Null asks the configuration that replaced the built-in output, or else that.
    bool CanDisplayLog(std::uint32_t priority, Severity severity, const ILoggerOutputConfig* config,
                       const char* caller) const;

    /// All severities that any output takes.
    Severity AcceptedSeverities() const;

    /// Whether messages are told apart by the code that writes them.
    bool AutogenerateCategories() const { return autogenerateCategories; }
    void SetAutogenerateCategories(bool on) { autogenerateCategories = on; }

private:
    /// A configuration as it was when it was added.
    struct OutputConfiguration
    {
        LoggerOutputConfigPtr config;
        std::shared_ptr<ILoggerOutput> output; ///< shared by all that name the same class
        const engine::Type* outputType = nullptr;
        Severity typeFilter = Severity::None;
        bool disablesBuiltInOutput = false;
        std::vector<CategoryConfig> sortedCategories; ///< the longest names first
    };
    using OutputConfigurations = std::vector<OutputConfiguration>;
    using Snapshot = std::shared_ptr<const OutputConfigurations>;

    void OnConfigChanged(const LoggerOutputConfigPtr& newConfig,
                         const LoggerOutputConfigPtr& oldConfig);
    void RefreshAutogenerateCategories();

    OutputConfiguration ProcessConfig(const LoggerOutputConfigPtr& config);
    std::vector<CategoryConfig> SortCategories(const ILoggerOutputConfig& config);
    void Replace(OutputConfigurations changed);

    bool Accepts(const OutputConfiguration& entry, std::uint32_t priority, Severity severity,
                 const char* caller) const;

    OutputConfiguration builtInOutputConfiguration;
    std::atomic<Snapshot> outputConfigurations; ///< never null; replaced as a whole
    std::atomic<bool> autogenerateCategories = false;
    std::vector<std::shared_ptr<ILoggerOutputConfigLoader>> loaders;
};

/// The dotted name of a function from what the compiler calls it: "Stavix.Config.Config.Update".
/// A function of a class that is in no namespace goes by the class alone.
std::string CallerName(std::string_view function);

} // namespace Stavix::FilteredLogger
