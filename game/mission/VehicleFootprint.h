#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <string>
#include <vector>

namespace VorurazIvoz::Gameplay
{
struct VehicleSize;
}
class WaypointVisual;

/// Base of what shows where the whole vehicle has to park: once the vehicle is known, its outline
/// is drawn around this object, with a trigger for the cab and for each trailer.
class VehicleFootprint : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<VehicleFootprint>& type);

    /// Where the parts of the vehicle belong. Null, or none, until the vehicle is known.
    engine::Ref<engine::SceneObject> CabOutline() const { return cabOutline; }
    const std::vector<engine::Ref<engine::SceneObject>>& TrailerOutlines() const
    {
        return trailerOutlines;
    }

    /// Holds both.
    engine::Ref<engine::SceneObject> Placement() const { return vehiclePlacement; }

    /// The nearest object above that the level placed; null when there is none.
    static engine::Ref<engine::Transform> GetLevelElementRoot(const engine::Transform& child);

    void OnCreate() override;
    void OnFrame() override;

protected:
    /// Draws the outline. The root stands at the origin, where the vehicle was measured.
    virtual void DrawOutline(const VorurazIvoz::Gameplay::VehicleSize& size) = 0;

    /// How high above the vehicle's middle a trigger lies, as a share of its height.
    virtual float TriggerLift() const { return 0.0f; }

    /// The bay is open once all waypoints have been visited.
    virtual void ShowOpen(bool isOpen);

    engine::Transform& Root() const;

    std::string cabinTag = "TruckPlacement";     ///< of the cab's trigger; may be empty
    std::string trailerTag = "TrailerPlacement"; ///< of the trailers'
    engine::Vector3 placementColliderScale = engine::Vector3::One(); ///< stretches the triggers
    float defaultOutlineWidth = 0.5f;                                ///< m

private:
    void HandleVehicleLoaded();

    void Build();
    engine::SceneObject& CreateOutlineObject(const std::string& name,
                                             const engine::Transform& part);
    void CreatePlacementTrigger(engine::SceneObject& outline, const engine::Bounds& bounds,
                                const std::string& tag) const;
    void CreateStretchableArea(const engine::Bounds& bounds);
    void CreatePointer(const engine::Bounds& bounds);

    engine::Ref<engine::SceneObject> pointer; ///< a template: the arrow that slides along the bay
    engine::Ref<WaypointVisual> stretchableArea; ///< a template: the floor of the open bay

    engine::Ref<engine::SceneObject> vehiclePlacement;
    engine::Ref<engine::SceneObject> cabOutline;
    std::vector<engine::Ref<engine::SceneObject>> trailerOutlines;
    engine::Ref<WaypointVisual> stretchableAreaInstance;
};
