/*
 * Keeps colour keys sorted by time and blends the two keys around a moment. SetKeys does the
 * sorting that the binary search in Evaluate relies on.
 */
#include "engine/animation/Gradient.h"

#include "engine/core/TypeBuilder.h"

#include <algorithm>

namespace engine
{

void GradientKey::Describe(TypeBuilder<GradientKey>& type)
{
    type.Field("time", &GradientKey::time).Field("colour", &GradientKey::colour);
}

void Gradient::Describe(TypeBuilder<Gradient>& type)
{
    type.Property("keys", &Gradient::Keys, &Gradient::SetKeys).With(MainMember{"keys"});
}

void Gradient::SetKeys(std::vector<GradientKey> newKeys)
{
    keys = std::move(newKeys);
    // Stable, so keys that share a time keep their given order and make a hard step between their
    // colours.
    std::stable_sort(keys.begin(), keys.end(),
                     [](const GradientKey& a, const GradientKey& b) { return a.time < b.time; });
}

Colour Gradient::Evaluate(float time) const
{
    if (keys.empty())
    {
        return Colour::White();
    }
    const auto next =
        std::upper_bound(keys.begin(), keys.end(), time,
                         [](float moment, const GradientKey& key) { return moment < key.time; });
    if (next == keys.begin() || next == keys.end())
    {
        return next == keys.begin() ? keys.front().colour : keys.back().colour;
    }
    // Here from.time <= time < next->time, so the divisor is above zero. Between keys at 0.2 and
    // 0.6, time 0.3 gives a share of 0.25.
    const GradientKey& from = *std::prev(next);
    return Lerp(from.colour, next->colour, (time - from.time) / (next->time - from.time));
}

} // namespace engine
