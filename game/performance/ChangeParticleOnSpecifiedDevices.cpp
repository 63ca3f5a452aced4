/*
 * Holds two components that adapt effects to weak devices. The first limits the particle count of
 * its own particle system by performance class, at the start and at each change of class. The
 * second waits for the level to load and then, on a graphics version containing "2.0", resets the
 * lightmap index of the renderers it finds.
 */
#include "game/performance/ChangeParticleOnSpecifiedDevices.h"

#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Find.h"
#include "game/level/GameManager.h"
#include "game/performance/DevicePerformance.h"

using Performance::DevicePerformance;

void ChangeParticleOnSpecifiedDevices::ParticleSystemClassParameters::Describe(
    engine::TypeBuilder<ParticleSystemClassParameters>& type)
{
    type.Field("devicePerformance", &ParticleSystemClassParameters::devicePerformance)
        .Field("maxParticles", &ParticleSystemClassParameters::maxParticles);
}

void ChangeParticleOnSpecifiedDevices::Describe(
    engine::TypeBuilder<ChangeParticleOnSpecifiedDevices>& type)
{
    type.Field("particleSystemClassParameters",
               &ChangeParticleOnSpecifiedDevices::particleSystemClassParameters);
}

void ChangeParticleOnSpecifiedDevices::OnFirstFrame()
{
    // Without a particle system there is no subscription either, which is why
    // CheckParticleSettings can use the component without a test.
    if (GetComponent<engine::ParticleSystem>() == nullptr)
    {
        return;
    }
    DevicePerformance& performance = DevicePerformance::Instance();
    performance.PerformanceClassChanged.Add(
        this, &ChangeParticleOnSpecifiedDevices::CheckParticleSettings);
    if (performance.IsInitialized())
    {
        CheckParticleSettings();
    }
}

void ChangeParticleOnSpecifiedDevices::CheckParticleSettings()
{
    for (const ParticleSystemClassParameters& row : particleSystemClassParameters)
    {
        // The first row that fits ends the search, so rows belong in order from slow to fast. With
        // Slow at 20 and Medium_Fast at 50, a slow device gets 20; the other way round it would
        // stop at 50. A count of -1 skips the row, and with no match the limit stays as it is.
        if (row.maxParticles != -1 &&
            DevicePerformance::Instance().ClassSlowerEqual(row.devicePerformance))
        {
            GetComponent<engine::ParticleSystem>()->maxCount = row.maxParticles;
            return;
        }
    }
}

void RemoveLightMapsOnOpenGLES2::OnFirstFrame()
{
    engine::LogInfo("------------------------- RemoveLightMapsOnOpenGLES2 -> "
                    "graphicsDeviceVersion: " +
                    engine::Device::Current().graphicsVersion + "|");
    if (const auto level = VorurazIvoz::Gameplay::GameManager::Instance())
    {
        // Waits for the level because the search for renderers finds only those that exist when it
        // runs.
        level->LevelLoaded.Add(this, &RemoveLightMapsOnOpenGLES2::RemoveLightMapsOnOGL2);
    }
}

void RemoveLightMapsOnOpenGLES2::RemoveLightMapsOnOGL2()
{
    if (engine::Device::Current().graphicsVersion.find("2.0") == std::string::npos)
    {
        return;
    }
    engine::LogInfo("------------------------- DEACTIVATE");
    for (const engine::Ref<engine::Renderer>& renderer : engine::FindAll<engine::Renderer>())
    {
        renderer->lightmapIndex = -1;
    }
}
