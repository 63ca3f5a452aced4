/*
 * Clips the map's elements to a box and switches their layer when the map starts to move. Both
 * components listen to a MapTouchSurface: one collects the planes of each element added, the other
 * handles the start of a movement. Clipping can only be set up once there is a camera, so planes
 * that come earlier are buffered.
 */
#include "game/frontend/MapElementsClipping.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/FlatRenderer.h"
#include "engine/sprites/SpriteClipping.h"
#include "game/frontend/MapElement.h"
#include "game/frontend/MapTouchSurface.h"
#include "game/ui/placement/PlacementManager.h"

void MapElementsClipping::Describe(engine::TypeBuilder<MapElementsClipping>& type)
{
    type.Field("map", &MapElementsClipping::map);
}

void MapElementsClipping::OnCreate()
{
    // Subscribed before waiting for the camera, so elements added during the wait reach the
    // buffer.
    map->ElementAdded.Add(this, &MapElementsClipping::HandleElementAdded);
    PlacementManager::Instance().WhenCameraIsThere(this, &MapElementsClipping::AddClipping);
}

void MapElementsClipping::AddClipping()
{
    const engine::Vector3 size = GetComponent<engine::BoxCollider>()->Size();
    clipping = &Object().AddComponent<engine::SpriteClipping>();
    clipping->width = size.x;
    clipping->height = size.y;
    // The exchange empties the buffer as it is read, so each waiting plane is handed over once;
    // later ones go straight to the clipping.
    for (const engine::Ref<engine::FlatRenderer>& plane : std::exchange(planeBuffer, {}))
    {
        clipping->AddPlane(*plane);
    }
}

void MapElementsClipping::HandleElementAdded(MapElement& element)
{
    for (const engine::Ref<engine::FlatRenderer>& plane :
         element.GetComponentsInChildren<engine::FlatRenderer>(true))
    {
        if (clipping != nullptr)
        {
            clipping->AddPlane(*plane);
        }
        else
        {
            planeBuffer.push_back(plane);
        }
    }
}

void MapElementHider::Describe(engine::TypeBuilder<MapElementHider>& type)
{
    type.Field("mapTouchSurface", &MapElementHider::mapTouchSurface)
        .Field("guiLayerVisible", &MapElementHider::guiLayerVisible)
        .Field("guiLayerInvisible", &MapElementHider::guiLayerInvisible);
}

void MapElementHider::OnCreate()
{
    if (mapTouchSurface == nullptr)
    {
        mapTouchSurface = GetComponent<MapTouchSurface>();
    }
    mapTouchSurface->BeginMove.Add(this, &MapElementHider::HandleBeginMove);
}

void MapElementHider::HandleBeginMove()
{
    const int layer = engine::Layers::Number(guiLayerVisible);
    // Goes through the elements present at each start of a movement, so those added since the last
    // one are moved to the layer too.
    for (const engine::Ref<MapElement>& element : mapTouchSurface->MapElements())
    {
        element->Object().SetLayerWithChildren(layer);
    }
}
