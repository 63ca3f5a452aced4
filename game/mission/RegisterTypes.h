/*
 * Declares the one function that adds the mission types to a registry.
 */
#pragma once

namespace engine
{
class TypeRegistry;
}

void RegisterMissionTypes(engine::TypeRegistry& types);
