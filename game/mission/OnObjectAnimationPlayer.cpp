/*
 * Leads from the end of a step of a level to the next one. EndStep is the way in: it hands over to
 * the player on the finishing object, or loads the next step at once if there is none.
 * CallAnimation starts the comic, and the manager's events then bring control to
 * HandleAnimationEnded, which loads.
 */
#include "game/mission/OnObjectAnimationPlayer.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameManager.h"
#include "game/mission/AnimationManager.h"

using VorurazIvoz::Gameplay::GameManager;

void OnObjectAnimationPlayer::OnFirstFrame()
{
    if (const engine::Ref<AnimationManager> comics = AnimationManager::Instance())
    {
        comics->AnimationEnded.Add(this, &OnObjectAnimationPlayer::HandleAnimationEnded);
        comics->Faded.Add(this, &OnObjectAnimationPlayer::HandleAnimationEnded);
    }
}

bool OnObjectAnimationPlayer::EndStep(const engine::Component& finish)
{
    if (!GameManager::Instance()->HasNextStep())
    {
        return false;
    }
    if (const auto player = finish.GetComponent<OnObjectAnimationPlayer>())
    {
        player->CallAnimation();
    }
    else
    {
        LoadNextLevel();
    }
    return true;
}

void OnObjectAnimationPlayer::CallAnimation()
{
    calledAnimation = true;
    const engine::Ref<AnimationManager> comics = AnimationManager::Instance();
    if (forceEndLevel || comics == nullptr)
    {
        LoadNextLevel();
    }
    else
    {
        comics->PlayAnimation();
    }
}

void OnObjectAnimationPlayer::HandleAnimationEnded()
{
    if (calledAnimation)
    {
        LoadNextLevel();
        return;
    }
    engine::LogWarning("WARNING: Played animation before it was called?");
    // CallAnimation reads this and loads at once, rather than starting a comic after one has
    // already ended.
    forceEndLevel = true;
}

void OnObjectAnimationPlayer::LoadNextLevel()
{
    GameManager::Instance()->LoadLevel(true);
}
