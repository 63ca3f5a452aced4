#include "game/traffic/lanegraph/TrafficGroupTriggerStateRecorder.h"

#include "game/traffic/lanegraph/TrafficGroupTrigger.h"

using VorurazIvoz::Traffic_v2::TrafficGroupTrigger;

namespace GameStateRecording
{

void TrafficGroupTriggerStateRecorder::OnCreate()
{
    trafficGroupTrigger = GetComponent<TrafficGroupTrigger>();
    values.Add(
        trafficGroupTriggerState.wasVisited, [this] { return trafficGroupTrigger->wasVisited; },
        [this](bool wasVisited) { trafficGroupTrigger->wasVisited = wasVisited; });
    RegisterIfAllowed();
}

} // namespace GameStateRecording
