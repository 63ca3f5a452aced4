#pragma once

#include "engine/core/Quaternion.h"
#include "engine/core/Ref.h"
#include "engine/scene/Transform.h"

#include <array>

namespace engine
{

class SceneObject;

/// The bones of a human figure that can be placed by hand. The objects of a figure have these
/// names.
enum class Bone
{
    Hips,
    Spine,
    Head,
    LeftUpperArm,
    LeftLowerArm,
    LeftHand,
    RightUpperArm,
    RightLowerArm,
    RightHand,
    LeftUpperLeg,
    LeftLowerLeg,
    LeftFoot,
    RightUpperLeg,
    RightLowerLeg,
    RightFoot,
    Count
};

enum class Limb
{
    LeftHand,
    RightHand,
    LeftFoot,
    RightFoot,
    Count
};

/// The bones of one figure. Any of them may be missing; what needs them then does nothing.
class Skeleton
{
public:
    Skeleton() = default;

    /// Finds the bones below the figure, and notes how they rest.
    explicit Skeleton(SceneObject& figure);

    Transform* Find(Bone bone) const { return bones[static_cast<std::size_t>(bone)].Get(); }

    /// Turns all bones back to how they rested at first.
    void Rest();

    /// Bends an arm or leg so that its hand or foot comes to a point, or as near as it can.
    /// @param weight 0 leaves the limb as it is, 1 brings it all the way
    void Reach(Limb limb, const Vector3& point, float weight);

    /// Turns a hand or foot.
    void Turn(Limb limb, const Quaternion& rotation, float weight);

    /// Turns the head towards a point, as far as a neck allows.
    void LookAt(const Vector3& point, float weight);

private:
    static constexpr std::size_t count = static_cast<std::size_t>(Bone::Count);

    Ref<Transform> root;
    std::array<Ref<Transform>, count> bones;
    std::array<Quaternion, count> resting;
    Quaternion headInFigure; ///< how the head rests, as seen from the figure
};

} // namespace engine
