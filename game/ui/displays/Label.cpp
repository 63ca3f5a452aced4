/*
 * Puts text on a sprite font after applying a display mode and a number format, and shrinks it if
 * it must fit a box. SetText is the way in: it formats, writes, and then calls FitIntoBox when
 * scaleToArea is set. The font component is looked up on first use, and its original scale is kept
 * in startScale, where zero means not yet taken. Both may therefore happen before the first frame.
 */
#include "game/ui/displays/Label.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteFont.h"

#include <algorithm>

using engine::Vector2;

void Describe(engine::TypeBuilder<Label::TextFormat>& type)
{
    type.Value("Default", Label::TextFormat::Default)
        .Value("Time", Label::TextFormat::Time)
        .Value("Currency", Label::TextFormat::Currency)
        .Value("Int", Label::TextFormat::Int)
        .Value("Float", Label::TextFormat::Float)
        .Value("IntCommaSeparated", Label::TextFormat::IntCommaSeparated);
}

void Label::Describe(engine::TypeBuilder<Label>& type)
{
    type.Field("textDisplayMode", &Label::textDisplayMode)
        .Field("textFormat", &Label::textFormat)
        .Field("scaleToArea", &Label::scaleToArea)
        .Field("limitBoxSize", &Label::limitBoxSize);
}

engine::Ref<engine::SpriteFont> Label::SpriteFont()
{
    if (spriteFont == nullptr)
    {
        spriteFont = GetComponent<engine::SpriteFont>();
    }
    return spriteFont;
}

void Label::OnFirstFrame()
{
    if (startScale == Vector2()) // a text may have been shrunk already
    {
        startScale = SpriteFont()->Scale();
    }
}

// Gives the text as displayed, after mode and format, which may differ from what SetText was
// given.
const std::string& Label::Text()
{
    return SpriteFont()->Text();
}

void Label::SetText(const std::string& text)
{
    // The format reads what the display mode has made of the text, so a mode that leaves no
    // readable number also leaves the text without number formatting.
    SpriteFont()->SetText(
        FormatText(TextUtils::ApplyDisplayMode(text, textDisplayMode), textFormat));
    if (scaleToArea)
    {
        FitIntoBox();
    }
}

// Shrinks the text to the box but never enlarges it beyond startScale. It uses spriteFont
// directly, so SpriteFont() must have run before, as it has in SetText.
void Label::FitIntoBox()
{
    if (startScale == Vector2())
    {
        startScale = spriteFont->Scale();
    }
    // Back to the original scale before measuring; otherwise each new text would be shrunk from
    // the last one's size and could not grow again.
    spriteFont->SetScale(startScale);
    const engine::Vector3 size = spriteFont->Bounds().size;
    const engine::Vector3 scale = Transform().LocalScale();
    if (size.x <= 0.0f || size.y <= 0.0f)
    {
        return; // nothing is written
    }
    // The tighter side decides, and the box grows with the object's own scale. For a box of 4 by 1
    // and a text of 8 by 1 at scale 1, the factors are 0.5 and 1, so the text is halved.
    const float factor =
        std::min(limitBoxSize.x / size.x * scale.x, limitBoxSize.y / size.y * scale.y);
    if (factor < 1.0f)
    {
        spriteFont->SetScale(startScale * factor);
    }
}

// Text that cannot be read as the number a format needs leaves the switch by break and is returned
// unchanged. A readable 0 is still formatted, as the conditions test whether parsing worked, not
// the value.
std::string Label::FormatText(const std::string& text, TextFormat format)
{
    switch (format)
    {
    case TextFormat::Time:
        if (const auto seconds = engine::ParseFloat(text))
        {
            // The number is handed on as seconds.
            return TextUtils::TimeFormater(*seconds);
        }
        break;
    case TextFormat::Currency:
        // Gets the text itself; whether it is a number is not checked here.
        return TextUtils::CurrencyFormater(text);
    case TextFormat::Int:
        if (const auto number = engine::ParseInt(text))
        {
            return std::to_string(*number);
        }
        break;
    case TextFormat::Float:
        if (const auto number = engine::ParseFloat(text))
        {
            return engine::ToFixedText(*number, 2);
        }
        break;
    case TextFormat::IntCommaSeparated:
        if (const auto number = engine::ParseInt(text))
        {
            return engine::ToGroupedText(static_cast<long long>(*number));
        }
        break;
    case TextFormat::Default:
        break;
    }
    return text;
}

// A null label is passed over, so callers can use it for optional labels. The text is set even
// when the label is to be hidden.
void Write(const engine::Ref<Label>& label, const std::string& text, bool isShown)
{
    if (label != nullptr)
    {
        label->SetText(text);
        label->Object().SetActive(isShown);
    }
}
