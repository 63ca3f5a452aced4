/*
 * Drives a simple car along a chain of points by moving its transform instead of pushing wheels.
 * Two places run ahead of it on the way: the near one steers, the far one announces bends. Physics
 * steps turn these and the obstacles noticed into throttle and steering, then move the places on;
 * frames turn throttle and steering into motion, pitch and wheel movement. InitVehicle has to put
 * the car on a point before it drives. A collision with another vehicle ends the driving and
 * leaves the body to physics, and after a rewind the places are searched anew.
 */
#include "game/traffic/pointchain/TrafficCarBehaviour.h"

#include "engine/core/Log.h"
#include "engine/core/Maths.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/PlaceText.h"
#include "game/level/GameManager.h"
#include "game/performance/DevicePerformance.h"
#include "game/traffic/pointchain/TrafficManager.h"

#include <limits>

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace VorurazIvoz::Traffic
{

namespace
{

constexpr float furthest = std::numeric_limits<float>::max();

} // namespace

void TrafficVehicle::Describe(engine::TypeBuilder<TrafficVehicle>&) {}

void TrafficVehicle::InitVehicle(DrivingDirection /*direction*/, Traffic::TrafficPoint& point)
{
    TrafficPoint = &point;
}

// DisableObject has to be registered along with the fields, because CallLater and CancelCalls
// refer to it by that name.
void TrafficCarBehaviour::Describe(engine::TypeBuilder<TrafficCarBehaviour>& type)
{
    type.Base<TrafficVehicle>()
        .Field("maxSpeed", &TrafficCarBehaviour::maxSpeed)
        .Field("cornersSpeed", &TrafficCarBehaviour::cornersSpeed)
        .Field("carAcceleration", &TrafficCarBehaviour::carAcceleration)
        .Field("maxBrakeForce", &TrafficCarBehaviour::maxBrakeForce)
        .Field("steeringLerpFactor", &TrafficCarBehaviour::steeringLerpFactor)
        .Field("maxTurnSpeedFactor", &TrafficCarBehaviour::maxTurnSpeedFactor)
        .Field("maxWheelAngle", &TrafficCarBehaviour::maxWheelAngle)
        .Field("TURN_ANGLE_TRIGGER", &TrafficCarBehaviour::TURN_ANGLE_TRIGGER)
        .Field("waypointDistanceTrigger", &TrafficCarBehaviour::waypointDistanceTrigger)
        .Field("nextPointFactorStep", &TrafficCarBehaviour::nextPointFactorStep)
        .Field("minBrakingDuration", &TrafficCarBehaviour::minBrakingDuration)
        .Field("suspensionSoftnes", &TrafficCarBehaviour::suspensionSoftnes)
        .Field("wheelRotationFactor", &TrafficCarBehaviour::wheelRotationFactor)
        .Field("rayAngleFactor", &TrafficCarBehaviour::rayAngleFactor)
        .Field("raycastHeight", &TrafficCarBehaviour::raycastHeight)
        .Field("rayPositionsCorrection", &TrafficCarBehaviour::rayPositionsCorrection)
        .Field("defaultRayLength", &TrafficCarBehaviour::defaultRayLength)
        .Field("modelTransform", &TrafficCarBehaviour::modelTransform)
        .Field("allWheelsTransform", &TrafficCarBehaviour::allWheelsTransform)
        .Field("blinkerR", &TrafficCarBehaviour::blinkerR)
        .Field("blinkerL", &TrafficCarBehaviour::blinkerL)
        .Field("stopLight", &TrafficCarBehaviour::stopLight)
        .Field("DEBUG", &TrafficCarBehaviour::DEBUG)
        .Method("DisableObject", &TrafficCarBehaviour::DisableObject);
}

void TrafficCarBehaviour::OnCreate()
{
    body = GetComponent<engine::Rigidbody>();
    leans = !Performance::DevicePerformance::Instance().ClassSlowerEqual(
        Performance::DevicePerformanceClass::Medium_Slow);
    MeasureFront();
}

// Also readies a car that has driven before, so what an earlier drive or crash left in motion,
// flags and lamps is reset here.
void TrafficCarBehaviour::InitVehicle(DrivingDirection direction, Traffic::TrafficPoint& point)
{
    TrafficVehicle::InitVehicle(direction, point);
    LeaveCrossroads();
    carDirection = direction;
    const Vector3 place = point.Transform().Position();
    Vector3 ahead = place;
    // A path belongs to the point where it starts. Driving forwards, the car looks 3% along its
    // own point's path; driving backwards, it looks at 97% of the previous point's path, which is
    // just short of this point.
    if (direction == DrivingDirection::Ordered)
    {
        ahead = point.GetPathPoint(0.03f);
    }
    else if (point.trafficPointPrevious != nullptr)
    {
        ahead = point.trafficPointPrevious->GetPathPoint(0.97f);
    }
    // Height is dropped so that the car starts level. If both places coincide there is no
    // direction to look in, and the old rotation stays.
    const Vector3 way{ahead.x - place.x, 0.0f, ahead.z - place.z};
    Transform().SetPose(place, way.SquaredLength() > 0.0f ? engine::Quaternion::LookRotation(way)
                                                          : Transform().Rotation());
    throttle = steering = speed = 0.0f;
    crashed = isGone = braking = slowCarAhead = crossroadStop = false;
    isVisible = true; // until the renderer says otherwise
    if (body != nullptr)
    {
        // Move sets the pose itself; a body left dynamic by a crash would be moved by physics as
        // well.
        body->SetKinematic(true);
    }
    for (const engine::Ref<engine::Renderer>& lamp : {blinkerL, blinkerR, stopLight})
    {
        if (lamp != nullptr)
        {
            lamp->SetEnabled(false);
        }
    }
    // Both places start at the car and run ahead during the first steps. With the default settings
    // the far one is 2 m from the reference point, within its 12 m trigger, so it advances in each
    // driving step until it is about 12 m away. Backwards they start at factor 1 of the previous
    // point's path.
    for (const std::size_t lookout : {near, far})
    {
        analizedTrafficPoint[lookout] = &point;
        const bool isForwards = direction == DrivingDirection::Ordered;
        lookouts[lookout] = {isForwards ? 0.0f : 1.0f, StepOn(point), furthest, place};
        if (!isForwards && point.trafficPointPrevious != nullptr)
        {
            analizedTrafficPoint[lookout] = point.trafficPointPrevious;
            lookouts[lookout].step = StepOn(*point.trafficPointPrevious);
        }
    }
    // Such a car stands until HandleGroupTriggered hears the id of its group.
    dontMove = point.TrafficGroup->groupType == TrafficGroup::TrafficGroupType::TriggeredStart;
}

engine::Transform& TrafficCarBehaviour::Model() const
{
    return modelTransform != nullptr ? *modelTransform : Transform();
}

void TrafficCarBehaviour::HandleGroupTriggered(int groupID)
{
    if (TrafficPoint != nullptr && groupID == TrafficPoint->group)
    {
        dontMove = false;
    }
}

void TrafficCarBehaviour::OnEnable()
{
    if (const engine::Ref<TrafficManager> manager = TrafficManager::Instance())
    {
        manager->GroupTriggered.Add(this, &TrafficCarBehaviour::HandleGroupTriggered);
    }
}

void TrafficCarBehaviour::OnDisable()
{
    if (const engine::Ref<TrafficManager> manager = TrafficManager::Instance())
    {
        manager->GroupTriggered.Remove(this, &TrafficCarBehaviour::HandleGroupTriggered);
    }
}

void TrafficCarBehaviour::LeaveRoad()
{
    isGone = false;
    // Otherwise a pending DisableObject could still come due after the car was taken off the road.
    CancelCalls();
    LeaveCrossroads();
}

// Guards physics steps and frames alike, so a wreck, a waiting car or one without a point neither
// steers nor moves.
bool TrafficCarBehaviour::IsActive() const
{
    const GameState state = GameManager::Instance()->GameState();
    return !dontMove && !crashed && TrafficPoint != nullptr &&
           (state == GameState::WaitingForPlayer || state == GameState::Playing);
}

// --- Following the way

Vector3 TrafficCarBehaviour::ReferencePoint() const
{
    constexpr float behind = 2.0f; // m
    // Distances and headings to the places ahead are measured from here, not from the car's
    // origin.
    return Transform().Position() - Transform().Forward() * behind;
}

float TrafficCarBehaviour::StepOn(const Traffic::TrafficPoint& point) const
{
    // Turns a length in metres into a share of the path, so places advance evenly on short and
    // long paths: 1.33 m on a path of 13.3 m gives 0.1. A path without length is passed in one
    // step.
    return point.PathLength > 0.0f ? nextPointFactorStep / point.PathLength : 1.0f;
}

bool TrafficCarBehaviour::Advance(std::size_t lookout)
{
    Lookout& ahead = lookouts[lookout];
    engine::Ref<Traffic::TrafficPoint>& point = analizedTrafficPoint[lookout];
    const bool isForwards = carDirection == DrivingDirection::Ordered;
    // Forwards the factor grows towards 1, backwards it falls towards 0. What goes beyond the end
    // is dropped, and the next path begins at its own start.
    ahead.factor += isForwards ? ahead.step : -ahead.step;
    if (isForwards ? ahead.factor >= 1.0f : ahead.factor <= 0.0f)
    {
        const engine::Ref<Traffic::TrafficPoint> next =
            isForwards ? point->trafficPointNext : point->trafficPointPrevious;
        // Forwards, a point without a successor has no path to follow, so the way already ends on
        // the path that leads to it. On failure point and place stay, and a further call fails
        // again.
        if (next == nullptr || (isForwards && next->trafficPointNext == nullptr))
        {
            return false;
        }
        point = next;
        ahead.factor = isForwards ? 0.0f : 1.0f;
        ahead.step = StepOn(*next);
    }
    ahead.place = point->GetPathPoint(ahead.factor);
    return true;
}

void TrafficCarBehaviour::CheckDistanceFromWaypoints()
{
    if (DEBUG)
    {
        engine::LogInfo("CheckDistanceFromWaypoints: waypointCalculationPosition = " +
                        ToText(ReferencePoint()) +
                        ", waypointPosition[0] = " + ToText(lookouts[near].place) +
                        ", waypointPosition[1] = " + ToText(lookouts[far].place));
    }
    for (const std::size_t lookout : {near, far})
    {
        Lookout& ahead = lookouts[lookout];
        const float distance = Distance(ReferencePoint(), ahead.place);
        // A place is done with when it comes within its trigger distance, or when the car moves
        // away from it, which catches places passed at the side. The trigger list needs two
        // entries, for near and far.
        const bool isLeftBehind =
            ahead.lastDistance < distance || distance < waypointDistanceTrigger.at(lookout);
        // The next place lies further off, and compared with the old distance it would count as
        // left behind at once. At 1.9 m the near place moves on, perhaps to 3.2 m, and is then
        // measured against the largest float instead.
        ahead.lastDistance = isLeftBehind ? furthest : distance;
        if (isLeftBehind && !Advance(lookout))
        {
            Traffic::TrafficPoint& end = *analizedTrafficPoint[lookout];
            // The far place normally runs out of way first, so the end is reported while the car
            // is still short of it. Setting crashed makes IsActive hold the car there, and
            // listeners already find it set.
            if (end.TrafficGroup->respawnMode == TrafficGroup::RespawnMode::OneShotStay)
            {
                crashed = true;
            }
            PathFinished(Object(), end);
            // Leaves the loop at once, since a listener may have put the car on another point.
            return;
        }
    }
}

void TrafficCarBehaviour::CalculateWaypointsAfterRecording()
{
    if (body != nullptr)
    {
        // A restored wreck goes back to physics, a restored driver to Move.
        body->SetKinematic(!crashed);
    }
    // What it saw ahead is elsewhere.
    braking = slowCarAhead = false;
    carInFrontOfMe = nullptr;
    forceGoEnd = 0.0;
    crossroadBrakeForce = maxBrakeForce;
    // Derived from the restored throttle just as Move does it, so the first frame shows no jump in
    // speed.
    speed = throttle * maxSpeed;
    for (const std::size_t lookout : {near, far})
    {
        if (analizedTrafficPoint[lookout] == nullptr)
        {
            return;
        }
        // From the far end of the way back to the car.
        const Traffic::TrafficPoint& point = *analizedTrafficPoint[lookout];
        Lookout& ahead = lookouts[lookout];
        const bool isForwards = carDirection == DrivingDirection::Ordered;
        ahead.step = StepOn(point);
        ahead.factor = isForwards ? 1.0f : 0.0f;
        ahead.lastDistance = furthest;
        // Walks back from the path's far end until the place is within its trigger distance. On a
        // straight path of 13.3 m with the reference point at its start, the near place goes 0.9,
        // 0.8 and so on to 0.1, which is 1.33 m away, and Advance then sets it to 0.2. Clamping
        // makes the factor land exactly on 0 or 1, which ends the loop if no place is near enough.
        do
        {
            ahead.factor = engine::Clamp01(ahead.factor + (isForwards ? -ahead.step : ahead.step));
            ahead.place = point.GetPathPoint(ahead.factor);
        } while (Distance(ReferencePoint(), ahead.place) > waypointDistanceTrigger.at(lookout) &&
                 ahead.factor > 0.0f && ahead.factor < 1.0f);
        // A failure at the end of the way needs no handling here: the next Advance from
        // CheckDistanceFromWaypoints fails too and reports it.
        Advance(lookout);
    }
}

float TrafficCarBehaviour::HeadingError(std::size_t lookout) const
{
    const auto heading = [](const Vector3& way) {
        return std::atan2(way.x, way.z) / engine::degreesToRadians;
    };
    const float error = engine::DeltaAngle(heading(Transform().Forward()),
                                           heading(lookouts[lookout].place - ReferencePoint()));
    // Errors below one degree count as none, so the car does not keep correcting on a straight.
    return std::abs(error) < 1.0f ? 0.0f : error;
}

// --- Driving

void TrafficCarBehaviour::OnPhysicsStep()
{
    if (!IsActive())
    {
        return;
    }
    // The throttle is decided first, because the places ahead only move on while the car is
    // driven.
    CalculateInput();
    if (throttle > 0.0f)
    {
        CheckDistanceFromWaypoints();
    }
}

void TrafficCarBehaviour::CalculateInput()
{
    constexpr float braked = 0.033f; // share of the brake factor that works in a step
    // The far place is used so that the car slows before the bend; steering below follows the near
    // one.
    const bool isTurning = std::abs(HeadingError(far)) > TURN_ANGLE_TRIGGER;
    if (crossroadStop)
    {
        constexpr float standing = 0.05f;
        // The force grows by a tenth in each step, so braking gets harder: from a force of 3,
        // throttle 1 falls to 0.901 and then to about 0.803. Shrinking by shares would never reach
        // zero, hence the cut at 0.05.
        throttle =
            throttle > standing ? engine::Lerp(throttle, 0.0f, crossroadBrakeForce * braked) : 0.0f;
        crossroadBrakeForce *= 1.1f;
        SetBrakeLamps(true);
    }
    else
    {
        if (isTurning)
        {
            // In a bend the corner speed rules instead of the car in front.
            slowCarAhead = false;
            if (speed > cornersSpeed)
            {
                constexpr float easing = 0.0266f;
                throttle -= easing;
                SetBrakeLamps(true);
            }
        }
        if (braking)
        {
            throttle = engine::Lerp(throttle, 0.0f, brakeFactor * braked);
            SetBrakeLamps(true);
        }
        else if (slowCarAhead)
        {
            // The throttle that gives the other car's speed: 6 m/s with a maxSpeed of 10 gives
            // 0.6. It is approached by at most carAcceleration a step, so coming down from 1 takes
            // about 61 steps.
            const float target = std::min(slowerCarSpeed / maxSpeed, 1.0f);
            throttle += std::clamp(target - throttle, -carAcceleration, carAcceleration);
            SetBrakeLamps(false);
        }
        else if (throttle < 1.0f && (!isTurning || speed < 0.9f * cornersSpeed))
        {
            throttle += carAcceleration;
            SetBrakeLamps(false);
        }
    }
    constexpr float fullSteering = 0.05f; // for each degree
    // Full lock is reached at 20 degrees. An error of 10 degrees asks for 0.5, of which a car
    // steering straight takes 0.132 in the first step.
    steering = engine::Lerp(steering, std::clamp(HeadingError(near) * fullSteering, -1.0f, 1.0f),
                            steeringLerpFactor);
}

void TrafficCarBehaviour::OnFrame()
{
    if (!IsActive() || GameManager::Instance()->IsPaused())
    {
        return;
    }
    const float seconds = engine::Time::Delta();
    // Move comes first: Pitch starts from the new position, and ShowMotion compares the speeds
    // that Move has just set.
    Move(seconds);
    Pitch(seconds);
    if (isVisible)
    {
        ShowMotion(seconds);
    }
    if (braking && engine::Time::Now() > brakingEnd)
    {
        braking = false;
    }
}

void TrafficCarBehaviour::Move(float seconds)
{
    lastSpeed = std::exchange(speed, throttle * maxSpeed);
    Vector3 forward = Transform().Forward();
    // The flattened direction is not brought back to length 1, so a pitched car covers only the
    // horizontal share of its speed. With enable3d its height follows the near place; otherwise it
    // stays.
    forward.y = 0.0f;
    Vector3 place = Transform().Position() + forward * (speed * seconds);
    if (TrafficManager::Instance()->enable3d)
    {
        constexpr float smoothTime = 0.1f; // s
        place.y =
            engine::SmoothDamp(place.y, lookouts[near].place.y, climbRate, smoothTime, seconds);
    }

    // It turns about its rear axle, the less the slower it drives.
    const float easySpeed = maxSpeed * maxTurnSpeedFactor;
    // Rises with speed up to easySpeed and then falls slowly. With the default settings 2.5 m/s
    // gives 0.5, 5 m/s gives 1 and 10 m/s gives 0.75; a standing car does not turn. Both maxSpeed
    // and maxTurnSpeedFactor have to be above zero.
    const float turning = speed <= easySpeed
                              ? speed / easySpeed
                              : 1.0f - 0.5f * std::min((speed - easySpeed) / maxSpeed, 1.0f);
    const engine::Quaternion turn =
        engine::Quaternion::AngleAxis(steering * turning * maxWheelAngle * seconds, Vector3::Up());
    // The model's offset, turned into the world and taken from the origin, gives the pivot.
    // Without a model the car turns about its origin.
    const Vector3 pivot = modelTransform != nullptr
                              ? place - Transform().Rotation() * modelTransform->LocalPosition()
                              : place;
    // Position and rotation get the same turn, so the pivot stays in place while the origin swings
    // round it.
    Transform().SetPose(pivot + turn * (place - pivot), turn * Transform().Rotation());
}

void TrafficCarBehaviour::Pitch(float seconds)
{
    const Vector3 way = lookouts[far].place - Transform().Position();
    // Without a distance there is no direction to pitch towards.
    if (way.SquaredLength() == 0.0f)
    {
        return;
    }
    constexpr float smoothTime = 0.1f; // s
    Vector3 angles = Transform().EulerAngles();
    // Replaces the pitch alone; heading belongs to Move.
    angles.x =
        engine::SmoothDampAngle(angles.x, engine::Quaternion::LookRotation(way).EulerAngles().x,
                                pitchRate, smoothTime, seconds);
    Transform().SetEulerAngles(angles);
}

void TrafficCarBehaviour::ShowMotion(float seconds)
{
    wheelRotation += speed * seconds * wheelRotationFactor;
    constexpr float wheelSpeed = 11.0f; // how fast the wheels turn to the side
    wheelAngle = engine::Lerp(wheelAngle, maxWheelAngle * std::clamp(steering, -1.0f, 1.0f),
                              engine::Clamp01(seconds * wheelSpeed));
    // The first two wheels roll and steer, the third only rolls, and further entries are left
    // alone.
    for (std::size_t index = 0; index < std::min<std::size_t>(allWheelsTransform.size(), 3);
         ++index)
    {
        const float angle = index < 2 ? wheelAngle : 0.0f;
        allWheelsTransform[index]->SetLocalEulerAngles({wheelRotation, angle, 0.0f});
    }
    if (modelTransform != nullptr && leans)
    {
        constexpr float lean = 6.0f; // degrees
        constexpr float standing = 0.05f;
        // Relates the gain to the length of the frame, so lean does not depend on the frame rate;
        // the lower bound avoids dividing by almost nothing.
        const float gained = (speed - lastSpeed) / std::max(engine::Time::FramesAt60(), 0.01f);
        const float pitch = throttle < standing ? 0.0f : -lean * suspensionSoftnes * gained;
        // Grows with steering and speed: half steering at 10 m/s with a cornersSpeed of 5 gives 6
        // degrees. Only the model's rotation changes, so the pivot in Move, taken from its
        // position, is not affected.
        const float roll = std::abs(steering) < standing
                               ? 0.0f
                               : lean * suspensionSoftnes * steering * speed / cornersSpeed;
        modelTransform->SetLocalRotation(Lerp(modelTransform->LocalRotation(),
                                              engine::Quaternion::Euler({pitch, 0.0f, roll}),
                                              engine::Time::ShareAt60(0.1f)));
    }
}

// --- Lamps and wrecks

void TrafficCarBehaviour::SetBrakeLamps(bool on)
{
    constexpr double shortest = 0.5; // s
    const double now = engine::Time::Now();
    if (on)
    {
        // Each call with true extends the time, and calls with false have no effect until it is
        // over. This keeps the lamp from flickering when braking and accelerating alternate
        // between steps.
        lampsStayUntil = now + shortest;
    }
    if (stopLight != nullptr && (on || now > lampsStayUntil))
    {
        stopLight->SetEnabled(on);
    }
}

// Takes a duration, not a point in time. A later call replaces the end, even with an earlier one.
void TrafficCarBehaviour::BrakeUntil(float seconds)
{
    braking = true;
    brakingEnd = engine::Time::Now() + static_cast<double>(seconds);
}

engine::Routine TrafficCarBehaviour::StartBlink(Direction direction)
{
    const engine::Ref<engine::Renderer> lamp = direction == Direction::left    ? blinkerL
                                               : direction == Direction::right ? blinkerR
                                                                               : nullptr;
    // Ends by itself once the car neither waits at nor crosses a crossroad, so one of the flags
    // has to be set before it runs. The check comes after the dark phase, which leaves the lamp
    // off; going straight, there is no lamp and no loop.
    while (lamp != nullptr && (onCrossroad || crossroadStop))
    {
        lamp->SetEnabled(true);
        co_await engine::Seconds(0.2);
        lamp->SetEnabled(false);
        co_await engine::Seconds(0.33);
    }
}

engine::Routine TrafficCarBehaviour::StartWarningBlink()
{
    while (crashed && blinkerL != nullptr && blinkerR != nullptr)
    {
        for (const bool isOn : {true, false})
        {
            blinkerL->SetEnabled(isOn);
            blinkerR->SetEnabled(isOn);
            co_await engine::Seconds(isOn ? 0.2 : 0.33);
        }
    }
}

void TrafficCarBehaviour::OnCollisionEnter(const engine::Collision& collision)
{
    const int layer = collision.collider->Object().Layer();
    // A wreck does not crash again, and contact with things on other layers changes nothing.
    if (crashed || !engine::LayerMask::Of({"Vehicle", "TrafficCar"}).Contains(layer))
    {
        return;
    }
    crashed = true;
    if (body != nullptr)
    {
        body->SetKinematic(false);
    }
    LeaveCrossroads();
    // Stops a running StartBlink, which would switch the same lamps. It has to come before the
    // warning routine is started, or it would stop that too.
    StopAllRoutines();
    StartRoutine(StartWarningBlink());
}

void TrafficCarBehaviour::NoticeVisibility(bool isSeen)
{
    isVisible = isSeen;
    if (isVisible)
    {
        // A wreck seen again within the five seconds stays.
        CancelCalls("DisableObject");
    }
    else if (crashed)
    {
        constexpr double patience = 5.0; // s
        CallLater("DisableObject", patience);
    }
}

void TrafficCarBehaviour::DisableObject()
{
    // Checked once more, since a rewind may have undone the crash while the call was pending.
    if (crashed)
    {
        isGone = true;
        Object().SetActive(false);
    }
}

// Expects crashed to be restored already; without it the lamps would not blink and no new
// countdown would begin.
void TrafficCarBehaviour::ComeBack()
{
    Object().SetActive(true);
    StartRoutine(StartWarningBlink());
    // Starts the five seconds afresh, in case the renderer never reports the wreck as seen.
    NoticeVisibility(false); // until the renderer says otherwise
}

void RendererVisibleCheck::Describe(engine::TypeBuilder<RendererVisibleCheck>& type)
{
    type.Field("car", &RendererVisibleCheck::car);
}

void RendererVisibleCheck::OnCreate()
{
    // A car set beforehand takes precedence over the search among the parents.
    if (car == nullptr)
    {
        car = GetComponentInParent<TrafficCarBehaviour>();
    }
}

void RendererVisibleCheck::Tell(bool isVisible)
{
    if (car != nullptr)
    {
        car->NoticeVisibility(isVisible);
    }
    // Listeners are told even if no car was found.
    VehicleVisibilityChanged(isVisible);
}

} // namespace VorurazIvoz::Traffic
