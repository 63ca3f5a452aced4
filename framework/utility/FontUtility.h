#pragma once

#include "engine/core/Ref.h"

#include <string_view>

namespace engine
{
class Font;
}

namespace Stavix
{

/// Finds a font for texts that others cannot show.
class FontUtility
{
public:
    /// The engine's own font until another one is set.
    static engine::Font& DefaultFont();
    static void SetDefaultFont(engine::Ref<engine::Font> font) { defaultFont = font; }

    /// Blanks and the curved apostrophe count as present in every font.
    static bool FontHasCharacter(const engine::Font& font, char32_t character);

    /// The font itself when it has all characters of the text, else the default one.
    static engine::Font& ValidateText(engine::Font& sourceFont, std::string_view text);

private:
    static inline engine::Ref<engine::Font> defaultFont;
};

} // namespace Stavix
