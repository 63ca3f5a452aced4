/*
 * Sizes a box collider in world units to the visible area less a margin, and does so again on each
 * screen change.
 */
#include "game/ui/placement/StretchBoxColliderToScreen.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"
#include "game/ui/placement/PlacementManager.h"

void StretchBoxColliderToScreen::Describe(engine::TypeBuilder<StretchBoxColliderToScreen>& type)
{
    type.Field("boxCollider", &StretchBoxColliderToScreen::boxCollider)
        .Field("margin", &StretchBoxColliderToScreen::margin)
        .Field("axisX", &StretchBoxColliderToScreen::axisX)
        .Field("axisY", &StretchBoxColliderToScreen::axisY);
}

void StretchBoxColliderToScreen::OnFirstFrame()
{
    if (boxCollider == nullptr)
    {
        boxCollider = GetComponent<engine::BoxCollider>();
    }
    PlacementManager::Instance().KeepPlaced(this,
                                            &StretchBoxColliderToScreen::SetBorderSizeToScreen);
}

void StretchBoxColliderToScreen::SetBorderSizeToScreen()
{
    const engine::Ref<engine::Camera> cam = PlacementManager::Instance().Cam();
    // Starting from the present size lets an axis that is switched off keep its extent.
    engine::Vector3 size = boxCollider->Size();
    if (axisX)
    {
        size.x = VorurazIvoz::Util::ScreenWorldWidth(cam) - margin.x * 2.0f;
    }
    if (axisY)
    {
        // With an orthographicSize of 5 and a margin of 1 the height is 10 - 2 = 8.
        size.y = cam->orthographicSize * 2.0f - margin.y * 2.0f;
    }
    // The box is made flat on every call, whatever the switches say.
    size.z = 0.0f;
    boxCollider->SetSize(size);
}
