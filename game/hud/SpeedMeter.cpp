/*
 * Reads the current vehicle's speed each frame, eases it if wanted, and shows it as a needle angle
 * and, where there is a text, as whole km/h. The eased speed and its rate of change are kept from
 * one frame to the next.
 */
#include "game/hud/SpeedMeter.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteFont.h"
#include "game/level/GameManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Gameplay::GameManager;

void SpeedMeter::Describe(engine::TypeBuilder<SpeedMeter>& type)
{
    type.Field("diskArrow", &SpeedMeter::diskArrow)
        .Field("speedValue", &SpeedMeter::speedValue)
        .Field("maxSpeedOnMeter", &SpeedMeter::maxSpeedOnMeter)
        .Field("smooth", &SpeedMeter::smooth)
        .Field("smoothTime", &SpeedMeter::smoothTime);
}

void SpeedMeter::OnFrame()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr || level->Vehicle() == nullptr || diskArrow == nullptr)
    {
        return;
    }
    const float speed = level->Vehicle()->ShownSpeed();
    if (smooth && !GameStateRecorder::IsGoingBack())
    {
        currentSpeed =
            engine::SmoothDamp(currentSpeed, speed, smoothValue, smoothTime, engine::Time::Delta());
    }
    else
    {
        // While the game is going back the needle follows at once; clearing the rate lets the next
        // easing start without an old swing.
        currentSpeed = speed;
        smoothValue = 0.0f;
    }

    constexpr float fullTurn = 180.0f; // degrees
    // At 60 of 120 km/h the share is 0.5 and the needle turns to -90 degrees; above 120 it stays
    // at -180.
    const float share = engine::Clamp01(currentSpeed / maxSpeedOnMeter);
    diskArrow->SetLocalEulerAngles({0.0f, 0.0f, -fullTurn * share});
    if (speedValue != nullptr)
    {
        speedValue->SetText(std::to_string(static_cast<int>(currentSpeed)) + "\nKM/H");
    }
}
