#pragma once

#include "engine/core/Vector.h"
#include "engine/files/Json.h"
#include "game/level/VehicleType.h"

#include <optional>
#include <string>
#include <vector>

/// A mission as people write it: content/Missions/level07.mission.json. The level, its entry in the
/// game's configuration and its hints are made of it during the build; docs/missions.md explains
/// it. Free roam is written alike, in content/FreeRoam/: it has a start, and no finish.
struct Mission
{
    /// Something that stands somewhere, or a point of the road.
    struct Element
    {
        std::string kind; ///< its template's name; empty for a bend of the road
        engine::Vector2 place;
        std::optional<float> heading; ///< degrees from north; none: as the road goes
        std::optional<float> height;  ///< m; none: on the ground
        bool isBackwards = false;     ///< reversed into
        engine::JsonValue::Members parameters;
        engine::JsonValue source; ///< where mistakes are shown
    };

    /// A part of the mission with a start and a finish of its own.
    struct Step
    {
        std::string place = "town";
        std::string time = "day"; ///< or "evening" or "night"
        std::string weather;      ///< empty for a clear sky
        VehicleType vehicle = VehicleType::ClassicAmerican;
        std::string aeroplane;     ///< flown instead of it; empty for none
        std::string description;   ///< what is to be done, read before the drive
        std::string trailer;       ///< empty for none
        std::vector<Element> road; ///< from the start to the finish
        std::vector<Element> things;
        std::vector<std::string> before; ///< "Anna: Good morning!", said before the drive
        std::vector<std::string> after;
        std::string comic;               ///< shown after the step
        std::string readFirst;           ///< a hint that the vehicle waits for
        std::string hint;                ///< shown when play begins
        std::string arrivalHint;         ///< shown near the finish
        engine::JsonValue traffic;       ///< where cars start, by lane
        std::vector<std::string> closed; ///< lanes
        float seconds = 0.0f;            ///< that a good run takes; below 0: there is no clock
        engine::JsonValue source;

        /// From start to finish, m.
        float Length() const;

        /// The heading of a point of the road: its own, or that in which the road passes it.
        float HeadingAt(std::size_t index) const;
    };

    std::string name;    ///< "level07"
    std::string scoring; ///< empty: by time
    float room = 1.2f;   ///< times a good run's time are enough for three stars
    std::vector<Step> steps;

    bool IsFreeRoam() const { return name.starts_with("FreeRoam"); }

    /// The level that a step is stored as: "level07", then "level07a" and so on.
    std::string LevelOf(std::size_t step) const;

    /// Throws a JsonError where something is wrong.
    static Mission Read(const std::string& file);

    /// By name, from the game's resources.
    static Mission Load(const std::string& name);

    /// The names of all missions below a content folder, in order.
    static std::vector<std::string> List(const std::string& contentFolder);
};
