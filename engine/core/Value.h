#pragma once

#include "engine/core/Type.h"

#include <concepts>
#include <memory>
#include <type_traits>

namespace engine
{

namespace describing
{

template <class T>
inline constexpr bool isShared = false;
template <class T>
inline constexpr bool isShared<std::shared_ptr<T>> = true;

} // namespace describing

/// Anything, with its exact type: an argument of a call by name, a parameter of a level element, a
/// key or item of a mixed dictionary. Copies share the content, which does not change.
class Value
{
public:
    /// Null.
    Value() = default;
    Value(std::nullptr_t) {}

    template <class T>
        requires(!std::same_as<std::remove_cvref_t<T>, Value> &&
                 !describing::isShared<std::remove_cvref_t<T>>)
    Value(T&& content)
        : type(&TypeOf<Stored<T>>()),
          content(std::make_shared<Stored<T>>(std::forward<T>(content)))
    {
    }

    /// An object that several may hold; null for a null pointer.
    template <class T>
    Value(const std::shared_ptr<T>& object)
    {
        const SharedAccess& access = *TypeOf<std::shared_ptr<T>>().shared;
        const ObjectView view = access.get(&object);
        type = view.type;
        content = std::shared_ptr<void>(object, view.address);
    }

    /// The same, for an object whose class is only known from its description.
    Value(std::shared_ptr<void> object, const Type& objectType)
        : type(object != nullptr ? &objectType : nullptr),
          content(std::move(object))
    {
    }

    bool IsNull() const { return type == nullptr; }

    /// Null for null.
    const Type* ContentType() const { return type; }

    /// The content, or null when it is of another type.
    template <class T>
    const T* As() const
    {
        return type == &TypeOf<T>() ? static_cast<const T*>(content.get()) : nullptr;
    }

    /// The content, or the given default when it is of another type.
    template <class T>
    T Or(T fallback) const
    {
        const T* found = As<T>();
        return found != nullptr ? *found : fallback;
    }

    /// The content as an object of class T or one derived from it; null otherwise.
    template <class T>
    std::shared_ptr<T> Object() const
    {
        void* part = type != nullptr ? type->Upcast(content.get(), TypeOf<T>()) : nullptr;
        return part != nullptr ? std::shared_ptr<T>(content, static_cast<T*>(part)) : nullptr;
    }

    const void* Address() const { return content.get(); }
    const std::shared_ptr<void>& Content() const { return content; }

    /// Equal type and equal content; objects without a comparison are equal only to themselves.
    bool operator==(const Value& other) const;

    std::size_t Hash() const;

private:
    /// Text literals are stored as text.
    template <class T>
    using Stored = std::conditional_t<std::is_convertible_v<T, std::string_view>, std::string,
                                      std::remove_cvref_t<T>>;

    const Type* type = nullptr;
    std::shared_ptr<void> content;
};

} // namespace engine

template <>
struct std::hash<engine::Value>
{
    std::size_t operator()(const engine::Value& value) const { return value.Hash(); }
};
