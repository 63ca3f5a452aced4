#pragma once

#include "framework/config/ConfigNode.h"

#include <string>
#include <vector>

namespace Stavix
{

/// Classes to use for services, in place of the usual ones. The file may name one for every service
/// (its ServiceTypeKey says where), also for those that have no field here.
struct ServicesConfig
{
    static void Describe(engine::TypeBuilder<ServicesConfig>& type);

    std::string assetsServiceType;
    std::string advertsServiceType;
    std::string audioServiceType;
    std::string dataServiceType;
    std::string localizationServiceType;
    std::string loggerConfiguratorServiceType;
    std::string pluginsServiceType;
    std::string stateServiceType;
    std::string storeServiceType;
    std::string dateTimeServiceType;
};

/// How the framework starts.
class ServicesFacadeConfigNode : public Config::ConfigNode
{
public:
    static constexpr std::string_view ConfigKey = "servicesFacade";
    static void Describe(engine::TypeBuilder<ServicesFacadeConfigNode>& type);

    bool initializeCoreAutomatically = true; ///< with the first scene, else when asked to

    /// What fetches patches of the configuration, and whether services wait for it.
    std::string remoteConfigHandlerTypeName = "Stavix.Initialization.PluginsRemoteConfigHandler";
    bool waitForRemoteConfig = false;

    ServicesConfig servicesConfig;
    std::vector<std::string> ignoredInitializationFailureTypes; ///< services that may always fail
};

/// What happens to mistakes.
class DiagnosticsConfig : public Config::ConfigNode
{
public:
    static constexpr std::string_view ConfigKey = "diagnostics";
    static void Describe(engine::TypeBuilder<DiagnosticsConfig>& type);

    bool throwExceptions = true; ///< else they are only logged
};

} // namespace Stavix
