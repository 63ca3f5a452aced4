#include "framework/log/Logger.h"

#include "engine/core/TypeBuilder.h"
#include "framework/log/Log.h"
#include "framework/log/LoggerOutputs.h"
#include "framework/utility/ReflectionUtility.h"

#include <algorithm>

namespace Stavix::FilteredLogger
{
namespace
{

/// "Stavix.Config" is part of "Stavix.Config.ConfigTools.LoadConfig", "Stavix.Con" is not.
bool IsCategoryOf(std::string_view category, std::string_view name)
{
    return name.starts_with(category) &&
           (name.size() == category.size() || name[category.size()] == '.');
}

} // namespace

const engine::Type* DefaultOutputConfig::OutputProviderType() const
{
    return &engine::TypeOf<Output::VantorOutput>();
}

Logger::Logger() : outputConfigurations(std::make_shared<const OutputConfigurations>())
{
    builtInOutputConfiguration = ProcessConfig(std::make_shared<DefaultOutputConfig>());
    Replace({builtInOutputConfiguration});
}

void Logger::LoadOutputConfigs()
{
    for (const engine::Type* type :
         ReflectionUtility::GetInheritingTypes(engine::TypeOf<ILoggerOutputConfigLoader>()))
    {
        const auto loader = ReflectionUtility::CreateInstance<ILoggerOutputConfigLoader>(type);
        loader->LoggerOutputConfigChangedFrom.Add(this, &Logger::OnConfigChanged);
        loaders.push_back(loader);
        try
        {
            if (const LoggerOutputConfigPtr config = loader->Load())
            {
                AddConfig(config);
            }
        }
        catch (const std::exception& error)
        {
            Log(std::string("The log is not configured: ") + error.what(), 0, Severity::Error);
        }
    }
    RefreshAutogenerateCategories();
}

void Logger::OnConfigChanged(const LoggerOutputConfigPtr& newConfig,
                             const LoggerOutputConfigPtr& oldConfig)
{
    if (oldConfig != nullptr)
    {
        RemoveConfig(oldConfig);
    }
    if (newConfig != nullptr)
    {
        AddConfig(newConfig);
    }
    RefreshAutogenerateCategories();
}

void Logger::RefreshAutogenerateCategories()
{
    autogenerateCategories =
        loaders.empty() || std::any_of(loaders.begin(), loaders.end(), [](const auto& loader) {
            return loader->AutogenerateCategories();
        });
}

void Logger::AddConfig(const LoggerOutputConfigPtr& config)
{
    OutputConfigurations changed = *outputConfigurations.load();
    if (std::any_of(changed.begin(), changed.end(),
                    [&](const auto& entry) { return entry.config == config; }))
    {
        Log("You are trying to load already loaded config.", 0, Severity::Warning);
        return;
    }
    changed.push_back(ProcessConfig(config));
    if (changed.back().disablesBuiltInOutput)
    {
        std::erase_if(changed, [&](const auto& entry) {
            return entry.config == builtInOutputConfiguration.config;
        });
    }
    Replace(std::move(changed));
}

void Logger::RemoveConfig(const LoggerOutputConfigPtr& config)
{
    OutputConfigurations changed = *outputConfigurations.load();
    const auto removed = std::find_if(changed.begin(), changed.end(),
                                      [&](const auto& entry) { return entry.config == config; });
    if (removed == changed.end())
    {
        return;
    }
    const bool disabledBuiltInOutput = removed->disablesBuiltInOutput;
    changed.erase(removed);
    if (disabledBuiltInOutput && std::none_of(changed.begin(), changed.end(), [](const auto& left) {
            return left.disablesBuiltInOutput;
        }))
    {
        changed.push_back(builtInOutputConfiguration);
    }
    Replace(std::move(changed));
}

void Logger::Replace(OutputConfigurations changed)
{
    outputConfigurations = std::make_shared<const OutputConfigurations>(std::move(changed));
    FilteredLogger::Log::accepted = AcceptedSeverities();
}

Logger::OutputConfiguration Logger::ProcessConfig(const LoggerOutputConfigPtr& config)
{
    OutputConfiguration entry;
    entry.config = config;
    entry.outputType = config->OutputProviderType();
    entry.typeFilter = config->TypeFilter();
    entry.disablesBuiltInOutput = config->DisableBuiltInOutput();
    entry.sortedCategories = SortCategories(*config);

    const Snapshot present = outputConfigurations.load();
    const auto twin = std::find_if(present->begin(), present->end(), [&](const auto& other) {
        return other.outputType == entry.outputType && other.output != nullptr;
    });
    entry.output = twin != present->end()
                       ? twin->output
                       : ReflectionUtility::CreateInstance<ILoggerOutput>(entry.outputType);
    return entry;
}

std::vector<CategoryConfig> Logger::SortCategories(const ILoggerOutputConfig& config)
{
    std::vector<CategoryConfig> sorted = config.Categories();
    const auto depth = [](const CategoryConfig& entry) {
        return std::count(entry.category.begin(), entry.category.end(), '.');
    };
    std::stable_sort(sorted.begin(), sorted.end(),
                     [&](const auto& a, const auto& b) { return depth(a) > depth(b); });

    std::vector<CategoryConfig> kept;
    std::vector<std::string> duplicates;
    for (const CategoryConfig& entry : sorted)
    {
        if (std::none_of(kept.begin(), kept.end(),
                         [&](const auto& other) { return other.category == entry.category; }))
        {
            kept.push_back(entry);
        }
        else if (std::find(duplicates.begin(), duplicates.end(), entry.category) ==
                 duplicates.end())
        {
            duplicates.push_back(entry.category);
        }
    }
    if (!duplicates.empty())
    {
        const auto warning = [&] {
            return "Output config '" + engine::describing::FullNameOf(typeid(config)) +
                   "' contains duplicate categories:\n" + engine::Join(duplicates, "\n") +
                   "\nFirst found category will be used and duplicates will be removed. Remove "
                   "duplicates from config to get rid of this warning.";
        };
        Log(warning, 0, Severity::Warning);
    }
    return kept;
}

void Logger::Log(const LogText& text, std::uint32_t priority, Severity severity,
                 std::string_view context)
{
    const Snapshot entries = outputConfigurations.load();
    for (const OutputConfiguration& entry : *entries)
    {
        if (entry.output != nullptr && Accepts(entry, priority, severity, text.Caller()))
        {
            text.Give([&](std::string_view message) {
                entry.output->Log(message, priority, severity, context);
            });
        }
    }
}

bool Logger::Accepts(const OutputConfiguration& entry, std::uint32_t priority, Severity severity,
                     const char* caller) const
{
    if (!Overlap(severity, entry.typeFilter))
    {
        return false;
    }
    if (entry.sortedCategories.empty() || !autogenerateCategories)
    {
        return true;
    }
    const std::string name = CallerName(caller);
    const auto category =
        std::find_if(entry.sortedCategories.begin(), entry.sortedCategories.end(),
                     [&](const auto& candidate) { return IsCategoryOf(candidate.category, name); });
    return category == entry.sortedCategories.end() ||
           (Overlap(severity, category->logTypeFilter) && priority >= category->minimumPriority);
}

bool Logger::CanDisplayLog(std::uint32_t priority, Severity severity,
                           const ILoggerOutputConfig* config, const char* caller) const
{
    const Snapshot entries = outputConfigurations.load();
    const auto asked = std::find_if(entries->begin(), entries->end(), [&](const auto& entry) {
        return config != nullptr ? entry.config.get() == config : entry.disablesBuiltInOutput;
    });
    if (asked != entries->end())
    {
        return Accepts(*asked, priority, severity, caller);
    }
    return config != nullptr || Accepts(builtInOutputConfiguration, priority, severity, caller);
}

Severity Logger::AcceptedSeverities() const
{
    Severity all = Severity::None;
    for (const OutputConfiguration& entry : *outputConfigurations.load())
    {
        all = all | entry.typeFilter;
    }
    return all;
}

std::string CallerName(std::string_view function)
{
    // "static bool Stavix::Config::Tools<T>::Load(int) [with T = int]": between the last blank and
    // the first bracket, without what stands in angles.
    std::string name;
    int angles = 0;
    for (const char character : function)
    {
        if (character == '<')
        {
            ++angles;
        }
        else if (character == '>')
        {
            --angles;
        }
        else if (angles == 0 && character == '(')
        {
            break;
        }
        else if (angles == 0 && character == ' ' && !name.ends_with("operator"))
        {
            name.clear();
        }
        else if (angles == 0)
        {
            name += character;
        }
    }
    name = engine::Replace(engine::Replace(name, "{anonymous}::", ""), "::", ".");

    const std::size_t method = name.rfind('.');
    const bool isInNamespace = name.find('.') != method;
    return isInNamespace || method == name.npos ? name : name.substr(0, method);
}

} // namespace Stavix::FilteredLogger
