/*
 * Checks that nobody can fall out of a place within its borders, then closes those borders off.
 * FindHoles only looks and throws; BorderObject puts a wall along each side of an outline and lets
 * AddSeaBorder add currents and buoys where that side crosses navigable water. They read ground,
 * country, land and pools, which have to be complete by then. Places on the map are Vector2, whose
 * y is the z of the world.
 */
#include "tools/build_places/Place.h"

#include <algorithm>

using namespace engine;

// Samples each outline on a grid of 0.25 m and throws at the first spot inside that carries
// nothing. Halving the step takes four times the samples: a square of 100 m already takes 400 x
// 400.
void Place::FindHoles() const
{
    constexpr float step = 0.25f; // m
    for (const Border& border : borders)
    {
        const auto [from, to] = ExtentOf(border.outline);
        for (Vector2 place = from; place.x < to.x; place.x += step)
        {
            for (place.y = from.y; place.y < to.y; place.y += step)
            {
                if (IsWithin(place, border.outline) && !CarriesAt(place))
                {
                    throw border.statement.Error("there is a hole in the ground at " +
                                                 PlaceText(place));
                }
            }
        }
    }
}

// HeightAt gives an optional, so ground at height 0 counts too. Country counts only where the land
// is solid, as Template gives it no collider otherwise.
bool Place::CarriesAt(const Vector2& place) const
{
    return ground.HeightAt(place) || (isLandSolid && country.HeightAt(place)) ||
           std::ranges::any_of(pools, [&](const Pool& pool) { return pool.Covers(place); });
}

SceneText Place::BorderObject() const
{
    constexpr float height = 200.0f; ///< above and below the sea, more than any mountain, m
    SceneText object("Border");
    for (const Border& border : borders)
    {
        const Outline& outline = border.outline;
        for (std::size_t index = 0; index < outline.size(); ++index)
        {
            const Vector2& from = outline[index];
            const Vector2& to = outline[(index + 1) % outline.size()];
            const Vector2 middle = (from + to) * 0.5f;
            JsonObject box;
            box.Set("size", Vector3{1.0f, 2 * height, Distance(from, to)});
            box.Set("material", "Materials/Border"); // one slides along it, and off again
            object.AddChild(
                SceneText("Wall")
                    .OnLayer("IgnoreVehicleCollisions") // no crash, and no wall to a camera
                    .At({middle.x, 0.0f, middle.y}, Heading(to - from))
                    .AddComponent("BoxCollider", box)
                    .AddComponent("BorderWall", JsonObject()));
            AddSeaBorder(object, from, to);
        }
    }
    return object;
}

/// Out at sea buoys show where a place ends, and a current keeps boats from the wall behind them.
void Place::AddSeaBorder(SceneText& object, const Vector2& from, const Vector2& to) const
{
    constexpr float step = 5.0f;             // m
    constexpr float beyond = 10.0f;          // of the wall, m
    constexpr float shortest = 15.0f;        // m
    constexpr float betweenBuoys = 30.0f;    // m
    constexpr float buoysBeforeWall = 12.0f; // m
    constexpr float reach = 30.0f;           // of the current, m
    const Vector2 along = (to - from).Normalised();
    // To the right of the way, so an outline has to run with the place on its right: along (0, 1)
    // gives (1, 0).
    const Vector2 inwards{along.y, -along.x};
    const float length = Distance(from, to);
    float start = 0.0f;
    for (float way = 0.0f; way <= length; way += step)
    {
        const Vector2 place = from + along * way;
        const bool isOpenSea =
            SeaLevelAt(place + inwards * step) && SeaLevelAt(place - inwards * beyond);
        // A run goes on while the sea is open and another step fits. The last sample closes it
        // even in open sea: a side of 100 m gives one run of 100 m, with buoys at 15, 45 and 75 m.
        if (isOpenSea && way + step <= length)
        {
            continue;
        }
        const float run = way - start;
        const Vector2 middle = from + along * (start + run * 0.5f) + inwards * (reach * 0.5f);
        if (run >= shortest)
        {
            // The middle of a run can fall between two samples, hence the fallback.
            const float level =
                SeaLevelAt(from + along * (start + run * 0.5f) + inwards * step).value_or(0.0f);
            object.AddChild(
                SceneText("Current")
                    .At({middle.x, level, middle.y}, Heading(inwards))
                    .AddComponent(
                        "BoxCollider",
                        JsonObject().Set("size", Vector3{run, 6.0f, reach}).Set("isTrigger", true))
                    .AddComponent("HomeCurrent", JsonObject().Set("reach", reach)));
            for (float mark = start + betweenBuoys * 0.5f; mark < start + run; mark += betweenBuoys)
            {
                const Vector2 buoy = from + along * mark + inwards * buoysBeforeWall;
                object.AddChild(
                    SceneText("Buoy", "Props/BorderBuoy").At({buoy.x, level, buoy.y}, 0.0f));
            }
        }
        start = way + step;
    }
}

bool Place::Pool::Covers(const Vector2& place) const
{
    return std::abs(place.x - middle.x) <= size.x * 0.5f &&
           std::abs(place.y - middle.z) <= size.z * 0.5f;
}

// Needs more than 1 m of water: at a level of -1.5 the land has to lie below -2.5. Water beyond
// the land counts as deep enough, and ground at the place, such as a quay, rules it out.
std::optional<float> Place::SeaLevelAt(const Vector2& place) const
{
    constexpr float navigable = 1.0f; // m deep
    if (ground.HeightAt(place))
    {
        return {};
    }
    for (const Pool& pool : pools)
    {
        const float level = pool.middle.y + pool.size.y * 0.5f;
        if (pool.Covers(place) && (!land.Covers(place) || land.HeightAt(place) < level - navigable))
        {
            return level;
        }
    }
    return {};
}
