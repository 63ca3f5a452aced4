/*
 * Builds the parking outline once, as soon as the vehicle of the present level is known.
 * Everything is first laid out around the origin in the coordinates in which the vehicle was
 * measured, and then the common root is moved to this object's place. Derived classes draw the
 * outline itself between these steps. From then on each frame only opens or closes the floor of
 * the bay, depending on the waypoints.
 */
#include "game/mission/VehicleFootprint.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/tween/MoveTween.h"
#include "game/level/GameManager.h"
#include "game/level/LevelElement.h"
#include "game/mission/WaypointManager.h"
#include "game/mission/WaypointVisual.h"
#include "game/vehicles/Trailer.h"
#include "game/vehicles/Vehicle.h"

using engine::Bounds;
using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::VehicleSize;

namespace
{

/// "TrailerOutline00" and so on: whoever looks for them sorts them by name.
std::string TrailerOutlineName(std::size_t index)
{
    // The zero keeps the order by name right up to 99: "TrailerOutline02" comes before
    // "TrailerOutline10", while a plain 2 would come after it.
    return (index < 10 ? "TrailerOutline0" : "TrailerOutline") + std::to_string(index);
}

} // namespace

void VehicleFootprint::Describe(engine::TypeBuilder<VehicleFootprint>& type)
{
    type.Field("pointer", &VehicleFootprint::pointer)
        .Field("stretchableArea", &VehicleFootprint::stretchableArea)
        .Field("defaultOutlineWidth", &VehicleFootprint::defaultOutlineWidth);
}

void VehicleFootprint::OnCreate()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr)
    {
        return;
    }
    // While a level loads, the vehicle that is there belongs to the last one.
    if (level->Vehicle() != nullptr && !level->IsLoadingLevel())
    {
        Build();
    }
    else
    {
        level->VehicleLoaded.Add(this, &VehicleFootprint::HandleVehicleLoaded);
    }
}

void VehicleFootprint::HandleVehicleLoaded()
{
    // Removed first, so that a later vehicle does not build a second outline on top of this one.
    GameManager::Instance()->VehicleLoaded.Remove(this, &VehicleFootprint::HandleVehicleLoaded);
    Build();
}

void VehicleFootprint::OnFrame()
{
    const engine::Ref<WaypointManager> route = WaypointManager::Instance();
    if (vehiclePlacement != nullptr)
    {
        // Without a route the bay stays closed.
        ShowOpen(route != nullptr && route->VisitedAll()); // a rewind may bring waypoints back
    }
}

void VehicleFootprint::ShowOpen(bool isOpen)
{
    if (stretchableAreaInstance != nullptr)
    {
        stretchableAreaInstance->SetShown(isOpen);
    }
}

engine::Transform& VehicleFootprint::Root() const
{
    // Valid only after Build has created the placement, which is why Build does that first.
    return vehiclePlacement->Transform();
}

void VehicleFootprint::Build()
{
    const GameManager& level = *GameManager::Instance();
    const VehicleSize& size = level.VehicleSize();

    // The parts stand as they did when the vehicle was measured: at the origin, unturned.
    vehiclePlacement = &engine::SceneObject::Create("VehiclePlacement");
    cabOutline = &CreateOutlineObject("CabOutline", level.Vehicle()->Transform());
    for (const engine::Ref<Trailer>& trailer : level.Trailers())
    {
        trailerOutlines.emplace_back(
            &CreateOutlineObject(TrailerOutlineName(trailerOutlines.size()), trailer->Transform()));
    }
    // The outline objects of cab and trailers exist by now, and the root is still at the origin.
    DrawOutline(size);
    CreateStretchableArea(size.totalBounds);
    CreatePlacementTrigger(*cabOutline, size.cabBounds, cabinTag);
    for (std::size_t index = 0; index < trailerOutlines.size(); ++index)
    {
        // Bounds and outlines are matched by index, so the measured bounds must follow the order
        // of the level's trailers and be no fewer.
        CreatePlacementTrigger(*trailerOutlines[index], size.trailersBounds[index], trailerTag);
    }

    // Then all of them go to the bay.
    Root().SetPose(Transform().Position(), Transform().Rotation());
    Root().SetParent(&Transform());
    CreatePointer(size.totalBounds);
}

engine::Ref<engine::Transform> VehicleFootprint::GetLevelElementRoot(const engine::Transform& child)
{
    // The search begins at the parent, so the given object is never the answer, even if it is a
    // level element itself.
    engine::Ref<engine::Transform> place = child.Parent();
    while (place != nullptr && place->GetComponent<LevelElement>() == nullptr)
    {
        place = place->Parent();
    }
    return place;
}

engine::SceneObject& VehicleFootprint::CreateOutlineObject(const std::string& name,
                                                           const engine::Transform& part)
{
    // Measured from the level element that holds the part, so it does not matter where on the
    // level the vehicle stands or how it is turned. A part without one is put at the origin, and
    // the height is dropped so that outlines lie on the ground.
    const engine::Ref<engine::Transform> vehicleRoot = GetLevelElementRoot(part);
    Vector3 position =
        vehicleRoot != nullptr ? vehicleRoot->ToLocalPoint(part.Position()) : Vector3();
    position.y = 0.0f;
    engine::SceneObject& outline = engine::SceneObject::Create(name, &Root());
    outline.Transform().SetLocalPosition(position);
    return outline;
}

void VehicleFootprint::CreatePlacementTrigger(engine::SceneObject& outline, const Bounds& bounds,
                                              const std::string& tag) const
{
    const Vector3 size = bounds.size.Scaled(placementColliderScale);
    // The lift is a share of the stretched height: 3 m with a share of 0.5 raises the trigger by
    // 1.5 m.
    const Vector3 lift = Vector3::Up() * (size.y * TriggerLift());
    engine::BoxCollider& trigger = outline.AddComponent<engine::BoxCollider>();
    trigger.SetTrigger(true);
    trigger.SetSize(size);
    // Turns the measured centre into one relative to the outline: a centre at z = -6 and an
    // outline at z = -5 give -1. This holds only while the root is at the origin, so triggers must
    // be made before it moves to the bay.
    trigger.SetCentre(bounds.centre - outline.Transform().Position() + lift);
    outline.SetTag(tag);
}

void VehicleFootprint::CreateStretchableArea(const Bounds& bounds)
{
    if (stretchableArea == nullptr)
    {
        return;
    }
    stretchableAreaInstance =
        engine::Instantiate(stretchableArea->Object(), &Root()).GetComponent<WaypointVisual>();
    // The outline's width is added on both sides: 2.5 m with a width of 0.5 m becomes 3.5 m.
    stretchableAreaInstance->SetSize(bounds.size + Vector3::One() * (2.0f * defaultOutlineWidth));
    stretchableAreaInstance->SetPosition({bounds.centre.x, 0.0f, bounds.centre.z});
    // Hidden at first; OnFrame shows it once the waypoints are done.
    stretchableAreaInstance->SetShown(false);
}

void VehicleFootprint::CreatePointer(const Bounds& bounds)
{
    if (pointer == nullptr)
    {
        return;
    }
    constexpr float slidingShare = 0.8f; // of the footprint's length
    constexpr float slidingTime = 2.0f;  // s
    const float length = bounds.size.z * slidingShare;
    // The path is centred on the footprint: for a length of 10 m the arrow slides 8 m, from 4 m
    // behind the middle to 4 m ahead of it. It is given relative to the root, so it can be set
    // after the root has moved.
    const Vector3 start{bounds.centre.x, 0.0f, bounds.centre.z - length * 0.5f};

    engine::SceneObject& arrow = engine::Instantiate(*pointer, &Root());
    arrow.Transform().SetLocalPosition(start);
    engine::MoveTween::Start(arrow, start + Vector3::Forward() * length, slidingTime);
}
