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
    bool hasBegun = true;
    if (!Input::Touches().empty())
    {
        const Touch& touch = Input::Touches().front();
        position = touch.position;
        hasBegun = touch.phase == TouchPhase::Began;
        pointer.isDown = touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled;
        pointer.isPresent = touch.phase != TouchPhase::Cancelled;
    }
    pointer.position = {position.x, height - position.y};
    const bool isAnother = pointer.isDown && !last.isDown;
    // A second finger that only stays when the first one leaves presses nothing.
    pointer.wasPressed = isAnother && hasBegun;
    // A finger that comes down elsewhere has not been dragged there.
    pointer.way = isAnother ? Vector2() : pointer.position - last.position;
    pointer.wasReleased = !pointer.isDown && last.isDown;
    pointer.wheel = Input::MouseWheel();
    return pointer;
}

} // namespace engine
