/*
 * Copies volume and pitch from the audio source into a record and back again; the base class
 * decides when.
 */
#include "game/rewind/AudioSourceStateRecorder.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void AudioSourceStateRecorder::Describe(engine::TypeBuilder<AudioSourceStateRecorder>& type)
{
    DescribeIntervals(type);
}

void AudioSourceStateRecorder::OnCreate()
{
    audioSource = GetComponent<engine::AudioSource>();
    // The source has to be fetched first, because CanRecord tests it.
    RegisterIfAllowed();
}

void AudioSourceStateRecorder::SetRecordValue(float time, AudioSourceStateRecord& record)
{
    record.FrameTime = time;
    record.Volume = audioSource->volume;
    record.Pitch = audioSource->Pitch();
}

// The next record and the progress towards it are not used, so the sound changes in steps from
// record to record.
void AudioSourceStateRecorder::SetObjectState(const AudioSourceStateRecord& record,
                                              const AudioSourceStateRecord*, float)
{
    audioSource->volume = record.Volume;
    audioSource->SetPitch(record.Pitch);
}
