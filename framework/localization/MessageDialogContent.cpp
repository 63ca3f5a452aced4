#include "framework/localization/MessageDialogContent.h"

#include "engine/core/TypeBuilder.h"

#include <utility>

namespace Stavix::UI
{
namespace
{

using Localization::LocalizedEntry;
using Localization::LocalizedText;

LocalizedText TextFrom(std::string key, const std::vector<std::string>& parameters)
{
    std::vector<LocalizedEntry> entries;
    for (const std::string& parameter : parameters)
    {
        entries.push_back(LocalizedEntry::Raw(parameter));
    }
    return LocalizedText(LocalizedEntry::Key(std::move(key)), std::move(entries));
}

void TakeOver(std::string& key, std::vector<std::string>& parameters, LocalizedText& content)
{
    if (!key.empty())
    {
        content = TextFrom(std::exchange(key, {}), std::exchange(parameters, {}));
    }
}

} // namespace

void MessageDialogContent::Describe(engine::TypeBuilder<MessageDialogContent>& type)
{
    using Content = MessageDialogContent;
    type.Name("Stavix.UI.PredefinedWindows.MessageDialogContent")
        .FormerName("Stavix.UI.DefinedWindows.MessageDialogContent")
        .Implements<IDeserializationCallback>()
        .Field("titleContent", &Content::titleContent)
        .Field("textContent", &Content::textContent)
        .Field("buttonsContent", &Content::buttonsContent)
        .Field("buttonToPressWhenHiding", &Content::buttonToPressWhenHiding)
        .Field("title", &Content::title)
        .Field("titleParams", &Content::titleParams)
        .Field("text", &Content::text)
        .Field("textParams", &Content::textParams)
        .Field("buttons", &Content::buttons)
        .Field("buttonParams", &Content::buttonParams);
}

void MessageDialogContent::OnDeserialization()
{
    TakeOver(title, titleParams, titleContent);
    TakeOver(text, textParams, textContent);
    buttonParams.resize(buttons.size());
    for (std::size_t index = 0; index < buttons.size(); ++index)
    {
        buttonsContent.push_back(TextFrom(buttons[index], buttonParams[index]));
    }
    buttons.clear();
    buttonParams.clear();
}

} // namespace Stavix::UI
