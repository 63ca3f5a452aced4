#pragma once

#include "engine/core/Text.h"

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

/// The past of a value that changes in steps: when it changed, and to what. Changes are added in
/// the order of their times.
template <class T>
class ValueChangeTracker
{
public:
    struct ValueChange
    {
        float atTime = 0.0f;
        T toValue = T();
    };

    ValueChangeTracker() = default;
    explicit ValueChangeTracker(T startValue) { AddChange(0.0f, startValue); }

    void AddChange(float atTime, T toValue)
    {
        valueChanges.push_back({atTime, std::move(toValue)});
    }

    bool IsEmpty() const { return valueChanges.empty(); }

    /// The value since the last change; there has to be one.
    const T& Latest() const { return valueChanges.back().toValue; }

    /// The value at a time; the type's zero before the first change.
    T GetValue(float time) const
    {
        const auto next = FirstAfter(time);
        return next == valueChanges.begin() ? T() : std::prev(next)->toValue;
    }

    /// Forgets what came later.
    void RemoveToTime(float toTime) { valueChanges.erase(FirstAfter(toTime), valueChanges.end()); }

    /// Forgets what was over before a time.
    void ForgetBefore(float time)
    {
        const auto next = FirstAfter(time);
        if (next - valueChanges.begin() > 1)
        {
            valueChanges.erase(valueChanges.begin(), std::prev(next));
        }
    }

    std::string ToString() const
    {
        std::string text =
            "[IntStateChanges, Count = " + std::to_string(valueChanges.size()) + "]:\n";
        for (std::size_t index = 0; index < valueChanges.size(); ++index)
        {
            text += std::to_string(index) + ". atTime " +
                    engine::ToText(valueChanges[index].atTime) + " toValue " +
                    engine::ToText(valueChanges[index].toValue) + "\n";
        }
        return text;
    }

private:
    auto FirstAfter(float time) const
    {
        return std::partition_point(
            valueChanges.begin(), valueChanges.end(),
            [time](const ValueChange& change) { return change.atTime <= time; });
    }

    std::vector<ValueChange> valueChanges;
};
