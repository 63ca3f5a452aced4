/*
 * Lets callers register the game's UI types without including their headers.
 */
#pragma once

namespace engine
{
class TypeRegistry;
}

void RegisterUiTypes(engine::TypeRegistry& types);
