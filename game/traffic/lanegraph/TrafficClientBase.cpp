/*
 * Registers frontStopOffset as a field and takes the transform's position at creation as the car's
 * first CarPosition.
 */
#include "game/traffic/lanegraph/TrafficClientBase.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

namespace VorurazIvoz::Traffic_v2
{

void TrafficClientBase::Describe(engine::TypeBuilder<TrafficClientBase>& type)
{
    type.Field("frontStopOffset", &TrafficClientBase::frontStopOffset);
}

void TrafficClientBase::OnCreate()
{
    CarPosition = Transform().Position();
}

} // namespace VorurazIvoz::Traffic_v2
