/*
 * Ties the enumerators of RemoteParamName to the texts they are known by, so that engine code can
 * go from one to the other without a switch of its own. It is a single chain of calls on a builder
 * that the caller hands in, and it keeps no state here.
 */
#include "game/online/RemoteParamName.h"

#include "engine/core/TypeBuilder.h"

// A free function, since an enum can have no member functions, unlike the classes that bring a
// static Describe. The builder's template argument picks this overload, and because that argument
// is a global type, a call from another namespace can still find the function by its argument. It
// therefore has to stay in the same namespace as the enum.
void Describe(engine::TypeBuilder<RemoteParamName>& type)
{
    // Each entry pairs a text with its enumerator, so the text "ENABLE_VARIANTS" stands for 30 and
    // "OFFLINE_LEVELS_COUNT" for 45. The entries run through the enum from 0 to 45 without a gap.
    // The language does not check this: a new enumerator compiles without an entry here, and a
    // misspelt text compiles too, so both places must be changed together. The texts copy the
    // enumerators letter by letter, including the underscore at the end of VIDEO_AD_ITEM_COUNT_
    // and the mixed case of FINISH_SUCCESS_NoAd.
    type.Value("MODE_POPUP_INTERVAL", RemoteParamName::MODE_POPUP_INTERVAL)
        .Value("GAME_PROTECTION_POPUP_INTERVAL", RemoteParamName::GAME_PROTECTION_POPUP_INTERVAL)
        .Value("CRASH_AD_POPUP_INTERVAL", RemoteParamName::CRASH_AD_POPUP_INTERVAL)
        .Value("END_GAME_AD_INTERVAL", RemoteParamName::END_GAME_AD_INTERVAL)
        .Value("DISABLE_CONFIG_GESTURE", RemoteParamName::DISABLE_CONFIG_GESTURE)
        .Value("ENABLE_FPS", RemoteParamName::ENABLE_FPS)
        .Value("PERFORMANCE_CLASS_REDEFINE", RemoteParamName::PERFORMANCE_CLASS_REDEFINE)
        .Value("DISABLE_CURRENCY_CRASH_POPUP", RemoteParamName::DISABLE_CURRENCY_CRASH_POPUP)
        .Value("VIDEO_AD_ITEM_COUNT_", RemoteParamName::VIDEO_AD_ITEM_COUNT_)
        .Value("AD_ICON_BANNER_REPLACE_INTERVAL", RemoteParamName::AD_ICON_BANNER_REPLACE_INTERVAL)
        .Value("STARTING_CURRENCY_COUNT", RemoteParamName::STARTING_CURRENCY_COUNT)
        .Value("MORE_TIME_IAP_INCREASE", RemoteParamName::MORE_TIME_IAP_INCREASE)
        .Value("CONTINUE_TIME_INCREASE", RemoteParamName::CONTINUE_TIME_INCREASE)
        .Value("PM_INTERACTIVE_ICON_KILL", RemoteParamName::PM_INTERACTIVE_ICON_KILL)
        .Value("GAME_CONFIG_TIME_LIMIT_MULTIPLAYER",
               RemoteParamName::GAME_CONFIG_TIME_LIMIT_MULTIPLAYER)
        .Value("CRASH_CONTINUE_TIME_BONUS", RemoteParamName::CRASH_CONTINUE_TIME_BONUS)
        .Value("FIRST_START_MENUS_SKIP", RemoteParamName::FIRST_START_MENUS_SKIP)
        .Value("GAME_MODE_BUTTONS_ORDER", RemoteParamName::GAME_MODE_BUTTONS_ORDER)
        .Value("ENABLE_TIME_REWIND", RemoteParamName::ENABLE_TIME_REWIND)
        .Value("RATE_THIS_APP_FROM_BACKGROUND_INTERVAL",
               RemoteParamName::RATE_THIS_APP_FROM_BACKGROUND_INTERVAL)
        .Value("DISPLAY_BUILD_INFO", RemoteParamName::DISPLAY_BUILD_INFO)
        .Value("ENABLE_DEFAULT_BACKGROUND_BEHAVIOUR",
               RemoteParamName::ENABLE_DEFAULT_BACKGROUND_BEHAVIOUR)
        .Value("POPUP_TIME_LIMIT", RemoteParamName::POPUP_TIME_LIMIT)
        .Value("ZEZIRAZE_MIN_CRASH_PENALTY", RemoteParamName::ZEZIRAZE_MIN_CRASH_PENALTY)
        .Value("FREE_DRIVE_AUTO_ADVERT_INTERVAL", RemoteParamName::FREE_DRIVE_AUTO_ADVERT_INTERVAL)
        .Value("VIDEO_AD_CURRENCY_REWARD", RemoteParamName::VIDEO_AD_CURRENCY_REWARD)
        .Value("REWARD_FACEBOOK", RemoteParamName::REWARD_FACEBOOK)
        .Value("REWARD_TWITTER", RemoteParamName::REWARD_TWITTER)
        .Value("REWARD_RATE_ME", RemoteParamName::REWARD_RATE_ME)
        .Value("END_GAME_BUY_NEXT_VEHICLE_POPUP_INTERVAL",
               RemoteParamName::END_GAME_BUY_NEXT_VEHICLE_POPUP_INTERVAL)
        .Value("ENABLE_VARIANTS", RemoteParamName::ENABLE_VARIANTS)
        .Value("SET_MENU_VARIANT", RemoteParamName::SET_MENU_VARIANT)
        .Value("SET_GAME_VARIANT", RemoteParamName::SET_GAME_VARIANT)
        .Value("SET_COMMON_VARIANT", RemoteParamName::SET_COMMON_VARIANT)
        .Value("DAILY_REWARD_DELAY", RemoteParamName::DAILY_REWARD_DELAY)
        .Value("GIFT_NOTIFICATION_TXT", RemoteParamName::GIFT_NOTIFICATION_TXT)
        .Value("DAILY_REWARD_MULTIPLIER", RemoteParamName::DAILY_REWARD_MULTIPLIER)
        .Value("REWARD_TYPE", RemoteParamName::REWARD_TYPE)
        .Value("DAILY_LOGIN_REWARD", RemoteParamName::DAILY_LOGIN_REWARD)
        .Value("FINISH_SUCCESS_NoAd", RemoteParamName::FINISH_SUCCESS_NoAd)
        .Value("FINISH_SUCCESS_AdInterval", RemoteParamName::FINISH_SUCCESS_AdInterval)
        .Value("FINISH_FAIL_NoAd", RemoteParamName::FINISH_FAIL_NoAd)
        .Value("FINISH_FAIL_AdInterval", RemoteParamName::FINISH_FAIL_AdInterval)
        .Value("MENU_VIDEO_DELAY", RemoteParamName::MENU_VIDEO_DELAY)
        .Value("CHECK_ONLINE_CONNECTION", RemoteParamName::CHECK_ONLINE_CONNECTION)
        .Value("OFFLINE_LEVELS_COUNT", RemoteParamName::OFFLINE_LEVELS_COUNT);
}
