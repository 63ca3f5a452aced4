#include "engine/gui/Pointer.h"

#include "engine/input/Input.h"
#include "engine/render/Screen.h"

namespace engine
{

Pointer Pointer::Read(const Pointer& last)
{
    const float height = static_cast<float>(Screen::Height());
    Pointer pointer;
    Vector2 position = Input::MousePosition();
    pointer.isDown = Input::IsMouseHeld(0);
    if (!Input::Touches().empty())
    {
        const Touch& touch = Input::Touches().front();
        position = touch.position;
        pointer.isDown = touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled;
        pointer.isPresent = touch.phase != TouchPhase::Cancelled;
    }
    pointer.position = {position.x, height - position.y};
    pointer.wasPressed = pointer.isDown && !last.isDown;
    // A finger that comes down elsewhere has not been dragged there.
    pointer.way = pointer.wasPressed ? Vector2() : pointer.position - last.position;
    pointer.wasReleased = !pointer.isDown && last.isDown;
    pointer.wheel = Input::MouseWheel();
    return pointer;
}

} // namespace engine
