#include "framework/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "framework/core/OptionalServices.h"
#include "framework/core/RemoteConfigHandler.h"
#include "framework/data/PropertyTree.h"
#include "framework/host/InputService.h"
#include "framework/host/TesselHostService.h"
#include "framework/log/LoggerConfigurator.h"
#include "framework/log/LoggerOutputs.h"

using namespace Stavix;

void RegisterFrameworkTypes(engine::TypeRegistry& registry)
{
    constexpr const char* moduleName = "Stavix";

    // The log
    registry.Add<FilteredLogger::Output::VantorOutput>(moduleName);
    registry.Add<FilteredLogger::Output::ConsoleOutput>(moduleName);
    registry.Add<FilteredLoggerConfigurator::LoggerConfiguratorConfigNode>(moduleName);
    registry.Add<FilteredLoggerConfigurator::LoggerConfiguratorOutputLoader>(moduleName);

    registry.Add<PropertyTree>(moduleName);
    registry.Add<Initialization::PluginsRemoteConfigHandler>(moduleName);

    // Interfaces whose class the configuration can choose
    registry.Add<ITesselHostService>(moduleName);
    registry.Add<IStateService>(moduleName);
    registry.Add<IInputService>(moduleName);
    registry.Add<ILocalizationService>(moduleName);
    registry.Add<IPluginsService>(moduleName);
    registry.Add<IUIService>(moduleName);
    registry.Add<ILoggerConfiguratorService>(moduleName);

    // Services
    registry.Add<Vantor::TesselHostService>(moduleName);
    registry.Add<Input::InputService>(moduleName);
    registry.Add<FilteredLoggerConfigurator::LoggerConfiguratorService>(moduleName);
}
