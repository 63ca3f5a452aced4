#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace engine
{
class SpriteBorder;
}

/// Makes a border as large as the screen, but for a margin.
class StretchBorderToScreen final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StretchBorderToScreen>& type);

    void SetBorderSizeToScreen();

    void OnFirstFrame() override;

    engine::Ref<engine::SpriteBorder>
        boxCollider; ///< the border; its object's own unless it is set
    engine::Vector2 margin;
    bool axisX = true;
    bool axisY = true;
};
