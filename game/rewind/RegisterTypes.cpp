/*
 * Adds the types of the rewind feature to the engine's registry, under the module name "Game".
 * What a type exposes is not said here but in its Describe: a static method in a class such as
 * Poping, a free function for an enum such as RecorderState.
 */
#include "game/rewind/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/rewind/AnimationStateRecorder.h"
#include "game/rewind/AnimatorStateRecorder.h"
#include "game/rewind/AudioSourceStateRecorder.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/rewind/ReplayView.h"
#include "game/rewind/RewindCommands.h"
#include "game/rewind/RewindPanel.h"
#include "game/rewind/RewindReason.h"
#include "game/rewind/RigidbodyStateRecorder.h"
#include "game/rewind/ghosts/GhostLevelElement.h"
#include "game/rewind/ghosts/GhostManager.h"
#include "game/rewind/ghosts/GhostPlayer.h"
#include "game/rewind/ghosts/GhostRecorder.h"
#include "game/rewind/ghosts/PellorAsyncMultiplayerManager.h"

void RegisterRewindTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Game";
    types.Add<RecorderState>(module);
    types.Add<GameStateRecorder::StopRewindMethod>(module);
    types.Add<GameStateRecorder>(module);
    types.Add<RewindReason>(module);
    // The bases ObjectStateRecorder and IntervalFrameRecorder are not added: they are abstract,
    // and a derived recorder describes the inherited intervals for itself through
    // DescribeIntervals.
    types.Add<RigidbodyStateRecorder>(module);
    types.Add<AudioSourceStateRecorder>(module);
    types.Add<AnimationStateRecorder>(module);
    types.Add<AnimatorStateRecorder>(module);

    types.Add<StartRewindCommand>(module);
    types.Add<StopRewindCommand>(module);
    types.Add<GameRewindSliderBinding>(module);
    types.Add<Poping>(module);
    types.Add<MoveRecordingCommand>(module);
    // An enum that serves as a field's type is added as well: MoveCameraTargetCommand::ButtonAxis
    // holds this one, as StopRewindCommand::stopMethod holds the StopRewindMethod above.
    types.Add<CameraDirectionAxis>(module);
    types.Add<DisableGuiCameraButton>(module);
    types.Add<MoveCameraTargetCommand>(module);

    types.Add<RewindMenuController>(module);
    types.Add<RewindPanelAnimationController>(module);
    types.Add<RewindOnDemandAnimationController>(module);
    types.Add<ShowElementWithGameRecorder>(module);
    types.Add<ShowElementWithGameRecorderState>(module);
    types.Add<MakeSpriteTransparentWithGameRecorderState>(module);

    types.Add<PellorGhost::GhostRecord>(module);
    types.Add<PellorGhost::GhostRecordsTable>(module);
    types.Add<PellorGhost::GhostRecorder>(module);
    types.Add<PellorGhost::GhostPlayer>(module);
    types.Add<PellorGhost::GhostManager>(module);
    types.Add<PellorGhost::GhostLevelElement>(module);
    types.Add<PellorGhost::GhostTrigger>(module);
    types.Add<PluginAgents::PellorAsyncMultiplayer::ShowElementWithPellorAsyncMultiplayerAvailable>(
        module);
    types.Add<PluginAgents::PellorAsyncMultiplayer::StartPellorAsyncMultiplayerGameCommand>(module);
}
