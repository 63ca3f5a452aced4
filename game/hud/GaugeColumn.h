#pragma once

#include "engine/core/Component.h"

#include <vector>

namespace engine
{
class SpriteBorder;
}

/// Places what is shown below the clock, one under the other, so that nothing covers anything else,
/// nor more of the road than it must: first hints and the like, then a message, then the gauges.
class GaugeColumn final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GaugeColumn>& type);

    void OnLateFrame() override;

private:
    /// Takes the message from the default position, and gives its height.
    float PlaceMessage(float top) const;

    std::vector<engine::Ref<engine::SpriteBorder>> above;  ///< plates at the top, which stay there
    std::vector<engine::Ref<engine::SpriteBorder>> gauges; ///< their plates, from the top down
    float gap = 2.0f;
};
