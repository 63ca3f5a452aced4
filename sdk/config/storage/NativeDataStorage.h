#pragma once

#include "engine/core/Event.h"
#include "engine/core/OnePerWorld.h"
#include "sdk/config/storage/AndroidNativeDataStorageData.h"

#include <functional>
#include <string>

/// The game's preferences as they follow the player from device to device. Reads and writes go to
/// the cloud's copy while the store is `Ready`, and to the device's copy in `OfflineMode`; in all
/// other states reads give the default. What is written before the store is ready reaches the cloud
/// later, also after another start of the game.
class NativeDataStorage
{
public:
    enum class SystemState
    {
        Unavailable = 0,
        Initializing = 1,
        FetchingData = 2,
        DownloadingSave = 3,
        OfflineMode = 4,
        Ready = 5,
    };

    /// Whether the player has saved to the cloud before.
    enum class UserType
    {
        New = 0,
        Old = 1,
        Unknown = 2,
    };

    enum class ErrorType
    {
        TimeoutError = -1,
        InternalError = -2,
        AuthenticationError = -3,
        BadInputError = -4,
        SaveFailed = -5,
    };

    /// Who decides between the cloud's copy and the device's when both have content.
    enum class ResolveConflicType
    {
        Default = 0, ///< the cloud's serves, unless `ResolveConflict` is set
        Developer = 1,
        User = 2,
    };

    /// Is given both copies, and hands the one that is to serve to `done`, now or later.
    using ConflictResolver =
        std::function<void(const NativeData& cloud, const NativeData& device,
                           const std::function<void(const NativeData& chosen)>& done)>;

    static SystemState State() { return state; }
    static UserType TypeOfUser() { return typeOfUser; }

    static inline engine::PerWorld<ResolveConflicType> ResolveConflicMode =
        ResolveConflicType::Default;
    static inline engine::PerWorld<ConflictResolver> ResolveConflict;

    /// Whether a player who signs out takes the device's copy along.
    static inline engine::PerWorld<bool> ClearDataAfterLogout = true;

    static inline engine::Event<SystemState> StateChange;
    static inline engine::Event<ErrorType> ErrorOccurred;

    /// A value may be read as another type than it was written as; it throws an error when its text
    /// is no number.
    static int GetInt(const std::string& key, int otherwise = 0);
    static float GetFloat(const std::string& key, float otherwise = 0);
    static std::string GetString(const std::string& key, const std::string& otherwise = "");

    static void SetInt(const std::string& key, int value);
    static void SetFloat(const std::string& key, float value);
    static void SetString(const std::string& key, const std::string& value);

    /// For what its owner brings together with the player's other devices once the store is ready;
    /// dropped when neither copy serves.
    /// All else that was set here and not yet sent wins over what another device has saved.
    static void SetShared(const std::string& key, const std::string& value);
    static void RemoveKey(const std::string& key);

    /// Stores what was set; to be called after changes.
    static void Synchronize();

    /// Empties both copies and deletes the one in the cloud.
    static void ResetValues();

    /// Gets the cloud's copy again.
    static void Reinitialize();

    // --- For the platform's side of the store

    /// Raises `StateChange` when the state is another one.
    static void SetState(SystemState newState);
    static void SetUserType(UserType type) { typeOfUser = type; }
    static void ReportError(ErrorType error) { ErrorOccurred(error); }

private:
    static inline engine::PerWorld<SystemState> state = SystemState::Initializing;
    static inline engine::PerWorld<UserType> typeOfUser = UserType::New;
};
