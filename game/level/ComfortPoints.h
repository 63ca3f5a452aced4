#pragma once

#include "engine/animation/Curve.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "game/hud/MessageStyle.h"

#include <cstdint>
#include <string>
#include <vector>

class BusStop;

namespace VorurazIvoz::Scoring
{

/// What happens to the points of one kind.
struct ComfortChange
{
    float bonus = 40.0f;
    float penalty = -40.0f;

    static void Describe(engine::TypeBuilder<ComfortChange>& type);
};

/// How much the passengers of a bus enjoy the drive: good driving adds points, bad driving takes
/// them, and without any left the level is lost. Stands in the levels that are scored so; those who
/// notice something about the driving tell it. Also shows each bus stop.
class ComfortPoints final : public engine::Component
{
public:
    enum class ComfortPointsType : std::int32_t
    {
        Doors = 0,
        Crossroad = 1,
        Speed = 2,
        Sign = 3,
        Braking = 4,
        Crash = 5,
        Waypoint = 6,
        Seatbelt = 7,
        Blinkers = 8,
        DoubleLine = 9,
        HeadLights = 10,
        Wipers = 11,
        Ride = 12
    };

    static void Describe(engine::TypeBuilder<ComfortPoints>& type);

    /// Null in levels that are scored otherwise.
    static engine::Ref<ComfortPoints> Instance();

    void IncreasePoints(ComfortPointsType type, float multiplier);
    void DecreasePoints(ComfortPointsType type, float multiplier);

    /// Shows the bus stop that the bus stands at, and then the way on.
    void StartBussStopCutscene();

    /// Whether the wipers run; also sets those of the car.
    bool Wipers() const { return wipers; }
    void SetWipers(bool on);

    void OnFirstFrame() override;
    void OnDestroy() override;

    // What the driving is worth.
    float startPoints = 500.0f;
    float minPoints = 0.0f;
    float maxPoints = 1000.0f;
    ComfortChange doorsPoints;
    ComfortChange crossroadPoints;
    ComfortChange speedPoints{5.0f, -40.0f};
    ComfortChange signPoints;
    ComfortChange waypointPoints{40.0f, -10.0f}; ///< the penalty is for each second
    ComfortChange blinkersPoints;
    ComfortChange seatbeltPoints;
    ComfortChange headLightsPoints;
    ComfortChange wipersPoints;
    float crashPoints = -40.0f;
    float doubleLinePoints = -40.0f;
    float brakingPoints = -40.0f;
    float ridePoints = -40.0f;

    // The rules for those who watch the driving; times in s, speeds in km/h.
    float nextPenalityTimeForSpeed = 5.0f;
    float nextRewardTimeForSpeed = 5.0f;
    float allowedSpeedExced = 5.0f;
    float allowedTimeForExceededSpeed = 1.0f;
    float defaultSpeedLimit = 90.0f;
    float nextPenalityTimeForSeatbelt = 5.0f;
    float nextPenalityTimeForHeadlights = 10.0f;
    float nextPenalityTimeForWipers = 10.0f;
    float nextPenalityTimeForDoubleLine = 5.0f;
    float nextPenalityTimeForCrash = 2.0f;
    bool trackRoadRules = false; ///< also lights, signs and speed, where there is guidance
    bool trackBraking = false;
    engine::Curve brakeTimeAllowed; ///< s, by speed
    float safeBrakingSpeed = 2.0f;  ///< below it braking is not judged
    float nextPenalityTimeForBrake = 2.0f;
    bool contantCurveTimeCalculate = false; ///< the curve is read all the while

    MessageStyle bonusStyle{true, {0.0f, 1.0f, 0.0f, 1.0f}};
    MessageStyle penalityStyle{true, {1.0f, 0.0f, 0.0f, 1.0f}};

    // The run.
    float currentPoints = 0.0f;
    float CurrentBrakingValue = 0.0f; ///< how hard the bus brakes, 0 to 1
    float NextBusStopTime = 0.0f;     ///< when the next stop is due, on the level's clock, s
    bool Seatbelts = false;
    bool HeadLights = false;
    bool SeatbeltBonusGranted = false; ///< judged once, be it well or badly
    bool HeadLightsBonusGranted = false;
    bool WipersBonusGranted = false;

private:
    void HandleVehicleLoaded();
    void HandleCollision(const engine::Collision& collision);
    void HandleDoorsChanged(bool areOpen);
    void ShowMessage(const char* text, const MessageStyle& style) const;

    engine::Routine BussStopCutscene();
    void ShowBusStop(BusStop& stop);
    void ReturnCamera();
    void SetupHUDForCutscene(bool isCutscene);

    std::vector<std::string> objectsToDisableOnCutScene; ///< paths in the scene
    std::vector<engine::Ref<engine::SceneObject>> hiddenObjects;
    engine::RoutineHandle cutscene;
    float lastCrashTime = 0.0f;
    bool wipers = false;
};

} // namespace VorurazIvoz::Scoring
