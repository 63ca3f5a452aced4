/*
 * Declares a recorder that keeps the pose and speeds of one physics body as a list of timed
 * records. The base class reaches the list through Records, and readers get the same data through
 * ObjectState.
 */
#pragma once

#include "engine/core/Quaternion.h"
#include "game/rewind/IntervalFrameRecorder.h"

namespace engine
{
class Rigidbody;
}

struct RigidbodyStateRecord : IFrameRecord
{
    engine::Vector3 bodyPosition; ///< in the parent's space
    // In the parent's space too, so a moved parent carries the replayed pose along.
    engine::Quaternion bodyRotation;
    engine::Vector3 velocity;
    engine::Vector3 angularVelocity;
};

struct RigidbodyState final : IObjectState
{
    std::vector<RigidbodyStateRecord> records;
};

/// Makes any body rewindable.
class RigidbodyStateRecorder final : public IntervalFrameRecorder<RigidbodyStateRecord>
{
public:
    static void Describe(engine::TypeBuilder<RigidbodyStateRecorder>& type);

    const IObjectState& ObjectState() const override { return rigidbodyState; }

    void OnCreate() override;

private:
    // Hands out the list itself, not a copy, so what the base class writes lands in
    // rigidbodyState.
    std::vector<RigidbodyStateRecord>& Records() override { return rigidbodyState.records; }
    // Reading and showing a record both use the body without a check, so an object without one
    // must not be recorded.
    bool CanRecord() const override { return rigBody != nullptr; }
    void SetRecordValue(float time, RigidbodyStateRecord& record) override;
    void SetObjectState(const RigidbodyStateRecord& record, const RigidbodyStateRecord* recordNext,
                        float interpolationProgress) override;

    RigidbodyState rigidbodyState;
    engine::Ref<engine::Rigidbody> rigBody;
};
