#include "framework/localization/Commands.h"

#include "engine/core/TypeBuilder.h"
#include "framework/core/Core.h"
#include "framework/core/OptionalServices.h"
#include "framework/log/Log.h"

namespace Stavix
{
namespace
{

/// Runs a command on its service.
template <class Service, class Command>
void RunOn(const engine::Ref<Service>& service, const Command& command)
{
    if (service != nullptr)
    {
        command(*service);
    }
    else
    {
        Log::WarningFormat("A scene event needs a '{0}', which this program has not.",
                           engine::TypeOf<Service>().FullName());
    }
}

} // namespace
} // namespace Stavix

namespace Stavix::Data
{

void SetStringPropertyParam::Describe(engine::TypeBuilder<SetStringPropertyParam>& type)
{
    type.Field("propertyKey", &SetStringPropertyParam::propertyKey)
        .Field("propertyValue", &SetStringPropertyParam::propertyValue)
        .Method("SetStringProperty", &SetStringPropertyParam::SetStringProperty);
}

void SetStringPropertyParam::SetStringProperty()
{
    DataCommands::SetStringProperty(*this);
}

void SetBoolPropertyParam::Describe(engine::TypeBuilder<SetBoolPropertyParam>& type)
{
    type.Field("propertyKey", &SetBoolPropertyParam::propertyKey)
        .Field("propertyValue", &SetBoolPropertyParam::propertyValue)
        .Method("SetBoolProperty", &SetBoolPropertyParam::SetBoolProperty);
}

void SetBoolPropertyParam::SetBoolProperty()
{
    DataCommands::SetBoolProperty(*this);
}

void DataCommands::SetStringProperty(const SetStringPropertyParam& param)
{
    RunOn(Core::Data(), [&](IDataService& data) {
        data.GetStringProperty(param.propertyKey).SetValue(param.propertyValue);
    });
}

void DataCommands::SetBoolProperty(const SetBoolPropertyParam& param)
{
    RunOn(Core::Data(), [&](IDataService& data) {
        data.GetBoolProperty(param.propertyKey).SetValue(param.propertyValue);
    });
}

} // namespace Stavix::Data

namespace Stavix::Localization
{

void LanguageParam::Describe(engine::TypeBuilder<LanguageParam>& type)
{
    type.Field("language", &LanguageParam::language)
        .Method("SetActiveLanguage", &LanguageParam::SetActiveLanguage);
}

void LanguageParam::SetActiveLanguage()
{
    LocalizationCommands::SetActiveLanguage(*this);
}

void LocalizationCommands::SetActiveLanguage(const LanguageParam& param)
{
    RunOn(Core::Localization(), [&](ILocalizationService& localization) {
        localization.SetActiveLanguage(param.language);
    });
}

} // namespace Stavix::Localization
