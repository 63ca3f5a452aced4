#include "sdk/config/storage/AndroidNativeDataStorage.h"

#include "engine/scene/Preferences.h"
#include "sdk/config/storage/AndroidNativeDataStorageData.h"
#include "sdk/config/storage/NativeDataStorage.h"
#include "sdk/core/PluginManager.h"

using namespace engine;

namespace
{

using Data = AndroidNativeDataStorageData;
using SystemState = NativeDataStorage::SystemState;

/// The stamp of a copy; the first day of all when it has none that can be read.
DateTime StampOf(const NativeData& data)
{
    const JsonValue* stamp = data.Find(AndroidNativeDataStorage::lastTimeSaveKey);
    const bool isReadable = stamp != nullptr && stamp->GetKind() == JsonValue::Kind::Integer &&
                            stamp->Integer() >= 0 && stamp->Integer() <= DateTime::maximumTicks;
    return isReadable ? DateTime{stamp->Integer()} : DateTime();
}

} // namespace

void AndroidNativeDataStorage::Start()
{
    if (isStarted)
    {
        return;
    }
    isStarted = true;
    PrefsLoad();
    NativeDataStorage::SetUserType(NativeDataStorage::UserType::Unknown);
    NativeDataStorage::SetState(SystemState::Initializing);
    if (Preferences().GetInt("GPGS_ENABLED", 1) == 0)
    {
        NativeDataStorage::SetState(SystemState::OfflineMode);
        NativeDataStorage::ReportError(NativeDataStorage::ErrorType::AuthenticationError);
    }
    PluginManager::LoginInGCFailEvent.Add(&HandleLoginFailToGC);
}

void AndroidNativeDataStorage::Synchronize()
{
    Start();
    if (NativeDataStorage::State() == SystemState::Ready)
    {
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
    Data::OverrideOfflineDictionary();
    Data::OverrideOnlineDictionary();
    PluginManager::DeleteGame(saveNameKey);
}

void AndroidNativeDataStorage::PrefsLoad()
{
    const std::string json = Preferences().GetText(saveNameKey, noSave);
    if (json != noSave)
    {
        Data::OverrideOfflineDictionary(Data::Read(json));
        lastTimeSave = StampOf(Data::OfflineDictionary());
    }
}

void AndroidNativeDataStorage::PrefsSave()
{
    Preferences().SetText(saveNameKey, Data::Write(Data::OfflineDictionary()));
}

void AndroidNativeDataStorage::HandleLoginFailToGC()
{
    PrefsSave();
    NativeDataStorage::SetState(SystemState::OfflineMode);
    NativeDataStorage::ReportError(NativeDataStorage::ErrorType::AuthenticationError);
}
