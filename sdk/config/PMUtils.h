#pragma once

#include "engine/core/Colour.h"
#include "engine/core/DateTime.h"
#include "engine/core/Geometry.h"
#include "engine/gui/GuiStyle.h"

#include <string>

/// Small things that several parts of the SDK do alike.
class PMUtils
{
public:
    /// Letters of both cases and digits, by chance.
    static std::string RandomString(int length);

    /// Keeps a date in the preferences, to the second; unreadable ones give the default.
    static void PlayerPrefsSetDate(const std::string& key, engine::DateTime date);
    static engine::DateTime PlayerPrefsGetDate(const std::string& key, engine::DateTime otherwise);

    /// The resource with the records of a platform's providers: "android", "ios", "amazon" or
    /// "editor".
    static std::string GetProvidersDataFilePath(const std::string& platform);

    // --- The screen, of which the SDK's own screens take parts from 0 to 1

    static bool IsHDScreen();
    static bool IsLandscape();
    static int GetPixelWidth(float screenWidthPortion);
    static int GetPixelHeight(float screenHeightPortion);

    /// The corner lies on a whole pixel unless that is not wanted.
    static engine::Rect MakeRect(float x, float y, float width, float height,
                                 bool noRoundToInt = false);

    // --- Styles of the SDK's own screens

    /// A style with word wrap, in letters that suit the screen.
    static engine::GuiStyle CreateStyle(engine::GuiStyle baseStyle);
    static engine::GuiStyle CreateStyle(const engine::GuiStyle& baseStyle,
                                        engine::Colour textColour, engine::GuiAlign alignment);

    /// The same on a plain background.
    static engine::GuiStyle CreateStyle(const engine::GuiStyle& baseStyle, engine::Colour fill,
                                        engine::Colour textColour, engine::GuiAlign alignment);

    /// The skin's box on a plain colour.
    static engine::GuiStyle CreateBackgroundBoxStyle(engine::Colour colour, float opacity);
    static engine::GuiStyle CreateVerticalScrollbarStyle(float widthRatio);
    static int GetVerticalScrollbarThumbOptimalHeight();
};
