#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

/// The water of a level: a flat volume that things float on, up to the top of its collider. Its
/// waves are three slow swings of the place where the water bears a body.
class WaterSurface final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<WaterSurface>& type);

    /// How far the waves move that place now, m.
    engine::Vector3 WaveMotion() const;

    /// Height of the water in the world, m.
    float Level() const;

    void OnFirstFrame() override;

    int waterDragFactor = 8; ///< how much more a body is held back when it is under water

private:
    /// A wave swings along the world's x and z axes.
    struct Wave
    {
        float frequency; ///< rad/s
        float xMotion;   ///< m
        float zMotion;   ///< m
    };

    void MakeTrigger();

    float waveFreq1 = 0.0f;
    float waveXMotion1 = 0.08f;
    float waveYMotion1 = 0.015f; ///< along z, as for the others
    float waveFreq2 = 1.3f;
    float waveXMotion2 = 0.025f;
    float waveYMotion2 = 0.1f;
    float waveFreq3 = 0.3f;
    float waveXMotion3 = 0.125f;
    float waveYMotion3 = 0.03f;
};
