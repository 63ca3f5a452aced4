#pragma once

#include "game/level/LevelElement.h"

namespace VorurazIvoz::Traffic_v2
{

class TrafficRouteContainer;

/// Lets a level bring the routes of its traffic, and say which lanes are switched off.
class TrafficRouteSerializer final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<TrafficRouteSerializer>& type);

    /// The one that is set, or else the one on the same object.
    engine::Ref<TrafficRouteContainer> RouteContainer() const;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    engine::Ref<TrafficRouteContainer> routeContainer;
};

} // namespace VorurazIvoz::Traffic_v2
