/*
 * Declares the single call that registers front-end types with a given registry.
 */
#pragma once

namespace engine
{
class TypeRegistry;
}

void RegisterFrontEndTypes(engine::TypeRegistry& types);
