/*
 * Turns buttons, keys, joystick axes and a slider into calls of the level's GameStateRecorder:
 * begin a rewind, show another moment, go on from there. The moment shown is not kept here; it is
 * read back from GameManager's ElapsedTime, and a new one is handed to SetTime, which holds it
 * within the recording. The slider and MoveRecordingCommand work on the same moment, so the
 * command moves the slider without raising its event. A pulsing button, Poping, is stopped as soon
 * as the player starts to scrub.
 */
#include "game/rewind/RewindCommands.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/input/InputLayer.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/TimeHold.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "game/level/GameManager.h"
#include "game/rewind/ReplayView.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/displays/DragSlider.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/touch/DragObserver.h"

using engine::Ref;
using engine::Vector3;
using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Gameplay::GameManager;

void StartRewindCommand::Describe(engine::TypeBuilder<StartRewindCommand>& type)
{
    type.Base<ButtonCommand>();
}

void StartRewindCommand::HandlePressed(Button&)
{
    // Needs a level with a recorder, as Instance() is null without one.
    GameStateRecorder::Instance()->StartRewind();
}

void StopRewindCommand::Describe(engine::TypeBuilder<StopRewindCommand>& type)
{
    type.Base<ButtonCommand>().Field("stopMethod", &StopRewindCommand::stopMethod);
}

void StopRewindCommand::OnFrame()
{
    const Ref<GameStateRecorder> recorder = GameStateRecorder::Instance();
    const engine::InputLayer& keys = MenuWindow::KeysOf(*this);
    const bool isPressed =
        keys.WasPressed(engine::KeyOf('r')) || keys.WasPressed(engine::Key::Return);
    // Keys count only once the player has gone back: with a recording that ends at 30 s, they do
    // nothing at 30 but go on from 22. The button in HandlePressed has no such condition.
    if (isPressed && recorder != nullptr && recorder->State() == RecorderState::Rewinding &&
        GameManager::Instance()->ElapsedTime() < recorder->RecordingEndTime())
    {
        recorder->StopRewind(stopMethod);
    }
}

void StopRewindCommand::HandlePressed(Button&)
{
    const Ref<GameStateRecorder> recorder = GameStateRecorder::Instance();
    if (recorder->State() == RecorderState::Rewinding) // a key may just have given up
    {
        recorder->StopRewind(stopMethod);
    }
}

// --- The slider

void GameRewindSliderBinding::Describe(engine::TypeBuilder<GameRewindSliderBinding>& type)
{
    type.Field("slider", &GameRewindSliderBinding::slider);
}

void GameRewindSliderBinding::OnCreate()
{
    const Ref<GameStateRecorder> recorder = GameStateRecorder::Instance();
    if (recorder == nullptr)
    {
        return;
    }
    if (slider == nullptr)
    {
        slider = GetComponent<DragSlider>();
    }
    // On the slider 1 is the end of the recording and 0 its start.
    slider->defaultValue = 1.0f;
    slider->ValueChanged.Add(this, &GameRewindSliderBinding::HandleValueChanged);
    recorder->StateChanged.Add(this, &GameRewindSliderBinding::HandleStateChanged);
}

void GameRewindSliderBinding::HandleStateChanged(RecorderState state)
{
    // A new rewind starts out from the latest moment. ForcingRewind leaves the slider alone, since
    // the player doesn't lead it.
    if (state == RecorderState::Rewinding)
    {
        slider->SetValue(1.0f);
    }
}

void GameRewindSliderBinding::HandleValueChanged(float value)
{
    const Ref<GameStateRecorder> recorder = GameStateRecorder::Instance();
    // The slider can also change outside of a rewind, and must not move the level's clock then.
    if (recorder != nullptr && recorder->State() == RecorderState::Rewinding)
    {
        // With a recording from 5 to 25 s, a value of 0.25 shows 5 + 0.25 * 20 = 10 s.
        recorder->SetTime(engine::LerpUnclamped(recorder->RecordingStartTime(),
                                                recorder->RecordingEndTime(), value));
    }
}

// --- The pulse

void Poping::Describe(engine::TypeBuilder<Poping>& type)
{
    type.Field("CanPoping", &Poping::CanPoping);
}

void Poping::OnFirstFrame()
{
    if (CanPoping)
    {
        StartRoutine(Pulse());
    }
    else
    {
        Transform().SetLocalScale(Vector3::One());
    }
}

void Poping::SetBool(bool setter)
{
    CanPoping = setter;
    // Back to full size before a new pulse starts, because Pulse works out its first step from the
    // present scale. The old routine has to end as well, or two would set the same scale.
    Transform().SetLocalScale(Vector3::One());
    StopAllRoutines();
    if (setter)
    {
        StartRoutine(Pulse());
    }
}

// From a scale of 1, way begins at 0.8 - 0.2 = 0.6, which PingPong folds back to 0.2, so the first
// frame shows 1 again without a jump. At 0.8 the scale reaches its smallest, and a full swing
// takes 0.8 / 1.2, about 0.67 s.
engine::Routine Poping::Pulse()
{
    constexpr float smallest = 0.8f;
    constexpr float range = 0.4f; // up to 1.2
    constexpr float speed = 1.2f; // 1/s

    // It shrinks first.
    float way = 2.0f * range - (Transform().LocalScale().x - smallest);
    while (CanPoping)
    {
        const float scale = smallest + engine::PingPong(way, range);
        Transform().SetLocalScale({scale, scale, 1.0f});
        co_await engine::NextFrame();
        // Unscaled, so that the pulse goes on while the level's time is held.
        way += speed * engine::Time::UnscaledDelta();
    }
}

// --- Moving through the recording

void MoveRecordingCommand::Describe(engine::TypeBuilder<MoveRecordingCommand>& type)
{
    type.Field("direction", &MoveRecordingCommand::direction)
        .Field("dragSlider", &MoveRecordingCommand::dragSlider)
        .Field("moveSpeed", &MoveRecordingCommand::moveSpeed)
        .Field("button", &MoveRecordingCommand::button)
        .Field("buttonToPop", &MoveRecordingCommand::buttonToPop)
        .Field("PlayWithDisableGUI", &MoveRecordingCommand::PlayWithDisableGUI);
}

void MoveRecordingCommand::OnCreate()
{
    if (button == nullptr)
    {
        button = GetComponent<Button>();
    }
    button->ButtonDown.Add(this, &MoveRecordingCommand::HandlePress);
    button->ButtonUp.Add(this, &MoveRecordingCommand::HandleRelease);
    button->ButtonCancel.Add(this, &MoveRecordingCommand::HandleRelease);
    if (PlayWithDisableGUI)
    {
        Object().SetActive(CanDisableInterface());
    }
}

void MoveRecordingCommand::OnFrame()
{
    if (PlayWithDisableGUI)
    {
        return;
    }
    // Compares with the last frame, so that holding a key counts as one press and one release. A
    // press needs a rewind under way, but a release doesn't: scrubbing has to end even if the
    // rewind is over by then.
    const bool wasSteered = std::exchange(isSteered, IsSteered());
    const Ref<GameStateRecorder> recorder = GameStateRecorder::Instance();
    if (isSteered && !wasSteered && recorder != nullptr &&
        recorder->State() == RecorderState::Rewinding)
    {
        HandlePress(*button);
    }
    else if (!isSteered && wasSteered)
    {
        HandleRelease(*button);
    }
}

bool MoveRecordingCommand::IsSteered() const
{
    using engine::Input;
    constexpr float farEnough = 0.5f;
    const engine::InputLayer& keys = MenuWindow::KeysOf(*this);
    const bool isBack = direction == Direction::Decreasing;
    // The direction's number serves as a sign, so that one comparison fits both ways of the
    // joystick.
    const float side = static_cast<float>(direction);
    return keys.IsHeld(isBack ? engine::Key::Left : engine::Key::Right) ||
           keys.IsHeld(engine::KeyOf(isBack ? 'a' : 'd')) ||
           Input::Axis("joystickAxis1") * side > farEnough ||
           Input::Axis("joystickAxis5") * side > farEnough;
}

void MoveRecordingCommand::HandlePress(Button&)
{
    running = true;
    if (PlayWithDisableGUI)
    {
        // Comes before the routine starts, because Replay ends as soon as it finds the level
        // silent.
        GameStateRecorder::Instance()->LetBeHeard(true);
        routine = StartRoutine(Replay());
        return;
    }
    if (buttonToPop != nullptr)
    {
        buttonToPop->SetBool(false);
    }
    StopRoutine(routine); // a key and a finger may both press
    routine = StartRoutine(Scrub());
}

void MoveRecordingCommand::HandleRelease(Button&)
{
    // A replay runs on after the finger has left the button. Stopping its routine here would also
    // skip what follows its loop, and leave the interface hidden and the camera's sight changed.
    if (!PlayWithDisableGUI)
    {
        running = false;
        StopRoutine(routine);
    }
}

void MoveRecordingCommand::MoveSlider() const
{
    const GameStateRecorder& recorder = *GameStateRecorder::Instance();
    const float start = recorder.RecordingStartTime();
    const float length = recorder.RecordingEndTime() - start;
    // An empty recording has no length to divide by, so the slider stays where it is.
    if (dragSlider != nullptr && length > 0.0f)
    {
        // With the event, GameRewindSliderBinding would set the time once more from the slider's
        // value.
        dragSlider->SetValueWithoutEvent((GameManager::Instance()->ElapsedTime() - start) / length);
    }
}

// The speed is in seconds of the level per frame of 60 a second. With a moveSpeed of 0.1, a button
// held for 2 s gives 0.2, or 12 s of the level in each second. Real time measures the hold, since
// the level's clock is what is being moved.
engine::Routine MoveRecordingCommand::Scrub()
{
    const float acceleration = moveSpeed * static_cast<float>(direction);
    const double start = engine::Time::Real();
    while (running)
    {
        // It goes the faster the longer the button has been held.
        const float speed = acceleration * static_cast<float>(engine::Time::Real() - start);
        GameStateRecorder::Instance()->SetTime(GameManager::Instance()->ElapsedTime() +
                                               speed * engine::Time::FramesAt60());
        MoveSlider();
        co_await engine::NextFrame();
    }
}

// Plays the recording forward from the moment shown: at this pace 24 s of it take 20 s. Whatever
// is changed before the loop, and the sound that HandlePress let in, is put back after it, so each
// way out of the loop must lead there.
engine::Routine MoveRecordingCommand::Replay()
{
    constexpr float pace = 1.2f;          // s of the level in each second
    constexpr float replaySight = 400.0f; // m
    const Ref<engine::Camera> interface = DragObserver::Instance()->Cam;
    const Ref<engine::Camera> outside = CameraSettingsManager::Instance().CarCamera()->camera;
    interface->SetEnabled(false);
    // Keeps the old distance for the end of the replay.
    const float sight = std::exchange(outside->farDistance, replaySight);

    while (running && !engine::TimeHold::IsSilent()) // else another screen has taken over
    {
        GameStateRecorder& recorder = *GameStateRecorder::Instance();
        recorder.SetTime(GameManager::Instance()->ElapsedTime() +
                         pace * engine::Time::UnscaledDelta());
        MoveSlider();
        // Checked after the step: SetTime stops at the recording's end, so the time reaches it
        // exactly and the loop ends.
        running = recorder.State() == RecorderState::Rewinding && // the player may drive on
                  GameManager::Instance()->ElapsedTime() < recorder.RecordingEndTime();
        co_await engine::NextFrame();
    }
    outside->farDistance = sight;
    GameStateRecorder::Instance()->LetBeHeard(false);
    interface->SetEnabled(true);
}
