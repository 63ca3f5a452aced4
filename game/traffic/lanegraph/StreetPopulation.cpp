/*
 * Keeps the street around the player peopled, while derived classes supply the places, the check
 * for room and the spawning itself. FollowLevel ties this to the level's events: a loaded vehicle
 * clears the street and calls Populate, and a restart, reload or finish stops the routines and
 * calls Clear. Start launches two routines that run side by side, one that adds newcomers in a
 * ring and one that offers members for removal. Both spread their checks over frames and pause in
 * HoldsStill.
 */
#include "game/traffic/lanegraph/StreetPopulation.h"

#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/level/GameManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/traffic/lanegraph/TrafficUtils.h"
#include "game/vehicles/Trailer.h"
#include "game/vehicles/Vehicle.h"

#include <limits>
#include <numeric>

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

namespace VorurazIvoz::Traffic_v2
{

engine::Routine StreetPopulation::FollowLevel()
{
    // Sceneries are loaded before the level's own scene.
    while (GameManager::Instance() == nullptr)
    {
        co_await engine::NextFrame();
    }
    GameManager& level = *GameManager::Instance();
    level.VehicleLoaded.Add(this, &StreetPopulation::HandleVehicleLoaded);
    level.GameRestart.Add(this, &StreetPopulation::HandleLevelEnded);
    level.LevelDataReloaded.Add(this, &StreetPopulation::HandleLevelEnded);
    level.GameFinished.Add(this, &StreetPopulation::HandleLevelEnded);
}

// Ending the last step first also stops its two routines, so a Start within Populate doesn't leave
// two pairs running.
void StreetPopulation::HandleVehicleLoaded()
{
    // The next step of a level comes without an end of the last one.
    HandleLevelEnded();
    Populate();
}

void StreetPopulation::HandleLevelEnded()
{
    // A routine left running would go on putting newcomers onto the street after Clear.
    StopAllRoutines();
    Clear();
}

void StreetPopulation::Start()
{
    StartRoutine(SpawnAroundPlayer());
    StartRoutine(TakeBackUnneeded());
}

float StreetPopulation::SquaredDistanceToPlayer(const Vector3& position)
{
    const engine::Ref<Vehicle> player = GameManager::Instance()->Vehicle();
    // Infinity fails every "nearer than" test, so without a player no place qualifies for a
    // newcomer. Callers compare squares: a limit of 30 m is 900 here.
    return player != nullptr ? (player->Transform().Position() - position).SquaredLength()
                             : std::numeric_limits<float>::infinity();
}

bool StreetPopulation::IsBesidePlayer(const Vector3& position, float x, float z)
{
    // Measured in the vehicle's own axes, so the box turns with it. The sizes count from the
    // middle: x = 2 and z = 5 cover 4 by 10. Height is ignored, so a place on a bridge above also
    // counts as beside.
    const auto isBeside = [&](const engine::Transform& vehicle) {
        const Vector3 local = vehicle.ToLocalPoint(position);
        return std::abs(local.x) <= x && std::abs(local.z) <= z;
    };
    const GameManager& level = *GameManager::Instance();
    const auto& trailers = level.Trailers();
    return (level.Vehicle() != nullptr && isBeside(level.Vehicle()->Transform())) ||
           std::any_of(trailers.begin(), trailers.end(), [&](const engine::Ref<Trailer>& trailer) {
               return trailer != nullptr && isBeside(trailer->Transform());
           });
}

bool StreetPopulation::IsInView(const Vector3& position)
{
    const engine::Ref<engine::Camera> camera =
        Cameras::CameraSettingsManager::Instance().GetCurrentCamera();
    if (camera == nullptr)
    {
        return false;
    }
    const Vector3 place = camera->WorldToViewport(position);
    if (place.x <= 0.0f || place.x >= 1.0f || place.y <= 0.0f || place.y >= 1.0f)
    {
        return false;
    }
    // Hills and houses hide what is behind them.
    constexpr float height = 1.5f; // m, of somebody or of a car
    // The ray aims 1.5 m above the place and ends there, so that a bump in the ground doesn't hide
    // it and nothing beyond it counts. A hit on the way means that the place is hidden.
    const Vector3 eye = camera->Transform().Position();
    const Vector3 way = position + Vector3::Up() * height - eye;
    return !engine::Physics::RayCast({eye, way.Normalised()},
                                     {.length = way.Length(),
                                      .layers = engine::LayerMask::Of({"Default", "Road"}),
                                      .triggers = false});
}

bool StreetPopulation::HoldsStill()
{
    return GameManager::Instance()->Vehicle() == nullptr || GameStateRecorder::IsGoingBack();
}

// Place numbers 0 to PlaceCount() - 1 in random order, so that low numbers aren't favoured when
// the supply of newcomers runs out.
std::vector<std::size_t> StreetPopulation::ShuffledPlaces() const
{
    std::vector<std::size_t> places(PlaceCount());
    std::iota(places.begin(), places.end(), std::size_t(0));
    return TrafficUtils::ShuffleList(places);
}

// Takes the whole disc and not just the ring, in view or not: radius 100 and width 20 admit places
// nearer than 120 m. It runs through without waiting, and asks HasRoom anew for each place because
// earlier spawns may have used up the room.
void StreetPopulation::FillSurroundings()
{
    const Ring ring = SpawnRing();
    const float reach = ring.radius + ring.width;
    for (const std::size_t place : ShuffledPlaces())
    {
        if (SquaredDistanceToPlayer(PlaceAt(place)) < reach * reach && HasRoom(place) &&
            !SpawnAt(place))
        {
            return;
        }
    }
}

engine::Routine StreetPopulation::SpawnAroundPlayer()
{
    co_await engine::NextFrame();
    // Read once, so a changed ring takes effect only when the routine is started again. With
    // radius 100 and width 20, squared distances from 10000 to 14400 pass. checksPerFrame must not
    // be 0, as it divides below.
    const Ring ring = SpawnRing();
    const float nearest = ring.radius * ring.radius;
    const float furthest = (ring.radius + ring.width) * (ring.radius + ring.width);
    int checks = 0;
    while (PlaceCount() > 0)
    {
        const std::vector<std::size_t> places = ShuffledPlaces();
        co_await engine::NextFrame();
        for (const std::size_t place : places)
        {
            // A rewind can begin between two places, so this is asked before each one. The
            // distance is measured after the wait, when the player may be elsewhere.
            while (HoldsStill())
            {
                co_await engine::NextFrame();
            }
            const float distance = SquaredDistanceToPlayer(PlaceAt(place));
            if (distance >= nearest && distance <= furthest && HasRoom(place) &&
                (ring.isWatched || !IsInView(PlaceAt(place))))
            {
                // A failed spawn waits half a second, so an empty supply isn't asked again for
                // each place in turn.
                constexpr double pause = 0.5; // s, when nobody is left
                const bool isSpawned = SpawnAt(place);
                co_await engine::Seconds(isSpawned ? 0.0 : pause);
            }
            else if (++checks % ring.checksPerFrame == 0)
            {
                co_await engine::NextFrame();
            }
        }
    }
}

engine::Routine StreetPopulation::TakeBackUnneeded()
{
    const int checksPerFrame = SpawnRing().checksPerFrame;
    int checks = 0;
    for (;;)
    {
        co_await engine::NextFrame();
        // Goes from the last member down: a count of 3 visits 2, 1, 0, and a count of 0 visits
        // nobody, without the unsigned number wrapping round. A rewind ends the pass, and the next
        // one starts again from the end.
        for (std::size_t member = ActiveCount(); member-- > 0 && !HoldsStill();)
        {
            // While this waits, others may have left.
            if (member >= ActiveCount() || TakeBackIfUnneeded(member))
            {
                break;
            }
            if (++checks % checksPerFrame == 0)
            {
                co_await engine::NextFrame();
            }
        }
    }
}

} // namespace VorurazIvoz::Traffic_v2
