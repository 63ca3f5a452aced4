#pragma once

#include "engine/core/Dictionary.h"
#include "engine/core/Value.h"

#include <functional>
#include <string>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// The small types that the game and the SDK hand to each other.

/// Parameters of the configuration and of analytics events.
using TextDictionary = engine::Dictionary<std::string, std::string>;

/// Where the player is, as the game reports it.
enum class PMGameState
{
    gameplay = 0,
    main_menu = 1,
    store = 2,
};

/// What a configuration can switch on and off.
enum class PMFunctionality
{
    banners = 0,
    interestitials = 1,
    videos = 2,
    more_games = 3,
    offer_walls = 4,
    interactive_icons = 5,
    game_center = 6,
    facebook = 7,
};
inline constexpr int functionalityCount = 8;

/// The interstitials that have a name of their own.
enum class AdVariant
{
    standard = 0,
    background = 1,
    main_menu = 2,
};

void Describe(engine::TypeBuilder<AdVariant>& type);

enum class BannerPosition
{
    bottom_left = 0,
    bottom_center = 1,
    bottom_right = 2,
    up_left = 3,
    up_center = 4,
    up_right = 5,
};

enum class LeaderboardTimeScope
{
    all = 0,
    today = 1,
    week = 2,
};

/// How often a notification comes again; one bit each.
enum class PMCalendarUnit
{
    Never = 0,
    Era = 2,
    Year = 4,
    Month = 8,
    Day = 16,
    Hour = 32,
    Minute = 64,
    Second = 128,
    Week = 256,
    Weekday = 512,
    WeekdayOrdinal = 1024,
    Quarter = 2048,
};

/// A push notification that has arrived.
struct PMPush
{
    std::string text;
    std::string additionalData;
    std::string when; ///< its kind, usually "NORMAL"
    bool isQLNZT = false;
};

// --- Game analytics

enum class GAProgressionStatus
{
    Undefined = 0,
    Start = 1,
    Complete = 2,
    Fail = 3,
};

enum class GAResourceFlowType
{
    Undefined = 0,
    Source = 1,
    Sink = 2,
};

/// Groups of players that reports can be split by.
enum class GADimensionDef1
{
    MusicSettings_On = 0,
    MusicSettings_Off = 1,
    AB_level_test_100818 = 2,
    AB_level_test_100817 = 3,
};

void Describe(engine::TypeBuilder<GADimensionDef1>& type);

enum class GADimensionDef2
{
    test2 = 0,
};

void Describe(engine::TypeBuilder<GADimensionDef2>& type);

enum class GADimensionDef3
{
    test3 = 0,
};

void Describe(engine::TypeBuilder<GADimensionDef3>& type);

// --- Facebook

/// The user who has signed in.
struct PMFacebookInfo
{
    std::string id;
    std::string name;
};

/// The pages that can be liked.
enum class PMFBSite
{
    zentiq = 0,
};

enum class HTTPMethod
{
    GET = 0,
    POST = 1,
};

/// Takes what went wrong with a request, empty when nothing did, and what it has brought, or null.
using FacebookAnswer = std::function<void(const std::string& error, const engine::Value& content)>;
