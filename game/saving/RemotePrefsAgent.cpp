#include "game/saving/RemotePrefsAgent.h"

#include "engine/scene/Preferences.h"
#include "game/saving/RemotePrefsAndroid.h"

#include <utility>

namespace
{

engine::PreferenceStore& Local()
{
    return engine::Preferences();
}

/// Also while its handlers still bring it together with the device's.
bool IsTravellingStoreReady()
{
    return NativeDataStorage::State() == NativeDataStorage::SystemState::Ready;
}

} // namespace

IRemotePrefsNative* RemotePrefsAgent::Remote()
{
    static RemotePrefsAndroid remotePrefsWrapper;
    return remotePrefsWrapper.isAvailable() ? &remotePrefsWrapper : nullptr;
}

void RemotePrefsAgent::SetInt(const std::string& key, int value)
{
    Local().SetInt(key, value);
    if (IRemotePrefsNative* const remote = Remote())
    {
        remote->SetInt(key, value);
    }
}

void RemotePrefsAgent::SetString(const std::string& key, const std::string& value)
{
    Local().SetText(key, value);
    if (IRemotePrefsNative* const remote = Remote())
    {
        remote->SetString(key, value);
    }
}

void RemotePrefsAgent::SetFloat(const std::string& key, float value)
{
    Local().SetFloat(key, value);
    if (IRemotePrefsNative* const remote = Remote())
    {
        remote->SetFloat(key, value);
    }
}

int RemotePrefsAgent::GetInt(const std::string& key, int defaultValue)
{
    const IRemotePrefsNative* const remote = Remote();
    const int local = Local().GetInt(key, defaultValue);
    return remote != nullptr ? remote->GetInt(key, local) : local;
}

std::string RemotePrefsAgent::GetString(const std::string& key, const std::string& defaultValue)
{
    const IRemotePrefsNative* const remote = Remote();
    std::string local = Local().GetText(key, defaultValue);
    return remote != nullptr ? remote->GetString(key, local) : local;
}

float RemotePrefsAgent::GetFloat(const std::string& key, float defaultValue)
{
    const IRemotePrefsNative* const remote = Remote();
    const float local = Local().GetFloat(key, defaultValue);
    return remote != nullptr ? remote->GetFloat(key, local) : local;
}

void RemotePrefsAgent::SetEverywhere(const std::string& key, const std::string& value)
{
    Local().SetText(key, value);
    SetTravelling(key, value);
    if (IsTravellingStoreReady())
    {
        NativeDataStorage::Synchronize();
    }
}

void RemotePrefsAgent::SetTravelling(const std::string& key, const std::string& value)
{
    if (IsTravellingStoreReady())
    {
        NativeDataStorage::SetShared(key, value);
    }
}

std::string RemotePrefsAgent::GetTravelling(const std::string& key)
{
    return IsTravellingStoreReady() ? NativeDataStorage::GetString(key) : std::string();
}

bool RemotePrefsAgent::IsRemotePrefsAvailable()
{
    return Remote() != nullptr;
}

RemotePrefsAgent::OneWrite::~OneWrite()
{
    if (--writesHeld > 0)
    {
        return;
    }
    if (std::exchange(isSaveDue, false))
    {
        Save();
    }
    for (std::function<void()>& action : std::exchange(whenStored, {}))
    {
        WhenStored(std::move(action));
    }
}

void RemotePrefsAgent::Save()
{
    if (writesHeld > 0)
    {
        isSaveDue = true;
        return;
    }
    Local().Flush();
    if (IRemotePrefsNative* const remote = Remote())
    {
        remote->Synchronize();
    }
}

bool RemotePrefsAgent::WaitUntilStored()
{
    if (isSaveDue)
    {
        Local().Flush();
    }
    return Local().WaitUntilStored();
}

void RemotePrefsAgent::WhenStored(std::function<void()> action)
{
    if (writesHeld > 0)
    {
        whenStored.push_back(std::move(action));
    }
    else if (WaitUntilStored())
    {
        action();
    }
}

void RemotePrefsAgent::DeleteAll()
{
    Local().DeleteAll();
    if (IRemotePrefsNative* const remote = Remote())
    {
        remote->ResetAllValues();
        remote->Synchronize();
    }
}
