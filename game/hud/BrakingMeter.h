#pragma once

#include "engine/core/Component.h"

namespace engine
{
class Sprite;
}

/// A bar for how hard the vehicle brakes.
class BrakingMeter final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BrakingMeter>& type);

    void OnFrame() override;

    float currentValue = 0.0f; ///< 0..1

private:
    engine::Ref<engine::Sprite> brakingBar;
};
