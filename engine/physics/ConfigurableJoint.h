#pragma once

#include "engine/physics/Joint.h"

namespace engine
{

/// What a joint allows along or about one axis: how the connected body may stand as seen from this
/// one, in m or degrees.
struct JointAxis
{
    bool isFree = false; ///< no limits
    float low = 0.0f;
    float high = 0.0f;
    float spring = 0.0f; ///< pulls back to the middle, N/m or Nm/rad
    float damper = 0.0f; ///< Ns/m or Nms/rad

    static void Describe(TypeBuilder<JointAxis>& type);
};

/// A joint whose six axes are set one by one. As it is at first it holds the bodies fast. Changes
/// are noticed once a body is awake.
class ConfigurableJoint final : public Joint
{
public:
    static void Describe(TypeBuilder<ConfigurableJoint>& type);

    /// Along the axes of this object.
    JointAxis x;
    JointAxis y;
    JointAxis z;

    /// About them; turnX up to 90 degrees to each side.
    JointAxis turnX;
    JointAxis turnY;
    JointAxis turnZ;

private:
    void Limit(btGeneric6DofSpring2Constraint& constraint) const override;
};

} // namespace engine
