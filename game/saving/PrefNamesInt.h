/*
 * Numbers the whole-number preferences and declares the function that gives the engine their
 * names.
 */
#pragma once

#include <cstdint>

namespace engine
{
// Declared only, so that users of the enum need not include the type builder.
template <class T>
class TypeBuilder;
}

/// Preferences that are whole numbers. The names are the keys; some scene files hold the numbers.
enum class PrefNamesInt : std::int32_t
{
    // Numbers are written out because scene files refer to them. Inserting, reordering or reusing
    // one would make such a file mean another preference; a new entry goes last, with 36.
    Default = 0,
    GameMode = 1,
    GameDifficulty = 2,
    PenalizeCollisions = 3,
    GearBoxState = 4,
    ManualGearBox = 5,
    CameraSetting = 6,
    CarType = 7,
    CameraType = 8,
    WasHelpOpened = 9,
    DisableAds = 10,
    RunsCount = 11,
    DoneVIP = 12,
    AutoLoadCarSettings = 13,
    StarCount = 14,
    CrashCountSincePopup = 15,
    CrashCountSinceAd = 16,
    RetryCountSinceModePopup = 17,
    WasPromptDisplayed = 18,
    WasCrossPromoDisplayed = 19,
    SteeringHand = 20,
    SteeringType = 21,
    RateMeCompleted = 22,
    CrashCountSinceAdPopup = 23,
    UseAdPopupInterval = 24,
    BannerAdvertIconInterval = 25,
    OutOfTimeCountSincePopup = 26,
    OutOfTimeCountSinceAd = 27,
    WasMenuSkipped = 28,
    FirstModeSelectLogged = 29,
    WasCloudInfoDisplayed = 30,
    IsTwitterFollowed = 31,
    IsFacebookLiked = 32,
    EndGameBuyNextVehiclePopupSkippedCount = 33,
    WasRatePopupDisplayed = 34,
    WasAppRated = 35
};

// Must name each enumerator above; extend it together with the enum.
void Describe(engine::TypeBuilder<PrefNamesInt>& type);
