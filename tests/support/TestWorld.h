#pragma once

#include "engine/core/Clock.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"

#include <memory>
#include <string>

/// A small world without window or sound, stepped by hand.
class TestWorld
{
public:
    static constexpr double frameLength = 0.02;

    TestWorld() : TestWorld(engine::Platform()) {}

    /// Takes the parts that the test brings; the clock is always the one that Step moves.
    explicit TestWorld(engine::Platform platform)
        : clock(std::make_shared<engine::ManualClock>()),
          world(WithClock(std::move(platform), clock))
    {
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
    engine::World world;

private:
    static engine::Platform WithClock(engine::Platform platform,
                                      std::shared_ptr<engine::Clock> clock)
    {
        platform.clock = std::move(clock);
        return platform;
    }
};
