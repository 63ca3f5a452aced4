#include "framework/localization/LocalizedText.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "framework/core/Core.h"
#include "framework/core/OptionalServices.h"
#include "framework/utility/Exceptions.h"

#include <stdexcept>

namespace Stavix::Localization
{
namespace
{

std::string Translate(ILocalizationService& service, const LocalizedEntry& entry,
                      const std::vector<std::string>& parameters)
{
    if (!parameters.empty())
    {
        try
        {
            return entry.isValueLocalizedStringKey
                       ? service.GetStringFormat(entry.localizedStringKey, parameters)
                       : engine::FormatList(entry.rawString, parameters);
        }
        catch (const engine::FormatError&)
        {
            // The placeholders do not match: they are better than nothing.
        }
    }
    return entry.isValueLocalizedStringKey ? service.GetString(entry.localizedStringKey)
                                           : entry.rawString;
}

} // namespace

void LocalizedEntry::Describe(engine::TypeBuilder<LocalizedEntry>& type)
{
    type.FormerName("Stavix.UI.LabelText")
        .Field("isValueLocalizedStringKey", &LocalizedEntry::isValueLocalizedStringKey)
        .Field("localizedStringKey", &LocalizedEntry::localizedStringKey)
        .Field("rawString", &LocalizedEntry::rawString);
}

std::string LocalizedEntry::Value() const
{
    if (!isValueLocalizedStringKey)
    {
        return rawString;
    }
    const auto service = Core::Localization();
    if (service == nullptr)
    {
        return localizedStringKey;
    }
    std::string text;
    service->TryGetString(localizedStringKey, text);
    return text;
}

void LocalizedText::Describe(engine::TypeBuilder<LocalizedText>& type)
{
    type.FormerName("Stavix.UI.LabelContent")
        .Field("localizedEntry", &LocalizedText::localizedEntry)
        .Field("localizedTextParams", &LocalizedText::localizedTextParams);
}

LocalizedText::LocalizedText(LocalizedEntry entry, std::vector<LocalizedEntry> parameters)
    : localizedEntry(std::move(entry)),
      localizedTextParams(std::move(parameters))
{
}

const std::string& LocalizedText::Value()
{
    if (isDirty)
    {
        UpdateValue();
    }
    return value;
}

std::vector<std::string> LocalizedText::Parameters() const
{
    std::vector<std::string> texts;
    for (const LocalizedEntry& parameter : localizedTextParams)
    {
        texts.push_back(parameter.Value());
    }
    return texts;
}

void LocalizedText::UpdateValue()
{
    const auto service = Core::Localization();
    value = service != nullptr ? Translate(*service, localizedEntry, Parameters())
                               : localizedEntry.Value();
    isDirty = false;
    ValueUpdated();
}

void LocalizedText::MarkDirty()
{
    isDirty = true;
    BecameDirty();
    if (batchEditingSemaphore.IsUnlocked())
    {
        UpdateValue();
    }
}

void LocalizedText::EndBatchEdit()
{
    batchEditingSemaphore.Release();
    if (isDirty && batchEditingSemaphore.IsUnlocked())
    {
        UpdateValue();
    }
}

void LocalizedText::SetLocalizedStringKey(std::string key)
{
    localizedEntry = LocalizedEntry::Key(std::move(key));
    MarkDirty();
}

void LocalizedText::SetRawString(std::string text)
{
    localizedEntry = LocalizedEntry::Raw(std::move(text));
    MarkDirty();
}

void LocalizedText::SetLocalizedStringParameter(int index, std::string key)
{
    SetParameterValue(index, LocalizedEntry::Key(std::move(key)));
}

void LocalizedText::SetRawStringParameter(int index, std::string text)
{
    SetParameterValue(index, LocalizedEntry::Raw(std::move(text)));
}

void LocalizedText::SetParameterValue(int index, LocalizedEntry parameter)
{
    if (index < 0)
    {
        Exceptions::Throw(std::invalid_argument("Index has to be greater than 0"));
        return;
    }
    const std::size_t position = static_cast<std::size_t>(index);
    if (position >= localizedTextParams.size())
    {
        localizedTextParams.resize(position + 1);
    }
    localizedTextParams[position] = std::move(parameter);
    MarkDirty();
}

} // namespace Stavix::Localization
