#pragma once

namespace engine
{
class TypeRegistry;
}

/// Makes what follows, moves and watches the cameras of a level known by name.
void RegisterCameraTypes(engine::TypeRegistry& types);
