/*
 * Measures how fast the engine's own JSON parser reads a large scene text, built in memory before
 * timing starts so that no file access is counted.
 */
#include "engine/files/Json.h"

#include <benchmark/benchmark.h>

namespace
{

/// A scene as people write it, about 400 bytes an object.
std::string SceneText(int objects)
{
    std::string text = "{\n    \"objects\": [\n";
    for (int i = 0; i < objects; ++i)
    {
        // Each object begins with a comment and ends with a comma, even the last one. Strict JSON
        // allows neither, so this text needs a parser that accepts both.
        text += "        // the next one\n        {\n            \"name\": \"Tree" +
                std::to_string(i) +
                R"(",
            "template": "Scenery/TreeSmall",
            "layer": "Default", "static": true,
            "position": [12.25, 0.0, -103.5], "rotation": [0, 90.5, 0], "scale": [1, 1.1, 1],
            "components": [
                { "type": "game.SwayInWind", "strength": 0.35, "target": "../Root/Trunk" },
                { "type": "engine.BoxCollider", "size": [0.5, 3.0, 0.5], "trigger": false }
            ]
        },
)";
    }
    return text + "    ]\n}\n";
}

void ParseScene(benchmark::State& state)
{
    const std::string text = SceneText(5000);
    for (auto _ : state)
    {
        benchmark::DoNotOptimize(engine::ParseJson(text));
    }
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * text.size()));
}
BENCHMARK(ParseScene)->Unit(benchmark::kMillisecond);

} // namespace
