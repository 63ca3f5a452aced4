#pragma once

#include "engine/animation/Animated.h"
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

    TestWorld() : TestWorld(engine::Platform()) {}

    /// Takes the parts that the test brings; clock and input are always the ones below.
    explicit TestWorld(engine::Platform platform)
        : clock(std::make_shared<engine::ManualClock>()),
          input(std::make_shared<engine::ScriptedInput>()),
          world(Complete(std::move(platform)))
    {
        world.AddSystem(std::make_unique<engine::Input>(input));
        world.AddSystem(std::make_unique<engine::AnimationSystem>());
    }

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

private:
    /// Puts a harmless stand-in where the test brings nothing.
    engine::Platform Complete(engine::Platform platform) const
    {
        platform.clock = clock;
        platform.input = input;
        Default<engine::Random>(platform.random, 1);
        Default<ScriptedHttpClient>(platform.http, [clock = clock] { return clock->Seconds(); });
        Default<ScriptedNetwork>(platform.network);
        Default<RecordingAddressOpener>(platform.addresses);
        Default<engine::PreferenceStore>(platform.preferences);
        return platform;
    }

    template <class StandIn, class Part, class... Arguments>
    static void Default(std::shared_ptr<Part>& part, Arguments&&... arguments)
    {
        if (!part)
        {
            part = std::make_shared<StandIn>(std::forward<Arguments>(arguments)...);
        }
    }
};
