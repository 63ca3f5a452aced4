#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// What the publisher can change from afar; docs/parameters.md tells what each does. The names are
/// the parameters' keys; the numbers stand in scene files.
enum class RemoteParamName : std::int32_t
{
    MODE_POPUP_INTERVAL = 0,
    GAME_PROTECTION_POPUP_INTERVAL = 1, ///< nobody reads it
    CRASH_AD_POPUP_INTERVAL = 2,
    END_GAME_AD_INTERVAL = 3, ///< nobody reads it
    DISABLE_CONFIG_GESTURE = 4,
    ENABLE_FPS = 5,
    PERFORMANCE_CLASS_REDEFINE = 6,
    DISABLE_CURRENCY_CRASH_POPUP = 7,
    VIDEO_AD_ITEM_COUNT_ = 8,
    AD_ICON_BANNER_REPLACE_INTERVAL = 9, ///< nobody reads it
    STARTING_CURRENCY_COUNT = 10,        ///< nobody reads it
    MORE_TIME_IAP_INCREASE = 11,
    CONTINUE_TIME_INCREASE = 12,
    PM_INTERACTIVE_ICON_KILL = 13,
    GAME_CONFIG_TIME_LIMIT_MULTIPLAYER = 14,
    CRASH_CONTINUE_TIME_BONUS = 15,
    FIRST_START_MENUS_SKIP = 16,
    GAME_MODE_BUTTONS_ORDER = 17,
    ENABLE_TIME_REWIND = 18,
    RATE_THIS_APP_FROM_BACKGROUND_INTERVAL = 19, ///< nobody reads it
    DISPLAY_BUILD_INFO = 20,
    ENABLE_DEFAULT_BACKGROUND_BEHAVIOUR = 21,
    POPUP_TIME_LIMIT = 22,
    ZEZIRAZE_MIN_CRASH_PENALTY = 23, ///< nobody reads it
    FREE_DRIVE_AUTO_ADVERT_INTERVAL = 24,
    VIDEO_AD_CURRENCY_REWARD = 25,
    REWARD_FACEBOOK = 26,
    REWARD_TWITTER = 27,
    REWARD_RATE_ME = 28,
    END_GAME_BUY_NEXT_VEHICLE_POPUP_INTERVAL = 29, ///< nobody reads it
    ENABLE_VARIANTS = 30,
    SET_MENU_VARIANT = 31,
    SET_GAME_VARIANT = 32,
    SET_COMMON_VARIANT = 33,
    DAILY_REWARD_DELAY = 34,
    GIFT_NOTIFICATION_TXT = 35,
    DAILY_REWARD_MULTIPLIER = 36,
    REWARD_TYPE = 37, ///< nobody reads it
    DAILY_LOGIN_REWARD = 38,
    FINISH_SUCCESS_NoAd = 39,
    FINISH_SUCCESS_AdInterval = 40,
    FINISH_FAIL_NoAd = 41,
    FINISH_FAIL_AdInterval = 42,
    MENU_VIDEO_DELAY = 43,
    CHECK_ONLINE_CONNECTION = 44,
    OFFLINE_LEVELS_COUNT = 45
};

void Describe(engine::TypeBuilder<RemoteParamName>& type);
