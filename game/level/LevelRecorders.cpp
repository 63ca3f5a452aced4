/*
 * Connects the trackers of each recorder to the live values they follow. Each OnCreate fetches the
 * component from its own object, adds its trackers to the shared base's values and registers last,
 * when all of them are connected. Plain fields are bound by member pointer, while values behind
 * methods get a pair of functions to read and write them.
 */
#include "game/level/LevelRecorders.h"

#include "engine/scene/SceneObject.h"
#include "game/level/ComfortPoints.h"
#include "game/level/GameManager.h"
#include "game/level/PointsManager.h"
#include "game/level/pickups/Pickup.h"
#include "game/vehicles/RoadVehicle.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Pickups::Pickup;
using VorurazIvoz::Scoring::ComfortPoints;

void DriftStateRecorder::OnCreate()
{
    points = GetComponent<PointsManager>();
    values.AddField(driftState.totalPoints, points, &PointsManager::totalPoints);
    values.AddField(driftState.currentPoints, points, &PointsManager::currentPoints);
    values.AddField(driftState.currentPointsMultiplier, points,
                    &PointsManager::currentPointsMultiplier);
    values.Add(
        driftState.drift, [this] { return points->IsDrifting(); },
        [this](bool isRunning) { points->SetDrift(isRunning); });
    RegisterIfAllowed();
}

void ComfortStateRecorder::OnCreate()
{
    comfort = GetComponent<ComfortPoints>();
    values.AddField(comfortState.currentPoints, comfort, &ComfortPoints::currentPoints);
    values.AddField(comfortState.nextBusStopTime, comfort, &ComfortPoints::NextBusStopTime);
    values.AddField(comfortState.seatbeltBonusGranted, comfort,
                    &ComfortPoints::SeatbeltBonusGranted);
    values.AddField(comfortState.headLightsBonusGranted, comfort,
                    &ComfortPoints::HeadLightsBonusGranted);
    values.AddField(comfortState.wipersBonusGranted, comfort, &ComfortPoints::WipersBonusGranted);

    // Who has not fastened the belt yet can earn its bonus again.
    const auto vehicle = [] {
        // Looked up at each use, not stored, because the vehicle can be placed anew during the
        // level. The cast gives null for no vehicle or one of another kind; the belts then read as
        // open and writing them does nothing.
        return dynamic_cast<RoadVehicle*>(GameManager::Instance()->Vehicle().Get());
    };
    values.Add(
        comfortState.seatbelts, [vehicle] { return vehicle() != nullptr && vehicle()->Seatbelts; },
        [vehicle](bool areFastened) {
            if (vehicle() != nullptr)
            {
                vehicle()->Seatbelts = areFastened;
            }
        });
    RegisterIfAllowed();
}

// Shows the recorded values for this time once more, so that the recorded nextBusStopTime replaces
// the full time, and only then lets the base class end the rewind.
void ComfortStateRecorder::StopRewind(float time)
{
    // A bus stop that is the next one again has given itself its full time.
    values.Show(time);
    TrackedValuesRecorder::StopRewind(time);
}

void PickupStateRecorder::OnCreate()
{
    pickup = GetComponent<Pickup>();
    // Writing false through SetTaken is what brings a pickup back when the rewind passes the
    // moment it was taken.
    values.Add(
        pickupState.isTaken, [this] { return pickup->IsTaken(); },
        [this](bool isTaken) { pickup->SetTaken(isTaken); });
    RegisterIfAllowed();
}
