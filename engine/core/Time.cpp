#include "engine/core/Time.h"

#include "engine/core/Clock.h"
#include "engine/scene/World.h"

#include <algorithm>

namespace engine
{

float Time::Delta()
{
    return World::Current().clocks.delta;
}

float Time::UnscaledDelta()
{
    return World::Current().clocks.unscaledDelta;
}

double Time::Now()
{
    const World::Clocks& clocks = World::Current().clocks;
    return clocks.isInsideStep ? clocks.physicsTime : clocks.gameTime;
}

double Time::Real()
{
    const World& world = World::Current();
    return world.Outside().clock->Seconds() - world.clocks.realStart;
}

float Time::Scale()
{
    return World::Current().clocks.scale;
}

void Time::SetScale(float scale)
{
    World::Current().clocks.scale = std::max(0.0f, scale);
}

float Time::StepLength()
{
    return World::Current().clocks.stepLength;
}

std::int64_t Time::FrameCount()
{
    return World::Current().clocks.frameCount;
}

} // namespace engine
