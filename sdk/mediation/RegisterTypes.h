/*
 * Declares the function that enters the mediation types in a registry.
 */
#pragma once

namespace engine
{
class TypeRegistry;
}

void RegisterMediationTypes(engine::TypeRegistry& types);
