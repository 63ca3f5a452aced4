/*
 * Asks the derived class each frame, through CanEndGame, whether the level is over, and calls
 * EndGame once when it is. finishTriggered keeps this to a single time until LevelLoaded clears
 * it.
 */
#include "game/mission/finishes/GameFinishMonitor.h"

#include "engine/core/TypeBuilder.h"
#include "game/level/EndGameAnimation.h"
#include "game/level/GameManager.h"
#include "game/mission/WaypointManager.h"

namespace VorurazIvoz::Levels
{

using Gameplay::GameManager;

void GameFinishMonitor::Describe(engine::TypeBuilder<GameFinishMonitor>& type)
{
    type.Base<LevelElement>();
}

void GameFinishMonitor::OnCreate()
{
    LevelElement::OnCreate();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &GameFinishMonitor::HandleLevelLoaded);
    }
}

bool GameFinishMonitor::AllWaypointsVisited()
{
    const engine::Ref<WaypointManager> waypoints = WaypointManager::Instance();
    // A level without a waypoint manager counts as fully driven.
    return waypoints == nullptr || waypoints->VisitedAll();
}

void GameFinishMonitor::HandleLevelLoaded()
{
    finishTriggered = false;
}

void GameFinishMonitor::OnFrame()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // CanEndGame comes last because an override may do more than answer; it is not asked once the
    // finish was triggered.
    if (level == nullptr || !level->IsBeingDriven() || finishTriggered || !CanEndGame())
    {
        return;
    }
    const engine::Ref<EndGameAnimation> animation = level->EndGameAnimation();
    // While an end animation plays the flag stays unset, so the question is asked again next
    // frame.
    if (animation == nullptr || !animation->IsPlaying())
    {
        finishTriggered = true;
        EndGame();
    }
}

void GameFinishMonitor::EndGame()
{
    FinishGame();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->CanCountTimeChange(false);
    }
}

} // namespace VorurazIvoz::Levels
