#pragma once

#include "engine/core/Component.h"

/// Puts a splash of water on its object, which is seen each time that the object appears.
class WaterSplashCreator final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<WaterSplashCreator>&) {}

    void OnFirstFrame() override;
};
