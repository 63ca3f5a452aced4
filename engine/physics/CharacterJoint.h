#pragma once

#include "engine/physics/Joint.h"

namespace engine
{

/// The end of a joint's freedom.
struct JointLimit
{
    float limit = 0.0f;           ///< degrees
    float bounciness = 0.0f;      ///< part of the speed that is left after reaching it, 0 to 1
    float contactDistance = 0.0f; ///< degrees before the limit; a hint as below

    static void Describe(TypeBuilder<JointLimit>& type);
};

/// Makes limits give way; without a spring they are hard.
struct JointSpring
{
    float spring = 0.0f; ///< Nm/rad
    float damper = 0.0f; ///< Nms/rad

    static void Describe(TypeBuilder<JointSpring>& type);
};

/// A shoulder, hip or neck: the anchors stay together, while the limb twists about its axis and
/// swings to the sides within limits.
class CharacterJoint final : public Joint
{
public:
    static void Describe(TypeBuilder<CharacterJoint>& type);

    Vector3 axis = Vector3::Right(); ///< that the limb twists about, in this object's space
    Vector3 swingAxis = Vector3::Up();

    JointLimit lowTwistLimit{-20.0f};
    JointLimit highTwistLimit{70.0f};
    JointSpring twistLimitSpring;

    JointLimit swing1Limit{40.0f}; ///< about the swing axis, to both sides
    JointLimit swing2Limit{40.0f}; ///< about the third axis
    JointSpring swingLimitSpring;

    // Hints that stored set-ups carry along. The simulation keeps joints together without them.
    bool enableProjection = false;
    float projectionDistance = 0.1f; ///< m
    float projectionAngle = 180.0f;  ///< degrees
    bool enablePreprocessing = true;

private:
    Quaternion AxesRotation() const override;
    void Limit(btGeneric6DofSpring2Constraint& constraint) const override;
};

} // namespace engine
