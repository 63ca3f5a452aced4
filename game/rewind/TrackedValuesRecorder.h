#pragma once

#include "game/rewind/ObjectStateRecorder.h"
#include "game/rewind/TrackedValues.h"

/// Base of the recorders whose objects change only in steps. A derived class adds its values before
/// it registers.
class TrackedValuesRecorder : public ObjectStateRecorder
{
public:
    void StartRewind(float time) override { values.Record(time); }
    void StopRewind(float time) override { values.Cut(time); }
    void RecordFrame(float time) override
    {
        values.Record(time);
        values.ForgetBefore(time - BufferLengthSeconds());
    }
    void SetFrame(float time) override { values.Show(time); }
    void Reset() override { values.Clear(); }

protected:
    TrackedValues values;
};
