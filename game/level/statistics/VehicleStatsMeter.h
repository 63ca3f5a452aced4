#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

class Vehicle;

namespace VorurazIvoz::Statistics
{

/// Measures how far the player's vehicle drives in a run, and how often it hits something. Stands
/// beside the vehicle.
class VehicleStatsMeter final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<VehicleStatsMeter>& type);

    float Distance() const { return distance; }               ///< forwards, m
    float DistanceReverse() const { return distanceReverse; } ///< m
    int CollisionCount = 0;
    int maxConsecutiveHits = 0; ///< the longest series of collisions, each soon after the last

    /// Raised once whenever another stretch of the notification's length is behind the vehicle.
    engine::Event<float> DistanceThresholdReached;
    engine::Event<float> ReverseDistanceThresholdReached;
    engine::Event<const engine::Collision&> ObstacleCollision;

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    int InitNotificationsCount(float current, float start) const;
    void CheckForNotification(float current, int& counter, const engine::Event<float>& event);
    void HandleVehicleCollision(const engine::Collision& collision);

    float startDistance = 0.0f; ///< counted in notifications, m
    float startDistanceReverse = 0.0f;
    float distanceNotificationThreshold = 100.0f; ///< m

    float distance = 0.0f;
    float distanceReverse = 0.0f;
    int lastSignaledDistanceForwards = 0; ///< stretches told so far
    int lastSignaledDistanceReverse = 0;
    int consecutiveHits = 0;  ///< so far
    double lastHitTime = 0.0; ///< game time, s
    engine::Ref<Vehicle> vehicle;
};

} // namespace VorurazIvoz::Statistics
