#pragma once

#include "engine/core/Vector.h"
#include "game/level/LevelData.h"
#include "game/scenes/SerializableTransform.h"

#include <memory>
#include <string>

/// Base of everything that data places, in a level or in a scenery: has a path and parameters.
class PlacedElement : public SerializableTransform
{
public:
    using Placement = VorurazIvoz::Levels::LevelElementSerializable;
    using ParameterMap = VorurazIvoz::Levels::ElementParameterMap;

    std::string elementPath;

protected:
    /// Writes the kind's fields into the parameters, and reads them when a placement was applied.
    virtual void ElementParametersSaving() {}
    virtual void ElementParametersLoaded() {}

    /// A parameter by its text key; null when it is absent or of another type.
    template <class T>
    const T* FindParameter(const std::string& key) const
    {
        const engine::Value* value =
            elementParameters != nullptr ? elementParameters->Find(key) : nullptr;
        return value != nullptr ? value->As<T>() : nullptr;
    }

    /// The same for one that the data has to give; throws when it does not.
    template <class T>
    const T& Parameter(const std::string& key) const
    {
        const T* value = FindParameter<T>(key);
        return value != nullptr ? *value : MissingParameter<T>(key);
    }

    /// Sets a field from a parameter that may be absent.
    template <class T>
    void ReadParameter(const std::string& key, T& field) const
    {
        if (const T* value = FindParameter<T>(key))
        {
            field = *value;
        }
    }

    /// Three fractions in an array, as data writes points, sizes and angles.
    engine::Vector3 VectorParameter(const std::string& key) const;
    void SaveVector(const std::string& key, const engine::Vector3& vector);

    std::shared_ptr<ParameterMap> elementParameters;

private:
    template <class T>
    const T& MissingParameter(const std::string& key) const
    {
        ThrowMissingParameter(key);
    }
    [[noreturn]] void ThrowMissingParameter(const std::string& key) const;
};
