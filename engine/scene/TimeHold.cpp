/*
 * Combines the wishes of all current holds into one time scale. Slow puts a hold into the shared
 * list and Release, which the destructor calls too, takes it out, so the list has just the holds
 * with a scale. Both end in Apply, which sets the smallest scale.
 */
#include "engine/scene/TimeHold.h"

#include "engine/core/Time.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <vector>

namespace engine
{

namespace
{

std::vector<const TimeHold*>& Holds()
{
    // Never destroyed: holds of objects that live as long as the process let go last.
    static auto& holds = *new std::vector<const TimeHold*>;
    return holds;
}

} // namespace

TimeHold::TimeHold(std::string newHolder) : holder(std::move(newHolder)) {}

void TimeHold::Slow(float newScale)
{
    if (!scale.has_value())
    {
        Holds().push_back(this);
    }
    scale = newScale;
    Apply();
}

void TimeHold::Silence()
{
    // IsSilent asks only listed holds, so an idle one joins at the usual pace; beside another at
    // 0.3, time stays at 0.3.
    if (!scale.has_value())
    {
        Slow(1.0f);
    }
    isSilent = true;
}

void TimeHold::Release()
{
    if (scale.has_value())
    {
        scale.reset();
        isSilent = false;
        // It must leave the list before Apply, which reads the scale of each listed hold and would
        // find none here.
        std::erase(Holds(), this);
        Apply();
    }
}

void TimeHold::Apply()
{
    if (!World::Exists())
    {
        return; // some die with the program
    }
    const auto slowest =
        std::ranges::min_element(Holds(), {}, [](const TimeHold* hold) { return *hold->scale; });
    Time::SetScale(slowest != Holds().end() ? *(*slowest)->scale : 1.0f);
}

bool TimeHold::IsStoppedByOthers() const
{
    return std::ranges::any_of(
        Holds(), [this](const TimeHold* hold) { return hold != this && hold->scale == 0.0f; });
}

bool TimeHold::IsStopped()
{
    return std::ranges::any_of(Holds(), [](const TimeHold* hold) { return hold->scale == 0.0f; });
}

bool TimeHold::IsSilent()
{
    return std::ranges::any_of(Holds(), [](const TimeHold* hold) { return hold->isSilent; });
}

std::string TimeHold::Holders()
{
    std::string names;
    for (const TimeHold* hold : Holds())
    {
        names += (names.empty() ? "" : ", ") + hold->holder;
    }
    return names;
}

} // namespace engine
