#pragma once

#include "engine/core/Vector.h"
#include "game/level/LevelElement.h"

#include <optional>
#include <vector>

namespace engine
{
class Transform;
}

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

    /// From the last goal to the next one, as on a map: all heights are 0.
    std::vector<engine::Vector3> WayBetween(const std::optional<engine::Vector3>& lastGoal,
                                            const engine::Vector3& goal) const;

    /// Whether a way ends in a bay to reverse into, past which it leads first.
    static bool EndsInReverse(const std::vector<engine::Vector3>& way);

    /// What lies ahead of the player; nothing for a player who has left it.
    static std::vector<engine::Vector3> WayLeft(std::vector<engine::Vector3> way,
                                                const engine::Vector3& player);

    /// Where such a way lies so far ahead of the player, m; nothing for a player who has left it.
    /// @param slant one comes back to it gradually: so far ahead for each metre beside it
    static std::optional<engine::Vector3> WayAhead(std::vector<engine::Vector3> way,
                                                   const engine::Vector3& player, bool isReversing,
                                                   float distance, float slant);

    /// Where to drive through a gate on it, for who looks so far ahead, m: on the side where the
    /// way goes on. Who aims at the middle at speed misses the next gate.
    engine::Vector3 PlaceInGate(const engine::Transform& gate, float width,
                                const engine::Vector3& player, float distance) const;

    /// Whether the player drives along such a way, and other places ahead all lie clearly beside
    /// it.
    static bool RunsBeside(const std::vector<engine::Vector3>& way, const engine::Transform& player,
                           const std::vector<engine::Vector3>& places);

    std::vector<engine::Vector3> points;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;
};

} // namespace VorurazIvoz::Traffic_v2
