#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <vector>

class PointOfInterest;

/// Knows the points of interest of the level, gives time for them, and may end the level with the
/// last one.
class PointsOfInterestManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PointsOfInterestManager>& type);

    /// Null when the scene has none.
    static engine::Ref<PointsOfInterestManager> Instance();

    void RegisterPoint(PointOfInterest& point);
    void DeregisterPoint(PointOfInterest& point);

    /// A point was visited, or a rewind has undone it.
    /// @param bonus added to the time limit, s
    void PointVisited(PointOfInterest& point, float bonus);

    /// Goes on to the next step of the level, with its comic.
    void CallAnimation();

    const std::vector<engine::Ref<PointOfInterest>>& GetAllPoints() const { return points; }
    int pointsCount() const { return static_cast<int>(points.size()); }
    int visitedPoints() const;
    int remainingPoints() const { return pointsCount() - visitedPoints(); }
    bool VisitedAll() const { return remainingPoints() == 0; }
    bool POIAvalable() const { return !points.empty(); }

    /// The nearest one that is left, for who comes from a place; null when all are visited. It
    /// stays the same until another one is clearly nearer.
    engine::Ref<PointOfInterest> NextPoint(const engine::Vector3& from);

    engine::Event<PointOfInterest&> PointOfInterestVisited; ///< also when it was undone

private:
    void EndStep();
    void ShowBonus(const PointOfInterest& point) const;
    void LoadNextStep();
    void StopWaiting();

    bool allowGameFinishOnLastPoint = true;

    std::vector<engine::Ref<PointOfInterest>> points;
    engine::Ref<PointOfInterest> nextPoint; ///< that the player is led to
};
