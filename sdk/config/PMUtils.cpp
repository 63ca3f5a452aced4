/*
 * Collects stateless helpers for random text, stored dates, screen measures and GUI styles.
 * Measures are portions of the current screen, read anew at each call, so results go stale when
 * the screen turns or changes size. The style functions build on one another, each adding to a
 * copy, so neither the style passed in nor the skin is altered.
 */
#include "sdk/config/PMUtils.h"

#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "engine/render/Screen.h"
#include "engine/scene/Preferences.h"
#include "sdk/config/device/DeviceInfo.h"

#include <algorithm>

using namespace engine;

std::string PMUtils::RandomString(int length)
{
    constexpr std::string_view characters =
        "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
    Random& random = *World::Current().Outside().random;
    std::string text;
    // A length of zero or less gives an empty text.
    for (int index = 0; index < length; ++index)
    {
        text += characters[random.Int(0, static_cast<int>(characters.size()))];
    }
    return text;
}

void PMUtils::PlayerPrefsSetDate(const std::string& key, DateTime date)
{
    Preferences().SetText(key, ToText(date, storedDate));
}

DateTime PMUtils::PlayerPrefsGetDate(const std::string& key, DateTime otherwise)
{
    const std::string text = Preferences().GetText(key);
    // A missing date and one that cannot be parsed both end in the default.
    return text.empty() ? otherwise : ParseDate(text).value_or(otherwise);
}

std::string PMUtils::GetProvidersDataFilePath(const std::string& platform)
{
    return "PluginManager/common/pm_" + platform + "_providers_data";
}

bool PMUtils::IsHDScreen()
{
    constexpr int ordinarySide = 768; // pixels
    // The shorter side decides, so turning the device changes nothing: 1280 by 768 is not HD, 1280
    // by 800 is.
    return std::min(Screen::Width(), Screen::Height()) > ordinarySide;
}

bool PMUtils::IsLandscape()
{
    // A square screen counts as portrait.
    return Screen::Width() > Screen::Height();
}

int PMUtils::GetPixelWidth(float screenWidthPortion)
{
    // Fractions are cut off, not rounded: half of 1125 pixels is 562.
    return TruncateToInt(static_cast<float>(Screen::Width()) * screenWidthPortion);
}

int PMUtils::GetPixelHeight(float screenHeightPortion)
{
    return TruncateToInt(static_cast<float>(Screen::Height()) * screenHeightPortion);
}

Rect PMUtils::MakeRect(float x, float y, float width, float height, bool noRoundToInt)
{
    const auto screenWidth = static_cast<float>(Screen::Width());
    const auto screenHeight = static_cast<float>(Screen::Height());
    Rect rect{screenWidth * x, screenHeight * y, screenWidth * width, screenHeight * height};
    if (!noRoundToInt)
    {
        // Only the corner is cut to whole pixels; width and height may keep a fraction. On a
        // screen 1125 wide, x and width of 0.5 give 562 and 562.5.
        rect.x = static_cast<float>(GetPixelWidth(x));
        rect.y = static_cast<float>(GetPixelHeight(y));
    }
    return rect;
}

GuiStyle PMUtils::CreateStyle(GuiStyle baseStyle)
{
    // Replaces the font size and wrapping of the base style; everything else in it is kept.
    baseStyle.fontSize = DeviceInfo::GetFontSizeForGUI();
    baseStyle.hasWordWrap = true;
    return baseStyle;
}

GuiStyle PMUtils::CreateStyle(const GuiStyle& baseStyle, Colour textColour, GuiAlign alignment)
{
    GuiStyle style = CreateStyle(baseStyle);
    style.SetTextColour(textColour);
    style.alignment = alignment;
    return style;
}

GuiStyle PMUtils::CreateStyle(const GuiStyle& baseStyle, Colour fill, Colour textColour,
                              GuiAlign alignment)
{
    GuiStyle style = CreateStyle(baseStyle, textColour, alignment);
    // The same fill goes to all four looks, so the background does not change when the control is
    // touched.
    for (GuiLook* look : {&style.normal, &style.hovered, &style.pressed, &style.onNormal})
    {
        look->fill = fill;
    }
    return style;
}

GuiStyle PMUtils::CreateBackgroundBoxStyle(Colour colour, float opacity)
{
    GuiStyle style = GuiSkin::Current().box;
    // The opacity replaces the colour's own alpha rather than scaling it.
    colour.a = opacity;
    style.normal.fill = colour;
    style.onNormal.fill = colour;
    return style;
}

GuiStyle PMUtils::CreateVerticalScrollbarStyle(float widthRatio)
{
    GuiStyle style = GuiSkin::Current().verticalScrollbar;
    style.fixedWidth = static_cast<float>(Screen::Width()) * widthRatio;
    return style;
}

int PMUtils::GetVerticalScrollbarThumbOptimalHeight()
{
    // Portrait screens are taller, so a smaller portion is enough: a height of 750 in landscape
    // gives 67 pixels, 1280 in portrait gives 76.
    return GetPixelHeight(IsLandscape() ? 0.09f : 0.06f);
}
