/*
 * Measures complete frames of one scene, from the step of the world to the presented picture, with
 * a clock that moves by hand. Window, device, types and content are set up first, then the world
 * and its systems, and the scene is loaded last. Sixty untimed frames, one second in the game,
 * come before the measurement.
 */
#include "engine/RegisterTypes.h"
#include "engine/app/EngineSystems.h"
#include "engine/app/Window.h"
#include "engine/core/Clock.h"
#include "engine/files/Resources.h"
#include "engine/input/InputSource.h"
#include "engine/physics/LayerSettings.h"
#include "engine/render/GlDevice.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/World.h"
#include "tests/support/BuiltContent.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace
{

/// Draws the yard with its shadow and its interface at 1280 by 720, as a player's machine without a
/// graphics card would.
void DrawTheYard(benchmark::State& state)
{
    Window window("Benchmark", {1280, 720}, true);
    const auto device = std::make_shared<GlDevice>();
    RegisterEngineTypes();
    Resources::SetFolders({BuiltContentFolder(), RepositoryFolder() + "/content"});
    LoadLayerSettings();

    const auto clock = std::make_shared<ManualClock>();
    Platform platform;
    platform.clock = clock;
    platform.input = std::make_shared<ScriptedInput>();
    World world(platform);
    AddEngineSystems(world, device);
    world.Scenes().Load("yard");

    const auto drawFrame = [&] {
        clock->Advance(1.0 / 60.0);
        world.Step();
        device->EndFrame();
        window.Present(0);
    };
    // The first frames load, compile and let the smoke rise.
    for (int frame = 0; frame < 60; ++frame)
    {
        drawFrame();
    }
    for ([[maybe_unused]] const auto _ : state)
    {
        drawFrame();
    }

    // Read after the loop, so the counts are not averages over the run.
    const RenderStatistics& statistics = world.FindSystem<RenderSystem>()->Statistics();
    state.counters["objects"] = statistics.visibleRenderers;
    state.counters["draw calls"] = statistics.drawCalls;
    state.counters["triangles"] = statistics.triangles;
    // The rate is taken over real time, as chosen below: 300 frames in 3 s give 100.
    state.counters["frames/s"] =
        benchmark::Counter(static_cast<double>(state.iterations()), benchmark::Counter::kIsRate);
}

// Processor time covers all threads of the process, while real time decides when the three seconds
// are over.
BENCHMARK(DrawTheYard)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime()
    ->MinTime(3);

} // namespace
