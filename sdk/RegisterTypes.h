#pragma once

namespace engine
{
class TypeRegistry;
}

/// Makes the SDK's classes known by name.
void RegisterSdkTypes(engine::TypeRegistry& registry);
