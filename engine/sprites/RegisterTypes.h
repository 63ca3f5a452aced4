/*
 * Declares the one call that registers sprite types and asset readers.
 */
#pragma once

namespace engine
{

class TypeRegistry;

void RegisterSpriteTypes(TypeRegistry& types);

} // namespace engine
