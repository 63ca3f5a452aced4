/*
 * Holds a constant table of names and version strings, filled during static initialization and not
 * changed afterwards. Initializers of static objects in other source files must not read it, as
 * their order relative to this one is not fixed by the language.
 */
#include "framework/core/HCCoreModules.h"

namespace Zentiq::DadirOzezez
{

const engine::Dictionary<std::string, std::string> HCCoreModules::Modules = {
    {"logger", "3.0.0.1/beta"},
    {"core_main", "3.4.6.0/beta"},
    {"core_json_serializer", "0.17.5.0/beta"},
    {"core_vantor", "5.0.5.0/beta"},
    {"data_interface", "0.7.0.0/beta"},
    {"core_modules_facade", "0.87.1.1/beta"},
    {"core_logger_configurator", "2.0.5.0/beta"},
    {"core_tessel_host", "0.16.7.1/beta"},
    {"core_assets", "0.8.0.1/beta"},
    {"build_defines", "3.0.1.1/beta"},
    {"apple_build_tools", "1.3.26.0/beta"},
    {"core_android_build_tools", "1.11.1.0/beta"},
    {"consent_interface", "2.0.0.0/beta"},
    {"consent", "2.0.5.0/beta"},
    {"core_native_utilities", "0.4.0.1/beta"},
    {"skadnetwork_support", "1.0.2.3/beta"},
    {"core_android_main_activity", "1.5.0.0/beta"},
    {"idfa_consent_native", "3.0.17.1/beta"},
    {"plugins_interface", "0.34.0.0/beta"},
    {"pptos_consent_native", "3.0.14.0/beta"},
    {"application_metadata_interface", "1.0.1.0/beta"},
    {"application_metadata", "1.0.13.0/beta"},
    {"advertising_id", "1.0.2.0/beta"},
    {"advertisements_interface", "0.1.1.0/beta"},
    {"advertisements", "0.1.6.0/beta"},
    {"firebase_sdk", "1.0.14.0/beta"},
    {"firebase_crashlytics", "1.0.1.0/beta"},
    {"consent_screen", "1.0.5.0/beta"},
    {"stores_variants", "1.0.5.0/beta"},
    {"zentiq_ids_importer", "2.0.6.0/beta"},
    {"Bundle Version", "1.3.4"},
    {"Product Name", "Drive"},
    {"Application Identifier", "com.drelvo.QuarnelParking"},
};

} // namespace Zentiq::DadirOzezez
