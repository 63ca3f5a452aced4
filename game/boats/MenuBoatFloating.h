#pragma once

#include "engine/core/Component.h"

namespace engine
{
class Animator;
}

/// Lets the boat in the menu rock on the water.
class MenuBoatFloating final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MenuBoatFloating>& type);

    void OnFirstFrame() override;

private:
    engine::Ref<engine::Animator> floating;
};
