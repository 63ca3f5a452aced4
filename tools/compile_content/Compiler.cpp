/*
 * Takes each source through the same steps: make the typed object, check it, serialise it, and
 * hand the bytes to Write. The campaign gathers what the missions bring, and Compile and
 * CompileHints later draw on it, so missions have to come first. Write notes each path in a list
 * that Finish compares with that of the run before, so Finish has to come last. An exception ends
 * the work on one file and becomes a line in the log, and the next file can still be compiled.
 */
#include "tools/compile_content/Compiler.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/files/Resources.h"
#include "engine/scene/ValueReader.h"

using namespace engine;
using VorurazIvoz::GameConfiguration::GameConfig;
using VorurazIvoz::Levels::LevelData;

namespace
{

/// Names the resources of the last run, a line each.
constexpr const char* listFile = "/documents.txt";

/// Levels name the player's car by a path that ends like this; which one it is, the player says.
constexpr std::string_view vehicleSuffix = "/Car";

} // namespace

// The campaign copies the members, as the parameters have been moved from by then. This needs both
// folders to be declared above it in the class.
Compiler::Compiler(std::string newSourceFolder, std::string newBuiltFolder)
    : sourceFolder(std::move(newSourceFolder)),
      builtFolder(std::move(newBuiltFolder)),
      campaign(sourceFolder, builtFolder)
{
}

template <class Work>
void Compiler::Guard(const std::string& file, Work work) const
{
    try
    {
        work();
    }
    catch (const JsonError& error)
    {
        LogError(error.what());
    }
    catch (const std::exception& error)
    {
        // Other exceptions know no place, so the message points to the start of the file, as in
        // "source/a.level.json:1:1: ".
        LogError(sourceFolder + "/" + file + ":1:1: " + error.what());
    }
}

void Compiler::Write(const std::string& path, const Bytes& content)
{
    if (std::find(built.begin(), built.end(), path) != built.end())
    {
        throw std::runtime_error("another file makes \"" + path + "\" too");
    }
    // Noted before the comparison, so that an unchanged resource counts as built too and Finish
    // keeps it.
    built.push_back(path);
    const std::string target = builtFolder + "/" + path;
    if (!FileExists(target) || ReadFile(target) != content)
    {
        WriteFile(target, content);
    }
}

void Compiler::CompileMission(const std::string& file)
{
    Guard(file, [&] {
        for (const Campaign::Level& level : campaign.Add(file))
        {
            Campaign::CheckWaypoints(*level.data);
            Write(level.path + ".document",
                  SerialiseValue(TypeOf<LevelData>(), level.data.get(), DocumentForm::Binary));
        }
    });
}

void Compiler::CompileHints(const std::string& file)
{
    Guard(file, [&] {
        const std::string text = WriteJson(campaign.Hints(file), JsonLayout::Indented);
        Write(file, Bytes(text.begin(), text.end()));
    });
}

void Compiler::Compile(const std::string& file, const DocumentKind& kind)
{
    Guard(file, [&] {
        const JsonValue json = ReadJsonFile(sourceFolder + "/" + file);
        const Type& type = kind.type();
        const std::shared_ptr<void> root = type.Create();
        ValueReader().Read(json, type, root.get());
        // These two checks log what is missing and don't throw, so one run reports all of it and
        // the resource is still written.
        CheckElements(json, kind);
        CheckSceneries(json);
        if (&type == &TypeOf<GameConfig>())
        {
            campaign.AddTo(*static_cast<GameConfig*>(root.get()));
        }
        if (&type == &TypeOf<LevelData>())
        {
            Campaign::CheckWaypoints(*static_cast<LevelData*>(root.get()));
        }
        const bool isXml = kind.form == DocumentForm::Xml;
        // "a/b.level.json" becomes "a/b.document", and "c.vehicle.json" becomes "c.xml". The kind
        // has to be the one that fits the file, since its suffix is cut off by length alone.
        Write(file.substr(0, file.size() - kind.suffix.size()) + (isXml ? ".xml" : ".document"),
              SerialiseValue(type, root.get(), kind.form));
    });
}

void Compiler::CheckElements(const JsonValue& json, const DocumentKind& kind)
{
    // A kind without a template folder has no elements to look up.
    const JsonValue* elements = kind.templates.empty() ? nullptr : json.Find("Elements");
    if (elements == nullptr)
    {
        return;
    }
    for (const JsonMember& element : elements->Object())
    {
        const std::string path = std::string(kind.templates) + element.name;
        if (!element.name.ends_with(vehicleSuffix) &&
            !Resources::FindFile(path, {".template.json"}))
        {
            LogError(element.value.Error("there is no template \"" + path + "\"").what());
        }
    }
}

void Compiler::CheckSceneries(const JsonValue& json)
{
    if (!json.IsObject())
    {
        return;
    }
    // Goes down through nested objects, but not into arrays. An empty name is accepted, and "Dock"
    // needs "Scenes/game_Dock.scene.json".
    for (const JsonMember& member : json.Object())
    {
        if (member.name != "SceneryName")
        {
            CheckSceneries(member.value);
        }
        else if (!member.value.Text().empty() &&
                 !Resources::FindFile("Scenes/game_" + member.value.Text(), {".scene.json"}))
        {
            LogError(member.value.Error("there is no scene \"game_" + member.value.Text() + "\"")
                         .what());
        }
    }
}

void Compiler::Finish()
{
    const std::string list = builtFolder + listFile;
    const std::string earlier = FileExists(list) ? ReadTextFile(list) : "";
    // Deletes what the last run listed and this one did not pass to Write. Without an earlier list
    // nothing is deleted, and files that no list names are left alone.
    for (const std::string& path : Split(earlier, "\n", EmptyPieces::Drop))
    {
        if (std::find(built.begin(), built.end(), path) == built.end())
        {
            Delete(builtFolder + "/" + path);
        }
    }
    WriteFile(list, Join(built, "\n"));
}
