#pragma once

#include "engine/core/Event.h"

#include <functional>
#include <string>
#include <vector>

class IRemotePrefsNative;

/// The game's preferences. The device keeps all of them, for the next start without a network. What
/// the player changes goes to the store that follows them, too; while that is ready, it is asked
/// first.
class RemotePrefsAgent
{
public:
    /// The store that follows the player has become ready. While the handlers run, the device's own
    /// still serves.
    static inline engine::Event<> RemotePrefsLoadedHandler;

    // What differs from before is stored by itself, without a Save.
    static void SetInt(const std::string& key, int value);
    static void SetString(const std::string& key, const std::string& value);
    static void SetFloat(const std::string& key, float value);

    static int GetInt(const std::string& key, int defaultValue = 0);
    static std::string GetString(const std::string& key, const std::string& defaultValue = "");
    static float GetFloat(const std::string& key, float defaultValue = 0.0f);

    // --- For what the devices of a player bring together when they meet

    /// Stores a value as `SetString` and `SetInt` do, already while the store that follows the
    /// player loads.
    static void SetEverywhere(const std::string& key, const std::string& value);
    static void SetEverywhere(const std::string& key, int value);

    /// The store that follows the player, alone; already while it loads. Without it nothing is
    /// kept, and all is empty.
    static void SetTravelling(const std::string& key, const std::string& value);
    static std::string GetTravelling(const std::string& key);

    /// Another player may have signed in on this device: what `SetEverywhere` has stored for the
    /// earlier one is put away until they come back. Returns whether that was so. What was stored
    /// before anybody signed in belongs to the first who does.
    static bool ChangePlayer(const std::string& player);

    /// Whether the store that follows the player serves now.
    static bool IsRemotePrefsAvailable();

    /// Stores both; cheap enough to be called after each change.
    static void Save();

    /// While one of these lives, saving waits: what changes meanwhile reaches the device together,
    /// or not at all.
    class OneWrite
    {
    public:
        OneWrite() { ++writesHeld; }
        ~OneWrite();
        OneWrite(const OneWrite&) = delete;
        OneWrite& operator=(const OneWrite&) = delete;
    };

    /// Waits until what was saved is safe on the device, also what is held back; false when that
    /// failed.
    static bool WaitUntilStored();

    /// Does something that may only happen once all that was saved is safe on the device: at once,
    /// or when nothing is held back any more. Never, when that failed.
    static void WhenStored(std::function<void()> action);

    static void DeleteAll();

    /// For the store that follows the player: it is about to serve.
    static void PrefsLoaded();

private:
    /// The store that follows the player, while it serves; null otherwise.
    static IRemotePrefsNative* Remote();

    /// Stores what this device keeps.
    static void SaveHere();

    static inline int writesHeld = 0;
    static inline bool isSaveDue = false; ///< something waits to be stored
    static inline std::vector<std::function<void()>> whenStored;
};
