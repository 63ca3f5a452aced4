#include "engine/animation/Curve.h"

#include "engine/core/Maths.h"
#include "engine/core/TypeBuilder.h"

#include <algorithm>

namespace engine
{

void CurveKey::Describe(TypeBuilder<CurveKey>& type)
{
    type.Field("time", &CurveKey::time)
        .Field("value", &CurveKey::value)
        .Field("slopeBefore", &CurveKey::slopeBefore)
        .Field("slopeAfter", &CurveKey::slopeAfter);
}

void Describe(TypeBuilder<CurveEnd>& type)
{
    type.Value("Hold", CurveEnd::Hold)
        .Value("Repeat", CurveEnd::Repeat)
        .Value("PingPong", CurveEnd::PingPong);
}

void Curve::Describe(TypeBuilder<Curve>& type)
{
    type.Property("keys", &Curve::Keys, &Curve::SetKeys)
        .Property("before", &Curve::Before, &Curve::SetBefore)
        .Property("after", &Curve::After, &Curve::SetAfter)
        .With(MainMember{"keys"});
}

void Curve::SetKeys(std::vector<CurveKey> newKeys)
{
    keys = std::move(newKeys);
    std::stable_sort(keys.begin(), keys.end(),
                     [](const CurveKey& a, const CurveKey& b) { return a.time < b.time; });
    FindSlopes();
}

void Curve::AddKey(const CurveKey& key)
{
    std::vector<CurveKey> changed = keys;
    changed.push_back(key);
    SetKeys(std::move(changed));
}

void Curve::SetBefore(CurveEnd end)
{
    before = end;
    FindSlopes();
}

void Curve::SetAfter(CurveEnd end)
{
    after = end;
    FindSlopes();
}

void Curve::FindSlopes()
{
    slopes.assign(keys.size(), {});
    if (keys.size() < 2)
    {
        return;
    }
    // A curve that ends where it began, and repeats, is smooth where it starts again.
    const std::size_t last = keys.size() - 1;
    const bool isClosed = (before == CurveEnd::Repeat || after == CurveEnd::Repeat) &&
                          keys.front().value == keys.back().value;

    for (std::size_t index = 0; index <= last; ++index)
    {
        const CurveKey& key = keys[index];
        const bool isFirst = index == 0;
        const bool isLast = index == last;

        // Time and slope of the straight lines to the neighbours.
        const std::size_t previous = !isFirst ? index - 1 : last - 1;
        const std::size_t next = !isLast ? index + 1 : 1;
        const float timeBefore =
            isFirst ? keys[last].time - keys[previous].time : key.time - keys[previous].time;
        const float timeAfter =
            isLast ? keys[next].time - keys[0].time : keys[next].time - key.time;
        const bool hasBefore = (!isFirst || isClosed) && timeBefore > 0.0f;
        const bool hasAfter = (!isLast || isClosed) && timeAfter > 0.0f;
        const float lineBefore = hasBefore ? (key.value - keys[previous].value) / timeBefore : 0.0f;
        const float lineAfter = hasAfter ? (keys[next].value - key.value) / timeAfter : 0.0f;

        // The harmonic mean of both lines keeps the curve between its keys; flat at a summit.
        float smooth = hasBefore ? lineBefore : lineAfter;
        if (hasBefore && hasAfter)
        {
            const float weightBefore = 2.0f * timeAfter + timeBefore;
            const float weightAfter = timeAfter + 2.0f * timeBefore;
            smooth = lineBefore * lineAfter <= 0.0f
                         ? 0.0f
                         : (weightBefore + weightAfter) /
                               (weightBefore / lineBefore + weightAfter / lineAfter);
        }
        slopes[index] = {key.slopeBefore.value_or(smooth), key.slopeAfter.value_or(smooth)};
    }
}

float Curve::Inside(float time) const
{
    const float start = keys.front().time;
    const float end = keys.back().time;
    if ((time >= start && time <= end) || start == end)
    {
        return time;
    }
    switch (time < start ? before : after)
    {
    case CurveEnd::Repeat:
        return start + Repeat(time - start, end - start);
    case CurveEnd::PingPong:
        return start + PingPong(time - start, end - start);
    case CurveEnd::Hold:
        break;
    }
    return time;
}

float Curve::Evaluate(float time) const
{
    if (keys.empty())
    {
        return 0.0f;
    }
    const float inside = Inside(time);
    const auto next =
        std::upper_bound(keys.begin(), keys.end(), inside,
                         [](float moment, const CurveKey& key) { return moment < key.time; });
    if (next == keys.begin() || next == keys.end())
    {
        return next == keys.begin() ? keys.front().value : keys.back().value;
    }

    // A cubic through both keys with the slopes wanted there.
    const CurveKey& from = *std::prev(next);
    const CurveKey& to = *next;
    const std::size_t index = static_cast<std::size_t>(next - keys.begin());
    const float duration = to.time - from.time;
    const float t = (inside - from.time) / duration;
    const float t2 = t * t;
    const float t3 = t2 * t;
    return (2.0f * t3 - 3.0f * t2 + 1.0f) * from.value +
           (t3 - 2.0f * t2 + t) * duration * slopes[index - 1].after +
           (3.0f * t2 - 2.0f * t3) * to.value + (t3 - t2) * duration * slopes[index].before;
}

} // namespace engine
