/*
 * Stores what one sees of the motorbike in records and shows it again from them. SetRecordValue
 * and SetObjectState are mirror images: each lets the base class do its part, then handles the
 * chassis, the lean and the wheels, the last through ReadWheel and ShowWheel. Whatever is added to
 * one must be added to the other and to the record. Wheels are matched by their index in the
 * axles' list.
 */
#include "game/motorbike/VantorBikeStateRecorder.h"

#include "engine/core/TypeBuilder.h"
#include "game/motorbike/BikeDynamics.h"
#include "game/motorbike/BikeWheel.h"

using engine::Vector3;

namespace
{

using WheelRecord = VantorBikeStateRecord::WheelRecord;

WheelRecord ReadWheel(const BikeWheel& wheel)
{
    WheelRecord record{.modelRotation = wheel.model->LocalRotation(),
                       .modelHeight = wheel.model->LocalPosition().y,
                       .angularVelocity = wheel.angularVelocity,
                       .rotation = wheel.rotation};
    // A wheel without these parts leaves the record's defaults, which ShowWheel then ignores by
    // the same test.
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
    const auto between = [progress](float from, float to) {
        // Only the height is recorded, so the part goes back to x = 0 and z = 0 in its parent.
        // From 0.10 to 0.20, a progress of 0.25 gives 0.125.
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

void VantorBikeStateRecorder::SetRecordValue(float time, VantorBikeStateRecord& record)
{
    RoadVehicleStateRecorder::SetRecordValue(time, record);
    const BikeDynamics& dynamics = *GetComponent<BikeDynamics>();
    record.chassisRotation = dynamics.chassis->LocalRotation();
    record.chassisLean = dynamics.horizontalLean;
    // The record must come with its list of wheels already sized, and no longer than allWheels; an
    // empty list stores no wheel.
    for (std::size_t index = 0; index < record.wheels.size(); ++index)
    {
        record.wheels[index] = ReadWheel(*axles->allWheels[index]);
    }
}

void VantorBikeStateRecorder::SetObjectState(const VantorBikeStateRecord& record,
                                             const VantorBikeStateRecord* recordNext,
                                             float interpolationProgress)
{
    RoadVehicleStateRecorder::SetObjectState(record, recordNext, interpolationProgress);
    // Without a next record the present one takes its place, so that the blends below give the
    // record's own values.
    const VantorBikeStateRecord& next = recordNext != nullptr ? *recordNext : record;
    BikeDynamics& dynamics = *GetComponent<BikeDynamics>();
    dynamics.chassis->SetLocalRotation(
        Lerp(record.chassisRotation, next.chassisRotation, interpolationProgress));
    dynamics.horizontalLean =
        engine::Lerp(record.chassisLean, next.chassisLean, interpolationProgress);
    for (std::size_t index = 0; index < record.wheels.size(); ++index)
    {
        ShowWheel(*axles->allWheels[index], record.wheels[index], next.wheels[index],
                  interpolationProgress);
    }
}
