/*
 * Keeps lanes as a binary heap in a vector, the lowest AStarCost in front. Insert lets a lane
 * rise; RemoveRoot and BuildHeap let lanes sink through Heapify. Costs are read from the lanes at
 * each comparison and not stored here, so changing that of a queued lane can break the order until
 * BuildHeap runs.
 */
#include "game/traffic/guidance/PriorityQueue.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"

namespace VorurazIvoz::Traffic_v2
{

PriorityQueue::PriorityQueue(std::vector<engine::Ref<TrafficLineGroup>> lanes)
    : heap(std::move(lanes))
{
    BuildHeap();
}

float PriorityQueue::Cost(std::size_t position) const
{
    return heap[position - 1]->AStarCost;
}

bool PriorityQueue::Contains(const engine::Ref<TrafficLineGroup>& lane) const
{
    // The heap is ordered by cost alone, so finding a lane means looking through all of it.
    return std::find(heap.begin(), heap.end(), lane) != heap.end();
}

void PriorityQueue::Insert(engine::Ref<TrafficLineGroup> lane)
{
    heap.push_back(lane);
    // A lane added at position 5 is compared with 2, then with 1; at equal cost it stays below.
    for (std::size_t position = heap.size(); position > 1 && Cost(position) < Cost(position / 2);
         position /= 2)
    {
        std::swap(heap[position - 1], heap[position / 2 - 1]);
    }
}

engine::Ref<TrafficLineGroup> PriorityQueue::RemoveRoot()
{
    const engine::Ref<TrafficLineGroup> root = heap.front();
    // The last lane fills the gap at the front, then sinks to where it belongs.
    heap.front() = heap.back();
    heap.pop_back();
    Heapify(1);
    return root;
}

void PriorityQueue::BuildHeap()
{
    // From the back, so that both children already head ordered heaps when their parent sinks.
    for (std::size_t position = heap.size(); position > 0; --position)
    {
        Heapify(position);
    }
}

void PriorityQueue::PrintHeap() const
{
    if (heap.empty())
    {
        return;
    }
    std::string costs;
    float lowest = Cost(1);
    for (std::size_t position = 1; position <= heap.size(); ++position)
    {
        costs += engine::ToText(Cost(position)) + " ; ";
        lowest = std::min(lowest, Cost(position));
    }
    engine::LogInfo(costs);
    engine::LogInfo(engine::ToText(Cost(1) == lowest) + "    " + engine::ToText(lowest));
}

void PriorityQueue::Heapify(std::size_t position)
{
    for (;;)
    {
        std::size_t cheapest = position;
        // Picks the cheaper child, which may then stand above its sibling: 5 over 2 and 3 becomes
        // 2 over 5 and 3.
        for (const std::size_t child : {2 * position, 2 * position + 1})
        {
            if (child <= heap.size() && Cost(child) < Cost(cheapest))
            {
                cheapest = child;
            }
        }
        if (cheapest == position)
        {
            return;
        }
        std::swap(heap[position - 1], heap[cheapest - 1]);
        position = cheapest;
    }
}

} // namespace VorurazIvoz::Traffic_v2
