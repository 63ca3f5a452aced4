/*
 * Measures the engine's serialiser in both directions on a list of ten thousand small objects. The
 * type describes its own properties and is registered while the list is made, which therefore has
 * to come before anything is written or read. Making the list is outside the timed loops.
 */
#include "engine/core/Dictionary.h"
#include "engine/serialise/Serialiser.h"

#include <benchmark/benchmark.h>

namespace Bench
{

/// As much as a level says about one of its elements.
struct Element
{
    std::string path = "Props/Barrier";
    engine::Array<float> position = {1.0f, 2.0f, 3.0f};
    engine::Dictionary<engine::Value, engine::Value> parameters;
    bool isStep = false;

    static void Describe(engine::TypeBuilder<Element>& type)
    {
        type.Property("Path", &Element::path)
            .Property("Position", &Element::position)
            .Property("Parameters", &Element::parameters)
            .Property("IsStep", &Element::isStep);
    }
};

using Level = std::vector<std::shared_ptr<Element>>;

Level MakeLevel()
{
    engine::TypeRegistry::Instance().Add<Element>("Game");
    Level level;
    for (int index = 0; index < 10'000; ++index)
    {
        // Each element is an object of its own, and its index differs from that of the others, so
        // no two are alike.
        level.push_back(std::make_shared<Element>());
        level.back()->parameters.Set("index", index);
    }
    return level;
}

} // namespace Bench

static void WriteDocumentOfTenThousandElements(benchmark::State& state)
{
    const Bench::Level level = Bench::MakeLevel();
    for ([[maybe_unused]] auto _ : state)
    {
        benchmark::DoNotOptimize(engine::Serialise(level));
    }
}
BENCHMARK(WriteDocumentOfTenThousandElements)->Unit(benchmark::kMillisecond);

static void ReadDocumentOfTenThousandElements(benchmark::State& state)
{
    // The list is dropped at the end of this statement; only the bytes remain while reading is
    // timed.
    const engine::Bytes document = engine::Serialise(Bench::MakeLevel());
    for ([[maybe_unused]] auto _ : state)
    {
        benchmark::DoNotOptimize(engine::Deserialise<Bench::Level>(document));
    }
}
BENCHMARK(ReadDocumentOfTenThousandElements)->Unit(benchmark::kMillisecond);
