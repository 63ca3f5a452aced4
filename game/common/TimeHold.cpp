/*
 * Lets several holders slow the game's clock at once, with the slowest one deciding. Each change
 * of a hold works out the scale anew from a shared list of bare pointers, so a hold must leave the
 * list before it is destroyed.
 */
#include "game/common/TimeHold.h"

#include "engine/core/Time.h"

#include <algorithm>
#include <vector>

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
    // A second call only changes the scale; a double entry would name the holder twice.
    if (!scale.has_value())
    {
        Holds().push_back(this);
    }
    scale = newScale;
    Apply();
}

void TimeHold::Release()
{
    if (scale.has_value())
    {
        scale.reset();
        std::erase(Holds(), this);
        Apply();
    }
}

void TimeHold::Apply()
{
    // Starting at 1 gives the normal pace back when nobody holds, and keeps a hold above 1 from
    // speeding time up.
    float slowest = 1.0f;
    for (const TimeHold* hold : Holds())
    {
        slowest = std::min(slowest, *hold->scale);
    }
    engine::Time::SetScale(slowest);
}

bool TimeHold::IsStopped()
{
    return std::ranges::any_of(Holds(), [](const TimeHold* hold) { return hold->scale == 0.0f; });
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
