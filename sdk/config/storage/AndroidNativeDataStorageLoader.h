#pragma once

#include "device/GameServices.h"
#include "sdk/config/storage/AndroidNativeDataStorageData.h"

#include <optional>

/// Gets the saved game from the cloud and decides between it and the device's copy.
class AndroidNativeDataStorageLoader
{
public:
    /// The store is ready, or offline, once the answers have come.
    static void LoadCloud();

    /// The first day of all for a copy without a stamp, and none when the stamp is damaged.
    static std::optional<engine::DateTime> StampOf(const NativeData& data);

private:
    using Status = device::GameServices::Status;
    using SavedGame = device::GameServices::SavedGame;

    static void OnOpenSave(Status status, const SavedGame& game);
    static void OnLoadGameDataRead(Status status, const engine::Bytes& bytes);
    static void HandleLoadCloud(const engine::Bytes& bytes);
    static void ResolveConflict();

    /// What the cloud has cannot be used: the device's copy takes its place.
    static void KeepDeviceCopy();
    static void ExternalResolveConflict(const NativeData& chosen);
    static void LoadComplete();

    static inline engine::DateTime openedStamp; ///< of the saved game that is being read
};
