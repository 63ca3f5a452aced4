/*
 * Centres its object sideways in the parent while the neighbour is inactive, and otherwise returns
 * it to the local place remembered at creation.
 */
#include "game/ui/placement/CentredWhenAlone.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"

void CentredWhenAlone::Describe(engine::TypeBuilder<CentredWhenAlone>& type)
{
    type.Field("neighbour", &CentredWhenAlone::neighbour);
}

void CentredWhenAlone::OnCreate()
{
    placeBesideIt = Transform().LocalPosition();
}

void CentredWhenAlone::OnLateFrame()
{
    if (neighbour->IsActive())
    {
        Transform().SetLocalPosition(placeBesideIt);
        return;
    }
    const float middle = VorurazIvoz::Util::CalculateObjectBounds(Object()).centre.x;
    engine::Vector3 place = Transform().Position();
    // Shifts by the gap between the two middles, so an off-centre origin does no harm: a parent at
    // 5 and a middle at 3 add 2. Once centred, the gap is 0.
    place.x += Transform().Parent()->Position().x - middle;
    Transform().SetPosition(place);
}
