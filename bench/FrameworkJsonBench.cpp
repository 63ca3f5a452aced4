/*
 * Compares two JSON implementations at reading and writing one generated text of about a million
 * bytes. The text is built once, before any benchmark runs, and all four benchmarks go through the
 * same timing loop, so they differ only in the call that is measured.
 */
#include "engine/core/Text.h"
#include "framework/json/JsonParser.h"

#include <benchmark/benchmark.h>
#include <malloc.h>
#include <nlohmann/json.hpp>

// The framework's JSON beside that of the library that the project uses, on the same megabyte.

namespace
{

std::string Megabyte()
{
    constexpr std::size_t wantedSize = 1'000'000;
    std::string text = "{";
    // The size is checked before each member is added, so the text ends a little above the limit.
    // The comma goes before each member but the first, which leaves none at the end.
    for (int i = 0; text.size() < wantedSize; ++i)
    {
        text += i > 0 ? "," : "";
        text += engine::Format(
            R"("resource{0}":{{"identifier":"Audio/Music/menu{0}","minimumVersion":"1.{0}","size":{0},)"
            R"("volume":0.35,"isRequired":true,"tags":["music","menu","loop"],)"
            R"("variant":{{"language":"en","address":"https://example.com/assets/{0}?x=1"}}}})",
            i);
    }
    return text + "}";
}

const std::string text = Megabyte();

/// Memory that is freed stays with the program: else the system's page faults would be measured.
const int keepsMemory = mallopt(M_TRIM_THRESHOLD, 1 << 30) + mallopt(M_MMAP_THRESHOLD, 1 << 30);

template <class Action>
void Measure(benchmark::State& state, Action action)
{
    for (auto _ : state)
    {
        benchmark::DoNotOptimize(action());
    }
    // Writers are also counted by the size of the source text, not of what they write, so their
    // rates stay comparable even if the two outputs differ in length.
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * text.size()));
}

void FrameworkReadsMegabyte(benchmark::State& state)
{
    Measure(state, [] { return Stavix::JsonParser::ParseJsonToPropertyTree(text); });
}

void LibraryReadsMegabyte(benchmark::State& state)
{
    Measure(state, [] { return nlohmann::json::parse(text); });
}

void FrameworkWritesMegabyte(benchmark::State& state)
{
    // Parsed before the loop, so that only the writing is timed.
    const Stavix::PropertyTreePtr tree = Stavix::JsonParser::ParseJsonToPropertyTree(text);
    Measure(state, [&] { return Stavix::JsonParser::GetJsonFromPropertyTree(*tree); });
}

void LibraryWritesMegabyte(benchmark::State& state)
{
    const nlohmann::json tree = nlohmann::json::parse(text);
    Measure(state, [&] { return tree.dump(); });
}

BENCHMARK(FrameworkReadsMegabyte)->Unit(benchmark::kMillisecond);
BENCHMARK(LibraryReadsMegabyte)->Unit(benchmark::kMillisecond);
BENCHMARK(FrameworkWritesMegabyte)->Unit(benchmark::kMillisecond);
BENCHMARK(LibraryWritesMegabyte)->Unit(benchmark::kMillisecond);

} // namespace
