#pragma once

#include "engine/core/Event.h"
#include "game/level/GameMode.h"
#include "game/level/LevelData.h"
#include "game/saving/ResourcesDataManager.h"

#include <string>
#include <unordered_map>
#include <vector>

namespace engine
{
class SceneObject;
}
class LevelElement;

/// Reads level files and puts what they list into the scene.
class LevelDataManager final : public BinaryResourcesDataManager
{
public:
    static LevelDataManager& Instance();

    /// A level's file, or a step's; null when it is missing or damaged.
    std::shared_ptr<VorurazIvoz::Levels::LevelData> GetLevelData(const std::string& levelName,
                                                                 GameMode mode,
                                                                 bool loadStep) const;

    /// Replaces the elements of the last level by those of this one. Null data changes nothing in
    /// the scene and gives no settings.
    std::shared_ptr<VorurazIvoz::Levels::LevelSettings> LoadLevel(
        const std::shared_ptr<VorurazIvoz::Levels::LevelData>& levelData);

    /// The same with a level's file, or a step's.
    std::shared_ptr<VorurazIvoz::Levels::LevelSettings> LoadLevel(const std::string& levelName,
                                                                  GameMode gameMode,
                                                                  bool step = false)
    {
        return LoadLevel(GetLevelData(levelName, gameMode, step));
    }

    /// Places one element of a path, at the origin and without parameters.
    engine::Ref<LevelElement> LoadLevelElement(const std::string& path);

    /// Places the player's vehicle anew; null when the level has none.
    engine::Ref<LevelElement> ReloadVehicle();
    void DestroyVehicle();
    void DestroyLevelElement(LevelElement& element);

    static bool IsCarPath(const std::string& elementID);

    /// The mode's levels by name, which is their order; on demand followed by the steps.
    std::vector<std::string> GetLevelList(GameMode gameMode, bool showSteps) const;

    /// What was last given to LoadLevel; may be null.
    std::shared_ptr<VorurazIvoz::Levels::LevelData> LastLoadedLevelData;

    engine::Event<> LevelLoadingStarted;
    engine::Event<> LevelLoadingFinished;

private:
    using Placement = VorurazIvoz::Levels::LevelElementSerializable;

    static std::string VehiclePath();
    engine::Ref<engine::SceneObject> FindTemplate(const std::string& path);
    engine::Ref<LevelElement> Place(const std::string& path,
                                    const std::shared_ptr<Placement>& placement);
    engine::Ref<LevelElement> PlaceCopy(const engine::Ref<engine::SceneObject>& original,
                                        const std::string& path,
                                        const std::shared_ptr<Placement>& placement);

    std::unordered_map<std::string, engine::Ref<engine::SceneObject>>
        elementInstances; ///< null: missing
};
