#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Random.h"
#include "tools/build_places/Page.h"
#include "tools/build_places/Paving.h"
#include "tools/build_places/SceneText.h"
#include "tools/build_places/Streets.h"
#include "tools/build_places/Surface.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

/// Everything that stands about: houses, trees, lamps, parked cars. Each is a template in
/// content/Props/, put on the ground.
class Furniture
{
public:
    /// What things stand on.
    struct Floor
    {
        float height = 0.0f; ///< of the land, or of the water on it, m
        float depth = 0.0f;  ///< of the water, m
    };

    /// @param newGround all that is built; nothing grows there by itself
    Furniture(const Surface& newGround, std::function<Floor(const engine::Vector2&)> newFloorAt);

    /// "put Bench 3,4 6,4 turn 90 size 1.2 paint Blue": one at each point. "sloped" lets them lean
    /// as the land does.
    void Put(Statement& statement);

    /// "row Hedge -20,5 20,5 every 4": along a line. The front of each looks to its right.
    /// "along" follows the street between two points, "beside 5" moves them to its right, and
    /// "sloped" lets them lean as the land does.
    void Row(Statement& statement, const StreetNetwork& network);

    /// "woods Fir Fir Pine -90,10 40,80 count 50 size 0.9 to 1.4": here and there within an
    /// outline, or between two corners, but not on built ground unless "anywhere" allows it. None
    /// stands in something else, nor in water that is deeper than "shallow 0.8" says: there are
    /// fewer then, and the others stay where they are. "height 80 spread 40" lets them hang in the
    /// air, as clouds do.
    void Woods(Statement& statement);

    /// "bays 3,4 heading 180 cars c-cv-": parking bays from the first one's middle to the right, of
    /// somebody who drives in; free (-), or taken by a car (c) or a van (v).
    void Bays(Statement& statement, Surface& markings);

    /// Lamps on both sides of the streets, but not where cars cross the pavement.
    void AddLamps(const StreetNetwork& network, const std::vector<Entrance>& entrances);

    const SceneText& Objects() const { return objects; }

private:
    /// The ground that something takes.
    struct Room
    {
        engine::Vector2 middle;
        engine::Vector2 size;
        engine::Vector2 ahead; ///< where its front looks
    };

    /// @param angles as a transform has them; the second one is the heading
    void Add(const std::string& name, const Point& point, const engine::Vector3& angles,
             float size = 1.0f, const std::string& paint = "");
    bool IsTaken(const engine::Vector2& place) const;
    float HeightAt(const engine::Vector2& place) const { return floorAt(place).height; }

    /// Degrees by which the land rises along a way, from as far behind a place as before it.
    float SlopeAt(const engine::Vector2& place, const engine::Vector2& way) const;

    const Surface& ground;
    std::function<Floor(const engine::Vector2&)> floorAt;
    engine::Random random{1};
    std::map<std::string, engine::Bounds> extents; ///< of the kinds of things
    std::vector<Room> rooms;
    SceneText objects{"Furniture"};
};
