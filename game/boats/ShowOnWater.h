#pragma once

#include "engine/core/Component.h"

#include <vector>

class WaterSurface;

/// Shows things such as the wake only while the vehicle, which can also go ashore, is on the water.
class ShowOnWater final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowOnWater>& type);

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    std::vector<engine::Ref<engine::SceneObject>> objects;
    float highest = 0.0f; ///< that this object is above the water when it floats, m

    engine::Ref<WaterSurface> water;
};
