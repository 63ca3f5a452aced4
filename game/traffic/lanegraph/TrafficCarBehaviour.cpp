/*
 * Runs a traffic car from its placement on the route to its removal. Init resets the state and
 * places the car, so the route wrapper must have its current point by then. While IsActive allows
 * it, OnFrame looks for obstacles and updates the way ahead, and OnPhysicsStep turns that plan
 * into speed and steering. A collision sets Crashed, which suspends planning and steering, and
 * InitAfterTimeRewind rebuilds the derived values once a rewind has moved the car.
 */
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/WheelCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/traffic/guidance/GPSMiniMap.h"
#include "game/traffic/guidance/TrafficGPS.h"
#include "game/traffic/lanegraph/RouteWrapperBase.h"
#include "game/traffic/lanegraph/TrafficCarBody.h"
#include "game/traffic/lanegraph/TrafficManager.h"
#include "game/traffic/lanegraph/TrafficUtils.h"

using VorurazIvoz::Gameplay::GameManager;

namespace VorurazIvoz::Traffic_v2
{

namespace
{

// A wreck rolls less far.
constexpr float drivingDrag = 0.1f;
constexpr float crashedDrag = 0.5f;

} // namespace

void TrafficCarBehaviour::Describe(engine::TypeBuilder<TrafficCarBehaviour>& type)
{
    type.Base<TrafficClientBase>()
        .Field("vehicleType", &TrafficCarBehaviour::vehicleType)
        .Field("maxVelocityRange", &TrafficCarBehaviour::maxVelocityRange)
        .Field("motorTorque", &TrafficCarBehaviour::motorTorque)
        .Field("brakeTorque", &TrafficCarBehaviour::brakeTorque)
        .Field("brakingCurve", &TrafficCarBehaviour::brakingCurve)
        .Field("pathCorrection", &TrafficCarBehaviour::pathCorrection)
        .Field("maxLookPathDistance", &TrafficCarBehaviour::maxLookPathDistance)
        .Field("maxSteeringPathDistance", &TrafficCarBehaviour::maxSteeringPathDistance)
        .Field("centerOfMassOffset", &TrafficCarBehaviour::centerOfMassOffset)
        .Field("crashLayer", &TrafficCarBehaviour::crashLayer)
        .Field("backOnRoad", &TrafficCarBehaviour::backOnRoad)
        .Field("timeAfterBack", &TrafficCarBehaviour::timeAfterBack)
        .Field("stopDistance", &TrafficCarBehaviour::stopDistance)
        .Field("timeBetweenHorn", &TrafficCarBehaviour::timeBetweenHorn)
        .Field("wheelColliders", &TrafficCarBehaviour::wheelColliders);
}

void TrafficCarBehaviour::OnCreate()
{
    TrafficClientBase::OnCreate();
    CarBody = GetComponentInChildren<TrafficCarBody>();
    CarRigidbody = GetComponent<engine::Rigidbody>();
    // Added to the centre that the body already has, so doing this twice would shift it twice.
    CarRigidbody->SetCentreOfMass(CarRigidbody->CentreOfMass() + centerOfMassOffset);
    horn = GetComponent<engine::AudioSource>();
    if (const auto manager = TrafficManager::Instance(); horn != nullptr && manager != nullptr)
    {
        horn->SetClip(manager->GetRandomCarHornAudio());
    }
    engine::Random& random = TrafficUtils::Random();
    // A random start between 0 and 10 frames keeps cars created together from all looking ahead in
    // the same frame.
    framesUntilLook = random.Float(0.0f, framesPerLook);
    // Drawn once when the car is created; Init leaves it alone, so a car keeps its top speed when
    // it is placed again.
    maxVelocity = random.Float(maxVelocityRange.x, maxVelocityRange.y);
    if (const auto guidance = TrafficGPS::Instance();
        guidance != nullptr && guidance->Minimap != nullptr)
    {
        minimapMarker = &guidance->Minimap->RegisterTrafficCar(Transform());
    }
}

void TrafficCarBehaviour::OnEnable()
{
    ShowOnMinimap(true);
}

void TrafficCarBehaviour::OnDisable()
{
    ShowOnMinimap(false);
}

void TrafficCarBehaviour::ShowOnMinimap(bool isOnRoad)
{
    if (minimapMarker != nullptr)
    {
        minimapMarker->SetActive(isOnRoad);
    }
}

// Without a route wrapper it returns early, and the rest of the car's state stays as it was.
void TrafficCarBehaviour::Init(bool triggered)
{
    RouteWrapper = GetComponent<RouteWrapperBase>();
    if (RouteWrapper == nullptr)
    {
        return;
    }
    RouteWrapper->lastCrossing = nullptr;
    RouteWrapper->currentGroupOnPath = 0;
    RouteWrapper->nextCrossroadDirection = RouteWrapperBase::notChosen;

    // The reset below wipes Triggered too. It is kept because the trigger may have fired before
    // the car was placed, and a triggered car would otherwise go on waiting.
    const bool wasTriggered = Triggered;
    Status() = {};
    TriggeredStart = triggered;
    Triggered = wasTriggered;
    // Lets the horn sound from the start: with a pause of 5 s this is -5, so at time 0 a full
    // pause has already passed.
    lastHornTime = -timeBetweenHorn;
    // A new list and not a cleared one, so whoever still shares the old one keeps its contents.
    decisionsOnCrossRoad = std::make_shared<std::vector<int>>();
    obstacleDetected = false;
    steeringAngle = 0.0f;
    steeringAngleRate = 0.0f;
    targetVelocity = 0.0f;
    currentVelocity = 0.0f;
    pathPositionDelta = 0.0f;
    if (triggered)
    {
        RouteWrapper->SetTriggeredStartEvent();
    }

    const std::shared_ptr<TrafficPointData> start = RouteWrapper->GetCurrentPoint();
    CarPosition = start->cachedGlobalPosition;
    Transform().SetPose(CarPosition, engine::Quaternion::Euler(start->cachedGlobalRotation));
    CarRigidbody->SetDrag(drivingDrag);
    // The body may still carry the motion of an earlier drive, which would push the car off its
    // starting pose.
    CarRigidbody->SetVelocity({});
    CarRigidbody->SetAngularVelocity({});
    CarRigidbody->Sleep();
    Route = {start};
    CalculateAheadPoint();
    GetSteeringPoint();
    // Set last, because IsActive looks at it and the car may drive only once its route and points
    // are ready.
    Initialized = true;
}

void TrafficCarBehaviour::DisableCar()
{
    Initialized = false;
    if (RouteWrapper != nullptr)
    {
        RouteWrapper->OnDisableVehicle();
    }
    Status() = {};
}

// Position and drag are brought up to date even for a car that isn't on the road; the rest needs a
// route and so comes after the check.
void TrafficCarBehaviour::InitAfterTimeRewind()
{
    CarPosition = Transform().Position();
    CarRigidbody->SetDrag(Crashed ? crashedDrag : drivingDrag);
    if (!Initialized)
    {
        return;
    }
    // All that it measures belongs to the place where it was.
    MeasureVelocity();
    pathPositionDelta = 0.0f;
    CalculateAheadPoint();
    GetSteeringPoint();
    // Takes the target angle at once, with no rate left over, so the wheels don't swing across
    // from where they stood before the rewind.
    steeringAngle = TargetSteeringAngle();
    steeringAngleRate = 0.0f;
    LookAhead();
    if (CarBody != nullptr)
    {
        CarBody->HandleRewind();
    }
}

// A triggered car waits here until Triggered is set. Traffic also keeps moving through the end
// animation. An initialised car needs a level to exist, since the instance is used without a
// check.
bool TrafficCarBehaviour::IsActive() const
{
    if (!Initialized || (TriggeredStart && !Triggered) || GameStateRecorder::IsGoingBack())
    {
        return false;
    }
    const GameManager& level = *GameManager::Instance();
    return level.IsGameStarted() || level.GameState() == Gameplay::GameState::EndGameAnimation;
}

void TrafficCarBehaviour::OnFrame()
{
    if (!IsActive())
    {
        return;
    }
    // With timeAfterBack at 5, a crash at 12 s ends at 17 s. Clearing Crashed here, ahead of the
    // planning below, lets the car plan its way again in the same frame.
    if (Crashed && backOnRoad &&
        GameManager::Instance()->ElapsedTime() >= lastCrashedTime + timeAfterBack)
    {
        Crashed = false;
        CarRigidbody->SetDrag(drivingDrag);
    }
    CarPosition = Transform().Position();

    constexpr float standing = 0.005f; // m/s
    // Counts only the time at a standstill, not the approach: 0.5 s is about 30 frames at 60 a
    // second. The speed compared here comes from the physics step.
    if (Sign && currentVelocity < standing)
    {
        SignTime += engine::Time::Delta();
        if (SignTime >= signStopTime)
        {
            Sign = false;
            Braking = false;
        }
    }
    // A wreck keeps its last plan, and OnPhysicsStep doesn't steer by it.
    if (!Crashed)
    {
        DetectObstacles();
        CalculateAheadPoint();
        GetSteeringPoint();
        NoticeRoadEnd();
    }
}

void TrafficCarBehaviour::OnPhysicsStep()
{
    if (!IsActive())
    {
        // Brakes hold the car while it waits for its trigger, for the start of the game or for the
        // end of a rewind.
        SetBrakeTorque(brakeTorque);
        return;
    }
    CarPosition = CarRigidbody->Position();
    // Measured first, so that the new speed is worked out from this step's motion. A wreck goes
    // through this too and only skips the steering.
    MeasureVelocity();
    CalculateVelocity();
    if (!Crashed)
    {
        Steer();
    }
}

void TrafficCarBehaviour::OnCollisionEnter(const engine::Collision& collision)
{
    if (!crashLayer.Contains(collision.collider->Object().Layer()))
    {
        return;
    }
    // Each new touch restarts the wait for recovery: hits at 12 s and 14 s with a delay of 5 s let
    // the car drive again at 19 s.
    Crashed = true;
    CarRigidbody->SetDrag(crashedDrag);
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        lastCrashedTime = level->ElapsedTime();
    }
}

} // namespace VorurazIvoz::Traffic_v2
