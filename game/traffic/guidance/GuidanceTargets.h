#pragma once

#include "engine/core/Component.h"
#include "game/traffic/guidance/TrafficGPS.h"

#include <optional>

namespace VorurazIvoz::Traffic_v2
{

/// Makes its place the target of the guidance when the level begins.
class SetTargetOnVehicleLoaded final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetTargetOnVehicleLoaded>& type);

    void OnCreate() override;

private:
    void HandleLevelLoaded();
};

/// Makes its place the target of the guidance once all waypoints have been visited.
class SetTargetOnWaypointsFinish final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetTargetOnWaypointsFinish>& type);

    void OnCreate() override;

private:
    void HandleLevelLoaded();
    void HandleWaypointsFinished();

    TrafficGPS::Point targetTrafficPoint;
};

/// Guides to wherever the mission leads next, if a street leads there, and marks it on the full
/// map. It stands beside the guidance.
class SetTargetToNextGoal final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetTargetToNextGoal>& type);

    void OnCreate() override;
    void OnFrame() override;

private:
    engine::Routine FollowLevel();
    void HandleVehicleLoaded();

    std::optional<engine::Vector3> goal; ///< that the guidance was told of
    bool wasGoingBack = false;           ///< in time
};

} // namespace VorurazIvoz::Traffic_v2
