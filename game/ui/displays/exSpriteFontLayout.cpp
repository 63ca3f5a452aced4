/*
 * Measures a text in its font, breaks it between words and then narrows the lines while the number
 * of rows stays the same. SetText leaves that number behind, and SetFontScale derives a scale from
 * it, so the scale belongs to the last text set. The first frame must come before both, since it
 * finds the font and notes its scale.
 */
#include "game/ui/displays/exSpriteFontLayout.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteFont.h"

#include <algorithm>

namespace
{

struct Word
{
    std::string text;
    float width = 0.0f;
};

struct Lines
{
    std::string text;
    int rows = 1;
};

Lines Break(const std::vector<Word>& words, float maxWidth)
{
    Lines lines;
    float lineWidth = 0.0f;
    for (const Word& word : words)
    {
        // Three words of 150 with a limit of 400: the third would reach 450, so it opens a second
        // row.
        if (lineWidth + word.width > maxWidth)
        {
            lines.text += "\n";
            lineWidth = 0.0f;
            ++lines.rows;
        }
        lines.text += word.text;
        lineWidth += word.width;
    }
    return lines;
}

} // namespace

void exSpriteFontLayout::Describe(engine::TypeBuilder<exSpriteFontLayout>& type)
{
    type.Field("SpriteFont", &exSpriteFontLayout::SpriteFont)
        .Field("MaxWidth", &exSpriteFontLayout::MaxWidth)
        .Field("MaxHeight", &exSpriteFontLayout::MaxHeight)
        .Field("maxRows", &exSpriteFontLayout::maxRows);
}

void exSpriteFontLayout::OnFirstFrame()
{
    if (SpriteFont == nullptr)
    {
        SpriteFont = GetComponent<engine::SpriteFont>();
    }
    SpriteFont->SetMultiLine(true);
    initialScale = SpriteFont->Scale().x;
}

const std::string& exSpriteFontLayout::Text() const
{
    return SpriteFont->Text();
}

void exSpriteFontLayout::SetText(const std::string& newText)
{
    // The unbroken text goes in first only to be measured; the broken one replaces it at the end.
    SpriteFont->SetText(newText);
    const std::vector<engine::Rect> characters = SpriteFont->CharacterRects();
    std::vector<Word> words;
    std::size_t character = 0;
    for (const std::string& part : engine::Split(newText, " "))
    {
        Word& word = words.emplace_back(Word{part + " "});
        for (std::size_t letter = 0; letter < word.text.size(); ++letter, ++character)
        {
            // Rectangles are matched to letters by position, spaces included. The space added
            // after the last word has none and counts as zero.
            word.width += character < characters.size() ? characters[character].width : 0.0f;
        }
    }
    // Takes that added space off again. There must be at least one word, here and for the widest
    // below.
    words.back().text.pop_back();

    Lines lines = Break(words, MaxWidth);
    // As narrow as that number of rows allows, so that no last word stands alone.
    constexpr float step = 0.95f;
    const float widest = std::ranges::max_element(words, {}, &Word::width)->width;
    // Five words of 100 with a limit of 400 first break as 4 and 1. At 380 they become 3 and 2,
    // which holds down to about 310; at 294 a third row would be needed, so 3 and 2 stays.
    for (float width = MaxWidth * step; lines.rows > 1 && width >= widest; width *= step)
    {
        Lines narrower = Break(words, width);
        if (narrower.rows > lines.rows)
        {
            break;
        }
        lines = std::move(narrower);
    }
    rows = lines.rows;
    SpriteFont->SetText(lines.text);
}

engine::Vector2 exSpriteFontLayout::SetFontScale() const
{
    // Three rows where two are allowed turn a scale of 1.5 into 1.
    const float factor =
        rows > maxRows ? static_cast<float>(maxRows) / static_cast<float>(rows) : 1.0f;
    return {initialScale * factor, initialScale * factor};
}
