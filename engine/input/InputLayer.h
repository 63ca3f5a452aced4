#pragma once

#include "engine/input/Key.h"

namespace engine
{

/// Something that lies in front of the rest and takes the keys and the buttons of game pads while
/// it is open: a window, a dialog, a map. A press belongs to the layer that was on top when it
/// began, until the key is let go. Nobody else hears of it, not even its own layer once another
/// covers it.
class InputLayer
{
public:
    /// @param depth the greater, the nearer to the player; what opens later covers its equals
    explicit InputLayer(float newDepth = 0.0f) : depth(newDepth) {}
    ~InputLayer() { Close(); }
    InputLayer(const InputLayer&) = delete;
    InputLayer& operator=(const InputLayer&) = delete;

    /// What lies below all others, and is always open: the game that is played.
    static const InputLayer& Ground();

    void Open();
    void Open(float newDepth);
    void Close();

    bool IsOnTop() const;

    /// Whether a press that goes on, or ends in this frame, is meant for this layer.
    bool Owns(Key key) const;

    // As in Input, for the presses that this layer owns.
    bool IsHeld(Key key) const;
    bool WasPressed(Key key) const;
    bool WasReleased(Key key) const;

private:
    friend class Input;

    /// A key goes down.
    static void BeginPress(Key key);

    float depth;
};

} // namespace engine
