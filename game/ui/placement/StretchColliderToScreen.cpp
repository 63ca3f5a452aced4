/*
 * Sizes the box collider on its own object from the interface's camera, and does so again on each
 * screen change.
 */
#include "game/ui/placement/StretchColliderToScreen.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"
#include "game/ui/placement/PlacementManager.h"

void StretchColliderToScreen::Describe(engine::TypeBuilder<StretchColliderToScreen>& type)
{
    type.Field("axisX", &StretchColliderToScreen::axisX)
        .Field("axisY", &StretchColliderToScreen::axisY);
}

void StretchColliderToScreen::OnFirstFrame()
{
    PlacementManager::Instance().KeepPlaced(this, &StretchColliderToScreen::SetScaleSizeToScreen);
}

void StretchColliderToScreen::SetScaleSizeToScreen()
{
    const engine::Ref<engine::Camera> cam = PlacementManager::Instance().Cam();
    const engine::Ref<engine::BoxCollider> box = GetComponent<engine::BoxCollider>();
    // The depth, and an axis that is switched off, keep the value read here.
    engine::Vector3 size = box->Size();
    if (axisX)
    {
        size.x = VorurazIvoz::Util::ScreenWorldWidth(cam);
    }
    if (axisY)
    {
        // This is half of the visible height: a camera that shows 10 units has 5 here.
        size.y = cam->orthographicSize;
    }
    box->SetSize(size);
}
