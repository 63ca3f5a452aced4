#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"

#include <cstdint>
#include <string>

enum class PrefNamesInt : std::int32_t;

class MenuWindow;

namespace PluginAgents
{

/// The game's smaller reactions to how it is used: takes a new player from the first press straight
/// into a level, asks for a rating after certain levels, and counts how often the game was begun.
class CustomPluginAgent final : public engine::Referable
{
public:
    /// Begins to listen, once.
    static void Init();

    /// Once after the installation: starts the first level of the garage's vehicle, where the
    /// publisher lets players skip the menus.
    static void TryImmediateLaunch();
    static bool WasDirectLaunchExecuted();

    /// How often the player came back after a long time.
    static int StartsCount();

private:
    static CustomPluginAgent& Instance();

    static engine::Routine LaunchFirstLevel();
    void HandleMenuOpened(MenuWindow& menu);
    void HandleSceneLoaded(const std::string&) { lastLevelIndex = -1; }
    void HandleReturn();
    void HandlePauseRequest();
    engine::Routine ConsiderRating();

    /// Whether the level that has ended is on a list of the publisher's, and was not so before.
    static bool IsDue(const std::string& levelsParameter, PrefNamesInt done);

    bool isSubscribed = false;
    int lastLevelIndex = -1; ///< that was considered
};

} // namespace PluginAgents
