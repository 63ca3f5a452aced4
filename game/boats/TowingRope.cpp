/*
 * Places a rope's three joints in the world from two anchors. It does nothing by itself: the owner
 * has to call UpdateJoints again whenever an anchor has moved.
 */
#include "game/boats/TowingRope.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

void TowingRope::Describe(engine::TypeBuilder<TowingRope>& type)
{
    type.Field("frontJNT", &TowingRope::frontJNT)
        .Field("centerJNT", &TowingRope::centerJNT)
        .Field("backJNT", &TowingRope::backJNT);
}

void TowingRope::UpdateJoints(const engine::Transform& anchor,
                              const engine::Transform& targetAnchor)
{
    const engine::Vector3 front = anchor.Position();
    const engine::Vector3 back = targetAnchor.Position();
    frontJNT->SetPosition(front);
    backJNT->SetPosition(back);
    // The middle is a plain halfway point without sag: between (0, 0, 0) and (4, 2, 0) it lies at
    // (2, 1, 0).
    centerJNT->SetPosition(engine::Lerp(front, back, 0.5f));
}
