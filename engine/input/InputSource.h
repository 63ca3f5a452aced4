#pragma once

#include "engine/core/Vector.h"
#include "engine/input/Key.h"

#include <map>
#include <set>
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

/// A game pad as it stands, whoever made it.
struct GamePad
{
    int id = 0; ///< its own as long as it is connected
    std::string name;

    /// To the right and up, -1 to 1.
    Vector2 leftStick;
    Vector2 rightStick;
    Vector2 directionPad;

    float leftTrigger = 0.0f; ///< 0 to 1
    float rightTrigger = 0.0f;
    std::set<int> buttons; ///< that are held, numbered as for PadButton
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

    std::vector<GamePad> pads;

    /// Axes by name that count before those of the pads.
    std::map<std::string, float> axes;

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

    /// Whether the player writes into a text field: only then are the system's aids for writing
    /// wanted, which keep letters to themselves for a while.
    virtual void SetWriting(bool /*isWriting*/) {}
};

/// Input that a test or a recorded run plays in.
class ScriptedInput final : public InputSource
{
public:
    InputReport Read() override;

    void TouchDown(const Vector2& position, int finger = 0);
    void TouchMove(const Vector2& position, int finger = 0);
    void TouchUp(const Vector2& position, int finger = 0);
    /// The buttons of a pad are those of the first one.
    void Hold(Key key);
    void Release(Key key);

    /// What the coming frames will see; set positions, tilt and axes here.
    InputReport next;
};

} // namespace engine
