/*
 * Turns times, numbers and texts into the form in which they are shown.
 */
#include "game/ui/TextUtils.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"

#include <cstdio>

void Describe(engine::TypeBuilder<TextDisplayMode>& type)
{
    type.Value("Default", TextDisplayMode::Default)
        .Value("Uppercase", TextDisplayMode::Uppercase)
        .Value("Lowercase", TextDisplayMode::Lowercase);
}

std::string TextUtils::TimeFormater(float spanSeconds)
{
    const int milliseconds = engine::RoundToInt(double{spanSeconds} * 1000.0);
    // 3725.5 s are 3725500 ms, or 62 minutes, of which 2 are left after the whole hour: "2:05.50".
    const int minutes = milliseconds / 60'000 % 60;
    // Without abs, a negative span would put a minus sign in the middle of the text as well.
    const int seconds = std::abs(milliseconds / 1000 % 60);
    const int hundredths = std::abs(milliseconds % 1000 / 10);
    // The longest text is "-59:59.99", so 16 characters are enough.
    char text[16];
    std::snprintf(text, sizeof(text), "%d:%02d.%02d", minutes, seconds, hundredths);
    return text;
}

std::string TextUtils::IntFormater(float val)
{
    return engine::ToGroupedText(engine::Round(val), 0);
}

std::string TextUtils::ApplyDisplayMode(std::string text, TextDisplayMode displayMode)
{
    switch (displayMode)
    {
    case TextDisplayMode::Uppercase:
        return engine::ToUpper(text);
    case TextDisplayMode::Lowercase:
        return engine::ToLower(text);
    default:
        return text;
    }
}
