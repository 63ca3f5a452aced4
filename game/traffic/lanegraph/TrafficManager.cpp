/*
 * Keeps a pool of cars and moves them between the free lists, sorted by vehicle type, and the list
 * of active ones. Populate gathers spawn points from the level's routes, builds the pool the first
 * time, and sets out the certain cars before the optional ones around the player. The overrides
 * for the surroundings work on indexes: a place is an index into optionalPoints, a member one into
 * activeTrafficCars. Spawning goes through SpawnVehicle and removal through DisableVehicle, and
 * both leave the lists to UpdateVehicleStatus, which keeps a car from standing in two of them.
 */
#include "game/traffic/lanegraph/TrafficManager.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/scenes/SceneSingleton.h"
#include "game/traffic/lanegraph/NewTrafficCarStateRecorder.h"
#include "game/traffic/lanegraph/RouteWrapperTraffic_v2.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"
#include "game/traffic/lanegraph/TrafficCarBody.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"
#include "game/traffic/lanegraph/TrafficRouteContainer.h"
#include "game/traffic/lanegraph/TrafficUtils.h"

namespace VorurazIvoz::Traffic_v2
{

void TrafficManager::Describe(engine::TypeBuilder<TrafficManager>& type)
{
    type.Field("enabledNewTraffic", &TrafficManager::enabledNewTraffic)
        .Field("vehicleData", &TrafficManager::vehicleData)
        .Field("maxActiveCars", &TrafficManager::maxActiveCars)
        .Field("maxCarsPerGroup", &TrafficManager::maxCarsPerGroup)
        .Field("makeAllPointsOptional", &TrafficManager::makeAllPointsOptional)
        .Field("spawnCarsInView", &TrafficManager::spawnCarsInView)
        .Field("spawnOptionalCarsFromDinstance", &TrafficManager::spawnOptionalCarsFromDinstance)
        .Field("spawnOptionalCarsRange", &TrafficManager::spawnOptionalCarsRange)
        .Field("despawnDistance", &TrafficManager::despawnDistance)
        .Field("spawnDistanceToOtherCars", &TrafficManager::spawnDistanceToOtherCars)
        .Field("minXSpawnDistance", &TrafficManager::minXSpawnDistance)
        .Field("minZSpawnDistance", &TrafficManager::minZSpawnDistance)
        .Field("checkPointsPerFrame", &TrafficManager::checkPointsPerFrame)
        .Field("greenLightTime", &TrafficManager::greenLightTime)
        .Field("yellowLightTime", &TrafficManager::yellowLightTime)
        .Field("allRedLightTime", &TrafficManager::allRedLightTime)
        .Field("allowsGoRightOnRed", &TrafficManager::allowsGoRightOnRed)
        .Field("carHorn", &TrafficManager::carHorn);
}

engine::Ref<TrafficManager> TrafficManager::Instance()
{
    return SceneSingleton<TrafficManager>::Find();
}

float TrafficManager::TotalLightsTimeCycle() const
{
    // With the default settings this is 10 + 4 + 2 = 16 s. A caller that divides by the result
    // must handle the 0 first.
    return enabledNewTraffic ? greenLightTime + yellowLightTime + allRedLightTime : 0.0f;
}

engine::Ref<engine::AudioClip> TrafficManager::GetRandomCarHornAudio() const
{
    if (carHorn.empty())
    {
        return nullptr;
    }
    const int chosen = TrafficUtils::Random().Int(0, static_cast<int>(carHorn.size()));
    return carHorn[static_cast<std::size_t>(chosen)];
}

void TrafficManager::OnCreate()
{
    if (enabledNewTraffic)
    {
        StartRoutine(FollowLevel());
    }
}

void TrafficManager::Populate()
{
    // SpawnVehicle reads trafficRoute and draws on freeCars, so the points and the pool must be
    // ready before any car is placed.
    CollectSpawnPoints();
    // The pool outlives a level, since Clear only hands cars back to freeCars. Without the flag a
    // second call would create all the cars again.
    if (!isPoolBuilt)
    {
        CreateVehiclesPool();
        isPoolBuilt = true;
    }
    // Certain cars go first because both steps count against maxActiveCars; optional cars could
    // otherwise use up the limit.
    SpawnCertainCars();
    FillSurroundings();
    for (const auto& recorder : GetComponentsInChildren<NewTrafficCarStateRecorder>())
    {
        recorder->Restart();
    }
    Start();
}

void TrafficManager::Clear()
{
    // Ends because DisableVehicle removes the car from activeTrafficCars, so the list shrinks by
    // one on each pass.
    while (!activeTrafficCars.empty())
    {
        DisableVehicle(*activeTrafficCars.back());
    }
}

// --- Routes

void TrafficManager::CollectSpawnPoints()
{
    certainPoints.clear();
    optionalPoints.clear();
    trafficRoute = engine::Find<TrafficRouteContainer>();
    if (trafficRoute == nullptr)
    {
        return;
    }
    // The level may have brought routes of its own since these were added.
    std::erase_if(trafficRoute->routes, [this](const std::shared_ptr<TrafficRoute>& route) {
        // Routes are compared by pointer, so a route of the level stays even if its contents equal
        // those of an added one.
        return std::find(optionalRoutes.begin(), optionalRoutes.end(), route) !=
               optionalRoutes.end();
    });
    // Must follow the removal above, which uses this list to tell the added routes from the
    // level's own.
    optionalRoutes.clear();
    trafficRoute->CacheRoutes(trafficGroups);
    if (makeAllPointsOptional)
    {
        AddOptionalRoutes();
    }
    for (const std::shared_ptr<TrafficRoute>& route : trafficRoute->routes)
    {
        for (const std::shared_ptr<SpawnPoint>& point : route->SpawnPoints)
        {
            // PlaceAt reads the data of a point without checking it, so points without data must
            // not get into either list.
            if (point->data != nullptr)
            {
                SpawnPoints& points =
                    point->SpawnType == SpawnType::Certain ? certainPoints : optionalPoints;
                points.push_back(point);
            }
        }
    }
}

void TrafficManager::AddOptionalRoutes()
{
    for (const engine::Ref<TrafficLineGroup>& lane : trafficGroups)
    {
        if (lane->pointType != PointType::Traffic)
        {
            continue;
        }
        auto route = std::make_shared<TrafficRoute>();
        route->GroupsGUIDS = {lane->GUID};
        route->groups = {lane};
        // Leaves out the first and last point of the lane: with 5 points, cars may start at 1, 2
        // and 3. A lane of two points gets a route without spawn points.
        for (int index = 1; index + 1 < lane->PointCount(); ++index)
        {
            auto point = std::make_shared<SpawnPoint>();
            point->data = lane->points[static_cast<std::size_t>(index)];
            point->PointId = index;
            point->SpawnType = SpawnType::Optional;
            // Taken before the route is appended, so it is the index the route is about to get:
            // with 3 routes present, the new one is number 3. SpawnVehicle and HasRoom look the
            // route up by it, so routes must not be reordered afterwards.
            point->RouteId = static_cast<int>(trafficRoute->routes.size());
            route->SpawnPoints.push_back(std::move(point));
        }
        trafficRoute->routes.push_back(route);
        optionalRoutes.push_back(std::move(route));
    }
}

void TrafficManager::HandlePathFinished(TrafficCarBehaviour& car,
                                        std::shared_ptr<TrafficRoute> route,
                                        std::shared_ptr<SpawnPoint> point)
{
    // A missing route counts as not predefined, so its car leaves the road. A predefined route
    // whose action is neither Loop nor Despawn changes nothing here.
    const bool isPredefined = route != nullptr && route->RouteType == RouteType::Predefined;
    if (isPredefined && route->RoadEndAction == RoadEndAction::Loop)
    {
        // Passing the car itself makes SpawnVehicle reuse it instead of taking a free one.
        SpawnVehicle(car.vehicleType, point, &car);
    }
    else if (!isPredefined || route->RoadEndAction == RoadEndAction::Despawn)
    {
        DisableVehicle(car);
    }
}

// --- Cars

void TrafficManager::CreateVehiclesPool()
{
    for (std::size_t kind = 0; kind < vehicleData.size(); ++kind)
    {
        const Pool::TrafficVehiclePoolData& data = vehicleData[kind];
        const int size =
            Pool::SizeOnThisDevice(data, vehicleData).value_or(data.defaultVehiclePool);
        for (int number = 0; number < size; ++number)
        {
            CreateVehicle(data, " " + std::to_string(kind) + std::to_string(number));
        }
    }
}

void TrafficManager::CreateVehicle(const Pool::TrafficVehiclePoolData& data,
                                   const std::string& suffix)
{
    engine::SceneObject& instance = engine::Instantiate(*data.vehicleMoldin, &Transform());
    const auto car = instance.GetComponentInChildren<TrafficCarBehaviour>();
    car->Object().SetActive(false);
    car->Object().SetName(car->Name() + suffix);
    car->GetComponent<RouteWrapperTraffic_v2>()->onPathEnd.Add(this,
                                                               &TrafficManager::HandlePathFinished);
    // Filed under the type that the car itself carries, not its place in vehicleData, so two
    // entries with cars of one type fill the same list.
    freeCars[car->vehicleType].push_back(car);
}

void TrafficManager::SpawnCertainCars()
{
    // Points that want a kind of their own choose first.
    for (const PreferedVehicle preference : {PreferedVehicle::Defined, PreferedVehicle::Random})
    {
        // One pass for each preference. A random choice made earlier could take the last free car
        // of a type that a later point insists on. A point that gets no car is simply passed over.
        for (const std::shared_ptr<SpawnPoint>& point : certainPoints)
        {
            if (point->PreferedVehicle == preference)
            {
                SpawnVehicle(TypeFor(*point), point);
            }
        }
    }
}

TrafficManager::VehicleType TrafficManager::TypeFor(const SpawnPoint& point) const
{
    return point.PreferedVehicle == PreferedVehicle::Defined ? point.VehicleType
                                                             : GetRandomAvailableVehicleType();
}

TrafficManager::VehicleType TrafficManager::GetRandomAvailableVehicleType() const
{
    VehicleType best = VehicleType::Car0;
    std::size_t mostCars = 0;
    for (const auto& [type, cars] : freeCars)
    {
        // The type with the most free cars wins, which keeps the mix on the road even; chance
        // decides between equals. If no car is free, the type returned has none, and SpawnVehicle
        // refuses it.
        if (cars.size() > mostCars ||
            (cars.size() == mostCars && TrafficUtils::Random().Int(0, 2) == 0))
        {
            mostCars = cars.size();
            best = type;
        }
    }
    return best;
}

bool TrafficManager::SpawnVehicle(VehicleType type, const std::shared_ptr<SpawnPoint>& point,
                                  engine::Ref<TrafficCarBehaviour> car)
{
    // A negative RouteId becomes a very large number here and so fails the range check below.
    const auto routeNumber = static_cast<std::size_t>(point->RouteId);
    const auto free = freeCars.find(type);
    // All checks come before the first change, so a refusal leaves the lists and the car as they
    // were. An empty free list matters only when no car was given.
    if (static_cast<int>(activeTrafficCars.size()) >= maxActiveCars || free == freeCars.end() ||
        (car == nullptr && free->second.empty()) || routeNumber >= trafficRoute->routes.size())
    {
        return false;
    }
    const std::shared_ptr<TrafficRoute>& route = trafficRoute->routes[routeNumber];
    // PointId has to be an index into the first lane: with 5 points, 4 is accepted and 5 refused.
    if (route->groups.empty() || route->groups.front()->PointCount() <= point->PointId ||
        route->groups.front()->Disabled())
    {
        return false;
    }
    if (car == nullptr)
    {
        car = free->second.front();
    }
    UpdateVehicleStatus(*car, true);
    // The car gets its route and its start before its object is switched on.
    car->GetComponent<RouteWrapperTraffic_v2>()->InitRoute(point, route);
    car->Init(route->Triggered);
    car->Object().SetActive(true);
    return true;
}

void TrafficManager::DisableVehicle(TrafficCarBehaviour& car)
{
    // The car is told to stop while its object is still active; switching the object off comes
    // last.
    car.DisableCar();
    UpdateVehicleStatus(car, false);
    car.Object().SetActive(false);
}

void TrafficManager::UpdateVehicleStatus(TrafficCarBehaviour& car, bool isActive)
{
    Cars& free = freeCars[car.vehicleType];
    Cars& from = isActive ? free : activeTrafficCars;
    Cars& to = isActive ? activeTrafficCars : free;
    // Moves the car between lists only; switching the object on or off is left to the caller.
    // Repeating a call is harmless, as a car already in the target list is not added twice. A
    // looping car relies on this, being active already.
    std::erase(from, &car);
    if (std::find(to.begin(), to.end(), &car) == to.end())
    {
        to.push_back(&car);
    }
}

// --- Around the player

StreetPopulation::Ring TrafficManager::SpawnRing() const
{
    // By default the ring runs from 100 m to 150 m, within the despawnDistance of 200 m. If it
    // reached further, a new car could be taken back soon after it was placed.
    return {spawnOptionalCarsFromDinstance, spawnOptionalCarsRange, checkPointsPerFrame,
            spawnCarsInView};
}

const engine::Vector3& TrafficManager::PlaceAt(std::size_t place) const
{
    return optionalPoints[place]->data->cachedGlobalPosition;
}

bool TrafficManager::HasRoom(std::size_t place) const
{
    const auto route = static_cast<std::size_t>(optionalPoints[place]->RouteId);
    TrafficLineGroup& lane = *trafficRoute->routes[route]->groups.front();
    // Cars on the following lanes count too: with maxCarsPerGroup at 3, two cars here and one on a
    // next lane leave no room.
    int cars = lane.ObjectsOnGroup();
    for (const GroupConnection& next : lane.NextGroups())
    {
        cars += next.group->ObjectsOnGroup();
    }
    const engine::Vector3& position = PlaceAt(place);
    // Squared to match SquaredLength and spare a square root: 15 m becomes 225.
    const float distance = spawnDistanceToOtherCars * spawnDistanceToOtherCars;
    return !lane.Disabled() && cars < maxCarsPerGroup &&
           !IsBesidePlayer(position, minXSpawnDistance, minZSpawnDistance) &&
           std::none_of(activeTrafficCars.begin(), activeTrafficCars.end(), [&](const auto& car) {
               return (car->CarPosition - position).SquaredLength() < distance;
           });
}

bool TrafficManager::SpawnAt(std::size_t place)
{
    const std::shared_ptr<SpawnPoint>& point = optionalPoints[place];
    return SpawnVehicle(TypeFor(*point), point);
}

bool TrafficManager::TakeBackIfUnneeded(std::size_t member)
{
    TrafficCarBehaviour& car = *activeTrafficCars[member];
    const auto start = car.GetComponent<RouteWrapperTraffic_v2>()->StartingSpawnPoint;
    const bool isSeen = car.CarBody != nullptr && car.CarBody->visible;
    // Only a car that started at an optional point is taken back here, and only when it is out of
    // sight and at least despawnDistance away. Certain cars stay however far the player goes.
    if (start == nullptr || start->SpawnType != SpawnType::Optional || isSeen ||
        SquaredDistanceToPlayer(car.CarPosition) < despawnDistance * despawnDistance)
    {
        return false;
    }
    // This removes the entry from activeTrafficCars, so the cars behind it move down and the next
    // one now has this index.
    DisableVehicle(car);
    return true;
}

} // namespace VorurazIvoz::Traffic_v2
