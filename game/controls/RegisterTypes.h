/*
 * Declares the call that adds the control types to a registry.
 */
#pragma once

namespace engine
{
class TypeRegistry;
}

void RegisterControlTypes(engine::TypeRegistry& types);
