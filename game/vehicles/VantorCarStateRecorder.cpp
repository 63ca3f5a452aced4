/*
 * Adds the wheels to what RoadVehicleStateRecorder keeps of the car. SetRecordValue fills one
 * entry per wheel and SetObjectState puts them back; both let the base do its share first, and
 * match entries to axles->allWheels by index.
 */
#include "game/vehicles/VantorCarStateRecorder.h"

#include "engine/core/TypeBuilder.h"

void VantorCarStateRecorder::Describe(engine::TypeBuilder<VantorCarStateRecorder>& type)
{
    DescribeIntervals(type);
}

void VantorCarStateRecorder::StopRewind(float time)
{
    RoadVehicleStateRecorder::StopRewind(time);
    if (const auto drivetrain = GetComponent<carphysics::Drivetrain>())
    {
        drivetrain->StartRoutine("Start"); // at the very start the engine may not have run yet
    }
}

void VantorCarStateRecorder::SetRecordValue(float time, VantorCarStateRecord& record)
{
    RoadVehicleStateRecorder::SetRecordValue(time, record);
    // The record's list must have its size before this loop, which does not set it: an empty list
    // stores no wheels, and one longer than allWheels would read past its end.
    for (std::size_t index = 0; index < record.wheels.size(); ++index)
    {
        const carphysics::Wheel& wheel = *axles->allWheels[index];
        record.wheels[index] = {wheel.model->LocalRotation(), wheel.model->LocalPosition().y,
                                wheel.angularVelocity, wheel.rotation};
    }
}

void VantorCarStateRecorder::SetObjectState(const VantorCarStateRecord& record,
                                            const VantorCarStateRecord* recordNext,
                                            float interpolationProgress)
{
    RoadVehicleStateRecorder::SetObjectState(record, recordNext, interpolationProgress);
    // With no following record this one serves as both ends, so the blend gives its own height
    // whatever the progress.
    const VantorCarStateRecord& next = recordNext != nullptr ? *recordNext : record;
    for (std::size_t index = 0; index < record.wheels.size(); ++index)
    {
        carphysics::Wheel& wheel = *axles->allWheels[index];
        const VantorCarStateRecord::WheelRecord& past = record.wheels[index];
        engine::Vector3 position = wheel.model->LocalPosition();
        // Only the height is blended: from 0.30 to 0.34 at a progress of 0.25 gives 0.31. The
        // model's x and z stay as they are, and its rotation and the wheel's spin come from record
        // unblended.
        position.y =
            engine::Lerp(past.modelHeight, next.wheels[index].modelHeight, interpolationProgress);
        wheel.model->SetLocalPosition(position);
        wheel.model->SetLocalRotation(past.modelRotation);
        wheel.angularVelocity = past.angularVelocity;
        wheel.rotation = past.rotation;
    }
}
