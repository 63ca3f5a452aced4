#pragma once

#include "engine/core/Component.h"

/// Turns with the steering.
class SteeringIndicator final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SteeringIndicator>& type);

    void OnFrame() override;

private:
    float maxRotation = 30.0f; ///< at full lock, degrees
};
