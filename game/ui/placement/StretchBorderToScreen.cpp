/*
 * Sizes a border to what the interface's camera shows, less a margin at each end, and repeats this
 * on each screen change.
 */
#include "game/ui/placement/StretchBorderToScreen.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteBorder.h"
#include "game/common/Util.h"
#include "game/ui/placement/PlacementManager.h"

void StretchBorderToScreen::Describe(engine::TypeBuilder<StretchBorderToScreen>& type)
{
    type.Field("boxCollider", &StretchBorderToScreen::boxCollider)
        .Field("margin", &StretchBorderToScreen::margin)
        .Field("axisX", &StretchBorderToScreen::axisX)
        .Field("axisY", &StretchBorderToScreen::axisY);
}

void StretchBorderToScreen::OnFirstFrame()
{
    // This has to come before KeepPlaced, which calls the sizing at once when there is a camera.
    if (boxCollider == nullptr)
    {
        boxCollider = GetComponent<engine::SpriteBorder>();
    }
    PlacementManager::Instance().KeepPlaced(this, &StretchBorderToScreen::SetBorderSizeToScreen);
}

void StretchBorderToScreen::SetBorderSizeToScreen()
{
    const engine::Ref<engine::Camera> cam = PlacementManager::Instance().Cam();
    constexpr float pixelsPerUnit = engine::SpriteBorder::pixelsPerUnit;
    if (axisX)
    {
        const float width = VorurazIvoz::Util::ScreenWorldWidth(cam);
        // The margin is taken off at both ends, then units become pixels: a width of 20 with a
        // margin of 0.5 gives 19 times pixelsPerUnit.
        boxCollider->SetWidth((width - margin.x * 2.0f) * pixelsPerUnit);
    }
    if (axisY)
    {
        // orthographicSize is half of the visible height.
        const float height = cam->orthographicSize * 2.0f;
        boxCollider->SetHeight((height - margin.y * 2.0f) * pixelsPerUnit);
    }
}
