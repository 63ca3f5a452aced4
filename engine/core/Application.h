#pragma once

#include <string>

namespace engine
{

enum class OperatingSystem
{
    Android,
    Linux,
};

/// The running program, as it presents itself to everything in it.
struct Application
{
    std::string identifier; ///< its name in a store, as "com.maker.game"
    std::string version;
    OperatingSystem system = OperatingSystem::Android; ///< the one whose ways the game follows
    bool isDevelopmentBuild = false;                   ///< made for those who build the game
    bool isEditor = false;                             ///< runs inside an authoring tool
    bool isBatchMode = false; ///< runs without a window and without a person

    /// Asks the program to end after this frame; whoever calls goes on.
    void Quit();
    bool IsQuitting() const;

    static Application& Current();

private:
    bool isQuitting = false;
};

} // namespace engine
