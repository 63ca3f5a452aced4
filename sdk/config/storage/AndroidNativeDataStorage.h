#pragma once

#include "device/GameServices.h"
#include "engine/core/DateTime.h"
#include "engine/core/MainThreadQueue.h"
#include "engine/core/OnePerWorld.h"
#include "sdk/config/storage/NativeDataStorage.h"

#include <atomic>
#include <memory>
#include <string>
#include <vector>

/// The side of `NativeDataStorage` that follows the player's sign-in: it finds their saved game in
/// the cloud, and keeps the device's copy in the preferences. It starts at the first use of the
/// stored data.
class AndroidNativeDataStorage
{
public:
    using Status = device::GameServices::Status;
    using SavedGame = device::GameServices::SavedGame;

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

    static void Synchronize();
    static void ResetAllValues();

    /// The device's copy has been taken over elsewhere. What the cloud has stays, and is fetched
    /// again.
    static void ForgetDeviceCopy();

    // --- For the loader and the saver

    /// The player is signed in: looks for their saved game. No earlier request is answered any
    /// more.
    static void HandleLoginToGC();

    /// When the saved game was written that this device knows, UTC.
    static engine::DateTime LastTimeSave() { return lastTimeSave; }

    /// The cloud and both copies agree since then.
    static void Stamp(engine::DateTime time);
    static void PrefsSave();

    /// Another number after each sign-in and sign-out.
    static int Session() { return session; }

    /// The player whose data the device holds, also while they are offline; empty when nobody has
    /// signed in since it was set up or left.
    static const std::string& AccountName() { return accountName; }

    /// The cloud's copy is that of the player who is signed in: it serves from now on, with what
    /// they have changed on this device.
    static void BecomeReady();

    /// The cloud cannot be used for now: the device's copy serves.
    static void GoOffline(NativeDataStorage::ErrorType error);
    static void GoOffline(Status failure);

    /// An answer for the games service that runs on the main thread, only once, and not when the
    /// player has signed in or out since.
    template <class... Results>
    static device::GameServices::Answer<Results...> Answer(void (*handler)(Status,
                                                                           const Results&...))
    {
        const auto wasGiven = std::make_shared<std::atomic<bool>>(false);
        return [handler, wasGiven, asked = session](Status status, const Results&... results) {
            if (!wasGiven->exchange(true))
            {
                engine::PostToMainThread([=] {
                    if (asked == session)
                    {
                        handler(status, results...);
                    }
                });
            }
        };
    }

private:
    static void PrefsLoad();

    static void HandleLoginFailToGC();
    static void TurnOfflineMode();
    static void ForgetPlayer();

    static void GetCloudSaves();
    static void CompletedCallback(Status status, const SavedGame& game);
    static void OnGetSavedCallback(Status status, const std::vector<SavedGame>& games);
    static void HandleFetchSaves(const std::vector<SavedGame>& games);

    static inline engine::PerWorld<bool> isStarted = false;
    static inline engine::PerWorld<bool> isCopyDamaged = false;
    static inline int session = 0;
    static inline engine::PerWorld<engine::DateTime> lastTimeSave;
    static inline engine::PerWorld<std::string> accountName;
};
