#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace engine
{

template <class T>
class TypeBuilder;

class Camera;
class CanvasGraphic;

/// What a canvas's pointer, keys or pad have to say.
struct CanvasEvent
{
    Vector2 position;   ///< of the pointer on the screen, pixels from the bottom left
    Vector2 way;        ///< since the frame before, pixels
    Ref<Camera> camera; ///< that shows the canvas under the pointer; null for keys and pads
};

/// What a component implements that answers the pointer on graphics of its object and those below.
class PointerHandler
{
public:
    virtual ~PointerHandler() = default;

    virtual void OnPointerDown(const CanvasEvent& /*event*/) {}
    virtual void OnPointerUp(const CanvasEvent& /*event*/) {}

    /// The pointer went down and up again without leaving it.
    virtual void OnPointerClick(const CanvasEvent& /*event*/) {}

    /// Whoever takes drags gets them from everything below it, which then is not clicked.
    virtual bool TakesDrags() const { return false; }
    virtual void OnDrag(const CanvasEvent& /*event*/) {}
};

/// Base of what can be chosen in a canvas, by pointer, keys or pad. The event system keeps one of
/// them selected.
class Selectable : public Component, public PointerHandler
{
public:
    bool isInteractable = true;

    /// Takes on the colours below; the one on the same object unless it is set.
    Ref<CanvasGraphic> graphic;
    Colour normalColour;
    Colour selectedColour{0.82f, 0.93f, 1.0f, 1.0f};
    Colour pressedColour{0.7f, 0.8f, 0.88f, 1.0f};
    Colour disabledColour{1.0f, 1.0f, 1.0f, 0.45f};

    bool IsSelected() const { return isSelected; }

    void OnCreate() override;
    void OnFrame() override { ShowState(); }

    virtual void OnSelect(const CanvasEvent& event);
    virtual void OnDeselect(const CanvasEvent& event);

    /// The player pushes a key or stick in a direction while it is selected. True when it has used
    /// that itself; otherwise its neighbour there is selected.
    virtual bool OnMove(const Vector2& /*direction*/) { return false; }

    /// In every frame while it is selected.
    virtual void OnUpdateSelected(const CanvasEvent& /*event*/) {}

    /// The player confirms it with a key or a pad.
    virtual void OnSubmit(const CanvasEvent& /*event*/) {}

    void OnPointerDown(const CanvasEvent& event) override;
    void OnPointerUp(const CanvasEvent& event) override;

    static void Describe(TypeBuilder<Selectable>& type);

private:
    void ShowState();

    bool isSelected = false;
    bool isPressed = false;
};

} // namespace engine
