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

void DeviceBecomesCloudCopy()
{
    Data::OverrideOfflineDictionary(Data::OnlineDictionary());
}

} // namespace

std::optional<DateTime> AndroidNativeDataStorageLoader::StampOf(const NativeData& data)
{
    const JsonValue* stamp = data.Find(Store::lastTimeSaveKey);
    if (stamp == nullptr)
    {
        return DateTime();
    }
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
    ResolveConflict();
}

void AndroidNativeDataStorageLoader::HandleLoadCloud(const Bytes& bytes)
{
    try
    {
        // A saved game that was opened and never written has no content yet.
        const std::string json = bytes.empty() ? "{}" : SomeUtils::GetString(bytes);
        Data::OverrideOnlineDictionary(Data::Read(json));
        ZQLogger::Info("#AS Download ", Data::OnlineDictionary().Size(), " Items");
    }
    catch (const std::exception& error)
    {
        LogError(std::string("Error when parse ") + error.what());
        Store::GoOffline(NativeDataStorage::ErrorType::InternalError);
        // What was there before may be out of date, or another player's.
        CloudBecomesDeviceCopy();
    }
}

void AndroidNativeDataStorageLoader::ResolveConflict()
{
    if (Data::OnlineDictionary().IsEmpty())
    {
        CloudBecomesDeviceCopy();
        LoadComplete();
    }
    else if (Store::AccountName().empty())
    {
        Store::GetAccountName();
        Data::ForgetChanges();
        DeviceBecomesCloudCopy();
        LoadComplete();
    }
    else if (Store::AccountName() != device::GameServices::Current().PlayerName())
    {
        Store::ChangeAccount();
        Data::ForgetChanges();
        DeviceBecomesCloudCopy();
        LoadComplete();
    }
    else
    {
        ResolveForOnePlayer();
    }
}

void AndroidNativeDataStorageLoader::ResolveForOnePlayer()
{
    using Resolver = NativeDataStorage;
    const bool isAskedFirst =
        Resolver::ResolveConflicMode != Resolver::ResolveConflicType::Default &&
        Resolver::ResolveConflict;
    if (!isAskedFirst && !StampOf(Data::OnlineDictionary()))
    {
        LogError("Save corrupted");
        Store::GoOffline(NativeDataStorage::ErrorType::InternalError);
        CloudBecomesDeviceCopy();
        LoadComplete();
        return;
    }
    if (Resolver::ResolveConflict)
    {
        const auto isAnswered = std::make_shared<bool>(false);
        Resolver::ResolveConflict(Data::OnlineDictionary(), Data::OfflineDictionary(),
                                  [isAnswered, asked = Store::Session()](const NativeData& chosen) {
                                      if (asked == Store::Session() &&
                                          !std::exchange(*isAnswered, true))
                                      {
                                          ExternalResolveConflict(chosen);
                                      }
                                  });
        return;
    }
    // The cloud's copy knows of the player's other devices, but not of what they have just set on
    // this one. Whoever keeps progress here as well adds it as soon as the store is ready.
    Data::RepeatChanges();
    DeviceBecomesCloudCopy();
    LoadComplete();
}

void AndroidNativeDataStorageLoader::ExternalResolveConflict(const NativeData& chosen)
{
    const NativeData copy = chosen; // it may be one of the two that are replaced
    Data::OverrideOfflineDictionary(copy);
    Data::OverrideOnlineDictionary(copy);
    LoadComplete();
    NativeDataStorage::Synchronize();
}

void AndroidNativeDataStorageLoader::LoadComplete()
{
    Store::Stamp(openedStamp);
    NativeDataStorage::SetState(NativeDataStorage::SystemState::Ready);
}
