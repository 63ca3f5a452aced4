#pragma once

#include "engine/core/Event.h"
#include "game/traffic/lanegraph/StreetPopulation.h"
#include "game/traffic/lanegraph/TrafficPool.h"

#include <map>
#include <memory>

namespace engine
{
class AudioClip;
}

namespace VorurazIvoz::Traffic_v2
{

class TrafficCarBehaviour;
class TrafficLineGroup;
class TrafficRouteContainer;
struct SpawnPoint;
struct TrafficRoute;

/// Puts traffic cars on the streets around the player, and takes them back where nobody looks.
/// Every scenery with lanes or crossings has one, also when its traffic is switched off.
class TrafficManager final : public StreetPopulation
{
public:
    static void Describe(engine::TypeBuilder<TrafficManager>& type);

    /// Null in a scenery without lanes.
    static engine::Ref<TrafficManager> Instance();

    using VehicleType = TrafficCommon::TrafficVehicleType;
    using Cars = std::vector<engine::Ref<TrafficCarBehaviour>>;

    /// Takes a car off the road.
    void DisableVehicle(TrafficCarBehaviour& car);

    /// A rewind has put a car on the road, or taken it off.
    void UpdateVehicleStatus(TrafficCarBehaviour& car, bool isActive);

    /// One of the horns; null when there are none.
    engine::Ref<engine::AudioClip> GetRandomCarHornAudio() const;

    /// How long the lights of a crossing serve two opposite sides before it is the others' turn, s;
    /// 0 where the traffic is switched off.
    float TotalLightsTimeCycle() const;

    /// A trigger has released the cars of a route, by the route's place in its container.
    engine::Event<int> GroupTriggered;

    void OnCreate() override;

    // --- Settings

    bool enabledNewTraffic = false; ///< off: there are lanes, but no cars
    std::vector<Pool::TrafficVehiclePoolData> vehicleData;
    int maxActiveCars = 20;
    int maxCarsPerGroup = 3; ///< on a lane and those that follow it, for another one to start there
    bool makeAllPointsOptional = false; ///< cars start on every driving lane, without routes
    bool spawnCarsInView = false;

    // Cars come and go in a ring around the player; m.
    float spawnOptionalCarsFromDinstance = 100.0f;
    float spawnOptionalCarsRange = 50.0f; ///< width of the ring
    float despawnDistance = 200.0f;
    float spawnDistanceToOtherCars = 15.0f;

    // Kept free around the player; half its size, m.
    float minXSpawnDistance = 5.0f;
    float minZSpawnDistance = 10.0f;

    int checkPointsPerFrame = 5; ///< spreads the search for places and for cars to take back

    // Of the crossings; s.
    float greenLightTime = 10.0f;
    float yellowLightTime = 4.0f;
    float allRedLightTime = 2.0f;
    bool allowsGoRightOnRed = true;

    std::vector<engine::Ref<engine::AudioClip>> carHorn; ///< each car takes one

    // --- Running state

    std::vector<engine::Ref<TrafficLineGroup>> trafficGroups; ///< driving lanes and guidance paths
    Cars activeTrafficCars;                                   ///< on the road
    engine::Ref<TrafficRouteContainer> trafficRoute;

private:
    using SpawnPoints = std::vector<std::shared_ptr<SpawnPoint>>;

    Ring SpawnRing() const override;
    std::size_t PlaceCount() const override { return optionalPoints.size(); }
    const engine::Vector3& PlaceAt(std::size_t place) const override;
    bool HasRoom(std::size_t place) const override;
    bool SpawnAt(std::size_t place) override;
    std::size_t ActiveCount() const override { return activeTrafficCars.size(); }
    bool TakeBackIfUnneeded(std::size_t member) override;
    void Populate() override;
    void Clear() override;

    // Routes
    void CollectSpawnPoints();
    void AddOptionalRoutes();
    void HandlePathFinished(TrafficCarBehaviour& car, std::shared_ptr<TrafficRoute> route,
                            std::shared_ptr<SpawnPoint> point);

    // Cars
    void CreateVehiclesPool();
    void CreateVehicle(const Pool::TrafficVehiclePoolData& data, const std::string& suffix);
    void SpawnCertainCars();
    VehicleType TypeFor(const SpawnPoint& point) const;
    VehicleType GetRandomAvailableVehicleType() const;

    /// Puts a car on its route: the given one, or one that is free. False when there is none, or
    /// the route cannot be used.
    bool SpawnVehicle(VehicleType type, const std::shared_ptr<SpawnPoint>& point,
                      engine::Ref<TrafficCarBehaviour> car = nullptr);

    SpawnPoints certainPoints;
    SpawnPoints optionalPoints;
    std::vector<std::shared_ptr<TrafficRoute>> optionalRoutes; ///< made by AddOptionalRoutes
    std::map<VehicleType, Cars> freeCars;
    bool isPoolBuilt = false;
};

} // namespace VorurazIvoz::Traffic_v2
