/*
 * Pairs each PrefNamesInt value with its name for the engine's type description. The numbers come
 * from the enum itself, so only the spelling is decided here. RegisterSavingTypes adds the enum to
 * the type registry together with PrefNames, which is described in the same way.
 */
#include "game/saving/PrefNamesInt.h"

#include "engine/core/TypeBuilder.h"

// Found through its parameter type: each described enum has its own overload of Describe, declared
// beside the enum, so the header can do with a forward declaration of TypeBuilder.
void Describe(engine::TypeBuilder<PrefNamesInt>& type)
{
    // Each text must match its enumerator letter by letter, since the names serve as preference
    // keys: a respelled one leaves the number stored under the old key unread. The compiler does
    // not notice an enumerator that is missing here, so a new one has to be added in both places.
    type.Value("Default", PrefNamesInt::Default)
        .Value("GameMode", PrefNamesInt::GameMode)
        .Value("GameDifficulty", PrefNamesInt::GameDifficulty)
        .Value("PenalizeCollisions", PrefNamesInt::PenalizeCollisions)
        .Value("GearBoxState", PrefNamesInt::GearBoxState)
        .Value("ManualGearBox", PrefNamesInt::ManualGearBox)
        .Value("CameraSetting", PrefNamesInt::CameraSetting)
        .Value("CarType", PrefNamesInt::CarType)
        .Value("CameraType", PrefNamesInt::CameraType)
        .Value("WasHelpOpened", PrefNamesInt::WasHelpOpened)
        .Value("DisableAds", PrefNamesInt::DisableAds)
        .Value("RunsCount", PrefNamesInt::RunsCount)
        .Value("DoneVIP", PrefNamesInt::DoneVIP)
        .Value("AutoLoadCarSettings", PrefNamesInt::AutoLoadCarSettings)
        .Value("StarCount", PrefNamesInt::StarCount)
        .Value("CrashCountSincePopup", PrefNamesInt::CrashCountSincePopup)
        .Value("CrashCountSinceAd", PrefNamesInt::CrashCountSinceAd)
        .Value("RetryCountSinceModePopup", PrefNamesInt::RetryCountSinceModePopup)
        .Value("WasPromptDisplayed", PrefNamesInt::WasPromptDisplayed)
        .Value("WasCrossPromoDisplayed", PrefNamesInt::WasCrossPromoDisplayed)
        .Value("SteeringHand", PrefNamesInt::SteeringHand)
        .Value("SteeringType", PrefNamesInt::SteeringType)
        .Value("RateMeCompleted", PrefNamesInt::RateMeCompleted)
        .Value("CrashCountSinceAdPopup", PrefNamesInt::CrashCountSinceAdPopup)
        .Value("UseAdPopupInterval", PrefNamesInt::UseAdPopupInterval)
        .Value("BannerAdvertIconInterval", PrefNamesInt::BannerAdvertIconInterval)
        .Value("OutOfTimeCountSincePopup", PrefNamesInt::OutOfTimeCountSincePopup)
        .Value("OutOfTimeCountSinceAd", PrefNamesInt::OutOfTimeCountSinceAd)
        .Value("WasMenuSkipped", PrefNamesInt::WasMenuSkipped)
        .Value("FirstModeSelectLogged", PrefNamesInt::FirstModeSelectLogged)
        .Value("WasCloudInfoDisplayed", PrefNamesInt::WasCloudInfoDisplayed)
        .Value("IsTwitterFollowed", PrefNamesInt::IsTwitterFollowed)
        .Value("IsFacebookLiked", PrefNamesInt::IsFacebookLiked)
        .Value("EndGameBuyNextVehiclePopupSkippedCount",
               PrefNamesInt::EndGameBuyNextVehiclePopupSkippedCount)
        .Value("WasRatePopupDisplayed", PrefNamesInt::WasRatePopupDisplayed)
        .Value("WasAppRated", PrefNamesInt::WasAppRated);
}
