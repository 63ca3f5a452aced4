#pragma once

#include "engine/core/Component.h"

namespace engine
{
class Rigidbody;
}

/// Helps a car or a trailer that lies on its side or its roof: the player may go back to before
/// that, and where there is no way back the car stands up by itself.
class TippedOver final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TippedOver>& type);

    void OnFirstFrame() override;
    void OnPhysicsStep() override;

private:
    bool Lies() const;

    float patience = 1.5f; ///< how long it lies still before anything happens, s

    engine::Ref<engine::Rigidbody> body;
    float lainFor = 0.0f; ///< s
    bool hasReported = false;
};
