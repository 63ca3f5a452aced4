#include "engine/core/Event.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace engine
{

EventHandlers::~EventHandlers() = default;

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
    changed.push_back(handler);
    handlers = std::make_shared<const std::vector<Handler>>(std::move(changed));
}

void EventHandlers::TakeAway(const Handler& handler)
{
    std::vector<Handler> changed = LivingHandlers();
    const auto last = std::find(changed.rbegin(), changed.rend(), handler);
    if (last != changed.rend())
    {
        changed.erase(std::next(last).base());
        handlers = std::make_shared<const std::vector<Handler>>(std::move(changed));
    }
}

} // namespace engine
