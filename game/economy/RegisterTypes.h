/*
 * Declares the one call that registers the economy types.
 */
#pragma once

namespace engine
{
class TypeRegistry;
}

void RegisterEconomyTypes(engine::TypeRegistry& types);
