#pragma once

namespace engine
{
class TypeRegistry;
}

/// Makes the components and stored classes of what the game does with a network known by name.
void RegisterOnlineTypes(engine::TypeRegistry& types);
