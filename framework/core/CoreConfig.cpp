#include "framework/core/CoreConfig.h"

#include "engine/core/TypeBuilder.h"

namespace Stavix
{

void ServicesConfig::Describe(engine::TypeBuilder<ServicesConfig>& type)
{
    type.Field("activityModuleType", &ServicesConfig::activityModuleType)
        .Field("assetsServiceType", &ServicesConfig::assetsServiceType)
        .Field("dataServiceType", &ServicesConfig::dataServiceType)
        .Field("inputServiceType", &ServicesConfig::inputServiceType)
        .Field("localizationServiceType", &ServicesConfig::localizationServiceType)
        .Field("loggerConfiguratorServiceType", &ServicesConfig::loggerConfiguratorServiceType)
        .Field("pluginsServiceType", &ServicesConfig::pluginsServiceType)
        .Field("stateServiceType", &ServicesConfig::stateServiceType)
        .Field("tesselHostServiceType", &ServicesConfig::tesselHostServiceType)
        .Field("uiModuleType", &ServicesConfig::uiModuleType);
}

void ServicesFacadeConfigNode::Describe(engine::TypeBuilder<ServicesFacadeConfigNode>& type)
{
    using Node = ServicesFacadeConfigNode;
    type.Base<ConfigNode>()
        .Field("initializeCoreAutomatically", &Node::initializeCoreAutomatically)
        .Field("remoteConfigHandlerTypeName", &Node::remoteConfigHandlerTypeName)
        .Field("waitForRemoteConfig", &Node::waitForRemoteConfig)
        .Field("servicesConfig", &Node::servicesConfig)
        .Field("ignoredInitializationFailureTypes", &Node::ignoredInitializationFailureTypes);
}

void DiagnosticsConfig::Describe(engine::TypeBuilder<DiagnosticsConfig>& type)
{
    type.Base<ConfigNode>().Field("throwExceptions", &DiagnosticsConfig::throwExceptions);
}

} // namespace Stavix
