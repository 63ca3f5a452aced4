#pragma once

#include "engine/core/Component.h"
#include "engine/core/Quaternion.h"

#include <optional>

namespace engine
{
class Rigidbody;
}

/// Helps a vehicle that falls out of the world: the player may go back to before that, and where
/// there is no way back it is put where it last stood.
class FallenOut final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<FallenOut>& type);

    void OnFirstFrame() override;
    void OnPhysicsStep() override;

private:
    struct Pose
    {
        engine::Vector3 position;
        engine::Quaternion rotation;
    };

    bool HasGroundWithin(float distance) const;
    void RememberPlace();

    engine::Ref<engine::Rigidbody> body;
    std::optional<Pose> lastPlace; ///< where it stood a moment ago
    std::optional<Pose> safePlace; ///< the one before: the last may be at the edge
};
