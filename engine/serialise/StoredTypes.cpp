/*
 * Translates between types and the identifiers that documents use for them. NameOf builds an
 * identifier from the inside out, and IdentifierReader takes one apart, looking up plain types in
 * the registry and containers in Containers. Containers maps each container shape to one
 * representative type, so that types which look the same in a document can be compared by address.
 * Reading an identifier only finds types and makes none, so a container has to be known through a
 * registered type or RememberStoredType beforehand.
 */
#include "engine/serialise/StoredTypes.h"

#include "engine/core/OnePerWorld.h"
#include "engine/serialise/Serialiser.h"

#include <compare>
#include <map>
#include <unordered_set>

namespace engine
{

namespace
{

constexpr std::string_view qualification =
    ", Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";
constexpr std::string_view baseModule = "Base";

/// No type that a document names has containers in containers this deep.
constexpr int maximumNesting = 16;

bool IsContainer(const Type& type)
{
    return type.kind == TypeKind::List || type.kind == TypeKind::Array ||
           type.kind == TypeKind::Dictionary || type.kind == TypeKind::Optional;
}

/// What tells one container type from another in a document.
struct Shape
{
    TypeKind kind = TypeKind::List;
    // Set for dictionaries only. Key and element are representatives, or equal shapes would differ
    // by their pointers.
    const Type* key = nullptr;
    const Type* element = nullptr;
    int rank = 1;

    auto operator<=>(const Shape&) const = default;
};

/// The container types that documents may name: those that are registered themselves, and those
/// that properties of registered classes have.
class Containers
{
public:
    static Containers& Instance()
    {
        Containers& containers = OnePerWorld([] { return new Containers; });
        // Runs at each access, so types registered since the last one are found too; when there
        // are none, it has nothing to do.
        containers.Refresh();
        return containers;
    }

    /// The one type that stands for all with the same identifier.
    const Type& Representative(const Type& placeType)
    {
        const Type& type = StoredType(placeType);
        if (!IsContainer(type))
        {
            return type;
        }
        // Key and element are replaced from the inside out. A list of shared pointers to a class
        // and a list of that class both get the shape of List with that class as element, and so
        // share one representative.
        const Shape shape{type.kind, type.key != nullptr ? &Representative(type.key()) : nullptr,
                          &Representative(type.element()), type.array ? type.array->rank : 1};
        // An existing entry stays, so the first type with a shape represents it from then on.
        return *types.emplace(shape, &type).first->second;
    }

    const Type* Find(const Shape& shape) const
    {
        const auto found = types.find(shape);
        return found == types.end() ? nullptr : found->second;
    }

private:
    void Refresh()
    {
        const std::span<const Type* const> registered = TypeRegistry::Instance().All();
        // Only the new end of the registry is looked at: with 40 types known and 45 registered,
        // the last five. This needs a registry that adds at its end and removes nothing.
        const std::span<const Type* const> added = registered.subspan(knownTypes);
        knownTypes = registered.size();
        // What is registered itself comes before what others contain.
        for (const Type* type : added)
        {
            Representative(*type);
        }
        for (const Type* type : added)
        {
            Visit(*type);
        }
    }

    void Visit(const Type& type)
    {
        // Classes may have properties that lead back to themselves; without this check the walk
        // would not end.
        if (!visited.insert(&type).second)
        {
            return;
        }
        Representative(type);
        if (type.element != nullptr)
        {
            Visit(type.element());
        }
        for (const std::unique_ptr<Member>& member : type.members)
        {
            if (member->isProperty)
            {
                Visit(member->ValueType());
            }
        }
    }

    std::map<Shape, const Type*> types;
    std::unordered_set<const Type*> visited;
    std::size_t knownTypes = 0;
};

const std::string& ModuleOf(const Type& type)
{
    // The registry must give back this very type for its name. Otherwise a document would name a
    // type that reading cannot find, so the error comes while writing.
    if (TypeRegistry::Instance().FindFullName(type.FullName()) != &type)
    {
        throw SerialiseError(type.FullName() + " is stored in a document but not registered");
    }
    return type.module;
}

/// A type's name with the module that defines it, still apart: "[]" goes between the two.
struct QualifiedName
{
    std::string name;
    std::string module;

    std::string Text() const { return name + ", " + module + std::string(qualification); }
};

QualifiedName NameOf(const Type& placeType)
{
    const Type& type = StoredType(placeType);
    // Arguments carry their full qualification in brackets of their own. A list of Foo from module
    // Game starts with "Base.List`1[[Foo, Game," and ends with the list's own module and
    // qualification.
    const auto argument = [](const Type& part) { return "[" + NameOf(part).Text() + "]"; };
    switch (type.kind)
    {
    case TypeKind::List:
        return {"Base.List`1[" + argument(type.element()) + "]", std::string(baseModule)};
    case TypeKind::Optional:
        return {"Base.Optional`1[" + argument(type.element()) + "]", std::string(baseModule)};
    case TypeKind::Dictionary:
        return {"Base.Dictionary`2[" + argument(type.key()) + "," + argument(type.element()) + "]",
                std::string(baseModule)};
    case TypeKind::Array: {
        QualifiedName name = NameOf(type.element());
        // One comma fewer than there are dimensions: rank 1 gives "[]", rank 2 gives "[,]". The
        // brackets go behind the name and before the module, which stays that of the element.
        name.name += "[" + std::string(static_cast<std::size_t>(type.array->rank) - 1, ',') + "]";
        return name;
    }
    default:
        return {type.FullName(), ModuleOf(type)};
    }
}

/// Takes an identifier apart: name, arguments in brackets, dimensions in brackets, qualification.
class IdentifierReader
{
public:
    explicit IdentifierReader(std::string_view newText) : rest(newText) {}

    /// Null when the text names no known type. Stops before a "]" that belongs to an outer type.
    const Type* Read(int nesting = 0)
    {
        // The text decides how deep this recursion goes, so it needs a bound.
        if (nesting > maximumNesting)
        {
            return nullptr;
        }
        const std::string_view name = Take(rest.find_first_of("[],"));
        // Two opening brackets start type arguments, while a single one belongs to an array.
        const Type* type = rest.starts_with("[[")
                               ? ReadGeneric(name, nesting)
                               : TypeRegistry::Instance().FindFullName(name, true);
        // Each pair of brackets wraps the type so far, from left to right, in the order in which
        // NameOf appends them.
        while (type != nullptr && rest.starts_with('['))
        {
            type = ReadArray(*type);
        }
        // Skips module and qualification without comparing them. Inside an argument this stops at
        // its closing bracket; at the outermost level there is none, and the rest of the text is
        // taken.
        Take(rest.find(']'));
        return type;
    }

private:
    const Type* ReadGeneric(std::string_view name, int nesting)
    {
        std::vector<const Type*> arguments;
        // Each turn reads one argument. For "[[A, M],[B, N]]" the first turn drops "[[", reads A
        // up to its "]" and drops that; the comma starts the second turn, and the last "]" closes
        // the list.
        do
        {
            rest.remove_prefix(1); // the bracket around all arguments, or the comma between two
            if (!rest.starts_with('['))
            {
                return nullptr;
            }
            rest.remove_prefix(1);
            const Type* argument = Read(nesting + 1);
            if (argument == nullptr || !rest.starts_with(']'))
            {
                return nullptr;
            }
            rest.remove_prefix(1);
            arguments.push_back(&Containers::Instance().Representative(*argument));
        } while (rest.starts_with(','));
        if (!rest.starts_with(']'))
        {
            return nullptr;
        }
        rest.remove_prefix(1);

        // The kind starts as List, so the last branch below only has to check the name.
        Shape shape;
        shape.element = arguments.back();
        if (name == "Base.Dictionary`2" && arguments.size() == 2)
        {
            shape.kind = TypeKind::Dictionary;
            shape.key = arguments.front();
        }
        else if (name == "Base.Optional`1" && arguments.size() == 1)
        {
            shape.kind = TypeKind::Optional;
        }
        else if (name != "Base.List`1" || arguments.size() != 1)
        {
            return nullptr;
        }
        return Containers::Instance().Find(shape);
    }

    const Type* ReadArray(const Type& element)
    {
        // The position of the closing bracket is also the rank: 1 in "[]", 2 in "[,]".
        const std::size_t end = rest.find(']');
        if (end == std::string_view::npos)
        {
            return nullptr;
        }
        const Shape shape{TypeKind::Array, nullptr, &Containers::Instance().Representative(element),
                          static_cast<int>(end)};
        Take(end + 1);
        return Containers::Instance().Find(shape);
    }

    std::string_view Take(std::size_t length)
    {
        // A length of npos takes everything left, because substr cuts it to what is there.
        const std::string_view taken = rest.substr(0, length);
        rest.remove_prefix(taken.size());
        return taken;
    }

    std::string_view rest;
};

} // namespace

bool IsSimple(const Type& type)
{
    switch (type.kind)
    {
    case TypeKind::Array:
        // Bytes in one dimension are stored as one value; other arrays have items.
        return type.array->rank == 1 && type.element().kind == TypeKind::UInt8;
    case TypeKind::Optional:
    case TypeKind::Reference:
    case TypeKind::Shared:
    case TypeKind::Boxed:
    case TypeKind::List:
    case TypeKind::Dictionary:
    case TypeKind::Object:
        return false;
    // Kinds not listed count as simple, so a new kind that has parts must be added above.
    default:
        return true;
    }
}

const Type& StoredType(const Type& placeType)
{
    if (placeType.kind == TypeKind::Shared)
    {
        return StoredType(placeType.element());
    }
    if (placeType.kind == TypeKind::Optional)
    {
        const Type& content = placeType.element();
        // An optional is dropped where a null element can stand for its empty state: an optional
        // text becomes text, but an optional int stays. The check for Array is there for byte
        // arrays, which IsSimple counts as simple.
        const bool canBeNull = !IsSimple(content) || content.kind == TypeKind::Text ||
                               content.kind == TypeKind::TypeName ||
                               content.kind == TypeKind::Array;
        return canBeNull ? StoredType(content) : placeType;
    }
    return placeType;
}

bool HaveSameIdentifier(const Type& a, const Type& b)
{
    return &a == &b ||
           &Containers::Instance().Representative(a) == &Containers::Instance().Representative(b);
}

std::string TypeIdentifier(const Type& type)
{
    return NameOf(type).Text();
}

const Type* FindStoredType(std::string_view identifier)
{
    return IdentifierReader(identifier).Read();
}

void RememberStoredType(const Type& type)
{
    // Called for its effect of entering the container and those nested in it. For a plain class it
    // enters nothing.
    Containers::Instance().Representative(type);
}

} // namespace engine
