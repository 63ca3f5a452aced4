#include "framework/utility/ReflectionUtility.h"

#include "engine/core/Text.h"

namespace Stavix
{
namespace
{

std::string WithoutModule(std::string_view name)
{
    return engine::Trim(name.substr(0, name.find(',')));
}

} // namespace

const engine::Type* ReflectionUtility::GetType(std::string_view name)
{
    return engine::TypeRegistry::Instance().FindFullName(WithoutModule(name));
}

const engine::Type* ReflectionUtility::GetTypeIncludingFormerNames(std::string_view name)
{
    return engine::TypeRegistry::Instance().FindFullName(WithoutModule(name), true);
}

std::string ReflectionUtility::GetTypeName(const engine::Type& type)
{
    return type.FullName() + ", " + type.module;
}

std::vector<const engine::Type*> ReflectionUtility::GetInheritingTypes(const engine::Type& baseType,
                                                                       bool includeAbstract)
{
    std::vector<const engine::Type*> found;
    for (const engine::Type* type : engine::TypeRegistry::Instance().All())
    {
        if (type != &baseType && type->IsA(baseType) && (includeAbstract || !type->isAbstract))
        {
            found.push_back(type);
        }
    }
    return found;
}

} // namespace Stavix
