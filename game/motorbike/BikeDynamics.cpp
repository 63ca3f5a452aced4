/*
 * Prepares the motorbike's body, wheels, brakes and tyres, then in each physics step measures
 * speed and wheel loads, keeps the body upright and leans the visible chassis. OnCreate has to
 * come first, since the other methods use body and axles without a check. OnPhysicsStep sets velo
 * and velo2 before anything else, because Lean and DoWheelie work from them. The stored
 * centerOfMassPosition links set-up and wheelie: SetCenterOfMass writes it, and DoWheelie moves
 * the body's centre of mass away from it and back.
 */
#include "game/motorbike/BikeDynamics.h"

#include "engine/carphysics/FuelTank.h"
#include "engine/carphysics/SkidMarks.h"
#include "engine/core/Maths.h"
#include "engine/core/Numbers.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/motorbike/BikeAxles.h"
#include "game/motorbike/BikeController.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/motorbike/BikeWheel.h"

using engine::Clamp01;
using engine::Vector3;

namespace
{

/// Below this time scale, time stands still for the chassis.
constexpr float standingTime = 0.01f;

/// Leans smaller than this are none, as a share or in degrees.
constexpr float smallestLean = 0.02f;

// Goes a part of the way to the target: with Scale() 1, Delta() 0.02 and perSecond 5 that is a
// tenth. Callers feed the result back in at the next step, so a NaN or an infinity would never
// leave the value again; it restarts from 0 instead.
float Follow(float value, float target, float perSecond)
{
    const float next =
        engine::Lerp(value, target, engine::Time::Scale() * engine::Time::Delta() * perSecond);
    return std::isfinite(next) ? next : 0.0f;
}

float DropSmall(float value)
{
    return std::abs(value) < smallestLean ? 0.0f : value;
}

} // namespace

// Lists settings only; what the steps measure, such as velo or horizontalLean, is left out.
void BikeDynamics::Describe(engine::TypeBuilder<BikeDynamics>& type)
{
    type.Order(-10)
        .Needs<engine::Rigidbody>()
        .Needs<BikeAxles>()
        .Field("inertiaFactor", &BikeDynamics::inertiaFactor)
        .Field("frontRearBrakeBalance", &BikeDynamics::frontRearBrakeBalance)
        .Field("frontRearHandBrakeBalance", &BikeDynamics::frontRearHandBrakeBalance)
        .Field("transitionDamperVelo", &BikeDynamics::transitionDamperVelo)
        .Field("dampAbsRoadVelo", &BikeDynamics::dampAbsRoadVelo)
        .Field("enableForceFeedback", &BikeDynamics::enableForceFeedback)
        .Field("physicMaterials", &BikeDynamics::physicMaterials)
        .Field("skidmarks", &BikeDynamics::skidmarks)
        .Field("centerOfMass", &BikeDynamics::centerOfMass)
        .Field("chassis", &BikeDynamics::chassis)
        .Field("pedalsChainRing", &BikeDynamics::pedalsChainRing)
        .Field("useWheelie", &BikeDynamics::useWheelie)
        .Field("disableOnSteer", &BikeDynamics::disableOnSteer)
        .Field("useOnAllGears", &BikeDynamics::useOnAllGears)
        .Field("wheelieStopForce", &BikeDynamics::wheelieStopForce)
        .Field("maxWheelieAngle", &BikeDynamics::maxWheelieAngle)
        .Field("wheelieCenterOfMass", &BikeDynamics::wheelieCenterOfMass)
        .Field("chassisForwardHorizontalLean", &BikeDynamics::chassisForwardHorizontalLean)
        .Field("chassisReverseHorizontalLean", &BikeDynamics::chassisReverseHorizontalLean)
        .Field("chassisHorizontalLeanSpeed", &BikeDynamics::chassisHorizontalLeanSpeed)
        .Field("chassisHorizontalAlignTime", &BikeDynamics::chassisHorizontalAlignTime)
        .Field("axleLateralSlipTime", &BikeDynamics::axleLateralSlipTime);
}

void BikeDynamics::OnCreate()
{
    body = GetComponent<engine::Rigidbody>();
    // Has to be read before SetCenterOfMass moves the centre, which measures its shift against
    // this value.
    originalCenterOfMass = body->CentreOfMass();
    axles = GetComponent<BikeAxles>();
    drivetrain = GetComponent<BikeDrivetrain>();
    carController = GetComponent<BikeController>();
    if (centerOfMass == nullptr)
    {
        SetCenterOfMass();
    }
    centerOfMassPosition = centerOfMass->LocalPosition();
}

void BikeDynamics::OnFirstFrame()
{
    // Multiplies what the body already has, so running this twice would apply the factor twice.
    body->SetInertiaTensor(body->InertiaTensor() * inertiaFactor);
    SetWheelsParams();
    SetBrakes();
    SetTiresType();
    // Keeps the physics from rolling the body; the lean is shown by the chassis alone.
    body->SetFrozenRotation({.z = true});
    body->SetCentreOfMass(centerOfMass->LocalPosition().Scaled(Transform().LocalScale()));
}

float BikeDynamics::InvFixedTimeStepScalar() const
{
    constexpr float usualStep = 0.02f; // s
    return engine::Time::StepLength() / usualStep;
}

void BikeDynamics::SetWheelsParams()
{
    for (const BikeAxle* axle : {&axles->frontAxle, &axles->rearAxle})
    {
        if (axle->wheel == nullptr)
        {
            continue;
        }
        BikeWheel& wheel = *axle->wheel;
        wheel.sidewaysGripFactor = axle->sidewaysGripFactor;
        wheel.forwardGripFactor = axle->forwardGripFactor;
        wheel.suspensionTravel = axle->suspensionTravel;
        wheel.suspensionRate = axle->suspensionRate;
        wheel.bumpRate = axle->bumpRate;
        wheel.reboundRate = axle->reboundRate;
        wheel.fastBumpFactor = axle->fastBumpFactor;
        wheel.fastReboundFactor = axle->fastReboundFactor;
        wheel.pressure = axle->tiresPressure;
        wheel.optimalPressure = axle->optimalTiresPressure;
        wheel.maxSteeringAngle = axle->maxSteeringAngle;
        // Compares addresses, so the loop has to run over the axles themselves and not over
        // copies.
        wheel.isFrontWheel = axle == &axles->frontAxle;
        wheel.axlesNumber = axles->NumberOfAllWheels();
        // Comes after the copying, so that the wheel is set up with the new values.
        wheel.InitWheel();
    }
}

void BikeDynamics::SetBrakes()
{
    // Kept within 0..1 so that the rear wheel's share, 1 minus the balance, cannot fall below 0.
    frontRearBrakeBalance = Clamp01(frontRearBrakeBalance);
    frontRearHandBrakeBalance = Clamp01(frontRearHandBrakeBalance);
    // The wheel that the balance favours brakes fully, the other one by its share.
    const auto share = [](const BikeAxle& axle, float foot, float hand) {
        if (axle.wheel != nullptr)
        {
            // From a half upwards a share counts as full. A balance of 0.65 gives the front wheel
            // min(0.65, 0.5) * 2 = 1 and the rear one 0.35 * 2 = 0.7 of its axle's torque.
            axle.wheel->brakeFrictionTorque =
                std::min(foot, 0.5f) * 2.0f * axle.brakeFrictionTorque;
            axle.wheel->handbrakeFrictionTorque =
                std::min(hand, 0.5f) * 2.0f * axle.handbrakeFrictionTorque;
        }
    };
    share(axles->frontAxle, frontRearBrakeBalance, frontRearHandBrakeBalance);
    share(axles->rearAxle, 1.0f - frontRearBrakeBalance, 1.0f - frontRearHandBrakeBalance);
}

void BikeDynamics::SetTiresType()
{
    for (const BikeAxle* axle : {&axles->frontAxle, &axles->rearAxle})
    {
        if (axle->wheel != nullptr)
        {
            LoadTiresData(*axle->wheel, engine::NameOf(axle->tires));
        }
    }
}

void BikeDynamics::LoadTiresData(BikeWheel& wheel, const std::string& tires)
{
    constexpr int idealSlips = 20;
    const auto type = engine::TypeOf<carphysics::TyreType>().ValueNumber(tires);
    tiresFound = type.has_value();
    // With an unknown name the wheel keeps the tables it has, and its ideal slips are still worked
    // out from those.
    if (type)
    {
        wheel.LoadTables(carphysics::TablesOf(static_cast<carphysics::TyreType>(*type)));
    }
    wheel.CalculateIdealSlipRatioIdealSlipAngle(idealSlips);
}

// An absent wheel adds nothing to the sum. The count of wheels must not be 0, or the result is
// NaN.
float BikeDynamics::SlipVelo() const
{
    float sum = 0.0f;
    for (const engine::Ref<BikeWheel>& wheel : axles->allWheels)
    {
        sum += wheel != nullptr ? wheel->slipVelo : 0.0f;
    }
    return sum / static_cast<float>(axles->NumberOfAllWheels());
}

float BikeDynamics::GetCentrifugalAccel() const
{
    float sum = 0.0f;
    for (const engine::Ref<BikeWheel>& wheel : axles->allWheels)
    {
        sum += wheel != nullptr ? wheel->Fy : 0.0f;
    }
    return sum / static_cast<float>(axles->NumberOfAllWheels()) / body->Mass();
}

float BikeDynamics::RoundTo(float value, int precision)
{
    return static_cast<float>(engine::Round(value, precision));
}

// From 0 to 10 with an amount of 0.5 gives 15; an amount of 0 gives the second point itself.
Vector3 BikeDynamics::FromTo(const Vector3& from, const Vector3& to, float amount)
{
    return to + (to - from) * amount;
}

// The inner product is square to both directions, and crossing it with the second one turns it
// back into their plane. For X and Y it is Z, and Z crossed with Y gives -X.
Vector3 BikeDynamics::OrthoNormalize(const Vector3& vector1, const Vector3& vector2)
{
    return Cross(Cross(vector1, vector2).Normalised(), vector2);
}

Vector3 BikeDynamics::BoundingSize(const std::vector<engine::Ref<engine::Collider>>& colliders)
{
    Vector3 size;
    for (const engine::Ref<engine::Collider>& collider : colliders)
    {
        if (collider->Object().Layer() != engine::Layers::Number("Wheel") &&
            collider->GetComponent<carphysics::FuelTank>() == nullptr)
        {
            size += collider->Bounds().size;
        }
    }
    return size;
}

void BikeDynamics::AddTorqueAtPosition(engine::Rigidbody& body, const Vector3& torque,
                                       const Vector3& position)
{
    // Any direction not parallel to the torque will do to find an arm; up fails for a torque about
    // the vertical, so right takes its place.
    const Vector3 across =
        Cross(torque, Vector3::Up()).Length() > 0.0f ? Vector3::Up() : Vector3::Right();
    const Vector3 arm = Cross(torque, across).Normalised();
    // Each force acts one unit from the point and gives half the torque. As they are opposite,
    // they add up to the whole torque and push the body nowhere.
    const Vector3 force = Cross(torque, arm) * 0.5f;
    body.AddForceAt(force, position + arm);
    body.AddForceAt(-force, position - arm);
}

void BikeDynamics::SetCenterOfMass(const Vector3* COGPosition)
{
    const bool isNew = centerOfMass == nullptr;
    if (isNew)
    {
        centerOfMass = &engine::SceneObject::Create("COG", &Transform()).Transform();
    }
    // An existing object stays where it is when no position is given; only a new one is placed at
    // the body's own centre. Either way the body then takes its centre from the object.
    if (COGPosition != nullptr || isNew)
    {
        centerOfMass->SetLocalPosition(COGPosition != nullptr ? *COGPosition
                                                              : body->CentreOfMass());
    }
    centerOfMassPosition = centerOfMass->LocalPosition();
    deltaCenterOfMass = originalCenterOfMass - centerOfMassPosition;
    body->SetCentreOfMass(centerOfMassPosition);
}

void BikeDynamics::FixPhysX()
{
    body->SetContinuous(true);
    body->SetContinuous(false);
    // Counts from the body's present centre, so each further call moves it again. If the centre
    // went from a height of 0.5 to 0.3, the difference is 0.2 and this call takes it to 0.1.
    body->SetCentreOfMass(body->CentreOfMass() - deltaCenterOfMass);
}

bool BikeDynamics::AllWheelsOnGround() const
{
    return axles->NumberOfWheelsOnGround() > 0;
}

void BikeDynamics::OnPhysicsStep()
{
    // While time stands still or the body is kinematic, speed, loads and lean keep their last
    // values.
    if (engine::Time::Scale() < standingTime || body->IsKinematic())
    {
        return;
    }
    velo2 = Dot(body->Velocity(), Transform().Forward());
    velo = std::abs(velo2);
    MeasureLoads();
    StandUpright();
    Lean();
    if (useWheelie)
    {
        DoWheelie();
    }
}

void BikeDynamics::OnDisable()
{
    velo = velo2 = 0.0f;
    InWheelie = false;
}

void BikeDynamics::MeasureLoads()
{
    const auto load = [](const BikeAxle& axle) {
        return axle.wheel != nullptr ? axle.wheel->normalForce : 0.0f;
    };
    const float front = load(axles->frontAxle);
    const float rear = load(axles->rearAxle);
    // With both wheels unloaded the division would give NaN, so the last share stays. Loads of
    // 1200 at the front and 1800 at the rear give 0.4.
    if (front + rear != 0.0f)
    {
        frontRearWeightRepartition = RoundTo(front / (front + rear), 2);
    }
    if (rear == 0.0f)
    {
        return; // both ratios keep what they were
    }
    // How the loads compare, and how they would at rest: the further apart, the sharper the rear
    // tyre answers.
    constexpr float sharpest = 0.25f;
    const float ahead = centerOfMass->LocalPosition().z;
    // A centre 0.2 ahead gives 1.2 / 0.8 = 1.5, and usual then lies a quarter of the way back to
    // 1, at 1.375. The check avoids dividing by 0 when the centre is exactly 1 ahead.
    const float atRest = ahead != 1.0f ? (ahead + 1.0f) / (1.0f - ahead) : 1.0f;
    const float usual = atRest + (1.0f - atRest) * 0.25f;
    // With the centre at 0, usual is 1; a front load of 0.8 times the rear one then gives 1 - 0.2
    // = 0.8.
    factor = std::clamp(usual - std::abs(front / rear - usual), sharpest, 1.0f);
}

void BikeDynamics::StandUpright()
{
    constexpr float smallest = 0.001f; // degrees; writing the pose each time would cost more
    const Vector3 angles = Transform().EulerAngles();
    // Angles may come back as nearly 360, so the difference from 0 is taken the short way round:
    // 359.9995 counts as -0.0005.
    if (std::abs(engine::DeltaAngle(0.0f, angles.z)) > smallest)
    {
        Transform().SetEulerAngles({angles.x, angles.y, 0.0f});
    }
}

void BikeDynamics::Lean()
{
    const auto slip = [](const BikeAxle& axle) {
        return axle.wheel != nullptr ? axle.wheel->lateralSlip : 0.0f;
    };
    // Both slips are followed even in the air, so the lean goes on from current values after
    // landing.
    frontAxleLateralSlip =
        Follow(frontAxleLateralSlip, slip(axles->frontAxle), axleLateralSlipTime.x);
    realAxleLateralSlip = Follow(realAxleLateralSlip, slip(axles->rearAxle), axleLateralSlipTime.y);
    const float wish = std::clamp(carController->steering + 0.25f * frontAxleLateralSlip +
                                      0.5f * realAxleLateralSlip,
                                  -1.0f, 1.0f);
    // With a lean speed of 3 and no slip, a third of full steering already asks for the whole
    // lean.
    const float lean = DropSmall(std::clamp(chassisHorizontalLeanSpeed * wish, -1.0f, 1.0f));
    const float most = velo2 > 0.0f ? chassisForwardHorizontalLean : chassisReverseHorizontalLean;
    if (!AllWheelsOnGround())
    {
        return; // in the air it keeps its lean
    }
    // The sign is turned: steering 0.2 gives a lean of 0.6 and, at most 12 degrees, a target of
    // -7.2. The outer clamp matters when velo2 drops to 0 or below, as the limit then shrinks at
    // once to that for reversing.
    horizontalLean =
        std::clamp(Follow(horizontalLean, -lean * most, chassisHorizontalAlignTime), -most, most);
    if (velo > 0.0f && chassis != nullptr)
    {
        constexpr float fullLeanFrom = 8.0f; // m/s
        // Fades the lean in with speed: at 4 m/s, -7.2 degrees show as -3.6. Only the shown angle
        // is scaled; horizontalLean keeps the full one.
        const float shown = DropSmall(Clamp01(velo / fullLeanFrom) * horizontalLean);
        chassis->SetLocalRotation(engine::Quaternion::Euler(0.0f, 0.0f, shown));
    }
}

void BikeDynamics::OnFrame()
{
    if (pedalsChainRing != nullptr)
    {
        // The gear is a place in the list, and one outside it makes at() throw. Neutral has ratio
        // 0 and stops the pedals; a negative reverse ratio turns them backwards, as velo has no
        // sign.
        const float ratio = drivetrain->gearRatios.at(static_cast<std::size_t>(drivetrain->gear));
        const float degrees = velo * ratio * carController->throttle * 2.0f; // in 1/60 s
        pedalsChainRing->Rotate({degrees * engine::Time::FramesAt60(), 0.0f, 0.0f});
    }
}

void BikeDynamics::DoWheelie()
{
    constexpr float slowest = 4.0f; // m/s
    constexpr float straight = 0.02f;
    const engine::Ref<BikeWheel>& rear = axles->rearAxle.wheel;
    // The null check on the rear wheel has to stand before the use of onGroundDown.
    const bool isActive = (useOnAllGears || drivetrain->gear == drivetrain->first) &&
                          (!disableOnSteer || std::abs(carController->steering) < straight) &&
                          rear != nullptr && rear->onGroundDown && velo > slowest;
    float throttle = 0.0f;
    InWheelie = false;
    if (isActive)
    {
        // The higher the front wheel, the more steeply grows what brings it down.
        const float pitch = engine::DeltaAngle(0.0f, Transform().EulerAngles().x);
        const float share = std::abs(pitch) / maxWheelieAngle;
        // The eighth power leaves low angles almost free: with 8000 Nm and 40 degrees, a pitch of
        // 20 is held by about 31 Nm, one of 40 by all 8000.
        body->AddRelativeTorque(Vector3::Right() * (wheelieStopForce * std::pow(share, 8.0f)));
        InWheelie = share > 0.1f;
        throttle = carController->throttle;
    }
    // Written in every call, also when inactive: a throttle of 0 then puts the centre back to its
    // normal place.
    body->SetCentreOfMass(centerOfMassPosition + wheelieCenterOfMass * throttle);
}
