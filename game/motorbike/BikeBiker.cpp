/*
 * Feeds the rider's animator from the state of the motorbike. Each frame takes one of three ways:
 * standing, riding forward or rolling back, chosen by the speed and then by the sign of velo2.
 * Riding forward also times how long the bike has been in the air, to decide when the rider stands
 * up. The hands are placed separately, in OnPlaceLimbs.
 */
#include "game/motorbike/BikeBiker.h"

#include "engine/animation/Animator.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/motorbike/BikeController.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/motorbike/BikeDynamics.h"

void BikeBiker::Describe(engine::TypeBuilder<BikeBiker>& type)
{
    type.Needs<engine::Animator>()
        .Field("leftHandTarget", &BikeBiker::leftHandTarget)
        .Field("rightHandTarget", &BikeBiker::rightHandTarget)
        .Field("timeToStandUp", &BikeBiker::timeToStandUp);
}

void BikeBiker::OnFirstFrame()
{
    animator = GetComponent<engine::Animator>();
    dynamics = GetComponentInParent<BikeDynamics>();
    drivetrain = dynamics->Drivetrain();
    controller = dynamics->CarController();
    if (drivetrain != nullptr && controller != nullptr)
    {
        engine::LogInfo("All scripts ok");
    }
    animator->Play("IDLE");
}

void BikeBiker::OnFrame()
{
    constexpr float almostStanding = 0.5f; // m/s
    // While time stands still the animator keeps its last state.
    if (engine::Time::Delta() <= 0.0f)
    {
        return;
    }
    // Put back each frame, because rolling backwards changes it below.
    animator->speed = 1.0f;
    if (dynamics->velo <= almostStanding)
    {
        animator->SetFloat("STEER", 0.0f);
        animator->SetBool("REVERSE", false);
        animator->SetBool("DRIVE", false);
        return;
    }
    animator->SetFloat("STEER", controller->steering);
    animator->SetFloat("VELO", dynamics->velo);
    if (dynamics->velo2 > 0.0f)
    {
        RideForward();
        return;
    }
    animator->SetBool("REVERSE", true);
    // At 2 m/s the animation plays at twice its normal rate.
    animator->speed = dynamics->velo; // the feet push as fast as the ground passes
    timerStandUp = 0.0f;
}

void BikeBiker::RideForward()
{
    if (drivetrain->OnGround())
    {
        timerStandUp = 0.0f;
        standUp = false;
    }
    else
    {
        timerStandUp += engine::Time::Delta();
        // Once set it holds until the bike touches the ground in forward riding. With
        // timeToStandUp at 0.5 s and frames of 0.02 s, that takes about 25 frames in the air.
        standUp = standUp || timerStandUp >= timeToStandUp;
    }
    animator->SetBool("REVERSE", false);
    animator->SetBool("DRIVE", true);
    // Standing up in the air uses the same animator flag as a wheelie.
    animator->SetBool("WHEELIE", dynamics->InWheelie || standUp);
}

void BikeBiker::OnPlaceLimbs()
{
    // The animator is null until OnFirstFrame has found it.
    if (animator != nullptr)
    {
        SetIK(engine::Limb::LeftHand, 1.0f, leftHandTarget);
        SetIK(engine::Limb::RightHand, 1.0f, rightHandTarget);
    }
}
