/*
 * Starts a level that needs no driving and lets it end after a tap on the target. The tap sets
 * gotTapped, CanEndGame reports it, and EndGame gives back the cabin camera before it ends a step
 * or the level. Loading and resetting both clear the flag, so an old tap cannot end a new round.
 */
#include "game/mission/binoculars/ClickableTarget.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/mission/OnObjectAnimationPlayer.h"
#include "game/mission/binoculars/Binoculars.h"
#include "game/mission/binoculars/BinocularsCameraCollider.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Gameplay::GameManager;

void ClickableTarget::Describe(engine::TypeBuilder<ClickableTarget>& type)
{
    type.Base<GameFinishMonitor>();
}

void ClickableTarget::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &ClickableTarget::BeginLooking);
    }
}

void ClickableTarget::BeginLooking()
{
    gotTapped = false;
    GameManager& level = *GameManager::Instance();
    level.Vehicle()->StartEngine();
    level.StartGame(); // nobody steps on the throttle here
}

void ClickableTarget::EndGame()
{
    if (const auto surface = BinocularsCameraCollider::Instance())
    {
        surface->SwitchCamera();
    }
    // False means that no further step took over, so the level itself ends.
    if (!OnObjectAnimationPlayer::EndStep(*this))
    {
        GameFinishMonitor::EndGame();
    }
}

void ClickableTarget::ResetObjectState()
{
    GameFinishMonitor::ResetObjectState();
    gotTapped = false;
}

void MoveToBinoculars::OnFirstFrame()
{
    // Copies the position once and leaves the rotation; without binoculars the object stays where
    // it is.
    if (const engine::Ref<Binoculars> binoculars = engine::Find<Binoculars>())
    {
        Transform().SetPosition(binoculars->Transform().Position());
    }
}
