#pragma once

namespace engine
{
class TypeRegistry;
}

/// Makes the components and stored classes of the start of the game known by name.
void RegisterStartUpTypes(engine::TypeRegistry& types);
