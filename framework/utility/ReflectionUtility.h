#pragma once

#include "engine/core/Value.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Stavix
{

/// What else GetInheritingTypes is to find, or not.
struct InheritingTypesOptions
{
    bool includeAbstract = false;
    bool includeInterfaces = false; ///< those that are described as one; they are abstract, too
    bool includeBaseType = false;
    std::string_view module; ///< only classes that this one has registered; empty for all
    std::vector<const engine::Type*> excludingDerivingFrom;
};

/// Registered classes by name and by kind. Names are full names; the module that may follow after a
/// comma, as in "Stavix.Input.InputService, Stavix", makes no difference. Lists and the like are
/// named as in documents: see engine/serialise/StoredTypes.h.
class ReflectionUtility
{
public:
    /// Null when there is no such class.
    static const engine::Type* GetType(std::string_view name);

    /// The same, also by a name that the class had before.
    static const engine::Type* GetTypeIncludingFormerNames(std::string_view name);

    /// Lets a class also go by another name.
    static void AddFormerTypeName(const engine::Type& type, std::string previousName);

    /// The full name and the module, as stored texts and configuration keys have it.
    static std::string GetTypeName(const engine::Type& type);

    /// The classes that derive from a class or implement an interface, in the order of
    /// registration.
    static std::vector<const engine::Type*> GetInheritingTypes(
        const engine::Type& baseType, const InheritingTypesOptions& options = {});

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
