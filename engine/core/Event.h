#pragma once

#include "engine/core/Ref.h"

#include <concepts>
#include <cstring>
#include <memory>
#include <vector>

namespace engine
{

class Component;

/// The handlers of an event, apart from the types of its arguments: hundreds of kinds of events
/// share this one implementation.
class EventHandlers
{
public:
    void Clear() { handlers = nullptr; }

    bool HasHandlers() const;

    /// The component in whose handler the exception being handled was thrown; null when it came
    /// from no handler of a component.
    static const Component* Thrower();

protected:
    struct Handler
    {
        /// Room for a pointer to a member function, or to a free one.
        static constexpr std::size_t functionSize = 2 * sizeof(void*);

        bool CanRun() const { return !isBound || Referable::IsAlive(life); }

        bool operator==(const Handler& other) const;

        void* receiver = nullptr;
        LifeId life;
        bool isBound = false;
        unsigned char function[functionSize] = {};
        void (*run)() = nullptr; ///< the event's `Run` function, which knows the arguments
    };

    using Snapshot = std::shared_ptr<const std::vector<Handler>>;

    EventHandlers() = default;
    EventHandlers(const EventHandlers&) = default;
    EventHandlers& operator=(const EventHandlers&) = default;
    ~EventHandlers();

    /// The log names who failed, not who raised the event.
    static void RememberThrower(const Referable& receiver);

    void Append(const Handler& handler);
    void TakeAway(const Handler& handler);

    Snapshot handlers;

private:
    /// A copy of the list without the handlers whose object has died.
    std::vector<Handler> LivingHandlers() const;
};

/// A multicast event. Handlers run in the order they were added, over a snapshot, so that a handler
/// may add or remove any handler. A handler is its object and member function (or a free function):
/// adding it twice calls it twice, removing takes one away, removing an absent one is harmless.
/// Handlers whose object has died are skipped and swept out. An error in a handler ends that raise.
template <class... Args>
class Event : public EventHandlers
{
public:
    Event() = default;

    template <std::derived_from<Referable> Receiver, class Owner>
        requires std::derived_from<Receiver, Owner>
    void Add(Receiver* receiver, void (Owner::*method)(Args...))
    {
        Append(Bind(receiver, method));
    }

    void Add(void (*function)(Args...)) { Append(Bind(function)); }

    template <std::derived_from<Referable> Receiver, class Owner>
        requires std::derived_from<Receiver, Owner>
    void Remove(Receiver* receiver, void (Owner::*method)(Args...))
    {
        TakeAway(Bind(receiver, method));
    }

    void Remove(void (*function)(Args...)) { TakeAway(Bind(function)); }

    /// Calls every handler that was there when the raise began.
    void operator()(Args... args) const
    {
        const Snapshot snapshot = handlers;
        if (snapshot == nullptr)
        {
            return;
        }
        for (const Handler& handler : *snapshot)
        {
            if (handler.CanRun())
            {
                reinterpret_cast<Run>(handler.run)(handler, args...);
            }
        }
    }

private:
    using Run = void (*)(const Handler&, Args...);

    template <class Receiver, class Owner>
    static Handler Bind(Receiver* receiver, void (Owner::*method)(Args...))
    {
        Handler handler;
        handler.receiver = static_cast<Owner*>(receiver);
        handler.life = receiver->Life();
        handler.isBound = true;
        handler.run = reinterpret_cast<void (*)()>(&RunMember<Owner>);
        static_assert(sizeof(method) <= Handler::functionSize);
        std::memcpy(handler.function, &method, sizeof(method));
        return handler;
    }

    static Handler Bind(void (*function)(Args...))
    {
        Handler handler;
        handler.run = reinterpret_cast<void (*)()>(&RunFree);
        std::memcpy(handler.function, &function, sizeof(function));
        return handler;
    }

    template <class Owner>
    static void RunMember(const Handler& handler, Args... args)
    {
        void (Owner::*method)(Args...) = nullptr;
        std::memcpy(&method, handler.function, sizeof(method));
        Owner* receiver = static_cast<Owner*>(handler.receiver);
        try
        {
            (receiver->*method)(args...);
        }
        catch (...)
        {
            if constexpr (std::derived_from<Owner, Referable>)
            {
                RememberThrower(*receiver);
            }
            throw;
        }
    }

    static void RunFree(const Handler& handler, Args... args)
    {
        void (*plain)(Args...) = nullptr;
        std::memcpy(&plain, handler.function, sizeof(plain));
        plain(args...);
    }
};

} // namespace engine
