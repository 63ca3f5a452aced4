#pragma once

#include "engine/core/Ref.h"
#include "game/rewind/ValueChangeTracker.h"

#include <functional>
#include <optional>
#include <type_traits>
#include <vector>

/// The values of an object that change in steps: flags, states, counts. A recorder says once where
/// each is kept, read and written; recording, showing and forgetting are the same for all.
///
///     values.Add(state.isOpen, [this] { return door->IsOpen(); },
///                [this](bool isOpen) { door->SetOpen(isOpen); });
class TrackedValues
{
public:
    /// The getter may give an optional: without a value the last one stands. Lists are best given
    /// by reference, which copies them only when they have changed.
    template <class T, class Getter, class Setter>
    void Add(ValueChangeTracker<T>& changes, Getter get, Setter set)
    {
        values.push_back({[&changes] { changes = {}; },
                          [&changes, get](float time) { Record(changes, get(), time); },
                          [&changes, set](float time) {
                              if (!changes.IsEmpty())
                              {
                                  set(changes.GetValue(time));
                              }
                          },
                          [&changes](float time) { changes.RemoveToTime(time); },
                          [&changes](float time) { changes.ForgetBefore(time); }});
    }

    /// The same for a value that is a public field of its object.
    template <class Owner, class T>
    void AddField(ValueChangeTracker<T>& changes, const engine::Ref<Owner>& object, T Owner::*field)
    {
        Add(
            changes, [object, field] { return (*object).*field; },
            [object, field](const T& value) { (*object).*field = value; });
    }

    /// Forgets everything. What is recorded next counts as the values that the level began with.
    void Clear()
    {
        for (const Value& value : values)
        {
            value.clear();
        }
    }

    void Record(float time) { ForAll(&Value::record, time); }

    /// Gives the object the values that it had, in the order in which they were added. One that was
    /// never recorded stays.
    void Show(float time) { ForAll(&Value::show, time); }

    /// Play goes on from here: forgets what came later.
    void Cut(float time) { ForAll(&Value::cut, time); }

    /// Nobody can rewind beyond this time: forgets what was over by then.
    void ForgetBefore(float time) { ForAll(&Value::forget, time); }

private:
    struct Value
    {
        std::function<void()> clear;
        std::function<void(float)> record;
        std::function<void(float)> show;
        std::function<void(float)> cut;
        std::function<void(float)> forget;
    };

    template <class T>
    static void Record(ValueChangeTracker<T>& changes, const std::type_identity_t<T>& value,
                       float time)
    {
        if (changes.IsEmpty())
        {
            changes.AddChange(0.0f, value);
        }
        else if (!(changes.Latest() == value))
        {
            changes.AddChange(time, value);
        }
    }

    template <class T>
    static void Record(ValueChangeTracker<T>& changes, const std::optional<T>& value, float time)
    {
        if (value.has_value())
        {
            Record(changes, *value, time);
        }
    }

    void ForAll(std::function<void(float)> Value::*action, float time) const
    {
        for (const Value& value : values)
        {
            (value.*action)(time);
        }
    }

    std::vector<Value> values;
};
