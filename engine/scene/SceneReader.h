#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine
{

class SceneObject;

/// Builds the objects of scene and template files.
class SceneReader
{
public:
    /// The root objects of a scene, still asleep. A missing or damaged scene gives a logged error
    /// and no objects.
    static std::vector<SceneObject*> ReadScene(std::string_view name);

    /// A template's root, which never awakes; null, and a logged error, when it is damaged.
    static SceneObject* ReadTemplate(const std::string& file);
};

} // namespace engine
