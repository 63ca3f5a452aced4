#pragma once

#include "engine/core/Component.h"

#include <vector>

class GearStick;

/// Shows one thing while the lever is in reverse, and another one otherwise.
class GearIndicator final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GearIndicator>& type);

    void OnCreate() override;
    void OnEnable() override;

private:
    void HandleStateChange(int state, int lastState);

    engine::Ref<GearStick> gearStick;
    std::vector<engine::Ref<engine::SceneObject>> states; ///< for reverse, then for forward
};
