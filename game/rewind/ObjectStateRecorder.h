#pragma once

#include "engine/core/Component.h"
#include "game/rewind/IObjectStateRecorder.h"

/// Base of the recorders that are components: keeps them known to the level's recorder.
class ObjectStateRecorder : public engine::Component, public IObjectStateRecorder
{
public:
    float BufferLengthSeconds() const override { return bufferLengthSeconds; }
    void InitObject(float newBufferLengthSeconds) override
    {
        bufferLengthSeconds = newBufferLengthSeconds;
    }

    void OnDestroy() override { Deregister(); }

protected:
    /// Does nothing where the level cannot be rewound.
    void Register();

    /// For objects that may be there before the level's recorder, such as a scenery's: registers as
    /// soon as there is one.
    void RegisterWhenReady();

    void Deregister();

private:
    engine::Routine WaitForRecorder();

    float bufferLengthSeconds = 0.0f;
};
