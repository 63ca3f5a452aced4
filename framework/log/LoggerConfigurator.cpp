#include "framework/log/LoggerConfigurator.h"

#include "engine/core/Application.h"
#include "engine/core/TypeBuilder.h"
#include "framework/config/ConfigTools.h"
#include "framework/utility/ReflectionUtility.h"

namespace Stavix::FilteredLoggerConfigurator
{

void BuildFilterSettings::Describe(engine::TypeBuilder<BuildFilterSettings>& type)
{
    type.Field("outputType", &BuildFilterSettings::outputType)
        .Field("typeFilter", &BuildFilterSettings::typeFilter)
        .Field("autogenerateCategories", &BuildFilterSettings::autogenerateCategories);
}

void CategoryGroup::Describe(engine::TypeBuilder<CategoryGroup>& type)
{
    type.Field("disableNameChanges", &CategoryGroup::disableNameChanges)
        .Field("disableCategoriesChanges", &CategoryGroup::disableCategoriesChanges)
        .Field("name", &CategoryGroup::name)
        .Field("categories", &CategoryGroup::categories);
}

void LoggerConfiguratorConfigNode::Describe(engine::TypeBuilder<LoggerConfiguratorConfigNode>& type)
{
    using Node = LoggerConfiguratorConfigNode;
    type.Base<JsonConfigNode>()
        .Implements<FilteredLogger::ILoggerOutputConfig>()
        .Field("releaseBuildFilterSettings", &Node::releaseBuildFilterSettings)
        .Field("devBuildFilterSettings", &Node::devBuildFilterSettings)
        .Field("editorFilterSettings", &Node::editorFilterSettings)
        .Field("predefinedCategories", &Node::predefinedCategories)
        .Field("customCategories", &Node::customCategories)
        .Field("groupedCategories", &Node::groupedCategories);
}

std::vector<CategoryConfig> LoggerConfiguratorConfigNode::Categories() const
{
    std::vector<CategoryConfig> all = predefinedCategories.categories;
    all.insert(all.end(), customCategories.begin(), customCategories.end());
    for (const CategoryGroup& group : groupedCategories)
    {
        all.insert(all.end(), group.categories.begin(), group.categories.end());
    }
    return all;
}

const BuildFilterSettings& LoggerConfiguratorConfigNode::CurrentBuildFilterSettings() const
{
    return engine::Application::Current().isDevelopmentBuild ? devBuildFilterSettings
                                                             : releaseBuildFilterSettings;
}

Severity LoggerConfiguratorConfigNode::TypeFilter() const
{
    return CurrentBuildFilterSettings().typeFilter;
}

const engine::Type* LoggerConfiguratorConfigNode::OutputProviderType() const
{
    return ReflectionUtility::GetTypeIncludingFormerNames(CurrentBuildFilterSettings().outputType);
}

void LoggerConfiguratorOutputLoader::Describe(
    engine::TypeBuilder<LoggerConfiguratorOutputLoader>& type)
{
    type.Implements<FilteredLogger::ILoggerOutputConfigLoader>();
}

bool LoggerConfiguratorOutputLoader::AutogenerateCategories() const
{
    return node != nullptr && node->releaseBuildFilterSettings.autogenerateCategories;
}

FilteredLogger::LoggerOutputConfigPtr LoggerConfiguratorOutputLoader::Load()
{
    if (engine::Application::Current().isEditor)
    {
        return nullptr;
    }
    node = Config::ConfigTools::LoadConfig()->GetConfigNode<LoggerConfiguratorConfigNode>();
    node->UpdatedExternally.Add(this,
                                &LoggerConfiguratorOutputLoader::OnConfigNodeUpdatedExternally);
    return node;
}

void LoggerConfiguratorOutputLoader::OnConfigNodeUpdatedExternally()
{
    LoggerOutputConfigChangedFrom(node, node);
}

void LoggerConfiguratorService::Describe(engine::TypeBuilder<LoggerConfiguratorService>& type)
{
    type.Base<CoreService>().Implements<ILoggerConfiguratorService>().With(RequiredServices{});
}

} // namespace Stavix::FilteredLoggerConfigurator

namespace Stavix
{

void ILoggerConfiguratorService::Describe(engine::TypeBuilder<ILoggerConfiguratorService>& type)
{
    type.With(ServiceTypeKey{"servicesFacade/servicesConfig/loggerConfiguratorServiceType",
                             "Stavix.FilteredLoggerConfigurator.LoggerConfiguratorService"})
        .With(ServiceInitializationConfiguration{true});
}

} // namespace Stavix
