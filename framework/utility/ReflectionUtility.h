#pragma once

#include "engine/core/Value.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Stavix
{

/// Registered classes by name and by kind. Names are full names; the module that may follow after a
/// comma, as in "Stavix.Input.InputService, Stavix", makes no difference.
class ReflectionUtility
{
public:
    /// Null when there is no such class.
    static const engine::Type* GetType(std::string_view name);

    /// The same, also by a name that the class had before.
    static const engine::Type* GetTypeIncludingFormerNames(std::string_view name);

    /// The full name and the module, as stored texts and configuration keys have it.
    static std::string GetTypeName(const engine::Type& type);

    /// The classes that derive from a class or implement an interface, in the order of
    /// registration.
    static std::vector<const engine::Type*> GetInheritingTypes(const engine::Type& baseType,
                                                               bool includeAbstract = false);

    /// A new object; null, and nothing made, when the class is null, abstract or no T.
    template <class T>
    static std::shared_ptr<T> CreateInstance(const engine::Type* type)
    {
        const bool isPossible =
            type != nullptr && !type->isAbstract && type->IsA(engine::TypeOf<T>());
        return isPossible ? engine::Value(type->Create(), *type).Object<T>() : nullptr;
    }
};

} // namespace Stavix
