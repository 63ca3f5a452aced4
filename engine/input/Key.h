#pragma once

namespace engine
{

/// Keys and buttons. Letters and digits have their character's code; other characters too.
enum class Key : int
{
    None = 0,
    Backspace = 8,
    Tab = 9,
    Return = 13,
    Escape = 27, ///< also a phone's back key
    Space = 32,
    Digit0 = 48,
    A = 97,
    Delete = 127,
    Up = 273,
    Down = 274,
    Right = 275,
    Left = 276,
    F1 = 282,
    RightShift = 303,
    LeftShift = 304,
    LeftControl = 306,
    Menu = 319,
    /// Button n of any game pad is this plus n: 0 to 3 are A, B, X and Y, 4 and 5 the upper
    /// shoulder buttons, 8 and 9 the sticks, 10 the pause button.
    PadButton0 = 330
};

constexpr Key KeyOf(char character)
{
    return static_cast<Key>(character);
}

constexpr Key PadButton(int number)
{
    return static_cast<Key>(static_cast<int>(Key::PadButton0) + number);
}

} // namespace engine
