/*
 * Moves a pool of pedestrians between a free and an active list as places around the player fill
 * and empty. Populate gathers the spawn points and builds the pool when either is empty, restarts
 * the recorders, and then starts the filling. The private overrides answer the base class: where
 * to look, whether a place has room, who goes there and who may be taken back. The status change
 * goes through UpdatePedestrianStatus, which rewinds call too, so that the two lists stay in step
 * with the street.
 */
#include "game/traffic/lanegraph/PedestrianManager.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/performance/DevicePerformance.h"
#include "game/scenes/SceneSingleton.h"
#include "game/traffic/lanegraph/PedestrianBehaviour.h"
#include "game/traffic/lanegraph/PedestrianStateRecorder.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"

namespace VorurazIvoz::Traffic_v2
{

void PedestrianManager::Describe(engine::TypeBuilder<PedestrianManager>& type)
{
    type.Field("pedestrianData", &PedestrianManager::pedestrianData)
        .Field("maxPedestriansOnGroup", &PedestrianManager::maxPedestriansOnGroup)
        .Field("spawnFromDinstance", &PedestrianManager::spawnFromDinstance)
        .Field("spawnRange", &PedestrianManager::spawnRange)
        .Field("despawnDistance", &PedestrianManager::despawnDistance)
        .Field("spawnDistanceToOthePedestrians", &PedestrianManager::spawnDistanceToOthePedestrians)
        .Field("checkPointsPerFrame", &PedestrianManager::checkPointsPerFrame);
}

engine::Ref<PedestrianManager> PedestrianManager::Instance()
{
    return SceneSingleton<PedestrianManager>::Find();
}

void PedestrianManager::Populate()
{
    // Clear empties neither the spawn points nor the pool, so the next Populate uses both again.
    if (spawnPoints.empty())
    {
        CollectSpawnPoints();
    }
    if (spawnPoints.empty())
    {
        return;
    }
    if (freePedestrians.empty())
    {
        CreatePool();
    }
    // Restart takes the present state for level time 0. It therefore comes before
    // FillSurroundings, while the pool is still off the street.
    for (const auto& recorder : GetComponentsInChildren<PedestrianStateRecorder>())
    {
        recorder->Restart();
    }
    FillSurroundings();
    Start();
}

void PedestrianManager::Clear()
{
    // Each call takes its pedestrian out of the list, which would upset a loop with iterators.
    while (!ActivePedestrians.empty())
    {
        DisablePedestrian(*ActivePedestrians.back());
    }
}

void PedestrianManager::CollectSpawnPoints()
{
    for (const engine::Ref<TrafficLineGroup>& lane : TrafficGroups)
    {
        // Leaves out both ends of the pavement: five points give the indexes 1, 2 and 3, and two
        // points give none.
        for (int index = 1; index + 1 < lane->PointCount(); ++index)
        {
            spawnPoints.push_back(lane->points[static_cast<std::size_t>(index)]);
        }
    }
}

void PedestrianManager::CreatePool()
{
    using Performance::DevicePerformanceClass;
    const DevicePerformanceClass device =
        Performance::DevicePerformance::Instance().PerformanceClass();
    for (std::size_t kind = 0; kind < pedestrianData.size(); ++kind)
    {
        const Pool::PedestrianPoolData& data = pedestrianData[kind];
        // The number for the highest class that is not above this device's.
        int size = data.defaultPedestrianPool;
        // With entries for classes 1 and 3, a device of class 2 takes the one for 1. Of two
        // entries for the same class the later wins, and without a fitting one the default size
        // stays.
        DevicePerformanceClass best = DevicePerformanceClass::None;
        for (const Pool::PedestrianPool& pool : data.pedestrianPool)
        {
            if (pool.devicePerformance <= device && pool.devicePerformance >= best)
            {
                best = pool.devicePerformance;
                size = pool.pedestrianPoolSize;
            }
        }
        for (int number = 0; number < size; ++number)
        {
            // The instance hangs below the manager, where Populate looks for the recorders.
            engine::SceneObject& instance =
                engine::Instantiate(*data.pedestrianMoldin, &Transform());
            const auto pedestrian = instance.GetComponentInChildren<PedestrianBehaviour>();
            // Switches off the pedestrian's own object and not the whole instance, so that a
            // recorder above it stays while the pedestrian comes and goes.
            pedestrian->Object().SetActive(false);
            pedestrian->Object().SetName(pedestrian->Name() + " " + std::to_string(kind) +
                                         std::to_string(number));
            freePedestrians.push_back(pedestrian);
        }
    }
}

void PedestrianManager::DisablePedestrian(PedestrianBehaviour& pedestrian)
{
    pedestrian.DisablePedestrian();
    UpdatePedestrianStatus(pedestrian, false);
    pedestrian.Object().SetActive(false);
}

// May be called again with the same status: erasing finds nothing then, and the search keeps a
// second entry out. Rewinds rely on this, as they report the status for every moment they show.
void PedestrianManager::UpdatePedestrianStatus(PedestrianBehaviour& pedestrian, bool isActive)
{
    Pedestrians& from = isActive ? freePedestrians : ActivePedestrians;
    Pedestrians& to = isActive ? ActivePedestrians : freePedestrians;
    std::erase(from, &pedestrian);
    if (std::find(to.begin(), to.end(), &pedestrian) == to.end())
    {
        to.push_back(&pedestrian);
    }
}

// --- Around the player

StreetPopulation::Ring PedestrianManager::SpawnRing() const
{
    constexpr bool isWatched = true; // far away, and small
    return {spawnFromDinstance, spawnRange, checkPointsPerFrame, isWatched};
}

// The place is an index into the spawn points and must be below PlaceCount.
const engine::Vector3& PedestrianManager::PlaceAt(std::size_t place) const
{
    return spawnPoints[place]->cachedGlobalPosition;
}

/// Whoever began inside a parked car would never come out.
bool PedestrianManager::IsParkedOn(const engine::Vector3& position)
{
    // The sphere starts 2 m up and sinks by 1.4 m, so its centre ends 0.6 m above the position and
    // its underside just reaches it.
    constexpr float room = 0.6f;  // m
    constexpr float above = 2.0f; // m
    return engine::Physics::SphereCast(
               {position + engine::Vector3::Up() * above, -engine::Vector3::Up()}, room,
               {.length = above - room, .layers = engine::LayerMask::Of({"Parked"})})
        .has_value();
}

// The physics query stands last, so it runs only for places that have passed the cheaper tests.
bool PedestrianManager::HasRoom(std::size_t place) const
{
    // The point's group id serves as the index into TrafficGroups, so that list must keep the
    // order of the ids.
    const auto lane = static_cast<std::size_t>(spawnPoints[place]->groupId);
    const engine::Vector3& position = PlaceAt(place);
    // Squared, to be compared with squared lengths: 5 m becomes 25.
    const float distance = spawnDistanceToOthePedestrians * spawnDistanceToOthePedestrians;
    constexpr float besidePlayer = 4.0f; // m
    return TrafficGroups[lane]->ObjectsOnGroup() < maxPedestriansOnGroup &&
           !IsBesidePlayer(position, besidePlayer, besidePlayer) &&
           std::none_of(ActivePedestrians.begin(), ActivePedestrians.end(),
                        [&](const auto& pedestrian) {
                            return (pedestrian->PedestrianPosition - position).SquaredLength() <
                                   distance;
                        }) &&
           !IsParkedOn(position);
}

bool PedestrianManager::SpawnAt(std::size_t place)
{
    if (freePedestrians.empty())
    {
        return false;
    }
    // Takes the one who has been free longest, since those taken back join at the end. The
    // reference is to the pedestrian and not to the list entry, so it outlives the change of
    // lists.
    PedestrianBehaviour& pedestrian = *freePedestrians.front();
    UpdatePedestrianStatus(pedestrian, true);
    // Init comes before the object is switched on, so that the pedestrian is never active at the
    // place where they were last.
    pedestrian.Init(spawnPoints[place]);
    pedestrian.Object().SetActive(true);
    return true;
}

// Far away or crashed, a pedestrian goes only when long unseen. At 250 m but just seen they stay;
// crashed 10 m away and long unseen they go. After true, the later members have moved down by one
// index.
bool PedestrianManager::TakeBackIfUnneeded(std::size_t member)
{
    PedestrianBehaviour& pedestrian = *ActivePedestrians[member];
    const bool isFar =
        SquaredDistanceToPlayer(pedestrian.PedestrianPosition) >= despawnDistance * despawnDistance;
    if ((!isFar && !pedestrian.Crashed) || !pedestrian.IsLongUnseen())
    {
        return false;
    }
    DisablePedestrian(pedestrian);
    return true;
}

} // namespace VorurazIvoz::Traffic_v2
