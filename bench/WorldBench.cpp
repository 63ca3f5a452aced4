/*
 * Measures the engine's object system without drawing: a full frame, a search by type, an event,
 * routines and the loading of a scene. Small components do as little as possible, so that the
 * engine's own share stands out. Each benchmark makes its world before the objects in it, and
 * where first frames would disturb the figure, one step is taken before timing. Most also report
 * how many allocations an iteration needs.
 */
#include "bench/Allocations.h"
#include "engine/core/Clock.h"
#include "engine/core/Event.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/files/Resources.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"

#include <benchmark/benchmark.h>

#include <filesystem>

using namespace engine;

namespace
{

// Does nothing: it makes up the numbers where a component without a frame call is wanted.
class Idle : public Component
{
public:
    static void Describe(TypeBuilder<Idle>&) {}
};

/// Turns its object a little in every frame.
class Turner : public Component
{
public:
    // The name given here is the key by which the scene text in LoadScene sets the speed.
    static void Describe(TypeBuilder<Turner>& type) { type.Field("speed", &Turner::speed); }

    void OnFrame() override { Transform().Rotate({0, speed, 0}); }

    float speed = 1.0f;
};

class Waiter : public Component
{
public:
    static void Describe(TypeBuilder<Waiter>&) {}

    void OnFirstFrame() override { StartRoutine(Count()); }

    Routine Count()
    {
        // It never ends by itself. Each frame resumes it once, adds one and suspends it again.
        while (true)
        {
            ++count;
            co_await NextFrame();
        }
    }

    void Hear(int number) { count += number; }

    int count = 0;
};

/// A world that is stepped by hand.
class BenchWorld
{
public:
    BenchWorld() : world({.clock = clock}) { Physics::AddTo(world); }

    void Step()
    {
        clock->Advance(0.02);
        world.Step();
    }

    // The clock must stay declared before the world, because members are made in this order and
    // the world is given the clock.
    std::shared_ptr<ManualClock> clock = std::make_shared<ManualClock>();
    World world;
};

/// A busy street: 5,000 objects with 10,000 components, of which 3,000 have a frame call and 300 a
/// routine, and 200 balls that roll about. One physics step a frame; must stay below 2 ms.
void Frame(benchmark::State& state)
{
    BenchWorld bench;
    BoxCollider& ground = SceneObject::Create("Ground").AddComponent<BoxCollider>();
    ground.SetSize({1000, 1, 1000});
    ground.Transform().SetPosition({0, -0.5f, 0});
    // With the ground this makes 5,000 objects. Numbers 1 to 199 are balls, 200 to 3199 turn and
    // the rest idle; of those that are not balls, the ones up to 499 also have a routine.
    for (int number = 1; number < 5000; ++number)
    {
        SceneObject& object = SceneObject::Create("Object");
        // Rows of 70, two units apart: number 75 stands at x = 2 * 5 = 10 and z = 2 * 1 = 2.
        object.Transform().SetPosition({2.0f * (number % 70), 0.5f, 2.0f * (number / 70)});
        if (number < 200)
        {
            object.AddComponent<SphereCollider>();
            Rigidbody& body = object.AddComponent<Rigidbody>();
            body.SetAngularDrag(0);
            // The speeds run from -3 to 3 and from -2 to 2. Number 75 gets 2 and -2, while number
            // 17 gets zero for both and starts at rest.
            body.SetVelocity({number % 7 - 3.0f, 0, number % 5 - 2.0f});
        }
        else
        {
            // The two calls return references to different types, so both sides are cast to void
            // to fit into one expression.
            number < 3200 ? static_cast<void>(object.AddComponent<Turner>())
                          : static_cast<void>(object.AddComponent<Idle>());
            number < 500 ? static_cast<void>(object.AddComponent<Waiter>())
                         : static_cast<void>(object.AddComponent<Idle>());
        }
    }
    // The first frame calls and the start of the routines happen here, outside the measurement.
    bench.Step();

    const std::int64_t before = AllocationCount();
    for (auto _ : state)
    {
        bench.Step();
    }
    state.counters["allocations"] = benchmark::Counter(
        static_cast<double>(AllocationCount() - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(Frame)->Unit(benchmark::kMillisecond);

/// Runs something small over and over, and says how often it allocates.
template <class Action>
void Measure(benchmark::State& state, Action action)
{
    const std::int64_t before = AllocationCount();
    for (auto _ : state)
    {
        // The result is not looked at, so an action that only computes something must keep it from
        // being optimised away itself.
        action();
    }
    state.counters["allocations"] = benchmark::Counter(
        static_cast<double>(AllocationCount() - before), benchmark::Counter::kAvgIterations);
}

void FindByType(benchmark::State& state)
{
    BenchWorld bench;
    for (int number = 0; number < 5000; ++number)
    {
        SceneObject::Create("Object").AddComponent<Idle>();
    }
    // The only object of this type, made after 5,000 others.
    SceneObject::Create("Manager").AddComponent<Waiter>();
    Measure(state, [] { benchmark::DoNotOptimize(Find<Waiter>()); });
}
BENCHMARK(FindByType);

void RaiseEventWithTenHandlers(benchmark::State& state)
{
    BenchWorld bench;
    Event<int> event;
    for (int number = 0; number < 10; ++number)
    {
        Waiter& waiter = SceneObject::Create("Object").AddComponent<Waiter>();
        event.Add(&waiter, &Waiter::Hear);
    }
    Measure(state, [&] { event(1); });
}
BENCHMARK(RaiseEventWithTenHandlers);

/// The time is that of a frame in which 1,000 routines go on once.
void ResumeRoutines(benchmark::State& state)
{
    BenchWorld bench;
    for (int number = 0; number < 1000; ++number)
    {
        SceneObject::Create("Object").AddComponent<Waiter>();
    }
    // Starts the routines, so that the timed steps only resume them.
    bench.Step();
    Measure(state, [&] { bench.Step(); });
}
BENCHMARK(ResumeRoutines)->Unit(benchmark::kMicrosecond);

/// A scene file of 5,000 objects, from its text to running components; must stay below 100 ms.
void LoadScene(benchmark::State& state)
{
    TypeRegistry::Instance().Add<Turner>("Bench");
    TypeRegistry::Instance().Add<BoxCollider>("Engine");
    std::ostringstream text;
    text << "{\"objects\": [\n";
    for (int number = 0; number < 5000; ++number)
    {
        // The division is one of integers and comes before the factor: number 75 gives x = 5 * 2.5
        // = 12.5 and z = 1 * 2.5 = 2.5.
        text << R"({"name": "Tree)" << number << R"(", "position": [)" << number % 70 * 2.5
             << ", 0, " << number / 70 * 2.5 << R"(], "rotation": [0, 90.5, 0], "components": [
                    {"type": "Turner", "speed": 0.35},
                    {"type": "BoxCollider", "size": [0.5, 3, 0.5]}]},)"
             << '\n';
    }
    text << "]}";
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "drive-bench";
    std::filesystem::create_directories(folder / "Scenes");
    WriteFile((folder / "Scenes/street.scene.json").string(), text.str());
    Resources::SetFolders({folder.string()});

    BenchWorld bench;
    for (auto _ : state)
    {
        bench.world.Scenes().Load("street");
        // The step belongs to the timed part, so the first frame of the new components is counted
        // as well.
        bench.Step();
    }
    std::filesystem::remove_all(folder);
}
BENCHMARK(LoadScene)->Unit(benchmark::kMillisecond);

} // namespace
