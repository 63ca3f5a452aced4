/*
 * Declares the call that adds the rewind types to a registry.
 */
#pragma once

namespace engine
{
class TypeRegistry;
}

void RegisterRewindTypes(engine::TypeRegistry& types);
