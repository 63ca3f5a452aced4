/*
 * Writes preferences to the device's store and passes changes on to the one that follows the
 * player. The plain getters ask the travelling store while it serves, with the device's value as
 * the fallback, and note the answer in LastKnown; the plain setters compare with that note and
 * send only what differs. SetEverywhere skips the comparison and records its key, which
 * ChangePlayer later uses to swap the progress of two players. Saving goes through SaveHere, which
 * a living OneWrite turns into a mark that its destructor acts on.
 */
#include "game/saving/RemotePrefsAgent.h"

#include "engine/core/OnePerWorld.h"
#include "engine/core/Text.h"
#include "engine/scene/Preferences.h"
#include "game/saving/RemotePrefsAndroid.h"

#include <algorithm>
#include <map>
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

/// The store that follows the player, in any state.
IRemotePrefsNative& Travelling()
{
    return engine::OnePerWorld([] { return new RemotePrefsAndroid; });
}

/// What was last read or written, by key.
std::map<std::string, std::string>& LastKnown()
{
    return engine::OnePerWorld([] { return new std::map<std::string, std::string>; });
}

/// Many components store again what they have just read, or its default. That is no choice of the
/// player, and must not win over what they have chosen on another device.
bool IsChange(const std::string& key, const std::string& value)
{
    // A key not seen before counts as a change. Otherwise the new text replaces the old one and
    // the two are compared: after GetInt gave 3, setting 3 is no change, setting 4 is one, and
    // setting 4 again is none.
    const auto [known, isNew] = LastKnown().try_emplace(key, value);
    return isNew || std::exchange(known->second, value) != value;
}

// Names the player whose progress lies under the plain keys; it is written to the device alone.
constexpr const char* playerKey = "progressPlayer";

/// The keys that `SetEverywhere` has used, one a line.
constexpr const char* progressKeysKey = "progressKeys";

std::vector<std::string> ProgressKeys()
{
    // The line break parts the keys, so no key may contain one.
    return engine::Split(Local().GetText(progressKeysKey), "\n", engine::EmptyPieces::Drop);
}

void RememberProgressKey(const std::string& key)
{
    std::vector<std::string> keys = ProgressKeys();
    if (std::ranges::find(keys, key) == keys.end())
    {
        keys.push_back(key);
        Local().SetText(progressKeysKey, engine::Join(keys, "\n"));
    }
}

void SpreadProgress(const std::string& key, const std::string& value)
{
    // Recorded even while the travelling store is not ready, because ChangePlayer moves the
    // device's copies.
    RememberProgressKey(key);
    if (IsTravellingStoreReady())
    {
        NativeDataStorage::SetShared(key, value);
        NativeDataStorage::Synchronize();
    }
}

void MoveLocal(const std::string& from, const std::string& to)
{
    // A key holds a text or a whole number, and counts as absent when it is read as the other.
    if (const std::string text = Local().GetText(from); !text.empty())
    {
        Local().SetText(to, text);
    }
    else if (Local().Has(from))
    {
        Local().SetInt(to, Local().GetInt(from));
    }
    // Without this, the earlier player's value would stay under the plain key when the new player
    // has none to put there.
    Local().Delete(from);
}

} // namespace

IRemotePrefsNative* RemotePrefsAgent::Remote()
{
    // Null also while the handlers of PrefsLoaded run, though IsTravellingStoreReady may already
    // say yes: RemotePrefsAndroid notes the new state only after them.
    return Travelling().isAvailable() ? &Travelling() : nullptr;
}

void RemotePrefsAgent::SetInt(const std::string& key, int value)
{
    // The device gets even an unchanged value: it may have been read from the travelling store and
    // not be here yet.
    Local().SetInt(key, value);
    if (IsChange(key, std::to_string(value)))
    {
        Travelling().SetInt(key, value);
        SaveHere();
    }
}

void RemotePrefsAgent::SetString(const std::string& key, const std::string& value)
{
    Local().SetText(key, value);
    if (IsChange(key, value))
    {
        Travelling().SetString(key, value);
        SaveHere();
    }
}

void RemotePrefsAgent::SetFloat(const std::string& key, float value)
{
    Local().SetFloat(key, value);
    // LastKnown holds texts for all three types, so a fraction is compared by its exact text.
    if (IsChange(key, engine::ToExactText(value)))
    {
        Travelling().SetFloat(key, value);
        SaveHere();
    }
}

int RemotePrefsAgent::GetInt(const std::string& key, int defaultValue)
{
    const IRemotePrefsNative* const remote = Remote();
    const int local = Local().GetInt(key, defaultValue);
    // With 7 in the travelling store and 5 on the device this gives 7; with nothing in the former
    // 5, and with nothing in either the default.
    const int value = remote != nullptr ? remote->GetInt(key, local) : local;
    LastKnown()[key] = std::to_string(value);
    return value;
}

std::string RemotePrefsAgent::GetString(const std::string& key, const std::string& defaultValue)
{
    const IRemotePrefsNative* const remote = Remote();
    const std::string local = Local().GetText(key, defaultValue);
    return LastKnown()[key] = remote != nullptr ? remote->GetString(key, local) : local;
}

float RemotePrefsAgent::GetFloat(const std::string& key, float defaultValue)
{
    const IRemotePrefsNative* const remote = Remote();
    const float local = Local().GetFloat(key, defaultValue);
    const float value = remote != nullptr ? remote->GetFloat(key, local) : local;
    LastKnown()[key] = engine::ToExactText(value);
    return value;
}

void RemotePrefsAgent::SetEverywhere(const std::string& key, const std::string& value)
{
    // Not stored on the device by this alone; the caller has to follow with Save.
    Local().SetText(key, value);
    SpreadProgress(key, value);
}

void RemotePrefsAgent::SetEverywhere(const std::string& key, int value)
{
    Local().SetInt(key, value);
    // A number on the device but text for the travelling store: 12 goes there as "12".
    SpreadProgress(key, std::to_string(value));
}

void RemotePrefsAgent::SetTravelling(const std::string& key, const std::string& value)
{
    if (IsTravellingStoreReady())
    {
        // No Synchronize here: the value waits for a later call that synchronizes.
        NativeDataStorage::SetShared(key, value);
    }
}

std::string RemotePrefsAgent::GetTravelling(const std::string& key)
{
    return IsTravellingStoreReady() ? NativeDataStorage::GetString(key) : std::string();
}

bool RemotePrefsAgent::ChangePlayer(const std::string& player)
{
    const std::string earlier = Local().GetText(playerKey);
    if (player.empty() || player == earlier)
    {
        return false;
    }
    // Noted before the next return, so the first player to sign in takes over what lies under the
    // plain keys and nothing moves.
    Local().SetText(playerKey, player);
    if (earlier.empty())
    {
        return false;
    }
    for (const std::string& key : ProgressKeys())
    {
        // Putting away comes first, or the new player's value would overwrite the earlier one's.
        // From A to B, "scores" becomes "A/scores", then "B/scores" becomes "scores".
        MoveLocal(key, earlier + "/" + key);
        MoveLocal(player + "/" + key, key);
    }
    return true;
}

void RemotePrefsAgent::PrefsLoaded()
{
    // What was read before may differ from what the player has on other devices: storing it now is
    // a choice.
    LastKnown().clear();
    RemotePrefsLoadedHandler();
}

bool RemotePrefsAgent::IsRemotePrefsAvailable()
{
    return Remote() != nullptr;
}

RemotePrefsAgent::OneWrite::~OneWrite()
{
    // These can be nested: only the end of the last one stores anything.
    if (--writesHeld > 0)
    {
        return;
    }
    if (std::exchange(isSaveDue, false))
    {
        Save();
    }
    // Runs after the save, so the actions find the held changes stored. The list is emptied first,
    // so an action that registers another one does not alter the list being walked.
    for (std::function<void()>& action : std::exchange(whenStored, {}))
    {
        WhenStored(std::move(action));
    }
}

void RemotePrefsAgent::SaveHere()
{
    isSaveDue = writesHeld > 0;
    if (!isSaveDue)
    {
        Local().Flush();
    }
}

void RemotePrefsAgent::Save()
{
    SaveHere();
    IRemotePrefsNative* const remote = Remote();
    // While writes are held, this leaves the travelling store alone as well; the last OneWrite
    // calls Save again.
    if (remote != nullptr && !isSaveDue)
    {
        remote->Synchronize();
    }
}

bool RemotePrefsAgent::WaitUntilStored()
{
    // Flushes in spite of the hold. The mark stays set, so the last OneWrite still does its full
    // save.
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
    // After the wipe, setting a value equal to the one before must count as a change again.
    LastKnown().clear();
    AndroidNativeDataStorageData::ForgetChanges();
    AndroidNativeDataStorageData::OverrideOfflineDictionary(); // or the next start brings it back
    // Takes the player's name and the list of progress keys along, so the next player counts as
    // the first.
    Local().DeleteAll();
    if (IRemotePrefsNative* const remote = Remote())
    {
        remote->ResetAllValues();
        remote->Synchronize();
    }
}
