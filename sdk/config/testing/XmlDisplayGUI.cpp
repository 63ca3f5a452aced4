/*
 * Turns a dictionary into sorted rows and draws one page of them below a header with the paging
 * buttons. Show copies the table and goes back to the first page, so the caller's table is not
 * needed afterwards.
 */
#include "sdk/config/testing/XmlDisplayGUI.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/Gui.h"
#include "sdk/config/PMUtils.h"
#include "sdk/config/StringUtils.h"

#include <algorithm>

using namespace engine;

namespace
{

constexpr std::size_t rowsOnPage = 100;
constexpr float elementHeight = 0.05f; // part of the screen
constexpr float keyWidth = 0.35f;
constexpr float valueWidth = 0.6f;

} // namespace

void XmlDisplayGUI::Describe(TypeBuilder<XmlDisplayGUI>& type)
{
    type.Base<TesterScreen>();
}

void XmlDisplayGUI::Show(const TextDictionary& table, const std::string& newHeaderKey,
                         const std::string& newHeaderValue)
{
    headerKey = newHeaderKey;
    headerValue = newHeaderValue;
    rows.clear();
    for (const auto& [key, value] : table)
    {
        // The rows keep what Shown returns and not the raw value, so Rows() gives out the same
        // text as the screen.
        rows.emplace_back(key, StringUtils::Shown(key, value));
    }
    std::ranges::sort(rows);
    firstRow = 0;
    scrollPosition = {};
    TesterScreen::Show();
}

void XmlDisplayGUI::DrawHeader()
{
    const auto height = static_cast<float>(PMUtils::GetPixelHeight(elementHeight));
    const GuiRow header({.height = height});
    Gui::Label("<b>" + headerKey + "</b>",
               {.width = static_cast<float>(PMUtils::GetPixelWidth(keyWidth)), .height = height},
               labelStyle);
    Gui::Label("<b>" + headerValue + "</b>", {.height = height, .expandWidth = true}, labelStyle);
    // firstRow starts at 0 and moves only in steps of rowsOnPage, so a value above 0 is at least
    // 100 and the subtraction cannot wrap.
    if (firstRow > 0 && Gui::Button("SHOW PREVIOUS", {.height = height}, buttonStyle))
    {
        firstRow -= rowsOnPage;
    }
    // With 250 rows, NEXT is offered at 0 and 100 but not at 200, where 300 < 250 fails; that last
    // page has 50 rows.
    if (firstRow + rowsOnPage < rows.size() &&
        Gui::Button("SHOW NEXT", {.height = height}, buttonStyle))
    {
        firstRow += rowsOnPage;
    }
}

void XmlDisplayGUI::Draw()
{
    constexpr float height = 1 - top;
    const GuiArea area(PMUtils::MakeRect(0, top, 1, height), backgroundStyle);
    DrawHeader();

    const GuiScrollView view(
        scrollPosition,
        {.maxHeight = static_cast<float>(PMUtils::GetPixelHeight(height - elementHeight * 1.5f))});
    const std::size_t end = std::min(rows.size(), firstRow + rowsOnPage);
    for (std::size_t index = firstRow; index < end; ++index)
    {
        const auto& [key, value] = rows[index];
        // Keys that contain "url" in any letter case get twice the height, 0.1 of the screen,
        // which gives a long address room.
        const bool isAddress = ToLower(key).find("url") != std::string::npos;
        const auto lineHeight = static_cast<float>(
            PMUtils::GetPixelHeight(isAddress ? elementHeight * 2 : elementHeight));
        const GuiRow row;
        Gui::Label(
            key,
            {.width = static_cast<float>(PMUtils::GetPixelWidth(keyWidth)), .height = lineHeight},
            labelStyle);
        Gui::Label(
            value,
            {.width = static_cast<float>(PMUtils::GetPixelWidth(valueWidth)), .height = lineHeight},
            labelStyle);
    }
}
