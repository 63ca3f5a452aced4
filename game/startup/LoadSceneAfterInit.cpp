/*
 * Chooses where a launch goes from the loading scene. LoadSceneAfterInit first restores a save
 * left on the device, then switches on what must precede the services, and finally either loads
 * the first level itself or hands over to ApplicationInitialization, which opens the menu. The
 * restore has to come first because the choice depends on the stars it may bring back. Two small
 * components beside it check a scene name and add the game scene.
 */
#include "game/startup/LoadSceneAfterInit.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Preferences.h"
#include "framework/log/Log.h"
#include "game/common/Util.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/level/LevelScoreDataManager.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/startup/ApplicationInitialization.h"
#include "sdk/config/storage/AndroidNativeDataStorage.h"
#include "sdk/config/storage/AndroidNativeDataStorageData.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>
#include <utility>

namespace
{

// Reads the other way round from its name: a missing value or "true" means first launch, and
// "False" is written just before the first level loads. A launch that goes to the menu does not
// write it.
constexpr const char* firstLaunchKey = "isFirstTimeLaunchedAlready"; ///< "true" until then

} // namespace

void LoadSceneAfterInit::Describe(engine::TypeBuilder<LoadSceneAfterInit>& type)
{
    type.Field("levelToLoad", &LoadSceneAfterInit::levelToLoad)
        .Field("gameMode", &LoadSceneAfterInit::gameMode)
        .Field("gameDifficulty", &LoadSceneAfterInit::gameDifficulty)
        .Field("vehicleType", &LoadSceneAfterInit::vehicleType)
        .Field("beforeServices", &LoadSceneAfterInit::beforeServices);
}

void LoadSceneAfterInit::OnFirstFrame()
{
    // A routine, because the start spans several frames.
    StartRoutine(Start());
}

engine::Routine LoadSceneAfterInit::Start()
{
    co_await VorurazIvoz::Util::WaitForFrames(2);
    const bool isFirstLaunch = RemotePrefsAgent::GetString(firstLaunchKey, "true") == "true";
    if (isFirstLaunch)
    {
        try
        {
            // If this throws, the launch goes on with whatever is stored by then. The device copy
            // is not forgotten, since that is the method's last step.
            RestoreOfflineSave();
        }
        catch (const std::exception&)
        {
            Stavix::FilteredLogger::Log::Error(
                "RestoreOfflineSave Save Corrupted - Load with clean data");
            PluginManager::LogEvent("CorruptedOfflineSave");
        }
    }
    if (beforeServices != nullptr)
    {
        beforeServices->SetActive(true);
        co_await engine::NextFrame(); // their first frame subscribes them
    }
    // A first launch whose restored save already holds stars goes to the menu like a later one;
    // isLevelCertain overrides both.
    if (isLevelCertain || (isFirstLaunch && !AnyLevelUnlocked()))
    {
        // Written before the level loads, so leaving that level unfinished still counts as the
        // first launch.
        RemotePrefsAgent::SetString(firstLaunchKey, "False");
        LoadFirstLevel();
        co_return;
    }
    // The menu follows from OnInitialize once the plug-ins are ready.
    ApplicationInitialization::InitInstance();
}

void LoadSceneAfterInit::RestoreOfflineSave() const
{
    using Storage = AndroidNativeDataStorage;
    engine::PreferenceStore& preferences = engine::Preferences();
    const std::string save = preferences.GetText(Storage::saveNameKey, Storage::noSave);
    if (save == Storage::noSave)
    {
        return;
    }
    for (const auto& [key, value] : AndroidNativeDataStorageData::Read(save))
    {
        if (preferences.Has(key))
        {
            continue; // what the device has itself is at least as new
        }
        using Kind = engine::JsonValue::Kind;
        const Kind kind = value.GetKind();
        // The range test comes before Int(): 3000000000 does not fit a 32-bit int and is kept as
        // the text "3000000000" by the last branch.
        if (kind == Kind::Integer && std::in_range<int>(value.Integer()))
        {
            preferences.SetInt(key, value.Int());
        }
        else if (kind == Kind::Fraction)
        {
            preferences.SetFloat(key, static_cast<float>(value.Number()));
        }
        else
        {
            // Also the store's own stamps, which are too large for an integer here.
            preferences.SetText(key, kind == Kind::Text ? value.Text() : engine::WriteJson(value));
        }
    }
    // The player's save in the cloud stays: it also holds what their other devices have earned.
    Storage::ForgetDeviceCopy();
}

// Unlocked means here at least one star in the configured mode, difficulty and vehicle. Star
// counts 0, 0, 2 give true; no records give false.
bool LoadSceneAfterInit::AnyLevelUnlocked() const
{
    const LevelScoreDataManager::Records records =
        LevelScoreDataManager::Instance().LoadModeScores(gameMode, gameDifficulty, vehicleType);
    return std::any_of(records.begin(), records.end(),
                       [](const auto& record) { return record->StarCount > 0; });
}

void LoadSceneAfterInit::LoadFirstLevel() const
{
    // The level needs the services, but this path does not wait for the plug-in manager.
    ApplicationInitialization::InitializeComponents();
    // LoadLevel is given just the scene's name, so the shared settings must hold the level and its
    // mode before the call.
    Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    selection.SetLevelName(levelToLoad);
    selection.SetGameMode(gameMode);
    selection.SetGameDifficulty(gameDifficulty);
    selection.SetVehicleType(vehicleType);
    LevelLoader::LoadLevel(VantorSceneManager::GameSceneName(), false);
}

void LoadSceneOnStart::Describe(engine::TypeBuilder<LoadSceneOnStart>& type)
{
    type.Field("sceneName", &LoadSceneOnStart::sceneName);
}

void LoadSceneOnStart::OnFirstFrame()
{
    if (sceneName.empty())
    {
        engine::LogWarning("Scene name is not set");
    }
}

void LoadMenuAdditive::OnFirstFrame()
{
    // Additive, so the scene that holds this component stays loaded beside the game scene.
    VantorSceneManager::LoadVantorSceneAdditive(VantorSceneManager::GameSceneName());
}
