/*
 * Gives descriptions of types their names, and registers the types of the language together with
 * the engine's basic value types. A new description is named by its kind where the kind alone says
 * enough, and by its C++ identity otherwise. Registration hands over each type with the text
 * "Base" or "Engine".
 */
#include "engine/core/Colour.h"
#include "engine/core/DateTime.h"
#include "engine/core/Decimal.h"
#include "engine/core/Geometry.h"
#include "engine/core/Guid.h"
#include "engine/core/TypeBuilder.h"

namespace engine
{

namespace
{

/// The name of a type that belongs to the language; empty for those that have one of their own.
/// These names stand in stored documents and in content files: they never change.
std::string_view BuiltInName(TypeKind kind)
{
    switch (kind)
    {
    case TypeKind::Boolean:
        return "Base.Boolean";
    case TypeKind::Int8:
        return "Base.Int8";
    case TypeKind::UInt8:
        return "Base.UInt8";
    case TypeKind::Int16:
        return "Base.Int16";
    case TypeKind::UInt16:
        return "Base.UInt16";
    case TypeKind::Int32:
        return "Base.Int32";
    case TypeKind::UInt32:
        return "Base.UInt32";
    case TypeKind::Int64:
        return "Base.Int64";
    case TypeKind::UInt64:
        return "Base.UInt64";
    case TypeKind::Character:
        return "Base.Character";
    case TypeKind::Float:
        return "Base.Float";
    case TypeKind::Double:
        return "Base.Double";
    case TypeKind::Decimal:
        return "Base.Decimal";
    case TypeKind::Text:
        return "Base.String";
    case TypeKind::DateTime:
        return "Base.DateTime";
    case TypeKind::TimeSpan:
        return "Base.TimeSpan";
    case TypeKind::Guid:
        return "Base.Guid";
    case TypeKind::TypeName:
        return "Base.Type";
    case TypeKind::Boxed:
        return "Base.Object";
    // One kind here covers many types, as a list may hold numbers or texts, so the kind can't name
    // them and the empty result sends NewType() to FullNameOf(). With no default case, a compiler
    // that warns of unhandled enumerators can point out a kind that was added later.
    case TypeKind::Enumeration:
    case TypeKind::Optional:
    case TypeKind::Reference:
    case TypeKind::Shared:
    case TypeKind::List:
    case TypeKind::Array:
    case TypeKind::Dictionary:
    case TypeKind::Object:
        break;
    }
    return {};
}

} // namespace

Type* describing::NewType(const std::type_info& identity, TypeKind kind)
{
    Type* type = new Type(identity);
    type->kind = kind;
    type->fullName = BuiltInName(kind);
    // TypeKind::Boolean has become "Base.Boolean" by now and stays so. TypeKind::Enumeration has
    // given an empty name, and takes its full name from the identity instead.
    if (type->fullName.empty())
    {
        type->fullName = FullNameOf(identity);
    }
    return type;
}

// Explicit instantiations: the code of TypeOf() for these types is generated here, whether or not
// this file calls it, and other files can link to it.
template const Type& TypeOf<bool>();
template const Type& TypeOf<int>();
template const Type& TypeOf<float>();
template const Type& TypeOf<std::string>();
template const Type& TypeOf<std::vector<std::string>>();
template const Type& TypeOf<Colour>();
template const Type& TypeOf<Vector2>();
template const Type& TypeOf<Vector3>();

void TypeRegistry::AddBuiltInTypes()
{
    constexpr std::string_view base = "Base";
    Add<bool>(base);
    Add<std::int8_t>(base);
    Add<std::uint8_t>(base);
    Add<std::int16_t>(base);
    Add<std::uint16_t>(base);
    Add<std::int32_t>(base);
    Add<std::uint32_t>(base);
    Add<std::int64_t>(base);
    Add<std::uint64_t>(base);
    Add<char16_t>(base);
    Add<float>(base);
    Add<double>(base);
    Add<Decimal>(base);
    Add<std::string>(base);
    Add<DateTime>(base);
    Add<TimeSpan>(base);
    Add<Guid>(base);
    Add<const Type*>(base);
    Add<Value>(base);

    // What mixed values hold most.
    Add<Array<int>>(base);
    Add<Array<float>>(base);
    Add<Array<std::string>>(base);
    // Not a repeat of the line before: a vector and an Array of the same items are different
    // types, of the kinds List and Array, and each needs its own entry.
    Add<std::vector<std::string>>(base);

    constexpr std::string_view engine = "Engine";
    Add<Vector2>(engine);
    Add<Vector3>(engine);
    Add<Vector4>(engine);
    Add<Quaternion>(engine);
    Add<Colour>(engine);
    Add<Bounds>(engine);
    Add<Rect>(engine);
}

} // namespace engine
