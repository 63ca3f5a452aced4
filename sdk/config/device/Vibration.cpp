/*
 * Turns a vibration level into a duration and hands it to Android's vibrator. The level's number
 * picks the duration from a table, and the system's SDK level chooses between the older call with
 * a plain duration and the newer one with an effect object.
 */
#include "sdk/config/device/Vibration.h"

#include "device/Java.h"
#include "engine/core/Application.h"
#include "engine/core/TypeBuilder.h"
#include "sdk/config/ZQLogger.h"

#include <array>

using namespace engine;

namespace
{

// Needs an entry for each VibrationLevel, in the order of its numbers.
constexpr std::array<std::int64_t, 5> durations = {15, 25, 50, 75, 100}; // ms, by level

/// Systems from this level on take an effect in place of a duration.
constexpr int firstLevelWithEffects = 26;
constexpr int usualStrength = -1;

} // namespace

void Describe(TypeBuilder<VibrationLevel>& type)
{
    type.Value("Lowest", VibrationLevel::Lowest)
        .Value("Low", VibrationLevel::Low)
        .Value("Medium", VibrationLevel::Medium)
        .Value("High", VibrationLevel::High)
        .Value("Highest", VibrationLevel::Highest);
}

void Vibration::Vibrate(VibrationLevel vibrationLevel)
{
    if (Application::Current().isEditor || !vibrationEnabled)
    {
        return;
    }
    const int level = static_cast<int>(vibrationLevel);
    // High is 3 and gives 75 ms. A number outside the table makes at() throw std::out_of_range.
    const std::int64_t duration = durations.at(level);
    ZQLogger::Info("Vibration level: ", TypeOf<VibrationLevel>().ValueName(level), " (", level,
                   ")");

    device::JavaObject& vibrator = device::JavaClass("android.os.Vibrator");
    // The fallback 0 leads to the older call.
    if (device::JavaClass("android.os.Build$VERSION").Call("SDK_INT").Or(0) < firstLevelWithEffects)
    {
        vibrator.Call("vibrate", duration);
        return;
    }
    const Value effect = device::JavaClass("android.os.VibrationEffect")
                             .Call("createOneShot", duration, usualStrength);
    vibrator.Call("vibrate", effect);
}
