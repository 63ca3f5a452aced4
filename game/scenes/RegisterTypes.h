#pragma once

namespace engine
{
class TypeRegistry;
}

/// Makes the components and stored classes of whatever stands in scenes known by name.
void RegisterSceneObjectTypes(engine::TypeRegistry& types);
