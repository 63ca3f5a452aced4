#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/scene/TimeHold.h"

#include <cstdint>
#include <vector>

class IObjectStateRecorder;

enum class RecorderState : std::int32_t
{
    Idle = 0,
    Recording = 1,
    Rewinding = 2,
    ForcingRewind = 3 ///< goes back by itself to a moment that the player cannot pass
};
void Describe(engine::TypeBuilder<RecorderState>& type);

/// Rewinds a level: has all recorders sample their objects while the player drives, and lets the
/// player move the level's clock back. The recorders keep what they sampled.
class GameStateRecorder final : public engine::Component
{
public:
    enum class StopRewindMethod : std::int32_t
    {
        Regular = 0,
        BulletTime = 1 ///< goes on in slow motion
    };

    static void Describe(engine::TypeBuilder<GameStateRecorder>& type);

    /// Null in a scene without rewinding.
    static engine::Ref<GameStateRecorder> Instance();

    static inline engine::Event<> Appeared; ///< a level has got its recorder

    /// The same, but null also where the publisher doesn't let players rewind.
    static engine::Ref<GameStateRecorder> Usable();

    /// Whether time runs backwards, led by the player or by itself: whatever lives in the level
    /// then stands where its recorder puts it.
    static bool IsGoingBack();

    /// Whether the publisher lets players rewind.
    bool RecordingEnabled() const;
    bool HasRecording() const { return !objectStateRecorders.empty(); }
    RecorderState State() const { return recorderState; }

    /// A rewind is being offered to the player.
    bool RewindOnDemandActive() const { return rewindOnDemandActive; }
    void SetRewindOnDemandActive(bool active);

    void RegisterRecorder(IObjectStateRecorder& recorder);
    void DeregisterRecorder(IObjectStateRecorder& recorder);

    /// Stops the level, and lets the player move within what was recorded.
    void StartRewind();

    /// Shows a moment; only while rewinding, and kept within the recording.
    void SetTime(float time);

    /// While rewinding the level is silent, unless the player has it played back.
    void LetBeHeard(bool isHeard);

    /// Goes on from the moment shown.
    void StopRewind(StopRewindMethod method);

    /// The next rewind begins here at the latest: the player cannot get back beyond it.
    void SetTimeEndLimit(float limit) { rewindTimeEndLimit = limit; }

    void StartRecording() { SetState(RecorderState::Recording); }
    void StopRecording();

    bool RunInLowPerformanceMode() const;

    /// The part of the level's time that the player can move in, s.
    float RecordingStartTime() const { return recordingStartTime; }
    float RecordingEndTime() const { return recordingEndTime; }

    engine::Event<RecorderState> StateChanged; ///< each time it is set
    engine::Event<bool> RewindOnDemandStateChanged;
    engine::Event<float> TimeSet;

    void OnCreate() override;
    void OnLateFrame() override;

    float bufferLengthSecondsHighPerformance = 30.0f;
    float bufferLengthSecondsLowPerformance = 10.0f;
    float forcedTimeRewind = 0.2f;             ///< above 0: going back by itself is animated
    float forceRewindAnimationDuration = 0.5f; ///< s

private:
    float LengthForDevice() const;
    void ChangeLength(float seconds);
    void ForgetBefore(float time);
    void SetState(RecorderState state);
    void ShowTime(float time);
    void LandOn(float time);
    engine::Routine ForceRewind(float from, float to);
    void HandleLevelLoaded();
    void HandleLevelEnded();
    void HandleEndAnimationStarted();

    engine::TimeHold pause{"rewind"};
    float bufferLengthSeconds = 30.0f; ///< that recorders have room for
    float recordingStartTime = -1.0f;
    float recordingEndTime = 0.0f;
    std::vector<engine::Ref<IObjectStateRecorder>> objectStateRecorders;
    RecorderState recorderState = RecorderState::Idle;
    bool rewindOnDemandActive = false;
    float rewindTimeEndLimit = -1.0f; ///< below 0: none
};
void Describe(engine::TypeBuilder<GameStateRecorder::StopRewindMethod>& type);
