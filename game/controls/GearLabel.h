#pragma once

#include "engine/core/Component.h"

/// Writes which gear the player's car is in.
class GearLabel final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GearLabel>&) {}

    void OnFrame() override;
};
