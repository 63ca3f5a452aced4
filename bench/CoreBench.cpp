/*
 * Times how long the core takes to start, in a world that has only a clock and preferences, with
 * the log silenced and a temporary folder as the place for data. Each timed round loads the
 * configuration, asks the core to initialise and steps the world until it no longer says it is
 * busy. Shutting it down again is not timed.
 */
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "engine/files/Folders.h"
#include "engine/files/PreferenceStore.h"
#include "engine/files/Resources.h"
#include "engine/scene/World.h"
#include "framework/RegisterTypes.h"
#include "framework/config/ConfigTools.h"
#include "framework/core/Core.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace
{

engine::Platform SmallPlatform()
{
    engine::Platform platform;
    platform.clock = std::make_shared<engine::SystemClock>();
    platform.preferences = std::make_shared<engine::PreferenceStore>();
    return platform;
}

/// From reading the configuration until all services are ready. It must stay below 20 ms.
void CoreStart(benchmark::State& state)
{
    engine::SetLogOutput(engine::LogOutput::Nothing);
    engine::Folders::SetCurrent(
        engine::Folders::Below(std::filesystem::temp_directory_path() / "core-bench"));
    engine::Resources::SetFolders({"content"});
    RegisterFrameworkTypes(engine::TypeRegistry::Instance());
    engine::World world(SmallPlatform());
    for (auto _ : state)
    {
        Stavix::Config::ConfigTools::LoadConfig(true);
        Core::Initialize();
        while (Core::IsInitializing())
        {
            world.Step();
        }
        // The loop above ends on failure as well as on success, so the outcome is asked for here.
        // The error does not leave the round: the core is still shut down below.
        if (!Core::IsInitialized())
        {
            state.SkipWithError("the core is not ready");
        }
        state.PauseTiming();
        Core::Deinitialize();
        state.ResumeTiming();
    }
}
BENCHMARK(CoreStart)->Unit(benchmark::kMillisecond);

} // namespace
