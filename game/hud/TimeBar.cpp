/*
 * Drives the common part of the time bars: a loaded level fills the bar and calls Restart, and
 * frames during play draw Value and then call Watch. Derived classes supply the numbers.
 */
#include "game/hud/TimeBar.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"

void TimeBar::Describe(engine::TypeBuilder<TimeBar>& type)
{
    type.Field("bar", &TimeBar::bar);
}

void TimeBar::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &TimeBar::HandleLevelLoaded);
    }
}

void TimeBar::HandleLevelLoaded()
{
    Fill(1.0f);
    Restart(*GameManager::Instance());
}

void TimeBar::OnFrame()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level != nullptr && level->IsGameStarted())
    {
        Fill(Value(*level));
        Watch(*level);
    }
}

float TimeBar::TimeUsed(const GameManager& level)
{
    return level.ElapsedTime() + level.PenaltyTime();
}

void TimeBar::Fill(float value)
{
    engine::Vector3 scale = bar->LocalScale();
    // Just the width changes; 1.3 is drawn as 1 and -0.2 as 0.
    scale.x = engine::Clamp01(value);
    bar->SetLocalScale(scale);
}
