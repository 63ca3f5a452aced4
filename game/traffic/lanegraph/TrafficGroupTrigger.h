#pragma once

#include "game/level/LevelElement.h"

namespace VorurazIvoz::Traffic_v2
{

/// Starts the waiting cars of a route, or of a chain of points, when the player drives into it;
/// once in each attempt.
class TrafficGroupTrigger final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<TrafficGroupTrigger>& type);

    void ResetObjectState() override;
    void OnFirstFrame() override;
    void OnTriggerEnter(engine::Collider& other) override;

    int trafficGroupID = -777; ///< the route's place in its container, or the chain's id
    bool wasVisited = false;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    int vehicleLayer = -1;
};

} // namespace VorurazIvoz::Traffic_v2
