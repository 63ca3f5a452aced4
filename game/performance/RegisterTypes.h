/*
 * Declares the registration entry point, which works on a type registry that the caller hands in.
 */
#pragma once

namespace engine
{
class TypeRegistry;
}

void RegisterPerformanceTypes(engine::TypeRegistry& types);
