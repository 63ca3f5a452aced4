#pragma once

#include <string>

namespace engine
{

/// The folders that the program may use; none of them ends in "/".
struct Folders
{
    std::string data;            ///< what comes with the program, read-only
    std::string streamingAssets; ///< loose files that come with the program, read-only
    std::string persistent;      ///< what the player would miss
    std::string cache;           ///< what can be made or loaded again

    /// The places where this user's desktop keeps such things.
    static Folders Standard(const std::string& application, const std::string& data);

    /// All below one folder, as tests want it.
    static Folders Below(const std::string& folder);

    /// The folders in use; throws until they are set, so that nothing lands in a wrong place.
    static const Folders& Current();
    static void SetCurrent(Folders folders);
};

} // namespace engine
