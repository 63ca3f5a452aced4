#pragma once

#include <utility>

namespace engine
{

/// Calls a function when the world ends, after all its objects have gone; the last one added first.
void AtEndOfWorld(void (*function)());

/// Calls all of them: for the world itself.
void EndWhatServedTheWorld();

/// How many worlds have ended.
int WorldsEnded();

/// The one object of a class that serves the whole game. It is made when it is first asked for, and
/// goes with the world:
///
///     GameSettings& GameSettings::Instance()
///     {
///         return engine::OnePerWorld([] { return new GameSettings; });
///     }
template <class Make>
auto& OnePerWorld(Make make)
{
    static decltype(make()) object = nullptr;
    if (object == nullptr)
    {
        object = make();
        AtEndOfWorld([] {
            delete object;
            object = nullptr;
        });
    }
    return *object;
}

/// A static value that begins anew with each world:
///
///     static inline engine::PerWorld<int> count = 0;
template <class T>
class PerWorld
{
public:
    PerWorld(T newFirst = T()) : first(std::move(newFirst)), value(first) {}

    T& operator*()
    {
        if (world != WorldsEnded())
        {
            world = WorldsEnded();
            value = first;
        }
        return value;
    }
    T* operator->() { return &**this; }
    operator T&() { return **this; }
    PerWorld& operator=(T newValue)
    {
        **this = std::move(newValue);
        return *this;
    }

private:
    T first;
    T value;
    int world = 0;
};

} // namespace engine
