#pragma once

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "tests/support/TestWorld.h"

/// A small world with physics, stepped by hand; each frame of the usual length holds one step.
class PhysicsTestWorld : public TestWorld
{
public:
    PhysicsTestWorld() : PhysicsTestWorld(engine::Platform()) {}

    explicit PhysicsTestWorld(engine::Platform platform) : TestWorld(std::move(platform))
    {
        engine::Physics::AddTo(world);
    }

    /// A box that stands still. Its position is the middle of its top, so 0 is ground level.
    engine::BoxCollider& AddGround(const engine::Vector3& position = {},
                                   const engine::Vector3& size = {100, 1, 100})
    {
        engine::BoxCollider& box = Add<engine::BoxCollider>("Ground");
        box.SetSize(size);
        box.Transform().SetPosition(position - engine::Vector3{0, size.y / 2, 0});
        return box;
    }

    /// A box of 1 m with a body, which is always shown where it is.
    engine::Rigidbody& AddCrate(const engine::Vector3& position, std::string name = "Crate")
    {
        engine::BoxCollider& box = Add<engine::BoxCollider>(std::move(name));
        box.Transform().SetPosition(position);
        engine::Rigidbody& body = box.Object().AddComponent<engine::Rigidbody>();
        body.SetInterpolated(false);
        return body;
    }
};
