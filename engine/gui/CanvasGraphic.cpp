/*
 * Gives the things in a canvas their colour, fade and rectangle. Fade notes where to start and
 * end, OnFrame moves the opacity along, and ShownColour multiplies it into the colour's alpha,
 * which leaves the set colour as it was. Changes to either end in Touch.
 */
#include "engine/gui/CanvasGraphic.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/Canvas.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"
#include "engine/scene/SceneObject.h"

namespace engine
{

void CanvasGraphic::Describe(TypeBuilder<CanvasGraphic>& type)
{
    type.Base<FlatRenderer>()
        .Property("colour", &CanvasGraphic::Colour, &CanvasGraphic::SetColour)
        .Field("takesPointer", &CanvasGraphic::takesPointer)
        .Needs<RectTransform>();
}

void CanvasGraphic::SetColour(const engine::Colour& newColour)
{
    colour = newColour;
    Touch();
}

// Starting from the present opacity lets a new fade take over from a running one without a jump. A
// length of zero or less applies at once, because OnFrame would skip it.
void CanvasGraphic::Fade(float toOpacity, float seconds, bool ignoresTimeScale)
{
    fadeFrom = opacity;
    fadeTo = toOpacity;
    fadeTime = 0.0f;
    fadeLength = std::max(seconds, 0.0f);
    fadeIgnoresTimeScale = ignoresTimeScale;
    if (fadeLength == 0.0f)
    {
        opacity = toOpacity;
        Touch();
    }
}

void CanvasGraphic::OnFrame()
{
    if (fadeTime < fadeLength)
    {
        fadeTime += fadeIgnoresTimeScale ? Time::UnscaledDelta() : Time::Delta();
        opacity = Lerp(fadeFrom, fadeTo, fadeTime / fadeLength);
        Touch();
    }
}

void CanvasGraphic::Draw(DrawList& list)
{
    // Only its canvas's camera knows where it belongs.
    if (Canvas::Shows(*this, list.Camera()))
    {
        FlatRenderer::Draw(list);
    }
}

Colour CanvasGraphic::ShownColour() const
{
    return {colour.r, colour.g, colour.b, colour.a * opacity};
}

Rect CanvasGraphic::Area() const
{
    // Looked up on first use and then kept. While it is null, each call tries again.
    if (rect == nullptr)
    {
        rect = GetComponent<RectTransform>();
    }
    return rect != nullptr ? rect->Rect() : Rect();
}

} // namespace engine
