#pragma once

#include "engine/core/Geometry.h"

#include <array>
#include <memory>
#include <vector>

namespace VorurazIvoz::Traffic_v2
{

struct TrafficPointData;

/// Finds the lane points near a place. A cube that holds too many is split into eight.
class TrafficQuadTree
{
public:
    using Points = std::vector<std::shared_ptr<TrafficPointData>>;

    /// Covers a cube around these bounds.
    explicit TrafficQuadTree(const engine::Bounds& newBounds);

    /// False for a point outside; one that is there already is not added again.
    bool Insert(const std::shared_ptr<TrafficPointData>& point);

    /// Adds the points in a box to the result.
    void QueryRange(const engine::Bounds& range, Points& result) const;

    /// Adds the points of the smallest cube around a place that holds any; false for a place
    /// outside.
    bool QueryForNearestPoints(const engine::Vector3& place, Points& result) const;

    Points GetAllPoints() const;

private:
    static constexpr std::size_t QT_NODE_CAPACITY = 8;

    void Split();

    engine::Bounds bounds;
    Points points;
    std::array<std::unique_ptr<TrafficQuadTree>, 8> children; ///< none until it is split
};

} // namespace VorurazIvoz::Traffic_v2
