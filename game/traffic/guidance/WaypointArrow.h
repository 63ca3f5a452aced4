#pragma once

#include "engine/animation/Gradient.h"
#include "engine/core/Component.h"
#include "engine/core/Quaternion.h"
#include "game/level/VehicleType.h"

#include <optional>
#include <vector>

namespace engine
{
class Renderer;
}
class PointOfInterest;
class Vehicle;

/// Arrows at the player's vehicle: one points to the next waypoint, and then to the finish, and one
/// to each point of interest.
class WaypointArrow final : public engine::Component
{
public:
    /// Where a vehicle carries the arrows, and which ones it has.
    struct ArrowOffset
    {
        VehicleType car = VehicleType::ClassicAmerican;
        engine::Vector3 offset;
        float arrowPitch = 0.0f; ///< how far they tilt with the camera, degrees
        bool disableArrows = false;
        bool disableWaypointArrow = false;
        bool disablePOIArrows = false;
        bool disableFinishArrow = false;

        static void Describe(engine::TypeBuilder<ArrowOffset>& type);
    };

    static void Describe(engine::TypeBuilder<WaypointArrow>& type);

    void HideArrows(bool hide);

    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    struct ArrowTarget
    {
        engine::Ref<engine::Transform> modelTransform;
        engine::Ref<engine::Renderer> modelRenderer;
        engine::Ref<PointOfInterest> point; ///< null for the arrow along the route
    };

    void HandleLevelLoaded();
    void HandleDriveOver() { HideArrows(true); }
    void Select(VehicleType vehicle);

    /// As many arrows as the level has targets; those of the last level are used again.
    void RebuildArrows();
    ArrowTarget CreateArrow();
    std::optional<engine::Vector3> Target(const ArrowTarget& arrow) const;
    std::optional<engine::Vector3> RouteTarget() const;
    engine::Vector3 WayAhead(const ArrowTarget& arrow, const engine::Vector3& target,
                             const engine::Vector3& player) const;
    engine::Vector3 WayToTarget(const ArrowTarget& arrow, const engine::Vector3& target,
                                const engine::Vector3& player, float lookAhead) const;
    static bool IsOnCourse(const engine::Vector3& target);
    static engine::Vector3 FromPath(const Vehicle& plane, const engine::Vector3& target);
    void PointTo(const ArrowTarget& arrow, const engine::Vector3& target,
                 const engine::Transform& vehicle);

    /// Along the ground, or as a pilot has to steer.
    engine::Quaternion Towards(const ArrowTarget& arrow, const engine::Vector3& target,
                               const engine::Transform& vehicle) const;

    /// Where the driver sees it, from outside or from the cabin.
    engine::Vector3 PlaceAt(const engine::Transform& vehicle) const;
    static float SizeOnScreen(const engine::Vector3& place);
    engine::Quaternion Tilt(const ArrowTarget& arrow, const engine::Transform& vehicle) const;

    engine::Ref<engine::SceneObject> gameplayArrowMoldin; ///< looks along +z
    float arrowLerpSpeed = 5.0f;                          ///< how quickly it turns
    float fadeDistance = 10.0f;                 ///< nearer to its target it is not seen, m
    float minScalingDistance = 40.0f;           ///< from three times as far on it gets smaller, m
    bool targetVehicleForArrowPitching = false; ///< they tilt with the vehicle's view
    bool offsetOnModel = false; ///< the offset turns with the arrow, not with the vehicle
    std::vector<ArrowOffset> arrowOffsets;
    engine::Gradient arrowDistanceColor; ///< from far away to near

    ArrowOffset selectedArrowOffset;
    std::vector<ArrowTarget> arrows; ///< the one along the route first
    bool arrowsHidden = true;
};
