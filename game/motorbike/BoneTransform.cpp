/*
 * Each frame puts the object at the target's position, scaled axis by axis, and scales its own
 * angles; as that repeats on the result, only factors of 0 and 1 hold a turn steady.
 */
#include "game/motorbike/BoneTransform.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

void BoneTransform::Describe(engine::TypeBuilder<BoneTransform>& type)
{
    type.Field("targetTransform", &BoneTransform::targetTransform)
        .Field("positionAxis", &BoneTransform::positionAxis)
        .Field("rotationAxis", &BoneTransform::rotationAxis);
}

void BoneTransform::OnFrame()
{
    Transform().SetPose(targetTransform->Position().Scaled(positionAxis),
                        engine::Quaternion::Euler(Transform().EulerAngles().Scaled(rotationAxis)));
}
