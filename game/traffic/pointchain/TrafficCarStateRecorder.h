/*
 * Declares what is kept of a traffic car for rewinds and the recorder that keeps it. Values that
 * change constantly go into records at intervals, the status into a tracker of changes, and both
 * sit in one state object that ObjectState hands out.
 */
#pragma once

#include "game/rewind/IntervalFrameRecorder.h"
#include "game/rewind/TrackedValues.h"
#include "game/traffic/pointchain/TrafficCarBehaviour.h"

namespace VorurazIvoz::Traffic
{

/// A simple traffic car at one moment.
struct TrafficCarStateRecord : IFrameRecord
{
    engine::Vector3 position;
    engine::Quaternion rotation;
    // One rotation serves both front wheels, and the next one all wheels behind them.
    engine::Quaternion frontWheels;
    engine::Quaternion rearWheels;
    float throttle = 0.0f;
    float steering = 0.0f;
};

struct TrafficCarState final : IObjectState
{
    std::vector<TrafficCarStateRecord> records;
    ValueChangeTracker<TrafficCarStatus> status;
};

/// Makes a simple traffic car rewindable. It forgets everything when the car leaves the road.
class TrafficCarStateRecorder final : public IntervalFrameRecorder<TrafficCarStateRecord>
{
public:
    static void Describe(engine::TypeBuilder<TrafficCarStateRecorder>& type);

    const IObjectState& ObjectState() const override { return state; }

    void RecordFrame(float time) override;
    void StartRewind(float time) override;
    void SetFrame(float time) override;
    void StopRewind(float time) override;

    void OnCreate() override;
    void OnEnable() override;

private:
    /// Also as a wreck that was taken away.
    bool IsOnRoad() const;
    void ShowWreck();

    std::vector<TrafficCarStateRecord>& Records() override { return state.records; }
    // SetRecordValue and SetObjectState use the car without checking it and rely on this.
    bool CanRecord() const override { return car != nullptr; }
    void SetRecordValue(float time, TrafficCarStateRecord& record) override;
    void SetObjectState(const TrafficCarStateRecord& record, const TrafficCarStateRecord* next,
                        float progress) override;

    // Declared before doings, which is given its status tracker, and so destroyed after it.
    TrafficCarState state;
    TrackedValues doings;
    engine::Ref<TrafficCarBehaviour> car;
    // True only during the call of ComeBack, to keep OnEnable from clearing the history.
    bool isComingBack = false;
};

} // namespace VorurazIvoz::Traffic
