#pragma once

#include "engine/core/Component.h"
#include "game/traffic/guidance/TrafficGPS.h"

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

} // namespace VorurazIvoz::Traffic_v2
