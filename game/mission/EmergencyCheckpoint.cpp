/*
 * Measures work done on an object while the vehicle is slow enough inside the box, and shows
 * progress by shrinking that object. SetActive starts a routine that chooses between Act and Rest
 * once a frame until the work is finished. The trigger callbacks only keep count of colliders,
 * which CanAct reads. isActing remembers the last choice, so that the start and stop events are
 * raised on a change and not in every frame.
 */
#include "game/mission/EmergencyCheckpoint.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/mission/OnObjectAnimationPlayer.h"
#include "game/mission/WaypointVisual.h"
#include "game/vehicles/Vehicle.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;

void EmergencyCheckpoint::Describe(engine::TypeBuilder<EmergencyCheckpoint>& type)
{
    type.Base<Waypoint>()
        .Field("emergencyObject", &EmergencyCheckpoint::emergencyObject)
        .Field("maxRequiredVelocity", &EmergencyCheckpoint::maxRequiredVelocity)
        .Field("infoObj", &EmergencyCheckpoint::infoObj)
        .Field("infoText", &EmergencyCheckpoint::infoText)
        .Field("barText", &EmergencyCheckpoint::barText);
}

void EmergencyCheckpoint::ElementParametersLoaded()
{
    Waypoint::ElementParametersLoaded();
    // The key is spelt the same way when saving; changing it in one place alone would lose the
    // value.
    maxRequiredVelocity = Parameter<float>("MaxReqiuredVelocity");
    actionSpeed = Parameter<float>("ActionSpeed");
    Box()->SetSize(VectorParameter("TriggerSize"));
    Box()->SetCentre(VectorParameter("TriggerOffset"));
    emergencyObject->SetPose(VectorParameter("EmObjectPosition"),
                             engine::Quaternion::Euler(VectorParameter("EmObjectRotation")));
    // Kept as the full size from which SetPercentFinished works out each smaller one.
    initialScale = VectorParameter("EmObjectLocalScale");
    emergencyObject->SetLocalScale(initialScale);
    ReadParameter("IsStepEnd", isStepEnd);
}

void EmergencyCheckpoint::ElementParametersSaving()
{
    Waypoint::ElementParametersSaving();
    elementParameters->Set("MaxReqiuredVelocity", maxRequiredVelocity);
    elementParameters->Set("ActionSpeed", actionSpeed);
    SaveVector("TriggerSize", Box()->Size());
    SaveVector("TriggerOffset", Box()->Centre());
    SaveVector("EmObjectPosition", emergencyObject->Position());
    SaveVector("EmObjectRotation", emergencyObject->EulerAngles());
    SaveVector("EmObjectLocalScale", emergencyObject->LocalScale());
    elementParameters->Set("IsStepEnd", isStepEnd);
}

void EmergencyCheckpoint::OnFirstFrame()
{
    Waypoint::OnFirstFrame();
    if (infoObj != nullptr)
    {
        infoObjectInstance = &CreateFloatingText(*infoObj, infoText);
        // Hidden until SetActive says that it is this waypoint's turn.
        ShowInfo(false);
    }
}

void EmergencyCheckpoint::OnDestroy()
{
    if (isActing)
    {
        ActionStopped(*this); // nobody shall go on spraying at what is gone
    }
    engine::Destroy(infoObjectInstance);
    Waypoint::OnDestroy();
}

void EmergencyCheckpoint::SetActive(float visibility)
{
    // The work can be done only when it is this waypoint's turn.
    const bool isShown = visibility == 1.0f;
    // Stopped in either case, so that a repeated call with 1 never leaves two routines adding
    // progress in the same frame.
    StopRoutine(activeFibrel);
    if (isShown)
    {
        activeFibrel = StartRoutine(Check());
    }
    else if (isActing)
    {
        // The stopped routine can no longer call Rest, so the end of the work has to be announced
        // here. Progress stays as it was.
        isActing = false;
        ActionStopped(*this);
    }
    ShowInfo(isShown && !isActing);
    if (Visual() != nullptr)
    {
        Visual()->SetVisibility(visibility);
        Visual()->SetShown(isShown);
    }
}

void EmergencyCheckpoint::ShowInfo(bool shown)
{
    if (infoObjectInstance != nullptr)
    {
        infoObjectInstance->SetActive(shown);
    }
}

void EmergencyCheckpoint::OnTriggerEnter(engine::Collider& other)
{
    if (IsVehicle(other))
    {
        isVehicleInside = true;
        // A vehicle may have several colliders, each with its own enter and exit. After three
        // enters and two exits the count is 1, and the vehicle is still inside.
        ++vehicleCollidersCount;
    }
}

void EmergencyCheckpoint::OnTriggerExit(engine::Collider& other)
{
    if (IsVehicle(other))
    {
        --vehicleCollidersCount;
        isVehicleInside = vehicleCollidersCount > 0;
    }
}

bool EmergencyCheckpoint::CanAct() const
{
    const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
    return !isFinished && isVehicleInside && vehicle != nullptr &&
           vehicle->Rigidbody()->Velocity().Length() < maxRequiredVelocity;
}

engine::Routine EmergencyCheckpoint::Check()
{
    // Ends for good once the work is finished. After a reset, it takes another SetActive(1) to
    // start it again.
    while (!isFinished)
    {
        CanAct() ? Act() : Rest();
        co_await engine::EndOfFrame();
    }
}

void EmergencyCheckpoint::SetPercentFinished(float percent)
{
    percentFinished = percent;
    // Always scaled from the initial size and not from the present one, so that calls don't add
    // up: 0.25 done leaves three quarters of each side.
    emergencyObject->SetLocalScale(initialScale * (1.0f - percent));
    emergencyObject->Object().SetActive(percent < 1.0f); // what is gone is not heard either
}

void EmergencyCheckpoint::Act()
{
    constexpr float share = 0.1f; // done each second
    if (!isActing)
    {
        isActing = true;
        ShowInfo(false);
        engine::LogInfo("Action Start EVENT!");
        ActionStarted(*this);
    }
    // With an actionSpeed of 1, a frame of 0.02 s adds 0.002, so 500 such frames do it all. The
    // clamp yields exactly 1, which the comparison below relies on.
    SetPercentFinished(
        std::min(percentFinished + engine::Time::Delta() * actionSpeed * share, 1.0f));
    if (percentFinished == 1.0f)
    {
        Finish();
    }
}

void EmergencyCheckpoint::Rest()
{
    constexpr float share = 0.25f; // lost each second
    if (isActing)
    {
        isActing = false;
        ShowInfo(true);
        engine::LogInfo("Action Stopped EVENT!");
        ActionStopped(*this);
    }
    // The loss doesn't depend on actionSpeed: work half done is gone after two seconds. At 0 it
    // stays at 0, so resting before any work is harmless.
    SetPercentFinished(std::max(percentFinished - engine::Time::Delta() * share, 0.0f));
}

void EmergencyCheckpoint::Finish()
{
    // Both flags change before anyone is told. Should a listener or the visit switch this waypoint
    // off, SetActive then finds no work under way and raises no ActionStopped after the finish.
    isActing = false;
    isFinished = true;
    engine::LogInfo("Action Finished EVENT!");
    ActionFinished(*this);
    VisitWaypoint();
    // EndStep is asked only where a step ends, and the end-of-game animation plays only if it
    // returns false.
    if (isStepEnd && !OnObjectAnimationPlayer::EndStep(*this))
    {
        GameManager::Instance()->PlayEndGameAnimation();
    }
}

void EmergencyCheckpoint::ResetObjectState()
{
    Waypoint::ResetObjectState();
    vehicleCollidersCount = 0;
    // Gives the object its full size again and switches it back on, since finishing had switched
    // it off.
    SetPercentFinished(0.0f);
    isFinished = false;
    isVehicleInside = false;
    isActing = false;
}
