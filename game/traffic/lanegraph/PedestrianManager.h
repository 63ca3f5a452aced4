#pragma once

#include "game/traffic/lanegraph/StreetPopulation.h"
#include "game/traffic/lanegraph/TrafficPool.h"

#include <memory>

namespace VorurazIvoz::Traffic_v2
{

class PedestrianBehaviour;
class TrafficLineGroup;
struct TrafficPointData;

/// Puts pedestrians on the pavements around the player, and takes them back where nobody looks.
class PedestrianManager final : public StreetPopulation
{
public:
    static void Describe(engine::TypeBuilder<PedestrianManager>& type);

    /// Null in a scenery without pedestrians.
    static engine::Ref<PedestrianManager> Instance();

    using Pedestrians = std::vector<engine::Ref<PedestrianBehaviour>>;

    /// Takes a pedestrian off the street.
    void DisablePedestrian(PedestrianBehaviour& pedestrian);

    /// A rewind has put a pedestrian on the street, or taken them off.
    void UpdatePedestrianStatus(PedestrianBehaviour& pedestrian, bool isActive);

    void OnCreate() override { StartRoutine(FollowLevel()); }

    // --- Settings

    std::vector<Pool::PedestrianPoolData> pedestrianData;
    int maxPedestriansOnGroup = 3; ///< on a pavement, for another one to start there

    // Pedestrians come and go in a ring around the player; m.
    float spawnFromDinstance = 100.0f;
    float spawnRange = 50.0f; ///< width of the ring
    float despawnDistance = 200.0f;
    float spawnDistanceToOthePedestrians = 5.0f;

    int checkPointsPerFrame = 5; ///< spreads the search for places and for those to take back

    // --- Running state

    std::vector<engine::Ref<TrafficLineGroup>> TrafficGroups; ///< the pavements
    Pedestrians ActivePedestrians;                            ///< on the street

private:
    Ring SpawnRing() const override;
    std::size_t PlaceCount() const override { return spawnPoints.size(); }
    const engine::Vector3& PlaceAt(std::size_t place) const override;
    bool HasRoom(std::size_t place) const override;
    bool SpawnAt(std::size_t place) override;
    std::size_t ActiveCount() const override { return ActivePedestrians.size(); }
    bool TakeBackIfUnneeded(std::size_t member) override;
    void Populate() override;
    void Clear() override;

    static bool IsParkedOn(const engine::Vector3& position);
    void CollectSpawnPoints();
    void CreatePool();

    std::vector<std::shared_ptr<TrafficPointData>> spawnPoints;
    Pedestrians freePedestrians;
};

} // namespace VorurazIvoz::Traffic_v2
