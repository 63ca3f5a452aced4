#pragma once

#include "engine/core/DateTime.h"

/// The side of `NativeDataStorage` that follows the player's sign-in and keeps the device's copy in
/// the preferences. It starts at the first use of the stored data.
class AndroidNativeDataStorage
{
public:
    /// The preference of the device's copy, and the name of the saved game in the cloud.
    static constexpr const char* saveNameKey = "cloudsave";

    /// What the preference holds while no copy waits on the device.
    static constexpr const char* noSave = "null";

    /// Entries with the stamp of the last save to the cloud, in ticks: written with that save, and
    /// with every change.
    static constexpr const char* lastTimeSaveKey = "lastSave";
    static constexpr const char* lastTimeTickKey = "lastTimeTick";

    /// Loads the device's copy and listens to the sign-in; only the first call does anything.
    static void Start();

    /// When this device last saved to the cloud.
    static engine::DateTime LastTimeSave() { return lastTimeSave; }

    static void Synchronize();
    static void ResetAllValues();

private:
    static void PrefsLoad();
    static void PrefsSave();

    static void HandleLoginFailToGC();

    static inline bool isStarted = false;
    static inline engine::DateTime lastTimeSave;
};
