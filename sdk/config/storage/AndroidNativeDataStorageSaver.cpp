/*
 * Uploads the whole online copy in two steps: it opens the saved game, and writes it only if the
 * game still bears the time that this device knows. One flag marks the upload that is working,
 * another notes that more was asked for meanwhile. The journal of unsent changes is copied just
 * before the write and struck off only when the write has succeeded, so a failed upload loses
 * nothing. A newer game in the cloud ends the upload and starts a download instead.
 */
#include "sdk/config/storage/AndroidNativeDataStorageSaver.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/storage/AndroidNativeDataStorage.h"
#include "sdk/config/storage/AndroidNativeDataStorageLoader.h"
#include "sdk/config/storage/SomeUtils.h"

using namespace engine;

using Data = AndroidNativeDataStorageData;
using Store = AndroidNativeDataStorage;

void AndroidNativeDataStorageSaver::Forget()
{
    // The start time and the sent changes can stay, as both are set anew before they are used
    // again.
    isCloudSaveWorking = false;
    isNextSyncInQueue = false;
}

void AndroidNativeDataStorageSaver::CloudSave()
{
    constexpr double patience = 60; // s
    // Tested before the queue, or one lost answer would hold up uploads for good. With a start at
    // 100 s, a call at 159 s is queued and one at 161 s gives up waiting.
    if (isCloudSaveWorking && Time::Real() - startTime > patience)
    {
        Store::HandleLoginToGC(); // no answer will come any more: see what has arrived
        return;
    }
    if (isCloudSaveWorking)
    {
        // A flag is enough where a count might be expected: five calls during one upload lead to
        // one more, which carries everything.
        isNextSyncInQueue = true;
        return;
    }
    SendBatchToGoogleService();
}

void AndroidNativeDataStorageSaver::SendBatchToGoogleService()
{
    device::GameServices& service = device::GameServices::Current();
    if (service.IsSignedIn())
    {
        isCloudSaveWorking = true;
        startTime = Time::Real();
        service.OpenSavedGame(Store::saveNameKey, Store::Answer(&OnGameOpenSave));
    }
}

void AndroidNativeDataStorageSaver::OnGameOpenSave(Status status, const SavedGame& game)
{
    if (status != Status::Success)
    {
        Forget();
        Store::GoOffline(status);
        return;
    }
    // The default time marks a game that was never written; there is nothing to protect, so the
    // stamps need not agree.
    const bool isWritten = game.modified != DateTime();
    if (isWritten && game.modified != Store::LastTimeSave())
    {
        // Another device has saved meanwhile; writing now would undo what was earned there.
        ZQLogger::Info("The cloud save is newer than this device's");
        // No write follows, so no answer would clear the working flag.
        Forget();
        NativeDataStorage::SetState(NativeDataStorage::SystemState::DownloadingSave);
        AndroidNativeDataStorageLoader::LoadCloud();
        return;
    }
    ZQLogger::Info("#AS Upload ", Data::OnlineDictionary().Size(), "Items");
    // Changes made while the write is under way are missing from this snapshot or differ from it,
    // and so survive ForgetChanges.
    sentChanges = Data::UnsentChanges();
    Data::RepeatChanges(Data::OnlineDictionary()); // with their time
    Data::OverrideOfflineDictionary(Data::OnlineDictionary());
    device::GameServices::Current().WriteSavedGame(
        game,
        {.description = "Saved game at " + ToText(DateTime::Now()),
         .data = SomeUtils::GetBytes(Data::Write(Data::OnlineDictionary())),
         .picture = {}},
        Store::Answer(&OnSavedGameWritten));
}

void AndroidNativeDataStorageSaver::OnSavedGameWritten(Status status, const SavedGame& game)
{
    // Cleared on success and failure alike, and before CloudSave below, which would otherwise only
    // queue itself again.
    isCloudSaveWorking = false;
    if (status == Status::Success)
    {
        Data::ForgetChanges(sentChanges);
        Store::Stamp(game.modified);
    }
    else
    {
        NativeDataStorage::ReportError(NativeDataStorage::ErrorType::SaveFailed);
    }
    // The request is cleared before the new upload begins, so one that comes during that upload is
    // noted afresh.
    if (std::exchange(*isNextSyncInQueue, false))
    {
        CloudSave();
    }
}
