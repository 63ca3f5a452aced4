/*
 * Picks the engine's loader by the folder and ending of a path, and passes over other files in
 * silence.
 */
#include "tools/compile_content/Checker.h"

#include "engine/scene/Find.h"
#include "engine/scene/SceneReader.h"
#include "engine/scene/Templates.h"

using namespace engine;

namespace
{

constexpr std::string_view sceneFolder = "Scenes/";
constexpr std::string_view sceneSuffix = ".scene.json";
constexpr std::string_view templateSuffix = ".template.json";

} // namespace

void CheckObjects(const std::string& file)
{
    const std::string_view path = file;
    if (path.starts_with(sceneFolder) && path.ends_with(sceneSuffix))
    {
        // "Scenes/a/b.scene.json" gives "a/b", while a template keeps its folders and loses just
        // its ending. The prefix and suffix cannot overlap, so the length never goes below zero.
        const std::string_view name =
            path.substr(sceneFolder.size(), path.size() - sceneFolder.size() - sceneSuffix.size());
        for (SceneObject* const root : SceneReader::ReadScene(name))
        {
            DestroyNow(*root);
        }
    }
    else if (path.ends_with(templateSuffix))
    {
        Templates::Load(path.substr(0, path.size() - templateSuffix.size()));
    }
}
