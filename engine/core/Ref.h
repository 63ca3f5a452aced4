#pragma once

#include <cstdint>
#include <stdexcept>
#include <string_view>
#include <type_traits>

namespace engine
{

/// Thrown when a reference is followed whose target is absent or has been destroyed.
class MissingReference : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

/// Names one life of a referable thing; the default value names none.
struct LifeId
{
    std::uint32_t index = 0;
    std::uint32_t generation = 0;

    bool operator==(const LifeId&) const = default;
};

/// Base of everything that a Ref can hold: objects, components, assets, and plain objects that
/// handle events. Main thread only.
class Referable
{
public:
    Referable() : life(BeginLife()) {}
    Referable(const Referable&) : life(BeginLife()) {}
    Referable& operator=(const Referable&) { return *this; }
    virtual ~Referable();

    LifeId Life() const { return life; }

    /// True while the thing named by the identifier exists.
    static bool IsAlive(LifeId id) { return generations[id.index] == id.generation; }

protected:
    /// Makes every reference read as null from now on, although the memory still stands.
    void EndLife();

private:
    static LifeId BeginLife();

    /// The current generation of each slot; slot 0 is never alive.
    static std::uint32_t* generations;

    LifeId life;
};

/// @param type the target's, as its name or within the signature of a function with a parameter T
[[noreturn]] void ThrowMissingReference(std::string_view type);

/// How anything holds an object, a component or an asset that may die: the reference compares
/// equal to null from the moment its target is destroyed, and following it then throws.
/// Works with a forward-declared T; copying costs nothing.
template <class T>
class Ref
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}

    Ref(T* newTarget) : target(newTarget)
    {
        if (newTarget != nullptr)
        {
            life = LifeOf(*newTarget);
        }
    }

    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other)
        : target(other.Get()),
          life(target != nullptr ? other.Life() : LifeId())
    {
    }

    /// The target, or null once it is gone.
    T* Get() const { return Referable::IsAlive(life) ? target : nullptr; }

    T* operator->() const { return &Follow(); }
    T& operator*() const { return Follow(); }

    explicit operator bool() const { return Referable::IsAlive(life); }

    friend bool operator==(const Ref& left, const Ref& right) { return left.Get() == right.Get(); }
    friend bool operator==(const Ref& left, const T* right) { return left.Get() == right; }
    friend bool operator==(const Ref& left, std::nullptr_t) { return left.Get() == nullptr; }

    LifeId Life() const { return life; }

private:
    template <class U>
    static LifeId LifeOf(const U& thing)
    {
        if constexpr (std::is_convertible_v<const U*, const Referable*>)
        {
            return thing.Life();
        }
        else
        {
            const Referable* referable = dynamic_cast<const Referable*>(&thing);
            return referable != nullptr ? referable->Life() : LifeId();
        }
    }

    T& Follow() const
    {
        if (!Referable::IsAlive(life))
        {
            ThrowMissingReference(__PRETTY_FUNCTION__); // T may be declared only
        }
        return *target;
    }

    T* target = nullptr;
    LifeId life;
};

} // namespace engine
