/*
 * Turns its object about z by the steering asked for: with maxRotation 30, a value of 0.5 gives
 * -15 degrees.
 */
#include "game/controls/SteeringIndicator.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/controls/PlayerInput.h"

void SteeringIndicator::Describe(engine::TypeBuilder<SteeringIndicator>& type)
{
    type.Field("maxRotation", &SteeringIndicator::maxRotation);
}

void SteeringIndicator::OnFrame()
{
    const float angle = maxRotation * PlayerInput::Instance().Asked("Steer");
    Transform().SetLocalEulerAngles({0.0f, 0.0f, -angle});
}
