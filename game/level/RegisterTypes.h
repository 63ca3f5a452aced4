/*
 * Declares the call that adds the level code's types to a registry.
 */
#pragma once

namespace engine
{
class TypeRegistry;
}

void RegisterLevelTypes(engine::TypeRegistry& types);
