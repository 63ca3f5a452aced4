#include "engine/physics/CharacterJoint.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Bullet.h"

namespace engine
{

namespace
{

/// Numbers of the turning axes in the library.
enum TurningAxis
{
    Twist = 3,
    Swing1 = 4,
    Swing2 = 5
};

/// Limits one axis to a range in degrees.
void LimitTurn(btGeneric6DofSpring2Constraint& constraint, int axis, float low, float high,
               float bounciness, const JointSpring& give)
{
    constraint.setLimit(axis, low * degreesToRadians, high * degreesToRadians);
    constraint.setBounce(axis, bounciness);

    // How much of an excess is corrected in a step, and how far the limit gives: with these two the
    // library's limits act like a spring with a damper.
    constexpr float hardCorrection = 0.2f;
    const float step = Time::StepLength();
    const float stiffness = step * give.spring + give.damper;
    const bool isSoft = give.spring > 0.0f;
    constraint.setParam(BT_CONSTRAINT_STOP_ERP,
                        isSoft ? step * give.spring / stiffness : hardCorrection, axis);
    constraint.setParam(BT_CONSTRAINT_STOP_CFM, isSoft ? 1.0f / stiffness : 0.0f, axis);
}

} // namespace

void JointLimit::Describe(TypeBuilder<JointLimit>& type)
{
    type.Field("limit", &JointLimit::limit)
        .Field("bounciness", &JointLimit::bounciness)
        .Field("contactDistance", &JointLimit::contactDistance);
}

void JointSpring::Describe(TypeBuilder<JointSpring>& type)
{
    type.Field("spring", &JointSpring::spring).Field("damper", &JointSpring::damper);
}

void CharacterJoint::Describe(TypeBuilder<CharacterJoint>& type)
{
    type.Base<Joint>()
        .Field("axis", &CharacterJoint::axis)
        .Field("swingAxis", &CharacterJoint::swingAxis)
        .Field("lowTwistLimit", &CharacterJoint::lowTwistLimit)
        .Field("highTwistLimit", &CharacterJoint::highTwistLimit)
        .Field("twistLimitSpring", &CharacterJoint::twistLimitSpring)
        .Field("swing1Limit", &CharacterJoint::swing1Limit)
        .Field("swing2Limit", &CharacterJoint::swing2Limit)
        .Field("swingLimitSpring", &CharacterJoint::swingLimitSpring)
        .Field("enableProjection", &CharacterJoint::enableProjection)
        .Field("projectionDistance", &CharacterJoint::projectionDistance)
        .Field("projectionAngle", &CharacterJoint::projectionAngle)
        .Field("enablePreprocessing", &CharacterJoint::enablePreprocessing);
}

Quaternion CharacterJoint::AxesRotation() const
{
    // Brings x onto the twist axis and y onto the swing axis.
    return Quaternion::LookRotation(Cross(axis, swingAxis), Cross(Cross(axis, swingAxis), axis));
}

void CharacterJoint::Limit(btGeneric6DofSpring2Constraint& constraint) const
{
    constraint.setLinearLowerLimit({0, 0, 0});
    constraint.setLinearUpperLimit({0, 0, 0});
    // The library measures the connected body against this one, so the signs change.
    LimitTurn(constraint, Twist, -highTwistLimit.limit, -lowTwistLimit.limit,
              highTwistLimit.bounciness, twistLimitSpring);
    LimitTurn(constraint, Swing1, -swing1Limit.limit, swing1Limit.limit, swing1Limit.bounciness,
              swingLimitSpring);
    LimitTurn(constraint, Swing2, -swing2Limit.limit, swing2Limit.limit, swing2Limit.bounciness,
              swingLimitSpring);
}

} // namespace engine
