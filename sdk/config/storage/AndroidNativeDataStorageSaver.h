#pragma once

#include "device/GameServices.h"
#include "engine/core/OnePerWorld.h"
#include "sdk/config/storage/AndroidNativeDataStorageData.h"

/// Uploads the cloud's copy, always as a whole: one upload at a time, and one more when something
/// has changed meanwhile.
class AndroidNativeDataStorageSaver
{
public:
    static void CloudSave();

    /// The player has signed in or out: no answer to an earlier upload will come.
    static void Forget();

private:
    using Status = device::GameServices::Status;
    using SavedGame = device::GameServices::SavedGame;

    static void SendBatchToGoogleService();
    static void OnGameOpenSave(Status status, const SavedGame& game);
    static void OnSavedGameWritten(Status status, const SavedGame& game);

    static inline engine::PerWorld<bool> isCloudSaveWorking = false;
    static inline double startTime = 0; ///< of the upload that is working, s
    static inline engine::PerWorld<bool> isNextSyncInQueue = false;
    static inline AndroidNativeDataStorageData::Changes sentChanges;
};
