#pragma once

namespace engine
{
class TypeRegistry;
}

/// Makes aeroplanes, their controls and their levels known by name.
void RegisterAircraftTypes(engine::TypeRegistry& types);
