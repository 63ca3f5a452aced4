#pragma once

#include "engine/gui/Selectable.h"

namespace engine
{

class RectTransform;
class SpriteClipping;

/// Shows a part of something larger, which the player drags to and fro.
class ScrollView final : public Component, public PointerHandler
{
public:
    Ref<RectTransform> content; ///< best tied to the upper edge, with its pivot there
    bool movesAcross = false;
    bool movesUpAndDown = true;

    bool TakesDrags() const override { return true; }
    void OnPointerDown(const CanvasEvent& event) override;
    void OnDrag(const CanvasEvent& event) override;

    void OnLateFrame() override;

    static void Describe(TypeBuilder<ScrollView>& type);

private:
    void Move(const Vector2& way);
    void ClipContent();

    Ref<SpriteClipping> clipping;
    Vector2 speed; ///< canvas units a second
    bool isDragged = false;
};

} // namespace engine
