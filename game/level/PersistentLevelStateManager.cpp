/*
 * Keeps the object states of one level and mode in memory and writes them to that pair's file.
 * Registering an object opens the state of the selected level, gives the object its entry and
 * subscribes to its changes; a change only alters memory. Save runs at a level's finish or
 * restart, when the pause menu opens and before another level is opened; it pays the coins first
 * and then hands the writing to RemotePrefsAgent. File errors are logged and not passed on, so
 * play goes on with what is in memory.
 */
#include "game/level/PersistentLevelStateManager.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/pickups/PickupCoinManager.h"
#include "game/saving/IOUtils.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/saving/Serializer.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

namespace VorurazIvoz::Levels
{

using Gameplay::GameManager;

namespace
{

/// A level's name comes from its file, which may have been downloaded: it must not lead elsewhere.
std::string FileOf(const std::string& levelName, GameMode gameMode)
{
    return engine::PathInside(IOUtils::DataPath() + "LevelState",
                              levelName + "_" + engine::NameOf(gameMode) + ".txt");
}

} // namespace

void PersistentObjectState::Describe(engine::TypeBuilder<PersistentObjectState>& type)
{
    type.Property("ObjectGUID", &PersistentObjectState::ObjectGUID)
        .Property("ObjectState", &PersistentObjectState::ObjectState);
}

void PersistentLevelState::Describe(engine::TypeBuilder<PersistentLevelState>& type)
{
    type.Property("ObjectsState", &PersistentLevelState::ObjectsState);
}

PersistentLevelStateManager& PersistentLevelStateManager::Instance()
{
    return engine::OnePerWorld([] { return new PersistentLevelStateManager; });
}

PersistentLevelStateManager::PersistentLevelStateManager()
{
    // A new GameManager brings new events, so each one that announces itself is hooked again.
    GameManager::InstanceInit.Add(this, &PersistentLevelStateManager::HookLevel);
    MenuManager::Instance().MenuOpened.Add(this, &PersistentLevelStateManager::HandleMenuOpened);
    HookLevel(); // the level whose first object asks for us is there already
}

void PersistentLevelStateManager::HookLevel()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameFinished.Add(this, &PersistentLevelStateManager::Save);
        level->GameRestart.Add(this, &PersistentLevelStateManager::Save);
    }
}

void PersistentLevelStateManager::HandleMenuOpened(MenuWindow& window)
{
    if (window.Name() == "PauseMenu" &&
        VantorSceneManager::CurrentSceneEquals(VantorSceneManager::GameSceneName()))
    {
        Save();
    }
}

void PersistentLevelStateManager::RegisterClient(IPersistentLevelObject& persistentObject)
{
    // This comes first: the entry must be sought in the state of the level now selected, not of
    // the one played before.
    OpenSelectedLevel();
    PersistentObjects.emplace_back(&persistentObject);
    const std::string& guid = persistentObject.ElementGUID();
    // A new GUID gets an entry with a default value. Two objects with the same GUID share one
    // entry, and the last change reported by either is kept.
    if (Find(guid) == nullptr)
    {
        ObjectsLevelState->ObjectsState.push_back(std::make_shared<PersistentObjectState>());
        ObjectsLevelState->ObjectsState.back()->ObjectGUID = guid;
    }
    persistentObject.SetObjectState(Find(guid)->ObjectState);
    // Subscribed only after the stored state was handed over, so a StateChanged raised while the
    // object takes it in isn't recorded as a new change.
    persistentObject.StateChanged.Add(this, &PersistentLevelStateManager::HandleStateChanged);
}

// The object's entry stays in ObjectsLevelState, so its last state is still saved. Empty
// references are dropped along the way.
void PersistentLevelStateManager::RemoveClient(IPersistentLevelObject& persistentObject)
{
    persistentObject.StateChanged.Remove(this, &PersistentLevelStateManager::HandleStateChanged);
    std::erase_if(PersistentObjects, [&](const engine::Ref<IPersistentLevelObject>& entry) {
        return entry == nullptr || entry == &persistentObject;
    });
}

void PersistentLevelStateManager::OpenSelectedLevel()
{
    const Settings::LevelSettings& selected = GameSettings::Instance().levelSettings;
    const bool isOpen = ObjectsLevelState != nullptr && levelName == selected.LevelName() &&
                        gameMode == selected.GameMode();
    if (!isOpen)
    {
        // Save still uses the old levelName and gameMode, so it has to run before they change. On
        // the first call there is no state yet and it returns at once.
        Save();
        levelName = selected.LevelName();
        gameMode = selected.GameMode();
        ObjectsLevelState = LoadLevelState(levelName, gameMode);
    }
}

void PersistentLevelStateManager::HandleStateChanged(IPersistentLevelObject& persistentObject,
                                                     const engine::Value& state)
{
    if (PersistentObjectState* entry = Find(persistentObject.ElementGUID()))
    {
        entry->ObjectState = state;
    }
}

// The entry is owned by a shared_ptr in the list, so the pointer stays valid when the list grows,
// but it must not be kept beyond a change of level.
PersistentObjectState* PersistentLevelStateManager::Find(const std::string& guid) const
{
    if (ObjectsLevelState != nullptr)
    {
        for (const std::shared_ptr<PersistentObjectState>& entry : ObjectsLevelState->ObjectsState)
        {
            if (entry->ObjectGUID == guid)
            {
                return entry.get();
            }
        }
    }
    return nullptr;
}

engine::Value PersistentLevelStateManager::GetObjectState(
    const std::string& persistentObjectGUID) const
{
    const PersistentObjectState* entry = Find(persistentObjectGUID);
    return entry != nullptr ? entry->ObjectState : engine::Value();
}

void PersistentLevelStateManager::Save()
{
    if (ObjectsLevelState == nullptr)
    {
        return;
    }
    // Coins are paid, and that is safe, before they are remembered as taken: should the game end
    // between the two, the player may find one twice, but never loses one.
    Pickups::Coins::PickupCoinManager::Instance().PayIn();
    // The write may run later, when another level is open, so name and mode are copied. The state
    // is shared rather than copied: it stays alive, and changes made until the write are written
    // too.
    RemotePrefsAgent::WhenStored([this, state = ObjectsLevelState, name = levelName,
                                  mode = gameMode] { SaveLevelState(*state, name, mode); });
}

std::shared_ptr<PersistentLevelState> PersistentLevelStateManager::LoadLevelState(
    const std::string& name, GameMode mode) const
{
    std::shared_ptr<PersistentLevelState> state;
    try
    {
        const std::string file = FileOf(name, mode);
        if (engine::FileExists(file))
        {
            state = Serializer::Deserialize<PersistentLevelState>(engine::ReadFile(file));
        }
    }
    catch (const engine::FileError& error)
    {
        engine::LogError(error.what());
    }
    if (state == nullptr)
    {
        return std::make_shared<PersistentLevelState>();
    }
    // Find dereferences entries without a check, so null ones from the file must go.
    std::erase(state->ObjectsState, nullptr);
    return state;
}

void PersistentLevelStateManager::SaveLevelState(const PersistentLevelState& state,
                                                 const std::string& name, GameMode mode) const
{
    try
    {
        engine::WriteFile(FileOf(name, mode), Serializer::Serialize(state));
    }
    catch (const engine::FileError& error)
    {
        engine::LogError(error.what());
    }
}

} // namespace VorurazIvoz::Levels
