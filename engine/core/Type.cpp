/*
 * Builds the descriptions of types and answers questions from them. The functions in describing
 * fill a Type: a base's members and methods go in ahead of the type's own, wrapped so that they
 * shift the owner's address first, and Finish names containers and remembers the type by its
 * identity. Searches in a Type rely on that order. TypeRegistry finds the types that were added to
 * it by name; its name tables start afresh after a world has ended, while the map by identity
 * stays.
 */
#include "engine/core/Type.h"

#include "engine/core/Component.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/TypeBuilder.h"

#include <cxxabi.h>

#include <algorithm>
#include <cctype>
#include <cstring>
#include <map>
#include <unordered_map>

namespace engine
{

Member::~Member() = default;

std::string_view Type::Name() const
{
    // A container's name has dots inside the brackets: cutting "List<Base.Int32>" at the last one
    // would leave "Int32>".
    if (element != nullptr)
    {
        return fullName;
    }
    const std::size_t separator = fullName.find_last_of(".+");
    return separator == std::string::npos ? std::string_view(fullName)
                                          : std::string_view(fullName).substr(separator + 1);
}

bool Type::IsA(const Type& other) const
{
    return this == &other || std::any_of(bases.begin(), bases.end(),
                                         [&](const Base& base) { return base.type().IsA(other); });
}

// Climbs one base at a time, since each step may shift the address. The first base that leads to
// the target wins, so the base class is tried before the interfaces. A null object comes back as
// null without reaching an upcast function.
void* Type::Upcast(void* object, const Type& base) const
{
    if (this == &base || object == nullptr)
    {
        return object;
    }
    for (const Base& candidate : bases)
    {
        if (candidate.type().IsA(base))
        {
            return candidate.type().Upcast(candidate.upcast(object), base);
        }
    }
    return nullptr;
}

// The test runs on the first component that asks, and its result then holds for all others. The
// component must therefore be of exactly this class, not of a derived one.
bool Type::Answers(int typeIndex, const Component& component) const
{
    const std::size_t index = static_cast<std::size_t>(typeIndex);
    if (index >= answers.size())
    {
        // Type indices may turn up in any order, so the list grows to the one asked for and the
        // gaps stay Unknown.
        answers.resize(index + 1, Answer::Unknown);
    }
    if (answers[index] == Answer::Unknown)
    {
        answers[index] = TypeIndex::TestOf(typeIndex)(component) ? Answer::Yes : Answer::No;
    }
    return answers[index] == Answer::Yes;
}

const Member* Type::FindMember(std::string_view memberName) const
{
    // The class's own members hide its base's.
    const auto found = std::find_if(members.rbegin(), members.rend(),
                                    [&](const auto& member) { return member->name == memberName; });
    return found == members.rend() ? nullptr : found->get();
}

std::span<const std::unique_ptr<Member>> Type::OwnMembers() const
{
    // Inherit puts the base's members in front and counts them, so what follows that count is the
    // class's own.
    return std::span(members).subspan(inheritedMembers);
}

const Method* Type::FindMethod(std::string_view methodName) const
{
    // Searched from the end, so a class's own method hides its base's, and of several with one
    // name the last described is found.
    const auto found = std::find_if(methods.rbegin(), methods.rend(), [&](const Method& method) {
        return method.name == methodName;
    });
    return found == methods.rend() ? nullptr : &*found;
}

std::shared_ptr<void> Type::Create() const
{
    // A create function takes precedence; plain values without one are built in raw memory below.
    if (create != nullptr)
    {
        return create();
    }
    if (value.construct == nullptr)
    {
        return nullptr;
    }
    // Memory taken with an explicit alignment must be given back with the same one, so the deleter
    // keeps it.
    const std::align_val_t alignment{value.alignment};
    void* const place = ::operator new(value.size, alignment);
    value.construct(place);
    // A pointer to void knows nothing of its content, so the deleter carries the destroy function.
    // It is copied, not read from the Type later.
    return std::shared_ptr<void>(place, [destroy = value.destroy, alignment](void* content) {
        destroy(content);
        ::operator delete(content, alignment);
    });
}

std::string Type::ValueName(std::int64_t number) const
{
    for (const EnumerationValue& candidate : values)
    {
        if (candidate.number == number)
        {
            return candidate.name;
        }
    }
    return std::to_string(number);
}

std::optional<std::int64_t> Type::ValueNumber(std::string_view valueName, bool ignoreCase) const
{
    const auto isSame = [&](const EnumerationValue& candidate) {
        // Sizes are compared first, so that std::equal can't run past the end of the candidate's
        // name. The letters are taken as unsigned char because std::tolower is undefined for
        // negative values.
        return candidate.name.size() == valueName.size() &&
               std::equal(valueName.begin(), valueName.end(), candidate.name.begin(),
                          [&](unsigned char a, unsigned char b) {
                              return a == b || (ignoreCase && std::tolower(a) == std::tolower(b));
                          });
    };
    const auto found = std::find_if(values.begin(), values.end(), isSame);
    return found == values.end() ? std::nullopt : std::optional(found->number);
}

bool Type::IsDefined(std::int64_t number) const
{
    return std::any_of(values.begin(), values.end(), [&](const EnumerationValue& candidate) {
        return candidate.number == number;
    });
}

std::int64_t Type::ReadEnumeration(const void* address) const
{
    std::int64_t number = 0;
    // Only the value's own bytes are copied, at most 8. They land in the low end of the zeroed
    // number on a little-endian machine.
    std::memcpy(&number, address, value.size);
    // Widen with the sign: the values in use fit the narrower type.
    const int unused = 64 - static_cast<int>(value.size) * 8;
    // The left shift brings the value's sign bit to the top, and the right shift spreads it. A
    // one-byte -1 is read as 255; shifted by 56 bits each way it becomes -1 again.
    return static_cast<std::int64_t>(static_cast<std::uint64_t>(number) << unused) >> unused;
}

void Type::WriteEnumeration(void* address, std::int64_t number) const
{
    // Copies the low bytes, so higher bits of a number too large for the type are lost.
    std::memcpy(address, &number, value.size);
}

// Held in one structure so that a single assignment can empty them all. The pointers don't own the
// types.
struct TypeRegistry::Tables
{
    std::vector<const Type*> registered;
    std::unordered_map<std::string, const Type*> byFullName;
    std::unordered_map<std::string, const Type*> byFormerName;
    // Several namespaces may use the same simple name, hence a multimap; Find accepts a name only
    // when it has one entry.
    std::unordered_multimap<std::string, const Type*> byName;
};

namespace
{

/// Every type that was ever described, registered or not.
std::unordered_map<std::type_index, const Type*>& DescribedTypes()
{
    // Never deleted, so that it can still be used while other static objects are destroyed at
    // exit.
    static auto* types = new std::unordered_map<std::type_index, const Type*>;
    return *types;
}

} // namespace

TypeRegistry::TypeRegistry() : tables(*new Tables)
{
    AddBuiltInTypes();
}

TypeRegistry& TypeRegistry::Instance()
{
    static TypeRegistry* registry = new TypeRegistry;
    // Set to the current count on the first call, so the tables that the constructor has just
    // filled aren't built twice.
    static int world = WorldsEnded();
    if (world != WorldsEnded()) // each world registers what it knows
    {
        world = WorldsEnded();
        // The member is a reference, so this replaces the contents in place. Types added earlier
        // must be added again to be found by name.
        registry->tables = Tables();
        registry->AddBuiltInTypes();
    }
    return *registry;
}

void TypeRegistry::Remember(const Type& type)
{
    // The first description of an identity stays; a later one is ignored.
    DescribedTypes().emplace(type.identity, &type);
}

void TypeRegistry::Add(Type& type, std::string_view moduleName)
{
    // The full name decides whether a type is already there. A repeated call leaves before the
    // module is touched, so the first module stays.
    if (!tables.byFullName.emplace(type.FullName(), &type).second)
    {
        return;
    }
    type.module = moduleName;
    tables.registered.push_back(&type);
    tables.byName.emplace(type.Name(), &type);
    for (const std::string& formerName : type.formerNames)
    {
        // Stored documents must lead to one type by an old name, so a second claim throws. By then
        // the type already stands in the other tables.
        if (!tables.byFormerName.emplace(formerName, &type).second)
        {
            throw std::logic_error("two types claim the former name " + formerName);
        }
    }
}

const Type* TypeRegistry::FindFullName(std::string_view fullName, bool formerNames) const
{
    const std::string key(fullName);
    // A current name wins over the same text as another type's former name.
    if (const auto found = tables.byFullName.find(key); found != tables.byFullName.end())
    {
        return found->second;
    }
    const auto former = tables.byFormerName.find(key);
    return formerNames && former != tables.byFormerName.end() ? former->second : nullptr;
}

const Type* TypeRegistry::Find(std::string_view name) const
{
    if (const Type* found = FindFullName(name, true))
    {
        return found;
    }
    const auto [first, last] = tables.byName.equal_range(std::string(name));
    // With "A.Level" and "B.Level" both registered, "Level" has two entries and gives null rather
    // than an arbitrary one.
    return first != last && std::next(first) == last ? first->second : nullptr;
}

const Type* TypeRegistry::FindIdentity(std::type_index identity) const
{
    const auto found = DescribedTypes().find(identity);
    return found == DescribedTypes().end() ? nullptr : found->second;
}

std::span<const Type* const> TypeRegistry::All() const
{
    return tables.registered;
}

bool Value::operator==(const Value& other) const
{
    // Different types are never equal, and the same content is equal without a comparison, which
    // also covers two values with neither type nor content. Past this point the types match and
    // the contents are separate objects.
    if (type != other.type || content == other.content)
    {
        return type == other.type;
    }
    // A type that can't compare makes separate contents unequal.
    return type->value.equals != nullptr && type->value.equals(content.get(), other.content.get());
}

std::size_t Value::Hash() const
{
    if (type == nullptr)
    {
        return 0;
    }
    const std::size_t own = type->value.hash != nullptr ? type->value.hash(content.get())
                                                        : std::hash<const void*>()(content.get());
    // Equality asks for the same type, so the type is mixed in: an Int32 and an Int64 with the
    // same number tend to get different hashes.
    return own ^ std::hash<const void*>()(type);
}

namespace describing
{

std::string FullNameOf(const std::type_info& identity)
{
    int status = 0;
    // The demangled text is allocated with malloc, so it is released with std::free. When
    // demangling fails, the raw name is used instead.
    const std::unique_ptr<char, void (*)(void*)> readable(
        abi::__cxa_demangle(identity.name(), nullptr, nullptr, &status), std::free);
    std::string name = status == 0 ? readable.get() : identity.name();
    for (std::size_t colons = name.find("::"); colons != std::string::npos;
         colons = name.find("::"))
    {
        // Two characters become one dot and the search starts again, so "engine::Routine" turns
        // into "engine.Routine".
        name.replace(colons, 2, ".");
    }
    return name;
}

/// "List<VorurazIvoz.Levels.LevelData>", for all types with an element.
static std::string ContainerName(const Type& type)
{
    // Asking for the element makes its description when there is none yet, so its full name is
    // ready to be built in here.
    const std::string& element = type.element().FullName();
    switch (type.kind)
    {
    case TypeKind::List:
        return "List<" + element + ">";
    case TypeKind::Dictionary:
        return "Dictionary<" + type.key().FullName() + ", " + element + ">";
    case TypeKind::Array:
        // One comma fewer than the rank: "[]" for one dimension, "[,]" for two.
        return element + "[" + std::string(static_cast<std::size_t>(type.array->rank) - 1, ',') +
               "]";
    case TypeKind::Optional:
        return element + "?";
    default:
        return element; // a shared pointer is as good as what it points to
    }
}

// Must run once kind and element are set, along with the key of a dictionary or the rank of an
// array, and before the type is registered, since the registry files it under its full name.
void Finish(Type& type)
{
    if (type.element != nullptr)
    {
        type.fullName = ContainerName(type);
    }
    TypeRegistry::Remember(type);
}

Member& AddMember(Type& type, std::unique_ptr<Member> member, std::string_view name,
                  TypeGetter valueType, bool isProperty)
{
    member->name = name;
    member->valueType = valueType;
    member->isProperty = isProperty;
    // The vector holds pointers, so the returned reference stays good when more members are added.
    return *type.members.emplace_back(std::move(member));
}

namespace
{

// Reaches a value by its distance in bytes from the start of the owner. The owner must be the
// address of the very class that described the field; InheritedMember shifts it for derived ones.
class FieldMember final : public Member
{
public:
    explicit FieldMember(std::ptrdiff_t newOffset) : offset(newOffset) {}

    void Read(const void* owner, const std::function<void(const void*)>& reader) const override
    {
        reader(static_cast<const std::byte*>(owner) + offset);
    }
    void Write(void* owner, void* value) const override
    {
        ValueType().value.moveAssign(Address(owner), value);
    }
    void* Address(void* owner) const override { return static_cast<std::byte*>(owner) + offset; }

private:
    std::ptrdiff_t offset;
};

/// A member that a class has from its base.
class InheritedMember final : public Member
{
public:
    InheritedMember(const Member& newMember, Upcast newUpcast)
        : member(newMember),
          upcast(newUpcast)
    {
        name = member.name;
        valueType = member.valueType;
        isProperty = member.isProperty;
        // A copy, so attributes that the base's member gets later don't show here.
        attributes = member.attributes;
    }

    void Read(const void* owner, const std::function<void(const void*)>& reader) const override
    {
        // The upcast takes a mutable pointer, but it only shifts the address, and the reader still
        // gets a const one.
        member.Read(upcast(const_cast<void*>(owner)), reader);
    }
    void Write(void* owner, void* value) const override { member.Write(upcast(owner), value); }
    void* Address(void* owner) const override { return member.Address(upcast(owner)); }

private:
    const Member& member;
    Upcast upcast;
};

} // namespace

Member& AddField(Type& type, std::string_view name, TypeGetter valueType, std::ptrdiff_t offset,
                 bool isProperty)
{
    return AddMember(type, std::make_unique<FieldMember>(offset), name, valueType, isProperty);
}

void AddMethod(Type& type, Method method)
{
    type.methods.push_back(std::move(method));
}

void AddStatic(Type& type, StaticField field)
{
    type.staticFields.push_back(std::move(field));
}

void AddValue(Type& type, std::string_view name, std::int64_t number)
{
    type.values.push_back({std::string(name), number});
}

static void Inherit(Type& type, const Type& base, Upcast upcast)
{
    // Builds a new list with the base's members first, so it doesn't matter whether the class
    // described its own before or after naming its base.
    std::vector<std::unique_ptr<Member>> members;
    for (const std::unique_ptr<Member>& member : base.members)
    {
        members.push_back(std::make_unique<InheritedMember>(*member, upcast));
    }
    type.inheritedMembers = members.size();
    std::move(type.members.begin(), type.members.end(), std::back_inserter(members));
    type.members = std::move(members);

    std::vector<Method> methods;
    for (const Method& method : base.methods)
    {
        Method inherited{method.name, method.argumentCount, {}, {}};
        if (method.call)
        {
            // The reference points into the base's list of methods, which must not grow
            // afterwards: its items would move and leave this call dangling. The routine below
            // depends on the same.
            inherited.call = [&method, upcast](void* owner, std::span<const Value> arguments) {
                return method.call(upcast(owner), arguments);
            };
        }
        // An empty function stays empty in the copy, because callers tell routines from ordinary
        // methods by it.
        if (method.routine)
        {
            inherited.routine = [&method, upcast](void* owner) {
                return method.routine(upcast(owner));
            };
        }
        methods.push_back(std::move(inherited));
    }
    std::move(type.methods.begin(), type.methods.end(), std::back_inserter(methods));
    type.methods = std::move(methods);

    // Companions of the base come before the class's own. The order is overwritten, so a class
    // that wants another must set it after AddBase; the hooks are left alone.
    if (type.component && base.component)
    {
        const std::vector<TypeGetter>& companions = base.component->companions;
        type.component->companions.insert(type.component->companions.begin(), companions.begin(),
                                          companions.end());
        type.component->order = base.component->order;
    }
}

void AddBase(Type& type, TypeGetter base, Upcast upcast)
{
    // Goes to the front even when interfaces were added earlier, as bases promises the base class
    // first.
    type.bases.insert(type.bases.begin(), {base, upcast, false});
    // The base is described right here, in full, because its members and methods are copied.
    Inherit(type, base(), upcast);
}

void AddInterface(Type& type, TypeGetter interface, Upcast upcast)
{
    // Serves IsA and Upcast only: nothing is inherited, and the interface's description isn't
    // asked for yet.
    type.bases.push_back({interface, upcast, true});
}

} // namespace describing

} // namespace engine
