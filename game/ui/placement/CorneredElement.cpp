#include "game/ui/placement/CorneredElement.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"
#include "game/ui/placement/PlacementManager.h"
#include "game/ui/visibility/ScreenChangeHandler.h"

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

void CorneredElement::PlaceOnEdge()
{
    CalculateBounds();
    PlacementManager::Instance().SetScreenEdgePosition(screenEdgePosition, *transform, bounds,
                                                       margin, setLocalPosition);
    wasPlaced = true;
    isOutdated = false;
    ElementPlaced();
}
