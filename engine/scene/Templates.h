#pragma once

#include "engine/core/Ref.h"

#include <string_view>

namespace engine
{

class SceneObject;

/// The object templates among the resources. A template never runs and is never found by searches;
/// Instantiate makes living copies.
class Templates
{
public:
    static bool Exists(std::string_view path);

    /// Null, and a logged error when it is damaged, where there is no such template.
    static Ref<SceneObject> Load(std::string_view path);
};

} // namespace engine
