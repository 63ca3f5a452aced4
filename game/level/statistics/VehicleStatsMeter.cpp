/*
 * Adds up the distance driven in each direction frame by frame, and counts collisions and their
 * longest close series. Thresholds are tracked as whole stretches already signalled, one counter
 * per direction. OnFirstFrame sets these counters and registers the meter with StatisticsManager,
 * which reads the results when the level ends.
 */
#include "game/level/statistics/VehicleStatsMeter.h"

#include "engine/core/Numbers.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/level/statistics/StatisticsManager.h"
#include "game/vehicles/Vehicle.h"

#include <algorithm>

namespace VorurazIvoz::Statistics
{

void VehicleStatsMeter::Describe(engine::TypeBuilder<VehicleStatsMeter>& type)
{
    type.Field("startDistance", &VehicleStatsMeter::startDistance)
        .Field("startDistanceReverse", &VehicleStatsMeter::startDistanceReverse)
        .Field("distanceNotificationThreshold", &VehicleStatsMeter::distanceNotificationThreshold);
}

void VehicleStatsMeter::OnFirstFrame()
{
    CollisionCount = 0;
    vehicle = GetComponent<Vehicle>();
    // The vehicle is used without a null test here and in OnFrame, so a Vehicle component has to
    // be on the same object.
    vehicle->VehicleCollision.Add(this, &VehicleStatsMeter::HandleVehicleCollision);
    // Stretches covered by the start distance count as told. With a start of 250 m and a threshold
    // of 100 m the counter begins at 2, so the first signal comes at 300 m, after 50 m of driving.
    lastSignaledDistanceForwards = InitNotificationsCount(distance, startDistance);
    lastSignaledDistanceReverse = InitNotificationsCount(distanceReverse, startDistanceReverse);
    StatisticsManager::Instance().RegisterCarMeter(*this);
}

void VehicleStatsMeter::OnFrame()
{
    const float way = vehicle->Velocity() * engine::Time::Delta();
    // A direction of exactly zero counts as forwards.
    if (vehicle->DrivingDirection() < 0.0f)
    {
        distanceReverse += way;
        CheckForNotification(distanceReverse + startDistanceReverse, lastSignaledDistanceReverse,
                             ReverseDistanceThresholdReached);
    }
    else
    {
        distance += way;
        CheckForNotification(distance + startDistance, lastSignaledDistanceForwards,
                             DistanceThresholdReached);
    }
}

int VehicleStatsMeter::InitNotificationsCount(float current, float start) const
{
    return engine::TruncateToInt((current + start) / distanceNotificationThreshold);
}

void VehicleStatsMeter::CheckForNotification(float current, int& counter,
                                             const engine::Event<float>& event)
{
    const int reached = InitNotificationsCount(current, 0.0f);
    // If one frame takes the count from 2 to 4, the event is raised once, not twice.
    if (counter < reached)
    {
        counter = reached;
        event(current);
    }
}

void VehicleStatsMeter::HandleVehicleCollision(const engine::Collision& collision)
{
    constexpr double longestPause = 3.0; // s
    const double now = engine::Time::Now();
    ++CollisionCount;
    // A pause of exactly 3 s still continues the series. Hits at 10, 12, 14 and 18 s give 1, 2, 3
    // and 1, so the longest series stays 3.
    consecutiveHits = now - lastHitTime <= longestPause ? consecutiveHits + 1 : 1;
    maxConsecutiveHits = std::max(maxConsecutiveHits, consecutiveHits);
    lastHitTime = now;
    ObstacleCollision(collision);
}

} // namespace VorurazIvoz::Statistics
