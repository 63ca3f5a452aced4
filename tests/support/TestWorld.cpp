#include "tests/support/TestWorld.h"

namespace
{

template <class StandIn, class Part, class... Arguments>
void Default(std::shared_ptr<Part>& part, Arguments&&... arguments)
{
    if (!part)
    {
        part = std::make_shared<StandIn>(std::forward<Arguments>(arguments)...);
    }
}

/// Puts a harmless stand-in where the test brings nothing.
engine::Platform Complete(engine::Platform platform,
                          const std::shared_ptr<engine::ManualClock>& clock,
                          const std::shared_ptr<engine::ScriptedInput>& input)
{
    // Replaces even a clock or input that the test brought, since Step moves this clock.
    platform.clock = clock;
    platform.input = input;
    Default<engine::Random>(platform.random, 1);
    // Replies that take seconds follow the hand-driven clock, not real time. The lambda shares
    // ownership of it.
    Default<ScriptedHttpClient>(platform.http, [clock] { return clock->Seconds(); });
    Default<ScriptedNetwork>(platform.network);
    Default<RecordingAddressOpener>(platform.addresses);
    Default<engine::PreferenceStore>(platform.preferences);
    return platform;
}

} // namespace

TestWorld::TestWorld(engine::Platform platform)
    : clock(std::make_shared<engine::ManualClock>()),
      input(std::make_shared<engine::ScriptedInput>()),
      world(Complete(std::move(platform), clock, input))
{
    world.AddSystem(std::make_unique<engine::Input>(input));
}

TestWorld::~TestWorld() = default;
