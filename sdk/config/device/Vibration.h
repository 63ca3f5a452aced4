/*
 * Declares the vibration levels and a program-wide switch that Vibrate consults before it does
 * anything.
 */
#pragma once

namespace engine
{
template <class T>
class TypeBuilder;
}

/// How strongly the device shakes: for how long.
enum class VibrationLevel
{
    // These numbers are indexes into the table of durations, so they start at 0 and have no gaps.
    Lowest = 0,
    Low = 1,
    Medium = 2,
    High = 3,
    Highest = 4,
};

void Describe(engine::TypeBuilder<VibrationLevel>& type);

/// Shakes the device.
class Vibration
{
public:
    static void Vibrate(VibrationLevel vibrationLevel);

    static void EnableVibration() { vibrationEnabled = true; }
    static void DisableVibration() { vibrationEnabled = false; }
    static bool VibrationEnabled() { return vibrationEnabled; }

private:
    static inline bool vibrationEnabled = true;
};
