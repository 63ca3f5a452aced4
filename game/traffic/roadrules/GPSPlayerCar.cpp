/*
 * Turns what the player's car does into comfort points, gained or lost. Physics steps measure the
 * speed and judge braking; frames judge belt, lights, speed and double lines while the level is
 * being played. Entering a crossing notes the side and the light, and leaving it judges the turn,
 * the blinkers and the red light together. The penalties that repeat are held back by due times on
 * the level's clock, which a state change of the recorder pulls back so that none lies too far
 * ahead.
 */
#include "game/traffic/roadrules/GPSPlayerCar.h"

#include "engine/carphysics/Axles.h"
#include "engine/carphysics/CarController.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/traffic/guidance/TrafficGPS.h"
#include "game/traffic/lanegraph/TrafficCrossing.h"
#include "game/traffic/lanegraph/TrafficManager.h"
#include "game/vehicles/Car.h"

using VorurazIvoz::Gameplay::GameManager;
using PointsType = VorurazIvoz::Scoring::ComfortPoints::ComfortPointsType;

namespace VorurazIvoz::Traffic_v2
{

namespace
{

bool IsCrossroad(const engine::Collider& collider)
{
    // Looked up once, at the first call, and kept for the rest of the run.
    static const int layer = engine::Layers::Number("Crossroad");
    return collider.Object().Layer() == layer;
}

/// What the rules count for; nothing in levels that are scored otherwise.
engine::Ref<Scoring::ComfortPoints> Judge()
{
    const engine::Ref<Scoring::ComfortPoints> points = Scoring::ComfortPoints::Instance();
    return points != nullptr && points->trackRoadRules ? points : nullptr;
}

/// The side of a crossing that a direction points to.
CrossroadSide SideTowards(const engine::Transform& crossing, const engine::Vector3& direction)
{
    // The longer of the two projections decides, and its sign picks the side; a tie goes to right
    // or left. With right = -0.8 and ahead = 0.3 the result is Left.
    const float right = Dot(direction, crossing.Right());
    const float ahead = Dot(direction, crossing.Forward());
    if (std::abs(right) >= std::abs(ahead))
    {
        return right >= 0.0f ? CrossroadSide::Right : CrossroadSide::Left;
    }
    return ahead >= 0.0f ? CrossroadSide::Top : CrossroadSide::Bottom;
}

} // namespace

void GPSPlayerCar::Describe(engine::TypeBuilder<GPSPlayerCar>&) {}

void GPSPlayerCar::OnCreate()
{
    car = GetComponent<::Car>();
    axles = GetComponent<carphysics::Axles>();
    controller = GetComponent<carphysics::CarController>();
    if (const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance())
    {
        recorder->StateChanged.Add(this, &GPSPlayerCar::HandleStateChanged);
    }
}

void GPSPlayerCar::OnFrame()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    const engine::Ref<Points> points = Judge();
    if (car == nullptr || points == nullptr || level == nullptr ||
        level->GameState() != Gameplay::GameState::Playing)
    {
        return;
    }
    const float time = level->ElapsedTime();
    CheckSeatbelt(*points, time);
    CheckHeadlights(*points, time);
    CheckSpeed(*points, time);
    CheckDoubleLine(*points, time);
}

void GPSPlayerCar::CheckSeatbelt(Points& points, float time)
{
    constexpr float driving = 1.0f; // m/s
    // The due time starts at 0, so the first offence costs a point at once. With a pause of 10 s,
    // a penalty at 5 s makes the next one possible at 15 s, even if the belt was fastened in
    // between.
    if (!car->Seatbelts && car->Velocity() > driving && time >= nextPenalitySeatbeltTime)
    {
        points.DecreasePoints(PointsType::Seatbelt, 1.0f);
        nextPenalitySeatbeltTime = time + points.nextPenalityTimeForSeatbelt;
    }
}

void GPSPlayerCar::CheckHeadlights(Points& points, float time)
{
    constexpr float driving = 1.0f; // m/s
    if (car->FrontLights == 0 && car->Velocity() > driving && time >= nextPenalityForHeadlights)
    {
        points.DecreasePoints(PointsType::HeadLights, 1.0f);
        nextPenalityForHeadlights = time + points.nextPenalityTimeForHeadlights;
    }
}

void GPSPlayerCar::CheckSpeed(Points& points, float time)
{
    const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance();
    const bool isOnLane = guidance != nullptr && guidance->StartGroup() != nullptr;
    const float limit =
        isOnLane ? guidance->StartGroup()->maxAllowedSpeed : points.defaultSpeedLimit;
    // Above limit and tolerance, the time is counted from nextPenalitySpeedTime, which follows the
    // clock as long as the limit is kept. With 3 s allowed and a pause of 10 s, a player last
    // within the limit at 20 s pays at 23 s; the due time becomes 33 s, and the next penalty comes
    // at 36 s.
    if (playerSpeed > limit + points.allowedSpeedExced)
    {
        nextRewardSpeedTime = time + points.nextRewardTimeForSpeed;
        if (time >= nextPenalitySpeedTime + points.allowedTimeForExceededSpeed)
        {
            points.DecreasePoints(PointsType::Speed, 1.0f);
            nextPenalitySpeedTime = time + points.nextPenalityTimeForSpeed;
        }
        return;
    }
    // Within the tolerance nothing is gained or lost, and neither time is moved. The seconds spent
    // here therefore count towards the allowed time once the tolerance is exceeded.
    if (playerSpeed > limit)
    {
        return;
    }
    // The larger value is kept so that slowing down does not cut short the pause after a penalty.
    nextPenalitySpeedTime = std::max(nextPenalitySpeedTime, time);
    constexpr float standing = 1.0f; // km/h
    constexpr float driving = 3.0f;  // km/h
    // Standing restarts the wait for a reward, so it has to be earned by driving. Between 1 and 3
    // km/h the wait runs on, but nothing is paid out. A reward time of 0 turns rewards off.
    if (playerSpeed < standing)
    {
        nextRewardSpeedTime = time + points.nextRewardTimeForSpeed;
    }
    if (points.nextRewardTimeForSpeed > 0.0f && time >= nextRewardSpeedTime &&
        playerSpeed > driving)
    {
        points.IncreasePoints(PointsType::Speed, 1.0f);
        nextRewardSpeedTime = time + points.nextRewardTimeForSpeed;
    }
}

void GPSPlayerCar::CheckDoubleLine(Points& points, float time)
{
    // The time is tested first, which saves going through the wheels during the pause.
    if (time >= nextPenalityForDoubleLine && IsOnDoubleLine())
    {
        points.DecreasePoints(PointsType::DoubleLine, 1.0f);
        nextPenalityForDoubleLine = time + points.nextPenalityTimeForDoubleLine;
    }
}

bool GPSPlayerCar::IsOnDoubleLine() const
{
    const int layer = engine::Layers::Number("LinesPassingNotAllowed");
    const auto& wheels = axles->allWheels;
    // One wheel on the line is enough; a wheel without ground under it does not count.
    return std::any_of(wheels.begin(), wheels.end(), [layer](const auto& wheel) {
        return wheel->ground != nullptr && wheel->ground->Object().Layer() == layer;
    });
}

void GPSPlayerCar::HandleStateChanged(RecorderState /*state*/)
{
    // Whoever a rewind takes off a crossing has not driven over it.
    enteredOnRed.reset();
    if (const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance())
    {
        guidance->isPlayerOnCrossroad = false;
        guidance->BeginWay();
    }

    // What was due after the moment shown is due again when its time is over from there on.
    const engine::Ref<Points> points = Judge();
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (points == nullptr || level == nullptr)
    {
        return;
    }
    const float now = level->ElapsedTime();
    // Shortens a wait to its full pause from the moment shown, and never lengthens it. If a
    // penalty at 100 s set the next to 110 s, going back to 60 s with a pause of 10 s gives 70 s.
    const auto atMost = [now](float& time, float pause) { time = std::min(time, now + pause); };
    atMost(brakingSince, 0.0f);
    atMost(nextPenalitySpeedTime, 0.0f);
    atMost(nextRewardSpeedTime, points->nextRewardTimeForSpeed);
    atMost(nextPenalitySeatbeltTime, points->nextPenalityTimeForSeatbelt);
    atMost(nextPenalityForHeadlights, points->nextPenalityTimeForHeadlights);
    atMost(nextPenalityForDoubleLine, points->nextPenalityTimeForDoubleLine);
}

// --- Braking

void GPSPlayerCar::OnPhysicsStep()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (car == nullptr || level == nullptr)
    {
        return;
    }
    // Taken before the judge is asked for, so the speed stays current for CheckSpeed; the sign is
    // dropped, so only the amount counts.
    playerSpeed = std::abs(car->Velocity() * level->unitToKm);
    const engine::Ref<Points> points = Judge();
    if (points != nullptr && points->trackBraking)
    {
        CheckBraking(*points, level->ElapsedTime());
    }
}

void GPSPlayerCar::CheckBraking(Points& points, float time)
{
    if (controller->brake > 0.0f && playerSpeed > points.safeBrakingSpeed)
    {
        // The time allowed is read from the curve at the speed where braking began and then kept,
        // unless contantCurveTimeCalculate asks for a new reading in each step.
        if (!allowedBraking || points.contantCurveTimeCalculate)
        {
            allowedBraking = points.brakeTimeAllowed.Evaluate(playerSpeed);
        }
        constexpr float shortest = 0.01f; // s
        // Braking since 10 s with 2 s allowed shows 0.5 at 11 s. The lower bound prevents a
        // division by zero where the curve gives 0.
        points.CurrentBrakingValue =
            engine::Clamp01((time - brakingSince) / std::max(*allowedBraking, shortest));
        if (time >= brakingSince + *allowedBraking)
        {
            points.DecreasePoints(PointsType::Braking, 1.0f);
            // Lies in the future during the pause, which holds the shown value at 0. A penalty at
            // 12 s with a pause of 3 s sets 15 s, so with 2 s allowed the next is due at 17 s.
            brakingSince = time + points.nextPenalityTimeForBrake;
        }
    }
    else if (brakingSince < time)
    {
        points.CurrentBrakingValue = 0.0f;
        allowedBraking.reset();
        brakingSince = time;
    }
}

// --- Crossings

void GPSPlayerCar::OnTriggerEnter(engine::Collider& other)
{
    const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance();
    // The flag lets only the first contact count, so further colliders do not read the light again
    // while the car is on the crossing.
    if (guidance == nullptr || guidance->isPlayerOnCrossroad || !IsCrossroad(other))
    {
        return;
    }
    guidance->isPlayerOnCrossroad = true;
    // Cleared before the returns below, so a crossing where no light is read does not inherit the
    // result of the last one.
    enteredOnRed.reset();
    const auto traffic = TrafficManager::Instance();
    if (guidance->ClosestPoint() == nullptr || traffic == nullptr)
    {
        return;
    }
    const TrafficLineGroup& lane =
        *traffic->trafficGroups[static_cast<std::size_t>(guidance->ClosestPoint()->groupId)];
    if (lane.crossing == nullptr)
    {
        return;
    }
    enterSide = lane.incomingSide;
    if (!lane.crossing->allwaysGreen)
    {
        // The light counts at the moment of entry, and red with yellow is still red. Crossings
        // that are always green leave the value empty.
        const TrafficCrossing::LightState light = lane.crossing->Light(enterSide);
        enteredOnRed = light == TrafficCrossing::LightState::Red ||
                       light == TrafficCrossing::LightState::YellowAndRed;
    }
}

void GPSPlayerCar::OnTriggerExit(engine::Collider& other)
{
    const engine::Ref<TrafficGPS> guidance = TrafficGPS::Instance();
    if (guidance == nullptr || !guidance->isPlayerOnCrossroad || !IsCrossroad(other))
    {
        return;
    }
    guidance->isPlayerOnCrossroad = false;
    const auto crossing = other.GetComponent<TrafficCrossing>();
    if (car != nullptr && crossing != nullptr)
    {
        JudgeCrossing(crossing->Transform());
    }
}

void GPSPlayerCar::JudgeCrossing(const engine::Transform& crossing)
{
    // The difference tells the turn if the sides are numbered in order around the crossing. Adding
    // 4 keeps it from being negative: leaving by side 0 after entering by side 3 gives (0 - 3 + 4)
    // % 4 = 1, a right turn.
    const auto turn = (static_cast<int>(SideTowards(crossing, Transform().Forward())) -
                       static_cast<int>(enterSide) + 4) %
                      4;
    const bool isRight = turn == 1;
    const bool isStraight = turn == 2;
    const bool isLeft = turn == 3;
    // The blinkers have to be read before they are switched off below, which happens even where no
    // points are counted.
    const bool isOnlyLeft = car->LeftBlinkers && !car->RightBlinkers;
    const bool isOnlyRight = car->RightBlinkers && !car->LeftBlinkers;
    const bool hasBlinked = car->LeftBlinkers || car->RightBlinkers;
    car->LeftBlinkers = false;
    car->RightBlinkers = false;

    const engine::Ref<Points> points = Judge();
    if (points == nullptr)
    {
        return;
    }
    // Both blinkers at once count as neither side, so they cost the point on a turn and also
    // straight on. Leaving by the side of entry, a turn of 0, costs it in any case.
    if ((isLeft && isOnlyLeft) || (isRight && isOnlyRight))
    {
        points->IncreasePoints(PointsType::Blinkers, 1.0f);
    }
    else if (!isStraight || hasBlinked)
    {
        points->DecreasePoints(PointsType::Blinkers, 1.0f);
    }
    // An empty enteredOnRed equals neither false nor true, so without a light only a right turn
    // earns the point. A right turn earns it on red as well.
    if (isRight || enteredOnRed == false)
    {
        points->IncreasePoints(PointsType::Crossroad, 1.0f);
    }
    else if (enteredOnRed == true)
    {
        points->DecreasePoints(PointsType::Crossroad, 1.0f);
    }
}

} // namespace VorurazIvoz::Traffic_v2
