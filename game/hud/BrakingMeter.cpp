/*
 * Stretches a sprite each frame in proportion to a braking value that is set from outside.
 */
#include "game/hud/BrakingMeter.h"

#include "engine/core/TypeBuilder.h"
#include "engine/sprites/Sprite.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Gameplay::GameManager;

void BrakingMeter::Describe(engine::TypeBuilder<BrakingMeter>& type)
{
    type.Field("brakingBar", &BrakingMeter::brakingBar)
        .Field("currentValue", &BrakingMeter::currentValue);
}

void BrakingMeter::OnFrame()
{
    constexpr float fullWidth = 502.0f; // pixels
    const engine::Ref<GameManager> level = GameManager::Instance();
    // Without a level or a vehicle the bar keeps its last width.
    if (level != nullptr && level->Vehicle() != nullptr && brakingBar != nullptr)
    {
        // Full braking fills the whole width; a value of 0.5 gives 251 pixels.
        brakingBar->SetWidth(currentValue * fullWidth);
    }
}
