/*
 * Makes a seated rider react to the ride in two stages. The frame update lets a sprung point trail
 * the seat, tilts the seat by the distance between them and works out a head rotation. The limb
 * pass then places hands and feet and gives the animator that stored head rotation and the spread
 * of the legs. The seat is the parent object, so the component needs one.
 */
#include "game/motorbike/BikeDriver.h"

#include "engine/animation/Animator.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/motorbike/BikeAxles.h"
#include "game/motorbike/BikeDynamics.h"
#include "game/motorbike/BikeWheel.h"

using engine::Quaternion;
using engine::Vector3;

void BikeDriver::Describe(engine::TypeBuilder<BikeDriver>& type)
{
    type.Field("enableDriverMotions", &BikeDriver::enableDriverMotions)
        .Field("leftHandTarget", &BikeDriver::leftHandTarget)
        .Field("rightHandTarget", &BikeDriver::rightHandTarget)
        .Field("leftFootTarget", &BikeDriver::leftFootTarget)
        .Field("rightFootTarget", &BikeDriver::rightFootTarget)
        .Field("forBicycle", &BikeDriver::forBicycle)
        .Field("headMotion", &BikeDriver::headMotion)
        .Field("driverBodyTilt", &BikeDriver::driverBodyTilt)
        .Field("legsSpacing", &BikeDriver::legsSpacing)
        .Field("bodyMotions", &BikeDriver::bodyMotions)
        .Field("driverMass", &BikeDriver::driverMass)
        .Field("d_stiffness", &BikeDriver::d_stiffness)
        .Field("d_damping", &BikeDriver::d_damping)
        .Field("xForceStrength", &BikeDriver::xForceStrength)
        .Field("yForceStrength", &BikeDriver::yForceStrength)
        .Field("zForceStrength", &BikeDriver::zForceStrength);
}

void BikeDriver::OnFirstFrame()
{
    animator = GetComponent<engine::Animator>();
    bikeDynamics = GetComponentInParent<BikeDynamics>();
    seat = Transform().Parent();
    headTransform = FindTransform("Head");
    if (headTransform != nullptr)
    {
        // The rest pose is kept apart so that TurnHead can start from it each frame and its turns
        // never add up.
        oriHeadRotation = headRotation = headTransform->LocalRotation();
    }
    // Starting the lagging point on the seat leaves the spring unstretched, so the rider does not
    // lurch in the first frame.
    d_dynamicPosition = seat->Position();
    seat->SetLocalRotation(Quaternion::Euler(driverBodyTilt, 0.0f, 0.0f));
}

void BikeDriver::OnFrame()
{
    if (engine::Time::Delta() <= 0.0f || !enableDriverMotions)
    {
        return;
    }
    // LagBehind divides by the mass, so 0 has to be kept out here.
    if (driverMass > 0.0f && bodyMotions)
    {
        LagBehind();
    }
    if (headMotion)
    {
        TurnHead();
    }
}

void BikeDriver::LagBehind()
{
    // A mass on a spring follows the seat.
    const Vector3 target = seat->Position();
    // With the seat 0.1 m away and the default settings the force is 1, and d_vel gains 1 / 0.9 *
    // 0.2 = 0.22 times FramesAt60. The force also moves the point directly, besides building up
    // speed.
    const Vector3 force = (target - d_dynamicPosition) * d_stiffness;
    d_vel += force / driverMass * ((1.0f - d_damping) * engine::Time::FramesAt60());
    d_dynamicPosition += (force + d_vel) * engine::Time::Delta();

    // It never sinks into the saddle; how far it is off the seat says how the seat tilts.
    constexpr float rollPerMetre = 20.0f; // degrees
    const Vector3 lagging{d_dynamicPosition.x, std::max(d_dynamicPosition.y, target.y),
                          d_dynamicPosition.z};
    // The seat still has last frame's tilt when the point is brought into its space. A lag of 0.1
    // m sideways rolls it by 2 degrees, while z adds one degree per metre to driverBodyTilt.
    const Vector3 offset =
        seat->ToLocalPoint(lagging).Scaled({xForceStrength, yForceStrength, zForceStrength});
    seat->SetLocalRotation(
        Quaternion::Euler(offset.z + driverBodyTilt, 0.0f, rollPerMetre * offset.x));
    Transform().SetLocalPosition({});
}

void BikeDriver::TurnHead()
{
    constexpr float fullTurn = -30.0f; // degrees
    // Steering of 0.5 turns the head by -15 degrees. Without axles the angle is taken from the
    // seat's pitch instead, which LagBehind has already updated in this frame.
    const engine::Ref<BikeAxles> axles = bikeDynamics->Axles();
    const float turn = axles != nullptr ? fullTurn * axles->frontAxle.wheel->steering
                                        : -driverBodyTilt - seat->EulerAngles().x;
    headRotation = Quaternion::Euler(turn, 0.0f, 0.0f) * oriHeadRotation;
}

void BikeDriver::OnPlaceLimbs()
{
    if (animator == nullptr || !enableDriverMotions)
    {
        return;
    }
    SetIK(engine::Limb::LeftHand, 1.0f, leftHandTarget);
    SetIK(engine::Limb::RightHand, 1.0f, rightHandTarget);
    PlaceFoot(engine::Limb::LeftFoot, leftFootTarget);
    PlaceFoot(engine::Limb::RightFoot, rightFootTarget);
    if (headMotion && headTransform != nullptr)
    {
        animator->SetBoneRotation(engine::Bone::Head, headRotation);
    }
    if (legsSpacing != 0.0f)
    {
        animator->SetBoneRotation(engine::Bone::LeftUpperLeg,
                                  Quaternion::Euler(-legsSpacing, 0.0f, 0.0f));
        animator->SetBoneRotation(engine::Bone::RightUpperLeg,
                                  Quaternion::Euler(legsSpacing, 0.0f, 0.0f));
    }
}

void BikeDriver::PlaceFoot(engine::Limb foot, const engine::Ref<engine::Transform>& target)
{
    // A bicycle hands over the position alone, so the target's rotation does not reach the foot. A
    // missing target takes the other branch, since it has no position to read.
    if (forBicycle && target != nullptr)
    {
        SetIK(foot, 1.0f, target->Position());
    }
    else
    {
        SetIK(foot, 1.0f, target);
    }
}

engine::Ref<engine::Transform> BikeDriver::FindTransform(const std::string& name) const
{
    for (const auto& part : GetComponentsInChildren<engine::Transform>(true))
    {
        if (part->Name() == name)
        {
            return part;
        }
    }
    return nullptr;
}
