/*
 * Rates how well the vehicle and its trailers are parked, and lets the level end once they stand
 * still with enough precision. Trigger events from the vehicle and trailers keep track of which
 * parts are in the zone. OnFrame turns this into isStopped, isInFinishZone and parkingPrecision,
 * in that order, and then lets the base class ask CanEndGame. The precision comes from comparing
 * each part with its tagged mark, by distance and, if wanted, by angle.
 */
#include "game/mission/finishes/PreciseParkingFinish.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Trailer.h"
#include "game/vehicles/Vehicle.h"

#include <algorithm>

namespace VorurazIvoz::Levels
{

using engine::Vector3;
using Gameplay::GameManager;

namespace
{

/// Slower than this counts as standing, m/s.
constexpr float standstill = 0.22f;

float DistanceOnGround(const engine::Transform& a, const engine::Transform& b)
{
    // Height is left out, so a mark lying above or below a part's origin costs no precision.
    const Vector3 way = a.Position() - b.Position();
    return engine::Vector2{way.x, way.z}.Length();
}

/// The first ten levels ask for a little less.
float PrecisionFor(int levelIndex)
{
    constexpr float full = 0.7f;
    constexpr float allowance = 0.1f;
    constexpr int easierLevels = 10;
    // Rises evenly to the full value: level 0 needs 0.6, level 5 needs 0.65, and from level 10 on
    // it is 0.7.
    return levelIndex < easierLevels
               ? full - allowance * (1.0f - static_cast<float>(levelIndex) / easierLevels)
               : full;
}

} // namespace

void PreciseParkingFinish::Describe(engine::TypeBuilder<PreciseParkingFinish>& type)
{
    type.Base<GameFinishMonitor>()
        .Field("maxRewardedDistance", &PreciseParkingFinish::maxRewardedDistance)
        .Field("includeAngleInCalculation", &PreciseParkingFinish::includeAngleInCalculation)
        .Field("maxApproachAngle", &PreciseParkingFinish::maxApproachAngle)
        .Field("requireAllPartsInEndZone", &PreciseParkingFinish::requireAllPartsInEndZone);
}

void PreciseParkingFinish::OnCreate()
{
    GameFinishMonitor::OnCreate();
    SetUp();
}

void PreciseParkingFinish::ResetObjectState()
{
    engine::LogInfo("resetojbectstate");
    GameFinishMonitor::ResetObjectState();
    SetUp();
}

void PreciseParkingFinish::SetUp()
{
    // The zone state starts from nothing, as exit events of the previous vehicle or trailers may
    // never come.
    isCarInEndZone = false;
    trailersInEndZone = 0;
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr)
    {
        return;
    }
    requiredPrecision = PrecisionFor(level->LevelIndex());
    // The vehicle of this level is only known later; one that is there now belongs to the last.
    level->VehicleLoaded.Remove(this, &PreciseParkingFinish::HandleVehicleLoaded);
    // SetUp runs on creation and again on each reset; removing the handler first keeps it from
    // being registered twice.
    level->VehicleLoaded.Add(this, &PreciseParkingFinish::HandleVehicleLoaded);
}

void PreciseParkingFinish::HandleVehicleLoaded()
{
    GameManager& level = *GameManager::Instance();
    // Needed once per set-up only; SetUp registers it again for the next vehicle.
    level.VehicleLoaded.Remove(this, &PreciseParkingFinish::HandleVehicleLoaded);
    level.Vehicle()->EndGameTriggerEntered.Add(this, &PreciseParkingFinish::HandleVehicleEntered);
    level.Vehicle()->EndGameTriggerExited.Add(this, &PreciseParkingFinish::HandleVehicleExited);
    for (const engine::Ref<Trailer>& trailer : level.Trailers())
    {
        trailer->EndGameTriggerEntered.Add(this, &PreciseParkingFinish::HandleTrailerEntered);
        trailer->EndGameTriggerExited.Add(this, &PreciseParkingFinish::HandleTrailerExited);
    }
}

void PreciseParkingFinish::HandleVehicleEntered(engine::Transform&)
{
    isCarInEndZone = true;
}

void PreciseParkingFinish::HandleVehicleExited(engine::Transform&)
{
    isCarInEndZone = false;
}

void PreciseParkingFinish::HandleTrailerEntered(engine::Transform&, int)
{
    // Counts trailers rather than remembering which ones, so each entry has to be matched by one
    // exit.
    ++trailersInEndZone;
}

void PreciseParkingFinish::HandleTrailerExited(engine::Transform&, int)
{
    --trailersInEndZone;
}

void PreciseParkingFinish::FindPlacements()
{
    truckPlacement = engine::FindWithTag("TruckPlacement");
    trailerPlacement = engine::FindAllWithTag("TrailerPlacement");
    // CompareWithMarks pairs trailers and marks by index, so the order of the names decides which
    // mark belongs to which trailer.
    std::sort(trailerPlacement.begin(), trailerPlacement.end(),
              [](const auto& a, const auto& b) { return a->Name() < b->Name(); });
}

bool PreciseParkingFinish::IsVehicleInEndZone() const
{
    const int trailers = static_cast<int>(GameManager::Instance()->Trailers().size());
    if (requireAllPartsInEndZone)
    {
        // Without trailers the second condition is 0 >= 0, and the vehicle alone decides.
        return isCarInEndZone && trailersInEndZone >= trailers;
    }
    return isCarInEndZone || (trailers > 0 && trailersInEndZone > 0);
}

void PreciseParkingFinish::OnFrame()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    const engine::Ref<Vehicle> vehicle =
        level != nullptr ? level->Vehicle() : engine::Ref<Vehicle>();
    // Has to come before isInFinishZone is updated: it uses the value of the previous frame, so
    // merely crossing into the zone does not count as having stopped there.
    isStopped = vehicle != nullptr && isInFinishZone && vehicle->Velocity() < standstill;

    isInFinishZone = vehicle != nullptr && IsVehicleInEndZone() &&
                     vehicle->CorrectApproachAngle() && AllWaypointsVisited();
    // Once the game is no longer in its started state, the last precision is kept instead of being
    // overwritten.
    if (level != nullptr && level->IsGameStarted())
    {
        parkingPrecision = isInFinishZone ? CalculatePrecision() : 0.0f;
    }
    // Comes last because the base class calls CanEndGame, which reads the values set above.
    GameFinishMonitor::OnFrame();
}

bool PreciseParkingFinish::CanEndGame()
{
    return isStopped && parkingPrecision >= requiredPrecision;
}

void PreciseParkingFinish::EndGame()
{
    GameFinishMonitor::EndGame();
    // The vehicle exists here, since CanEndGame needs isStopped, which is only true with a
    // vehicle.
    GameManager::Instance()->Vehicle()->StopEngine();
}

engine::Vector2 PreciseParkingFinish::CalculateDistances()
{
    return CompareWithMarks(&DistanceOnGround);
}

/// How far the vehicle is off its mark by some measure, and then the trailers on average.
engine::Vector2 PreciseParkingFinish::CompareWithMarks(float (*measure)(const engine::Transform&,
                                                                        const engine::Transform&))
{
    if (truckPlacement == nullptr)
    {
        FindPlacements(); // the bay makes them when the vehicle has been measured
    }
    const GameManager& level = *GameManager::Instance();
    engine::Vector2 off;
    if (truckPlacement != nullptr)
    {
        off.x = measure(level.Vehicle()->Transform(), truckPlacement->Transform());
    }
    const std::vector<engine::Ref<Trailer>>& trailers = level.Trailers();
    // Trailers without a mark, and marks without a trailer, are skipped.
    for (std::size_t index = 0; index < std::min(trailers.size(), trailerPlacement.size()); ++index)
    {
        if (trailerPlacement[index] != nullptr)
        {
            // Each trailer adds its share of the average: two trailers that are 1 m and 3 m off
            // add 0.5 and 1.5, together 2.
            off.y += measure(trailers[index]->Transform(), trailerPlacement[index]->Transform()) /
                     static_cast<float>(trailers.size());
        }
    }
    return off;
}

// With the defaults, 1 m and 6 degrees off give 0.8 by distance and 24 / 30 + 0.05 = 0.85 by
// angle, so (0.8 + 0.8 * 0.85) / 2 = 0.74, which is enough in every level.
float PreciseParkingFinish::CalculatePrecision()
{
    const engine::Vector2 distances = CalculateDistances();
    const engine::Vector2 angles =
        CompareWithMarks([](const engine::Transform& part, const engine::Transform& mark) {
            return Angle(part.Forward(), mark.Forward());
        });
    const float distance = distances.x + distances.y;
    const float angle = angles.x + angles.y;

    const float byDistance =
        engine::Clamp01((maxRewardedDistance - distance) / maxRewardedDistance);
    if (!includeAngleInCalculation)
    {
        return byDistance;
    }
    // Makes the first 1.5 degrees free of charge at the default limit of 30, as 0.05 * 30 = 1.5.
    constexpr float angleAllowance = 0.05f;
    const float byAngle =
        engine::Clamp01((maxApproachAngle - angle) / maxApproachAngle + angleAllowance);
    // The angle only counts in proportion to the distance. A part on its mark but badly turned
    // gets at most 0.5, which is below what any level asks.
    return (byDistance + byDistance * byAngle) * 0.5f;
}

} // namespace VorurazIvoz::Levels
