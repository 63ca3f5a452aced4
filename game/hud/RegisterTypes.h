#pragma once

namespace engine
{
class TypeRegistry;
}

/// Makes what the screen shows while one drives known by name.
void RegisterHudTypes(engine::TypeRegistry& types);
