/*
 * Merges the still meshes below a component's object, at one of two moments. Two of the components
 * do it in their first frame; the third waits in a routine for the level manager and then merges
 * anew at each LevelLoaded.
 */
#include "game/level/StaticBatching.h"

#include "engine/core/Routine.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/StaticBatching.h"
#include "game/level/GameManager.h"

namespace VorurazIvoz::Gameplay
{

void RuntimeBatching::Describe(engine::TypeBuilder<RuntimeBatching>&) {}

void RuntimeBatching::OnFirstFrame()
{
    engine::CombineStaticMeshes(Object());
}

void StaticBatchingAfterLevelLoaded::Describe(engine::TypeBuilder<StaticBatchingAfterLevelLoaded>&)
{
}

void StaticBatchingAfterLevelLoaded::OnFirstFrame()
{
    engine::CombineStaticMeshes(Object());
}

void StaticBatchingAfterLevelLoadedObstacles::Describe(
    engine::TypeBuilder<StaticBatchingAfterLevelLoadedObstacles>&)
{
}

void StaticBatchingAfterLevelLoadedObstacles::OnCreate()
{
    StartRoutine(WaitForLevel());
}

engine::Routine StaticBatchingAfterLevelLoadedObstacles::WaitForLevel()
{
    // OnCreate may run before there is a manager, so the wait goes on from frame to frame;
    // subscribing at once would then go through null.
    while (GameManager::Instance() == nullptr)
    {
        co_await engine::EndOfFrame();
    }
    GameManager::Instance()->LevelLoaded.Add(
        this, &StaticBatchingAfterLevelLoadedObstacles::HandleLevelLoaded);
}

void StaticBatchingAfterLevelLoadedObstacles::HandleLevelLoaded()
{
    engine::CombineStaticMeshes(Object());
}

} // namespace VorurazIvoz::Gameplay
