/*
 * Answers questions about time from the clocks that the current world holds, and keeps no state
 * here. Real also reads a running clock, so two calls within a frame may differ.
 */
#include "engine/core/Time.h"

#include "engine/core/Clock.h"
#include "engine/core/Maths.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <cmath>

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

float Time::FramesAt60()
{
    return UnscaledDelta() * 60.0f;
}

float Time::ShareAt60(float share)
{
    // A frame at 60 a second leaves 1 - share of the way, so n of them leave that to the power n:
    // a share of 0.1 over two such frames does 1 - 0.9 * 0.9 = 0.19.
    return 1.0f - std::pow(1.0f - std::clamp(share, 0.0f, 1.0f), FramesAt60());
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
    // A negative scale becomes 0, and so does NaN.
    World::Current().clocks.scale = std::max(0.0f, scale);
}

float Time::StepLength()
{
    return World::Current().clocks.stepLength;
}

float Time::StepProgress()
{
    const World::Clocks& clocks = World::Current().clocks;
    return Clamp01(static_cast<float>((clocks.gameTime - clocks.physicsTime) / clocks.stepLength));
}

std::int64_t Time::FrameCount()
{
    return World::Current().clocks.frameCount;
}

} // namespace engine
