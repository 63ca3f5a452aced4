#pragma once

#include "game/campaign/Mission.h"
#include "game/level/GameConfig.h"
#include "game/level/LevelData.h"
#include "tools/compile_content/Heights.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

/// Makes what the game stores out of the missions that people write: a level for each step, their
/// entries in the game's configuration, and their hints.
class Campaign
{
public:
    /// Both folders without a "/" at the end.
    Campaign(std::string newSourceFolder, std::string newBuiltFolder);

    struct Level
    {
        std::string path; ///< of the resource
        std::shared_ptr<VorurazIvoz::Levels::LevelData> data;
    };

    /// Takes in a mission; throws a JsonError where something is wrong with it.
    std::vector<Level> Add(const std::string& file);

    /// Throws unless the waypoints of a level count 0, 1, 2 and so on: the game waits for each.
    static void CheckWaypoints(const VorurazIvoz::Levels::LevelData& level);

    void AddTo(VorurazIvoz::GameConfiguration::GameConfig& config) const;

    /// The written hints of the campaign, and those of the missions.
    engine::JsonValue Hints(const std::string& file) const;

private:
    using LevelData = VorurazIvoz::Levels::LevelData;
    using Placement = VorurazIvoz::Levels::LevelElementSerializable;
    using Parameters = engine::JsonValue::Members;

    const Heights& GroundOf(const Mission::Step& step);
    std::shared_ptr<LevelData> MakeLevel(const Mission& mission, std::size_t number);
    void PlaceRoad(const Mission& mission, std::size_t number, LevelData& level);
    void PlaceConditions(const Mission& mission, const Mission::Step& step, LevelData& level);
    void PlaceStory(const Mission& mission, std::size_t number, LevelData& level);
    void PlaceTraffic(const Mission::Step& step, LevelData& level);
    void AddHint(const Mission& mission, std::size_t step, int number, const std::string& text);

    /// Puts an element into a level, with its own defaults where the mission says nothing.
    void Place(const Mission::Element& element, float heading, LevelData& level,
               const Parameters& further = {});

    /// The same for what has no place, such as the weather.
    void PlaceAnywhere(const std::string& kind, const Mission::Step& step, LevelData& level,
                       const Parameters& parameters = {});

    /// "Cone" is short for "Obstacles/Cone".
    std::string PathOf(const Mission::Element& element) const;

    std::string sourceFolder;
    std::string builtFolder;
    std::vector<std::string> kinds; ///< the paths of all elements
    std::map<std::string, Heights> places;
    const Heights* ground = nullptr; ///< of the step that is being made
    std::string levelName;
    std::vector<Mission> missions;
    std::map<std::string, engine::JsonValue::Items> hints; ///< by mission
};
