/*
 * Follows the player's sign-in through a chain of asynchronous requests and keeps a JSON copy of
 * the saved data in the preferences. Start loads that copy and subscribes to the sign-in events. A
 * login runs through GetCloudSaves, CompletedCallback, OnGetSavedCallback and HandleFetchSaves,
 * which either starts a download or adopts the device's copy and calls BecomeReady. Signing in or
 * out raises the session number, so answers to requests of an earlier session are dropped.
 */
#include "sdk/config/storage/AndroidNativeDataStorage.h"

#include "engine/core/Log.h"
#include "engine/scene/Preferences.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/storage/AndroidNativeDataStorageLoader.h"
#include "sdk/config/storage/AndroidNativeDataStorageSaver.h"
#include "sdk/core/PluginManager.h"
#include "sdk/mediation/games/AndroidGameCenterProvider.h"

#include <algorithm>

using namespace engine;

namespace
{

using Data = AndroidNativeDataStorageData;
using ErrorType = NativeDataStorage::ErrorType;
using SystemState = NativeDataStorage::SystemState;
using UserType = NativeDataStorage::UserType;

/// The preferences that remember whose data the device holds. Players may rename themselves, but
/// keep their identifier; earlier versions of the game stored the name alone.
constexpr const char* accountNameKey = "accName";
constexpr const char* accountIdKey = "accId";

/// The preference that keeps a damaged copy, for whoever can mend it.
constexpr const char* damagedSaveKey = "cloudsave_damaged";

device::GameServices& Service()
{
    return device::GameServices::Current();
}

// Identifiers decide when both are known. If either is missing, as with data that stored the name
// alone, the names are compared instead.
bool IsSignedInAs(const std::string& accountName)
{
    const std::string id = Preferences().GetText(accountIdKey);
    const std::string signedInId = Service().PlayerId();
    return id.empty() || signedInId.empty() ? accountName == Service().PlayerName()
                                            : id == signedInId;
}

} // namespace

void AndroidNativeDataStorage::Start()
{
    if (isStarted)
    {
        return;
    }
    // Set before the work below, so that a call of Start from within it, for example through
    // Synchronize, returns at once.
    isStarted = true;
    // The copy and the account name have to be loaded before a login is handled: GetCloudSaves
    // writes the offline dictionary back to the preferences, and HandleLoginToGC compares the
    // stored account with the player.
    PrefsLoad();
    Data::LoadChanges();
    accountName = Preferences().GetText(accountNameKey);
    NativeDataStorage::SetUserType(UserType::Unknown);
    NativeDataStorage::SetState(SystemState::Initializing);
    if (Preferences().GetInt("GPGS_ENABLED", 1) == 0)
    {
        GoOffline(ErrorType::AuthenticationError);
    }
    PluginManager::LoggedOutGC.Add(&TurnOfflineMode);
    PluginManager::LoginInGCSuccessfullEvent.Add(&HandleLoginToGC);
    PluginManager::LoginInGCFailEvent.Add(&HandleLoginFailToGC);
    // A sign-in completed before the listeners were added would otherwise go unnoticed.
    if (Service().IsSignedIn())
    {
        HandleLoginToGC();
    }
}

void AndroidNativeDataStorage::Synchronize()
{
    Start();
    // Only in the Ready state does the data go to the cloud, and the device's copy then takes over
    // the online content. In other states just the device's copy is written, and not even that
    // while no dictionary serves.
    if (NativeDataStorage::State() == SystemState::Ready)
    {
        AndroidNativeDataStorageSaver::CloudSave();
        Data::OverrideOfflineDictionary(Data::OnlineDictionary());
    }
    if (Data::ServingDictionary() != nullptr)
    {
        PrefsSave();
    }
}

void AndroidNativeDataStorage::ResetAllValues()
{
    Start();
    Data::ForgetChanges();
    Data::OverrideOfflineDictionary();
    Data::OverrideOnlineDictionary();
    PluginManager::DeleteGame(saveNameKey);
}

void AndroidNativeDataStorage::ForgetDeviceCopy()
{
    Start();
    Data::OverrideOfflineDictionary();
    // The default time differs from the stamp of a real saved game, so the next HandleFetchSaves
    // downloads the cloud's version.
    lastTimeSave = DateTime();
    Preferences().SetText(saveNameKey, noSave);
}

// --- The device's copy

void AndroidNativeDataStorage::PrefsLoad()
{
    const std::string json = Preferences().GetText(saveNameKey, noSave);
    isCopyDamaged = false;
    // A missing preference and a forgotten copy look alike here, and both leave the dictionary and
    // the stamp as they are.
    if (json == noSave)
    {
        return;
    }
    try
    {
        Data::OverrideOfflineDictionary(Data::Read(json));
        lastTimeSave =
            AndroidNativeDataStorageLoader::StampOf(Data::OfflineDictionary()).value_or(DateTime());
    }
    catch (const JsonError& error)
    {
        // The unreadable text stays in the preference for now; this flag makes PrefsSave treat it
        // with care.
        isCopyDamaged = true;
        LogError(std::string("The device's copy of the saved game is damaged: ") + error.what());
    }
}

void AndroidNativeDataStorage::PrefsSave()
{
    if (isCopyDamaged)
    {
        if (Data::OfflineDictionary().IsEmpty())
        {
            return; // better a damaged copy than none
        }
        // The damaged text is moved aside before the write below replaces it. Clearing the flag
        // makes this happen once, so the next save does not put good data over the kept text.
        Preferences().SetText(damagedSaveKey, Preferences().GetText(saveNameKey));
        isCopyDamaged = false;
    }
    Preferences().SetText(saveNameKey, Data::Write(Data::OfflineDictionary()));
}

void AndroidNativeDataStorage::Stamp(DateTime time)
{
    lastTimeSave = time;
    // Both copies carry the same stamp, and it is saved with the device's copy. After a restart
    // PrefsLoad reads it back, and HandleFetchSaves can tell that no download is needed.
    Data::OfflineDictionary().Set(lastTimeSaveKey, time.ticks);
    Data::OnlineDictionary().Set(lastTimeSaveKey, time.ticks);
    PrefsSave();
}

// --- The player

void AndroidNativeDataStorage::BecomeReady()
{
    accountName = Service().PlayerName();
    Preferences().SetText(accountNameKey, *accountName);
    Preferences().SetText(accountIdKey, Service().PlayerId());
    // The order matters: local changes are first repeated on the cloud's data, then the result
    // becomes the device's copy and is saved. Ready has to be set before Synchronize, which sends
    // nothing in another state.
    Data::RepeatChanges(Data::OnlineDictionary());
    Data::OverrideOfflineDictionary(Data::OnlineDictionary());
    PrefsSave();
    NativeDataStorage::SetState(SystemState::Ready);
    if (!Data::UnsentChanges().empty())
    {
        Synchronize();
    }
}

void AndroidNativeDataStorage::ForgetPlayer()
{
    Data::ForgetChanges();
    accountName->clear();
    Preferences().SetText(accountNameKey, "");
    Preferences().SetText(accountIdKey, "");
    // The account and its unsent changes are gone in either case; without this setting the saved
    // data and its stamp stay on the device.
    if (NativeDataStorage::ClearDataAfterLogout)
    {
        lastTimeSave = DateTime();
        Data::OverrideOfflineDictionary();
    }
}

void AndroidNativeDataStorage::HandleLoginToGC()
{
    // Raised before GetCloudSaves, whose Answer remembers the new number; a late answer with the
    // old number is then ignored.
    ++session;
    AndroidNativeDataStorageSaver::Forget();
    // Has to happen before the search for the saved game, or BecomeReady would repeat the previous
    // player's changes on the new player's data.
    if (!accountName->empty() && !IsSignedInAs(*accountName))
    {
        ForgetPlayer(); // who never signed out here
    }
    GetCloudSaves();
}

void AndroidNativeDataStorage::HandleLoginFailToGC()
{
    ++session;
    ZQLogger::Info("CloudSavesError: HandleLoginFailToGC");
    PrefsSave();
    GoOffline(ErrorType::AuthenticationError);
}

void AndroidNativeDataStorage::TurnOfflineMode()
{
    if (!AndroidGameCenterProvider::IsCloudSaveEnabled)
    {
        return;
    }
    ++session;
    AndroidNativeDataStorageSaver::Forget();
    ForgetPlayer();
    // Set before Synchronize: in this state it writes only the device's copy, whereas in Ready it
    // would still send to the cloud after the sign-out.
    NativeDataStorage::SetState(SystemState::OfflineMode);
    Synchronize();
}

void AndroidNativeDataStorage::GoOffline(ErrorType error)
{
    NativeDataStorage::SetState(SystemState::OfflineMode);
    NativeDataStorage::ReportError(error);
}

void AndroidNativeDataStorage::GoOffline(Status failure)
{
    // The service's failures have the numbers of the store's errors.
    GoOffline(static_cast<ErrorType>(failure));
}

// --- Looking for the saved game

void AndroidNativeDataStorage::GetCloudSaves()
{
    NativeDataStorage::SetState(SystemState::FetchingData);
    PrefsSave();
    Service().OpenSavedGame(saveNameKey, Answer(&CompletedCallback));
}

// The opened game is not used; HandleFetchSaves finds it by name in the list and takes its
// modification time from there.
void AndroidNativeDataStorage::CompletedCallback(Status status, const SavedGame& /*game*/)
{
    if (status != Status::Success)
    {
        ZQLogger::Info("CompletedCallback");
        return;
    }
    Service().ListSavedGames(Answer(&OnGetSavedCallback));
}

void AndroidNativeDataStorage::OnGetSavedCallback(Status status,
                                                  const std::vector<SavedGame>& games)
{
    if (status != Status::Success)
    {
        ZQLogger::Info("-----> OnGetSavedCallback FAILED OR CANCELED");
        GoOffline(status);
        return;
    }
    ZQLogger::Info("-----> OnGetSavedCallback SUCCESS ", games.size());
    HandleFetchSaves(games);
}

void AndroidNativeDataStorage::HandleFetchSaves(const std::vector<SavedGame>& games)
{
    const auto found = std::ranges::find(games, saveNameKey, &SavedGame::name);
    const bool isNew = found == games.end();
    // Any difference in time leads to a download, whether the cloud's version is newer or older.
    // With equal times, or no game of this name in the cloud, the device's copy becomes the online
    // one and nothing is loaded.
    if (!isNew && found->modified != *lastTimeSave)
    {
        ZQLogger::Info("TimeStamp not same, our: ", ToText(*lastTimeSave), " Cloud ",
                       ToText(found->modified));
        NativeDataStorage::SetState(SystemState::DownloadingSave);
        AndroidNativeDataStorageLoader::LoadCloud();
    }
    else
    {
        Data::OverrideOnlineDictionary(Data::OfflineDictionary());
        BecomeReady();
    }
    NativeDataStorage::SetUserType(isNew ? UserType::New : UserType::Old);
}
