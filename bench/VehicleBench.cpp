#include "tests/support/Outing.h"

#include <benchmark/benchmark.h>

namespace
{

/// One vehicle on a plane, at full throttle and in a bend: the time is that of a physics step with
/// its frame.
void Drive(benchmark::State& state, const char* vehicle)
{
    Outing plane("empty", vehicle, {}, 0);
    plane.AddGround({}, {4000, 1, 4000});
    plane.vehicle->Transform().SetPosition({});
    plane.Drive(1, 1, 0, 0.5f);
    for (auto _ : state)
    {
        plane.Step();
    }
}

} // namespace

BENCHMARK_CAPTURE(Drive, ClassicAmerican, "ClassicAmerican")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Drive, CrossMotorbike, "CrossMotorbike")->Unit(benchmark::kMicrosecond);
