/*
 * Ties objects to the life of a level through events of GameManager. DestroyOnGameManagerAwake
 * listens to a static event and can subscribe in OnCreate, before there is an instance. The other
 * two need the instance, so they wait for the first frame and do nothing at all if there is none
 * by then.
 */
#include "game/level/LevelLifeComponents.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "game/level/GameManager.h"

using VorurazIvoz::Gameplay::GameManager;

void DestroyOnGameManagerAwake::OnCreate()
{
    GameManager::InstanceInit.Add(this, &DestroyOnGameManagerAwake::HandleInstanceInit);
}

void DestroyOnGameManagerAwake::HandleInstanceInit()
{
    engine::LogInfo("Game MANAGER AWAKE");
    GameManager::InstanceInit.Remove(this, &DestroyOnGameManagerAwake::HandleInstanceInit);
    engine::Destroy(Object());
}

void DestroyAfterGame::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameRestart.Add(this, &DestroyAfterGame::HandleGameRestart);
    }
}

void DestroyAfterGame::HandleGameRestart()
{
    engine::Destroy(Object());
}

void DisableCameraWhenFinished::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        // The camera has to come on again because the next level may be loaded into the same
        // scene, with this object still there.
        level->LevelLoaded.Add(this, &DisableCameraWhenFinished::HandleLevelLoaded);
        level->GameFinished.Add(this, &DisableCameraWhenFinished::HandleGameFinished);
    }
}

void DisableCameraWhenFinished::HandleLevelLoaded()
{
    GetComponent<engine::Camera>()->SetEnabled(true);
}

void DisableCameraWhenFinished::HandleGameFinished()
{
    GetComponent<engine::Camera>()->SetEnabled(false);
}
