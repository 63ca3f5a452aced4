/*
 * Serves the preferences from NativeDataStorage, which keeps texts. Each setter synchronizes right
 * after writing, and reads of numbers fall back to the default when the text is none. Whether the
 * store counts as available depends on a state noted here, which deliberately lags behind the
 * storage's own while a load is being announced.
 */
#include "game/saving/RemotePrefsAndroid.h"

#include "engine/core/Log.h"
#include "game/saving/RemotePrefsAgent.h"

using SystemState = NativeDataStorage::SystemState;

namespace
{

/// The store keeps texts and throws when one of them is no number: the key then counts as absent.
template <class Value>
Value ValueOr(Value defaultValue, Value (*get)(const std::string&, Value), const std::string& key)
{
    // One unreadable number must not stop the caller: it is logged, and the default is returned,
    // which RemotePrefsAgent sets to the device's own value.
    try
    {
        return get(key, defaultValue);
    }
    catch (const std::exception& error)
    {
        engine::LogWarning("the preference " + key + " is no number: " + error.what());
        return defaultValue;
    }
}

} // namespace

RemotePrefsAndroid::RemotePrefsAndroid()
{
    // The store wakes at its first use: only then does it look for the player's sign-in.
    NativeDataStorage::Synchronize();
    // Read after the waking call and before subscribing, so the state starts out defined even if
    // no change is ever announced.
    currentSaveState = NativeDataStorage::State();
    NativeDataStorage::StateChange.Add(this, &RemotePrefsAndroid::HandleStateChange);
}

void RemotePrefsAndroid::HandleStateChange(SystemState state)
{
    if (state == SystemState::Ready)
    {
        // Must come before the new state is noted. Until the handlers return, isAvailable still
        // answers from the earlier state, so RemotePrefsAgent goes on reading the device's values
        // while they compare the two stores.
        RemotePrefsAgent::PrefsLoaded();
    }
    // Noted for each state, not only Ready, so that leaving Ready makes isAvailable false again.
    currentSaveState = state;
}

bool RemotePrefsAndroid::isAvailable() const
{
    return currentSaveState == SystemState::Ready;
}

void RemotePrefsAndroid::Synchronize()
{
    NativeDataStorage::Synchronize();
}

void RemotePrefsAndroid::ResetAllValues()
{
    NativeDataStorage::ResetValues();
}

void RemotePrefsAndroid::SetInt(const std::string& key, int value)
{
    NativeDataStorage::SetInt(key, value);
    NativeDataStorage::Synchronize();
}

void RemotePrefsAndroid::SetString(const std::string& key, const std::string& value)
{
    NativeDataStorage::SetString(key, value);
    NativeDataStorage::Synchronize();
}

void RemotePrefsAndroid::SetFloat(const std::string& key, float value)
{
    NativeDataStorage::SetFloat(key, value);
    NativeDataStorage::Synchronize();
}

int RemotePrefsAndroid::GetInt(const std::string& key, int defaultValue) const
{
    return ValueOr(defaultValue, &NativeDataStorage::GetInt, key);
}

std::string RemotePrefsAndroid::GetString(const std::string& key,
                                          const std::string& defaultValue) const
{
    return NativeDataStorage::GetString(key, defaultValue);
}

float RemotePrefsAndroid::GetFloat(const std::string& key, float defaultValue) const
{
    return ValueOr(defaultValue, &NativeDataStorage::GetFloat, key);
}
