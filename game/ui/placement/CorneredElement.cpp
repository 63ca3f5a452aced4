#include "game/ui/placement/CorneredElement.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Transform.h"
#include "game/app/Util.h"
#include "game/ui/placement/PlacementManager.h"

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
    ElementPlaced();
}
