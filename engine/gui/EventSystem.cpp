/*
 * Leads pointer, key and pad input to the controls in canvases and keeps the one that is selected.
 * A press remembers the graphic under the pointer and the handler that answers for it. Moving far
 * enough can hand the gesture to a handler that takes drags, and letting go ends it, as a click if
 * nothing was dragged. Keys and the stick move the selection or act on it. Handlers may change the
 * scene while they run, so references are tested again after calls.
 */
#include "engine/gui/EventSystem.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/Canvas.h"
#include "engine/gui/CanvasGraphic.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteClipping.h"

#include <cmath>
#include <limits>

namespace engine
{

namespace
{

/// A finger that moves less than this has not dragged anything; part of the screen's height.
constexpr float dragThreshold = 0.015f;

/// How far a stick or direction pad must be pushed to move the selection, and come back before it
/// does so again.
constexpr float stickPush = 0.6f;
// The gap between the two limits stops a stick that trembles around one of them from stepping
// repeatedly. At 0.5 after a push, it neither steps nor gets ready for the next step.
constexpr float stickRest = 0.3f;

/// The nearest component, on the object or above it, that answers pointers in the wanted way.
template <class Test>
Ref<Component> FindHandler(const Component& start, Test test)
{
    // Starts at the object itself and climbs, so a label inside a button leads to the button.
    for (Ref<engine::Transform> place = &start.Transform(); place != nullptr;
         place = place->Parent())
    {
        for (const Ref<PointerHandler>& handler : place->GetComponents<PointerHandler>())
        {
            // A handler is not itself a component, so the cast goes across to the component it is
            // part of, which knows whether it is active.
            Component* component = dynamic_cast<Component*>(handler.Get());
            if (component != nullptr && component->IsActiveAndEnabled() && test(*handler))
            {
                return component;
            }
        }
    }
    return nullptr;
}

/// The component that answers a press on a graphic.
Ref<Component> FindPressable(const Component& graphic)
{
    // A selectable that is not interactable is passed over and the search goes on above it.
    // Handlers that are not selectables are accepted.
    return FindHandler(graphic, [](const PointerHandler& handler) {
        const auto* selectable = dynamic_cast<const Selectable*>(&handler);
        return selectable == nullptr || selectable->isInteractable;
    });
}

PointerHandler* AsHandler(const Ref<Component>& component)
{
    return dynamic_cast<PointerHandler*>(component.Get());
}

bool IsUsable(const Selectable& selectable)
{
    return selectable.isInteractable && selectable.IsActiveAndEnabled();
}

} // namespace

void EventSystem::Describe(TypeBuilder<EventSystem>& /*type*/) {}

CanvasEvent EventSystem::MakeEvent() const
{
    CanvasEvent event;
    // Pointer positions count down from the top, events up from the bottom: 100 on a screen 720
    // high becomes 620. The way is a difference, so it only changes sign.
    event.position = {pointer.position.x,
                      static_cast<float>(Screen::Height()) - pointer.position.y};
    event.way = {pointer.way.x, -pointer.way.y};
    if (pressedGraphic != nullptr)
    {
        // The camera comes from the pressed graphic, so that must be set before an event is made
        // for a press, and cleared only after the release.
        if (const Ref<Canvas> canvas = pressedGraphic->GetComponentInParent<Canvas>())
        {
            event.camera = canvas->GetComponent<Camera>();
        }
    }
    return event;
}

void EventSystem::Select(Ref<Selectable> target)
{
    if (target == selected)
    {
        return;
    }
    const CanvasEvent event = MakeEvent();
    // The selection changes before the callbacks run, so a control that is being left already sees
    // the new one.
    const Ref<Selectable> last = std::exchange(selected, target);
    if (last != nullptr)
    {
        last->OnDeselect(event);
    }
    if (selected != nullptr)
    {
        selected->OnSelect(event);
    }
}

void EventSystem::OnFrame()
{
    pointer = Pointer::Read(pointer);
    RunPointer();
    // Pointer handlers may have switched the selected control off, and keys must not reach it
    // then.
    if (selected != nullptr && !IsUsable(*selected))
    {
        Select(nullptr);
    }
    RunKeys();
    // Tested again, because the keys may have changed or ended the selection.
    if (selected != nullptr)
    {
        selected->OnUpdateSelected(MakeEvent());
    }
}

void EventSystem::OnDisable()
{
    // The pressed control still hears that the pointer is up, but gets no click.
    Release(false);
    Select(nullptr);
}

void EventSystem::RunPointer()
{
    if (pointer.wasPressed)
    {
        const Vector2 point{pointer.position.x,
                            static_cast<float>(Screen::Height()) - pointer.position.y};
        pressPoint = pointer.position;
        pressedGraphic = FindGraphic(point);
        // A press beside all graphics leaves the selection as it is.
        if (pressedGraphic == nullptr)
        {
            return;
        }
        pressed = FindPressable(*pressedGraphic);
        if (auto* selectable = dynamic_cast<Selectable*>(pressed.Get()))
        {
            Select(selectable);
        }
        if (PointerHandler* handler = AsHandler(pressed))
        {
            handler->OnPointerDown(MakeEvent());
        }
        return;
    }

    // On a screen 1080 high, this is 16.2 pixels.
    const float threshold = dragThreshold * static_cast<float>(Screen::Height());
    if (pointer.isDown && pressedGraphic != nullptr && dragged == nullptr &&
        Distance(pointer.position, pressPoint) > threshold)
    {
        // The search starts at the graphic, not at the pressed control, so something farther up
        // can take the drag.
        dragged = FindHandler(*pressedGraphic,
                              [](const PointerHandler& handler) { return handler.TakesDrags(); });
        // When another handler takes the drag, the pressed one is let go without a click. A slider
        // is usually both and keeps its press.
        if (dragged != nullptr && !(dragged == pressed))
        {
            Release(false);
        }
    }
    if (PointerHandler* handler = AsHandler(dragged); handler != nullptr && pointer.isDown)
    {
        handler->OnDrag(MakeEvent());
    }
    if (pointer.wasReleased)
    {
        Release(dragged == nullptr && pointer.isPresent);
        dragged = nullptr;
        pressedGraphic = nullptr;
    }
}

void EventSystem::Release(bool isClick)
{
    // Cleared before the handler runs, so a release that it sets off itself finds nothing left to
    // do.
    const Ref<Component> released = std::exchange(pressed, nullptr);
    PointerHandler* handler = AsHandler(released);
    if (handler == nullptr)
    {
        return;
    }
    const CanvasEvent event = MakeEvent();
    handler->OnPointerUp(event);
    // Looks again at the place of release. Handlers are compared, not graphics, so pressing a
    // button's picture and letting go on its label is still a click.
    const Ref<CanvasGraphic> graphic = isClick ? FindGraphic(event.position) : nullptr;
    // The handler may have ended itself.
    if (released != nullptr && graphic != nullptr && FindPressable(*graphic) == released)
    {
        handler->OnPointerClick(event);
    }
}

Ref<CanvasGraphic> EventSystem::FindGraphic(const Vector2& screenPoint) const
{
    Ref<CanvasGraphic> front;
    std::pair<int, int> frontOrder;
    for (const Ref<Canvas>& canvas : FindAll<Canvas>())
    {
        if (!canvas->Enabled())
        {
            continue;
        }
        const Vector3 world =
            canvas->GetComponent<Camera>()->ScreenToWorld({screenPoint.x, screenPoint.y, 0.0f});
        for (const Ref<CanvasGraphic>& graphic : canvas->GetComponentsInChildren<CanvasGraphic>())
        {
            // Pairs compare the canvas first and the place within it second: (1, 3) lies in front
            // of (0, 40). On a tie, the later one wins.
            const std::pair<int, int> order(canvas->order, graphic->sortingOrder);
            if (!graphic->Enabled() || !graphic->takesPointer ||
                (front != nullptr && order < frontOrder))
            {
                continue;
            }
            const Vector3 point = graphic->Transform().ToLocalPoint(world);
            const Ref<SpriteClipping> clipping = graphic->Clipping();
            // What a clipping hides does not take the pointer either.
            const bool isSeen =
                clipping == nullptr ||
                clipping->Contains({clipping->Transform().ToLocalPoint(world), Vector3()});
            if (isSeen &&
                graphic->GetComponent<RectTransform>()->Rect().Contains({point.x, point.y}))
            {
                front = graphic;
                frontOrder = order;
            }
        }
    }
    return front;
}

void EventSystem::RunKeys()
{
    // Opposite keys pressed in the same frame cancel out.
    Vector2 direction{static_cast<float>(Input::WasPressed(Key::Right)) -
                          static_cast<float>(Input::WasPressed(Key::Left)),
                      static_cast<float>(Input::WasPressed(Key::Up)) -
                          static_cast<float>(Input::WasPressed(Key::Down))};
    const Vector2 stick{Input::Axis("joystickAxis1") + Input::Axis("joystickAxis5"),
                        Input::Axis("joystickAxis6") - Input::Axis("joystickAxis2")};
    if (!isStickHeld && stick.Length() > stickPush)
    {
        isStickHeld = true;
        // A tilted push goes along its longer axis: (0.7, -0.5) becomes (1, 0). Equal parts go up
        // or down.
        direction = std::abs(stick.x) > std::abs(stick.y)
                        ? Vector2{std::copysign(1.0f, stick.x), 0.0f}
                        : Vector2{0.0f, std::copysign(1.0f, stick.y)};
    }
    isStickHeld = isStickHeld && stick.Length() > stickRest;
    // The selected control has the first claim on a move; only if it declines does the selection
    // look for a neighbour.
    if (!(direction == Vector2()) && (selected == nullptr || !selected->OnMove(direction)))
    {
        if (const Ref<Selectable> neighbour = FindNeighbour(direction))
        {
            Select(neighbour);
        }
    }
    const bool isConfirmed = Input::WasPressed(Key::Return) || Input::WasPressed(Key::PadButton0);
    if (isConfirmed && selected != nullptr)
    {
        selected->OnSubmit(MakeEvent());
    }
}

Ref<Selectable> EventSystem::FindNeighbour(const Vector2& direction) const
{
    Ref<Selectable> best;
    float bestDistance = std::numeric_limits<float>::max();
    for (const Ref<Selectable>& candidate : FindAll<Selectable>())
    {
        if (candidate == selected || !IsUsable(*candidate))
        {
            continue;
        }
        if (selected == nullptr)
        {
            return candidate; // the first press only enters the canvas
        }
        const Vector3 way = candidate->Transform().Position() - selected->Transform().Position();
        const Vector2 flat{way.x, way.y};
        const float ahead = Dot(flat, direction);
        // What lies off to the side counts as farther away.
        const float aside = std::abs(flat.x * direction.y - flat.y * direction.x);
        // Going right, a control 100 straight ahead counts 100, while one 60 ahead and 30 aside
        // counts 60 + 2 * 30 = 120 and loses.
        const float distance = ahead + aside * 2.0f;
        // Leaves out what lies behind or exactly to the side, which could otherwise win with a
        // small or negative distance.
        if (ahead > 0.01f && distance < bestDistance)
        {
            best = candidate;
            bestDistance = distance;
        }
    }
    return best;
}

} // namespace engine
