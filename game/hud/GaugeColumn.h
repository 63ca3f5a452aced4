#pragma once

#include "engine/core/Component.h"

#include <vector>

namespace engine
{
class SpriteBorder;
}

/// Places the gauges below the clock, one under the other, so that those that are shown cover
/// neither a hint, nor each other, nor more of the road than they must.
class GaugeColumn final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GaugeColumn>& type);

    void OnLateFrame() override;

private:
    std::vector<engine::Ref<engine::SpriteBorder>> above;  ///< plates at the top, which stay there
    std::vector<engine::Ref<engine::SpriteBorder>> gauges; ///< their plates, from the top down
    float gap = 2.0f;
};
