#pragma once

#include "engine/core/Component.h"

/// Puts a splash of water on its object.
class WaterSplashCreator final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<WaterSplashCreator>&) {}

    void OnFirstFrame() override;
};
