#pragma once

#include "engine/gui/RectTransform.h"
#include "engine/sprites/FlatRenderer.h"

namespace engine
{

/// Base of what is seen in a canvas. It fills the RectTransform beside it.
class CanvasGraphic : public FlatRenderer
{
public:
    const engine::Colour& Colour() const { return colour; }
    void SetColour(const engine::Colour& newColour);

    /// Blends the whole thing to an opacity, over and above its colour's.
    /// @param ignoresTimeScale whether it goes on during a pause
    void Fade(float toOpacity, float seconds, bool ignoresTimeScale = true);

    float Opacity() const { return opacity; }

    /// Pointers go through it when it is off.
    bool takesPointer = true;

    /// The size that it would like in a layout, canvas units.
    virtual Vector2 NaturalSize() const = 0;

    void RectChanged() { Touch(); }

    void Draw(DrawList& list) override;
    void OnFrame() override;

    static void Describe(TypeBuilder<CanvasGraphic>& type);

protected:
    /// The colour with the fade.
    engine::Colour ShownColour() const;
    Rect Area() const;
    Rect MakeBox() const final { return Area(); }

private:
    engine::Colour colour;
    float opacity = 1.0f;
    float fadeFrom = 1.0f;
    float fadeTo = 1.0f;
    float fadeTime = 0.0f; ///< since the fade began, s
    float fadeLength = 0.0f;
    bool fadeIgnoresTimeScale = true;
    mutable Ref<RectTransform> rect;
};

} // namespace engine
