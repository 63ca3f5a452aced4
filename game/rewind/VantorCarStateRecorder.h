/*
 * Declares what is remembered of the car and the recorder that keeps it. Values that can be
 * sampled go into a vector of records, while gears have a history of their own beside it. The
 * recorder owns both in one state object, lends the vector to the interval base for writing, and
 * shows the whole state to others as read-only.
 */
#pragma once

#include "engine/core/Quaternion.h"
#include "game/rewind/GearHistory.h"
#include "game/rewind/IntervalFrameRecorder.h"

namespace carphysics
{
class Axles;
class Drivetrain;
} // namespace carphysics
class Car;
class SoundController;
class TouchScreenCarController;

/// The player's car at one moment.
struct VantorCarStateRecord : IFrameRecord
{
    // SetRecordValue fills this with a braced list, by position. The order of the fields therefore
    // matters: exchanging the two last floats would still compile, but would mix up speed and
    // rotation.
    struct WheelRecord
    {
        engine::Quaternion modelRotation;
        float modelHeight = 0.0f;
        float angularVelocity = 0.0f;
        float rotation = 0.0f;
    };

    engine::Vector3 bodyPosition;
    engine::Quaternion bodyRotation;
    // Slot i belongs to wheel i of the axles. The slots are made in InitObject, and recording only
    // overwrites them.
    std::vector<WheelRecord> wheels;
    engine::Vector3 velocity;
    engine::Vector3 angularVelocity;
    float engineAngularVelocity = 0.0f;
    float rpm = 0.0f;
    float steer = 0.0f;
};

/// Its past: the records, and the gears, which change in steps.
struct VantorCarState final : IObjectState
{
    GearHistory gears;
    std::vector<VantorCarStateRecord> records;
};

/// Makes the player's car rewindable.
class VantorCarStateRecorder final : public IntervalFrameRecorder<VantorCarStateRecord>
{
public:
    static void Describe(engine::TypeBuilder<VantorCarStateRecorder>& type);

    const IObjectState& ObjectState() const override { return vantorCarState; }

    void InitObject(float bufferLengthSeconds) override;
    void StartRewind(float time) override;
    void StopRewind(float time) override;
    void RecordFrame(float time) override;
    void SetFrame(float time) override;
    void Reset() override;

    void OnCreate() override {}
    void OnFirstFrame() override;

private:
    std::vector<VantorCarStateRecord>& Records() override { return vantorCarState.records; }
    // Axles are the one component without which nothing is recorded; the others are checked for
    // null where they are used.
    bool CanRecord() const override { return axles != nullptr; }
    void SetRecordValue(float time, VantorCarStateRecord& record) override;
    void SetObjectState(const VantorCarStateRecord& record, const VantorCarStateRecord* recordNext,
                        float interpolationProgress) override;

    VantorCarState vantorCarState;
    engine::Ref<Car> car;
    engine::Ref<carphysics::Axles> axles;
    engine::Ref<carphysics::Drivetrain> drivetrain;
    engine::Ref<TouchScreenCarController> controller;
    engine::Ref<SoundController> soundController;
};
