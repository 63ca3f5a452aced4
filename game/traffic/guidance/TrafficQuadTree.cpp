/*
 * Stores points in nested cubes by cachedGlobalPosition. A cube either holds points itself or,
 * once split, passes them to eight children; an empty children[0] tells that it isn't split.
 * Insert and the queries go down by the same bounds, so a point must not move after it was added.
 */
#include "game/traffic/guidance/TrafficQuadTree.h"

#include "engine/core/Log.h"
#include "game/traffic/lanegraph/TrafficPointData.h"

#include <utility>

using engine::Vector3;

namespace VorurazIvoz::Traffic_v2
{

TrafficQuadTree::TrafficQuadTree(const engine::Bounds& newBounds)
{
    const Vector3& size = newBounds.size;
    // Split halves x alone and uses it for the three axes, so the sides must be equal: 200 by 10
    // by 80 becomes a cube of 200.
    const float side = std::max({size.x, size.y, size.z});
    bounds = {newBounds.centre, {side, side, side}};
}

bool TrafficQuadTree::Insert(const std::shared_ptr<TrafficPointData>& point)
{
    if (!bounds.Contains(point->cachedGlobalPosition))
    {
        return false;
    }
    if (children[0] == nullptr)
    {
        if (std::find(points.begin(), points.end(), point) != points.end())
        {
            return true;
        }
        // Points in the same place can't be told apart by splitting.
        constexpr float smallest = 0.01f; // m
        // The ninth point splits a cube. Without the size limit, nine points in one place would
        // split it for ever; a cube of 1000 m stops after 17 halvings.
        if (points.size() < QT_NODE_CAPACITY || bounds.size.x < smallest)
        {
            points.push_back(point);
            return true;
        }
        Split();
    }
    // The first child that takes the point ends the search, so one on a shared border is stored
    // once.
    const bool isInserted = std::any_of(children.begin(), children.end(),
                                        [&](const auto& child) { return child->Insert(point); });
    if (!isInserted)
    {
        engine::LogError("TrafficQuadTree: Point not inserted!!!");
    }
    return isInserted;
}

void TrafficQuadTree::Split()
{
    const float half = bounds.size.x / 2.0f;
    std::size_t index = 0;
    for (const float x : {-0.5f, 0.5f})
    {
        for (const float z : {-0.5f, 0.5f})
        {
            for (const float y : {-0.5f, 0.5f})
            {
                // A cube of 8 m gets children of 4 m whose centres lie 2 m from its own along each
                // axis.
                const Vector3 centre = bounds.centre + Vector3{x, y, z} * half;
                children[index++] =
                    std::make_unique<TrafficQuadTree>(engine::Bounds{centre, {half, half, half}});
            }
        }
    }
    // The children exist by now, so Insert passes the points down instead of storing them here
    // again.
    for (const std::shared_ptr<TrafficPointData>& point : std::exchange(points, {}))
    {
        Insert(point);
    }
}

void TrafficQuadTree::QueryRange(const engine::Bounds& range, Points& result) const
{
    // Cubes outside the range are skipped with everything below them.
    if (!bounds.Intersects(range))
    {
        return;
    }
    for (const std::shared_ptr<TrafficPointData>& point : points)
    {
        if (range.Contains(point->cachedGlobalPosition))
        {
            result.push_back(point);
        }
    }
    for (const auto& child : children)
    {
        if (child != nullptr)
        {
            child->QueryRange(range, result);
        }
    }
}

bool TrafficQuadTree::QueryForNearestPoints(const Vector3& place, Points& result) const
{
    if (!bounds.Contains(place))
    {
        return false;
    }
    const bool isLeaf = children[0] == nullptr;
    if (!isLeaf)
    {
        std::any_of(children.begin(), children.end(),
                    [&](const auto& child) { return child->QueryForNearestPoints(place, result); });
    }
    // If the child around the place is empty, the points of this whole cube are taken. `result`
    // has to be empty at the start, or this step would be skipped.
    if (isLeaf || result.empty())
    {
        const Points all = GetAllPoints();
        result.insert(result.end(), all.begin(), all.end());
    }
    return true;
}

TrafficQuadTree::Points TrafficQuadTree::GetAllPoints() const
{
    Points all = points;
    for (const auto& child : children)
    {
        if (child != nullptr)
        {
            const Points below = child->GetAllPoints();
            all.insert(all.end(), below.begin(), below.end());
        }
    }
    return all;
}

} // namespace VorurazIvoz::Traffic_v2
