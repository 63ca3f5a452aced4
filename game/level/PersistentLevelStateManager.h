#pragma once

#include "engine/core/Event.h"
#include "engine/core/Value.h"
#include "game/level/GameMode.h"

#include <memory>
#include <string>
#include <vector>

class MenuWindow;

namespace VorurazIvoz::Levels
{

/// Something in a level that is still as the player left it when the level is played again.
class IPersistentLevelObject
{
public:
    virtual ~IPersistentLevelObject() = default;

    /// What tells it from the level's other objects; stored with the level.
    virtual const std::string& ElementGUID() = 0;
    virtual void SetElementGUID(std::string guid) = 0;

    /// As it was left; null when it never reported a state.
    virtual void SetObjectState(const engine::Value& state) = 0;

    engine::Event<IPersistentLevelObject&, const engine::Value&> StateChanged;
};

struct PersistentObjectState
{
    std::string ObjectGUID;
    engine::Value ObjectState;

    static void Describe(engine::TypeBuilder<PersistentObjectState>& type);
};

struct PersistentLevelState
{
    std::vector<std::shared_ptr<PersistentObjectState>> ObjectsState;

    static void Describe(engine::TypeBuilder<PersistentLevelState>& type);
};

/// Remembers the states of such objects, in one file for each level and mode. It is written
/// whenever a run or the program ends, and with each pause.
class PersistentLevelStateManager final : public engine::Referable
{
public:
    static PersistentLevelStateManager& Instance();

    /// Gives an object its state, and listens to it from now on.
    void RegisterClient(IPersistentLevelObject& persistentObject);
    void RemoveClient(IPersistentLevelObject& persistentObject);

    /// Null for an object that has none.
    engine::Value GetObjectState(const std::string& persistentObjectGUID) const;

    /// Pays what has been found, and remembers that it was.
    void Save();

    /// An empty state when there is no file, or a damaged one.
    std::shared_ptr<PersistentLevelState> LoadLevelState(const std::string& levelName,
                                                         GameMode gameMode) const;
    void SaveLevelState(const PersistentLevelState& state, const std::string& levelName,
                        GameMode gameMode) const;

private:
    PersistentLevelStateManager();

    void HookLevel();
    void HandleMenuOpened(MenuWindow& window);
    void HandleStateChanged(IPersistentLevelObject& persistentObject, const engine::Value& state);
    void OpenSelectedLevel();
    PersistentObjectState* Find(const std::string& guid) const;

    std::vector<engine::Ref<IPersistentLevelObject>> PersistentObjects;
    std::shared_ptr<PersistentLevelState> ObjectsLevelState; ///< null before the first object
    std::string levelName;                                   ///< whose state it is
    GameMode gameMode{};
};

} // namespace VorurazIvoz::Levels
