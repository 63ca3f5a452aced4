#pragma once

#include "engine/core/Colour.h"
#include "game/level/LevelElement.h"

namespace engine
{
class Light;
}

/// Lets things fade sooner than the place's own air does, and the water be as rough or calm as the
/// weather, for as long as the level lasts.
class Mist final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<Mist>& type);

    /// Light as it is below: it has lost most of its colour.
    engine::Colour Through(const engine::Colour& light) const;

    void OnCreate() override;
    void OnDestroy() override;

    float start = 12.0f;                           ///< from here on things fade, m
    float end = 150.0f;                            ///< and are gone here, m
    engine::Colour colour{0.0f, 0.0f, 0.0f, 0.0f}; ///< of air and sky, as strongly as it is opaque
    float sunlight = 1.0f;                         ///< the share that comes through
    float waves = 0.5f;                            ///< how steep they are, as RenderSettings say

private:
    static void Set(float fogStart, float fogEnd, const engine::Colour& fog,
                    const engine::Colour& sky);

    float clearStart = 0.0f; ///< as it was before
    float clearEnd = 0.0f;
    engine::Colour clearFog;
    engine::Colour clearSky;
    float clearWaves = 0.0f;
    engine::Ref<engine::Light> sun;
    float clearSun = 0.0f;
};
