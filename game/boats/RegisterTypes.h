#pragma once

namespace engine
{
class TypeRegistry;
}

/// Makes boats and water known by name.
void RegisterBoatTypes(engine::TypeRegistry& types);
