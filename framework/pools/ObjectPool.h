#pragma once

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

namespace Stavix
{

/// Keeps things that are no longer used, to hand them out again. T is a pointer or reference of any
/// kind; those whose target has died are sorted out.
template <class T>
class ObjectPool
{
public:
    struct Callbacks
    {
        std::function<T()> create;
        std::function<void(const T&)> destroy; ///< the others may be empty
        std::function<void(const T&)> taken;
        std::function<void(const T&)> returned;
    };

    explicit ObjectPool(Callbacks newCallbacks, int initialSize = 0)
        : callbacks(std::move(newCallbacks))
    {
        Populate(initialSize);
    }

    /// The elements that exist, those that are handed out, and those that wait.
    int Count() const { return count; }
    int Active() const { return count - Inactive(); }
    int Inactive() const { return static_cast<int>(waiting.size()); }

    /// How many may wait; 0 for any number.
    int MaximumInactiveElements() const { return maximumInactiveElements; }
    void SetMaximumInactiveElements(int maximum) { maximumInactiveElements = maximum; }

    /// The element that was released last, or a new one.
    T Get()
    {
        T element = TakeWaiting();
        if (element == nullptr)
        {
            element = Create();
        }
        inUse.push_back(element);
        Call(callbacks.taken, element);
        return element;
    }

    /// Takes back an element that this pool has handed out; any other is ignored.
    void Release(const T& element)
    {
        const auto found = std::find(inUse.begin(), inUse.end(), element);
        if (found == inUse.end())
        {
            return;
        }
        const T returned = *found;
        inUse.erase(found);
        const bool isFull = maximumInactiveElements > 0 && Inactive() >= maximumInactiveElements;
        if (!isFull && returned != nullptr)
        {
            waiting.push_back(returned);
        }
        Call(callbacks.returned, returned);
        if (isFull || returned == nullptr)
        {
            Call(callbacks.destroy, returned);
            --count;
        }
    }

    /// Destroys the elements that wait, and forgets those that are handed out.
    void Clear()
    {
        for (const T& element : std::exchange(waiting, {}))
        {
            Call(callbacks.destroy, element);
        }
        count = 0;
        inUse.clear();
    }

    /// Sees to it that at least so many wait.
    void Populate(int size)
    {
        while (Inactive() < size)
        {
            waiting.push_back(Create());
        }
    }

private:
    static void Call(const std::function<void(const T&)>& callback, const T& element)
    {
        if (callback)
        {
            callback(element);
        }
    }

    T Create()
    {
        ++count;
        return callbacks.create();
    }

    /// Null when none waits.
    T TakeWaiting()
    {
        while (!waiting.empty())
        {
            T element = std::move(waiting.back());
            waiting.pop_back();
            if (element != nullptr)
            {
                return element;
            }
            --count; // it died while it waited
        }
        return nullptr;
    }

    Callbacks callbacks;
    std::vector<T> waiting; ///< the last released at the end
    std::vector<T> inUse;
    int count = 0;
    int maximumInactiveElements = 0;
};

} // namespace Stavix
