#pragma once

#include "engine/core/Ref.h"

#include <vector>

namespace VorurazIvoz::Traffic_v2
{

class TrafficLineGroup;

/// The lanes that a route search has reached but not looked at yet; the cheapest comes first.
class PriorityQueue
{
public:
    PriorityQueue() = default;
    explicit PriorityQueue(std::vector<engine::Ref<TrafficLineGroup>> lanes);

    void Clear() { heap.clear(); }
    bool IsEmpty() const { return heap.empty(); }
    bool Contains(const engine::Ref<TrafficLineGroup>& lane) const;

    void Insert(engine::Ref<TrafficLineGroup> lane);

    /// Takes out the lane of lowest cost; there must be one.
    engine::Ref<TrafficLineGroup> RemoveRoot();

    /// Brings the lanes into order again after costs have changed.
    void BuildHeap();

    /// Writes all costs to the log, and whether the first is the lowest.
    void PrintHeap() const;

private:
    /// Lets a lane sink below cheaper ones; positions count from 1, the children of n are 2n and
    /// 2n + 1.
    void Heapify(std::size_t position);
    float Cost(std::size_t position) const;

    std::vector<engine::Ref<TrafficLineGroup>> heap;
};

} // namespace VorurazIvoz::Traffic_v2
