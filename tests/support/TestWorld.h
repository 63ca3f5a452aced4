#pragma once

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/files/PreferenceStore.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"
#include "tests/support/RecordingAddressOpener.h"
#include "tests/support/ScriptedHttpClient.h"
#include "tests/support/ScriptedNetwork.h"

#include <memory>
#include <string>

/// A small world without window or sound, stepped by hand.
class TestWorld
{
public:
    static constexpr double frameLength = 0.02;

    /// Takes the parts that the test brings; clock and input are always the ones below.
    explicit TestWorld(engine::Platform platform = {});
    ~TestWorld();

    /// Runs frames of the given length each.
    void Step(int frames = 1, double seconds = frameLength)
    {
        for (int frame = 0; frame < frames; ++frame)
        {
            clock->Advance(seconds);
            world.Step();
        }
    }

    /// A component on a new object of its own.
    template <class T>
    T& Add(std::string name = "Object")
    {
        return engine::SceneObject::Create(std::move(name)).AddComponent<T>();
    }

    std::shared_ptr<engine::ManualClock> clock;
    std::shared_ptr<engine::ScriptedInput> input;
    engine::World world;
};
