#pragma once

#include "game/rewind/GameStateRecorder.h"

#include <string>

namespace engine
{
class Sprite;
}
class ScenodeAnimation;

// The parts of the interface that follow the recorder.

/// Opens the rewind window while the level is being rewound.
class RewindMenuController final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<RewindMenuController>& type);

    void OnCreate() override;

    RecorderState enabledState = RecorderState::Rewinding;
    std::string menuName = "TimeRewind";

private:
    void HandleStateChanged(RecorderState state);
};

/// Brings the rewind panel in and out, or what it stands in front of out and in. Its play button
/// comes once the player has gone back.
class RewindPanelAnimationController final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<RewindPanelAnimationController>& type);

    void OnFirstFrame() override;

    engine::Ref<ScenodeAnimation> scenodeAnimation;    ///< its object's own unless it is set
    engine::Ref<ScenodeAnimation> playButtonAnimation; ///< may be absent
    engine::Ref<engine::SceneObject> beforePlayButton; ///< stands in its place until it comes
    RecorderState shownState = RecorderState::Rewinding;

private:
    void ShowPlayButton(bool isShown);
    void HandleStateChanged(RecorderState state);
    void HandleTimeSet(float time);

    bool valueChanged = false; ///< the player has gone back
};

/// Brings the offer to rewind in and out.
class RewindOnDemandAnimationController final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<RewindOnDemandAnimationController>& type);

    void OnCreate() override;

    engine::Ref<ScenodeAnimation> scenodeAnimation; ///< its object's own unless it is set
    bool stateWithRewindOnDemand = false;

private:
    void HandleRewindOnDemand(bool active);
};

/// Only where the player can rewind, or only where not.
class ShowElementWithGameRecorder final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithGameRecorder>& type);

    void OnFirstFrame() override;

    bool stateWithGameRecording = true;

private:
    void Evaluate();
};

/// Only in one state of the recorder.
class ShowElementWithGameRecorderState final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithGameRecorderState>& type);

    void OnFirstFrame() override;

    RecorderState stateEnabled = RecorderState::Idle;

private:
    void HandleStateChanged(RecorderState state);
};

/// Fades away in one state of the recorder.
class MakeSpriteTransparentWithGameRecorderState final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MakeSpriteTransparentWithGameRecorderState>& type);

    void OnFirstFrame() override;

    RecorderState stateTransparent = RecorderState::Idle;
    engine::Ref<ScenodeAnimation> scenodeAnimation;   ///< its object's own unless it is set
    std::vector<engine::Ref<engine::Sprite>> sprites; ///< all below its object unless set

private:
    void HandleStateChanged(RecorderState state);
};
