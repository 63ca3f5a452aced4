#include "engine/sprites/TextLayout.h"

#include "engine/core/Encoding.h"
#include "engine/core/TypeBuilder.h"
#include "engine/sprites/Font.h"

#include <algorithm>

namespace engine
{

namespace
{

bool IsBlank(char32_t character)
{
    return character == U' ' || character == U'\t';
}

/// The letters of a text with their widths, not placed yet.
std::vector<TextLayout::Place> MeasureLetters(std::string_view text, const Font& font,
                                              const TextStyle& style)
{
    const std::u32string characters = ToUtf32(text);
    std::vector<TextLayout::Place> letters;
    letters.reserve(characters.size());
    std::size_t position = 0;
    for (std::size_t index = 0; index < characters.size(); ++index)
    {
        TextLayout::Place letter;
        letter.character = characters[index];
        letter.position = position;
        if (letter.character == U'\n' && !style.isMultiLine)
        {
            letter.character = U' ';
        }
        if (letter.character != U'\n')
        {
            const char32_t next = index + 1 < characters.size() ? characters[index + 1] : 0;
            letter.width = font.Advance(letter.character, next) * style.size + style.letterSpacing;
        }
        letters.push_back(letter);

        const auto continues = [&] {
            return position < text.size() &&
                   (static_cast<unsigned char>(text[position]) & 0xC0) == 0x80;
        };
        do
        {
            ++position;
        } while (continues());
    }
    return letters;
}

/// Where the line that begins here ends: behind its last letter. A line is broken behind a blank,
/// or inside a word that is wider than a whole line.
std::size_t FindLineEnd(const std::vector<TextLayout::Place>& letters, std::size_t begin,
                        float maxWidth)
{
    float width = 0.0f;
    std::size_t lastBreak = begin;
    for (std::size_t index = begin; index < letters.size(); ++index)
    {
        const TextLayout::Place& letter = letters[index];
        if (letter.character == U'\n')
        {
            return index + 1;
        }
        width += letter.width;
        if (IsBlank(letter.character))
        {
            lastBreak = index + 1; // a blank may hang over the edge
        }
        else if (maxWidth > 0.0f && width > maxWidth && index > begin)
        {
            return lastBreak > begin ? lastBreak : index;
        }
    }
    return letters.size();
}

/// The width of a line without the blanks at its end.
float VisibleWidth(const std::vector<TextLayout::Place>& letters, std::size_t begin,
                   std::size_t end)
{
    while (end > begin &&
           (IsBlank(letters[end - 1].character) || letters[end - 1].character == U'\n'))
    {
        --end;
    }
    float width = 0.0f;
    for (std::size_t index = begin; index < end; ++index)
    {
        width += letters[index].width;
    }
    return width;
}

} // namespace

void Describe(TypeBuilder<TextAlign>& type)
{
    type.Value("Left", TextAlign::Left)
        .Value("Centre", TextAlign::Centre)
        .Value("Right", TextAlign::Right);
}

TextLayout LayOutText(std::string_view text, const Font& font, const TextStyle& style)
{
    TextLayout layout;
    layout.letters = MeasureLetters(text, font, style);
    layout.lineHeight = font.LineHeight() * style.size;

    struct Line
    {
        std::size_t begin;
        std::size_t end;
        float width;
    };
    std::vector<Line> lines;
    std::size_t begin = 0;
    do
    {
        const std::size_t end = FindLineEnd(layout.letters, begin, style.maxWidth);
        lines.push_back({begin, end, VisibleWidth(layout.letters, begin, end)});
        layout.width = std::max(layout.width, lines.back().width);
        begin = end;
    } while (begin < layout.letters.size());
    if (!layout.letters.empty() && layout.letters.back().character == U'\n')
    {
        lines.push_back({begin, begin, 0.0f});
    }

    const float share = style.align == TextAlign::Left     ? 0.0f
                        : style.align == TextAlign::Centre ? 0.5f
                                                           : 1.0f;
    float y = -font.Ascent() * style.size;
    for (std::size_t number = 0; number < lines.size(); ++number)
    {
        float x = (layout.width - lines[number].width) * share;
        for (std::size_t index = lines[number].begin; index < lines[number].end; ++index)
        {
            TextLayout::Place& letter = layout.letters[index];
            letter.line = static_cast<int>(number);
            letter.x = x;
            letter.y = y;
            x += letter.width;
        }
        y -= layout.lineHeight + style.lineSpacing;
    }
    layout.lineCount = static_cast<int>(lines.size());
    layout.height = layout.lineHeight * static_cast<float>(lines.size()) +
                    style.lineSpacing * static_cast<float>(lines.size() - 1);
    return layout;
}

} // namespace engine
