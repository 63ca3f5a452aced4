#pragma once

#include "engine/core/Vector.h"
#include "engine/input/Key.h"

#include <map>
#include <string>
#include <vector>

namespace engine
{

enum class TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
    Cancelled
};

/// A finger on the screen. Pixels count from the bottom left.
struct Touch
{
    int finger = 0;
    Vector2 position;
    TouchPhase phase = TouchPhase::Began;
};

struct KeyEvent
{
    Key key = Key::None;
    bool isDown = false;
};

struct MouseEvent
{
    int button = 0; ///< 0 left, 1 right, 2 middle
    bool isDown = false;
};

/// What the devices report: what happened since the last time of asking, and how things stand.
struct InputReport
{
    std::vector<Touch> touches; ///< in the order in which they happened
    std::vector<KeyEvent> keys;
    std::vector<MouseEvent> mouseButtons;
    std::string typedText;

    Vector2 mousePosition;
    float wheel = 0.0f;

    /// How the device is held, in g: x to the right, y up, z away from the player.
    Vector3 acceleration{0.0f, -1.0f, 0.0f};

    /// Of all pads together, -1 to 1. "joystickAxis1" and 2 are the left stick, to the right and
    /// down; 3 and 4 the right one; 5 and 6 the direction pad, to the right and up; 12 and 13 the
    /// right and the left trigger.
    std::map<std::string, float> axes;
    std::vector<std::string> padNames;

    /// The report as it is. What has happened is then forgotten; how things stand remains.
    InputReport Take();
};

/// The devices, given to the world from outside.
class InputSource
{
public:
    virtual ~InputSource() = default;

    /// Called once at the start of each frame.
    virtual InputReport Read() = 0;
};

/// Input that a test or a recorded run plays in.
class ScriptedInput final : public InputSource
{
public:
    InputReport Read() override;

    void TouchDown(const Vector2& position, int finger = 0);
    void TouchMove(const Vector2& position, int finger = 0);
    void TouchUp(const Vector2& position, int finger = 0);
    void Hold(Key key);
    void Release(Key key);

    /// What the coming frames will see; set positions, tilt and axes here.
    InputReport next;
};

} // namespace engine
