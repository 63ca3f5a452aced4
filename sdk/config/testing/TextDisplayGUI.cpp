/*
 * Shows a downloaded text in a scrolling area, with buttons that copy it or open its source in an
 * editor. Show stores everything that Draw needs on later passes.
 */
#include "sdk/config/testing/TextDisplayGUI.h"

#include "engine/core/Encoding.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/Gui.h"
#include "engine/net/AddressOpener.h"
#include "engine/scene/World.h"
#include "sdk/config/PMUtils.h"
#include "sdk/config/StringUtils.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"

using namespace engine;

void TextDisplayGUI::Describe(TypeBuilder<TextDisplayGUI>& type)
{
    type.Base<TesterScreen>();
}

void TextDisplayGUI::Show(const std::string& title, const std::string& url, const std::string& text)
{
    headerValue = title + ": " + url;
    sourceUrl = url;
    fullText = text;
    // The pieces serve the display only; the clipboard gets fullText, so the cuts never reach the
    // copy.
    textToDisplay = StringUtils::CutIntoPieces(text);
    scrollPosition = {};
    TesterScreen::Show();
}

void TextDisplayGUI::Draw()
{
    // The text starts at 0.01 and ends at 0.85, just where the buttons begin.
    constexpr float textWidth = 0.84f;
    constexpr float headerHeight = 0.06f;
    constexpr float height = 1 - top;

    Gui::Box(PMUtils::MakeRect(0, top, 1, height), "", backgroundStyle);
    Gui::Label(PMUtils::MakeRect(0.01f, top, textWidth, headerHeight), headerValue, labelStyle);

    if (Gui::Button(PMUtils::MakeRect(0.85f, top, 0.148f, 0.095f), "Copy config", buttonStyle))
    {
        PluginManager::CopyToClipboard(fullText);
        ZQLogger::Info("Cross Promo Config copied to clipboard");
    }
    if (Gui::Button(PMUtils::MakeRect(0.85f, top + 0.1f, 0.148f, 0.095f), "Open in Json Editor",
                    buttonStyle))
    {
        // The source address is escaped so that its own ? and & stay inside the one url parameter.
        World::Current().Outside().addresses->Open(
            PluginManager::GetParameter("PM_JSON_EDITOR_URL") + "/?url=" + EscapeUrl(sourceUrl));
    }

    const GuiArea area(
        PMUtils::MakeRect(0.01f, top + headerHeight, textWidth, height - headerHeight));
    // The header's 0.06 is taken off the 0.85 below the strip, which leaves 0.79 of the screen for
    // scrolling.
    const auto viewHeight = static_cast<float>(PMUtils::GetPixelHeight(height - headerHeight));
    const GuiScrollView view(scrollPosition, {.maxHeight = viewHeight});
    for (const std::string& piece : textToDisplay)
    {
        Gui::Label(piece, {}, labelStyle);
    }
}
