#include "game/ui/displays/exSpriteFontLayout.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteFont.h"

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
    SpriteFont->SetText(newText);
    const std::vector<engine::Rect> characters = SpriteFont->CharacterRects();
    const std::vector<std::string> words = engine::Split(newText, " ");

    std::string text;
    float lineWidth = 0.0f;
    std::size_t character = 0;
    rows = 1;
    for (std::size_t index = 0; index < words.size(); ++index)
    {
        const std::string word = words[index] + (index + 1 < words.size() ? " " : "");
        float width = 0.0f;
        for (std::size_t letter = 0; letter < word.size(); ++letter, ++character)
        {
            width += character < characters.size() ? characters[character].width : 0.0f;
        }
        if (lineWidth + width > MaxWidth)
        {
            text += "\n";
            lineWidth = 0.0f;
            ++rows;
        }
        text += word;
        lineWidth += width;
    }
    SpriteFont->SetText(text);
}

engine::Vector2 exSpriteFontLayout::SetFontScale() const
{
    const float factor =
        rows > maxRows ? static_cast<float>(maxRows) / static_cast<float>(rows) : 1.0f;
    return {initialScale * factor, initialScale * factor};
}
