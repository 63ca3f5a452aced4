#pragma once

#include "engine/core/Array.h"
#include "engine/core/Quaternion.h"

#include <memory>

namespace PellorGhost
{

/// Where a vehicle was at one moment of its run. The names are those of stored runs.
struct GhostRecord
{
    GhostRecord() = default;
    GhostRecord(const engine::Vector3& position, const engine::Quaternion& rotation,
                const engine::Quaternion& frontWheel, const engine::Quaternion& rearWheel,
                float time);

    static void Describe(engine::TypeBuilder<GhostRecord>& type);

    engine::Vector3 Position() const;
    engine::Quaternion Rotation() const;

    /// Local rotation of the front wheels' models (0) and of the rear wheels' (1).
    engine::Quaternion WheelRotation(std::size_t axle) const;

    bool IsSound() const;

    float BodyPosition_x = 0.0f;
    float BodyPosition_y = 0.0f;
    float BodyPosition_z = 0.0f;
    float BodyRotation_x = 0.0f;
    float BodyRotation_y = 0.0f;
    float BodyRotation_z = 0.0f;
    float BodyRotation_w = 1.0f;
    engine::Array<float> WheelsRotations_x{0.0f, 0.0f};
    engine::Array<float> WheelsRotations_y{0.0f, 0.0f};
    engine::Array<float> WheelsRotations_z{0.0f, 0.0f};
    engine::Array<float> WheelsRotations_w{1.0f, 1.0f};
    float FrameTime = 0.0f; ///< of the level's clock, s
};

/// One recorded run: what ghost files hold, and what players send one another.
struct GhostRecordsTable
{
    static void Describe(engine::TypeBuilder<GhostRecordsTable>& type);

    /// Whether all numbers make sense together. Runs come from files, and from other players.
    bool IsSound() const;

    /// Without the times of its records, a run is shown in even steps.
    bool HasFrameTimes() const;

    /// When the run is over, s.
    float EndTime() const;

    /// The record that is shown at a time, and in the fraction how far it has changed to the next.
    float PlaceAt(float time) const;

    engine::Array<std::shared_ptr<GhostRecord>> Data; ///< oldest first
    int Count = 0;
    float Time = 0.0f; ///< that the run took, s
};

} // namespace PellorGhost
