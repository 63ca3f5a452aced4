/*
 * Picks the font for a text: the wanted one if it can show the characters, else the default.
 * ValidateText checks the text through FontHasCharacter and falls back to DefaultFont.
 */
#include "framework/utility/FontUtility.h"

#include "engine/core/Encoding.h"
#include "engine/sprites/Font.h"
#include "framework/log/Log.h"

namespace Stavix
{

engine::Font& FontUtility::DefaultFont()
{
    return defaultFont != nullptr ? *defaultFont : engine::Font::Default();
}

bool FontUtility::FontHasCharacter(const engine::Font& font, char32_t character)
{
    constexpr std::u32string_view alwaysThere = U"\t\n\r\x7F\u00A0\u2019";
    return alwaysThere.find(character) != alwaysThere.npos || font.HasCharacter(character);
}

engine::Font& FontUtility::ValidateText(engine::Font& sourceFont, std::string_view text)
{
    // A character such as 0x1F600 lies above this limit and never causes a change of font.
    constexpr char32_t lastChecked = 0xFFFF; // pictures beyond it come from elsewhere
    for (const char32_t character : engine::ToUtf32(text))
    {
        if (character <= lastChecked && !FontHasCharacter(sourceFont, character))
        {
            Log::WarningFormat("Unsupported character {0} ({1}) in text \"{2}\"",
                               engine::ToUtf8(std::u32string(1, character)),
                               static_cast<std::uint32_t>(character), text);
            // The first missing character decides, so one call logs at most one warning. The
            // default font is returned without a check of its own.
            return DefaultFont();
        }
    }
    return sourceFont;
}

} // namespace Stavix
