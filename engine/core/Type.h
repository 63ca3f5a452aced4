#pragma once

#include <any>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <vector>

/// The one description of each type, made by its Describe function (see TypeBuilder.h) and read by
/// scene files and templates, cloning, the serialisers, level parameters, calls by name, service
/// discovery and log lines.
namespace engine
{

class Component;
class Referable;
class Routine;
class Type;
class Value;

/// The description of T, made on first use.
template <class T>
const Type& TypeOf();

/// Descriptions are asked for late, since types may contain each other.
using TypeGetter = const Type& (*)();

enum class TypeKind : std::uint8_t
{
    Boolean,
    Int8,
    UInt8,
    Int16,
    UInt16,
    Int32,
    UInt32,
    Int64,
    UInt64,
    Character, ///< char16_t
    Float,
    Double,
    Decimal,
    Text,
    DateTime,
    TimeSpan,
    Guid,
    TypeName, ///< const Type*
    Enumeration,
    Optional,   ///< std::optional: a value that may be null
    Reference,  ///< Ref: an object, component or asset that may die
    Shared,     ///< std::shared_ptr: an object that several may hold; null or of a derived type
    Boxed,      ///< Value: anything, with its exact type
    List,       ///< std::vector
    Array,      ///< Array, in one or more dimensions
    Dictionary, ///< Dictionary: keeps its order
    Object      ///< a class or structure
};

/// Data that a description attaches to a type or a member, found again by its own type.
class Attributes
{
public:
    /// The first attribute of type A, or null.
    template <class A>
    const A* Find() const
    {
        for (const std::any& attribute : attributes)
        {
            if (const A* found = std::any_cast<A>(&attribute))
            {
                return found;
            }
        }
        return nullptr;
    }

    template <class A>
    bool Has() const
    {
        return Find<A>() != nullptr;
    }

    void Add(std::any attribute) { attributes.push_back(std::move(attribute)); }

private:
    std::vector<std::any> attributes;
};

/// Marks a field that belongs to the running state: scene files, cloning and level data pass it by.
struct NotStored
{
};

/// Marks a class that people may write as the value of one of its members alone.
struct MainMember
{
    std::string_view name;
};

/// One field or read-write property of a class.
class Member
{
public:
    virtual ~Member();

    /// Hands over the current value; the pointer lives as long as the call.
    virtual void Read(const void* owner, const std::function<void(const void*)>& reader) const = 0;

    /// Sets the value, moving it out of its place.
    virtual void Write(void* owner, void* value) const = 0;

    /// Where the value stands, or null when it is reached by functions only.
    virtual void* Address(void* owner) const = 0;

    const Type& ValueType() const { return valueType(); }

    std::string name;
    TypeGetter valueType = nullptr;
    bool isProperty = false; ///< public and read-write: what stored documents hold
    Attributes attributes;
};

/// A method that is called by name: by delayed calls, messages and animation clips.
struct Method
{
    std::string name;
    int argumentCount = 0;

    /// Calls it; null for a method that is a routine.
    std::function<Value(void* owner, std::span<const Value> arguments)> call;

    /// Makes the routine; null for an ordinary method.
    std::function<Routine(void* owner)> routine;
};

/// A static field of a class, such as the slot of a service.
struct StaticField
{
    std::string name;
    TypeGetter valueType = nullptr;
    void* address = nullptr;
};

struct EnumerationValue
{
    std::string name;
    std::int64_t number = 0;
};

/// What can be done with any value of a type, through its address.
struct ValueAccess
{
    std::size_t size = 0;
    std::size_t alignment = 0;
    void (*construct)(void* place) = nullptr; ///< null when there is no default
    void (*copyConstruct)(void* place, const void* from) = nullptr;
    void (*destroy)(void* value) = nullptr;
    void (*assign)(void* value, const void* from) = nullptr;
    void (*moveAssign)(void* value, void* from) = nullptr;
    bool (*equals)(const void* a, const void* b) = nullptr;
    std::size_t (*hash)(const void* value) = nullptr;
};

struct ListAccess
{
    std::size_t (*size)(const void* list) = nullptr;
    void* (*at)(void* list, std::size_t index) = nullptr;
    void* (*append)(void* list) = nullptr; ///< a new default item at the end
    void (*clear)(void* list) = nullptr;
};

struct ArrayAccess
{
    int rank = 1;
    int (*length)(const void* array, int dimension) = nullptr;
    std::size_t (*size)(const void* array) = nullptr;         ///< the number of all items
    void* (*at)(void* array, std::size_t position) = nullptr; ///< row after row
    void (*create)(void* array, std::span<const int> lengths) = nullptr;
};

struct DictionaryAccess
{
    std::size_t (*size)(const void* dictionary) = nullptr;
    void (*forEach)(void* dictionary,
                    const std::function<void(const void* key, void* item)>& visitor) = nullptr;

    /// The item of a key, added with its default when absent.
    void* (*item)(void* dictionary, const void* key) = nullptr;
    void (*clear)(void* dictionary) = nullptr;
};

struct OptionalAccess
{
    void* (*get)(void* optional) = nullptr; ///< null when empty
    void* (*emplace)(void* optional) = nullptr;
    void (*reset)(void* optional) = nullptr;
};

/// An object in full: its most derived address and type.
struct ObjectView
{
    void* address = nullptr;
    const Type* type = nullptr;
};

struct SharedAccess
{
    ObjectView (*get)(const void* pointer) = nullptr;
    std::shared_ptr<void> (*owner)(const void* pointer) = nullptr;

    /// False, and no change, when the object is of another kind.
    bool (*set)(void* pointer, const std::shared_ptr<void>& object, const Type& type) = nullptr;
    void (*reset)(void* pointer) = nullptr;
};

struct ReferenceAccess
{
    Referable* (*get)(const void* reference) = nullptr;

    /// False, and no change, when the target is of another kind.
    bool (*set)(void* reference, Referable* target) = nullptr;
    std::string (*targetName)() = nullptr;

    /// For references to assets: loads the resource of a path, null when there is none.
    Referable* (*loadAsset)(std::string_view path) = nullptr;

    /// What stands in for an asset that could not be loaded; null when nothing does.
    Referable* (*standIn)() = nullptr;
};

/// Which engine calls a component class really has.
enum class Hook : std::uint8_t
{
    PhysicsStep,
    Frame,
    Animate,
    LateFrame,
    Gui,
    Contact, ///< any of the trigger and collision calls
    Sight,   ///< became visible or invisible
    ApplicationPause,
    ApplicationFocus,
    ApplicationQuit,
    Count
};

struct ComponentAccess
{
    std::unique_ptr<Component> (*create)() = nullptr; ///< null for an abstract class
    std::uint32_t hooks = 0;                          ///< a bit for each Hook
    int order = 0;                      ///< classes with lower numbers are called first
    std::vector<TypeGetter> companions; ///< added to the object before this component

    bool Has(Hook hook) const { return (hooks >> static_cast<int>(hook) & 1u) != 0; }
};

class Type
{
public:
    explicit Type(std::type_index newIdentity) : identity(newIdentity) {}
    Type(const Type&) = delete;
    Type& operator=(const Type&) = delete;

    /// The namespace and name, with dots: "VorurazIvoz.Levels.LevelData"; "+" before a nested name;
    /// "List<Base.Int32>" and the like for containers.
    const std::string& FullName() const { return fullName; }

    /// The name alone.
    std::string_view Name() const;

    /// The part of the system that registered the type.
    const std::string& Module() const { return module; }

    bool IsNumber() const { return kind >= TypeKind::Int8 && kind <= TypeKind::Double; }

    /// True for this type, its bases and its interfaces.
    bool IsA(const Type& other) const;

    /// The address of the part of an object that is the given base or interface; null when there is
    /// none.
    void* Upcast(void* object, const Type& base) const;

    /// For the class of a component: whether it is of the class or interface that the index stands
    /// for. The answer is found out once, on the given component, and kept.
    bool Answers(int typeIndex, const Component& component) const;

    /// A member of this class or its bases, or null.
    const Member* FindMember(std::string_view memberName) const;

    /// The members that the class itself describes, without its base's.
    std::span<const std::unique_ptr<Member>> OwnMembers() const;

    const Method* FindMethod(std::string_view methodName) const;

    /// A new default value or object in memory of its own; null for an abstract class.
    std::shared_ptr<void> Create() const;

    /// The name of an enumeration's value; its number when it has none.
    std::string ValueName(std::int64_t number) const;
    std::optional<std::int64_t> ValueNumber(std::string_view valueName,
                                            bool ignoreCase = false) const;
    bool IsDefined(std::int64_t number) const;

    /// An enumeration's value, read and written through its address.
    std::int64_t ReadEnumeration(const void* value) const;
    void WriteEnumeration(void* value, std::int64_t number) const;

    struct Base
    {
        TypeGetter type = nullptr;
        void* (*upcast)(void* object) = nullptr;
        bool isInterface = false;
    };

    std::type_index identity;
    std::string fullName;
    std::string module;
    TypeKind kind = TypeKind::Object;
    bool isAbstract = false;
    bool isInterface = false;
    std::vector<std::string> formerNames;
    std::vector<Base> bases; ///< the base class first, when there is one, then the interfaces
    std::vector<std::unique_ptr<Member>> members; ///< the base's first, then its own, as described
    std::size_t inheritedMembers = 0;
    std::vector<Method> methods; ///< the base's first, as above
    std::vector<StaticField> staticFields;
    std::vector<EnumerationValue> values; ///< of an enumeration, in the order described
    Attributes attributes;

    TypeGetter element = nullptr; ///< of lists, arrays, dictionaries, optionals and shared pointers
    TypeGetter key = nullptr;     ///< of dictionaries

    ValueAccess value;
    std::optional<ListAccess> list;
    std::optional<ArrayAccess> array;
    std::optional<DictionaryAccess> dictionary;
    std::optional<OptionalAccess> optional;
    std::optional<SharedAccess> shared;
    std::optional<ReferenceAccess> reference;
    std::optional<ComponentAccess> component;
    std::shared_ptr<void> (*create)() = nullptr; ///< null for an abstract class

private:
    enum class Answer : std::uint8_t
    {
        Unknown,
        No,
        Yes
    };
    mutable std::vector<Answer> answers; ///< by type index
};

/// The name of an enumeration's value, as it stands in paths, keys and texts.
template <class E>
    requires std::is_enum_v<E>
std::string NameOf(E value)
{
    return TypeOf<E>().ValueName(static_cast<std::int64_t>(value));
}

/// The types that text from outside may name: scene files, stored documents, configuration.
/// Numbers, text and the like are there from the start (see BuiltInTypes.cpp); each folder's
/// RegisterTypes.cpp lists its own, in a fixed order.
class TypeRegistry
{
public:
    static TypeRegistry& Instance();

    /// Registers T as a part of the given module; a second time does nothing.
    template <class T>
    void Add(std::string_view moduleName)
    {
        Add(const_cast<Type&>(TypeOf<T>()), moduleName);
    }

    /// By full name, former full name, or simple name when only one type has it; null otherwise.
    const Type* Find(std::string_view name) const;

    /// By full name only; former names as well when asked for.
    const Type* FindFullName(std::string_view fullName, bool formerNames = false) const;

    /// The description of an object's own class, registered or not, as long as it was ever asked
    /// for.
    const Type* FindIdentity(std::type_index identity) const;

    /// In the order of registration.
    std::span<const Type* const> All() const;

    /// Called by each description as it is made.
    static void Remember(const Type& type);

    ~TypeRegistry() = delete; ///< it lives as long as the process

private:
    TypeRegistry();

    void AddBuiltInTypes();

    void Add(Type& type, std::string_view moduleName);

    struct Tables;
    Tables& tables;
};

} // namespace engine
