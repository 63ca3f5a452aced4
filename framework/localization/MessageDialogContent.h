#pragma once

#include "framework/json/JsonMarkers.h"
#include "framework/localization/LocalizedText.h"

#include <string>
#include <vector>

namespace Stavix::UI
{

/// What a message dialog says and offers.
class MessageDialogContent : public IDeserializationCallback
{
public:
    static void Describe(engine::TypeBuilder<MessageDialogContent>& type);

    /// Stored content may still have plain keys in place of texts: takes them over.
    void OnDeserialization() override;

    Localization::LocalizedText titleContent;
    Localization::LocalizedText textContent;
    std::vector<Localization::LocalizedText> buttonsContent;
    int buttonToPressWhenHiding = 0; ///< the one that counts when the dialog is closed otherwise

private:
    // How this was stored earlier: keys, and raw texts for their parameters.
    std::string title;
    std::vector<std::string> titleParams;
    std::string text;
    std::vector<std::string> textParams;
    std::vector<std::string> buttons;
    std::vector<std::vector<std::string>> buttonParams;
};

} // namespace Stavix::UI
