#pragma once

#include "engine/core/Component.h"
#include "game/performance/DevicePerformanceClass.h"

/// Lets the particle system on its object have fewer particles on slower devices.
class ChangeParticleOnSpecifiedDevices final : public engine::Component
{
public:
    struct ParticleSystemClassParameters
    {
        Performance::DevicePerformanceClass devicePerformance =
            Performance::DevicePerformanceClass::Slow;
        int maxParticles = -1; ///< -1: the row says nothing

        static void Describe(engine::TypeBuilder<ParticleSystemClassParameters>& type);
    };

    static void Describe(engine::TypeBuilder<ChangeParticleOnSpecifiedDevices>& type);

    void OnFirstFrame() override;

    /// From slow to fast: the first row whose class is not below the device's counts.
    std::vector<ParticleSystemClassParameters> particleSystemClassParameters;

private:
    void CheckParticleSettings();
};

/// Takes the light maps off everything in a level where the graphics are of an early kind.
class RemoveLightMapsOnOpenGLES2 final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<RemoveLightMapsOnOpenGLES2>&) {}

    void OnFirstFrame() override;

private:
    void RemoveLightMapsOnOGL2();
};
