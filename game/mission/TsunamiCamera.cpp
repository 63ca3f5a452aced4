#include "game/mission/TsunamiCamera.h"

#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/ui/buttons/Button.h"

#include <algorithm>
#include <array>

using VorurazIvoz::Gameplay::GameManager;

void TsunamiCamera::Describe(engine::TypeBuilder<TsunamiCamera>& type)
{
    type.Field("exit", &TsunamiCamera::exit).Field("l", &TsunamiCamera::l);
}

void TsunamiCamera::OnFirstFrame()
{
    constexpr std::array floodLevels{"51", "59", "65"};
    const std::string level = GameSettings::Instance().levelSettings.LevelName();
    if (std::none_of(floodLevels.begin(), floodLevels.end(),
                     [&](const char* number) { return level == l + number; }))
    {
        return;
    }
    if (exit != nullptr)
    {
        exit->ButtonDown.Add(this, &TsunamiCamera::OnExit);
    }
    GameManager::Instance()->GameRestart.Add(this, &TsunamiCamera::OnRestart);
}

void TsunamiCamera::OnExit(Button&)
{
    water = engine::FindObject("GameElements/Water");
    if (water != nullptr)
    {
        water->GetComponent<engine::Animator>()->SetEnabled(true);
    }
}

void TsunamiCamera::OnRestart()
{
    if (water == nullptr)
    {
        return;
    }
    const engine::Vector3 start{-66.36035f, -2.518837f, 276.239f};
    engine::Animator& flood = *water->GetComponent<engine::Animator>();
    flood.SetEnabled(false);
    flood.StopPlayback();
    flood.Play("TsunamiWaterAnim");
    water->Transform().SetPosition(start);
}
