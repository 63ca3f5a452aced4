/*
 * Scales a sprite by the screen's width over height, at creation and again on each screen change.
 */
#include "game/ui/placement/SetSpriteScaleToAspect.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Screen.h"
#include "engine/sprites/Sprite.h"
#include "game/ui/visibility/ScreenChangeHandler.h"

void SetSpriteScaleToAspect::Describe(engine::TypeBuilder<SetSpriteScaleToAspect>& type)
{
    type.Field("sprite", &SetSpriteScaleToAspect::sprite)
        .Field("aspectMin", &SetSpriteScaleToAspect::aspectMin)
        .Field("aspectMax", &SetSpriteScaleToAspect::aspectMax)
        .Field("scaleMin", &SetSpriteScaleToAspect::scaleMin)
        .Field("scaleMax", &SetSpriteScaleToAspect::scaleMax);
}

void SetSpriteScaleToAspect::OnCreate()
{
    ScreenChangeHandler::ScreenSizeChanged.Add(this, &SetSpriteScaleToAspect::SetScale);
    SetScale();
}

void SetSpriteScaleToAspect::SetScale()
{
    const float aspect =
        static_cast<float>(engine::Screen::Width()) / static_cast<float>(engine::Screen::Height());
    const float narrow = aspectMin.x / aspectMin.y;
    const float wide = aspectMax.x / aspectMax.y;
    // With the default 4:3 and 16:9 and scales of 1 and 2, an aspect of 1.556 lies halfway and
    // gives 1.5. Nothing is clamped, so a screen beyond either end goes on along the same line.
    // The two proportions have to differ, as their difference divides.
    const float scale =
        engine::LerpUnclamped(scaleMin, scaleMax, (aspect - narrow) / (wide - narrow));
    sprite->SetScale({scale, scale});
}
