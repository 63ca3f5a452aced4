#include "engine/scene/Templates.h"

#include "engine/files/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SceneReader.h"

#include <unordered_map>

namespace engine
{

namespace
{

std::optional<std::string> FileOf(std::string_view path)
{
    return Resources::FindFile(path, {".template.json"});
}

} // namespace

bool Templates::Exists(std::string_view path)
{
    return FileOf(path).has_value();
}

Ref<SceneObject> Templates::Load(std::string_view path)
{
    // The objects belong to the world; the references read as null when it has ended.
    static std::unordered_map<std::string, Ref<SceneObject>> loaded;
    const std::string key(path);
    if (const auto found = loaded.find(key); found != loaded.end() && found->second != nullptr)
    {
        return found->second;
    }
    const std::optional<std::string> file = FileOf(path);
    return loaded[key] =
               file ? Ref<SceneObject>(SceneReader::ReadTemplate(*file)) : Ref<SceneObject>();
}

} // namespace engine
