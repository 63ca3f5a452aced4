/*
 * Adds the framework's types to the registry it is given, all under one module name. It keeps no
 * state of its own and does nothing but these calls, one after another without conditions. The
 * groups follow what the types are for, and the interfaces of services stand apart from the
 * services themselves.
 */
#include "framework/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "framework/activity/ActivityService.h"
#include "framework/analytics/FirebaseCrashlyticsService.h"
#include "framework/analytics/FirebaseService.h"
#include "framework/application/AdvertisementsService.h"
#include "framework/application/AdvertisingIdService.h"
#include "framework/application/ApplicationMetadataService.h"
#include "framework/assets/AssetsService.h"
#include "framework/core/OptionalServices.h"
#include "framework/core/RemoteConfigHandler.h"
#include "framework/data/PropertyTree.h"
#include "framework/host/InputService.h"
#include "framework/host/TesselHostService.h"
#include "framework/host/TesselWatcher.h"
#include "framework/localization/Commands.h"
#include "framework/localization/MessageDialogContent.h"
#include "framework/log/LogEvents.h"
#include "framework/log/LoggerConfigurator.h"
#include "framework/log/LoggerOutputs.h"
#include "framework/privacy/ConsentScreen.h"
#include "framework/privacy/ConsentService.h"
#include "framework/privacy/ConsentStatusData.h"
#include "framework/privacy/PrivacyPolicyView.h"

using namespace Stavix;

// The function lies outside the namespace Stavix, and the using directive above only shortens the
// names in it. Types are named as template arguments, so a class that is renamed or removed breaks
// the build here instead of going unnoticed until the program runs.
void RegisterFrameworkTypes(engine::TypeRegistry& registry)
{
    // One constant for all calls keeps the types in the same module. It points to a literal, which
    // lives as long as the program, so the pointer stays valid after this function returns.
    constexpr const char* moduleName = "Stavix";

    // The log
    registry.Add<FilteredLogger::Output::VantorOutput>(moduleName);
    registry.Add<FilteredLogger::Output::ConsoleOutput>(moduleName);
    registry.Add<FilteredLoggerConfigurator::LoggerConfiguratorConfigNode>(moduleName);
    registry.Add<FilteredLoggerConfigurator::LoggerConfiguratorOutputLoader>(moduleName);

    registry.Add<PropertyTree>(moduleName);
    registry.Add<Assets::AssetsConfigNode>(moduleName);
    registry.Add<Initialization::PluginsRemoteConfigHandler>(moduleName);

    // Asking for consent
    registry.Add<Privacy::Data::PlayerPrefsConsentStatusData>(moduleName);
    registry.Add<Privacy::ConsentScreen>(moduleName);
    registry.Add<Privacy::ConsentManagementScreen>(moduleName);
    registry.Add<Privacy::PrivacyPolicyView>(moduleName);
    registry.Add<Privacy::PrivacyPolicyViewController>(moduleName);
    registry.Add<Privacy::AdvertisingIdentifierConsentView>(moduleName);
    // Added without any check of the platform, like the Crashlytics service at the end.
    registry.Add<AndroidAdvertisingIdentifierStatusProvider>(moduleName);

    // What scenes can hold
    registry.Add<TesselWatcher>(moduleName);
    registry.Add<FilteredLogger::LogEvents>(moduleName);
    registry.Add<Data::SetStringPropertyParam>(moduleName);
    registry.Add<Data::SetBoolPropertyParam>(moduleName);
    registry.Add<Localization::LanguageParam>(moduleName);
    registry.Add<UI::MessageDialogContent>(moduleName);

    // Interfaces whose class the configuration can choose
    registry.Add<IDataService>(moduleName);
    // An interface and its service are separate entries, as here and with ActivityService below;
    // no call ties one to the other. Some interfaces, such as IAudioService and IStoreService,
    // have no service of a like name in the last group, so an entry here doesn't mean that this
    // function also adds a class for it.
    registry.Add<IActivityService>(moduleName);
    registry.Add<IAdvertsService>(moduleName);
    registry.Add<IAudioService>(moduleName);
    registry.Add<IStoreService>(moduleName);
    registry.Add<IDateTimeProviderService>(moduleName);
    registry.Add<IAssetsService>(moduleName);
    registry.Add<ITesselHostService>(moduleName);
    registry.Add<IStateService>(moduleName);
    registry.Add<IInputService>(moduleName);
    registry.Add<ILocalizationService>(moduleName);
    registry.Add<IPluginsService>(moduleName);
    registry.Add<IUIService>(moduleName);
    registry.Add<ILoggerConfiguratorService>(moduleName);

    // Services
    registry.Add<ActivityService>(moduleName);
    registry.Add<Assets::AssetsService>(moduleName);
    registry.Add<Vantor::TesselHostService>(moduleName);
    registry.Add<Input::InputService>(moduleName);
    registry.Add<FilteredLoggerConfigurator::LoggerConfiguratorService>(moduleName);
    registry.Add<ApplicationMetadata::ApplicationMetadataService>(moduleName);
    registry.Add<AdvertisingIdService>(moduleName);
    registry.Add<AdvertisementsService>(moduleName);
    registry.Add<Privacy::ConsentService>(moduleName);
    registry.Add<Analytics::FirebaseService>(moduleName);
    registry.Add<Analytics::AndroidFirebaseCrashlyticsService>(moduleName);
}
