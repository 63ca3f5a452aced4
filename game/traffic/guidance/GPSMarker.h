#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace engine
{
class Renderer;
} // namespace engine

namespace VorurazIvoz::Traffic_v2
{

/// Shows on a map where something is: on the minimap as seen from the player, on the full map by
/// its place in the world.
class GPSMarker : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GPSMarker>& type);

    /// Follows an object from now on.
    void SetTarget(engine::Ref<engine::Transform> target);

    /// Shows a place that doesn't move.
    void SetTargetPosition(const engine::Vector3& position);

    void UpdateMarker();

    void OnFrame() override;

    // --- Settings

    bool applyRotation = false; ///< turns with what it follows
    bool applyPosition = true;
    bool minimapMarker = false;
    bool applyCameraRotation = false; ///< on a minimap that turns with the player
    bool constantUpdate = false;
    float modifier = 64.0f; ///< map units for a metre; on the minimap for half its height
    float startShowFromDistance = 0.0f; ///< hidden on the minimap beyond it, m; 0: never
    float minimapMaxDistance = 90.0f;   ///< what is further away lies on the edge, m
    engine::Ref<engine::Transform> followTarget;

private:
    void PlaceOnMinimap(const engine::Vector3& player, engine::Renderer& renderer);
    void Place(const engine::Vector2& place);

    engine::Vector3 targetPosition;
};

/// Shows where the player is.
class GPSMarkerPlayer final : public GPSMarker
{
public:
    static void Describe(engine::TypeBuilder<GPSMarkerPlayer>& type);

    void OnCreate() override;
    void OnEnable() override { FollowPlayer(); }

private:
    engine::Routine FollowLevel();
    void FollowPlayer();
};

} // namespace VorurazIvoz::Traffic_v2
