/*
 * Finds registered classes by name or by base class. Names are cut down to the full name before a
 * lookup in the engine's registry, and a table of added names, filled by AddFormerTypeName, is
 * asked before the registry when former names count. The table keeps pointers to the types, so
 * these must outlive it.
 */
#include "framework/utility/ReflectionUtility.h"

#include "engine/core/Text.h"
#include "engine/serialise/StoredTypes.h"

#include <algorithm>
#include <map>

namespace Stavix
{
namespace
{

std::string WithoutModule(std::string_view name)
{
    // Without a comma, find gives npos and substr keeps the whole name.
    return engine::Trim(name.substr(0, name.find(',')));
}

std::map<std::string, const engine::Type*, std::less<>>& AddedNames()
{
    // Allocated once and never freed, so the table can still be used while other static objects
    // are destroyed.
    static auto& names = *new std::map<std::string, const engine::Type*, std::less<>>;
    return names;
}

bool IsWanted(const engine::Type& type, const engine::Type& baseType,
              const InheritingTypesOptions& options)
{
    const auto& excluded = options.excludingDerivingFrom;
    // IsA is also true for the base type itself, which therefore needs the comparison by address.
    // An interface that is marked abstract too passes only with both options set.
    return type.IsA(baseType) && (options.includeAbstract || !type.isAbstract) &&
           (options.includeInterfaces || !type.isInterface) &&
           (options.includeBaseType || &type != &baseType) &&
           (options.module.empty() || options.module == type.module) &&
           std::none_of(excluded.begin(), excluded.end(),
                        [&](const engine::Type* other) { return type.IsA(*other); });
}

} // namespace

const engine::Type* ReflectionUtility::GetType(std::string_view name)
{
    return engine::TypeRegistry::Instance().FindFullName(WithoutModule(name));
}

const engine::Type* ReflectionUtility::GetTypeIncludingFormerNames(std::string_view name)
{
    // Must come before the cut at the comma, which could fall inside the brackets. Such names go
    // on whole.
    if (name.find('[') != name.npos)
    {
        return engine::FindStoredType(name);
    }
    const std::string fullName = WithoutModule(name);
    const auto added = AddedNames().find(fullName);
    return added != AddedNames().end()
               ? added->second
               : engine::TypeRegistry::Instance().FindFullName(fullName, true);
}

void ReflectionUtility::AddFormerTypeName(const engine::Type& type, std::string previousName)
{
    // emplace keeps an existing entry: if two classes claim the same name, the first one stays.
    AddedNames().emplace(std::move(previousName), &type);
}

std::string ReflectionUtility::GetTypeName(const engine::Type& type)
{
    // GetType can read this form back, as it drops what follows the comma.
    return type.FullName() + ", " + type.module;
}

std::vector<const engine::Type*> ReflectionUtility::GetInheritingTypes(
    const engine::Type& baseType, const InheritingTypesOptions& options)
{
    std::vector<const engine::Type*> found;
    for (const engine::Type* type : engine::TypeRegistry::Instance().All())
    {
        if (IsWanted(*type, baseType, options))
        {
            found.push_back(type);
        }
    }
    return found;
}

} // namespace Stavix
