#pragma once

namespace engine
{
class TypeRegistry;
}

/// Makes the application's own components and stored classes known by name.
void RegisterAppTypes(engine::TypeRegistry& types);
