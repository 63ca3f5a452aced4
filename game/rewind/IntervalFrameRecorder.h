#pragma once

#include "engine/core/Numbers.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/rewind/ObjectStateRecorder.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <vector>

/// A moment of an object's past; derived records add what was.
struct IFrameRecord
{
    float FrameTime = -1.0f; ///< on the level's clock, s; -1 until it is written
};

/// Base of recorders that sample their object at even intervals, into a ring of records. Derived
/// classes say what a record holds, and put it back.
template <class T>
class IntervalFrameRecorder : public ObjectStateRecorder
{
public:
    void InitObject(float newBufferLengthSeconds) override
    {
        ObjectStateRecorder::InitObject(newBufferLengthSeconds);
        recordInterval = GameStateRecorder::Instance()->RunInLowPerformanceMode()
                             ? recordIntervalLowPerformance
                             : recordIntervalHighPerformance;
        MakeRoom(static_cast<int>(std::ceil(newBufferLengthSeconds / recordInterval)));
    }

    void StartRewind(float time) override { RecordObjectState(time); }
    void StopRewind(float /*time*/) override {}

    void RecordFrame(float time) override
    {
        if (time >= nextRecordTime)
        {
            RecordObjectState(time);
        }
    }

    void SetFrame(float time) override
    {
        if (recordingTime == 0.0f)
        {
            return; // nothing was recorded
        }
        const int shown = GetFrameIndex(time, EstimateIndex(time));
        const T& record = At(shown);

        // Play that goes on from here overwrites what came later.
        currentRecordIndex = IncrementIndex(shown);
        nextRecordTime = record.FrameTime + recordInterval;

        const T& next = At(currentRecordIndex);
        if (next.FrameTime > record.FrameTime && LeadsTo(record, next))
        {
            SetObjectState(record, &next,
                           (time - record.FrameTime) / (next.FrameTime - record.FrameTime));
        }
        else
        {
            SetObjectState(record, nullptr, 0.0f);
        }
    }

    void Reset() override
    {
        nextRecordTime = 0.0f;
        currentRecordIndex = 0;
        recordedFrames = 0;
        recordingTime = 0.0f;
    }

    void OnCreate() override { RegisterIfAllowed(); }

    float recordIntervalHighPerformance = 0.1f; ///< s
    float recordIntervalLowPerformance = 0.3f;  ///< s

protected:
    /// The ring; it belongs to the derived class's state.
    virtual std::vector<T>& Records() = 0;

    /// Whether there is something to sample: the object has the parts that a record is about.
    virtual bool CanRecord() const = 0;

    /// Puts a record back. The one after it is null when there is none; the progress says how far
    /// the moment lies between both, and may lie a little outside of 0..1.
    virtual void SetObjectState(const T& record, const T* recordNext,
                                float interpolationProgress) = 0;

    /// Whether the object moved evenly from a record to the next one.
    virtual bool LeadsTo(const T& /*record*/, const T& /*next*/) const { return true; }

    /// Fills a record from the object as it is now.
    virtual void SetRecordValue(float time, T& record) = 0;

    /// What scene files may set; each derived class describes it for itself.
    template <class Recorder>
    static void DescribeIntervals(engine::TypeBuilder<Recorder>& type)
    {
        type.Field("recordIntervalHighPerformance", &Recorder::recordIntervalHighPerformance)
            .Field("recordIntervalLowPerformance", &Recorder::recordIntervalLowPerformance);
    }

private:
    void RecordObjectState(float time)
    {
        if (!CanRecord())
        {
            return;
        }
        recordingTime = time;
        recordedFrames = currentRecordIndex;
        nextRecordTime = time + recordInterval;
        SetRecordValue(time, Records()[static_cast<std::size_t>(currentRecordIndex)]);
        currentRecordIndex = IncrementIndex(currentRecordIndex);
    }

    /// A new ring, with the latest of the old one's records.
    void MakeRoom(int count)
    {
        std::vector<T> past; // the latest first
        float later = recordingTime > 0.0f ? std::numeric_limits<float>::infinity() : 0.0f;
        int index = currentRecordIndex;
        for (int step = 0; step < Count() && static_cast<int>(past.size()) < count; ++step)
        {
            index = DecrementIndex(index);
            const float time = At(index).FrameTime;
            if (time < 0.0f || time >= later)
            {
                break; // unwritten, or left over from what was undone
            }
            later = time;
            if (past.empty() || past.back().FrameTime - time >= recordInterval)
            {
                past.push_back(At(index));
            }
        }
        std::vector<T>& records = Records();
        records.assign(past.rbegin(), past.rend());
        records.resize(static_cast<std::size_t>(count));
        currentRecordIndex = static_cast<int>(past.size()) % count;
        recordedFrames = std::max(static_cast<int>(past.size()) - 1, 0);
    }

    const T& At(int index) { return Records()[static_cast<std::size_t>(index)]; }
    int Count() { return static_cast<int>(Records().size()); }
    int IncrementIndex(int index) { return (index + 1) % Count(); }
    int DecrementIndex(int index) { return (index + Count() - 1) % Count(); }

    /// Where a moment is to be found if the recording began with the level.
    int EstimateIndex(float time)
    {
        const float index = time / recordingTime * static_cast<float>(recordedFrames);
        return std::clamp(engine::TruncateToInt(index), 0, Count() - 1);
    }

    /// The last record at or before a time, looked for from a place on.
    int GetFrameIndex(float time, int start)
    {
        if (At(start).FrameTime == time)
        {
            return start;
        }
        const bool isEarlier = time < At(start).FrameTime;
        int nearest = start;
        int index = start;
        for (int step = 1; step <= Count(); ++step)
        {
            const int before = index;
            index = isEarlier ? DecrementIndex(index) : IncrementIndex(index);
            const float frameTime = At(index).FrameTime;
            if (isEarlier && frameTime < 0.0f)
            {
                return before; // the oldest one there is
            }
            if (isEarlier && frameTime <= time)
            {
                return index;
            }
            if (!isEarlier && (frameTime < 0.0f || frameTime >= time))
            {
                return before;
            }
            if (std::abs(frameTime - time) < std::abs(At(nearest).FrameTime - time))
            {
                nearest = index;
            }
        }
        return nearest;
    }

    float recordInterval = 0.1f;
    float nextRecordTime = 0.0f;
    int currentRecordIndex = 0; ///< that the next sample overwrites
    int recordedFrames = 0;     ///< the place of the latest sample
    float recordingTime = 0.0f; ///< of the latest sample; 0: there is none
};
