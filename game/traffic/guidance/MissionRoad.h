#pragma once

#include "engine/core/Vector.h"
#include "game/level/LevelElement.h"

#include <vector>

namespace VorurazIvoz::Traffic_v2
{

/// The road that a mission means, from its start to its finish. Guidance prefers its streets to
/// others, and is silent where it leads across the land.
class MissionRoad final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<MissionRoad>& type);

    /// From the start to a place on it; empty when it leads elsewhere.
    std::vector<engine::Vector3> WayTo(const engine::Vector3& place) const;

    std::vector<engine::Vector3> points;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;
};

} // namespace VorurazIvoz::Traffic_v2
