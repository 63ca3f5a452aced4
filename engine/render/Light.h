#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"

namespace engine
{

enum class LightKind
{
    Sun,  ///< shines along its forward direction, everywhere
    Point ///< shines all around, up to its range
};
void Describe(TypeBuilder<LightKind>& type);

/// Lights what is around it, or, as the sun, the whole world. The first sun casts the shadow.
class Light final : public Component
{
public:
    LightKind kind = LightKind::Sun;
    Colour colour;
    float intensity = 1.0f;
    float range = 10.0f; ///< of a point light, m
    bool castsShadow = true;
    float shadowStrength = 1.0f; ///< 0 none, 1 full

    static void Describe(TypeBuilder<Light>& type);
};

} // namespace engine
