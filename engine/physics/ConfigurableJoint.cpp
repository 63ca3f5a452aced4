#include "engine/physics/ConfigurableJoint.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Bullet.h"

namespace engine
{

void JointAxis::Describe(TypeBuilder<JointAxis>& type)
{
    type.Field("isFree", &JointAxis::isFree)
        .Field("low", &JointAxis::low)
        .Field("high", &JointAxis::high)
        .Field("spring", &JointAxis::spring)
        .Field("damper", &JointAxis::damper);
}

void ConfigurableJoint::Describe(TypeBuilder<ConfigurableJoint>& type)
{
    type.Base<Joint>()
        .Field("x", &ConfigurableJoint::x)
        .Field("y", &ConfigurableJoint::y)
        .Field("z", &ConfigurableJoint::z)
        .Field("turnX", &ConfigurableJoint::turnX)
        .Field("turnY", &ConfigurableJoint::turnY)
        .Field("turnZ", &ConfigurableJoint::turnZ);
}

void ConfigurableJoint::Limit(btGeneric6DofSpring2Constraint& constraint) const
{
    // The angle about its second axis is known up to 90 degrees only, and beyond that no limit
    // holds.
    constraint.setRotationOrder(RO_YXZ);
    const JointAxis* const axes[] = {&x, &y, &z, &turnX, &turnY, &turnZ};
    for (int index = 0; index < 6; ++index)
    {
        const JointAxis& axis = *axes[index];
        const float unit = index < 3 ? 1.0f : degreesToRadians;
        // The library knows a free axis by limits the wrong way round.
        constraint.setLimit(index, axis.isFree ? 1.0f : axis.low * unit,
                            axis.isFree ? -1.0f : axis.high * unit);
        constraint.enableSpring(index, axis.spring > 0.0f || axis.damper > 0.0f);
        constraint.setStiffness(index, axis.spring);
        constraint.setDamping(index, axis.damper);
        constraint.setEquilibriumPoint(index, 0.0f);
    }
}

} // namespace engine
