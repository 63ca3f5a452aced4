#pragma once

namespace engine
{
class TypeRegistry;
}

/// Makes the components and stored classes of sounds known by name.
void RegisterSoundTypes(engine::TypeRegistry& types);
