#include "sdk/config/storage/AndroidNativeDataStorageData.h"

#include "sdk/config/storage/NativeDataStorage.h"

using namespace engine;

NativeData* AndroidNativeDataStorageData::ServingDictionary()
{
    switch (NativeDataStorage::State())
    {
    case NativeDataStorage::SystemState::OfflineMode:
        return &offline;
    case NativeDataStorage::SystemState::Ready:
        return &online;
    default:
        return nullptr;
    }
}

void AndroidNativeDataStorageData::RememberChange(const std::string& key,
                                                  std::optional<JsonValue> value)
{
    changes[key] = std::move(value);
}

void AndroidNativeDataStorageData::ForgetChanges(const Changes& sent)
{
    const auto textOf = [](const std::optional<JsonValue>& value) {
        return value ? WriteJson(*value) : std::string();
    };
    std::erase_if(changes, [&](const auto& change) {
        const auto found = sent.find(change.first);
        return found != sent.end() && textOf(found->second) == textOf(change.second);
    });
}

void AndroidNativeDataStorageData::RepeatChanges()
{
    for (const auto& [key, value] : changes)
    {
        if (value)
        {
            online.Set(key, *value);
        }
        else
        {
            online.Remove(key);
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
