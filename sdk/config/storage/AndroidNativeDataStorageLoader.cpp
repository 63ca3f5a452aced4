/*
 * Fetches the saved game in steps, each started by the answer to the one before: open, read, parse
 * into the online copy, settle the conflict with the device's copy, declare the store ready. A
 * failed open or read ends the chain offline, while content that cannot be used is replaced by the
 * device's copy. When a resolver is set, the chain pauses until it hands back the chosen copy,
 * which is then also stored. The time of the opened game is kept from the first step to the last,
 * where it becomes the store's stamp.
 */
#include "sdk/config/storage/AndroidNativeDataStorageLoader.h"

#include "engine/core/Log.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/storage/AndroidNativeDataStorage.h"
#include "sdk/config/storage/SomeUtils.h"

using namespace engine;

using Data = AndroidNativeDataStorageData;
using Store = AndroidNativeDataStorage;

namespace
{

void CloudBecomesDeviceCopy()
{
    Data::OverrideOnlineDictionary(Data::OfflineDictionary());
}

} // namespace

std::optional<DateTime> AndroidNativeDataStorageLoader::StampOf(const NativeData& data)
{
    const JsonValue* stamp = data.Find(Store::lastTimeSaveKey);
    if (stamp == nullptr)
    {
        return DateTime();
    }
    // The range is checked before a DateTime is made of the number: 0 is accepted, while -1, a
    // text or a number above the maximum counts as damaged.
    const bool isReadable = stamp->GetKind() == JsonValue::Kind::Integer && stamp->Integer() >= 0 &&
                            stamp->Integer() <= DateTime::maximumTicks;
    return isReadable ? std::optional(DateTime{stamp->Integer()}) : std::nullopt;
}

void AndroidNativeDataStorageLoader::LoadCloud()
{
    device::GameServices::Current().OpenSavedGame(Store::saveNameKey, Store::Answer(&OnOpenSave));
}

void AndroidNativeDataStorageLoader::OnOpenSave(Status status, const SavedGame& game)
{
    if (status != Status::Success)
    {
        Store::GoOffline(status);
        return;
    }
    // Kept here because only this answer carries the time, and LoadComplete needs it after the
    // content has been read.
    openedStamp = game.modified;
    device::GameServices::Current().ReadSavedGame(game, Store::Answer(&OnLoadGameDataRead));
}

void AndroidNativeDataStorageLoader::OnLoadGameDataRead(Status status, const Bytes& bytes)
{
    if (status != Status::Success)
    {
        Store::GoOffline(status);
        return;
    }
    HandleLoadCloud(bytes);
}

void AndroidNativeDataStorageLoader::HandleLoadCloud(const Bytes& bytes)
{
    try
    {
        // A saved game that was opened and never written has no content yet.
        const std::string json = bytes.empty() ? "{}" : SomeUtils::GetString(bytes);
        // Damaged text throws while the argument is being made, so the online copy is not touched
        // before the handler below runs.
        Data::OverrideOnlineDictionary(Data::Read(json));
        ZQLogger::Info("#AS Download ", Data::OnlineDictionary().Size(), " Items");
    }
    catch (const std::exception& error)
    {
        LogError(std::string("Error when parse ") + error.what());
        KeepDeviceCopy();
        return;
    }
    ResolveConflict();
}

void AndroidNativeDataStorageLoader::KeepDeviceCopy()
{
    Store::GoOffline(NativeDataStorage::ErrorType::InternalError);
    // In the state Ready reads come from the online copy, so it has to be filled before
    // LoadComplete.
    CloudBecomesDeviceCopy();
    LoadComplete();
}

void AndroidNativeDataStorageLoader::ResolveConflict()
{
    // An empty cloud copy leaves nothing to decide, so the resolver is not asked even if one is
    // set.
    if (Data::OnlineDictionary().IsEmpty())
    {
        CloudBecomesDeviceCopy();
        LoadComplete();
        return;
    }
    using Resolver = NativeDataStorage;
    // A damaged stamp is tolerated only if a resolver is set and the mode is not Default. In
    // Default mode such a copy is given up even when there is a resolver.
    const bool isAskedFirst =
        Resolver::ResolveConflicMode != Resolver::ResolveConflicType::Default &&
        *Resolver::ResolveConflict;
    if (!isAskedFirst && !StampOf(Data::OnlineDictionary()))
    {
        LogError("Save corrupted");
        KeepDeviceCopy();
        return;
    }
    // Has to come before RepeatChanges, or changes that the cloud has already taken would be laid
    // over the device's copy as if they were new.
    Data::ForgetChangesThatArrived();
    if (Store::AccountName().empty())
    {
        Data::ForgetChangesOfKnownKeys();
    }
    if (*Resolver::ResolveConflict)
    {
        Data::RepeatChanges(Data::OfflineDictionary());
        // The callback may be copied, so its copies share one flag; a second answer finds it true
        // and does nothing.
        const auto isAnswered = std::make_shared<bool>(false);
        (*Resolver::ResolveConflict)(Data::OnlineDictionary(), Data::OfflineDictionary(),
                                     [isAnswered, asked = Store::Session(),
                                      shown = Data::UnsentChanges()](const NativeData& chosen) {
                                         // The session is compared first: an answer to a question
                                         // from an earlier session changes nothing, not even the
                                         // flag.
                                         if (asked == Store::Session() &&
                                             !std::exchange(*isAnswered, true))
                                         {
                                             Data::ForgetChanges(shown); // not those made since
                                             ExternalResolveConflict(chosen);
                                         }
                                     });
        return;
    }
    // The cloud's copy knows of the player's other devices. Whoever keeps progress here as well
    // adds it as soon as the store is ready.
    LoadComplete();
}

void AndroidNativeDataStorageLoader::ExternalResolveConflict(const NativeData& chosen)
{
    const NativeData copy = chosen; // it may be one of the two that are replaced
    Data::OverrideOnlineDictionary(copy);
    LoadComplete();
    // The chosen copy may differ from what the cloud holds, so it is stored once the store is
    // ready.
    NativeDataStorage::Synchronize();
}

void AndroidNativeDataStorageLoader::LoadComplete()
{
    Store::Stamp(openedStamp);
    Store::BecomeReady();
}
