/*
 * Binds the trigger's visited flag to one tracked value; the trigger is fetched first, because the
 * tracked field is reached through that reference.
 */
#include "game/traffic/lanegraph/TrafficGroupTriggerStateRecorder.h"

#include "game/traffic/lanegraph/TrafficGroupTrigger.h"

using VorurazIvoz::Traffic_v2::TrafficGroupTrigger;

namespace GameStateRecording
{

void TrafficGroupTriggerStateRecorder::OnCreate()
{
    trafficGroupTrigger = GetComponent<TrafficGroupTrigger>();
    values.AddField(trafficGroupTriggerState.wasVisited, trafficGroupTrigger,
                    &TrafficGroupTrigger::wasVisited);
    RegisterIfAllowed();
}

} // namespace GameStateRecording
