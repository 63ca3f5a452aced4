#include "game/hud/TimeProgressBar.h"

#include "engine/core/TypeBuilder.h"
#include "game/level/GameManager.h"
#include "game/scenes/SceneSingleton.h"

#include <algorithm>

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
    return fullTime > 0.0f ? level.TimeLeft() / fullTime : 0.0f;
}

void TimeProgressBar::Restart(GameManager& level)
{
    Object().SetActive(!level.IsInfiniteTime());
    // A step of a mission may have less time than the whole mission is to take.
    fullTime = std::min(level.BestTime(), level.TimeLeft());
}
