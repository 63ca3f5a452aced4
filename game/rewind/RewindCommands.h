#pragma once

#include "game/rewind/GameStateRecorder.h"
#include "game/ui/commands/ButtonCommand.h"
#include "game/ui/lists/SlideList.h"

class DragSlider;

// What the player rewinds with.

class StartRewindCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<StartRewindCommand>& type);

    void HandlePressed(Button& pressed) override;
};

/// Drives on from the moment that the rewind shows. So do the keys R and Return, once that moment
/// lies before the end of the recording.
class StopRewindCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<StopRewindCommand>& type);

    void OnFrame() override;
    void HandlePressed(Button& pressed) override;

    GameStateRecorder::StopRewindMethod stopMethod = GameStateRecorder::StopRewindMethod::Regular;
};

/// Lays the recording along a slider: its end is the present.
class GameRewindSliderBinding final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GameRewindSliderBinding>& type);

    void OnCreate() override;

    engine::Ref<DragSlider> slider; ///< its object's own unless it is set

private:
    void HandleStateChanged(RecorderState state);
    void HandleValueChanged(float value);
};

/// An element that swells and shrinks to be noticed.
class Poping final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Poping>& type);

    void SetBool(bool setter);

    void OnFirstFrame() override;

    bool CanPoping = false;

private:
    engine::Routine Pulse();
};

/// Moves through the recording while its button is held, ever faster; steering to the same side
/// with keys or a game pad does so as well. Or, for a screen without interface, plays the recording
/// once.
class MoveRecordingCommand final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MoveRecordingCommand>& type);

    void OnCreate() override;
    void OnFrame() override;

    Direction direction = Direction::Decreasing;
    engine::Ref<DragSlider> dragSlider; ///< moves along; may be absent
    float moveSpeed = 1.0f;             ///< s of the level in 1/60 s, for each second it is held
    engine::Ref<Button> button;         ///< its object's own unless it is set
    engine::Ref<Poping> buttonToPop;    ///< is noticed once it is used; may be absent
    bool PlayWithDisableGUI = false;

private:
    bool IsSteered() const;
    void HandlePress(Button& pressed);
    void HandleRelease(Button& released);
    engine::Routine Scrub();
    engine::Routine Replay();
    void MoveSlider() const;

    bool running = false;
    bool isSteered = false; ///< to its side, by keys or a pad
    engine::RoutineHandle routine;
};
