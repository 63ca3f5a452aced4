#pragma once

#include "engine/core/Component.h"

namespace carphysics
{

/// How strongly a steering device pushes back; set-ups of vehicles carry it along.
class ForceFeedback final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ForceFeedback>& type);

    int factor = 1000;
    float multiplier = 0.5f;
    float smoothingFactor = 0.5f;
    int clampValue = 20;
    bool invertForceFeedback = false;
};

} // namespace carphysics
