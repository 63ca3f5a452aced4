#pragma once

#include "engine/animation/Gradient.h"
#include "engine/core/Component.h"
#include "engine/core/Vector.h"
#include "game/level/VehicleType.h"

#include <optional>
#include <vector>

namespace engine
{
class Renderer;
}

/// An arrow at the player's vehicle that points to the next waypoint, and then to the finish.
class WaypointArrow final : public engine::Component
{
public:
    /// Where a vehicle carries the arrow, and which one it has.
    struct ArrowOffset
    {
        VehicleType car = VehicleType::ClassicAmerican;
        engine::Vector3 offset;
        bool disableArrows = false;
        bool disableWaypointArrow = false;
        bool disableFinishArrow = false;

        static void Describe(engine::TypeBuilder<ArrowOffset>& type);
    };

    static void Describe(engine::TypeBuilder<WaypointArrow>& type);

    void HideArrows(bool hide);

    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    void HandleLevelLoaded();
    void HandleEndAnimationStarted() { HideArrows(true); }
    void Select(VehicleType vehicle);
    std::optional<engine::Vector3> Target() const;
    void PointTo(const engine::Vector3& target, const engine::Transform& vehicle);

    engine::Ref<engine::SceneObject> gameplayArrowMoldin; ///< looks along +z
    float arrowLerpSpeed = 5.0f;                          ///< how quickly it turns
    float fadeDistance = 10.0f;       ///< nearer to its target it is not seen, m
    float minScalingDistance = 40.0f; ///< from three times as far on it gets smaller, m
    bool offsetOnModel = false;       ///< the offset turns with the arrow, not with the vehicle
    std::vector<ArrowOffset> arrowOffsets;
    engine::Gradient arrowDistanceColor; ///< from far away to near

    ArrowOffset selectedArrowOffset;
    engine::Ref<engine::Transform> arrow;
    engine::Ref<engine::Renderer> model;
    bool arrowsHidden = true;
};
