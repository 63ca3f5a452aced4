#include "device/AdvertMediator.h"
#include "device/NativeDialogs.h"
#include "engine/app/Program.h"
#include "engine/core/Application.h"
#include "engine/scene/Find.h"
#include "engine/scene/Preferences.h"
#include "framework/core/Core.h"
#include "game/RegisterTypes.h"
#include "game/campaign/MissionShow.h"
#include "game/scenes/FibrelHost.h"
#include "game/startup/LoadSceneAfterInit.h"
#include "game/ui/adverts/AdvertWindow.h"
#include "game/ui/dialogs/DialogWindow.h"

namespace
{

void Begin(engine::World& world)
{
    RegisterGameTypes();
    Core::StartWithFirstScene(world);
}

void BeginForPlayer(engine::World& world)
{
    if (!engine::Application::Current().isBatchMode) // else there is nobody to answer
    {
        device::NativeDialogs::SetCurrent(std::make_shared<GameDialogs>());
    }
    Begin(world);
}

/// Lets the game begin in a mission, for whoever makes it.
engine::Routine BeginIn(Mission mission)
{
    co_await engine::NextFrame(); // the first scene loads
    LoadSceneAfterInit& start = *engine::Find<LoadSceneAfterInit>();
    start.isLevelCertain = true;
    start.levelToLoad = mission.name;
    start.vehicleType = mission.steps.front().vehicle;
}

constexpr const char* ownOptions =
    "  --play level07      begins in a mission, for whoever makes it\n"
    "  --show level07      the driver of the tests plays a mission\n"
    "  --pictures FOLDER   saves pictures of what is shown\n"
    "  --ghost FILE        writes the run down for players to race against\n";

/// A trial is a level for one thing, played as if the game were started for the first time.
bool IsTrial(const std::vector<char*>& words)
{
    const auto option = std::ranges::find(words, std::string_view("--scene"));
    return option != words.end() && option + 1 != words.end() &&
           std::string_view(option[1]).starts_with("trials/");
}

/// Takes an option and its value out of the program's words; empty when it is absent.
std::string TakeOption(std::vector<char*>& words, std::string_view option)
{
    const auto found = std::find(words.begin(), words.end(), option);
    if (found == words.end() || found + 1 == words.end())
    {
        return "";
    }
    const std::string value = found[1];
    words.erase(found, found + 2);
    return value;
}

} // namespace

int main(int argumentCount, char** arguments)
{
    engine::Application::Current().version = GAME_VERSION;
    engine::Application::Current().isDevelopmentBuild = IS_DEVELOPMENT_BUILD;
    engine::Game game{.title = "Drive: Coast Rescue",
                      .identifier = "com.drive.game",
                      .firstScene = "loading",
                      .icon = "icon.png",
                      .help = ownOptions,
                      .withoutDisplay = "To see pictures of the game instead: "
                                        "./play --headless --show level03 --pictures FOLDER\n",
                      .begin = BeginForPlayer,
                      .player = nullptr};
    std::vector<char*> words(arguments, arguments + argumentCount);
    const std::string played = TakeOption(words, "--play");
    const std::string mission = TakeOption(words, "--show");
    const std::string pictures = TakeOption(words, "--pictures");
    const std::string ghost = TakeOption(words, "--ghost");
    if (!mission.empty())
    {
        game.identifier += ".show"; // what the driver wins is not the player's
        game.begin = [](engine::World& world) {
            Begin(world);
            device::NativeDialogs::Current().isPlayerThere = false; // the driver reads no dialogs
            engine::Preferences().SetText("isFirstTimeLaunchedAlready", "False");
        };
        game.player = std::make_shared<MissionShow>(mission, pictures, ghost);
    }
    else
    {
        if (!played.empty())
        {
            game.identifier += ".play"; // the player's own stars and coins stay as they are
            game.begin = [played](engine::World& world) {
                BeginForPlayer(world);
                FibrelHost::HostFibrel(BeginIn(Mission::Load(played)));
            };
        }
        else if (IsTrial(words))
        {
            game.identifier += ".trial";
            game.begin = [](engine::World& world) {
                engine::Preferences().DeleteAll();
                BeginForPlayer(world);
            };
        }
        device::AdvertMediator::SetCurrent(std::make_shared<GameAdverts>()); // they are for players
    }
    return engine::RunProgram(game, static_cast<int>(words.size()), words.data());
}
