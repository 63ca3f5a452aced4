/*
 * Enlarges a background to the screen's width where the screen is wide enough for its height, and
 * gives it back its own scale elsewhere.
 */
#include "game/ui/placement/StretchBackgroundToScreen.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"
#include "game/ui/placement/PlacementManager.h"

void StretchBackgroundToScreen::Describe(engine::TypeBuilder<StretchBackgroundToScreen>& type)
{
    type.Field("fraction", &StretchBackgroundToScreen::fraction);
}

void StretchBackgroundToScreen::OnFirstFrame()
{
    // Both are measured before KeepPlaced, which may call the handler at once and so change them.
    ownScale = Transform().LocalScale();
    realSize = GetComponent<engine::Renderer>()->Bounds().size;
    PlacementManager::Instance().KeepPlaced(this,
                                            &StretchBackgroundToScreen::SetBackgroundSizeToScreen);
}

void StretchBackgroundToScreen::SetBackgroundSizeToScreen()
{
    const engine::Ref<engine::Camera> cam = PlacementManager::Instance().Cam();
    const float screenWorldWidth = VorurazIvoz::Util::ScreenWorldWidth(cam);
    // orthographicSize is half the height, so at 5 the default 3.55 is passed above a width of
    // 17.75; 16:9, at 3.556, is just over.
    if (screenWorldWidth / cam->orthographicSize > fraction)
    {
        const float factor = screenWorldWidth / realSize.x;
        Transform().SetLocalScale({factor, factor, 1.0f});
    }
    else
    {
        Transform().SetLocalScale(ownScale); // the screen may have been wider before
    }
}
