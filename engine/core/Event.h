#pragma once

#include "engine/core/Ref.h"

#include <algorithm>
#include <concepts>
#include <cstring>
#include <memory>
#include <utility>
#include <vector>

namespace engine
{

/// A multicast event. Handlers run in the order they were added, over a snapshot, so that a handler
/// may add or remove any handler. A handler is its object and member function (or a free function):
/// adding it twice calls it twice, removing takes one away, removing an absent one is harmless.
/// Handlers whose object has died are skipped and swept out. An error in a handler ends that raise.
template <class... Args>
class Event
{
public:
    template <std::derived_from<Referable> Receiver, class Owner>
        requires std::derived_from<Receiver, Owner>
    void Add(Receiver* receiver, void (Owner::*method)(Args...))
    {
        Append(Handler(receiver, method));
    }

    void Add(void (*function)(Args...)) { Append(Handler(function)); }

    template <std::derived_from<Referable> Receiver, class Owner>
        requires std::derived_from<Receiver, Owner>
    void Remove(Receiver* receiver, void (Owner::*method)(Args...))
    {
        TakeAway(Handler(receiver, method));
    }

    void Remove(void (*function)(Args...)) { TakeAway(Handler(function)); }

    void Clear() { handlers = nullptr; }

    bool HasHandlers() const
    {
        return handlers != nullptr &&
               std::any_of(handlers->begin(), handlers->end(),
                           [](const Handler& handler) { return handler.CanRun(); });
    }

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
                handler.run(handler, args...);
            }
        }
    }

private:
    struct Handler
    {
        /// Room for a pointer to a member function, or to a free one.
        static constexpr std::size_t functionSize = 2 * sizeof(void*);

        template <class Receiver, class Owner>
        Handler(Receiver* newReceiver, void (Owner::*method)(Args...))
            : receiver(static_cast<Owner*>(newReceiver)),
              life(newReceiver->Life()),
              isBound(true),
              run(&RunMember<Owner>)
        {
            static_assert(sizeof(method) <= functionSize);
            std::memcpy(function, &method, sizeof(method));
        }

        explicit Handler(void (*newFunction)(Args...)) : run(&RunFree)
        {
            std::memcpy(function, &newFunction, sizeof(newFunction));
        }

        bool CanRun() const { return !isBound || Referable::IsAlive(life); }

        bool operator==(const Handler& other) const
        {
            return receiver == other.receiver && life == other.life && run == other.run &&
                   std::memcmp(function, other.function, functionSize) == 0;
        }

        template <class Owner>
        static void RunMember(const Handler& handler, Args... args)
        {
            void (Owner::*method)(Args...) = nullptr;
            std::memcpy(&method, handler.function, sizeof(method));
            (static_cast<Owner*>(handler.receiver)->*method)(args...);
        }

        static void RunFree(const Handler& handler, Args... args)
        {
            void (*plain)(Args...) = nullptr;
            std::memcpy(&plain, handler.function, sizeof(plain));
            plain(args...);
        }

        void* receiver = nullptr;
        LifeId life;
        bool isBound = false;
        unsigned char function[functionSize] = {};
        void (*run)(const Handler&, Args...) = nullptr;
    };

    using Snapshot = std::shared_ptr<const std::vector<Handler>>;

    /// A copy of the list without the handlers whose object has died.
    std::vector<Handler> LivingHandlers() const
    {
        std::vector<Handler> living;
        if (handlers != nullptr)
        {
            living.reserve(handlers->size() + 1);
            std::copy_if(handlers->begin(), handlers->end(), std::back_inserter(living),
                         [](const Handler& handler) { return handler.CanRun(); });
        }
        return living;
    }

    void Append(const Handler& handler)
    {
        std::vector<Handler> changed = LivingHandlers();
        changed.push_back(handler);
        handlers = std::make_shared<const std::vector<Handler>>(std::move(changed));
    }

    void TakeAway(const Handler& handler)
    {
        std::vector<Handler> changed = LivingHandlers();
        const auto last = std::find(changed.rbegin(), changed.rend(), handler);
        if (last != changed.rend())
        {
            changed.erase(std::next(last).base());
            handlers = std::make_shared<const std::vector<Handler>>(std::move(changed));
        }
    }

    Snapshot handlers;
};

} // namespace engine
