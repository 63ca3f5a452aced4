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
    level.GameFinished.Add(this, &ShipSinking::HandleFinish);
    level.GameRestart.Add(this, &ShipSinking::HandleRestart);
    level.GameStarted.Add(this, &ShipSinking::HandleGameStarted);
    animator = GetComponentInChildren<engine::Animator>();
    if (animator != nullptr)
    {
        SetSpeed(0.0f);
        animator->Play(animator->CurrentState().pathHash,
                       level.CurrentLevelIsSubStep() ? animationNormalizedTime : 0.0f);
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
    SetSpeed(target > 0.0f ? 1.0f / target : 0.0f);
}

bool ShipSinking::HasSunk() const
{
    return animator != nullptr && animator->CurrentState().normalisedTime >= 1.0f;
}

void ShipSinking::OnLateFrame()
{
    if (GameManager::Instance()->IsGameStarted() && HasSunk())
    {
        GameManager::Instance()->PlayEndGameAnimation(GameResult::Failed);
    }
}

void ShipSinking::HandleFinish()
{
    hasLevelFinished = true;
    animationNormalizedTime = 0.0f;
}

void ShipSinking::HandleRestart()
{
    HandleFinish();
    SetSpeed(0.0f);
}

void ShipSinking::OnDestroy()
{
    if (!hasLevelFinished && animator != nullptr)
    {
        animationNormalizedTime = animator->CurrentState().normalisedTime;
    }
    LevelElement::OnDestroy();
}
