#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace engine
{
class Animation;
}

// Small triggers of sceneries and element templates.

/// Passes on who comes and goes to others, such as the element that it belongs to.
class TriggerObject final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TriggerObject>&) {}

    engine::Event<engine::Collider&> TriggerEnter;
    engine::Event<engine::Collider&> TriggerExit;

    /// As if somebody had come, or gone.
    void CallTriggerEnter(engine::Collider& other) { TriggerEnter(other); }
    void CallTriggerExit(engine::Collider& other) { TriggerExit(other); }

    void OnTriggerEnter(engine::Collider& other) override { CallTriggerEnter(other); }
    void OnTriggerExit(engine::Collider& other) override { CallTriggerExit(other); }
};

/// Tells an object to begin its animation when the vehicle comes, and to go back when it leaves.
class UniversalTrigger final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<UniversalTrigger>& type);

    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    engine::Ref<engine::SceneObject> AnimObject;
};

/// Lowers the scenery's crane when something drives in, and raises it again.
class BridgeTrigger final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BridgeTrigger>&) {}

    void OnFirstFrame() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    engine::Ref<engine::Animation> craneAnim;
};
