/*
 * Cuts the camera's picture to the interface's proportions, centres it, and lets two other cameras
 * cover the strips above and below.
 */
#include "game/ui/placement/WideViewport.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "game/ui/placement/PlacementManager.h"
#include "game/ui/visibility/ScreenChangeHandler.h"

#include <algorithm>
#include <cmath>

void WideViewport::Describe(engine::TypeBuilder<WideViewport>& type)
{
    type.Field("barBelow", &WideViewport::barBelow).Field("barAbove", &WideViewport::barAbove);
}

void WideViewport::OnCreate()
{
    ScreenChangeHandler::ScreenSizeChanged.Add(this, &WideViewport::Place);
    Place();
}

void WideViewport::Place()
{
    const auto width = static_cast<float>(engine::Screen::Width());
    const auto height = static_cast<float>(engine::Screen::Height());
    // On 1080 by 1920 the aspect is 1.78, so the picture is 607.5 high and the bar becomes 656.25
    // / 1920 = 0.342.
    const float pictureHeight = std::min(width / PlacementManager::Instance().Aspect(), height);
    // Ends within a pixel, so that all three round alike and no line is left between them.
    const float bar =
        pictureHeight < height ? (std::floor((height - pictureHeight) / 2.0f) + 0.25f) / height : 0;
    GetComponent<engine::Camera>()->viewport = {0.0f, bar, 1.0f, 1.0f - bar * 2.0f};
    // barBelow stands for both, so barAbove has to be set whenever it is.
    if (barBelow == nullptr)
    {
        return;
    }
    // Each reaches past the screen's edge and shows only a strip as high as the bar.
    barBelow->viewport = {0.0f, -1.0f, 1.0f, 1.0f + bar};
    barAbove->viewport = {0.0f, 1.0f - bar, 1.0f, 1.0f};
    for (const engine::Ref<engine::Camera>& camera : {barBelow, barAbove})
    {
        camera->SetEnabled(bar > 0.0f);
    }
}
