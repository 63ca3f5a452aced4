/*
 * Plays a sinking animation so that it ends when the time is up, and then fails the level.
 * OnFirstFrame sets the pose and holds it, GameStarted gives it its speed, and OnLateFrame watches
 * for the end. OnDestroy leaves the position in static members, from which the ship of the next
 * step goes on.
 */
#include "game/mission/ShipSinking.h"

#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameManager.h"
#include "game/level/LevelSettings.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;

void ShipSinking::Describe(engine::TypeBuilder<ShipSinking>& type)
{
    type.Base<LevelElement>().Field("flames", &ShipSinking::flames);
}

void ShipSinking::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    elementParameters->Set("isBurning", isBurning);
    elementParameters->Set("timeAfloat", timeAfloat);
}

void ShipSinking::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    ReadParameter("isBurning", isBurning);
    ReadParameter("timeAfloat", timeAfloat);
    if (flames != nullptr)
    {
        flames->SetActive(isBurning);
    }
}

void ShipSinking::OnFirstFrame()
{
    GameManager& level = *GameManager::Instance();
    level.GameStarted.Add(this, &ShipSinking::HandleGameStarted);
    animator = GetComponentInChildren<engine::Animator>();
    if (animator != nullptr)
    {
        SetSpeed(0.0f);
        // The score object identifies the run. The null check matters: an expired lastRun also
        // locks to null, and two nulls would pass for the same run.
        const bool hasSunkBefore = level.Score() != nullptr && level.Score() == lastRun.lock();
        animator->Play(animator->CurrentState().pathHash,
                       hasSunkBefore ? animationNormalizedTime : 0.0f);
    }
}

void ShipSinking::SetSpeed(float speed)
{
    if (animator != nullptr)
    {
        animator->SetFloat("AnimationSpeed", speed);
    }
}

void ShipSinking::HandleGameStarted()
{
    // The clip is one second long.
    const float target = timeAfloat > 0.0f ? timeAfloat : GameManager::Instance()->BestTime();
    // A target of 50 s gives a speed of 0.02; a ship taken over at 0.4 then has 30 s left. Without
    // a target the speed is 0 and the ship stays as it is.
    SetSpeed(target > 0.0f ? 1.0f / target : 0.0f);
}

bool ShipSinking::HasSunk() const
{
    // A normalised time of 1 is the end of the clip. Without an animator the ship can't sink.
    return animator != nullptr && animator->CurrentState().normalisedTime >= 1.0f;
}

void ShipSinking::OnLateFrame()
{
    if (GameManager::Instance()->IsBeingDriven() && HasSunk())
    {
        GameManager::Instance()->PlayEndGameAnimation(GameResult::Failed);
    }
}

void ShipSinking::OnDestroy()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level != nullptr && animator != nullptr)
    {
        animationNormalizedTime = animator->CurrentState().normalisedTime;
        lastRun = level->Score();
    }
    LevelElement::OnDestroy();
}
