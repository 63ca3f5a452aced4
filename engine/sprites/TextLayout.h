#pragma once

#include "engine/core/Geometry.h"

#include <cstddef>
#include <string_view>
#include <vector>

namespace engine
{

class Font;

template <class T>
class TypeBuilder;

enum class TextAlign
{
    Left,
    Centre,
    Right
};
void Describe(TypeBuilder<TextAlign>& type);

struct TextStyle
{
    float size = 60.0f;         ///< of the letters
    float letterSpacing = 0.0f; ///< added after each letter
    float lineSpacing = 0.0f;   ///< added between lines
    float maxWidth = 0.0f;      ///< longer lines are broken between sentences or words; 0: never
    bool isMultiLine = true;    ///< off: everything stands on one line
    TextAlign align = TextAlign::Left;
};

/// Where each letter of a text stands. (0, 0) is the top left corner of the block, y points up.
struct TextLayout
{
    struct Place
    {
        char32_t character = 0;
        std::size_t position = 0; ///< of its first byte in the text
        int line = 0;
        float x = 0.0f;     ///< of the pen
        float y = 0.0f;     ///< of the line of writing
        float width = 0.0f; ///< to the next letter
    };

    std::vector<Place> letters;
    int lineCount = 0;
    float width = 0.0f; ///< of the longest line
    float height = 0.0f;
    float lineHeight = 0.0f;
};

TextLayout LayOutText(std::string_view text, const Font& font, const TextStyle& style);

} // namespace engine
