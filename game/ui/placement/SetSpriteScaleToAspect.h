#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace engine
{
class Sprite;
}

/// Gives a sprite a size that suits the proportions of the screen.
class SetSpriteScaleToAspect final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetSpriteScaleToAspect>& type);

    void OnCreate() override;

    engine::Ref<engine::Sprite> sprite;
    engine::Vector2 aspectMin{4.0f, 3.0f}; ///< width and height of a screen on which it has ...
    float scaleMin = 1.0f;                 ///< ... this scale
    engine::Vector2 aspectMax{16.0f, 9.0f};
    float scaleMax = 1.0f;

private:
    void SetScale();
};
