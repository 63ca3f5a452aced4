/*
 * Gives the game typed access to its preferences. A read finds the entry in the copy that serves
 * at present, turns it into text and parses that as the wanted type. A write goes to the serving
 * copy and also into the journal of unsent changes, so it counts even while no copy serves;
 * SetShared alone leaves the journal out. Storing, resetting and loading are handed on to the
 * platform's classes, which report back through the state and its event.
 */
#include "sdk/config/storage/NativeDataStorage.h"

#include "engine/core/Text.h"
#include "sdk/config/storage/AndroidNativeDataStorage.h"
#include "sdk/config/storage/AndroidNativeDataStorageLoader.h"

#include <cmath>
#include <stdexcept>

using namespace engine;

namespace
{

/// The copy that serves now; null when none does.
NativeData* ServingData()
{
    // Comes before the state is looked up, so callers need no step of their own to start the
    // store.
    AndroidNativeDataStorage::Start();
    return AndroidNativeDataStorageData::ServingDictionary();
}

std::string TextOf(const JsonValue& value)
{
    // A text is returned without JSON's quotes, so "12" set as a text and 12 set as a number both
    // read as 12 through GetInt.
    switch (value.GetKind())
    {
    case JsonValue::Kind::Text:
        return value.Text();
    case JsonValue::Kind::Fraction:
        return ToExactText(value.Number());
    default:
        return WriteJson(value);
    }
}

/// The entry of a key as text; none when no copy serves or the copy has no such key.
std::optional<std::string> Find(const std::string& key)
{
    const NativeData* data = ServingData();
    const JsonValue* value = data != nullptr ? data->Find(key) : nullptr;
    return value != nullptr ? std::optional(TextOf(*value)) : std::nullopt;
}

template <class Number>
Number Demand(std::optional<Number> number, const std::string& key)
{
    // A missing key never gets here, since the getters answer it with the default. Only a value
    // that is present and cannot be parsed throws, such as the text "abc" read by GetInt.
    if (!number)
    {
        throw std::invalid_argument("The stored value of \"" + key + "\" is no number");
    }
    return *number;
}

void StoreHere(const std::string& key, const JsonValue& value)
{
    if (NativeData* data = ServingData())
    {
        data->Set(key, value);
        // Each write also notes the time of the last save in the same copy, not the time of the
        // write.
        data->Set(AndroidNativeDataStorage::lastTimeTickKey,
                  AndroidNativeDataStorage::LastTimeSave().ticks);
    }
}

void Set(const std::string& key, const JsonValue& value)
{
    // Does nothing while no copy serves. The journal entry below is then the only trace of the
    // value, until RepeatChanges lays it over a copy.
    StoreHere(key, value);
    AndroidNativeDataStorageData::RememberChange(key, value);
}

} // namespace

int NativeDataStorage::GetInt(const std::string& key, int otherwise)
{
    const std::optional<std::string> text = Find(key);
    return text ? Demand(ParseInt(*text), key) : otherwise;
}

float NativeDataStorage::GetFloat(const std::string& key, float otherwise)
{
    const std::optional<std::string> text = Find(key);
    return text ? Demand(ParseFloat(*text, NumberForm::Any), key) : otherwise;
}

std::string NativeDataStorage::GetString(const std::string& key, const std::string& otherwise)
{
    // An empty text is a value like others and is returned as it is; only a missing entry gives
    // the default.
    return Find(key).value_or(otherwise);
}

void NativeDataStorage::SetInt(const std::string& key, int value)
{
    Set(key, value);
}

void NativeDataStorage::SetFloat(const std::string& key, float value)
{
    // JSON has no form for infinity and the like, and one of them would keep all else from being
    // stored. As a text it reads back the same.
    Set(key, std::isfinite(value) ? JsonValue(value) : JsonValue(ToExactText(value)));
}

void NativeDataStorage::SetString(const std::string& key, const std::string& value)
{
    Set(key, value);
}

void NativeDataStorage::SetShared(const std::string& key, const std::string& value)
{
    // Without a journal entry, RepeatChanges cannot lay this value over what another device has
    // saved.
    StoreHere(key, value);
}

void NativeDataStorage::RemoveKey(const std::string& key)
{
    if (NativeData* data = ServingData())
    {
        data->Remove(key);
    }
    // The empty value marks a removal. Without it, a copy from the cloud would bring the key back.
    AndroidNativeDataStorageData::RememberChange(key, {});
}

void NativeDataStorage::Synchronize()
{
    AndroidNativeDataStorage::Synchronize();
}

void NativeDataStorage::ResetValues()
{
    AndroidNativeDataStorage::ResetAllValues();
}

void NativeDataStorage::Reinitialize()
{
    AndroidNativeDataStorage::Start();
    AndroidNativeDataStorageLoader::LoadCloud();
}

void NativeDataStorage::SetState(SystemState newState)
{
    if (newState != state)
    {
        // Set before the event is raised, so handlers that ask for the state see the new one, and
        // setting the same state again from a handler ends at the test above.
        state = newState;
        StateChange(newState);
    }
}
