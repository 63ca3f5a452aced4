/*
 * Declares the function that enters the SDK's interface types in a registry.
 */
#pragma once

namespace engine
{
class TypeRegistry;
}

void RegisterSdkUiTypes(engine::TypeRegistry& types);
