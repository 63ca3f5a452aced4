/*
 * Enters the mission types in the engine's type registry, under one module name.
 * RegisterMissionTypes is a flat run of Add calls, without branches or a result, and the types are
 * grouped by theme. Types nested in a class stand before that class, either in the first block or
 * directly above it. Since a type is named as a template argument, some include above has to
 * declare it, and that header doesn't always carry the type's name.
 */
#include "game/mission/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/mission/AnimationManager.h"
#include "game/mission/BusStop.h"
#include "game/mission/Checkpoint.h"
#include "game/mission/ComicButtons.h"
#include "game/mission/DelayStart.h"
#include "game/mission/DolphinBehaviour.h"
#include "game/mission/DownTimer.h"
#include "game/mission/EmergencyCheckpoint.h"
#include "game/mission/Evacuee.h"
#include "game/mission/Explosive.h"
#include "game/mission/FBXWaypointVisual.h"
#include "game/mission/Fire.h"
#include "game/mission/Flood.h"
#include "game/mission/FloodWave.h"
#include "game/mission/FrameVisual.h"
#include "game/mission/FrameVisualSquare.h"
#include "game/mission/HideWhenBinocularsActive.h"
#include "game/mission/LabeledWaypoint.h"
#include "game/mission/LadderPassenger.h"
#include "game/mission/LevelAnimation.h"
#include "game/mission/Mine.h"
#include "game/mission/MissionRecorders.h"
#include "game/mission/ObjectSoundManager.h"
#include "game/mission/OnObjectAnimationPlayer.h"
#include "game/mission/ParticleWaypointVisual.h"
#include "game/mission/ParticleWaypointVisualBuoy.h"
#include "game/mission/ParticleWaypointVisualCircle.h"
#include "game/mission/ParticleWaypointVisualColumn.h"
#include "game/mission/ParticleWaypointVisualLetter.h"
#include "game/mission/Passengers.h"
#include "game/mission/PointOfInterest.h"
#include "game/mission/PointsOfInterestManager.h"
#include "game/mission/ShipSinking.h"
#include "game/mission/StepTime.h"
#include "game/mission/StoryLevelElement.h"
#include "game/mission/StoryLineWindow.h"
#include "game/mission/StoryManager.h"
#include "game/mission/StoryMissionDecription.h"
#include "game/mission/Tide.h"
#include "game/mission/TsunamiCamera.h"
#include "game/mission/VehiclePlacement.h"
#include "game/mission/VehicleVisualPlacement.h"
#include "game/mission/WaterCannon.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointGroup.h"
#include "game/mission/WaypointManager.h"
#include "game/mission/achievements/AchievementManager.h"
#include "game/mission/ambient/Ambience.h"
#include "game/mission/ambient/AmbientObjects.h"
#include "game/mission/binoculars/Binoculars.h"
#include "game/mission/binoculars/BinocularsCameraCollider.h"
#include "game/mission/binoculars/ClickableTarget.h"
#include "game/mission/finishes/BoatZoneFinish.h"
#include "game/mission/finishes/EnterZoneFinish.h"
#include "game/mission/finishes/FollowVehicleFinish.h"
#include "game/mission/finishes/PreciseParkingFinish.h"
#include "game/mission/finishes/TriggerZoneFinish.h"
#include "game/mission/hints/HintsBorderVariant.h"
#include "game/mission/hints/HintsBox.h"
#include "game/mission/hints/HintsManager.h"
#include "game/mission/hints/HintsTrigger.h"
#include "game/mission/triggers/EndGameTriggerSwitcher.h"
#include "game/mission/triggers/FireworksTrigger.h"
#include "game/mission/triggers/TextTrigger.h"
#include "game/mission/triggers/TriggerObject.h"
#include "game/mission/triggers/TutorialTrigger.h"
#include "game/mission/triggers/VehicleActionTrigger.h"
#include "game/mission/weather/Mist.h"
#include "game/mission/weather/PoolWater.h"
#include "game/mission/weather/RainSystem.h"
#include "game/mission/weather/ScreenDrop.h"

// A new mission type needs two changes here: an include that declares it and an Add call in the
// fitting group. Classes such as PointOfInterest describe themselves in a static member, whereas
// its enum POIModel is described by a free function named Describe.
void RegisterMissionTypes(engine::TypeRegistry& types)
{
    // The view refers to a string literal, whose characters last as long as the program, so it
    // stays valid after this function has returned.
    constexpr std::string_view module = "Game";
    // Nested types and enums come first; their outer classes, such as LabeledWaypoint,
    // WaypointGroup and DolphinBehaviour, follow in the blocks below.
    types.Add<LabeledWaypoint::Message>(module);
    types.Add<WaypointGroup::VisitMode>(module);
    types.Add<WaypointVisualType>(module);
    types.Add<DolphinBehaviour::MovementMode>(module);
    types.Add<PointOfInterest::POIModel>(module);
    types.Add<VorurazIvoz::Story::StoryManager::DialogType>(module);
    // These three belong together: a StoryData holds arrays of shared pointers to LineData and
    // AvatarTextures. They set their registered names themselves, in their Describe functions,
    // with a plus sign between outer and nested type.
    types.Add<VorurazIvoz::Story::StoryLevelElement::LineData>(module);
    types.Add<VorurazIvoz::Story::StoryLevelElement::AvatarTextures>(module);
    types.Add<VorurazIvoz::Story::StoryLevelElement::StoryData>(module);

    types.Add<Checkpoint>(module);
    types.Add<FBXWaypointVisual>(module);
    types.Add<FrameVisual>(module);
    types.Add<FrameVisualSquare>(module);
    types.Add<LabeledWaypoint>(module);
    types.Add<ParticleWaypointVisual>(module);
    types.Add<ParticleWaypointVisualBuoy>(module);
    types.Add<ParticleWaypointVisualCircle>(module);
    types.Add<ParticleWaypointVisualColumn>(module);
    types.Add<ParticleWaypointVisualLetter>(module);
    types.Add<VehiclePlacement>(module);
    types.Add<VehicleVisualPlacement>(module);
    types.Add<Waypoint>(module);
    types.Add<WaypointGroup>(module);
    types.Add<WaypointManager>(module);
    types.Add<AnimationManager>(module);
    types.Add<BusStop>(module);
    // Neither of the two comic buttons has an include of its own name, so an include that seems to
    // serve no entry may still be needed by one.
    types.Add<SkipAnimationButton>(module);
    types.Add<EndAnimationButton>(module);
    types.Add<DelayStart>(module);
    types.Add<DolphinBehaviour>(module);
    types.Add<DownTimer>(module);
    types.Add<EmergencyCheckpoint>(module);
    types.Add<Evacuee>(module);
    types.Add<Explosive>(module);
    types.Add<Fire>(module);
    types.Add<Flood>(module);
    types.Add<FloodWave>(module);
    types.Add<HideWhenBinocularsActive>(module);
    types.Add<LadderPassenger>(module);
    types.Add<LevelAnimation>(module);
    // Mine lies in a namespace and MineManager in none. The qualification has to match the
    // declaration, so a prefix can't simply be copied from the entry beside it.
    types.Add<VorurazIvoz::Levels::Mines::Mine>(module);
    types.Add<MineManager>(module);
    types.Add<ObjectSoundManager>(module);
    types.Add<OnObjectAnimationPlayer>(module);
    types.Add<Passengers>(module);
    // PointOfInterest is a LevelElement and its manager a plain engine::Component, yet both are
    // added by the same call.
    types.Add<PointOfInterest>(module);
    types.Add<PointsOfInterestManager>(module);
    // ShipSinking describes just its flames as a field. Its other two settings, isBurning and
    // timeAfloat, pass through the element parameters, so a look at Describe alone doesn't show
    // all that is stored.
    types.Add<ShipSinking>(module);
    // The Describe of StepTime is empty; its one setting, share, passes through the element
    // parameters.
    types.Add<StepTime>(module);
    types.Add<Tide>(module);
    types.Add<TsunamiCamera>(module);
    types.Add<WaterCannon>(module);
    // The dialogue of this element isn't among its described fields either: it is read and written
    // as two StoryData objects under "dialogStartData" and "dialogData".
    types.Add<VorurazIvoz::Story::StoryLevelElement>(module);
    // The window takes its reading speed and shortest line time from StoryManager::Instance(), so
    // it can't play a message without the manager added next.
    types.Add<VorurazIvoz::Story::StoryLineWindow>(module);
    types.Add<VorurazIvoz::Story::StoryManager>(module);
    types.Add<VorurazIvoz::Story::StorySkipButtonCommand>(module);
    types.Add<VorurazIvoz::Story::StoryMissionDecription>(module);
    types.Add<VorurazIvoz::Story::CloseMenuMissionDescription>(module);

    types.Add<VorurazIvoz::Levels::PreciseParkingFinish>(module);
    types.Add<VorurazIvoz::Levels::EnterZoneFinish>(module);
    types.Add<VorurazIvoz::Levels::TriggerZoneFinish>(module);
    types.Add<VorurazIvoz::Levels::BoatZoneFinish>(module);
    // Here the nested type stands directly above its class instead of in the first block, as
    // HumanAnimatorController::Mode does further down.
    types.Add<VorurazIvoz::Levels::FollowVehicleFinish::GameFinishType>(module);
    types.Add<VorurazIvoz::Levels::FollowVehicleFinish>(module);

    types.Add<Binoculars>(module);
    types.Add<BinocularsCameraCollider>(module);
    types.Add<ClickableTarget>(module);
    types.Add<MoveToBinoculars>(module);

    // HintType is nested in LevelHint, while the next entry is LevelHintAsset, a different type
    // with a similar name.
    types.Add<Hints::LevelHint::HintType>(module);
    types.Add<Hints::LevelHintAsset>(module);
    types.Add<Hints::HintsManager>(module);
    types.Add<Hints::HintsTrigger>(module);
    types.Add<Hints::HintsBorderVariant>(module);
    // Unlike the hint types above it, HintsBox is declared outside the Hints namespace.
    types.Add<HintsBox>(module);

    types.Add<EndGameTrigger>(module);
    types.Add<EndGameWarningTrigger>(module);
    types.Add<EndGameTriggerSwitcher>(module);
    types.Add<FireworksTrigger>(module);
    types.Add<TutorialTrigger>(module);
    types.Add<TextTrigger>(module);
    types.Add<TriggerObject>(module);
    types.Add<UniversalTrigger>(module);
    types.Add<BridgeTrigger>(module);

    // The weather types are spread over namespaces: Mist has none, the rain and drop types share
    // one, and PoolWater has another.
    types.Add<Mist>(module);
    types.Add<VorurazIvoz::Weather::RainSystem>(module);
    types.Add<VorurazIvoz::Weather::ScreenDrop>(module);
    types.Add<VorurazIvoz::Weather::GlassDrop>(module);
    types.Add<Orvanta::Gaming::Engine::PoolWater>(module);

    // Apart from Ambience, the types of this block have no include of their own name; check where
    // they are declared before removing a header.
    types.Add<HumanAnimatorController::Mode>(module);
    types.Add<HumanAnimatorController>(module);
    types.Add<FlareBrightnessDistance>(module);
    types.Add<RotateObject>(module);
    types.Add<AnimatorRandom>(module);
    types.Add<AudioRandomPlay>(module);
    types.Add<Ambience>(module);

    types.Add<VorurazIvoz::Achievements::OpenAchievementsCommand>(module);
    types.Add<VorurazIvoz::Achievements::RegisterAchievementCommand>(module);

    // The recorders close the list. Two of them lie in GameStateRecording and the others in no
    // namespace; PointOfInterestRecorder lacks the "State" of the other names, so a search for
    // "StateRecorder" misses it.
    types.Add<GameStateRecording::CheckpointStateRecorder>(module);
    types.Add<GameStateRecording::WaypointStateRecorder>(module);
    types.Add<EmergencyCheckpointStateRecorder>(module);
    types.Add<PointOfInterestRecorder>(module);
    types.Add<BusStopStateRecorder>(module);
    types.Add<RainStateRecorder>(module);
    types.Add<FloodStateRecorder>(module);
    types.Add<TriggerZoneFinishStateRecorder>(module);
}
