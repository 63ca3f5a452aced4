/*
 * Keeps the motorbike's recent past in two forms, evenly sampled records and a gear history of its
 * own, so that the bike can be put back to an earlier moment. The interval base works through the
 * private overrides: one gives it the storage, one says whether recording is possible, one fills a
 * record and one applies it. The vector handed to the base is the same one that ObjectState
 * exposes, so both views share one state.
 */
#pragma once

#include "engine/core/Quaternion.h"
#include "game/rewind/GearHistory.h"
#include "game/rewind/IntervalFrameRecorder.h"

class BikeAxles;
class BikeDrivetrain;
class BikeDynamics;
class BikeSoundController;
class TouchScreenBikeController;

/// The player's motorbike at one moment.
struct VantorBikeStateRecord : IFrameRecord
{
    struct WheelRecord
    {
        engine::Quaternion modelRotation;
        float modelHeight = 0.0f;
        float angularVelocity = 0.0f;
        float rotation = 0.0f;

        /// Mudguard or swing arm, and handlebar; only for wheels that have them.
        float fenderHeight = 0.0f;
        engine::Quaternion fenderRotation;
        engine::Quaternion steeringBarRotation;
    };

    engine::Vector3 bodyPosition;
    engine::Quaternion bodyRotation;
    engine::Quaternion chassisRotation;
    float chassisLean = 0.0f;
    std::vector<WheelRecord> wheels;
    engine::Vector3 velocity;
    engine::Vector3 angularVelocity;
    float engineAngularVelocity = 0.0f;
    float rpm = 0.0f;
    float steer = 0.0f;
};

/// Its past: the records, and the gears, which change in steps.
struct VantorBikeState final : IObjectState
{
    GearHistory gears;
    std::vector<VantorBikeStateRecord> records;
};

/// Makes the player's motorbike rewindable.
class VantorBikeStateRecorder final : public IntervalFrameRecorder<VantorBikeStateRecord>
{
public:
    static void Describe(engine::TypeBuilder<VantorBikeStateRecorder>& type);

    // Returns the recorder's own member by reference, so a caller sees later recordings too and
    // must not hold on to it longer than the recorder lives.
    const IObjectState& ObjectState() const override { return vantorBikeState; }

    void InitObject(float bufferLengthSeconds) override;
    void StartRewind(float time) override;
    void StopRewind(float time) override;
    void RecordFrame(float time) override;
    void SetFrame(float time) override;
    void Reset() override;

    void OnCreate() override {}
    void OnFirstFrame() override;

private:
    std::vector<VantorBikeStateRecord>& Records() override { return vantorBikeState.records; }
    // As long as axles is null the answer is no; the other references have no say in it.
    bool CanRecord() const override { return axles != nullptr; }
    void SetRecordValue(float time, VantorBikeStateRecord& record) override;
    // The next record comes as a pointer because there may be none, while the first one is a
    // reference and has to exist.
    void SetObjectState(const VantorBikeStateRecord& record,
                        const VantorBikeStateRecord* recordNext,
                        float interpolationProgress) override;

    VantorBikeState vantorBikeState;
    engine::Ref<BikeAxles> axles;
    engine::Ref<BikeDrivetrain> drivetrain;
    engine::Ref<BikeDynamics> bikeDynamics;
    engine::Ref<TouchScreenBikeController> controller;
    engine::Ref<BikeSoundController> soundController;
};
