#pragma once

#include "engine/core/Component.h"
#include "game/level/GameDifficulty.h"
#include "game/level/GameMode.h"
#include "game/level/VehicleType.h"

#include <string>

/// Leaves the loading scene: the first launch of all goes straight into a level, every other one to
/// the menu.
class LoadSceneAfterInit final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<LoadSceneAfterInit>& type);

    void OnFirstFrame() override;

    std::string levelToLoad = "level01";
    GameMode gameMode = GameMode::Quarnel;
    GameDifficulty gameDifficulty = GameDifficulty::Normal;
    VehicleType vehicleType = VehicleType::ClassicAmerican;
    bool isLevelCertain = false; ///< each launch goes there

    /// What must be there before the game's services start, and not before the player's saved data
    /// is: switched on in between.
    engine::Ref<engine::SceneObject> beforeServices;

private:
    engine::Routine Start();

    /// Takes over what the SDK's store has left on the device.
    void RestoreOfflineSave() const;
    bool AnyLevelUnlocked() const;
    void LoadFirstLevel() const;
};

/// Warns when it names no scene. Time runs by itself at the start of one.
class LoadSceneOnStart final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<LoadSceneOnStart>& type);

    void OnFirstFrame() override;

    std::string sceneName = "menu"; ///< empty is a mistake in the scene
};

/// Adds the game scene to its own.
class LoadMenuAdditive final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<LoadMenuAdditive>&) {}

    void OnFirstFrame() override;
};
