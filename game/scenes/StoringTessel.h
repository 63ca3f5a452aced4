#pragma once

#include "engine/core/Component.h"

namespace engine
{
class Renderer;
class Rigidbody;
} // namespace engine

/// A component that keeps the parts of its object that it asks for all the time. Parts that are
/// added later are not noticed.
class StoringTessel : public engine::Component
{
public:
    void OnCreate() override { InitTesselVariables(); }

    /// Looks the parts up anew.
    void InitTesselVariables();

protected:
    engine::Ref<engine::Transform> transform;
    engine::Ref<engine::Collider> collider;   ///< null when the object has none
    engine::Ref<engine::Renderer> renderer;   ///< the same
    engine::Ref<engine::Rigidbody> rigidbody; ///< the same
};
