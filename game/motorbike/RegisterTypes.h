/*
 * Declares the call that adds the motorbike's types to a registry.
 */
#pragma once

namespace engine
{
class TypeRegistry;
}

void RegisterMotorbikeTypes(engine::TypeRegistry& types);
