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
    try
    {
        const JsonValue value = ParseJson(json);
        if (value.IsObject())
        {
            for (const JsonMember& member : value.Object())
            {
                data.Set(member.name, member.value);
            }
        }
    }
    catch (const JsonError&)
    {
        return {};
    }
    return data;
}
