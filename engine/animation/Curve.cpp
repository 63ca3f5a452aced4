/*
 * Gives the value of a smooth curve through keys at a moment in time. The setters sort the keys
 * where needed and work out the slopes at once, so that Evaluate just has to bring the time into
 * the range of the keys, find the two around it and follow a cubic between them. A change of how
 * the curve goes on at its ends also needs new slopes, because a repeating curve may join its last
 * key to its first.
 */
#include "engine/animation/Curve.h"

#include "engine/core/Maths.h"
#include "engine/core/TypeBuilder.h"

#include <algorithm>

namespace engine
{

namespace
{

/// The straight line between two neighbouring keys; a duration of 0 stands for none.
struct Line
{
    float duration = 0.0f;
    float slope = 0.0f;
};

/// The slope of a key between two lines: their harmonic mean, which keeps the curve between its
/// keys, and flat at a summit.
float SmoothSlope(const Line& before, const Line& after)
{
    // A key at an open end has one line, and takes over its slope.
    if (before.duration <= 0.0f || after.duration <= 0.0f)
    {
        return before.duration > 0.0f ? before.slope : after.slope;
    }
    // At a summit, a valley or beside a level line the curve is flat. This also keeps slopes of 0
    // out of the divisions below.
    if (before.slope * after.slope <= 0.0f)
    {
        return 0.0f;
    }
    // The shorter line counts more. Slopes of 1 and 3 over equal durations of 1 get weights of 3
    // each, and 6 / (3 + 1) gives 1.5, less than the plain mean of 2.
    const float weightBefore = 2.0f * after.duration + before.duration;
    const float weightAfter = after.duration + 2.0f * before.duration;
    return (weightBefore + weightAfter) / (weightBefore / before.slope + weightAfter / after.slope);
}

} // namespace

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
    // Evaluate needs rising times. Two keys at the same time make a jump, and being stable keeps
    // their order: at that moment the later one counts.
    std::stable_sort(keys.begin(), keys.end(),
                     [](const CurveKey& a, const CurveKey& b) { return a.time < b.time; });
    FindSlopes();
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
    std::vector<Line> lines;
    for (std::size_t index = 1; index < keys.size(); ++index)
    {
        const float duration = keys[index].time - keys[index - 1].time;
        const float rise = keys[index].value - keys[index - 1].value;
        lines.push_back({duration, duration > 0.0f ? rise / duration : 0.0f});
    }

    // A curve that ends where it began, and repeats, is smooth where it starts again.
    const bool isClosed = (before == CurveEnd::Repeat || after == CurveEnd::Repeat) &&
                          keys.front().value == keys.back().value;
    // Keys (0, 0), (1, 1) and (2, 0) have lines of slope 1 and -1, so the middle key is flat. The
    // end keys get 1 and -1, or both 0 when the curve repeats and each sees the other's line.
    const Line beforeAll = isClosed ? lines.back() : Line();
    const Line afterAll = isClosed ? lines.front() : Line();
    for (std::size_t index = 0; index < keys.size(); ++index)
    {
        const float smooth = SmoothSlope(index > 0 ? lines[index - 1] : beforeAll,
                                         index < lines.size() ? lines[index] : afterAll);
        // An authored slope wins over the smooth one, on each side by itself, so a key can form a
        // corner.
        slopes[index] = {keys[index].slopeBefore.value_or(smooth),
                         keys[index].slopeAfter.value_or(smooth)};
    }
}

// Needs at least one key. For keys from 0 to 2 a time of 2.5 becomes 0.5 with Repeat and 1.5 with
// PingPong; with Hold it stays, and Evaluate then takes the end key. Keys that share one time
// leave no length to repeat, so the time stays as well.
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
    // Above 0, since the next key lies strictly after the time and this one does not.
    const float duration = to.time - from.time;
    const float t = (inside - from.time) / duration;
    const float t2 = t * t;
    const float t3 = t2 * t;
    // The slopes are per unit of time, but t runs from 0 to 1, hence the factor duration. From 0
    // to 1 with flat ends, a t of 0.25 gives about 0.16 and a t of 0.5 gives 0.5.
    return (2.0f * t3 - 3.0f * t2 + 1.0f) * from.value +
           (t3 - 2.0f * t2 + t) * duration * slopes[index - 1].after +
           (3.0f * t2 - 2.0f * t3) * to.value + (t3 - t2) * duration * slopes[index].before;
}

} // namespace engine
