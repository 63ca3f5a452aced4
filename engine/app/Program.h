#pragma once

#include "engine/render/Screen.h"

#include <functional>
#include <memory>
#include <string>

namespace engine
{

class SelfPlay;
class World;

/// What a game says about itself.
struct Game
{
    std::string title;      ///< over the window
    std::string identifier; ///< names its folders for saved data
    std::string firstScene;

    /// The window's picture in task bars, a PNG file below the content; empty: none.
    std::string icon;

    /// Options of its own, which it takes out of the words before the run begins: a line each.
    std::string help;

    /// How to see something of it where there is no display.
    std::string withoutDisplay;

    /// Adds what the game needs to the new world, before the first scene loads.
    std::function<void(World&)> begin;

    /// Plays in place of a person; null: a person does.
    std::shared_ptr<SelfPlay> player;
};

/// What the player asked for when starting the program.
struct ProgramOptions
{
    /// Reads the words after the program's name; throws std::invalid_argument with a usable
    /// message.
    static ProgramOptions Parse(int count, const char* const* words);

    /// What can be asked for, a line each.
    static const char* Help();

    bool isHelpWanted = false;
    bool isLogWanted = false; ///< all of it in the terminal, not only what went wrong
    bool isHeadless = false;  ///< without a window and speakers, as fast as the machine can
    long frames = 0;          ///< ends after so many; 0: when the player wants to
    std::string scene;        ///< instead of the game's first one
    std::string screenshot;   ///< a file for the last picture
    std::string sound;        ///< a file for what would be heard
    std::string inputScript;  ///< plays by itself, see InputScript
    Resolution size;
};

/// Runs a game on this machine until it ends: the window, the devices, the folders and the frames.
/// The result is the program's exit code.
int RunProgram(const Game& game, int argumentCount, const char* const* arguments);

} // namespace engine
