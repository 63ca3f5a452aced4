#pragma once

#include "engine/app/SelfPlay.h"

#include <string>
#include <vector>

namespace engine
{

/// Plays the game from a text file, as a player would; for trying it without a display. Each line
/// is a time in seconds and what happens then; positions are parts of the screen from the bottom
/// left:
///
///     1.0 tap 0.5 0.5          a finger touches and leaves
///     2.0 down 1 0.1 0.2       finger 1 touches
///     2.5 move 1 0.2 0.2
///     3.0 up 1
///     3.0 hold Up              a key by its name or character
///     5.0 release Up
///     5.0 tilt 0.3             leans the device to the right, in g
///     5.0 plug                 connects a game pad; its buttons are the keys Pad0, Pad1 and so on
///     5.1 stick 0.5 1          moves its left stick, to the right and up
///     5.4 unplug
///     5.5 size 1024 768        gives the screen another size, in pixels
///     5.5 picture after.png    saves what is on the screen
class InputScript final : public SelfPlay
{
public:
    /// Throws what is wrong with the file, and where.
    explicit InputScript(const std::string& file);

    /// Also moves the script on to the world's present time.
    InputReport Read() override;

    bool HasPictures() const override;
    bool IsPictureDue() const override { return !pictures.empty(); }

    std::vector<std::string> TakePictures() override;
    bool HasEnded() const override { return nextStep >= steps.size(); }

private:
    enum class Action
    {
        Down,
        Move,
        Up,
        Hold,
        Release,
        Tilt,
        Picture,
        Plug,
        Unplug,
        Stick,
        Size
    };

    struct Step
    {
        double time = 0.0;
        Action action = Action::Down;
        int finger = 0;
        Vector2 position; ///< as a part of the screen; a size in pixels
        Key key = Key::None;
        float tilt = 0.0f; ///< g
        std::string file;
    };

    void ParseLine(const std::string& line);
    void Run(const Step& step);

    std::vector<Step> steps;
    std::size_t nextStep = 0;
    ScriptedInput input;
    std::vector<std::string> pictures;
};

} // namespace engine
