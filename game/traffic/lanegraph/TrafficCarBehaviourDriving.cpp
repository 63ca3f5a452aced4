/*
 * Turns what a traffic car sees ahead into motor torque, brakes and steering for its wheels. Now
 * and then a look leaves the nearest obstacle in the car's fields, which the steps in between go
 * on using. From it come the free distance, then a target velocity, then the choice between motor,
 * coasting and brakes. Velocity has to be measured and the path points found before that, because
 * looking, driving and steering read them. A siren that comes near caps the pace and shifts the
 * steering target to the right.
 */
#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/WheelCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/traffic/lanegraph/PedestrianBehaviour.h"
#include "game/traffic/lanegraph/PedestrianManager.h"
#include "game/traffic/lanegraph/RouteWrapperBase.h"
#include "game/traffic/lanegraph/TrafficCarBehaviour.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"
#include "game/traffic/lanegraph/TrafficUtils.h"
#include "game/vehicles/EmergencyLights.h"
#include "game/vehicles/Vehicle.h"

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

namespace VorurazIvoz::Traffic_v2
{

namespace
{

constexpr float clearRoad = 100.0f; // the free way where nothing is ahead, m
constexpr float aside = 1.3f;       // how far a car goes to the right for a siren, m
constexpr float seesFurther = 2.0f; // than it looks ahead along its way, m

} // namespace

bool TrafficCarBehaviour::MakesWay() const
{
    // Whoever stopped on a crossing, or just behind it, would block it.
    constexpr float roomBehindCrossing = 15.0f; // m
    // The route begins with the point last passed, so a crossing there still counts as just left
    // while it is less than 15 m from the car.
    const bool isLeavingCrossing = !Route.empty() && Route[0]->crossing != nullptr &&
                                   Distance(CarPosition, RoutePosition(0)) < roomBehindCrossing;
    return !OnCrossroad && !isLeavingCrossing && Siren::ComesTowards(CarPosition);
}

// Taken from the path, not from the heading, so it holds while the car stands askew: up (0, 1, 0)
// and a way along (0, 0, 1) give (1, 0, 0).
Vector3 TrafficCarBehaviour::RightOfWay() const
{
    return Cross(Vector3::Up(), steeringPathPosition - pathPosition).Normalised();
}

void TrafficCarBehaviour::DetectObstacles()
{
    // Casts are dear: each car looks once in a while, and not all in the same frame.
    framesUntilLook -= engine::Time::FramesAt60();
    if (framesUntilLook <= 0.0f)
    {
        framesUntilLook = framesPerLook;
        LookAhead();
    }
}

// obstaclePosition keeps its old value when nothing is found, so readers have to ask
// obstacleDetected first.
void TrafficCarBehaviour::LookAhead()
{
    const Vector3 up = Transform().Up();
    const Vector3 forward = Transform().Forward();
    constexpr float ahead = 1.5f; // m
    const Vector3 origin = CarPosition + up + forward * (castsFromMiddle ? 0.0f : ahead);
    const Vector3 direction = (steeringPathPosition + up - origin).Normalised();

    // In a bend it looks at more of the road; but whoever stands only needs the way to be free.
    constexpr float standing = 0.05f; // m/s
    constexpr float narrowest = 1.5f; // m
    constexpr float widest = 3.0f;    // m
    // The formula for bends gives 1.5 m straight ahead, 2.35 m at a cosine of 0.9 and the full 3 m
    // from about 0.82 down.
    const float straightness = Dot(direction, forward);
    const float radius = currentVelocity < standing ? narrowest
                         : straightness < 0.0f      ? widest
                                                    : std::min(widest, 10.0f - 8.5f * straightness);

    const int count = engine::Physics::SphereCast({origin, direction}, radius, hits,
                                                  {.length = lookAheadDistance + seesFurther,
                                                   .layers = crashLayer,
                                                   .except = CarRigidbody.Get()});
    const engine::RayHit* nearest = nullptr;
    for (const engine::RayHit& hit : std::span(hits).first(static_cast<std::size_t>(count)))
    {
        // Who stands beside its rear lets it go on.
        const bool isBehind = Dot(hit.point - CarPosition, forward) < 0.0f;
        if ((nearest == nullptr || hit.distance < nearest->distance) && !isBehind &&
            !GoesFirst(hit.body))
        {
            nearest = &hit;
        }
    }
    obstacleDetected = nearest != nullptr;
    obstacleRigidbody = nullptr;
    if (nearest != nullptr)
    {
        obstacleRigidbody = nearest->body;
        obstaclePosition = nearest->point;
    }
    else
    {
        // Only a look that finds nothing moves the start of the next cast, between the middle and
        // 1.5 m ahead; an obstacle once found is looked for again from the same place.
        castsFromMiddle = !castsFromMiddle;
    }

    const std::optional<Vector3> walker = FindWalker(direction);
    if (walker && (!obstacleDetected ||
                   Distance(CarPosition, *walker) < Distance(CarPosition, obstaclePosition)))
    {
        obstacleDetected = true;
        // Without a body ChooseVelocity has no speed to follow, and Hoot cannot take the walker
        // for the player.
        obstacleRigidbody = nullptr;
        obstaclePosition = *walker;
    }
}

// Splits the way to each walker into a part along direction and a part beside it. Someone 2 m
// beside counts while walking, as 2 is below 3, but not while standing, as 2 is above 1.3.
std::optional<Vector3> TrafficCarBehaviour::FindWalker(const Vector3& direction) const
{
    const engine::Ref<PedestrianManager> people = PedestrianManager::Instance();
    if (people == nullptr)
    {
        return {};
    }
    // Half of the way that is to be free, m. Who stands lets the car pass, unless it would hit
    // them.
    constexpr float besideWalkers = 3.0f;
    constexpr float besideStanding = 1.3f;
    std::optional<Vector3> nearest;
    float free = lookAheadDistance + seesFurther;
    for (const engine::Ref<PedestrianBehaviour>& person : people->ActivePedestrians)
    {
        if (person->Crashed || person->CurrentGroup->pointType != PointType::PavementConnector)
        {
            continue;
        }
        const bool willWalk = person->Velocity > 0.0f;
        const float halfWidth = willWalk ? besideWalkers : besideStanding;
        const Vector3 way = person->PedestrianPosition - CarPosition;
        const float ahead = Dot(way, direction);
        if (ahead > 0.0f && ahead < free && (way - direction * ahead).Length() < halfWidth)
        {
            nearest = person->PedestrianPosition;
            free = ahead;
        }
    }
    return nearest;
}

// Breaks rings of cars that wait for each other: follows who blocks whom, and only the car with
// the lowest index in the ring may ignore its obstacle. If 3 waits for 5, 5 for 8 and 8 for 3, car
// 3 comes back to itself and goes; car 5 meets 3, which is lower, and stays.
bool TrafficCarBehaviour::GoesFirst(const engine::Ref<engine::Rigidbody>& other) const
{
    constexpr int mostCars = 6; // that stand around each other
    engine::Ref<engine::Rigidbody> next = other;
    for (int count = 1; count < mostCars && next != nullptr; ++count)
    {
        const auto car = next->GetComponent<TrafficCarBehaviour>();
        if (car == nullptr || car->Life().index <= Life().index)
        {
            return false;
        }
        next = car->obstacleRigidbody;
        if (next == CarRigidbody)
        {
            return true;
        }
    }
    return false;
}

// With a frontStopOffset of 7 m, something 12 m away leaves 5 m. Nearer than 7 m the result is
// negative, which ChooseVelocity takes as no room.
float TrafficCarBehaviour::FreeDistance() const
{
    float distance = clearRoad;
    if (obstacleDetected)
    {
        distance = Distance(CarPosition, obstaclePosition) - frontStopOffset;
    }
    if (Braking)
    {
        distance = std::min(distance, Distance(CarPosition, roadEndPos) - frontStopOffset);
    }
    return distance;
}

bool TrafficCarBehaviour::IsPlayer(const engine::Ref<engine::Rigidbody>& body) const
{
    const engine::Ref<Vehicle> player = GameManager::Instance()->Vehicle();
    return body != nullptr && player != nullptr && body == player->Rigidbody();
}

// freeDistance may come back as 0 although the way is free: in bends and for a siren HasToBrake
// then uses the curve's value for no room at all.
float TrafficCarBehaviour::ChooseVelocity(float& freeDistance) const
{
    float velocity = maxVelocity;
    if (freeDistance < lookAheadDistance)
    {
        // Behind the player it keeps more room.
        const float startMoveDistance = IsPlayer(obstacleRigidbody) ? 6.0f : 3.0f; // m
        constexpr float creeping = 1.0f;                                           // m/s
        velocity = 0.0f;
        if (freeDistance > startMoveDistance)
        {
            // It takes the pace of the body ahead, so a queue moves off together. For a walker the
            // target stays 0, unless the car also brakes for its road end and creeps.
            if (obstacleRigidbody != nullptr)
            {
                velocity = obstacleRigidbody->Velocity().Length();
            }
            else if (Braking)
            {
                velocity = creeping;
            }
        }
    }
    else
    {
        constexpr float curveVelocity = 9.0f; // m/s
        constexpr float sharpBend = 0.6f;     // cosine of the angle
        const Vector3 ahead = (lookAheadPosition - CarPosition).Normalised();
        if (IsCurve(1) || IsCurve(2) || Dot(Transform().Forward(), ahead) < sharpBend)
        {
            velocity = curveVelocity;
            freeDistance = 0.0f;
        }
    }
    if (MakesWay())
    {
        constexpr float goingAside = 4.0f; // m/s
        constexpr float skewed = 0.06f;    // sine of the angle to the street
        const Vector3 right = RightOfWay();
        // It stops only when more than 0.91 m to the right of its path and within about 3.4
        // degrees of its direction; until then it keeps rolling, since wheels steer only a moving
        // car.
        const bool isAside = Dot(CarPosition - pathPosition, right) > 0.7f * aside &&
                             std::abs(Dot(Transform().Forward(), right)) < skewed;
        velocity = std::min(velocity, isAside ? 0.0f : goingAside);
        freeDistance = 0.0f;
    }
    if (!Route.empty())
    {
        velocity = std::min(velocity, RouteWrapper->SpeedLimit(*Route[0]).value_or(velocity));
    }
    return velocity;
}

void TrafficCarBehaviour::MeasureVelocity()
{
    const Vector3 velocity = CarRigidbody->Velocity();
    currentVelocity = velocity.Length();
    forwardVelocity = Dot(velocity, Transform().Forward());
}

// ChooseVelocity has to come before Hoot and HasToBrake, which use the freeDistance that it may
// have changed.
void TrafficCarBehaviour::CalculateVelocity()
{
    float freeDistance = clearRoad;
    if (Crashed)
    {
        targetVelocity = 0.0f;
    }
    else
    {
        freeDistance = FreeDistance();
        targetVelocity = ChooseVelocity(freeDistance);
        Hoot(freeDistance);
    }
    Drive(HasToBrake(freeDistance));
}

void TrafficCarBehaviour::Hoot(float freeDistance)
{
    const GameManager& level = *GameManager::Instance();
    constexpr float sameWay = 0.7f; // cosine of the angle between both
    if (Braking || !obstacleDetected || horn == nullptr || freeDistance >= stopDistance ||
        level.ElapsedTime() <= lastHornTime + timeBetweenHorn || !IsPlayer(obstacleRigidbody) ||
        Dot(Transform().Forward(), level.Vehicle()->Transform().Forward()) >= sameWay)
    {
        return;
    }
    // Not every driver hoots, and not every one who doesn't thinks again at once.
    const auto decides = [] { return TrafficUtils::Random().Int(0, 100) > 50; };
    // About half hoot at the first draw. The second makes about half of the rest wait as if they
    // had; the others may draw again at the next call.
    if (decides())
    {
        if (!horn->IsPlaying())
        {
            horn->Play();
        }
        lastHornTime = level.ElapsedTime();
    }
    if (decides())
    {
        lastHornTime = level.ElapsedTime();
    }
}

float TrafficCarBehaviour::Climb() const
{
    return Route.size() < 2 ? 0.0f : RoutePosition(1).y - RoutePosition(0).y;
}

bool TrafficCarBehaviour::HasToBrake(float freeDistance) const
{
    // Too fast alone is not enough: below the curve's velocity for the free distance the car just
    // coasts, since Drive gives no torque above the target.
    if (currentVelocity > targetVelocity && currentVelocity >= brakingCurve.Evaluate(freeDistance))
    {
        return true;
    }
    constexpr float rise = 0.1f; // m
    // A car at rest fails the test above, as 0 is not more than 0, and would stand uphill without
    // brakes.
    const bool wouldRollBack = Climb() > rise && forwardVelocity <= 0.0f && targetVelocity == 0.0f;
    return wouldRollBack;
}

void TrafficCarBehaviour::Drive(bool brakes)
{
    constexpr float steepRise = 0.5f; // m
    const bool drivesAllWheels = Climb() > steepRise;
    const float torque = currentVelocity < targetVelocity && !brakes ? motorTorque : 0.0f;
    // The sum stays the same: a motorTorque of 100 gives 100 to each front wheel, or 50 to each of
    // all four on a steep rise.
    const float frontTorque = drivesAllWheels ? torque / 2.0f : torque;
    const float rearTorque = drivesAllWheels ? torque / 2.0f : 0.0f;
    wheelColliders[0]->SetMotorTorque(frontTorque);
    wheelColliders[1]->SetMotorTorque(frontTorque);
    wheelColliders[2]->SetMotorTorque(rearTorque);
    wheelColliders[3]->SetMotorTorque(rearTorque);
    SetBrakeTorque(brakes ? brakeTorque : 0.0f);
}

void TrafficCarBehaviour::SetBrakeTorque(float torque)
{
    for (const engine::Ref<engine::WheelCollider>& wheel : wheelColliders)
    {
        wheel->SetBrakeTorque(torque);
    }
}

float TrafficCarBehaviour::TargetSteeringAngle() const
{
    const Vector3 up = Vector3::Up();
    const Vector3 target = steeringPathPosition + RightOfWay() * (MakesWay() ? aside : 0.0f);
    const Vector3 way = ProjectOnPlane(target - CarPosition, up);
    const Vector3 heading = ProjectOnPlane(Transform().Forward(), up);
    // Angle has no sign, so the cross product gives it: heading (0, 0, 1) and way (1, 0, 1) yield
    // 1, which is to the right and positive.
    const bool isToTheRight = way.x * heading.z - way.z * heading.x >= 0.0f;
    return Angle(way, heading) * (isToTheRight ? 1.0f : -1.0f);
}

void TrafficCarBehaviour::Steer()
{
    constexpr float smoothTime = 0.15f; // s
    steeringAngle = engine::SmoothDamp(steeringAngle, TargetSteeringAngle(), steeringAngleRate,
                                       smoothTime, engine::Time::Delta());
    wheelColliders[0]->SetSteerAngle(steeringAngle);
    wheelColliders[1]->SetSteerAngle(steeringAngle);
}

} // namespace VorurazIvoz::Traffic_v2
