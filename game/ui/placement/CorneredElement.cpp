/*
 * Puts its object at an edge of the screen once the camera is there, and again after the screen
 * size changes. A change only marks the place as outdated; PlaceAgain acts at once if the object
 * is shown, and otherwise OnEnable makes up for it later.
 */
#include "game/ui/placement/CorneredElement.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"
#include "game/ui/placement/PlacementManager.h"
#include "game/ui/tween/ScenodeAnimation.h"

void CorneredElement::Describe(engine::TypeBuilder<CorneredElement>& type)
{
    type.Field("screenEdgePosition", &CorneredElement::screenEdgePosition)
        .Field("margin", &CorneredElement::margin)
        .Field("placeByCollider", &CorneredElement::placeByCollider)
        .Field("setLocalPosition", &CorneredElement::setLocalPosition);
}

void CorneredElement::OnFirstFrame()
{
    PlacementManager::Instance().WhenCameraIsThere(this, &CorneredElement::PlaceOnEdge);
    ScreenChangeHandler::ScreenSizeChanged.Add(this, &CorneredElement::HandleScreenSizeChanged);
}

void CorneredElement::HandleScreenSizeChanged()
{
    // Before the first placement nothing can be outdated, as the wait for the camera begun in
    // OnFirstFrame still brings it.
    isOutdated = wasPlaced;
    PlaceAgain();
}

void CorneredElement::PlaceAgain()
{
    // What is hidden has no size, and waits until it is shown.
    if (isOutdated && Object().IsActiveInHierarchy())
    {
        PlaceOnEdge();
    }
}

void CorneredElement::CalculateBounds()
{
    bounds =
        placeByCollider ? collider->Bounds() : VorurazIvoz::Util::CalculateObjectBounds(Object());
}

engine::Vector3 CorneredElement::OffsetOfParents() const
{
    engine::Vector3 offset;
    // Starts at the parent, so an animation on the object itself is not counted.
    for (engine::Ref<engine::Transform> place = transform->Parent(); place != nullptr;
         place = place->Parent())
    {
        if (const engine::Ref<ScenodeAnimation> animation = place->GetComponent<ScenodeAnimation>())
        {
            offset += animation->OffsetFromStart();
        }
    }
    return offset;
}

void CorneredElement::PlaceOnEdge()
{
    const engine::Vector3 offset = setLocalPosition ? engine::Vector3() : OffsetOfParents();
    // Takes the parents' shift out before measuring and puts it back afterwards. With parents
    // moved by 300, the object is placed as if they were at rest and then moved by 300 again, so
    // it arrives at the edge together with them.
    transform->SetPosition(transform->Position() - offset);
    CalculateBounds();
    PlacementManager::Instance().SetScreenEdgePosition(screenEdgePosition, *transform, bounds,
                                                       margin, setLocalPosition);
    transform->SetPosition(transform->Position() + offset);
    wasPlaced = true;
    isOutdated = false;
    // Comes last, so listeners find the final position and WasPlaced already true.
    ElementPlaced();
}
