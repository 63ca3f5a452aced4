#pragma once

#include "engine/core/Event.h"

#include <utility>

namespace engine
{
template <class T>
class TypeBuilder;
}

namespace Stavix
{

/// A value that tells when it changes.
template <class T>
class SmartProperty
{
public:
    static void Describe(engine::TypeBuilder<SmartProperty>& type)
    {
        type.Field("storedValue", &SmartProperty::storedValue);
    }

    SmartProperty() = default;
    explicit SmartProperty(T value) : storedValue(std::move(value)) {}
    virtual ~SmartProperty() = default;
    SmartProperty(const SmartProperty&) = delete;
    SmartProperty& operator=(const SmartProperty&) = delete;

    const T& Value() const { return storedValue; }

    /// An equal value changes nothing and raises nothing.
    void SetValue(T value)
    {
        T old = storedValue;
        if (Update(std::move(value)))
        {
            SendUpdateEvent(old);
        }
    }

    /// Stores a value without a word; whether it differed.
    bool Update(T value)
    {
        const bool differs = !(value == storedValue);
        if (differs)
        {
            storedValue = std::move(value);
        }
        return differs;
    }

    /// Tells of the present value as one that has just replaced the given one.
    void SendUpdateEvent(const T& oldValue)
    {
        const T newValue = storedValue; // a handler may set the next one
        ValueChange(oldValue);
        ValueChanged(newValue);
        ValueChangedFrom(newValue, oldValue);
        SmartPropertyValueChanged(*this);
    }

    engine::Event<const T&> ValueChanged;
    engine::Event<const T&, const T&> ValueChangedFrom; ///< the new value, then the old one
    engine::Event<SmartProperty&> SmartPropertyValueChanged;

protected:
    /// For derived classes: comes before the events.
    virtual void ValueChange(const T& /*oldValue*/) {}

private:
    T storedValue{};
};

} // namespace Stavix
