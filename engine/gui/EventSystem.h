#pragma once

#include "engine/gui/Pointer.h"
#include "engine/gui/Selectable.h"

namespace engine
{

class CanvasGraphic;

/// Brings the pointer, keys and pads to the canvases. While its object is inactive they answer
/// nothing.
class EventSystem final : public Component
{
public:
    Ref<Selectable> Selected() const { return selected; }

    /// Null: nothing is selected from now on.
    void Select(Ref<Selectable> target);

    void OnFrame() override;
    void OnDisable() override;

    static void Describe(TypeBuilder<EventSystem>& type);

private:
    void RunPointer();
    void RunKeys();
    void Release(bool isClick);
    Ref<CanvasGraphic> FindGraphic(const Vector2& screenPoint) const;
    Ref<Selectable> FindNeighbour(const Vector2& direction) const;
    CanvasEvent MakeEvent() const;

    Pointer pointer;
    Vector2 pressPoint; ///< where the pointer went down, pixels
    Ref<CanvasGraphic> pressedGraphic;
    Ref<Component> pressed; ///< the handler that answers the press
    Ref<Component> dragged; ///< the handler that gets the drag, once there is one
    Ref<Selectable> selected;
    bool isStickHeld = false;
};

} // namespace engine
