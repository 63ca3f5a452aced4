#pragma once

#include "engine/core/Component.h"

namespace engine
{
class SpriteFont;
}

/// The speedometer: a needle and, on the screen, a figure.
class SpeedMeter final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SpeedMeter>& type);

    void OnFrame() override;

private:
    engine::Ref<engine::Transform> diskArrow; ///< the needle
    engine::Ref<engine::SpriteFont> speedValue;
    float maxSpeedOnMeter = 120.0f; ///< where the needle stops, km/h
    bool smooth = true;
    float smoothTime = 0.15f; ///< s

    float currentSpeed = 0.0f; ///< km/h
    float smoothValue = 0.0f;  ///< how quickly it changes
};
