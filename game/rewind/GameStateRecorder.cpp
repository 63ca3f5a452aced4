/*
 * Leads the registered recorders through recording and rewinding on the level's clock. While
 * recording, OnLateFrame has them note each frame of a started game. StartRewind holds the level
 * and fixes the span that can be reached, SetTime moves clock and recorders within it, and
 * StopRewind releases the level and records on from there. The level's events start this afresh or
 * end it, and listeners hear of changes through StateChanged and TimeSet.
 */
#include "game/rewind/GameStateRecorder.h"

#include "engine/core/Maths.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "game/level/GameManager.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "game/performance/DevicePerformance.h"
#include "game/rewind/IObjectStateRecorder.h"
#include "game/scenes/SceneSingleton.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;

void Describe(engine::TypeBuilder<RecorderState>& type)
{
    type.Name("GameStateRecorder+RecorderState")
        .Value("Idle", RecorderState::Idle)
        .Value("Recording", RecorderState::Recording)
        .Value("Rewinding", RecorderState::Rewinding)
        .Value("ForcingRewind", RecorderState::ForcingRewind);
}

void Describe(engine::TypeBuilder<GameStateRecorder::StopRewindMethod>& type)
{
    type.Value("Regular", GameStateRecorder::StopRewindMethod::Regular)
        .Value("BulletTime", GameStateRecorder::StopRewindMethod::BulletTime);
}

void GameStateRecorder::Describe(engine::TypeBuilder<GameStateRecorder>& type)
{
    type.Field("bufferLengthSecondsHighPerformance",
               &GameStateRecorder::bufferLengthSecondsHighPerformance)
        .Field("bufferLengthSecondsLowPerformance",
               &GameStateRecorder::bufferLengthSecondsLowPerformance)
        .Field("forcedTimeRewind", &GameStateRecorder::forcedTimeRewind)
        .Field("forceRewindAnimationDuration", &GameStateRecorder::forceRewindAnimationDuration);
}

engine::Ref<GameStateRecorder> GameStateRecorder::Instance()
{
    return SceneSingleton<GameStateRecorder>::Find();
}

engine::Ref<GameStateRecorder> GameStateRecorder::Usable()
{
    const engine::Ref<GameStateRecorder> recorder = Instance();
    // Null also when rewinding is switched off remotely, so that callers need a single test.
    return recorder != nullptr && recorder->RecordingEnabled() ? recorder : nullptr;
}

void GameStateRecorder::OnCreate()
{
    bufferLengthSeconds = LengthForDevice();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &GameStateRecorder::HandleLevelLoaded);
        level->LevelPreload.Add(this, &GameStateRecorder::HandleLevelEnded);
        level->GameFinished.Add(this, &GameStateRecorder::HandleLevelEnded);
        level->EndGameAnimationStarted.Add(this, &GameStateRecorder::HandleEndAnimationStarted);
    }
    // Recorders that were created before may have registered already.
    SetEnabled(HasRecording());
    Appeared();
}

bool GameStateRecorder::IsGoingBack()
{
    const engine::Ref<GameStateRecorder> recorder = Instance();
    // The forced animation counts as going back too. Without a recorder the answer is no.
    return recorder != nullptr && (recorder->recorderState == RecorderState::Rewinding ||
                                   recorder->recorderState == RecorderState::ForcingRewind);
}

bool GameStateRecorder::RecordingEnabled() const
{
    return PluginManagerUtil::GetRemoteParamBool(RemoteParamName::ENABLE_TIME_REWIND, true);
}

bool GameStateRecorder::RunInLowPerformanceMode() const
{
    return Performance::DevicePerformance::Instance().ClassSlowerEqual(
        Performance::DevicePerformanceClass::Medium_Slow);
}

float GameStateRecorder::LengthForDevice() const
{
    return RunInLowPerformanceMode() ? bufferLengthSecondsLowPerformance
                                     : bufferLengthSecondsHighPerformance;
}

void GameStateRecorder::SetState(RecorderState state)
{
    recorderState = state;
    StateChanged(state);
}

void GameStateRecorder::SetRewindOnDemandActive(bool active)
{
    // Listeners are told of real changes only.
    if (active != rewindOnDemandActive)
    {
        rewindOnDemandActive = active;
        RewindOnDemandStateChanged(active);
    }
}

void GameStateRecorder::RegisterRecorder(IObjectStateRecorder& recorder)
{
    // Prepared before it joins the list, so that no frame reaches a recorder without its length.
    recorder.InitObject(bufferLengthSeconds);
    objectStateRecorders.emplace_back(&recorder);
    SetEnabled(true);
}

void GameStateRecorder::DeregisterRecorder(IObjectStateRecorder& recorder)
{
    const auto found = std::find_if(objectStateRecorders.begin(), objectStateRecorders.end(),
                                    [&](const auto& known) { return known == &recorder; });
    if (found != objectStateRecorders.end())
    {
        objectStateRecorders.erase(found);
    }
    // Entries that have become null go as well, or they would keep the list from ever being empty.
    std::erase(objectStateRecorders, nullptr);
    if (objectStateRecorders.empty())
    {
        SetEnabled(false);
    }
}

void GameStateRecorder::OnLateFrame()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr || !level->IsGameStarted() || recorderState != RecorderState::Recording)
    {
        return;
    }
    // An exact comparison will do, as the length is a copy of one of two settings.
    if (bufferLengthSeconds != LengthForDevice())
    {
        ChangeLength(LengthForDevice()); // its class has been measured or chosen meanwhile
    }
    // Goes by index and asks for the size each time, so a recorder that registers during the loop
    // cannot invalidate it.
    for (std::size_t index = 0; index < objectStateRecorders.size(); ++index)
    {
        objectStateRecorders[index]->RecordFrame(level->ElapsedTime());
    }
}

void GameStateRecorder::ChangeLength(float seconds)
{
    // Uses the old length, before it is replaced: at 100 s with 10 s kept, nothing before 90 s can
    // be reached, and a longer buffer does not bring it back.
    ForgetBefore(GameManager::Instance()->ElapsedTime() - bufferLengthSeconds);
    bufferLengthSeconds = seconds;
    for (std::size_t index = 0; index < objectStateRecorders.size(); ++index)
    {
        objectStateRecorders[index]->InitObject(seconds);
    }
}

void GameStateRecorder::ForgetBefore(float time)
{
    // The start only moves forward, and never lies before 0.
    recordingStartTime = std::max({recordingStartTime, time, 0.0f});
}

void GameStateRecorder::HandleLevelLoaded()
{
    // -1 stands for no limit: it lies before any start of recording, so StartRewind passes it
    // over.
    rewindTimeEndLimit = -1.0f;
    recordingEndTime = 0.0f;
    for (std::size_t index = 0; index < objectStateRecorders.size(); ++index)
    {
        objectStateRecorders[index]->Reset();
    }
    // Time before the level was loaded cannot be reached.
    recordingStartTime = GameManager::Instance()->ElapsedTime();
    StartRecording();
}

void GameStateRecorder::HandleLevelEnded()
{
    // A forced rewind that went on would keep moving the clock and at last set the state back to
    // Rewinding.
    StopAllRoutines();
    StopRecording();
}

void GameStateRecorder::HandleEndAnimationStarted()
{
    // Who gives up instead of rewinding has no more use for it.
    if (IsGoingBack())
    {
        HandleLevelEnded();
    }
}

void GameStateRecorder::StopRecording()
{
    pause.Release();
    SetRewindOnDemandActive(false);
    SetState(RecorderState::Idle);
}

void GameStateRecorder::LetBeHeard(bool isHeard)
{
    if (recorderState != RecorderState::Rewinding)
    {
        return; // the level is not held
    }
    // Gives up the hold together with its silence and takes a new one, so that the level is silent
    // only if asked.
    pause.Release();
    pause.Stop();
    if (!isHeard)
    {
        pause.Silence();
    }
}

void GameStateRecorder::StartRewind()
{
    SetRewindOnDemandActive(false);
    GameManager& level = *GameManager::Instance();
    pause.StopAndSilence();

    recordingEndTime = level.ElapsedTime();
    // At 60 s with 10 s kept the span begins at 50 s, or later if recording did.
    ForgetBefore(recordingEndTime - bufferLengthSeconds);
    for (std::size_t index = 0; index < objectStateRecorders.size(); ++index)
    {
        // They are told the real end, before a limit can bring it forward.
        objectStateRecorders[index]->StartRewind(recordingEndTime);
    }

    // A limit counts only inside the span: between 50 and 60 s, 55 is used, while 45 and 60 are
    // not.
    if (rewindTimeEndLimit > recordingStartTime && rewindTimeEndLimit < recordingEndTime)
    {
        // Keeps the old end as the start of the animation and makes the limit the new end, so that
        // SetTime cannot go past it later. The limit is then used up.
        const float from = std::exchange(recordingEndTime, rewindTimeEndLimit);
        rewindTimeEndLimit = -1.0f;
        if (forcedTimeRewind > 0.0f)
        {
            // SetTime does nothing in this state, so it cannot disturb the animation.
            SetState(RecorderState::ForcingRewind);
            StartRoutine(ForceRewind(from, recordingEndTime));
            return;
        }
        LandOn(recordingEndTime);
    }
    SetState(RecorderState::Rewinding);
}

engine::Routine GameStateRecorder::ForceRewind(float from, float to)
{
    // Measured in real time, since the level is held meanwhile.
    const double start = engine::Time::Real();
    float elapsed = 0.0f;
    while (elapsed < forceRewindAnimationDuration)
    {
        // From 60 to 55 s over 1 s, the clock shows 58 after 0.4 s. These steps are shown without
        // TimeSet; only the landing is announced.
        ShowTime(engine::Lerp(from, to, elapsed / forceRewindAnimationDuration));
        co_await engine::NextFrame();
        elapsed = static_cast<float>(engine::Time::Real() - start);
    }
    // The last step can fall short of the goal, so it is set exactly here. With a duration of 0
    // the loop is skipped, and with it the division.
    LandOn(to);
    SetState(RecorderState::Rewinding);
}

void GameStateRecorder::SetTime(float time)
{
    if (recorderState == RecorderState::Rewinding)
    {
        // Times outside the span move to its nearer end: 45 becomes 50 in a span from 50 to 60 s.
        LandOn(std::clamp(time, recordingStartTime, recordingEndTime));
    }
}

void GameStateRecorder::ShowTime(float time)
{
    // The clock goes first, so that a recorder which reads it in SetFrame finds the same time.
    GameManager::Instance()->SetElapsedTime(time);
    for (std::size_t index = 0; index < objectStateRecorders.size(); ++index)
    {
        objectStateRecorders[index]->SetFrame(time);
    }
}

void GameStateRecorder::LandOn(float time)
{
    ShowTime(time);
    // Announced after the recorders have moved, so listeners find the objects in place.
    TimeSet(time);
}

void GameStateRecorder::StopRewind(StopRewindMethod method)
{
    GameManager& level = *GameManager::Instance();
    for (std::size_t index = 0; index < objectStateRecorders.size(); ++index)
    {
        // Done while the level is still held, so the clock stands at the time last shown.
        objectStateRecorders[index]->StopRewind(level.ElapsedTime());
    }
    pause.Release();
    if (method == StopRewindMethod::BulletTime)
    {
        level.UnpauseBulletTime();
    }
    // Set last, as OnLateFrame records again from this state on.
    SetState(RecorderState::Recording);
}
