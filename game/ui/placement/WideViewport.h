#pragma once

#include "engine/core/Component.h"

namespace engine
{
class Camera;
}

/// Lets its camera keep the shape of a screen that lies on its long side where the screen stands
/// upright or is nearly square: it shows its picture in the middle, as wide as the screen, between
/// two dark bars. One of the cameras on a screen draws the bars.
class WideViewport final : public engine::Component
{
public:
    engine::Ref<engine::Camera> barBelow; ///< both may be absent
    engine::Ref<engine::Camera> barAbove;

    static void Describe(engine::TypeBuilder<WideViewport>& type);

    void OnCreate() override;

private:
    void Place();
};
