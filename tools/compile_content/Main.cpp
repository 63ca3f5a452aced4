/*
 * Walks through a content folder and hands each file to the compiler or, if it is no document, to
 * a check. Missions go first, in a pass of their own; the second pass sees every file. Mistakes
 * are not returned but logged: the listener in main prints and counts them, and that count decides
 * both whether the compiler may finish and what the exit code is. The listener must therefore
 * stand before CompileAll starts.
 */
#include "engine/RegisterTypes.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/PreferenceStore.h"
#include "engine/files/Resources.h"
#include "engine/physics/LayerSettings.h"
#include "engine/scene/World.h"
#include "game/RegisterTypes.h"
#include "tools/compile_content/Checker.h"
#include "tools/compile_content/Compiler.h"

#include <iostream>

using namespace engine;

namespace
{

/// All files below a folder, by their path in it.
void ListAll(const std::string& folder, const std::string& path, std::vector<std::string>& files)
{
    // The path is empty or ends with a slash, so names can be put right behind it: "", then
    // "Levels/", then "Levels/Quarnel/".
    for (const std::string& file : ListFiles(folder + "/" + path))
    {
        files.push_back(path + file);
    }
    for (const std::string& child : ListFolders(folder + "/" + path))
    {
        ListAll(folder, path + child + "/", files);
    }
}

// The random numbers start from a fixed seed, so they are the same in every run.
Platform QuietPlatform()
{
    Platform platform;
    platform.clock = std::make_shared<ManualClock>();
    platform.random = std::make_shared<Random>(1);
    platform.preferences = std::make_shared<PreferenceStore>();
    return platform;
}

/// The mistakes found so far.
int mistakes = 0;

void CompileAll(const std::string& sourceFolder, const std::string& builtFolder)
{
    RegisterEngineTypes();
    RegisterGameTypes();
    Folders::SetCurrent(Folders::Below(builtFolder));
    Resources::SetFolders({builtFolder, sourceFolder});
    LoadLayerSettings();
    const World world(QuietPlatform());

    std::vector<std::string> files;
    ListAll(sourceFolder, "", files);
    Compiler compiler(sourceFolder, builtFolder);
    for (const std::string& file : files)
    {
        if (file.ends_with(".mission.json"))
        {
            compiler.CompileMission(file);
        }
    }
    for (const std::string& file : files)
    {
        // Asked before FindDocumentKind, so that a hints file goes to CompileHints whatever other
        // suffix it matches.
        if (file.ends_with("_Hints.asset.json"))
        {
            compiler.CompileHints(file);
        }
        else if (const DocumentKind* kind = FindDocumentKind(file))
        {
            compiler.Compile(file, *kind);
        }
        else
        {
            CheckObjects(file);
        }
    }
    // The list tells the build that all is well.
    if (mistakes == 0)
    {
        compiler.Finish();
    }
}

} // namespace

/// Compiles the documents in a content folder and checks all else that people wrote there. Each
/// mistake is a line "file:line:column: what is wrong"; with any, the exit code is 1.
int main(int argumentCount, char** arguments)
{
    // The program's own name counts as the first argument. Wrong usage gets 2, to tell it from
    // mistakes in the content.
    if (argumentCount != 3)
    {
        std::cerr << "usage: compile_content CONTENT_FOLDER BUILT_FOLDER\n";
        return 2;
    }
    SetLogOutput(LogOutput::Nothing);
    const LogSubscription log([](const LogMessage& message) {
        if (message.kind == LogKind::Error || message.kind == LogKind::Exception)
        {
            std::cerr << message.text << "\n";
            ++mistakes;
        }
    });
    try
    {
        CompileAll(arguments[1], arguments[2]);
    }
    catch (const std::exception& error)
    {
        // Goes through the listener above like any other error, so an exception is printed,
        // counted and turned into exit code 1.
        LogError(error.what());
    }
    return mistakes == 0 ? 0 : 1;
}
