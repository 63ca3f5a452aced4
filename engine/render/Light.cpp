/*
 * Registers the kinds of light and the settings of a light with the type builder, tying each name
 * to the enum value or member it stands for.
 */
#include "engine/render/Light.h"

#include "engine/core/TypeBuilder.h"

namespace engine
{

void Describe(TypeBuilder<LightKind>& type)
{
    type.Value("Sun", LightKind::Sun).Value("Point", LightKind::Point);
}

void Light::Describe(TypeBuilder<Light>& type)
{
    type.Field("kind", &Light::kind)
        .Field("colour", &Light::colour)
        .Field("intensity", &Light::intensity)
        .Field("range", &Light::range)
        .Field("castsShadow", &Light::castsShadow)
        .Field("shadowStrength", &Light::shadowStrength);
}

} // namespace engine
