#include "engine/physics/Collision.h"
#include "game/vehicles/CarDamageBones.h"
#include "tests/support/Outing.h"

#include <benchmark/benchmark.h>

namespace
{

/// One vehicle on a flat, at full throttle and in a bend: the time is that of a physics step with
/// its frame.
void Drive(benchmark::State& state, const char* vehicle, ProvingGround::Surface surface)
{
    ProvingGround flat(vehicle, surface);
    flat.Drive(1, 1, 0, 0.5f);
    for (auto _ : state)
    {
        flat.Step();
    }
}

/// The frame of the first hard impact, from which on the body can be dented.
void FirstImpact(benchmark::State& state, const char* vehicle)
{
    ProvingGround flat(vehicle, ProvingGround::Surface::Road);
    for (auto _ : state)
    {
        state.PauseTiming();
        flat.Bring(vehicle, {}, 0);
        const engine::Transform& car = flat.vehicle->Transform();
        engine::Collision wall;
        wall.relativeVelocity = car.Forward() * -15.0f;
        wall.contacts = {
            {car.Position() + car.Forward() * 2.0f + car.Up(), -car.Forward(), {}, {}}};
        CarDamageBones& damage = *flat.vehicle->GetComponentInChildren<CarDamageBones>();
        state.ResumeTiming();
        damage.OnCollisionEnter(wall);
    }
}

constexpr auto road = ProvingGround::Surface::Road;
constexpr auto water = ProvingGround::Surface::Water;

} // namespace

BENCHMARK_CAPTURE(Drive, ClassicAmerican, "ClassicAmerican", road)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Drive, BigFiretruck, "BigFiretruck", road)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Drive, CrossMotorbike, "CrossMotorbike", road)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Drive, QuarnelBoat, "QuarnelBoat", water)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FirstImpact, ClassicAmerican, "ClassicAmerican")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(20);
BENCHMARK_CAPTURE(FirstImpact, BigFiretruck, "BigFiretruck")
    ->Unit(benchmark::kMillisecond)
    ->Iterations(20);
BENCHMARK_CAPTURE(Drive, Hovercraft, "Hovercraft", road)->Unit(benchmark::kMicrosecond);
