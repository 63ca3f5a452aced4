/*
 * Records a motorbike in two ways: pose, wheels, engine and steering go into timed records that
 * the base class manages, while gears are kept beside them with a history of their own. The
 * overrides therefore pass most calls to the base class and then do the same for the gears, so
 * that both describe the same moment. The bike's parts are looked up once on the first frame;
 * drivetrain, controller, axles and sound may be absent.
 */
#include "game/rewind/VantorBikeStateRecorder.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/motorbike/BikeAxles.h"
#include "game/motorbike/BikeDrivetrain.h"
#include "game/motorbike/BikeDynamics.h"
#include "game/motorbike/BikeSoundController.h"
#include "game/motorbike/BikeWheel.h"
#include "game/motorbike/TouchScreenBikeController.h"
#include "game/vehicles/VehicleEffects.h"

using engine::Vector3;

namespace
{

using WheelRecord = VantorBikeStateRecord::WheelRecord;

// Fender and steering bar are optional. Without them their fields keep the record's defaults,
// which ShowWheel does not read, as it makes the same checks.
WheelRecord ReadWheel(const BikeWheel& wheel)
{
    WheelRecord record{.modelRotation = wheel.model->LocalRotation(),
                       .modelHeight = wheel.model->LocalPosition().y,
                       .angularVelocity = wheel.angularVelocity,
                       .rotation = wheel.rotation};
    if (wheel.fenderModel != nullptr)
    {
        record.fenderHeight = wheel.fenderModel->LocalPosition().y;
        record.fenderRotation = wheel.fenderModel->LocalRotation();
    }
    if (wheel.steeringBar != nullptr)
    {
        record.steeringBarRotation = wheel.steeringBar->LocalRotation();
    }
    return record;
}

/// The wheel itself turns too fast to be shown between two records.
void ShowWheel(BikeWheel& wheel, const WheelRecord& past, const WheelRecord& next, float progress)
{
    // Only the height is recorded, so the other two coordinates become zero: heights 0.30 and 0.34
    // at progress 0.5 give (0, 0.32, 0). A model placed off its parent's vertical axis would be
    // pulled onto it.
    const auto between = [progress](float from, float to) {
        return Vector3::Up() * engine::Lerp(from, to, progress);
    };
    wheel.model->SetLocalPosition(between(past.modelHeight, next.modelHeight));
    wheel.model->SetLocalRotation(past.modelRotation);
    wheel.angularVelocity = past.angularVelocity;
    wheel.rotation = past.rotation;
    if (wheel.fenderModel != nullptr)
    {
        wheel.fenderModel->SetLocalPosition(between(past.fenderHeight, next.fenderHeight));
        wheel.fenderModel->SetLocalRotation(
            Lerp(past.fenderRotation, next.fenderRotation, progress));
    }
    if (wheel.steeringBar != nullptr)
    {
        wheel.steeringBar->SetLocalRotation(
            Lerp(past.steeringBarRotation, next.steeringBarRotation, progress));
    }
}

} // namespace

void VantorBikeStateRecorder::Describe(engine::TypeBuilder<VantorBikeStateRecorder>& type)
{
    DescribeIntervals(type);
}

void VantorBikeStateRecorder::OnFirstFrame()
{
    // The parts are looked up before Register, since InitObject needs the axles to size the
    // records and passes drivetrain and controller to the gears.
    drivetrain = GetComponent<BikeDrivetrain>();
    controller = GetComponent<TouchScreenBikeController>();
    axles = GetComponent<BikeAxles>();
    bikeDynamics = GetComponent<BikeDynamics>();
    soundController = GetComponent<BikeSoundController>();
    Register();
}

void VantorBikeStateRecorder::InitObject(float bufferLengthSeconds)
{
    IntervalFrameRecorder::InitObject(bufferLengthSeconds);
    for (VantorBikeStateRecord& record : vantorBikeState.records)
    {
        // Each record gets its wheel slots here, and later loops run over that count. Without
        // axles it is zero, so the loops never touch the missing part. A change in the number of
        // wheels after this point would not be noticed.
        record.wheels.resize(axles != nullptr ? axles->allWheels.size() : 0);
    }
    vantorBikeState.gears.Follow(drivetrain, controller);
}

void VantorBikeStateRecorder::Reset()
{
    IntervalFrameRecorder::Reset();
    // The gears lie outside the base class's records and would otherwise carry changes over from
    // the previous run.
    vantorBikeState.gears.Clear();
}

void VantorBikeStateRecorder::RecordFrame(float time)
{
    IntervalFrameRecorder::RecordFrame(time);
    if (CanRecord())
    {
        // Asked on each call that may record, whether or not the base class has just written a
        // record, so a shift between two records keeps its own time.
        vantorBikeState.gears.Record(time);
    }
}

void VantorBikeStateRecorder::SetRecordValue(float time, VantorBikeStateRecord& record)
{
    record.FrameTime = time;
    // The pose is taken from the whole object in world space, while the chassis and wheel parts
    // are stored relative to their parents. Showing a record has to use the same spaces.
    record.bodyPosition = Transform().Position();
    record.bodyRotation = Transform().Rotation();
    record.chassisRotation = bikeDynamics->chassis->LocalRotation();
    record.chassisLean = bikeDynamics->horizontalLean;
    for (std::size_t index = 0; index < record.wheels.size(); ++index)
    {
        record.wheels[index] = ReadWheel(*axles->allWheels[index]);
    }
    record.velocity = bikeDynamics->body->Velocity();
    record.angularVelocity = bikeDynamics->body->AngularVelocity();
    // Without a drivetrain these fields are left as they are; SetObjectState checks for the same
    // part before it reads them.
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

void VantorBikeStateRecorder::SetObjectState(const VantorBikeStateRecord& record,
                                             const VantorBikeStateRecord* recordNext,
                                             float interpolationProgress)
{
    // What moves evenly is shown between both records; speeds are those of the earlier one.
    const VantorBikeStateRecord& next = recordNext != nullptr ? *recordNext : record;
    Transform().SetPose(Lerp(record.bodyPosition, next.bodyPosition, interpolationProgress),
                        Lerp(record.bodyRotation, next.bodyRotation, interpolationProgress));
    bikeDynamics->chassis->SetLocalRotation(
        Lerp(record.chassisRotation, next.chassisRotation, interpolationProgress));
    bikeDynamics->horizontalLean =
        engine::Lerp(record.chassisLean, next.chassisLean, interpolationProgress);
    bikeDynamics->body->SetVelocity(record.velocity);
    bikeDynamics->body->SetAngularVelocity(record.angularVelocity);
    for (std::size_t index = 0; index < record.wheels.size(); ++index)
    {
        // Both records were given the same number of wheels in InitObject, so one index fits both.
        ShowWheel(*axles->allWheels[index], record.wheels[index], next.wheels[index],
                  interpolationProgress);
    }
    if (drivetrain != nullptr)
    {
        drivetrain->engineAngularVelo = record.engineAngularVelocity;
        drivetrain->rpm = record.rpm;
    }
    if (controller != nullptr)
    {
        // Steering moves evenly enough to be blended, unlike the engine values above: 0.2 and 0.6
        // at progress 0.25 give 0.3.
        controller->steering = engine::Lerp(record.steer, next.steer, interpolationProgress);
    }
}

void VantorBikeStateRecorder::StartRewind(float time)
{
    IntervalFrameRecorder::StartRewind(time);
    // Notes the gears once more as the rewind begins, so that the history reaches up to this
    // moment.
    vantorBikeState.gears.Record(time);
}

void VantorBikeStateRecorder::SetFrame(float time)
{
    IntervalFrameRecorder::SetFrame(time);
    // Gears are looked up by the time itself, not by the pair of records, as there is nothing to
    // blend between two gears.
    vantorBikeState.gears.Show(time);
}

void VantorBikeStateRecorder::StopRewind(float time)
{
    // Sound, effects and skid marks are not part of the records. They are cleared here so that
    // nothing from the abandoned stretch runs on where play resumes.
    if (soundController != nullptr)
    {
        soundController->ClearAudio();
    }
    if (const auto sparks = GetComponentInChildren<VehicleEffectsManager>())
    {
        sparks->StopAllEffects();
    }
    if (axles != nullptr)
    {
        for (const engine::Ref<BikeWheel>& wheel : axles->allWheels)
        {
            wheel->ResetSkidmarks();
        }
    }
    // Play goes on from this time, so later shifts no longer count: after resuming at 8 s, one
    // made at 9 s is dropped.
    vantorBikeState.gears.Cut(time);
}
