#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <optional>
#include <vector>

namespace engine
{
class ConfigurableJoint;
class Rigidbody;
} // namespace engine
class TowingRope;

/// Lets the player's boat pull another one, at half throttle. The tow is drawn in slowly to its
/// place behind the boat.
class BoatTowing final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BoatTowing>& type);

    /// @param toAnchor where the other boat is held; a child of it
    void ConnectBoat(engine::Rigidbody& target, engine::Transform& toAnchor);
    void Disconnect();
    bool IsConnected() const { return isConnected; }

    void OnCreate() override;
    void OnLateFrame() override;

private:
    engine::Routine SmoothConnection();
    void ShowRopes(bool show);
    void NoticeWhenStuck();
    void LookAtBoth(const engine::Transform& tow) const;

    float smoothSpeed = 1.0f; ///< ways to the anchor, per second
    float cameraPitch = 0.0f; ///< degrees, to see the tow behind a large boat, too; 0: as usual
    engine::Ref<engine::SceneObject> ropeMoldin;
    std::vector<engine::Ref<engine::Transform>> ropeConnectors; ///< one rope for each

    bool isConnected = false;
    std::optional<engine::Vector3> land; ///< where it last touched some, or a quay
    float stuckTime = 0.0f;              ///< s
    engine::Ref<engine::ConfigurableJoint> joint;
    engine::Ref<engine::Transform> targetAnchor;
    engine::RoutineHandle activeSmooth;
    std::vector<engine::Ref<TowingRope>> ropes;
};
