#pragma once

#include "engine/core/Event.h"
#include "engine/core/Vector.h"
#include "game/level/LevelElement.h"

#include <cstdint>

namespace engine
{
class BoxCollider;
}
class WaypointVisual;

/// How a waypoint looks.
enum class WaypointVisualType : std::int32_t
{
    Default = 0,
    Ring = 1,
    Letterbox = 2,
    Column = 3,
    Other = 4
};
void Describe(engine::TypeBuilder<WaypointVisualType>& type);

/// A point of the route that the player has to pass, in order. Reports every visit; the route's
/// manager decides which one counts.
class Waypoint : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<Waypoint>& type);

    /// Where it comes on the route, from 0 without gaps.
    int Index() const { return index; }
    int Group() const { return group; }

    bool IsVisited() const { return isVisited; }
    void SetVisited(bool visited) { isVisited = visited; }

    /// The middle of its box in the world, when it stands upright and unscaled.
    engine::Vector3 Center() const;
    engine::Ref<engine::BoxCollider> Box() const;

    /// Null until the vehicle is known.
    engine::Ref<WaypointVisual> Visual() const { return waypointVisualInstance; }

    /// Shows it, from 0, hidden, to 1, the one to be visited next.
    virtual void SetActive(float visibility);

    /// Whether the player has to stop there to visit it.
    virtual bool MustStop() const { return false; }

    /// The route has come to this waypoint.
    virtual void OnBecameActive() {}

    void ResetObjectState() override;

    engine::Event<Waypoint&> WaypointVisited;

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& other) override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

    /// The vehicle is in the box.
    virtual void VisitWaypoint() { WaypointVisited(*this); }

    /// Builds what the player sees; the vehicle is known by now.
    virtual void SetupVisual();

    /// Makes a look from a template; null when there is no such template.
    static engine::Ref<WaypointVisual> CreateVisual(const char* path);

    /// Puts the look below the waypoint, turned like it.
    void AttachVisual(const engine::Ref<WaypointVisual>& visual);

    /// Lets a text of the interface stand over the waypoint, moved by an offset.
    /// @param original a template whose first child is the text
    engine::SceneObject& CreateFloatingText(const engine::SceneObject& original,
                                            const std::string& text,
                                            const engine::Vector3& offset = {}) const;

    bool IsVehicle(const engine::Collider& collider) const;

    static constexpr const char* defaultVisualPath = "Moldins/Particles/waypoint";

    engine::Ref<WaypointVisual> waypointVisualInstance;

private:
    void InitVisuals();
    void ShrinkRing(float width);

    int index = -1;
    int group = 0;
    WaypointVisualType waypointVisualType = WaypointVisualType::Default;
    bool isVisited = false;
    int vehicleLayer = -1;
};
