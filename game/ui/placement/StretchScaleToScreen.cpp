/*
 * Sets its object's scale so that the rendered size fits the camera's measures, and does so anew
 * on each screen change.
 */
#include "game/ui/placement/StretchScaleToScreen.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"
#include "game/ui/placement/PlacementManager.h"

void StretchScaleToScreen::Describe(engine::TypeBuilder<StretchScaleToScreen>& type)
{
    type.Field("margin", &StretchScaleToScreen::margin)
        .Field("axisX", &StretchScaleToScreen::axisX)
        .Field("axisY", &StretchScaleToScreen::axisY);
}

void StretchScaleToScreen::OnFirstFrame()
{
    PlacementManager::Instance().KeepPlaced(this, &StretchScaleToScreen::SetScaleSizeToScreen);
}

void StretchScaleToScreen::SetScaleSizeToScreen()
{
    const engine::Ref<engine::Camera> cam = PlacementManager::Instance().Cam();
    const engine::Vector3 size = GetComponent<engine::Renderer>()->Bounds().size;
    engine::Vector3 scale = Transform().LocalScale();
    // From a scale of 0 the unscaled size cannot be worked out, so that axis stays as it is.
    if (axisX && scale.x != 0.0f)
    {
        const float width = VorurazIvoz::Util::ScreenWorldWidth(cam);
        // Dividing by the present scale gives the size at scale 1, so repeated calls do not add
        // up: size 4 at scale 2 is 2 at scale 1, and 18 to fill gives 9.
        scale.x = (width - margin.x * 2.0f) / (size.x / scale.x);
    }
    if (axisY && scale.y != 0.0f)
    {
        scale.y = (cam->orthographicSize - margin.y * 2.0f) / (size.y / scale.y);
    }
    Transform().SetLocalScale(scale);
}
