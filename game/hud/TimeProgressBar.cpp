#include "game/hud/TimeProgressBar.h"

#include "engine/core/TypeBuilder.h"
#include "game/level/GameManager.h"
#include "game/scenes/SceneSingleton.h"

void TimeProgressBar::Describe(engine::TypeBuilder<TimeProgressBar>& type)
{
    type.Base<TimeBar>();
}

engine::Ref<TimeProgressBar> TimeProgressBar::Instance()
{
    return SceneSingleton<TimeProgressBar>::Find();
}

float TimeProgressBar::Value(GameManager& level)
{
    return level.BestTime() > 0.0f ? level.TimeLeft() / level.BestTime() : 0.0f;
}

void TimeProgressBar::Restart(GameManager& level)
{
    Object().SetActive(!level.IsInfiniteTime());
}
