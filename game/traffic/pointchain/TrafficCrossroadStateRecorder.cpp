/*
 * Registers the values of a crossroad that a rewind must restore, each with a way to read and to
 * write it. A crossroad with lights keeps its cars in a list of its own, so it is looked for
 * first.
 */
#include "game/traffic/pointchain/TrafficCrossroadStateRecorder.h"

#include "engine/scene/SceneObject.h"

namespace VorurazIvoz::Traffic
{

void TrafficCrossroadStateRecorder::OnCreate()
{
    if (const auto lights = GetComponent<TrafficLightCrossroad>())
    {
        // The return type is spelled out, as the lambda would otherwise return a copy of the list.
        values.Add(
            state.carsAtLights,
            [lights]() -> const CarsAtLights& { return lights->carOnCrossroadInfo; },
            [lights](const CarsAtLights& cars) { lights->carOnCrossroadInfo = cars; });
        values.Add(
            state.phase, [lights] { return lights->CurrentPhase(); },
            [lights](const TrafficLightCrossroad::Phase& phase) { lights->ShowPhase(phase); });
    }
    else
    {
        const auto crossroad = GetComponent<TrafficCrossroad>();
        values.Add(
            state.cars, [crossroad]() -> const Cars& { return crossroad->carsOnCrossroad; },
            [crossroad](const Cars& cars) { crossroad->carsOnCrossroad = cars; });
    }
    RegisterAlways();
}

} // namespace VorurazIvoz::Traffic
