/*
 * Puts the traffic's types into the registry in one run of Add calls, all under the module name
 * "Game". Two traffic systems stand side by side here, Traffic_v2 and Traffic. Both have a
 * TrafficManager, a TrafficPoint and a TrafficCarBehaviour, so it is the namespace that decides
 * which class a line means. The function holds no state of its own; what it adds goes into the
 * registry of the caller.
 */
#include "game/traffic/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/traffic/Bystander.h"
#include "game/traffic/guidance/GPSCameraPlayer.h"
#include "game/traffic/guidance/GPSMapCursor.h"
#include "game/traffic/guidance/GPSMapGetTarget.h"
#include "game/traffic/guidance/GPSMapNames.h"
#include "game/traffic/guidance/GPSMapUITmp.h"
#include "game/traffic/guidance/GPSMarker.h"
#include "game/traffic/guidance/GPSMiniMap.h"
#include "game/traffic/guidance/GPSPath.h"
#include "game/traffic/guidance/GuidanceTargets.h"
#include "game/traffic/guidance/MissionRoad.h"
#include "game/traffic/guidance/TrafficGPS.h"
#include "game/traffic/guidance/WaypointArrow.h"
#include "game/traffic/lanegraph/NewTrafficCarStateRecorder.h"
#include "game/traffic/lanegraph/PedestrianBehaviour.h"
#include "game/traffic/lanegraph/PedestrianManager.h"
#include "game/traffic/lanegraph/PedestrianStateRecorder.h"
#include "game/traffic/lanegraph/RouteWrapperTraffic_v2.h"
#include "game/traffic/lanegraph/TrafficCarAntiRollBar.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"
#include "game/traffic/lanegraph/TrafficCarBody.h"
#include "game/traffic/lanegraph/TrafficCarVisualUpdate.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"
#include "game/traffic/lanegraph/TrafficCrossingStateRecorder.h"
#include "game/traffic/lanegraph/TrafficGroupTrigger.h"
#include "game/traffic/lanegraph/TrafficGroupTriggerStateRecorder.h"
#include "game/traffic/lanegraph/TrafficManager.h"
#include "game/traffic/lanegraph/TrafficPoint.h"
#include "game/traffic/lanegraph/TrafficRoad.h"
#include "game/traffic/lanegraph/TrafficRouteContainer.h"
#include "game/traffic/lanegraph/TrafficRouteSerializer.h"
#include "game/traffic/pointchain/RouteWrapperTrafficOld.h"
#include "game/traffic/pointchain/TrafficCarStateRecorder.h"
#include "game/traffic/pointchain/TrafficCrossroadStateRecorder.h"
#include "game/traffic/pointchain/TrafficLightCrossroad.h"
#include "game/traffic/pointchain/TrafficManager.h"
#include "game/traffic/pointchain/TrafficRaycastManager.h"
#include "game/traffic/roadrules/GPSPlayerCar.h"
#include "game/traffic/roadrules/Sign.h"
#include "game/traffic/roadrules/SignStateRecorder.h"

// There is no branch in here, so one call brings in the types of both traffic systems, whichever
// of them a level uses.
void RegisterTrafficTypes(engine::TypeRegistry& types)
{
    using namespace VorurazIvoz;
    // The using directive above lets Traffic_v2 and Traffic stand without VorurazIvoz in front. A
    // namespace of either name at global scope would make these lines ambiguous.
    constexpr std::string_view module = "Game";
    // This enum belongs to TrafficCommon and so to neither system. Having no static members, it is
    // described by a free function in its own namespace, where Bystander has a static Describe.
    types.Add<TrafficCommon::TrafficVehicleType>(module);
    types.Add<Bystander>(module);

    types.Add<Traffic_v2::CrossroadSide>(module);
    types.Add<Traffic_v2::Direction>(module);
    types.Add<Traffic_v2::PavementConnectionType>(module);
    types.Add<Traffic_v2::PointType>(module);
    types.Add<Traffic_v2::PreferedVehicle>(module);
    types.Add<Traffic_v2::RoadEndAction>(module);
    types.Add<Traffic_v2::RouteType>(module);
    types.Add<Traffic_v2::SpawnType>(module);
    // LightState is nested in TrafficCrossing, which has its own line further down; the two are
    // added separately.
    types.Add<Traffic_v2::TrafficCrossing::LightState>(module);
    types.Add<Traffic_v2::TrafficLine>(module);
    types.Add<Traffic_v2::TransitionType>(module);

    types.Add<Traffic_v2::GPSCameraPlayer>(module);
    types.Add<Traffic_v2::GPSMapCursor>(module);
    types.Add<Traffic_v2::GPSMapGetTarget>(module);
    types.Add<Traffic_v2::GPSMapNames>(module);
    types.Add<Traffic_v2::GPSMapUITmp>(module);
    types.Add<Traffic_v2::GPSMarker>(module);
    // The base GPSMarker is named in this type's Describe, and both have a line here.
    types.Add<Traffic_v2::GPSMarkerPlayer>(module);
    types.Add<Traffic_v2::GPSMiniMap>(module);
    types.Add<Traffic_v2::GPSPath>(module);
    types.Add<Traffic_v2::GPSPlayerCar>(module);
    types.Add<Traffic_v2::SetTargetOnVehicleLoaded>(module);
    types.Add<Traffic_v2::SetTargetOnWaypointsFinish>(module);
    types.Add<Traffic_v2::MissionRoad>(module);
    types.Add<Traffic_v2::SetTargetToNextGoal>(module);
    types.Add<Traffic_v2::TrafficGPS>(module);
    // WaypointArrow is outside Traffic_v2, unlike the guidance types above it.
    types.Add<WaypointArrow>(module);

    // The signs are in neither traffic namespace. Sign and its nested SignState are again added
    // one by one.
    types.Add<NoEntrySign>(module);
    types.Add<Sign>(module);
    types.Add<Sign::SignState>(module);
    types.Add<SignEndLineTrigger>(module);
    types.Add<SignStartLineTrigger>(module);
    types.Add<SignStateRecorder>(module);
    types.Add<SignStop>(module);

    types.Add<Traffic_v2::Connection>(module);
    types.Add<Traffic_v2::GroupConnection>(module);
    // Not to be confused with Traffic::TrafficCarStateRecorder below, which is a different type
    // for the other system.
    types.Add<Traffic_v2::NewTrafficCarStateRecorder>(module);
    types.Add<Traffic_v2::PedestrianBehaviour>(module);
    types.Add<Traffic_v2::PedestrianManager>(module);
    types.Add<Traffic_v2::PedestrianStateRecorder>(module);
    types.Add<Traffic_v2::Pool::PedestrianPool>(module);
    types.Add<Traffic_v2::Pool::PedestrianPoolData>(module);
    types.Add<Traffic_v2::Pool::TrafficVehiclePoolData>(module);
    types.Add<Traffic_v2::Pool::VehiclePool>(module);
    types.Add<Traffic_v2::RouteWrapperTraffic_v2>(module);
    types.Add<Traffic_v2::SpawnPoint>(module);
    types.Add<Traffic_v2::TrafficCarAntiRollBar>(module);
    // Writing Traffic:: here by mistake would still compile, as that class exists too: it would
    // then be added twice, and this one left out. The same holds for TrafficManager and
    // TrafficPoint.
    types.Add<Traffic_v2::TrafficCarBehaviour>(module);
    types.Add<Traffic_v2::TrafficCarBody>(module);
    types.Add<Traffic_v2::TrafficCarVisualUpdate>(module);
    types.Add<Traffic_v2::TrafficCrossing>(module);
    types.Add<Traffic_v2::TrafficCrossingStateRecorder>(module);
    types.Add<Traffic_v2::TrafficGroupTrigger>(module);
    // This recorder is in GameStateRecording, while the trigger it is named after is in
    // Traffic_v2.
    types.Add<GameStateRecording::TrafficGroupTriggerStateRecorder>(module);
    types.Add<Traffic_v2::TrafficLineGroup>(module);
    types.Add<Traffic_v2::TrafficManager>(module);
    types.Add<Traffic_v2::TrafficPoint>(module);
    types.Add<Traffic_v2::TrafficPointData>(module);
    types.Add<Traffic_v2::TrafficRoad>(module);
    types.Add<Traffic_v2::TrafficRoadControlPoint>(module);
    types.Add<Traffic_v2::TrafficRoadPreset>(module);
    types.Add<Traffic_v2::TrafficRoute>(module);
    types.Add<Traffic_v2::TrafficRouteContainer>(module);
    types.Add<Traffic_v2::TrafficRouteSerializer>(module);
    // The container is added as a type of its own, apart from the TrafficRoute its elements point
    // to. The template argument is the exact type, so a vector with another kind of pointer would
    // be a different one.
    types.Add<std::vector<std::shared_ptr<Traffic_v2::TrafficRoute>>>(module);

    // From here on come the types of the Traffic namespace, the older traffic under which
    // TrafficVehicleType also had its former name.
    types.Add<Traffic::CurveData>(module);
    types.Add<Traffic::DrivingDirection>(module);
    types.Add<Traffic::HandlesLock>(module);
    types.Add<Traffic::RendererVisibleCheck>(module);
    types.Add<Traffic::RouteWrapperTrafficOld>(module);
    types.Add<Traffic::TrafficCarBehaviour>(module);
    types.Add<Traffic::TrafficCarStateRecorder>(module);
    types.Add<Traffic::TrafficCrossroad>(module);
    types.Add<Traffic::TrafficCrossroadCollider>(module);
    types.Add<Traffic::TrafficCrossroadStateRecorder>(module);
    types.Add<Traffic::TrafficGroup>(module);
    // Both enums of TrafficGroup are reached through the class, so they move with it if it is
    // renamed.
    types.Add<Traffic::TrafficGroup::RespawnMode>(module);
    types.Add<Traffic::TrafficGroup::TrafficGroupType>(module);
    types.Add<Traffic::TrafficGroupsDataElement>(module);
    types.Add<Traffic::TrafficLightCrossroad>(module);
    types.Add<Traffic::TrafficLightCrossroad::LightChangeType>(module);
    types.Add<Traffic::TrafficLightCrossroadHelper>(module);
    types.Add<Traffic::TrafficManager>(module);
    // Belongs to the manager of Traffic; the one of Traffic_v2 is a separate class.
    types.Add<Traffic::TrafficManager::InitialSpawnMode>(module);
    types.Add<Traffic::TrafficPoint>(module);
    types.Add<Traffic::TrafficPoint::PathType>(module);
    types.Add<Traffic::TrafficPoint::TrafficPointType>(module);
    types.Add<Traffic::TrafficPointsData>(module);
    types.Add<Traffic::TrafficRaycastManager>(module);
    types.Add<Traffic::VehicleSpawningMode>(module);
}
