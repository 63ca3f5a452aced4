#pragma once

#include "engine/core/Vector.h"
#include "game/level/LevelElement.h"

#include <optional>
#include <vector>

namespace VorurazIvoz::Traffic_v2
{

/// The road that a mission means, from its start to its finish. Guidance prefers its streets to
/// others, and is silent where it leads across the land; the arrow at the vehicle follows it there,
/// too.
class MissionRoad final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<MissionRoad>& type);

    /// From the start to a place on it; empty when it leads elsewhere.
    std::vector<engine::Vector3> WayTo(const engine::Vector3& place) const;

    /// Where it lies so far ahead of the player, m, on the way from the last goal to the next one;
    /// nothing for a player who has left it.
    std::optional<engine::Vector3> WayAhead(const engine::Vector3& player,
                                            const engine::Vector3& lastGoal,
                                            const engine::Vector3& goal, float distance) const;

    std::vector<engine::Vector3> points;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;
};

} // namespace VorurazIvoz::Traffic_v2
