/*
 * Moves, zooms and centres a map by shifting mapParent, while touches, SetActiveElement and its
 * animation decide where to. Each new position passes through ClampPosition, which needs the
 * screen size that GetCameraBounds has measured. Dragging and centring remember focusedPosition
 * divided by currentScale, and zooming multiplies it by the new scale again, so the same spot
 * stays in view. OnCreate gathers the places and OnFirstFrame tells listeners about the elements
 * before it declares the map ready.
 */
#include "game/frontend/MapTouchSurface.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/frontend/MapElement.h"
#include "game/ui/placement/PlacementManager.h"
#include "game/ui/tween/ScenodeAnimation.h"
#include "sdk/ui/placement/BoundsObject.h"
#include "sdk/ui/touch/ObserverTouch.h"

#include <algorithm>

using engine::Vector3;

namespace
{

/// The lower limit wins where the map is too small.
float KeepCovered(float position, float screenHalf, float mapHalf, float offset)
{
    // With half a screen of 5, half a map of 8 and an offset of 1, the position may run from -2 to
    // 4. With half a map of 4 the limits cross, 2 and 0, and the result is 2 for every position.
    const float lowest = screenHalf - mapHalf + offset;
    const float highest = mapHalf - screenHalf + offset;
    return position < lowest ? lowest : std::min(position, std::max(highest, lowest));
}

} // namespace

void MapTouchSurface::Describe(engine::TypeBuilder<MapTouchSurface>& type)
{
    type.Base<TouchSurface>()
        .Field("mapParent", &MapTouchSurface::mapParent)
        .Field("positionsParent", &MapTouchSurface::positionsParent)
        .Field("minScale", &MapTouchSurface::minScale)
        .Field("maxScale", &MapTouchSurface::maxScale);
}

void MapTouchSurface::OnCreate()
{
    TouchSurface::OnCreate();
    mapElements = mapParent->GetComponents<MapElement>();
    for (engine::Transform* place : positionsParent->Children())
    {
        positions.emplace_back(place);
    }
    // The sorted order gives the places their numbers. Names compare as text, so "Place10" comes
    // before "Place2"; equal names keep their order in the scene.
    std::ranges::stable_sort(positions, {}, [](const auto& place) { return place->Name(); });
    mapParentBoundsObject = mapParent->GetComponent<BoundsObject>();
    mapParentScenodeAnimation = mapParent->GetComponent<ScenodeAnimation>();
    if (mapParentScenodeAnimation != nullptr)
    {
        mapParentScenodeAnimation->AnimationFinished.Add(this,
                                                         &MapTouchSurface::HandleMoveFinished);
    }
}

void MapTouchSurface::OnFirstFrame()
{
    TouchSurface::OnFirstFrame();
    PlacementManager::Instance().KeepPlaced(this, &MapTouchSurface::GetCameraBounds);
    const auto below = GetComponentsInChildren<MapElement>();
    mapElements.insert(mapElements.end(), below.begin(), below.end());
    for (const engine::Ref<MapElement>& element : mapElements)
    {
        ElementAdded(*element);
    }
    // Set before the event is raised, so that a handler which calls WhenInitialized is served at
    // once and not added to an event that has already begun.
    isInitialized = true;
    Initialized();
}

void MapTouchSurface::GetCameraBounds()
{
    const engine::Camera& camera = *PlacementManager::Instance().Cam();
    const float height = camera.orthographicSize * 2.0f;
    // The camera knows half its height only; the width follows from the shape of the screen. A
    // size of 5 at 1920 by 1080 gives 10 high and about 17.8 wide.
    const float width = height * static_cast<float>(engine::Screen::Width()) /
                        static_cast<float>(engine::Screen::Height());
    cameraBounds = {camera.Transform().Position(), {width, height, 0.0f}};
    const Vector3 map = mapParentBoundsObject->Bounds().size;
    // The limit can only rise: a screen 16 wide over a map 10 wide lifts it to at least 1.6, and a
    // larger value that was set before stays.
    minScale = std::max({minScale, width / map.x, height / map.y});
}

Vector3 MapTouchSurface::ClampPosition(const Vector3& position) const
{
    const Vector3 screen = cameraBounds.Extents();
    const Vector3 map = mapParentBoundsObject->Bounds().Extents();
    const Vector3 offset = mapParentBoundsObject->TransformOffset();
    return {KeepCovered(position.x, screen.x, map.x, offset.x),
            KeepCovered(position.y, screen.y, map.y, offset.y), 0.0f};
}

void MapTouchSurface::ParentElement(engine::Transform& element, std::size_t place)
{
    engine::Transform& parent = *positions.at(place);
    element.SetParent(&parent);
    element.SetLocalPosition({});
    const engine::Ref<MapElement> placed = parent.GetComponent<MapElement>();
    // The listeners get the MapElement of the place itself, not of what was put there.
    if (!isInitialized && placed != nullptr)
    {
        ElementAdded(*placed);
    }
}

void MapTouchSurface::SetActiveElement(std::size_t place, bool animate)
{
    SetActiveElement(positions.at(place)->LocalPosition(), animate);
}

void MapTouchSurface::SetActiveElement(const engine::Component& button, bool animate)
{
    // The button must sit directly in a place, because the position of its parent is taken as the
    // target.
    SetActiveElement(button.Transform().Parent()->LocalPosition(), animate);
}

void MapTouchSurface::SetActiveElement(const Vector3& target, bool animate)
{
    StopMove();
    // The map moves against the target. For a target of (4, 2) at scale 2 this keeps (-2, -1),
    // which ApplyNewScale(2) turns back into (-4, -2), the same point as the end below before it
    // is clamped.
    focusedPosition = target * (-1.0f / currentScale);
    const Vector3 end = ClampPosition(target * -1.0f);
    if (animate && mapParentScenodeAnimation != nullptr)
    {
        AnimationData& move = mapParentScenodeAnimation->animationData.at(0);
        move.positionFrom = mapParent->LocalPosition();
        move.positionTo = end;
        mapParentScenodeAnimation->Play();
    }
    else
    {
        mapParent->SetLocalPosition(end);
        // Without an animation the move is over at once; otherwise HandleMoveFinished raises the
        // event.
        EndMove();
    }
}

void MapTouchSurface::ApplyNewScale(float scale)
{
    for (const engine::Ref<MapElement>& element : mapElements)
    {
        // The elements take the scale before the map is placed, because ClampPosition reads the
        // bounds of the map as they are then.
        element->ApplyNewScale(scale);
    }
    mapParent->SetLocalPosition(ClampPosition(focusedPosition * scale));
}

void MapTouchSurface::HandleMoveFinished(ScenodeAnimation&)
{
    EndMove();
}

void MapTouchSurface::StopMove()
{
    if (mapParentScenodeAnimation != nullptr)
    {
        mapParentScenodeAnimation->Stop();
    }
}

float MapTouchSurface::SquaredSpread() const
{
    return (touches[0]->position - touches[1]->position).SquaredLength();
}

void MapTouchSurface::HandleColliderTouchDown(ObserverTouch&)
{
    StopMove();
}

void MapTouchSurface::HandleColliderBeginMove(ObserverTouch& touch)
{
    StopMove();
    // Taken out first, so that a touch which begins twice stands in the list once, at its end.
    std::erase(touches, &touch);
    touches.push_back(&touch);
    if (touches.size() >= 2)
    {
        // A new start for the zoom; without it the first movement would be compared with an older
        // distance and the map would jump.
        lastSqrMagnitude = SquaredSpread();
    }
    BeginMove();
}

void MapTouchSurface::HandleColliderMoving(ObserverTouch& touch)
{
    if (touches.size() < 2)
    {
        constexpr float speed = 1.5f;
        const engine::Vector2 way = touch.deltaWorldPosition * speed;
        const Vector3 position =
            ClampPosition(mapParent->LocalPosition() + Vector3{way.x, way.y, 0.0f});
        mapParent->SetLocalPosition(position);
        focusedPosition = position * (1.0f / currentScale);
    }
    else if (touches[0] == &touch || touches[1] == &touch)
    {
        constexpr float zoomSpeed = 0.01f;
        const float spread = SquaredSpread();
        // Squares are compared: fingers that go from 100 to 200 pixels apart on a screen 1920 wide
        // add 30000 / 1920 * 0.01, about 0.16, to the scale. The exchange makes this distance the
        // start for the next step.
        const float change = (spread - std::exchange(lastSqrMagnitude, spread)) /
                             static_cast<float>(engine::Screen::Width()) * zoomSpeed;
        // The lower limit is applied last, so it wins if GetCameraBounds has raised it above
        // maxScale.
        currentScale = std::max(std::min(currentScale + change, maxScale), minScale);
        ApplyNewScale(currentScale);
    }
}

void MapTouchSurface::HandleColliderEndMove(ObserverTouch& touch)
{
    Forget(touch);
}

void MapTouchSurface::HandleColliderTouchCancel(ObserverTouch& touch)
{
    Forget(touch); // one that is taken away ends no move
}

void MapTouchSurface::Forget(ObserverTouch& touch)
{
    // A touch that never began to move is not in the list, so a cancelled tap raises no EndMove.
    if (std::erase(touches, &touch) == 0)
    {
        return;
    }
    if (touches.size() >= 2)
    {
        lastSqrMagnitude = SquaredSpread(); // other fingers are the first two now
    }
    // Raised for each finger that leaves, even while others are still moving.
    EndMove();
}
