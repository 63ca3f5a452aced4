#include "framework/core/CoreConfig.h"

#include "engine/core/TypeBuilder.h"

namespace Stavix
{

void ServicesConfig::Describe(engine::TypeBuilder<ServicesConfig>& type)
{
    type.Field("assetsServiceType", &ServicesConfig::assetsServiceType)
        .Field("advertsServiceType", &ServicesConfig::advertsServiceType)
        .Field("audioServiceType", &ServicesConfig::audioServiceType)
        .Field("dataServiceType", &ServicesConfig::dataServiceType)
        .Field("localizationServiceType", &ServicesConfig::localizationServiceType)
        .Field("loggerConfiguratorServiceType", &ServicesConfig::loggerConfiguratorServiceType)
        .Field("pluginsServiceType", &ServicesConfig::pluginsServiceType)
        .Field("stateServiceType", &ServicesConfig::stateServiceType)
        .Field("storeServiceType", &ServicesConfig::storeServiceType)
        .Field("dateTimeServiceType", &ServicesConfig::dateTimeServiceType);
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
