#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace engine
{
class BoxCollider;
}

/// Makes a touchable area as large as the screen, but for a margin.
class StretchBoxColliderToScreen final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StretchBoxColliderToScreen>& type);

    void SetBorderSizeToScreen();

    void OnFirstFrame() override;

    engine::Ref<engine::BoxCollider> boxCollider; ///< its object's own unless it is set
    engine::Vector2 margin;
    bool axisX = true;
    bool axisY = true;
};
