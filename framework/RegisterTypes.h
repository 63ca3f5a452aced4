#pragma once

namespace engine
{
class TypeRegistry;
}

/// Makes the framework's classes known by name. Services start in this order where their
/// dependencies leave a choice.
void RegisterFrameworkTypes(engine::TypeRegistry& registry);
