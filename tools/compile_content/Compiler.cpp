#include "tools/compile_content/Compiler.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/files/Resources.h"
#include "engine/scene/ValueReader.h"

using namespace engine;

namespace
{

/// Names the resources of the last run, a line each.
constexpr const char* listFile = "/documents.txt";

/// Levels name the player's car by a path that ends like this; which one it is, the player says.
constexpr std::string_view vehicleSuffix = "/Car";

} // namespace

Compiler::Compiler(std::string newSourceFolder, std::string newBuiltFolder)
    : sourceFolder(std::move(newSourceFolder)),
      builtFolder(std::move(newBuiltFolder))
{
}

void Compiler::Compile(const std::string& file, const DocumentKind& kind)
{
    const bool isXml = kind.form == DocumentForm::Xml;
    const std::string path =
        file.substr(0, file.size() - kind.suffix.size()) + (isXml ? ".xml" : ".document");
    built.push_back(path);
    try
    {
        const JsonValue json = ReadJsonFile(sourceFolder + "/" + file);
        const Type& type = kind.type();
        const std::shared_ptr<void> root = type.Create();
        ValueReader().Read(json, type, root.get());
        CheckElements(json, kind);
        CheckSceneries(json);

        // What stays the same keeps its date.
        const Bytes document = SerialiseValue(type, root.get(), kind.form);
        const std::string target = builtFolder + "/" + path;
        if (!FileExists(target) || ReadFile(target) != document)
        {
            WriteFile(target, document);
        }
    }
    catch (const JsonError& error)
    {
        LogError(error.what());
    }
    catch (const std::exception& error)
    {
        LogError(sourceFolder + "/" + file + ":1:1: " + error.what());
    }
}

void Compiler::CheckElements(const JsonValue& json, const DocumentKind& kind)
{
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
    for (const std::string& path : Split(earlier, "\n", EmptyPieces::Drop))
    {
        if (std::find(built.begin(), built.end(), path) == built.end())
        {
            Delete(builtFolder + "/" + path);
        }
    }
    WriteFile(list, Join(built, "\n"));
}
