/*
 * Fills chains of points with vehicles once a level's vehicle has loaded, and clears them again
 * when the level restarts or ends. Points, groups and level data have to be registered by then.
 * HandleVehicleLoaded links the points, collects those where cars may start, builds the pool if
 * there is none yet and hands out vehicles as spawnMode says. A vehicle is either free in
 * vehiclesInstances, sorted by type, or on the road in ActiveCars; SpawnVehicle and DisableVehicle
 * move it across. HandlePathFinished sends it round again or back to the pool.
 */
#include "game/traffic/pointchain/TrafficManager.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"
#include "game/traffic/lanegraph/TrafficUtils.h"
#include "game/traffic/pointchain/RouteWrapperTrafficOld.h"
#include "game/traffic/pointchain/TrafficCarBehaviour.h"

#include <cmath>

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Traffic_v2::TrafficUtils;
using PointType = VorurazIvoz::Traffic::TrafficPoint::TrafficPointType;

namespace VorurazIvoz::Traffic
{

void Describe(engine::TypeBuilder<TrafficManager::InitialSpawnMode>& type)
{
    using Mode = TrafficManager::InitialSpawnMode;
    type.Value("PrioritizedEvenSpread", Mode::PrioritizedEvenSpread)
        .Value("CompleteRandom", Mode::CompleteRandom)
        .Value("PrioritizedRandom", Mode::PrioritizedRandom);
}

// ActiveCars is public too but not listed, as it is filled while the level runs.
void TrafficManager::Describe(engine::TypeBuilder<TrafficManager>& type)
{
    type.Field("spawnMode", &TrafficManager::spawnMode)
        .Field("useNewTrafficCars", &TrafficManager::useNewTrafficCars)
        .Field("enable3d", &TrafficManager::enable3d)
        .Field("vehicleData", &TrafficManager::vehicleData);
}

engine::Ref<TrafficManager> TrafficManager::Instance()
{
    static engine::Ref<TrafficManager> found;
    // A failed search is not remembered, so each call tries again until a manager turns up. It is
    // stored before InstanceLoaded is raised, so a listener that calls Instance gets it at once.
    if (found == nullptr && engine::World::Exists())
    {
        found = engine::Find<TrafficManager>();
        if (found != nullptr)
        {
            InstanceLoaded();
        }
    }
    return found;
}

void TrafficManager::OnCreate()
{
    StartRoutine(FollowLevel());
}

engine::Routine TrafficManager::FollowLevel()
{
    // Called for its effect: InstanceLoaded is raised even if nobody else has asked for the
    // manager yet.
    Instance();
    while (GameManager::Instance() == nullptr)
    {
        co_await engine::NextFrame();
    }
    GameManager& level = *GameManager::Instance();
    level.VehicleLoaded.Add(this, &TrafficManager::HandleVehicleLoaded);
    // These three events all just clear the road; only VehicleLoaded fills it.
    level.LevelPreload.Add(this, &TrafficManager::HandleGameRestart);
    level.GameRestart.Add(this, &TrafficManager::HandleGameRestart);
    level.GameFinished.Add(this, &TrafficManager::HandleGameRestart);
}

// Takes the first slot that is empty or has the same id, so a group that replaces another keeps
// its place in the order. Slots can be null, which the loops over trafficGroups check for.
void TrafficManager::RegisterGroup(TrafficGroup& group)
{
    for (engine::Ref<TrafficGroup>& present : trafficGroups)
    {
        if (present == nullptr || present->id == group.id)
        {
            present = &group;
            return;
        }
    }
    trafficGroups.push_back(&group);
}

void TrafficManager::RemoveData(const TrafficGroupsDataElement& data)
{
    // Data that has already been replaced by newer data must not clear the newer one when it goes.
    if (currentTrafficData == &data)
    {
        currentTrafficData = nullptr;
    }
}

engine::Ref<TrafficGroup> TrafficManager::FindGroup(int id) const
{
    const auto found =
        std::find_if(trafficGroups.begin(), trafficGroups.end(),
                     [id](const auto& group) { return group != nullptr && group->id == id; });
    return found != trafficGroups.end() ? *found : nullptr;
}

void TrafficManager::HandleVehicleLoaded()
{
    // The next step of a level comes without an end of the last one.
    HandleGameRestart();
    // Has to come before CollectSpawnPoints, which reads the point lists that are filled here.
    InitControlPoints();
    Points spawnPoints = CollectSpawnPoints();
    if (spawnPoints.empty())
    {
        engine::LogInfo("NO SPAWN POINTS FOUND");
    }
    else
    {
        // The exchange returns the old value, so the pool is built at the first level that has
        // spawn points and used again by later ones.
        if (!std::exchange(isPoolBuilt, true))
        {
            CreateVehiclePool();
        }
        SpawnVehicles(std::move(spawnPoints));
    }
    // Raised even when no spawn point was found, so listeners are not left waiting.
    WaypointsLoaded();
}

void TrafficManager::HandleGameRestart()
{
    // Ends because DisableVehicle takes the vehicle out of ActiveCars. A loop over the list itself
    // would break, as it shrinks at each step.
    while (!ActiveCars.empty())
    {
        DisableVehicle(*ActiveCars.front());
    }
}

// --- The chains

void TrafficManager::InitControlPoints()
{
    if (currentTrafficData == nullptr)
    {
        // Only a warning: the chains are still linked, just without the level's data.
        engine::LogWarning("Traffic data not found in level");
    }
    for (const engine::Ref<TrafficGroup>& group : trafficGroups)
    {
        if (group == nullptr)
        {
            continue;
        }
        // Built anew for each level from the registered points, so nothing is left of points that
        // have gone.
        group->points.clear();
        std::copy_if(registeredPoints.begin(), registeredPoints.end(),
                     std::back_inserter(group->points),
                     [&](const auto& point) { return point->group == group->id; });
        // Indexes may have gaps, as only their order counts: 0, 5 and 9 become neighbours. Points
        // with equal indexes stay in the order of their registration.
        std::stable_sort(group->points.begin(), group->points.end(),
                         [](const auto& a, const auto& b) { return a->index < b->index; });
        SetWaypoints(*group);
    }
}

void TrafficManager::SetWaypoints(TrafficGroup& group) const
{
    const std::size_t count = group.points.size();
    for (std::size_t index = 0; index < count; ++index)
    {
        TrafficPoint& point = *group.points[index];
        point.TrafficGroup = &group;
        if (currentTrafficData != nullptr)
        {
            currentTrafficData->ApplyTrafficPointData(point);
        }
        // A closed chain of points 0, 1, 2 leads from 2 back to 0, and the one before 0 is 2. A
        // single point stays without neighbours, or it would be linked to itself.
        const bool closes = group.isClosed && count > 1;
        const bool isLast = index + 1 == count;
        point.trafficPointNext = !isLast  ? group.points[index + 1]
                                 : closes ? group.points.front()
                                          : nullptr;
        point.trafficPointPrevious = index > 0 ? group.points[index - 1]
                                     : closes  ? group.points.back()
                                               : nullptr;
        // Comes last, when the point has its group, the level's data and both links. The following
        // points of an open chain have not had their turn yet.
        point.InitPointParameters();
    }
}

// The result runs group by group and by index within each, an order that SpawnEvenSpread needs to
// spread cars along a chain.
TrafficManager::Points TrafficManager::CollectSpawnPoints() const
{
    Points spawnPoints;
    for (const engine::Ref<TrafficGroup>& group : trafficGroups)
    {
        if (group != nullptr)
        {
            std::copy_if(
                group->points.begin(), group->points.end(), std::back_inserter(spawnPoints),
                [](const auto& point) { return point->pointType != PointType::RegularPoint; });
        }
    }
    return spawnPoints;
}

// --- The cars

void TrafficManager::CreateVehiclePool()
{
    for (const Traffic_v2::Pool::TrafficVehiclePoolData& data : vehicleData)
    {
        // Without a size for this device, no vehicles of this entry are made.
        const int size = Traffic_v2::Pool::SizeOnThisDevice(data, vehicleData).value_or(0);
        for (int number = 0; number < size; ++number)
        {
            // Made as a child of the manager, because VehicleOf climbs up to exactly that level.
            engine::SceneObject& vehicle = engine::Instantiate(*data.vehicleMoldin, &Transform());
            vehicle.SetActive(false);
            // The type is set only on the simple cars. Those of the lane graph bring their own,
            // which has to equal data.vehicleType, since DisableVehicle sorts them back by it.
            if (useNewTrafficCars)
            {
                vehicle.GetComponentInChildren<RouteWrapperTrafficOld>(true)->onPathEnd.Add(
                    this, &TrafficManager::HandlePathFinished);
            }
            else
            {
                const auto car = vehicle.GetComponentInChildren<TrafficVehicle>(true);
                car->VehicleType = data.vehicleType;
                car->PathFinished.Add(this, &TrafficManager::HandlePathFinished);
            }
            vehiclesInstances[data.vehicleType].push_back(&vehicle);
        }
    }
}

std::size_t TrafficManager::FreeVehicles() const
{
    std::size_t count = 0;
    for (const auto& [type, vehicles] : vehiclesInstances)
    {
        count += vehicles.size();
    }
    return count;
}

// Draws among the types, not the vehicles: with nine free of one type and one of another, each
// type has an even chance. This relies on SpawnVehicle removing empty lists, so that a type in the
// map has a vehicle to give, and on Int leaving out its upper bound.
std::optional<TrafficVehicleType> TrafficManager::GetRandomAvailableVehicleType() const
{
    if (vehiclesInstances.empty())
    {
        return {};
    }
    const int chosen = TrafficUtils::Random().Int(0, static_cast<int>(vehiclesInstances.size()));
    return std::next(vehiclesInstances.begin(), chosen)->first;
}

template <class Choice>
void TrafficManager::SpawnOn(Points& points, Choice isChosen)
{
    // Those that want a kind of their own choose first.
    for (const VehicleSpawningMode mode :
         {VehicleSpawningMode::SpecificVehicle, VehicleSpawningMode::RandomVehicle})
    {
        // The test does the work as well: it spawns on a chosen point and then reports it for
        // removal.
        std::erase_if(points, [&](const engine::Ref<TrafficPoint>& point) {
            if (point->vehicleSpawningMode != mode || !isChosen(*point))
            {
                return false;
            }
            SpawnVehicle(mode == VehicleSpawningMode::SpecificVehicle
                             ? point->trafficVehicleType
                             : GetRandomAvailableVehicleType(),
                         *point);
            // The point is used up even if no vehicle was free for it, so later rounds do not give
            // it one of another type.
            return true;
        });
    }
}

// Order matters because the pool may run dry: certain spawn points are served first, then chains
// with a triggered start, then the rest. CompleteRandom skips both of these rounds. The list is
// taken by value since it is used up here.
void TrafficManager::SpawnVehicles(Points points)
{
    if (spawnMode != InitialSpawnMode::CompleteRandom)
    {
        SpawnOn(points, [](const TrafficPoint& point) {
            return point.pointType == PointType::CertainSpawnPoint;
        });
        SpawnOn(points, [](const TrafficPoint& point) {
            return point.TrafficGroup->groupType == TrafficGroup::TrafficGroupType::TriggeredStart;
        });
    }
    if (spawnMode == InitialSpawnMode::PrioritizedEvenSpread)
    {
        SpawnEvenSpread(std::move(points));
        return;
    }
    if (spawnMode == InitialSpawnMode::PrioritizedRandom)
    {
        SpawnOn(points, [](const TrafficPoint& point) {
            return point.vehicleSpawningMode == VehicleSpawningMode::SpecificVehicle;
        });
    }
    // Here the type is random even for a point that names a specific one. The loop ends when
    // either points or vehicles run out.
    while (!points.empty() && FreeVehicles() > 0)
    {
        const auto chosen =
            points.begin() + TrafficUtils::Random().Int(0, static_cast<int>(points.size()));
        SpawnVehicle(GetRandomAvailableVehicleType(), **chosen);
        points.erase(chosen);
    }
}

void TrafficManager::SpawnEvenSpread(Points points)
{
    const std::size_t available = FreeVehicles();
    // With enough vehicles each point gets one. An empty list ends here too, which keeps the
    // division by points.size() below from meeting zero.
    if (available >= points.size())
    {
        for (const engine::Ref<TrafficPoint>& point : points)
        {
            SpawnVehicle(GetRandomAvailableVehicleType(), *point);
        }
        return;
    }
    std::vector<Points> chains;
    for (const engine::Ref<TrafficPoint>& point : points)
    {
        const auto chain = std::find_if(chains.begin(), chains.end(), [&](const Points& other) {
            return other.front()->group == point->group;
        });
        // Points are appended as they come, so each chain stays sorted by index.
        chain != chains.end() ? chain->push_back(point) : chains.push_back({point});
    }
    std::stable_sort(chains.begin(), chains.end(),
                     [](const Points& a, const Points& b) { return a.size() > b.size(); });

    // Each gets its share; what is left over goes to the longest.
    std::vector<std::size_t> quotas;
    std::size_t left = available;
    for (const Points& chain : chains)
    {
        const float share = static_cast<float>(chain.size()) / static_cast<float>(points.size());
        // Rounded down, so some vehicles may be left over. Five vehicles for chains of 4, 2 and 2
        // points give shares of 2.5, 1.25 and 1.25, thus quotas of 2, 1 and 1 with one left.
        quotas.push_back(static_cast<std::size_t>(share * static_cast<float>(available)));
        left -= quotas.back();
    }
    for (std::size_t index = 0; index < chains.size(); ++index)
    {
        // Gives one of the rest to each chain from the front, which are the longest after sorting.
        // In the example the quotas become 3, 1 and 1, again five in all. A quota of 0 makes step
        // infinite, but then the loop below does not run.
        const std::size_t quota = quotas[index] + (index < left ? 1 : 0);
        const Points& chain = chains[index];
        const float step = static_cast<float>(chain.size()) / static_cast<float>(quota);
        for (std::size_t number = 0; number < quota; ++number)
        {
            // Rounds to the nearest point: 3 cars on 4 points make a step of 1.33, so 0, 1.33 and
            // 2.67 lead to points 0, 1 and 3.
            const auto place =
                static_cast<std::size_t>(std::nearbyint(step * static_cast<float>(number)));
            if (place < chain.size())
            {
                SpawnVehicle(GetRandomAvailableVehicleType(), *chain[place]);
            }
        }
    }
}

// Does nothing without a type or when no vehicle of that type is free, so callers need not check
// first.
void TrafficManager::SpawnVehicle(std::optional<TrafficVehicleType> type, TrafficPoint& point)
{
    const auto pool = type ? vehiclesInstances.find(*type) : vehiclesInstances.end();
    if (pool == vehiclesInstances.end())
    {
        return;
    }
    // Taken from the front while DisableVehicle adds at the back, so vehicles of a type take
    // turns. The reference is copied before its entry is erased.
    const Vehicle vehicle = pool->second.front();
    pool->second.erase(pool->second.begin());
    if (pool->second.empty())
    {
        vehiclesInstances.erase(pool);
    }
    ActiveCars.push_back(vehicle);
    // Placed while still inactive, so the vehicle does not show up where it last stood.
    PlaceSpawnedVehicle(*vehicle, point);
    vehicle->SetActive(true);
}

void TrafficManager::PlaceSpawnedVehicle(engine::SceneObject& vehicle, TrafficPoint& point) const
{
    // Relies on SetWaypoints, which gave the point its group. HandlePathFinished comes here as
    // well, with a vehicle that is already active.
    TrafficGroup& group = *point.TrafficGroup;
    if (!useNewTrafficCars)
    {
        vehicle.GetComponentInChildren<TrafficVehicle>(true)->InitVehicle(group.drivingDirection,
                                                                          point);
        return;
    }
    vehicle.GetComponentInChildren<RouteWrapperTrafficOld>(true)->InitRoute(point, group);
    const auto car = vehicle.GetComponentInChildren<Traffic_v2::TrafficCarBehaviour>(true);
    car->Triggered = false; // it waits again after each round
    car->Init(group.groupType == TrafficGroup::TrafficGroupType::TriggeredStart);
}

// Expects a vehicle that is on the road: one that is already free would be listed in the pool a
// second time.
void TrafficManager::DisableVehicle(engine::SceneObject& vehicle)
{
    vehicle.SetActive(false);
    TrafficVehicleType type{};
    if (useNewTrafficCars)
    {
        const auto car = vehicle.GetComponentInChildren<Traffic_v2::TrafficCarBehaviour>(true);
        type = car->vehicleType;
        car->DisableCar();
    }
    else
    {
        const auto car = vehicle.GetComponentInChildren<TrafficVehicle>(true);
        type = car->VehicleType;
        car->LeaveRoad();
    }
    std::erase(ActiveCars, &vehicle);
    // Brings back the type's entry if SpawnVehicle had removed it with its last vehicle.
    vehiclesInstances[type].push_back(&vehicle);
}

// Climbs until the parent is the manager, or until there is no parent. A car that sits directly
// below the manager is its own vehicle.
engine::SceneObject& TrafficManager::VehicleOf(const engine::SceneObject& car) const
{
    engine::Transform* instance = &car.Transform();
    while (instance->Parent() != nullptr && instance->Parent() != &Transform())
    {
        instance = instance->Parent().Get();
    }
    return instance->Object();
}

// With any other respawn mode than these two the vehicle is left as it is. One that goes round
// again stays in ActiveCars and does not pass through the pool.
void TrafficManager::HandlePathFinished(engine::SceneObject& car, TrafficPoint& point)
{
    engine::SceneObject& vehicle = VehicleOf(car);
    TrafficGroup& group = *point.TrafficGroup;
    if (group.respawnMode == TrafficGroup::RespawnMode::OneShotDespawn)
    {
        DisableVehicle(vehicle);
    }
    else if (group.respawnMode == TrafficGroup::RespawnMode::Continuous)
    {
        // Cars of the lane graph drive towards the first point, whatever the direction.
        const bool startsAtFirst =
            !useNewTrafficCars && group.drivingDirection == DrivingDirection::Ordered;
        // Simple cars start at the first point when driving in order and at the last one
        // otherwise; those of the lane graph start at the last in both cases.
        PlaceSpawnedVehicle(vehicle, startsAtFirst ? *group.points.front() : *group.points.back());
    }
}

} // namespace VorurazIvoz::Traffic
