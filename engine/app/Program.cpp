/*
 * Takes a game from its command line to its exit code. RunProgram parses the words, prepares what
 * is global to the program, and then builds a Run and plays it. Building the Run opens the window
 * if one is needed, fills the platform, creates the world and loads the first scene. Play then
 * repeats one frame until HasEnded: events, a step of the world, pictures, presenting and waiting.
 * With --headless a manual clock drives the same loop, without sound or waiting.
 */
#include "engine/app/Program.h"

#include "engine/RegisterTypes.h"
#include "engine/app/DeviceInput.h"
#include "engine/app/EngineSystems.h"
#include "engine/app/InputScript.h"
#include "engine/app/Window.h"
#include "engine/audio/AudioSystem.h"
#include "engine/core/Application.h"
#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/files/Files.h"
#include "engine/files/FolderLock.h"
#include "engine/files/Folders.h"
#include "engine/files/PreferenceStore.h"
#include "engine/files/Resources.h"
#include "engine/net/AddressOpener.h"
#include "engine/net/CurlHttpClient.h"
#include "engine/net/Network.h"
#include "engine/physics/LayerSettings.h"
#include "engine/render/GlDevice.h"
#include "engine/render/QualitySettings.h"
#include "engine/render/Texture.h"
#include "engine/scene/World.h"

#include <chrono>
#include <filesystem>
#include <iostream>
#include <map>
#include <optional>
#include <stdexcept>
#include <thread>

namespace engine
{

namespace
{

/// Length of a frame that nobody watches, s.
constexpr double headlessFrame = 1.0 / 60.0;

// Accepts a word only if the whole of it is a number of 0 or more: "60" passes, while "60x" fails
// because stol used just 2 of its 3 characters. What stol throws for no number or one too large is
// a logic_error in both cases, and ends in the same message as the rest.
long ToNumber(const std::string& option, const std::string& word)
{
    std::size_t used = 0;
    long number = -1;
    try
    {
        number = std::stol(word, &used);
    }
    catch (const std::logic_error&)
    {
        used = 0;
    }
    if (used == 0 || used != word.size() || number < 0)
    {
        throw std::invalid_argument(option + " needs a number, not \"" + word + "\"");
    }
    return number;
}

// "1280x720" is cut at the first x into 1280 and 720. A missing side, as in "x720", or a second x
// is refused by ToNumber.
Resolution ToSize(const std::string& word)
{
    const std::size_t cross = word.find('x');
    if (cross == std::string::npos)
    {
        throw std::invalid_argument("a size is written as 1280x720, not \"" + word + "\"");
    }
    return {static_cast<int>(ToNumber("--size", word.substr(0, cross))),
            static_cast<int>(ToNumber("--size", word.substr(cross + 1)))};
}

/// Finds what comes with the program: beside it, or, after a build, in the repository.
std::vector<std::string> ContentFolders()
{
    // Linux links this path to the running program, so the content is found from whatever
    // directory the game is started.
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    const std::string folder = program.parent_path().string();
    return {folder + "/content", folder + "/../content"};
}

void SavePicture(const std::string& file)
{
    WriteFile(file, Screen::Capture()->ToPng());
}

/// One run of a game.
class Run
{
public:
    // MakePlatform runs while world is being initialised and fills other members on the way, among
    // them device, which is used right below.
    Run(const Game& game, const ProgramOptions& newOptions)
        : options(newOptions),
          world(MakePlatform(game))
    {
        AddEngineSystems(world, device);
        if (!options.isHeadless)
        {
            world.AddSystem(std::make_unique<AudioSystem>());
        }
        if (game.begin)
        {
            game.begin(world);
        }
        world.Scenes().Load(options.scene.empty() ? game.firstScene : options.scene);
    }

    // While paused, the loop only looks for events about 50 times a second, and draws a frame just
    // when the window needs a new picture.
    void Play()
    {
        while (!HasEnded())
        {
            const WindowEvents events = HandleEvents();
            if (isPaused && !events.isOutdated)
            {
                std::this_thread::sleep_for(std::chrono::milliseconds(20));
                continue;
            }
            if (isPaused)
            {
                world.SkipTime();
            }
            if (manualClock != nullptr)
            {
                // Each headless frame lasts exactly 1/60 s of game time, however long it takes to
                // compute, so 600 frames are 10 s of the game.
                manualClock->Advance(headlessFrame);
            }
            world.Step();
            // Comes before ShowFrame, while the frame just drawn has not yet been swapped away.
            SavePictures();
            ShowFrame();
            ++frame;
            WaitForNextFrame();
        }
    }

private:
    Platform MakePlatform(const Game& game)
    {
        // A script from the command line replaces the game's own player.
        script = game.player;
        if (!options.inputScript.empty())
        {
            script = std::make_shared<InputScript>(options.inputScript);
        }
        // Must precede the lock and the preferences below, as both ask Folders for the current
        // paths.
        Folders::SetCurrent(Folders::Standard(game.identifier, ContentFolders().front()));
        if (!options.isHeadless)
        {
            progress.emplace(Folders::Current().persistent);
        }
        // Comes after the script is chosen, because a headless run opens a window only if the
        // script or the options want pictures.
        OpenWindow(game);
        Platform platform;
        if (options.isHeadless)
        {
            manualClock = std::make_shared<ManualClock>();
            platform.clock = manualClock;
        }
        else
        {
            platform.clock = std::make_shared<SystemClock>();
        }

        // Made even if a script plays, because the window's Poll needs a place for the events it
        // takes. The world then reads the script instead.
        deviceInput = std::make_shared<DeviceInput>();
        platform.input = deviceInput;
        if (script != nullptr)
        {
            platform.input = script;
        }

        platform.preferences =
            std::make_shared<PreferenceFile>(Folders::Current().persistent + "/preferences.json");
        platform.random = std::make_shared<Random>(Random::Unpredictable());
        platform.http = std::make_shared<CurlHttpClient>();
        platform.network = std::make_shared<Network>();
        platform.addresses = std::make_shared<DesktopAddressOpener>();
        return platform;
    }

    /// An unseen game needs a window only where it takes pictures of itself.
    void OpenWindow(const Game& game)
    {
        const bool takesPictures =
            !options.screenshot.empty() || (script != nullptr && script->HasPictures());
        if (options.isHeadless && !takesPictures)
        {
            // Something has to give the screen a size even without a window, since scripts turn
            // their positions into pixels by it.
            Screen::Report(options.size, false);
            return;
        }
        window = std::make_unique<Window>(game.title, options.size, options.isHeadless);
        for (const std::string& folder : ContentFolders())
        {
            // The first folder that has the icon wins; if none has it, the window keeps its
            // default.
            if (!game.icon.empty() && std::filesystem::exists(folder + "/" + game.icon))
            {
                window->SetIcon(DecodePicture(ReadFile(folder + "/" + game.icon)));
                break;
            }
        }
        // Has to follow the window, which creates the OpenGL context.
        device = std::make_shared<GlDevice>();
        if (options.isHeadless)
        {
            // The function keeps a pointer to this Run, so a Run must not be moved or copied, nor
            // the device asked after its end.
            device->isWatched = [this] { return IsPictureDue(); };
        }
    }

    void ShowFrame()
    {
        if (window != nullptr)
        {
            device->EndFrame();
            // An interval of 0 keeps a headless run from waiting for a display.
            window->Present(options.isHeadless ? 0 : QualitySettings::Current().verticalSync);
        }
    }

    bool HasEnded() const
    {
        // The end of a script ends the run only if no number of frames was given. With --frames
        // 100, a script that is over at frame 20 leaves 80 more frames to run, and one that is not
        // over at 100 is cut short.
        const bool isScriptOver = script != nullptr && script->HasEnded() && options.frames == 0;
        return isClosed || Application::Current().IsQuitting() || isScriptOver ||
               (options.frames > 0 && frame >= options.frames);
    }

    WindowEvents HandleEvents()
    {
        // Without a window there are no events, so such a run is neither closed nor paused from
        // here.
        const WindowEvents events = window != nullptr ? window->Poll(*deviceInput) : WindowEvents();
        isClosed = isClosed || events.isCloseRequested;
        // The test of isPaused makes a repeated loss of focus harmless. The other branch undoes
        // these steps in reverse order.
        if (events.hasLostFocus && !isPaused)
        {
            // As on a phone: whoever looks elsewhere does not want to crash meanwhile.
            isPaused = true;
            world.SetFocused(false);
            world.SetPaused(true);
            MuteSound(true);
        }
        else if (events.hasGainedFocus && isPaused)
        {
            isPaused = false;
            MuteSound(false);
            world.SetPaused(false);
            world.SetFocused(true);
        }
        return events;
    }

    void MuteSound(bool muted)
    {
        // A headless world has no AudioSystem.
        if (AudioSystem* sound = world.FindSystem<AudioSystem>())
        {
            sound->SetMuted(muted);
        }
    }

    // The frame counter starts at 0 and rises only after the pictures are saved, so with --frames
    // 3 this holds while frame is 2, during the third and last one.
    bool IsLastPictureDue() const
    {
        return !options.screenshot.empty() && frame + 1 == options.frames;
    }

    // A script's picture falls due when its input is read, within the world's step.
    bool IsPictureDue() const
    {
        return IsLastPictureDue() || (script != nullptr && script->IsPictureDue());
    }

    void SavePictures()
    {
        if (script != nullptr)
        {
            for (const std::string& file : script->TakePictures())
            {
                SavePicture(file);
            }
        }
        if (IsLastPictureDue())
        {
            SavePicture(options.screenshot);
        }
    }

    // Keeps to the target rate by an agenda rather than a fixed pause, so that the time a frame
    // took to compute is taken off its wait.
    void WaitForNextFrame()
    {
        using std::chrono::steady_clock;
        const int target = QualitySettings::frameRateTarget;
        if (options.isHeadless || target <= 0)
        {
            return;
        }
        const auto length = std::chrono::duration_cast<steady_clock::duration>(
            std::chrono::duration<double>(1.0 / target));
        // At 50 frames a second, with the last frame due at 100 ms, a frame ready at 110 sleeps
        // until 120. One ready at 190 goes on at once and the agenda restarts there, so that a
        // delay is not followed by a burst of hurried frames.
        nextFrame = std::max(nextFrame + length, steady_clock::now());
        std::this_thread::sleep_until(nextFrame);
    }

    ProgramOptions options;
    std::optional<FolderLock> progress; ///< of a player, who may start the game twice
    std::unique_ptr<Window> window;
    std::shared_ptr<GlDevice> device;
    std::shared_ptr<ManualClock> manualClock; ///< of a headless run
    std::shared_ptr<DeviceInput> deviceInput;
    std::shared_ptr<SelfPlay> script;
    // Must stay below the members above. MakePlatform fills them while world is initialised, and a
    // member declared later would be initialised after that and lose its value. It also means that
    // the world is destroyed first, then the device, then the window, and that the lock is given
    // up last.
    World world;
    std::chrono::steady_clock::time_point nextFrame;
    long frame = 0;
    bool isClosed = false;
    bool isPaused = false;
};

} // namespace

const char* ProgramOptions::Help()
{
    return "  --scene NAME        begins with this scene\n"
           "  --size 1280x720     of the window\n"
           "  --headless          without a window, as fast as possible\n"
           "  --frames N          ends after so many frames\n"
           "  --screenshot FILE   saves the last of these frames as a PNG picture\n"
           "  --input FILE        plays by itself (engine/app/InputScript.h says how)\n"
           "  --log               writes the whole log here, not only what goes wrong\n";
}

// Options with a value stand in the table, the plain switches in the chain below. If an option is
// given twice, the later value counts.
ProgramOptions ProgramOptions::Parse(int count, const char* const* words)
{
    ProgramOptions options;
    const std::map<std::string, std::function<void(const std::string&)>> withValue = {
        {"--scene", [&](const std::string& word) { options.scene = word; }},
        {"--size", [&](const std::string& word) { options.size = ToSize(word); }},
        {"--frames", [&](const std::string& word) { options.frames = ToNumber("--frames", word); }},
        {"--screenshot", [&](const std::string& word) { options.screenshot = word; }},
        {"--input", [&](const std::string& word) { options.inputScript = word; }},
    };
    for (int index = 0; index < count; ++index)
    {
        const std::string word = words[index];
        const auto option = withValue.find(word);
        if (word == "--headless")
        {
            options.isHeadless = true;
        }
        else if (word == "--log")
        {
            options.isLogWanted = true;
        }
        else if (word == "--help")
        {
            options.isHelpWanted = true;
        }
        else if (option == withValue.end())
        {
            throw std::invalid_argument("there is no option \"" + word + "\"");
        }
        else if (++index == count)
        {
            throw std::invalid_argument(word + " needs a value");
        }
        else
        {
            option->second(words[index]);
        }
    }
    // A picture needs a last frame; without a number, or with 0, the first frame is the last.
    if (!options.screenshot.empty() && options.frames == 0)
    {
        options.frames = 1;
    }
    return options;
}

int RunProgram(const Game& game, int argumentCount, const char* const* arguments)
{
    try
    {
        // Leaves out the first argument, the program's name.
        const ProgramOptions options = ProgramOptions::Parse(argumentCount - 1, arguments + 1);
        if (options.isHelpWanted)
        {
            std::cout << ProgramOptions::Help() << game.help;
            return 0;
        }
        // Players see what concerns them; a headless run is there to be looked into.
        SetLogOutput(options.isLogWanted || options.isHeadless ? LogOutput::Everything
                                                               : LogOutput::Problems);
        // This and the next steps come before the Run, whose constructor already loads a scene.
        Application::Current().identifier = game.identifier;
        Application::Current().isBatchMode = options.isHeadless;
        RegisterEngineTypes();
        Resources::SetFolders(ContentFolders());
        LoadLayerSettings();
        // The Run is a temporary: it is taken down at the end of this statement, or before a
        // handler below starts if something throws.
        Run(game, options).Play();
        return 0;
    }
    catch (const std::invalid_argument& error)
    {
        std::cerr << error.what() << "\nOptions:\n" << ProgramOptions::Help() << game.help;
        return 2;
    }
    catch (const std::exception& error)
    {
        LogError(error.what());
        return 1;
    }
}

} // namespace engine
