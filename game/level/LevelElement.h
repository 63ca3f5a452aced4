#pragma once

#include "game/level/PlacedElement.h"
#include "game/performance/DevicePerformanceClass.h"

#include <memory>
#include <string>
#include <vector>

namespace engine
{
class Collider;
}

/// Base of everything that a level file places. Each kind reads its own parameters. The next level
/// destroys all of them, also those that stand in a scene.
class LevelElement : public PlacedElement
{
public:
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

    Performance::DevicePerformanceClass disabledPerformanceClass =
        Performance::DevicePerformanceClass::None;

private:
    std::shared_ptr<Placement>
        elementSerializable; ///< null for what was put into the scene by hand
    std::vector<engine::Ref<engine::Collider>> colliders;
    std::vector<std::string> animStates; ///< names of the key-frame clips
};
