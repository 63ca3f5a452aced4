/*
 * Holds a recorded run as plain numbers, checks it and finds the place in it for a given time.
 * Runs that carry a time in each record are searched by it; those without are spread evenly over
 * the total time. IsSound has to have passed before the other table methods are used, because they
 * read the last record without asking whether there is one, and the search relies on sorted times.
 */
#include "game/rewind/ghosts/GhostRecordsTable.h"

#include "engine/core/TypeBuilder.h"

#include <algorithm>
#include <cmath>

using engine::Quaternion;
using engine::Vector3;

namespace PellorGhost
{

GhostRecord::GhostRecord(const Vector3& position, const Quaternion& rotation,
                         const Quaternion& frontWheel, const Quaternion& rearWheel, float time)
    : BodyPosition_x(position.x),
      BodyPosition_y(position.y),
      BodyPosition_z(position.z),
      BodyRotation_x(rotation.x),
      BodyRotation_y(rotation.y),
      BodyRotation_z(rotation.z),
      BodyRotation_w(rotation.w),
      WheelsRotations_x{frontWheel.x, rearWheel.x},
      WheelsRotations_y{frontWheel.y, rearWheel.y},
      WheelsRotations_z{frontWheel.z, rearWheel.z},
      WheelsRotations_w{frontWheel.w, rearWheel.w},
      FrameTime(time)
{
}

void GhostRecord::Describe(engine::TypeBuilder<GhostRecord>& type)
{
    type.Property("BodyPosition_x", &GhostRecord::BodyPosition_x)
        .Property("BodyPosition_y", &GhostRecord::BodyPosition_y)
        .Property("BodyPosition_z", &GhostRecord::BodyPosition_z)
        .Property("BodyRotation_x", &GhostRecord::BodyRotation_x)
        .Property("BodyRotation_y", &GhostRecord::BodyRotation_y)
        .Property("BodyRotation_z", &GhostRecord::BodyRotation_z)
        .Property("BodyRotation_w", &GhostRecord::BodyRotation_w)
        .Property("WheelsRotations_x", &GhostRecord::WheelsRotations_x)
        .Property("WheelsRotations_y", &GhostRecord::WheelsRotations_y)
        .Property("WheelsRotations_z", &GhostRecord::WheelsRotations_z)
        .Property("WheelsRotations_w", &GhostRecord::WheelsRotations_w)
        .Property("FrameTime", &GhostRecord::FrameTime);
}

Vector3 GhostRecord::Position() const
{
    return {BodyPosition_x, BodyPosition_y, BodyPosition_z};
}

Quaternion GhostRecord::Rotation() const
{
    // Stored or rounded numbers need not have unit length, which a rotation must have.
    return Quaternion{BodyRotation_x, BodyRotation_y, BodyRotation_z, BodyRotation_w}.Normalised();
}

Quaternion GhostRecord::WheelRotation(std::size_t axle) const
{
    return Quaternion{WheelsRotations_x[axle], WheelsRotations_y[axle], WheelsRotations_z[axle],
                      WheelsRotations_w[axle]}
        .Normalised();
}

bool GhostRecord::IsSound() const
{
    const auto isFinite = [](float number) { return std::isfinite(number); };
    // Both axles must be there, as WheelRotation indexes the arrays without a check.
    const auto isWheels = [&](const engine::Array<float>& numbers) {
        return numbers.Size() == 2 && std::all_of(numbers.begin(), numbers.end(), isFinite);
    };
    return isFinite(BodyPosition_x) && isFinite(BodyPosition_y) && isFinite(BodyPosition_z) &&
           isFinite(BodyRotation_x) && isFinite(BodyRotation_y) && isFinite(BodyRotation_z) &&
           isFinite(BodyRotation_w) && isWheels(WheelsRotations_x) && isWheels(WheelsRotations_y) &&
           isWheels(WheelsRotations_z) && isWheels(WheelsRotations_w) && isFinite(FrameTime);
}

void GhostRecordsTable::Describe(engine::TypeBuilder<GhostRecordsTable>& type)
{
    type.Property("Data", &GhostRecordsTable::Data)
        .Property("Count", &GhostRecordsTable::Count)
        .Property("Time", &GhostRecordsTable::Time);
}

bool GhostRecordsTable::IsSound() const
{
    // The order matters: the sort check reads through the record pointers, so the null check has
    // to come before it. A negative Count becomes a huge unsigned number and so does not match the
    // size.
    return Data.Size() > 0 && static_cast<std::size_t>(Count) == Data.Size() &&
           std::isfinite(Time) && Time >= 0.0f &&
           std::all_of(Data.begin(), Data.end(),
                       [](const auto& record) { return record != nullptr && record->IsSound(); }) &&
           std::is_sorted(Data.begin(), Data.end(), [](const auto& earlier, const auto& later) {
               // Equal times pass, so a run whose records all have time 0 is sorted too.
               return earlier->FrameTime < later->FrameTime;
           });
}

bool GhostRecordsTable::HasFrameTimes() const
{
    // Times ascend, so the last one tells for the whole run: if it is 0, no record has a time
    // above 0.
    return Data[Data.Size() - 1]->FrameTime > 0.0f;
}

float GhostRecordsTable::EndTime() const
{
    return HasFrameTimes() ? Data[Data.Size() - 1]->FrameTime : Time;
}

float GhostRecordsTable::PlaceAt(float time) const
{
    const auto last = static_cast<float>(Data.Size() - 1);
    if (!HasFrameTimes())
    {
        // With 50 records and a Time of 10 s, second 4 gives 4 / 10 * 50 = place 20. Second 9.9
        // would give 49.5 and is held at 49, the last index. A run of no length stays on its first
        // record, which also avoids a division by zero.
        return Time > 0.0f ? std::min(time / Time * static_cast<float>(Data.Size()), last) : 0.0f;
    }
    // Finds the first record later than the wanted time.
    const auto next =
        std::upper_bound(Data.begin(), Data.end(), time, [](float wanted, const auto& record) {
            return wanted < record->FrameTime;
        });
    // Before the first record or from the last one on there is no pair to blend, so the place is
    // held at that end.
    if (next == Data.begin() || next == Data.end())
    {
        return next == Data.begin() ? 0.0f : last;
    }
    const GhostRecord& earlier = **std::prev(next);
    // With records at 1.0, 1.1 and 1.2, time 1.15 finds index 2 as the next one and gives 1 + 0.05
    // / 0.1 = 1.5. The divisor is above zero even among equal times, because the earlier record is
    // not after the wanted time and the next one is.
    return static_cast<float>(std::prev(next) - Data.begin()) +
           (time - earlier.FrameTime) / ((*next)->FrameTime - earlier.FrameTime);
}

} // namespace PellorGhost
