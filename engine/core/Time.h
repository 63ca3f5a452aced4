#pragma once

#include <cstdint>

namespace engine
{

/// The clocks of the running world.
class Time
{
public:
    /// Length of this frame in game time, s; inside a physics step the length of the step.
    static float Delta();

    /// The same, unaffected by the time scale.
    static float UnscaledDelta();

    /// How many frames this one counts as, at 60 a second: the factor for whatever is told for a
    /// frame. Unaffected by the time scale.
    static float FramesAt60();

    /// The part of the way to a target that this frame does, where each of 60 a second would do a
    /// share of what is left.
    static float ShareAt60(float share);

    /// Game time since the start, s; the same throughout a frame or a step.
    static double Now();

    /// Seconds since the start on the wall clock, read at this moment; runs on during a pause.
    static double Real();

    /// How fast game time runs. 0 stops physics and waits in game time, nothing else.
    static float Scale();
    static void SetScale(float scale);

    /// Length of a physics step, s.
    static float StepLength();

    /// Where this frame lies on the way from the last physics step but one to the last, 0..1: what
    /// moves in steps is shown there.
    static float StepProgress();

    static std::int64_t FrameCount();
};

} // namespace engine
