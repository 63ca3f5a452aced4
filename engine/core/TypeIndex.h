#pragma once

namespace engine
{

class Component;

/// Says whether a component is of a class or interface.
using ComponentTest = bool (*)(const Component& component);

/// A class or interface that components are looked up by. Each has a small number, under which the
/// answers are kept.
class TypeIndex
{
public:
    template <class T>
    static int Of()
    {
        static const int index = Add([](const Component& component) { return Test<T>(component); });
        return index;
    }

    static ComponentTest TestOf(int index);

private:
    template <class T>
    static bool Test(const Component& component);

    static int Add(ComponentTest test);
};

} // namespace engine
