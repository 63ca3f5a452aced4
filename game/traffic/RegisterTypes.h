/*
 * Declares the one call that registers both traffic systems' types.
 */
#pragma once

namespace engine
{
class TypeRegistry;
}

void RegisterTrafficTypes(engine::TypeRegistry& types);
