#pragma once

#include "engine/core/Component.h"

/// Gives the cabin's sounds an echo while the vehicle is inside.
class EchoCave final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<EchoCave>&) {}

    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    bool enter = false;
    engine::Ref<engine::SceneObject> car; ///< its cabin
};
