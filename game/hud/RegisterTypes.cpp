/*
 * Enters the HUD's components in the type registry, together with the enums, structs and helper
 * classes among them, all under one module name. Every type is named as a template argument, so a
 * new entry needs the header that declares it above.
 */
#include "game/hud/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/hud/BrakingMeter.h"
#include "game/hud/CheckPointCounter.h"
#include "game/hud/CollectedCoinsDisplay.h"
#include "game/hud/ComfortBar.h"
#include "game/hud/CrashInvulnerabilityIndicator.h"
#include "game/hud/FireBar.h"
#include "game/hud/FollowIndicator.h"
#include "game/hud/GaugeColumn.h"
#include "game/hud/HUDElementAnimationController.h"
#include "game/hud/LevelDescription.h"
#include "game/hud/LevelLabels.h"
#include "game/hud/LoadingIndicator.h"
#include "game/hud/MessageBubble.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/hud/MessageLabel.h"
#include "game/hud/MessageManager.h"
#include "game/hud/MessageStyle.h"
#include "game/hud/ParkingIndicator.h"
#include "game/hud/ProgressBar.h"
#include "game/hud/ProgressBarSteady.h"
#include "game/hud/SpeedMeter.h"
#include "game/hud/StarsBar.h"
#include "game/hud/TargetTime.h"
#include "game/hud/TimeProgressBar.h"
#include "game/hud/TranslatePosition.h"
#include "game/hud/TsunamiBar.h"
#include "game/hud/radar/MRMap.h"
#include "game/hud/radar/MRRadar.h"
#include "game/hud/radar/MRRadarPointer.h"

// The entries are sorted by name with case ignored, which puts MessageStyle before
// MRCameraFollowAfterTarget; the last one sorts under its namespace.
void RegisterHudTypes(engine::TypeRegistry& types)
{
    // Views a string literal, which lives as long as the program, so the text stays valid after
    // this function returns.
    constexpr std::string_view module = "Game";
    types.Add<BrakingMeter>(module);
    types.Add<CheckPointCounter>(module);
    types.Add<CollectedCoinsDisplay>(module);
    types.Add<ComfortBar>(module);
    types.Add<CrashInvulnerabilityIndicator>(module);
    types.Add<FireBar>(module);
    types.Add<FollowIndicator>(module);
    types.Add<GaugeColumn>(module);
    types.Add<HUDElementAnimationController>(module);
    types.Add<LevelDescription>(module);
    types.Add<MessageBubble>(module);
    types.Add<MessageDisplayManager>(module);
    // An enum, not a component: the type of the icon field in MessageStyle, which is a plain
    // struct and has its own entry below.
    types.Add<MessageIcon>(module);
    types.Add<MessageLabel>(module);
    types.Add<MessageManager>(module);
    types.Add<MessageStyle>(module);
    types.Add<MRCameraFollowAfterTarget>(module);
    types.Add<MRMap>(module);
    // Nested in MRMap and so named through it.
    types.Add<MRMap::MapHelperClass>(module);
    types.Add<MRObjectDetectedOnRadar>(module);
    types.Add<MRRadar>(module);
    types.Add<MRRadarPointer>(module);
    types.Add<ParkingIndicator>(module);
    // This bar and ProgressBarSteady name TimeBar as their base in Describe; the base gets no
    // entry of its own here.
    types.Add<ProgressBar>(module);
    types.Add<ProgressBarSteady>(module);
    types.Add<Radar3DObjectType>(module);
    types.Add<SetGameModeName>(module);
    types.Add<SetGarageVehicleName>(module);
    types.Add<SetLevelName>(module);
    types.Add<SpeedMeter>(module);
    types.Add<StarsBar>(module);
    types.Add<TargetTime>(module);
    types.Add<TimeProgressBar>(module);
    types.Add<TranslatePosition>(module);
    types.Add<TsunamiBar>(module);
    types.Add<VorurazIvoz::UI::LoadingIndicator>(module);
}
