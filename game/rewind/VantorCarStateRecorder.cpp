/*
 * Samples the car's pose, speeds, wheels, engine and steering into records, and writes them back
 * when time is rewound. The first frame looks up the components and registers; InitObject then
 * gives the records their wheel slots, which both SetRecordValue and SetObjectState rely on. While
 * driving, RecordFrame feeds the base's samples and the gear history; during a rewind SetFrame
 * shows both for the same time. StopRewind clears what the records do not hold and cuts the gears
 * at the chosen moment.
 */
#include "game/rewind/VantorCarStateRecorder.h"

#include "engine/carphysics/Axles.h"
#include "engine/carphysics/Drivetrain.h"
#include "engine/carphysics/Wheel.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/vehicles/Car.h"
#include "game/vehicles/SoundController.h"
#include "game/vehicles/TouchScreenCarController.h"
#include "game/vehicles/VehicleEffects.h"

using engine::Vector3;

void VantorCarStateRecorder::Describe(engine::TypeBuilder<VantorCarStateRecorder>& type)
{
    DescribeIntervals(type);
}

void VantorCarStateRecorder::OnFirstFrame()
{
    drivetrain = GetComponent<carphysics::Drivetrain>();
    controller = GetComponent<TouchScreenCarController>();
    axles = GetComponent<carphysics::Axles>();
    car = GetComponent<Car>();
    soundController = GetComponent<SoundController>();
    // Registering comes last because InitObject reads axles, drivetrain and controller, which must
    // have been looked up by then.
    Register();
}

void VantorCarStateRecorder::InitObject(float bufferLengthSeconds)
{
    IntervalFrameRecorder::InitObject(bufferLengthSeconds);
    // Runs after the base call, since only records that exist by now can get their wheel slots.
    // Without axles the slots number zero, so the wheel loops further down do nothing and axles is
    // not dereferenced there.
    for (VantorCarStateRecord& record : vantorCarState.records)
    {
        record.wheels.resize(axles != nullptr ? axles->allWheels.size() : 0);
    }
    vantorCarState.gears.Follow(drivetrain, controller);
}

void VantorCarStateRecorder::Reset()
{
    IntervalFrameRecorder::Reset();
    vantorCarState.gears.Clear();
}

void VantorCarStateRecorder::RecordFrame(float time)
{
    IntervalFrameRecorder::RecordFrame(time);
    // The same test that the base is given, so gears are not noted for a car that cannot be
    // recorded.
    if (CanRecord())
    {
        vantorCarState.gears.Record(time);
    }
}

void VantorCarStateRecorder::SetRecordValue(float time, VantorCarStateRecord& record)
{
    record.FrameTime = time;
    record.bodyPosition = Transform().Position();
    record.bodyRotation = Transform().Rotation();
    // Runs over the slots made in InitObject and not over the car's present wheels. The list
    // allWheels must therefore keep its order and must not shrink while records are in use.
    for (std::size_t index = 0; index < record.wheels.size(); ++index)
    {
        const carphysics::Wheel& wheel = *axles->allWheels[index];
        record.wheels[index] = {wheel.model->LocalRotation(), wheel.model->LocalPosition().y,
                                wheel.angularVelocity, wheel.rotation};
    }
    // A Rigidbody is required here, whereas drivetrain and controller may be absent; their fields
    // then keep the values they had.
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
        // Only the height is taken from the records; x and z stay as the model has them. Heights
        // of 0.30 and 0.50 at a progress of 0.25 give 0.35. Both records need the same number of
        // wheels, which InitObject sees to.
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
        // The car takes a plain speed, read back from the body, so this has to follow SetVelocity.
        // A velocity of (3, 0, 4) gives 5.
        car->SetVelocity(body.Velocity().Length());
    }
    if (controller != nullptr)
    {
        controller->steering = engine::Lerp(record.steer, next.steer, interpolationProgress);
    }
}

void VantorCarStateRecorder::StartRewind(float time)
{
    IntervalFrameRecorder::StartRewind(time);
    // The gear history gets the very moment at which the rewind begins, and does not end at the
    // last RecordFrame.
    vantorCarState.gears.Record(time);
}

void VantorCarStateRecorder::SetFrame(float time)
{
    IntervalFrameRecorder::SetFrame(time);
    vantorCarState.gears.Show(time);
}

void VantorCarStateRecorder::StopRewind(float time)
{
    // Sound, sparks and skidmarks are not in the records, so they cannot be restored and are
    // cleared instead. Each of them may be missing on a given car.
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
        for (const engine::Ref<carphysics::Wheel>& wheel : axles->allWheels)
        {
            wheel->ResetSkidmarks();
        }
    }
    vantorCarState.gears.Cut(time);
}
