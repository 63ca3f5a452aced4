#pragma once

#include "engine/core/Random.h"
#include "tools/build_places/Page.h"
#include "tools/build_places/Paving.h"
#include "tools/build_places/SceneText.h"
#include "tools/build_places/Streets.h"
#include "tools/build_places/Surface.h"

#include <functional>

/// Everything that stands about: houses, trees, lamps, parked cars. Each is a template in
/// content/Props/, put on the ground.
class Furniture
{
public:
    /// @param newGround all that is built; nothing grows there by itself
    /// @param newHeightAt where things stand, land and water included
    Furniture(const Surface& newGround, std::function<float(const engine::Vector2&)> newHeightAt);

    /// "put Bench 3,4 6,4 turn 90 size 1.2 paint Blue": one at each point.
    void Put(Statement& statement);

    /// "row Hedge -20,5 20,5 every 4": along a line. The front of each looks to its right.
    /// "along" follows the street between two points, "beside 5" moves them to its right, and
    /// "sloped" lets them lean as the land does.
    void Row(Statement& statement, const StreetNetwork& network);

    /// "woods Fir Fir Pine -90,10 40,80 count 50 size 0.9 to 1.4": here and there within an
    /// outline, or between two corners, but not on built ground unless "anywhere" allows it.
    /// "height 80 spread 40" lets them hang in the air, as clouds do.
    void Woods(Statement& statement);

    /// "bays 3,4 heading 180 cars c-cv-": parking bays from the first one's middle to the right, of
    /// somebody who drives in; free (-), or taken by a car (c) or a van (v).
    void Bays(Statement& statement, Surface& markings);

    /// Lamps on both sides of the streets, but not where cars cross the pavement.
    void AddLamps(const StreetNetwork& network, const std::vector<Entrance>& entrances);

    const SceneText& Objects() const { return objects; }

private:
    void Add(const std::string& name, const Point& point, float heading, float size = 1.0f,
             const std::string& paint = "");

    const Surface& ground;
    std::function<float(const engine::Vector2&)> heightAt;
    engine::Random random{1};
    SceneText objects{"Furniture"};
};
