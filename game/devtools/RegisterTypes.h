#pragma once

namespace engine
{
class TypeRegistry;
}

/// Makes the developers' console known by name.
void RegisterDevToolTypes(engine::TypeRegistry& types);
