#pragma once

#include "engine/core/Component.h"
#include "game/traffic/lanegraph/TrafficRoute.h"

namespace VorurazIvoz::Traffic_v2
{

/// Holds the routes of a scenery, and which of its lanes are switched off. A level may bring its
/// own.
class TrafficRouteContainer final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TrafficRouteContainer>& type);

    /// Finds the lanes and points that the routes name, and switches lanes off and on. What is
    /// missing is named in the log.
    void CacheRoutes(const std::vector<engine::Ref<TrafficLineGroup>>& lanes);

    /// Whether the level has switched a lane off.
    bool IsDisabled(const TrafficLineGroup& lane) const;

    std::vector<std::shared_ptr<TrafficRoute>> routes;
    std::vector<std::string> disabledGroups; ///< GUIDs of lanes
};

} // namespace VorurazIvoz::Traffic_v2
