/*
 * Defines what is kept of an audio source at one moment, and the recorder that owns the list of
 * those moments. The interval recorder it derives from reaches the list and the source through the
 * private overrides.
 */
#pragma once

#include "game/rewind/IntervalFrameRecorder.h"

namespace engine
{
class AudioSource;
}

// The time of the moment is in FrameTime, which comes from the base.
struct AudioSourceStateRecord : IFrameRecord
{
    float Volume = 0.0f;
    float Pitch = 0.0f;
};

struct AudioSourceState final : IObjectState
{
    std::vector<AudioSourceStateRecord> records;
};

/// Makes a source sound as it did when the level is rewound.
class AudioSourceStateRecorder final : public IntervalFrameRecorder<AudioSourceStateRecord>
{
public:
    static void Describe(engine::TypeBuilder<AudioSourceStateRecorder>& type);

    const IObjectState& ObjectState() const override { return audioSourceState; }

    void OnCreate() override;

private:
    // Gives out the list itself and not a copy, so what is added there also shows in ObjectState.
    std::vector<AudioSourceStateRecord>& Records() override { return audioSourceState.records; }
    // SetRecordValue uses the source without a test of its own.
    bool CanRecord() const override { return audioSource != nullptr; }
    void SetRecordValue(float time, AudioSourceStateRecord& record) override;
    void SetObjectState(const AudioSourceStateRecord& record,
                        const AudioSourceStateRecord* recordNext,
                        float interpolationProgress) override;

    AudioSourceState audioSourceState;
    engine::Ref<engine::AudioSource> audioSource;
};
