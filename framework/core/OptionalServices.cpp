/*
 * Attaches to each optional interface the configuration path under which its implementation can be
 * named, and the class to use by default. CoreInitializer::FindServices picks up interfaces by
 * this ServiceTypeKey, so one without it could not be chosen by configuration.
 */
#include "framework/core/OptionalServices.h"

#include "engine/core/TypeBuilder.h"
#include "framework/core/CoreService.h"

namespace Stavix
{
namespace
{

// Sets the flag that makes a service's failure fail the start of Core; the struct's own default is
// false.
constexpr ServiceInitializationConfiguration mustStart{true};

}

void IStateService::Describe(engine::TypeBuilder<IStateService>& type)
{
    // The default is a type name in a string, so the compiler does not notice when the class is
    // renamed or moved to another namespace.
    type.With(ServiceTypeKey{"servicesFacade/servicesConfig/stateServiceType",
                             "Stavix.States.StateService"})
        .With(mustStart);
}

void IUIService::Describe(engine::TypeBuilder<IUIService>& type)
{
    // The path ends in uiModuleType, unlike the others here, which end in ServiceType.
    type.With(ServiceTypeKey{"servicesFacade/servicesConfig/uiModuleType", "Stavix.UI.UIService"})
        .With(mustStart);
}

void IPluginsService::Describe(engine::TypeBuilder<IPluginsService>& type)
{
    // Carries no mustStart, so this interface does not ask for Core to fail along with it.
    type.With(ServiceTypeKey{"servicesFacade/servicesConfig/pluginsServiceType",
                             "Stavix.TestPlugins.TestPluginsService"});
}

void IDataService::Describe(engine::TypeBuilder<IDataService>& type)
{
    type.With(ServiceTypeKey{"servicesFacade/servicesConfig/dataServiceType",
                             "Stavix.Data.DataService"})
        .With(mustStart);
}

void IAdvertsService::Describe(engine::TypeBuilder<IAdvertsService>& type)
{
    type.With(ServiceTypeKey{"servicesFacade/servicesConfig/advertsServiceType",
                             "Stavix.Advertisements.AdvertsService"})
        .With(mustStart);
}

void IAudioService::Describe(engine::TypeBuilder<IAudioService>& type)
{
    type.With(ServiceTypeKey{"servicesFacade/servicesConfig/audioServiceType",
                             "Stavix.Audio.AudioService"})
        .With(mustStart);
}

void IStoreService::Describe(engine::TypeBuilder<IStoreService>& type)
{
    type.With(ServiceTypeKey{"servicesFacade/servicesConfig/storeServiceType",
                             "PellorStore.StoreService"})
        .With(mustStart);
}

void IDateTimeProviderService::Describe(engine::TypeBuilder<IDateTimeProviderService>& type)
{
    type.With(ServiceTypeKey{"servicesFacade/servicesConfig/dateTimeServiceType", ""});
}

void ILocalizationService::Describe(engine::TypeBuilder<ILocalizationService>& type)
{
    type.With(ServiceTypeKey{"servicesFacade/servicesConfig/localizationServiceType",
                             "Stavix.Localization.LocalizationService"})
        .With(mustStart);
}

} // namespace Stavix
