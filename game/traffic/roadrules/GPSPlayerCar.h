#pragma once

#include "engine/core/Component.h"
#include "game/level/ComfortPoints.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"

#include <optional>

class Car;
enum class RecorderState : std::int32_t;

namespace carphysics
{
class Axles;
class CarController;
} // namespace carphysics

namespace VorurazIvoz::Traffic_v2
{

/// Watches how the player keeps the rules of the road, and tells the comfort points of the level.
/// Also tells the guidance when the car is on a crossing, which adds it to every player's vehicle.
class GPSPlayerCar final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GPSPlayerCar>& type);

    void OnCreate() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    using Points = Scoring::ComfortPoints;

    void CheckSeatbelt(Points& points, float time);
    void CheckHeadlights(Points& points, float time);
    void CheckSpeed(Points& points, float time);
    void CheckDoubleLine(Points& points, float time);
    bool IsOnDoubleLine() const;
    void CheckBraking(Points& points, float time);
    void JudgeCrossing(const engine::Transform& crossing);
    void HandleStateChanged(RecorderState state);

    engine::Ref<::Car> car; ///< null for another vehicle, which nobody judges
    engine::Ref<carphysics::Axles> axles;
    engine::Ref<carphysics::CarController> controller;
    float playerSpeed = 0.0f; ///< km/h

    CrossroadSide enterSide = CrossroadSide::Bottom;
    std::optional<bool> enteredOnRed; ///< none without lights

    float brakingSince = 0.0f; ///< on the level's clock, as the times below, s
    std::optional<float> allowedBraking;
    float nextPenalitySpeedTime = 0.0f;
    float nextRewardSpeedTime = 0.0f;
    float nextPenalitySeatbeltTime = 0.0f;
    float nextPenalityForDoubleLine = 0.0f;
    float nextPenalityForHeadlights = 0.0f;
};

} // namespace VorurazIvoz::Traffic_v2
