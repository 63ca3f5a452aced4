/*
 * Starts unrotated whenever it is enabled, then closes part of the gap to the wheel's world
 * rotation in each frame: at the default speed and 60 frames per second, about a thirtieth.
 */
#include "game/boats/BoatWheelCoursIndicator.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

void BoatWheelCoursIndicator::Describe(engine::TypeBuilder<BoatWheelCoursIndicator>& type)
{
    type.Field("wheelTrans", &BoatWheelCoursIndicator::wheelTrans)
        .Field("lerpSpeed", &BoatWheelCoursIndicator::lerpSpeed);
}

void BoatWheelCoursIndicator::OnEnable()
{
    Transform().SetRotation({});
}

void BoatWheelCoursIndicator::OnFrame()
{
    Transform().SetRotation(engine::Lerp(Transform().Rotation(), wheelTrans->Rotation(),
                                         engine::Time::Delta() * lerpSpeed));
}
