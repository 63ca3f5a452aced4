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

constexpr auto road = ProvingGround::Surface::Road;
constexpr auto water = ProvingGround::Surface::Water;

} // namespace

BENCHMARK_CAPTURE(Drive, ClassicAmerican, "ClassicAmerican", road)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Drive, BigFiretruck, "BigFiretruck", road)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Drive, CrossMotorbike, "CrossMotorbike", road)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Drive, QuarnelBoat, "QuarnelBoat", water)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Drive, Hovercraft, "Hovercraft", road)->Unit(benchmark::kMicrosecond);
