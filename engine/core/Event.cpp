#include "engine/core/Event.h"

#include "engine/core/Component.h"
#include "engine/core/OnePerWorld.h"

#include <algorithm>
#include <exception>
#include <iterator>
#include <utility>

namespace engine
{

namespace
{

struct Failure
{
    std::exception_ptr error;
    Ref<const Component> thrower;
};

/// The last one; an exception keeps its identity on its way up.
Failure& LastFailure()
{
    static Failure& failure = *new Failure;
    return failure;
}

/// Free functions have no life of their own: they hear events until the world ends.
template <class Handler>
Handler ForThisWorld(Handler handler)
{
    if (!handler.isBound)
    {
        handler.isBound = true;
        handler.life = OnePerWorld([] { return new Referable; }).Life();
    }
    return handler;
}

} // namespace

EventHandlers::~EventHandlers() = default;

void EventHandlers::RememberThrower(const Referable& receiver)
{
    const std::exception_ptr error = std::current_exception();
    if (LastFailure().error != error) // else a handler further down has failed, and is known
    {
        LastFailure() = {error, dynamic_cast<const Component*>(&receiver)};
    }
}

const Component* EventHandlers::Thrower()
{
    const Failure& failure = LastFailure();
    return failure.error == std::current_exception() ? failure.thrower.Get() : nullptr;
}

bool EventHandlers::Handler::operator==(const Handler& other) const
{
    return receiver == other.receiver && life == other.life && run == other.run &&
           std::memcmp(function, other.function, functionSize) == 0;
}

bool EventHandlers::HasHandlers() const
{
    return handlers != nullptr &&
           std::any_of(handlers->begin(), handlers->end(),
                       [](const Handler& handler) { return handler.CanRun(); });
}

std::vector<EventHandlers::Handler> EventHandlers::LivingHandlers() const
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

void EventHandlers::Append(const Handler& handler)
{
    std::vector<Handler> changed = LivingHandlers();
    changed.push_back(ForThisWorld(handler));
    handlers = std::make_shared<const std::vector<Handler>>(std::move(changed));
}

void EventHandlers::TakeAway(const Handler& handler)
{
    std::vector<Handler> changed = LivingHandlers();
    const auto last = std::find(changed.rbegin(), changed.rend(), ForThisWorld(handler));
    if (last != changed.rend())
    {
        changed.erase(std::next(last).base());
        handlers = std::make_shared<const std::vector<Handler>>(std::move(changed));
    }
}

} // namespace engine
