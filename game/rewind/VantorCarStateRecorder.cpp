#include "game/rewind/VantorCarStateRecorder.h"

#include "engine/carphysics/Axles.h"
#include "engine/carphysics/Drivetrain.h"
#include "engine/carphysics/Wheel.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/controls/GearStick.h"
#include "game/controls/SteeringOptionsManager.h"
#include "game/vehicles/Car.h"
#include "game/vehicles/SoundController.h"
#include "game/vehicles/TouchScreenCarController.h"

using engine::Vector3;

namespace
{

constexpr int automatic = TouchScreenCarController::targetAutomaticValue;

} // namespace

void VantorCarStateRecorder::OnFirstFrame()
{
    drivetrain = GetComponent<carphysics::Drivetrain>();
    controller = GetComponent<TouchScreenCarController>();
    axles = GetComponent<carphysics::Axles>();
    car = GetComponent<Car>();
    soundController = GetComponent<SoundController>();
    Register();
}

void VantorCarStateRecorder::InitObject(float bufferLengthSeconds)
{
    vantorCarState = {};
    IntervalFrameRecorder::InitObject(bufferLengthSeconds);
    for (VantorCarStateRecord& record : vantorCarState.records)
    {
        record.wheels.resize(axles != nullptr ? axles->allWheels.size() : 0);
    }
    StartTrackingGears();
}

void VantorCarStateRecorder::Reset()
{
    IntervalFrameRecorder::Reset();
    StartTrackingGears();
}

void VantorCarStateRecorder::StartTrackingGears()
{
    if (drivetrain != nullptr)
    {
        lastGearValue = drivetrain->gear;
        vantorCarState.gearChanges = ValueChangeTracker<int>(lastGearValue);
    }
    if (controller != nullptr)
    {
        lastControllerTargerGearValue = controller->inputTargetGear;
        lastTargerGearAutomaticValue = controller->inputTargetGear == automatic;
        vantorCarState.targetControllerGearChanges =
            ValueChangeTracker<int>(TouchScreenCarController::targetForwardValue);
        vantorCarState.targetGearAutomaticChanges =
            ValueChangeTracker<bool>(lastTargerGearAutomaticValue);
    }
}

void VantorCarStateRecorder::RecordFrame(float time)
{
    IntervalFrameRecorder::RecordFrame(time);
    if (CanRecord())
    {
        TrackGears(time);
    }
}

void VantorCarStateRecorder::TrackGears(float time)
{
    // Neutral is only passed through between two gears.
    if (drivetrain != nullptr && drivetrain->gear != lastGearValue &&
        drivetrain->gear != carphysics::Drivetrain::neutral)
    {
        lastGearValue = drivetrain->gear;
        vantorCarState.gearChanges.AddChange(time, lastGearValue);
    }
    if (controller == nullptr)
    {
        return;
    }
    const int target = controller->inputTargetGear;
    if (target != lastControllerTargerGearValue)
    {
        lastControllerTargerGearValue = target;
        if (target != automatic)
        {
            vantorCarState.targetControllerGearChanges.AddChange(time, target);
        }
    }
    if ((target == automatic) != lastTargerGearAutomaticValue)
    {
        lastTargerGearAutomaticValue = target == automatic;
        vantorCarState.targetGearAutomaticChanges.AddChange(time, lastTargerGearAutomaticValue);
    }
}

void VantorCarStateRecorder::SetRecordValue(float time, VantorCarStateRecord& record)
{
    record.FrameTime = time;
    record.bodyPosition = Transform().Position();
    record.bodyRotation = Transform().Rotation();
    for (std::size_t index = 0; index < record.wheels.size(); ++index)
    {
        const carphysics::Wheel& wheel = *axles->allWheels[index];
        record.wheels[index] = {wheel.model->LocalRotation(), wheel.model->LocalPosition().y,
                                wheel.angularVelocity, wheel.rotation};
    }
    const engine::Rigidbody& body = *GetComponent<engine::Rigidbody>();
    record.velocity = body.Velocity();
    record.angularVelocity = body.AngularVelocity();
    if (drivetrain != nullptr)
    {
        record.engineAngularVelocity = drivetrain->engineAngularVelo;
        record.rpm = drivetrain->rpm;
    }
    if (controller != nullptr)
    {
        record.steer = controller->steering;
    }
}

void VantorCarStateRecorder::SetObjectState(const VantorCarStateRecord& record,
                                            const VantorCarStateRecord* recordNext,
                                            float interpolationProgress)
{
    // What moves evenly is shown between both records; speeds are those of the earlier one.
    const VantorCarStateRecord& next = recordNext != nullptr ? *recordNext : record;
    Transform().SetPose(Lerp(record.bodyPosition, next.bodyPosition, interpolationProgress),
                        Lerp(record.bodyRotation, next.bodyRotation, interpolationProgress));
    engine::Rigidbody& body = *GetComponent<engine::Rigidbody>();
    body.SetVelocity(record.velocity);
    body.SetAngularVelocity(record.angularVelocity);
    for (std::size_t index = 0; index < record.wheels.size(); ++index)
    {
        carphysics::Wheel& wheel = *axles->allWheels[index];
        const VantorCarStateRecord::WheelRecord& past = record.wheels[index];
        Vector3 position = wheel.model->LocalPosition();
        position.y =
            engine::Lerp(past.modelHeight, next.wheels[index].modelHeight, interpolationProgress);
        wheel.model->SetLocalPosition(position);
        wheel.model->SetLocalRotation(past.modelRotation);
        wheel.angularVelocity = past.angularVelocity;
        wheel.rotation = past.rotation;
    }
    if (drivetrain != nullptr)
    {
        drivetrain->engineAngularVelo = record.engineAngularVelocity;
        drivetrain->rpm = record.rpm;
    }
    if (car != nullptr)
    {
        car->SetVelocity(body.Velocity().Length());
    }
    if (controller != nullptr)
    {
        controller->steering = engine::Lerp(record.steer, next.steer, interpolationProgress);
    }
}

void VantorCarStateRecorder::SetFrame(float time)
{
    IntervalFrameRecorder::SetFrame(time);
    RestoreGears(time);
}

void VantorCarStateRecorder::RestoreGears(float time)
{
    if (drivetrain != nullptr)
    {
        drivetrain->changingGear = false;
        drivetrain->gear = vantorCarState.gearChanges.GetValue(time);
    }
    if (controller == nullptr)
    {
        return;
    }
    controller->inputTargetGear = vantorCarState.targetControllerGearChanges.GetValue(time);
    MoveGearStick();
    if (vantorCarState.targetGearAutomaticChanges.GetValue(time))
    {
        controller->inputTargetGear = automatic;
    }
    if (drivetrain != nullptr)
    {
        controller->reverse = drivetrain->automatic && drivetrain->autoReverse &&
                              drivetrain->gear <= carphysics::Drivetrain::firstReverse;
    }
}

void VantorCarStateRecorder::MoveGearStick() const
{
    constexpr int forward = TouchScreenCarController::targetForwardValue;
    constexpr int reverse = TouchScreenCarController::targetReverseValue;
    const engine::Ref<SteeringOptionsManager> controls = SteeringOptionsManager::Instance();
    const engine::Ref<engine::SceneObject> layout =
        controls != nullptr ? controls->CurrentSteeringSetupObject() : nullptr;
    const engine::Ref<GearStick> stick =
        layout != nullptr ? layout->GetComponentInChildren<GearStick>() : nullptr;
    if (stick == nullptr)
    {
        return;
    }
    const int target = controller->inputTargetGear;
    if (target == reverse && stick->State() != reverse)
    {
        stick->DecreaseState();
    }
    else if (target == forward && stick->State() == reverse)
    {
        stick->IncreaseState();
    }
}

void VantorCarStateRecorder::StopRewind(float time)
{
    if (soundController != nullptr)
    {
        soundController->ClearAudio();
    }
    if (axles != nullptr)
    {
        for (const engine::Ref<carphysics::Wheel>& wheel : axles->allWheels)
        {
            wheel->ResetSkidmarks();
        }
    }
    if (drivetrain != nullptr)
    {
        vantorCarState.gearChanges.RemoveToTime(time);
        lastGearValue = drivetrain->gear;
    }
    if (controller != nullptr)
    {
        vantorCarState.targetControllerGearChanges.RemoveToTime(time);
        vantorCarState.targetGearAutomaticChanges.RemoveToTime(time);
        lastControllerTargerGearValue = controller->inputTargetGear;
        lastTargerGearAutomaticValue = controller->inputTargetGear == automatic;
    }
}
