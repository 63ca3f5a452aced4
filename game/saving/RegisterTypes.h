#pragma once

namespace engine
{
class TypeRegistry;
}

/// Makes the components and stored classes of documents and preferences known by name.
void RegisterSavingTypes(engine::TypeRegistry& types);
