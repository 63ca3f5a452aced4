/*
 * Keeps the player's preferences as two key-value copies and, beside them, a journal of the
 * changes that the cloud has not confirmed. A change enters the journal together with its time and
 * is written to the device's preferences at once, so it outlasts the session until LoadChanges
 * puts it back. Whoever loads or uploads lays the journal over a copy with RepeatChanges and
 * strikes off what has arrived or lost against the cloud. The methods that add or strike off
 * entries end in StoreChanges, which keeps the stored text equal to the journal in memory.
 */
#include "sdk/config/storage/AndroidNativeDataStorageData.h"

#include "engine/core/DateTime.h"
#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/scene/Preferences.h"
#include "sdk/config/storage/NativeDataStorage.h"

using namespace engine;

namespace
{

constexpr const char* changesKey = "cloudsave_unsent";

/// The time of this device's last change. It travels with the changes, as one of them: a copy that
/// has it has them all.
std::string LastChangeKey()
{
    // With the device's identifier in the key, the stamps of several devices can stand side by
    // side in one copy.
    return "lastChange@" + Device::Current().identifier;
}

} // namespace

NativeData* AndroidNativeDataStorageData::ServingDictionary()
{
    switch (NativeDataStorage::State())
    {
    case NativeDataStorage::SystemState::OfflineMode:
        return &*offline;
    case NativeDataStorage::SystemState::Ready:
        return &*online;
    default:
        return nullptr;
    }
}

void AndroidNativeDataStorageData::LoadChanges()
{
    try
    {
        // Read parses the whole text before the first entry is taken over, so damaged text leaves
        // the journal as it was.
        for (const auto& [key, value] : Read(Preferences().GetText(changesKey, "{}")))
        {
            (*changes)[key] = value;
        }
    }
    catch (const JsonError& error)
    {
        LogError(std::string("What the cloud has not got yet is damaged: ") + error.what());
    }
}

void AndroidNativeDataStorageData::StoreChanges()
{
    NativeData stored;
    for (const auto& [key, value] : *changes)
    {
        // The nulls go along too: they stand for removals, which would otherwise be lost with the
        // session.
        stored.Set(key, value);
    }
    Preferences().SetText(changesKey, Write(stored));
}

void AndroidNativeDataStorageData::RememberChange(const std::string& key, JsonValue value)
{
    (*changes)[key] = std::move(value);
    (*changes)[LastChangeKey()] = DateTime::UtcNow().ticks;
    StoreChanges();
}

void AndroidNativeDataStorageData::ForgetChanges(const Changes& sent)
{
    // An entry goes only if its value is still the one that was sent. If 5 was sent and the player
    // has 7 by now, the written forms differ and the 7 waits for the next upload.
    std::erase_if(*changes, [&](const auto& change) {
        const auto found = sent.find(change.first);
        return found != sent.end() && WriteJson(found->second) == WriteJson(change.second);
    });
    StoreChanges();
}

void AndroidNativeDataStorageData::ForgetChanges()
{
    changes->clear();
    StoreChanges();
}

void AndroidNativeDataStorageData::ForgetChangesThatArrived()
{
    // Equal stamps prove that the upload arrived with the journal as it stands now. One later
    // change renews our stamp, and then the whole journal stays.
    const auto ours = changes->find(LastChangeKey());
    const JsonValue* arrived = online->Find(LastChangeKey());
    if (ours != changes->end() && arrived != nullptr &&
        WriteJson(*arrived) == WriteJson(ours->second))
    {
        ForgetChanges();
    }
}

void AndroidNativeDataStorageData::ForgetChangesOfKnownKeys()
{
    std::erase_if(*changes, [](const auto& change) { return online->Contains(change.first); });
    StoreChanges();
}

void AndroidNativeDataStorageData::RepeatChanges(NativeData& copy)
{
    for (const auto& [key, value] : *changes)
    {
        // A null must take the key out of the copy, not be stored in it as a value.
        if (value.IsNull())
        {
            copy.Remove(key);
        }
        else
        {
            copy.Set(key, value);
        }
    }
}

std::string AndroidNativeDataStorageData::Write(const NativeData& data)
{
    JsonValue::Members members;
    for (const auto& [key, value] : data)
    {
        members.push_back({key, value});
    }
    return WriteJson(std::move(members));
}

NativeData AndroidNativeDataStorageData::Read(const std::string& json)
{
    NativeData data;
    const JsonValue value = ParseJson(json, "the saved game");
    if (value.IsObject())
    {
        for (const JsonMember& member : value.Object())
        {
            data.Set(member.name, member.value);
        }
    }
    return data;
}
