/*
 * Turns what a source has reported since the last frame into a state that static methods answer
 * from. BeginFrame reads one report, updates the held keys and buttons, adds the mouse as a finger
 * and passes the touch events to TakeTouches. That gives a finger one phase a frame and carries
 * what does not fit over in delayed. The static methods read the Input that current points to, or
 * an empty one. ScriptedInput fills a report by hand and gives it out through the same Read.
 */
#include "engine/input/Input.h"

#include "engine/input/InputLayer.h"

#include <algorithm>
#include <cmath>

namespace engine
{

namespace
{

Input* current = nullptr;

template <class Events, class Fits>
bool Happened(const Events& events, Fits fits)
{
    return std::any_of(events.begin(), events.end(), fits);
}

float PadAxis(const GamePad& pad, std::string_view name)
{
    // Sticks count upwards in GamePad, but axes 2 and 4 count downwards: a leftStick.y of 0.5
    // gives -0.5. The direction pad keeps its sign.
    const std::pair<std::string_view, float> axes[] = {
        {"joystickAxis1", pad.leftStick.x},    {"joystickAxis2", -pad.leftStick.y},
        {"joystickAxis3", pad.rightStick.x},   {"joystickAxis4", -pad.rightStick.y},
        {"joystickAxis5", pad.directionPad.x}, {"joystickAxis6", pad.directionPad.y},
        {"joystickAxis12", pad.rightTrigger},  {"joystickAxis13", pad.leftTrigger}};
    const auto axis = std::ranges::find(axes, name, &std::pair<std::string_view, float>::first);
    return axis != std::end(axes) ? axis->second : 0.0f;
}

} // namespace

Input::Input(std::shared_ptr<InputSource> newSource) : source(std::move(newSource))
{
    // Looks at the member, since newSource has been moved from. An Input without a source never
    // becomes the current one.
    if (source != nullptr)
    {
        current = this;
    }
}

Input::~Input()
{
    // If a later Input has taken over, its pointer must stay.
    if (current == this)
    {
        current = nullptr;
    }
}

const Input& Input::Current()
{
    static const Input without(nullptr);
    return current != nullptr ? *current : without;
}

void Input::BeginFrame()
{
    if (source == nullptr)
    {
        return;
    }
    // The wish for text is used up here, so once no field calls ExpectText any more, the next
    // frame reports false.
    source->SetWriting(std::exchange(isTextExpected, false));
    report = source->Read();
    for (const KeyEvent& event : report.keys)
    {
        if (event.isDown)
        {
            held.insert(event.key);
            // The owner is settled while the events are read, before anyone asks a layer about
            // this press.
            InputLayer::BeginPress(event.key);
        }
        else
        {
            held.erase(event.key);
        }
    }

    // Events carried over are older than those just read and go first. Emptying delayed lets
    // TakeTouches fill it afresh.
    std::vector<Touch> events = std::exchange(delayed, {});
    events.insert(events.end(), report.touches.begin(), report.touches.end());
    for (const MouseEvent& event : report.mouseButtons)
    {
        event.isDown ? void(heldMouseButtons.insert(event.button))
                     : void(heldMouseButtons.erase(event.button));
        if (event.button == 0 && mouseActsAsTouch)
        {
            if (!event.isDown)
            {
                // Brings the finger to where the button came up before it ends, so that the last
                // stretch still counts as a move.
                events.push_back({mouseFinger, report.mousePosition, TouchPhase::Moved});
            }
            events.push_back({mouseFinger, report.mousePosition,
                              event.isDown ? TouchPhase::Began : TouchPhase::Ended});
        }
    }
    // The report has no events for mouse motion, so one is made in each frame while the button is
    // down. At an unchanged position it has no effect.
    if (mouseActsAsTouch && heldMouseButtons.contains(0))
    {
        events.push_back({mouseFinger, report.mousePosition, TouchPhase::Moved});
    }
    TakeTouches(events);
}

void Input::TakeTouches(const std::vector<Touch>& events)
{
    // An ended touch stays visible for one frame and goes at the start of the next. This must come
    // before the phases are reset, or the finger would live on as Stationary.
    std::erase_if(touches, [](const Touch& touch) {
        return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
    });
    for (Touch& touch : touches)
    {
        touch.phase = TouchPhase::Stationary;
    }
    for (const Touch& event : events)
    {
        const auto touch =
            std::find_if(touches.begin(), touches.end(),
                         [&](const Touch& candidate) { return candidate.finger == event.finger; });
        const bool isKnown = touch != touches.end();
        if (event.phase == TouchPhase::Began)
        {
            if (isKnown)
            {
                delayed.push_back(event); // the finger's last touch ends in this frame
            }
            else if (isMultiTouch || touches.empty())
            {
                // With multi-touch off, a second finger is not entered here, so its later moves
                // and its end find no touch and are dropped.
                touches.push_back(event);
            }
            continue;
        }
        if (!isKnown)
        {
            if (Happened(delayed, [&](const Touch& other) { return other.finger == event.finger; }))
            {
                delayed.push_back(event);
            }
            continue;
        }
        // A finger begins, moves and ends in frames of their own, however long these are: neither
        // a quick tap nor the first and last bit of a swipe is lost.
        const bool isEnd = event.phase != TouchPhase::Moved;
        // When Began, Moved to a new place and Ended arrive in one report, the first frame shows
        // Began, the second Moved and the third Ended. Once one event of a finger waits, its later
        // ones must wait too, or they would overtake it.
        if (touch->phase == TouchPhase::Began || (isEnd && touch->phase == TouchPhase::Moved) ||
            Happened(delayed, [&](const Touch& other) { return other.finger == event.finger; }))
        {
            delayed.push_back(event);
            continue;
        }
        // A move to the same position is ignored and leaves the touch Stationary.
        if (isEnd || !(touch->position == event.position))
        {
            touch->phase = event.phase;
            touch->position = event.position;
        }
    }
}

std::span<const Touch> Input::Touches()
{
    return Current().touches;
}

void Input::SetMultiTouch(bool on)
{
    if (current != nullptr)
    {
        current->isMultiTouch = on;
    }
}

void Input::SetMouseActsAsTouch(bool on)
{
    if (current != nullptr)
    {
        current->mouseActsAsTouch = on;
    }
}

bool Input::IsHeld(Key key)
{
    return Current().held.contains(key);
}

bool Input::WasPressed(Key key)
{
    return Happened(Current().report.keys,
                    [key](const KeyEvent& event) { return event.key == key && event.isDown; });
}

bool Input::WasReleased(Key key)
{
    return Happened(Current().report.keys,
                    [key](const KeyEvent& event) { return event.key == key && !event.isDown; });
}

bool Input::WasAnythingPressed()
{
    const auto isDown = [](const auto& event) { return event.isDown; };
    return Happened(Current().report.keys, isDown) ||
           Happened(Current().report.mouseButtons, isDown) ||
           Happened(Current().touches,
                    [](const Touch& touch) { return touch.phase == TouchPhase::Began; });
}

Vector2 Input::MousePosition()
{
    return Current().report.mousePosition;
}

float Input::MouseWheel()
{
    return Current().report.wheel;
}

bool Input::IsMouseHeld(int button)
{
    return Current().heldMouseButtons.contains(button);
}

bool Input::WasMousePressed(int button)
{
    return Happened(Current().report.mouseButtons, [button](const MouseEvent& event) {
        return event.button == button && event.isDown;
    });
}

const std::string& Input::TypedText()
{
    return Current().report.typedText;
}

void Input::ExpectText()
{
    if (current != nullptr)
    {
        current->isTextExpected = true;
    }
}

Vector3 Input::Acceleration()
{
    return Current().report.acceleration;
}

float Input::Axis(std::string_view name)
{
    const auto fromKeys = [](Key positive, Key negative) {
        // Both keys held cancel out: 1 - 1 = 0.
        return static_cast<float>(IsHeld(positive)) - static_cast<float>(IsHeld(negative));
    };
    const auto& axes = Current().report.axes;
    const auto axis = axes.find(std::string(name));
    // A named axis at exactly 0 does not count, so the pads and then the arrow keys get their
    // turn.
    if (axis != axes.end() && axis->second != 0.0f)
    {
        return axis->second;
    }
    float farthest = 0.0f;
    for (const GamePad& pad : Pads())
    {
        const float value = PadAxis(pad, name);
        // Compares distances from rest but keeps the sign: -0.8 beats 0.5. On a tie the pad
        // connected earlier wins.
        farthest = std::abs(value) > std::abs(farthest) ? value : farthest;
    }
    if (farthest != 0.0f)
    {
        return farthest;
    }
    if (name == "Horizontal")
    {
        return fromKeys(Key::Right, Key::Left);
    }
    return name == "Vertical" ? fromKeys(Key::Up, Key::Down) : 0.0f;
}

const std::vector<GamePad>& Input::Pads()
{
    return Current().report.pads;
}

InputReport InputReport::Take()
{
    // The copy must come before the clearing. Mouse position, acceleration, pads and axes are not
    // cleared, so a value set once in ScriptedInput::next holds until it is changed.
    InputReport report = *this;
    touches.clear();
    keys.clear();
    mouseButtons.clear();
    typedText.clear();
    wheel = 0.0f;
    return report;
}

InputReport ScriptedInput::Read()
{
    return next.Take();
}

void ScriptedInput::TouchDown(const Vector2& position, int finger)
{
    next.touches.push_back({finger, position, TouchPhase::Began});
}

void ScriptedInput::TouchMove(const Vector2& position, int finger)
{
    next.touches.push_back({finger, position, TouchPhase::Moved});
}

void ScriptedInput::TouchUp(const Vector2& position, int finger)
{
    next.touches.push_back({finger, position, TouchPhase::Ended});
}

void ScriptedInput::Hold(Key key)
{
    if (key >= Key::PadButton0 && !next.pads.empty())
    {
        // The pad stores the bare number: key 332 becomes button 2. The key event below is added
        // even without a pad, so Input::IsHeld answers either way.
        next.pads.front().buttons.insert(static_cast<int>(key) - static_cast<int>(Key::PadButton0));
    }
    next.keys.push_back({key, true});
}

void ScriptedInput::Release(Key key)
{
    if (key >= Key::PadButton0 && !next.pads.empty())
    {
        next.pads.front().buttons.erase(static_cast<int>(key) - static_cast<int>(Key::PadButton0));
    }
    next.keys.push_back({key, false});
}

} // namespace engine
