/*
 * Declares the call that enters the GUI's types into a registry.
 */
#pragma once

namespace engine
{

class TypeRegistry;

void RegisterGuiTypes(TypeRegistry& types);

} // namespace engine
