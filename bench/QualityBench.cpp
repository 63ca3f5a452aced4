/*
 * Measures what a frame of a real mission costs at each quality class, and how that changes when a
 * single setting is switched. A mission is first played half way without drawing, then the player
 * is held still, and the same view is drawn over and over. Each benchmark builds its mission
 * afresh, sets the class, lets it settle, applies its one change and only then starts to measure.
 * The environment can name another mission or a folder for pictures.
 */
#include "engine/RegisterTypes.h"
#include "engine/app/EngineSystems.h"
#include "engine/app/Window.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/PreferenceStore.h"
#include "engine/input/InputSource.h"
#include "engine/render/Camera.h"
#include "engine/render/GlDevice.h"
#include "engine/render/QualitySettings.h"
#include "engine/render/RenderSettings.h"
#include "engine/render/RenderSystem.h"
#include "engine/render/StaticBatching.h"
#include "engine/render/Texture.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"
#include "game/RegisterTypes.h"
#include "game/campaign/MissionDriver.h"
#include "game/level/GameManager.h"
#include "game/performance/DevicePerformance.h"
#include "game/startup/LoadSceneAfterInit.h"
#include "tests/support/GameContent.h"
#include "tests/support/ScriptedHttpClient.h"
#include "tests/support/ScriptedNetwork.h"
#include "tests/support/TemporaryFolder.h"

#include <benchmark/benchmark.h>

using namespace engine;
using Performance::DevicePerformanceClass;
using VorurazIvoz::Gameplay::GameManager;

namespace
{

/// The mission with most to see, drawn at 1280 by 720 as a machine without a graphics card would.
class BusyMission
{
public:
    BusyMission();

    /// @param picture a file for it; empty: none
    void DrawFrame(const std::string& picture = "")
    {
        // The clock moves only here, by a sixtieth of a second, so the game sees the same time
        // steps however long drawing takes.
        clock->Advance(1.0 / 60.0);
        world->Step();
        if (!picture.empty())
        {
            // The picture is taken after the step has drawn and before the frame is presented,
            // since OpenGL does not promise what the back buffer holds after a swap.
            WriteFile(picture, Screen::Capture()->ToPng());
        }
        device->EndFrame();
        window.Present(0);
    }

    const RenderStatistics& Statistics() { return world->FindSystem<RenderSystem>()->Statistics(); }

private:
    // The members are destroyed in reverse order: first the world, then the device, then the
    // window, and the folder with the saved data last. Keep the order when adding members.
    TemporaryFolder folder;
    Window window{"Benchmark", {1280, 720}, true};
    std::shared_ptr<GlDevice> device = std::make_shared<GlDevice>();
    std::shared_ptr<ManualClock> clock = std::make_shared<ManualClock>();
    std::shared_ptr<ScriptedInput> input = std::make_shared<ScriptedInput>();
    std::unique_ptr<World> world;
    bool isReady = false; ///< until then nothing is drawn
};

BusyMission::BusyMission()
{
    // Types, content and folders are set up before the world exists and the first scene is loaded.
    RegisterEngineTypes();
    RegisterGameTypes();
    UseGameContent();
    Folders::SetCurrent(Folders::Below(folder.Path()));
    Platform platform;
    platform.clock = clock;
    platform.input = input;
    platform.preferences = std::make_shared<PreferenceStore>();
    platform.preferences->SetInt("FirstRunFPSCheck", 2); // here the classes are chosen by hand
    // A fixed seed, so that runs can be compared with each other.
    platform.random = std::make_shared<Random>(1);
    // The client reads the simulated time through this object, which must therefore stay where it
    // is while the world lives.
    platform.http = std::make_shared<ScriptedHttpClient>([this] { return clock->Seconds(); });
    platform.network = std::make_shared<ScriptedNetwork>();
    world = std::make_unique<World>(platform);
    AddEngineSystems(*world, device);
    world->Scenes().Load("loading");
    device->isWatched = [this] { return isReady; };
    DrawFrame();

    const char* const other = std::getenv("MISSION");
    // The same name goes to the game and to the driver below, so that the driver's plan fits the
    // mission that is loaded.
    const std::string name = other != nullptr ? other : "level16";
    Find<LoadSceneAfterInit>()->levelToLoad = name;
    MissionDriver driver(*input, Mission::Load(name));
    // How many frames this takes depends on the mission. None of them is timed, and isReady is
    // still false.
    while (driver.Progress() < 0.5f)
    {
        driver.Play();
        DrawFrame();
    }
    // The last move may have left any of these keys held, and nobody plays on after this loop to
    // release them.
    for (const Key key : {Key::Up, Key::Left, Key::Right})
    {
        input->Release(key);
    }
    input->Hold(Key::Space); // stand still: all see the same
    isReady = true;
}

/// What the thread has worked so far, ms. The rest is the renderer's, on all processors.
double MainThreadTime()
{
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    // For example, 2 s and 500,000,000 ns give 2000 + 500 = 2500 ms.
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// A null change measures the class as it is. The change is a plain function pointer, so a lambda
// passed for it must capture nothing. It comes after the settling frames, so that late effects of
// the class do not undo it, and one more frame keeps its first cost out of the measurement.
void Draw(benchmark::State& state, DevicePerformanceClass quality, void (*change)())
{
    BusyMission mission;
    Performance::DevicePerformance& device = Performance::DevicePerformance::Instance();
    device.SetPerformanceClass(DevicePerformanceClass::Medium); // so that each class is news
    device.SetPerformanceClass(quality);
    for (int frame = 0; frame < 5; ++frame) // some switches follow a little later
    {
        mission.DrawFrame();
    }
    if (change != nullptr)
    {
        change();
        mission.DrawFrame();
    }
    const double before = MainThreadTime();
    for ([[maybe_unused]] const auto _ : state)
    {
        mission.DrawFrame();
    }
    // The difference is divided by the number of iterations: 240 ms over 20 frames are shown as
    // 12.
    state.counters["main thread, ms"] =
        benchmark::Counter(MainThreadTime() - before, benchmark::Counter::kAvgIterations);
    // These three are read once after the loop and are not averaged. The extra frame for a picture
    // comes later and does not touch them.
    state.counters["objects"] = mission.Statistics().visibleRenderers;
    state.counters["draw calls"] = mission.Statistics().drawCalls;
    state.counters["triangles"] = mission.Statistics().triangles;
    if (const char* pictures = std::getenv("PICTURES")) // a folder to look at them
    {
        // It is static and so counts on through all benchmarks of a run: the first picture is
        // 1.png, the next 2.png.
        static int number = 0;
        mission.DrawFrame(std::string(pictures) + "/" + std::to_string(++number) + ".png");
    }
}

QualitySettings::Level& Level()
{
    return QualitySettings::Current();
}

void SeeAsFarAs(float distance)
{
    for (const Ref<Camera>& camera : Camera::AllEnabled())
    {
        camera->farDistance = distance;
    }
}

/// Merges what stands still in all scenes.
void MergeWhatStands()
{
    for (const Ref<Transform>& place : FindAll<Transform>())
    {
        // Only objects without a parent are handed over, so one that hangs below another is not
        // passed on its own.
        if (place->Parent() == nullptr)
        {
            CombineStaticMeshes(place->Object());
        }
    }
}

constexpr auto slow = DevicePerformanceClass::Slow;
// This is not the Medium that Draw sets first; otherwise the second call there would change
// nothing.
constexpr auto medium = DevicePerformanceClass::Medium_Fast;
constexpr auto fast = DevicePerformanceClass::Fast;

// The processor time is that of the whole process, so the renderer's threads count too. The number
// of frames is fixed at 20, a third of a second in the game. The arguments are variadic so that a
// lambda with commas also fits.
#define FRAME(name, ...)                                                                           \
    BENCHMARK_CAPTURE(Draw, name, __VA_ARGS__)                                                     \
        ->Unit(benchmark::kMillisecond)                                                            \
        ->MeasureProcessCPUTime()                                                                  \
        ->Iterations(20)

// These three are the base with which the variants below are compared.
FRAME(slow, slow, nullptr);
FRAME(medium, medium, nullptr);
FRAME(fast, fast, nullptr);

// What each switch saves of the best picture.
FRAME(fast_four_samples, fast, [] { Level().smoothsEdges = false; }); // instead of smoothing
// Against the variant before it, this one shows what the samples alone cost.
FRAME(fast_with_rough_edges, fast, [] {
    Level().samples = 1;
    Level().smoothsEdges = false;
});
FRAME(fast_without_shadows, fast, [] { Level().shadowDistance = 0; });
FRAME(fast_without_fog, fast, [] { RenderSettings::Current().hasFog = false; });
FRAME(fast_without_small_things, fast, [] { Level().detailBias = 0.7f; });
FRAME(fast_near_view, fast, [] { SeeAsFarAs(400); });

// And of the plainest.
FRAME(slow_without_fog, slow, [] { RenderSettings::Current().hasFog = false; });
FRAME(slow_nearer_view, slow, [] { SeeAsFarAs(250); });
FRAME(slow_without_shadows, slow, [] { Level().shadowDistance = 0; });
FRAME(slow_with_few_details, slow, [] { Level().detailBias = 0.4f; });
FRAME(slow_with_smooth_edges, slow, [] { Level().smoothsEdges = true; });

// What merged meshes save.
FRAME(fast_merged, fast, &MergeWhatStands);
FRAME(slow_merged, slow, &MergeWhatStands);

} // namespace
