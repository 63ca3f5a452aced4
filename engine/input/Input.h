#pragma once

#include "engine/input/InputSource.h"
#include "engine/scene/World.h"

#include <memory>
#include <set>
#include <span>
#include <string_view>

namespace engine
{

/// Touches, keys, tilt and pads as they stand in this frame. Without devices nothing is touched or
/// held.
class Input final : public WorldSystem
{
public:
    explicit Input(std::shared_ptr<InputSource> newSource);
    ~Input() override;

    static std::span<const Touch> Touches();

    /// Off: only the first finger counts. Touches that are under way go on.
    static void SetMultiTouch(bool on);
    static bool IsMultiTouch();

    /// Lets the left mouse button count as a finger; on by default.
    static void SetMouseActsAsTouch(bool on);

    static bool IsHeld(Key key);
    static bool WasPressed(Key key);
    static bool WasReleased(Key key);

    /// Some key or mouse button, or a finger, went down in this frame.
    static bool WasAnythingPressed();

    static Vector2 MousePosition();
    static float MouseWheel();
    static bool IsMouseHeld(int button);
    static bool WasMousePressed(int button);
    static bool WasMouseReleased(int button);

    /// Characters typed in this frame, UTF-8.
    static const std::string& TypedText();

    /// Text fields ask for it in each frame in which they are written into.
    static void ExpectText();

    /// In g: x to the right, y up, z away from the player.
    static Vector3 Acceleration();

    /// Of all pads together, the farthest from rest: "joystickAxis1" and 2 are the left stick, to
    /// the right and down; 3 and 4 the right one; 5 and 6 the direction pad, to the right and up;
    /// 12 and 13 the right and the left trigger. "Horizontal" and "Vertical" are the arrow keys. 0
    /// when unknown.
    static float Axis(std::string_view name);

    /// In the order in which they were connected.
    static const std::vector<GamePad>& Pads();

    void BeginFrame() override;

private:
    static const Input& Current();
    void TakeTouches(const std::vector<Touch>& events);

    static constexpr int mouseFinger = 0;

    std::shared_ptr<InputSource> source;
    InputReport report;
    std::vector<Touch> touches;
    std::vector<Touch> delayed; ///< events of a finger that has changed in this frame already
    std::set<Key> held;
    std::set<int> heldMouseButtons;
    bool isTextExpected = false;
    bool isMultiTouch = true;
    bool mouseActsAsTouch = true;
};

} // namespace engine
