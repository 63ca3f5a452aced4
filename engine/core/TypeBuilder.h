#pragma once

#include "engine/core/Array.h"
#include "engine/core/Component.h"
#include "engine/core/Dictionary.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/core/Type.h"
#include "engine/core/Value.h"
#include "engine/files/Resources.h"

#include <bit>
#include <concepts>
#include <utility>

namespace engine
{

struct Colour;
struct DateTime;
struct Decimal;
struct Guid;
struct TimeSpan;
struct Vector2;
struct Vector3;

/// The steps of a description that are the same for every type. They are no templates, which keeps
/// the hundreds of files with a description quick to compile: whatever needs no type belongs here.
namespace describing
{

/// Gives an object as its base class or interface.
using Upcast = void* (*)(void* object);

/// A new description with its name. It lives as long as the process, like everything described.
Type* NewType(const std::type_info& identity, TypeKind kind);

/// Makes a complete description known.
void Finish(Type& type);

/// Puts the base before the interfaces, and gives the class what the base describes.
void AddBase(Type& type, TypeGetter base, Upcast upcast);
void AddInterface(Type& type, TypeGetter interface, Upcast upcast);

/// Adds a value that stands so many bytes behind the beginning of its owner.
Member& AddField(Type& type, std::string_view name, TypeGetter valueType, std::ptrdiff_t offset,
                 bool isProperty);
Member& AddMember(Type& type, std::unique_ptr<Member> member, std::string_view name,
                  TypeGetter valueType, bool isProperty);
void AddMethod(Type& type, Method method);
void AddStatic(Type& type, StaticField field);
void AddValue(Type& type, std::string_view name, std::int64_t number);

} // namespace describing

/// What a class says about itself. A class or structure has one static function
/// `static void Describe(engine::TypeBuilder<T>& type)`, written beside its other functions; an
/// enumeration has a free function of the same name, declared right below it. A class whose base is
/// described names that base first.
template <class T>
class TypeBuilder
{
public:
    explicit TypeBuilder(Type& newType) : type(newType) {}

    /// Sets the full name where it is not the C++ one: nested types take a "+" before their name.
    TypeBuilder& Name(std::string_view fullName)
    {
        type.fullName = fullName;
        return *this;
    }

    /// A full name that the type had before and that stored text may still use.
    TypeBuilder& FormerName(std::string_view fullName)
    {
        type.formerNames.emplace_back(fullName);
        return *this;
    }

    /// The base class, with all that it describes.
    template <class B>
        requires std::derived_from<T, B>
    TypeBuilder& Base()
    {
        describing::AddBase(type, &TypeOf<B>, &UpcastTo<B>);
        return *this;
    }

    /// An interface that the class implements.
    template <class I>
        requires std::derived_from<T, I>
    TypeBuilder& Implements()
    {
        describing::AddInterface(type, &TypeOf<I>, &UpcastTo<I>);
        return *this;
    }

    /// Says that the class itself is an interface.
    TypeBuilder& Interface()
    {
        type.isInterface = true;
        return *this;
    }

    /// A field that scene files set, cloning copies and the JSON serialiser writes.
    template <class Owner, class V, class... Data>
        requires std::is_move_assignable_v<V>
    TypeBuilder& Field(std::string_view name, V Owner::*field, Data... attributes)
    {
        return Attach(describing::AddField(type, name, &TypeOf<V>, OffsetOf(field), false),
                      std::move(attributes)...);
    }

    /// A public read-write property that is kept in a field of its own.
    template <class Owner, class V, class... Data>
        requires std::is_move_assignable_v<V>
    TypeBuilder& Property(std::string_view name, V Owner::*field, Data... attributes)
    {
        return Attach(describing::AddField(type, name, &TypeOf<V>, OffsetOf(field), true),
                      std::move(attributes)...);
    }

    /// A public read-write property that is reached by functions.
    template <class Getter, class Owner, class V, class... Data>
        requires std::derived_from<T, Owner>
    TypeBuilder& Property(std::string_view name, Getter getter, void (Owner::*setter)(V),
                          Data... attributes)
    {
        // A std::make_unique for each class of members would double what there is to compile.
        std::unique_ptr<Member> member(new FunctionMember<Getter, Owner, V>(getter, setter));
        return Attach(describing::AddMember(type, std::move(member), name,
                                            &TypeOf<std::remove_cvref_t<V>>, true),
                      std::move(attributes)...);
    }

    /// A method that is called by name. One that gives a Routine is started as one.
    template <class R, class Owner, class... Args>
        requires std::derived_from<T, Owner>
    TypeBuilder& Method(std::string_view name, R (Owner::*method)(Args...))
    {
        engine::Method entry{std::string(name), static_cast<int>(sizeof...(Args)), {}, {}};
        if constexpr (std::same_as<R, Routine>)
        {
            static_assert(sizeof...(Args) == 0,
                          "a routine that is started by name takes no argument");
            entry.routine = [method](void* owner) { return (static_cast<T*>(owner)->*method)(); };
        }
        else
        {
            entry.call = [method](void* owner, std::span<const engine::Value> arguments) {
                return Call(*static_cast<T*>(owner), method, arguments,
                            std::index_sequence_for<Args...>());
            };
        }
        describing::AddMethod(type, std::move(entry));
        return *this;
    }

    /// A static field, such as the slot of a service.
    template <class V>
    TypeBuilder& Static(std::string_view name, V* field)
    {
        describing::AddStatic(type, {std::string(name), &TypeOf<V>, field});
        return *this;
    }

    /// Data that readers of the description look for.
    TypeBuilder& With(std::any attribute)
    {
        type.attributes.Add(std::move(attribute));
        return *this;
    }

    /// A value of an enumeration.
    TypeBuilder& Value(std::string_view name, T value)
        requires std::is_enum_v<T>
    {
        describing::AddValue(type, name, static_cast<std::int64_t>(value));
        return *this;
    }

    /// A component that is added to the object before this one, unless it is there.
    template <class C>
    TypeBuilder& Needs()
    {
        type.component->companions.push_back(&TypeOf<C>);
        return *this;
    }

    /// Where in each step components of this class are called: lower numbers first, 0 otherwise.
    TypeBuilder& Order(int order)
    {
        type.component->order = order;
        return *this;
    }

private:
    /// Where a field stands in an object, in bytes: what a pointer to a member consists of.
    template <class Owner, class V>
    static std::ptrdiff_t OffsetOf(V Owner::*field)
    {
        V T::*const own = field; // counts from the beginning of T, not from that of its base
        return std::bit_cast<std::ptrdiff_t>(own);
    }

    template <class Getter, class Owner, class V>
    class FunctionMember final : public Member
    {
    public:
        FunctionMember(Getter newGetter, void (Owner::*newSetter)(V))
            : getter(newGetter),
              setter(newSetter)
        {
        }

        void Read(const void* owner, const std::function<void(const void*)>& reader) const override
        {
            // Getters that look things up are not const; the object itself never is.
            T& object = *const_cast<T*>(static_cast<const T*>(owner));
            const std::remove_cvref_t<V>& value = (object.*getter)();
            reader(&value);
        }
        void Write(void* owner, void* value) const override
        {
            (static_cast<T*>(owner)->*setter)(
                std::move(*static_cast<std::remove_cvref_t<V>*>(value)));
        }
        void* Address(void*) const override { return nullptr; }

    private:
        Getter getter;
        void (Owner::*setter)(V);
    };

    template <class... Data>
    TypeBuilder& Attach(Member& member, Data... attributes)
    {
        (member.attributes.Add(std::move(attributes)), ...);
        return *this;
    }

    template <class R, class Owner, class... Args, std::size_t... positions>
    static engine::Value Call(T& owner, R (Owner::*method)(Args...),
                              std::span<const engine::Value> arguments,
                              std::index_sequence<positions...>)
    {
        const auto argument = [&]<class A>(std::size_t position, std::type_identity<A>) {
            return position < arguments.size() ? arguments[position].template Or<A>(A()) : A();
        };

        if constexpr (std::is_void_v<R>)
        {
            (owner.*
             method)(argument(positions, std::type_identity<std::remove_cvref_t<Args>>())...);
            return {};
        }
        else
        {
            return (owner.*method)(
                argument(positions, std::type_identity<std::remove_cvref_t<Args>>())...);
        }
    }

    template <class B>
    static void* UpcastTo(void* object)
    {
        return static_cast<B*>(static_cast<T*>(object));
    }

    Type& type;
};

/// How descriptions of the language's own and the engine's container types are made.
namespace describing
{

std::string FullNameOf(const std::type_info& identity);

template <class T>
inline constexpr bool isVector = false;
template <class T>
inline constexpr bool isVector<std::vector<T>> = true;
template <class T>
inline constexpr bool isArray = false;
template <class T, int rank>
inline constexpr bool isArray<Array<T, rank>> = true;
template <class T>
inline constexpr bool isDictionary = false;
template <class K, class I, class H>
inline constexpr bool isDictionary<Dictionary<K, I, H>> = true;
template <class T>
inline constexpr bool isOptional = false;
template <class T>
inline constexpr bool isOptional<std::optional<T>> = true;
template <class T>
inline constexpr bool isRef = false;
template <class T>
inline constexpr bool isRef<Ref<T>> = true;

template <class T>
constexpr TypeKind KindOf()
{
    if constexpr (std::same_as<T, bool>)
        return TypeKind::Boolean;
    else if constexpr (std::same_as<T, char16_t>)
        return TypeKind::Character;
    else if constexpr (std::same_as<T, float>)
        return TypeKind::Float;
    else if constexpr (std::same_as<T, double>)
        return TypeKind::Double;
    else if constexpr (std::is_integral_v<T> && sizeof(T) == 1)
        return std::is_signed_v<T> ? TypeKind::Int8 : TypeKind::UInt8;
    else if constexpr (std::is_integral_v<T> && sizeof(T) == 2)
        return std::is_signed_v<T> ? TypeKind::Int16 : TypeKind::UInt16;
    else if constexpr (std::is_integral_v<T> && sizeof(T) == 4)
        return std::is_signed_v<T> ? TypeKind::Int32 : TypeKind::UInt32;
    else if constexpr (std::is_integral_v<T>)
        return std::is_signed_v<T> ? TypeKind::Int64 : TypeKind::UInt64;
    else if constexpr (std::is_enum_v<T>)
        return TypeKind::Enumeration;
    else if constexpr (std::same_as<T, Decimal>)
        return TypeKind::Decimal;
    else if constexpr (std::same_as<T, std::string>)
        return TypeKind::Text;
    else if constexpr (std::same_as<T, DateTime>)
        return TypeKind::DateTime;
    else if constexpr (std::same_as<T, TimeSpan>)
        return TypeKind::TimeSpan;
    else if constexpr (std::same_as<T, Guid>)
        return TypeKind::Guid;
    else if constexpr (std::same_as<T, const Type*>)
        return TypeKind::TypeName;
    else if constexpr (std::same_as<T, engine::Value>)
        return TypeKind::Boxed;
    else if constexpr (isVector<T>)
        return TypeKind::List;
    else if constexpr (isArray<T>)
        return TypeKind::Array;
    else if constexpr (isDictionary<T>)
        return TypeKind::Dictionary;
    else if constexpr (isOptional<T>)
        return TypeKind::Optional;
    else if constexpr (isShared<T>)
        return TypeKind::Shared;
    else if constexpr (isRef<T>)
        return TypeKind::Reference;
    else
        return TypeKind::Object;
}

template <class T>
ValueAccess ValueAccessOf()
{
    ValueAccess access;
    access.size = sizeof(T);
    access.alignment = alignof(T);
    if constexpr (std::is_default_constructible_v<T>)
    {
        access.construct = [](void* place) { new (place) T(); };
    }
    access.destroy = [](void* value) { static_cast<T*>(value)->~T(); };
    if constexpr (std::is_copy_constructible_v<T>)
    {
        access.copyConstruct = [](void* place, const void* from) {
            new (place) T(*static_cast<const T*>(from));
        };
    }
    if constexpr (std::is_copy_assignable_v<T>)
    {
        access.assign = [](void* value, const void* from) {
            *static_cast<T*>(value) = *static_cast<const T*>(from);
        };
    }
    if constexpr (std::is_move_assignable_v<T>)
    {
        access.moveAssign = [](void* value, void* from) {
            *static_cast<T*>(value) = std::move(*static_cast<T*>(from));
        };
    }
    // Containers compare by identity: their comparison cannot be asked for without using it.
    constexpr bool isContainer = isVector<T> || isArray<T> || isDictionary<T> || isOptional<T>;
    if constexpr (!isContainer && std::equality_comparable<T>)
    {
        access.equals = [](const void* a, const void* b) {
            return *static_cast<const T*>(a) == *static_cast<const T*>(b);
        };
    }
    if constexpr (!isContainer && requires(const T& value) { std::hash<T>()(value); })
    {
        access.hash = [](const void* value) {
            return std::hash<T>()(*static_cast<const T*>(value));
        };
    }
    return access;
}

template <class T>
void FillList(Type& type)
{
    using Item = typename T::value_type;
    static_assert(!std::same_as<Item, bool>,
                  "a list of flags has no addresses: use std::vector<char>");
    type.element = &TypeOf<Item>;
    type.list = ListAccess{
        [](const void* list) { return static_cast<const T*>(list)->size(); },
        [](void* list, std::size_t index) -> void* { return &(*static_cast<T*>(list))[index]; },
        [](void* list) -> void* { return &static_cast<T*>(list)->emplace_back(); },
        [](void* list) { static_cast<T*>(list)->clear(); }};
}

template <class Item, int rank>
void FillArray(Type& type, std::type_identity<Array<Item, rank>>)
{
    using A = Array<Item, rank>;
    type.element = &TypeOf<Item>;
    type.array = ArrayAccess{rank,
                             [](const void* array, int dimension) {
                                 return static_cast<const A*>(array)->Length(dimension);
                             },
                             [](const void* array) { return static_cast<const A*>(array)->Size(); },
                             [](void* array, std::size_t position) -> void* {
                                 return &*(static_cast<A*>(array)->begin() +
                                           static_cast<std::ptrdiff_t>(position));
                             },
                             [](void* array, std::span<const int> lengths) {
                                 typename A::Index index;
                                 std::copy_n(lengths.begin(), rank, index.begin());
                                 *static_cast<A*>(array) = A(index);
                             }};
}

template <class K, class I, class H>
void FillDictionary(Type& type, std::type_identity<Dictionary<K, I, H>>)
{
    using D = Dictionary<K, I, H>;
    type.key = &TypeOf<K>;
    type.element = &TypeOf<I>;
    type.dictionary = DictionaryAccess{
        [](const void* dictionary) { return static_cast<const D*>(dictionary)->Size(); },
        [](void* dictionary, const std::function<void(const void*, void*)>& visitor) {
            for (auto& [key, item] : *static_cast<D*>(dictionary))
            {
                visitor(&key, &item);
            }
        },
        [](void* dictionary, const void* key) -> void* {
            return &(*static_cast<D*>(dictionary))[*static_cast<const K*>(key)];
        },
        [](void* dictionary) { static_cast<D*>(dictionary)->Clear(); }};
}

template <class T>
void FillOptional(Type& type)
{
    type.element = &TypeOf<typename T::value_type>;
    type.optional = OptionalAccess{
        [](void* optional) -> void* {
            T& value = *static_cast<T*>(optional);
            return value.has_value() ? &*value : nullptr;
        },
        [](void* optional) -> void* { return &static_cast<T*>(optional)->emplace(); },
        [](void* optional) { static_cast<T*>(optional)->reset(); }};
}

/// The most derived view of an object: its own class when that is described, else the given one.
template <class T>
ObjectView ViewOf(T* object)
{
    if (object == nullptr)
    {
        return {};
    }
    if constexpr (std::is_polymorphic_v<T>)
    {
        if (const Type* type = TypeRegistry::Instance().FindIdentity(typeid(*object)))
        {
            return {dynamic_cast<void*>(object), type};
        }
    }
    return {object, &TypeOf<T>()};
}

template <class T>
void FillShared(Type& type)
{
    using Target = typename T::element_type;
    type.element = &TypeOf<Target>;
    type.shared = SharedAccess{
        [](const void* pointer) { return ViewOf(static_cast<const T*>(pointer)->get()); },
        [](const void* pointer) -> std::shared_ptr<void> {
            return *static_cast<const T*>(pointer);
        },
        [](void* pointer, const std::shared_ptr<void>& object, const Type& objectType) {
            void* part = objectType.Upcast(object.get(), TypeOf<Target>());
            if (part != nullptr)
            {
                *static_cast<T*>(pointer) = T(object, static_cast<Target*>(part));
            }
            return part != nullptr;
        },
        [](void* pointer) { static_cast<T*>(pointer)->reset(); }};
}

template <class Target>
void FillReference(Type& type, std::type_identity<Ref<Target>>)
{
    type.reference = ReferenceAccess{[](const void* reference) -> Referable* {
                                         return dynamic_cast<Referable*>(
                                             static_cast<const Ref<Target>*>(reference)->Get());
                                     },
                                     [](void* reference, Referable* target) {
                                         Target* wanted = dynamic_cast<Target*>(target);
                                         if (wanted != nullptr || target == nullptr)
                                         {
                                             *static_cast<Ref<Target>*>(reference) = wanted;
                                         }
                                         return wanted != nullptr || target == nullptr;
                                     },
                                     [] { return FullNameOf(typeid(Target)); }, nullptr, nullptr};
    if constexpr (std::derived_from<Target, Asset>)
    {
        type.reference->loadAsset = [](std::string_view path) -> Referable* {
            return Resources::Load<Target>(path).Get();
        };
        type.reference->standIn = []() -> Referable* { return Resources::StandIn<Target>().Get(); };
    }
}

/// True when the class has its own version of an engine call: then the pointer to the member
/// function has another type than the base's.
template <class T>
std::uint32_t HooksOf()
{
    const auto bit = []<class Own, class Inherited>(Hook hook, Own, Inherited) {
        return std::same_as<Own, Inherited> ? 0u : 1u << static_cast<int>(hook);
    };
    return bit(Hook::PhysicsStep, &T::OnPhysicsStep, &Component::OnPhysicsStep) |
           bit(Hook::Frame, &T::OnFrame, &Component::OnFrame) |
           bit(Hook::Animate, &T::OnAnimate, &Component::OnAnimate) |
           bit(Hook::LateFrame, &T::OnLateFrame, &Component::OnLateFrame) |
           bit(Hook::Gui, &T::OnGui, &Component::OnGui) |
           bit(Hook::Contact, &T::OnTriggerEnter, &Component::OnTriggerEnter) |
           bit(Hook::Contact, &T::OnTriggerStay, &Component::OnTriggerStay) |
           bit(Hook::Contact, &T::OnTriggerExit, &Component::OnTriggerExit) |
           bit(Hook::Contact, &T::OnCollisionEnter, &Component::OnCollisionEnter) |
           bit(Hook::Contact, &T::OnCollisionStay, &Component::OnCollisionStay) |
           bit(Hook::Contact, &T::OnCollisionExit, &Component::OnCollisionExit) |
           bit(Hook::Sight, &T::OnBecameVisible, &Component::OnBecameVisible) |
           bit(Hook::Sight, &T::OnBecameInvisible, &Component::OnBecameInvisible) |
           bit(Hook::ApplicationPause, &T::OnApplicationPause, &Component::OnApplicationPause) |
           bit(Hook::ApplicationFocus, &T::OnApplicationFocus, &Component::OnApplicationFocus) |
           bit(Hook::ApplicationQuit, &T::OnApplicationQuit, &Component::OnApplicationQuit);
}

template <class T>
void FillObject(Type& type)
{
    type.isAbstract = std::is_abstract_v<T>;
    if constexpr (std::derived_from<T, Component>)
    {
        type.component.emplace();
        type.component->hooks = HooksOf<T>();
        if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>)
        {
            type.component->create = []() -> std::unique_ptr<Component> {
                return std::unique_ptr<Component>(new T()); // quicker to compile, as above
            };
        }
    }
    else if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>)
    {
        type.create = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
    }
}

template <class T>
concept DescribesItself = requires(TypeBuilder<T>& builder) { T::Describe(builder); };
template <class T>
concept InheritsDescription = requires { &T::Describe; } && !DescribesItself<T>;
template <class T>
concept DescribedBeside = requires(TypeBuilder<T>& builder) { Describe(builder); };

template <class T>
Type* MakeType()
{
    Type* type = NewType(typeid(T), KindOf<T>());
    if constexpr (!std::derived_from<T, Component> && !std::is_abstract_v<T>)
    {
        type->value = ValueAccessOf<T>();
    }

    if constexpr (isVector<T>)
        FillList<T>(*type);
    else if constexpr (isArray<T>)
        FillArray(*type, std::type_identity<T>());
    else if constexpr (isDictionary<T>)
        FillDictionary(*type, std::type_identity<T>());
    else if constexpr (isOptional<T>)
        FillOptional<T>(*type);
    else if constexpr (isShared<T>)
        FillShared<T>(*type);
    else if constexpr (isRef<T>)
        FillReference(*type, std::type_identity<T>());
    else if constexpr (std::is_enum_v<T>)
    {
        static_assert(DescribedBeside<T>,
                      "declare Describe(TypeBuilder<E>&) below the enumeration");
        TypeBuilder<T> builder(*type);
        Describe(builder);
    }
    else if constexpr (KindOf<T>() == TypeKind::Object)
    {
        static_assert(!InheritsDescription<T>,
                      "this class needs a Describe of its own, naming its base");
        FillObject<T>(*type);
        if constexpr (DescribesItself<T>)
        {
            TypeBuilder<T> builder(*type);
            T::Describe(builder);
        }
    }
    Finish(*type);
    return type;
}

} // namespace describing

/// Kept out of line, so that registering a type is enough for other files to add it by class
/// without including this header.
template <class T>
[[gnu::noinline]] const Type& TypeOf()
{
    static const Type* type = describing::MakeType<T>();
    return *type;
}

// Nearly every class has fields of these types: BuiltInTypes.cpp describes them once for all.
extern template const Type& TypeOf<bool>();
extern template const Type& TypeOf<int>();
extern template const Type& TypeOf<float>();
extern template const Type& TypeOf<std::string>();
extern template const Type& TypeOf<std::vector<std::string>>();
extern template const Type& TypeOf<Colour>();
extern template const Type& TypeOf<Vector2>();
extern template const Type& TypeOf<Vector3>();

} // namespace engine
