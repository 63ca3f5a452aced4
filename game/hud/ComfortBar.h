#pragma once

#include "engine/core/Component.h"

namespace engine
{
class SpriteFont;
}

/// Shows how comfortable the passengers are, in the levels where that counts.
class ComfortBar final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ComfortBar>& type);

    void OnCreate() override;
    void OnFrame() override;

private:
    void HandleVehicleLoaded();

    engine::Ref<engine::SpriteFont> scores;
};
