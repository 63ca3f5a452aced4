/*
 * Hands the crossing's car lists to the rewind as a single tracked value, so waiting and crossing
 * cars are put back together.
 */
#include "game/traffic/lanegraph/TrafficCrossingStateRecorder.h"

#include "engine/scene/SceneObject.h"

namespace VorurazIvoz::Traffic_v2
{

void TrafficCrossingStateRecorder::OnCreate()
{
    crossing = GetComponent<TrafficCrossing>();
    values.Add(
        state.cars, [this]() -> const TrafficCrossing::Sides& { return crossing->Cars(); },
        [this](const TrafficCrossing::Sides& cars) { crossing->SetCars(cars); });
    RegisterAlways();
}

} // namespace VorurazIvoz::Traffic_v2
