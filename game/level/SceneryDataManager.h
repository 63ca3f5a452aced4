#pragma once

#include "engine/core/Event.h"
#include "game/level/LevelData.h"
#include "game/saving/ResourcesDataManager.h"

#include <string>
#include <vector>

class NestedLevelElement;

namespace VorurazIvoz::Levels
{

struct ScenerySettings
{
    std::string Name;
    ElementParameterMap SceneryParameters; ///< for the whole scenery

    static void Describe(engine::TypeBuilder<ScenerySettings>& type);
};

/// A scenery file: what stands where, like a level file.
struct SceneryData
{
    std::shared_ptr<ScenerySettings> Settings;
    engine::Dictionary<std::string, std::vector<std::shared_ptr<LevelElementSerializable>>>
        Elements;

    static void Describe(engine::TypeBuilder<SceneryData>& type);
};

} // namespace VorurazIvoz::Levels

/// Builds the world of a level from a scenery file, where no scenery scene was loaded.
class SceneryDataManager final : public BinaryResourcesDataManager
{
public:
    using SceneryData = VorurazIvoz::Levels::SceneryData;
    using ScenerySettings = VorurazIvoz::Levels::ScenerySettings;

    static SceneryDataManager& Instance();

    /// Replaces the elements of the last scenery. Null, and nothing changes, without data.
    std::shared_ptr<ScenerySettings> LoadScenery(const std::string& sceneryName);
    std::shared_ptr<ScenerySettings> LoadScenery(const std::shared_ptr<SceneryData>& sceneryData);

    /// For a game scene that was opened by itself: loads a scenery unless it is there already.
    void EnsureScenery(const std::string& sceneryName);

    /// Null when the file is missing. It has the name that was asked for.
    std::shared_ptr<SceneryData> GetSceneryData(const std::string& sceneryName) const;
    std::vector<std::string> GetSceneryList() const;

    std::vector<engine::Ref<NestedLevelElement>> GetAllElements() const;
    void DestroySceneryElement(NestedLevelElement& element);

    engine::Event<> SceneryLoadingStarted;
    engine::Event<> SceneryLoadingFinished;

private:
    void Place(const std::string& path,
               const std::vector<std::shared_ptr<VorurazIvoz::Levels::LevelElementSerializable>>&
                   placements);

    std::vector<engine::Ref<NestedLevelElement>> currentLevelElements;
    std::string lastLoadedScenery;
};
