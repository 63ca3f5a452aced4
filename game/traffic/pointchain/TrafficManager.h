#pragma once

#include "engine/core/Event.h"
#include "game/traffic/lanegraph/TrafficPool.h"
#include "game/traffic/pointchain/TrafficGroup.h"

#include <map>
#include <optional>

namespace VorurazIvoz::Traffic
{

/// Puts cars onto chains of points, all at once when a level begins. The scenery holds the chains;
/// the level says where cars start. The cars are simple ones that slide along, or those of the lane
/// graph, which drive.
class TrafficManager final : public engine::Component
{
public:
    enum class InitialSpawnMode : std::int32_t
    {
        PrioritizedEvenSpread = 0, ///< first where cars must be, then as many on each stretch
        CompleteRandom = 1,
        PrioritizedRandom = 2
    };

    static void Describe(engine::TypeBuilder<TrafficManager>& type);

    /// Null in a scenery without such traffic.
    static engine::Ref<TrafficManager> Instance();
    static inline engine::Event<> InstanceLoaded; ///< the manager of a scenery has been found

    void RegisterPoint(TrafficPoint& point) { registeredPoints.push_back(&point); }
    void RemovePoint(const TrafficPoint& point) { std::erase(registeredPoints, &point); }
    void RegisterGroup(TrafficGroup& group);
    void RegisterData(TrafficGroupsDataElement& data) { currentTrafficData = &data; }
    void RemoveData(const TrafficGroupsDataElement& data);

    /// Takes a car off the road.
    void Retire(const engine::SceneObject& car) { DisableVehicle(VehicleOf(car)); }

    /// Null when there is no such chain.
    engine::Ref<TrafficGroup> FindGroup(int id) const;

    /// The cars of a chain that wait for it may go.
    void OnGroupTriggered(int groupID) { GroupTriggered(groupID); }
    engine::Event<int> GroupTriggered;

    engine::Event<> WaypointsLoaded; ///< the cars of a level are on the road

    void OnCreate() override;

    // --- Settings

    InitialSpawnMode spawnMode = InitialSpawnMode::PrioritizedEvenSpread;
    bool useNewTrafficCars = false; ///< those of the lane graph
    bool enable3d = false;          ///< cars follow the height of their way
    std::vector<Traffic_v2::Pool::TrafficVehiclePoolData> vehicleData;

    std::vector<engine::Ref<engine::SceneObject>> ActiveCars; ///< on the road

private:
    using Vehicle = engine::Ref<engine::SceneObject>;
    using Points = std::vector<engine::Ref<TrafficPoint>>;

    engine::Routine FollowLevel();
    void HandleVehicleLoaded();
    void HandleGameRestart();

    // The chains
    void InitControlPoints();
    void SetWaypoints(TrafficGroup& group) const;
    Points CollectSpawnPoints() const;

    // The cars
    void CreateVehiclePool();
    std::size_t FreeVehicles() const;
    std::optional<TrafficVehicleType> GetRandomAvailableVehicleType() const;
    void SpawnVehicles(Points points);
    void SpawnEvenSpread(Points points);

    /// Serves the points that are chosen, and takes them off the list.
    template <class Choice>
    void SpawnOn(Points& points, Choice isChosen);
    void SpawnVehicle(std::optional<TrafficVehicleType> type, TrafficPoint& point);
    void PlaceSpawnedVehicle(engine::SceneObject& vehicle, TrafficPoint& point) const;
    void DisableVehicle(engine::SceneObject& vehicle);

    /// What was made of the template: the car may sit below it.
    engine::SceneObject& VehicleOf(const engine::SceneObject& car) const;
    void HandlePathFinished(engine::SceneObject& car, TrafficPoint& point);

    Points registeredPoints;
    std::vector<engine::Ref<TrafficGroup>> trafficGroups; ///< in the order of their registration
    engine::Ref<TrafficGroupsDataElement> currentTrafficData;
    std::map<TrafficVehicleType, std::vector<Vehicle>> vehiclesInstances; ///< ready, not in use
    bool isPoolBuilt = false;
};
void Describe(engine::TypeBuilder<TrafficManager::InitialSpawnMode>& type);

} // namespace VorurazIvoz::Traffic
