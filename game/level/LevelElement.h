#pragma once

#include "game/app/SerializableTransform.h"
#include "game/level/LevelData.h"
#include "game/performance/DevicePerformanceClass.h"

#include <memory>
#include <string>
#include <vector>

namespace engine
{
class Collider;
}

/// Base of everything that a level file places. Each kind reads its own parameters.
class LevelElement : public SerializableTransform
{
public:
    using Placement = VorurazIvoz::Levels::LevelElementSerializable;
    using ParameterMap = VorurazIvoz::Levels::ElementParameterMap;

    static void Describe(engine::TypeBuilder<LevelElement>& type);

    void OnCreate() override;
    void OnDestroy() override;

    /// Takes the element's present place and parameters as a placement, and sets them from one.
    std::shared_ptr<Placement> ElementSerializable();
    void SetElementSerializable(std::shared_ptr<Placement> placement);

    /// Back to where the level file put it.
    void ResetTransformToDefault();

    /// All colliders of the object and its children, as they were on creation.
    const std::vector<engine::Ref<engine::Collider>>& Colliders() const { return colliders; }
    void SetCollidersState(bool state);

    /// Back to how it was when the level began; here the object's key-frame animation.
    virtual void ResetObjectState();

    std::string elementPath;
    Performance::DevicePerformanceClass disabledPerformanceClass =
        Performance::DevicePerformanceClass::None;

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

    /// The same for one that the level file has to give; throws when it does not.
    template <class T>
    const T& Parameter(const std::string& key) const
    {
        const T* value = FindParameter<T>(key);
        return value != nullptr ? *value : MissingParameter<T>(key);
    }

    std::shared_ptr<ParameterMap> elementParameters;

private:
    template <class T>
    const T& MissingParameter(const std::string& key) const
    {
        ThrowMissingParameter(key);
    }
    [[noreturn]] void ThrowMissingParameter(const std::string& key) const;

    std::shared_ptr<Placement>
        elementSerializable; ///< null for what was put into the scene by hand
    std::vector<engine::Ref<engine::Collider>> colliders;
    std::vector<std::string> animStates; ///< names of the key-frame clips
};
