/*
 * Ties windows, panels and sprites to the recorder: the components subscribe to events while they
 * are set up, and their handlers then do the showing and hiding. Most compare the reported state
 * with the one set for them, and any other state counts as leaving. Animated elements start
 * rewound, come in with Play, and go out through a shared helper that picks between an animated
 * and an instant exit. Without a usable recorder its events are not subscribed to, so what the
 * setup decided stands.
 */
#include "game/rewind/RewindPanel.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/Sprite.h"
#include "game/level/GameManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/tween/ScenodeAnimation.h"

using engine::Ref;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

// Callers use this before they start or rewind the same animation, so that a run still going is
// ended first. One at rest is left alone.
void StopIfPlaying(ScenodeAnimation& animation)
{
    if (animation.IsPlaying())
    {
        animation.Stop();
    }
}

/// While the player drives an element leaves; otherwise it is simply gone.
void HideOut(ScenodeAnimation& animation)
{
    StopIfPlaying(animation);
    const Ref<GameManager> level = GameManager::Instance();
    // Without a level, or in any state but these two, the element takes the instant way out below.
    if (level != nullptr && (level->GameState() == GameState::Playing ||
                             level->GameState() == GameState::EndGameAnimation))
    {
        animation.PlayReverse();
    }
    else
    {
        animation.Rewind();
    }
}

} // namespace

void RewindMenuController::Describe(engine::TypeBuilder<RewindMenuController>& type)
{
    type.Field("enabledState", &RewindMenuController::enabledState)
        .Field("menuName", &RewindMenuController::menuName);
}

void RewindMenuController::OnCreate()
{
    // Nothing is opened or closed here; the window waits for the first change of state.
    if (const Ref<GameStateRecorder> recorder = GameStateRecorder::Usable())
    {
        recorder->StateChanged.Add(this, &RewindMenuController::HandleStateChanged);
    }
}

void RewindMenuController::HandleStateChanged(RecorderState state)
{
    MenuManager& menus = MenuManager::Instance();
    // With the default, a change to Rewinding opens the window and a change to Idle closes it. The
    // close is requested on each change to another state, even if the window was not opened from
    // here.
    if (state == enabledState)
    {
        menus.OpenMenu(menuName, false);
    }
    else
    {
        menus.CloseMenu(menus.GetMenu(menuName), false);
    }
}

void RewindPanelAnimationController::Describe(
    engine::TypeBuilder<RewindPanelAnimationController>& type)
{
    type.Field("scenodeAnimation", &RewindPanelAnimationController::scenodeAnimation)
        .Field("playButtonAnimation", &RewindPanelAnimationController::playButtonAnimation)
        .Field("beforePlayButton", &RewindPanelAnimationController::beforePlayButton)
        .Field("shownState", &RewindPanelAnimationController::shownState);
}

void RewindPanelAnimationController::OnFirstFrame()
{
    // Filled in before the handlers are added, since they use the animation without a check for
    // null.
    if (scenodeAnimation == nullptr)
    {
        scenodeAnimation = GetComponent<ScenodeAnimation>();
    }
    if (const Ref<GameStateRecorder> recorder = GameStateRecorder::Usable())
    {
        recorder->StateChanged.Add(this, &RewindPanelAnimationController::HandleStateChanged);
        recorder->TimeSet.Add(this, &RewindPanelAnimationController::HandleTimeSet);
    }
    scenodeAnimation->Rewind();
    ShowPlayButton(false);
}

// The button and the element in its place are opposites: one call switches both, so they are not
// shown together. Either may be unset, and the other is still switched.
void RewindPanelAnimationController::ShowPlayButton(bool isShown)
{
    if (playButtonAnimation != nullptr)
    {
        StopIfPlaying(*playButtonAnimation);
        // Rewound while not yet shown, so that the button appears from the start of its animation
        // and not as the last run left it. Play waits until the object is active.
        playButtonAnimation->Rewind();
        playButtonAnimation->Object().SetActive(isShown);
        if (isShown)
        {
            playButtonAnimation->Play();
        }
    }
    if (beforePlayButton != nullptr)
    {
        beforePlayButton->SetActive(!isShown);
    }
}

void RewindPanelAnimationController::HandleStateChanged(RecorderState state)
{
    // Each change of state takes the button away first, so a rewind begins without it, whatever
    // the last one left behind.
    ShowPlayButton(false);
    if (state == shownState)
    {
        StopIfPlaying(*scenodeAnimation);
        scenodeAnimation->Play();
        // Lets HandleTimeSet bring the button once more in this rewind. The flag is cleared
        // nowhere else.
        valueChanged = false;
    }
    else
    {
        HideOut(*scenodeAnimation);
    }
}

void RewindPanelAnimationController::HandleTimeSet(float time)
{
    // With a recording that ends at 12 s, setting 12 changes nothing, while 11.5 brings the
    // button. After that the flag ends the method early, so a return to 12 does not hide the
    // button, and its animation is not restarted with each step of the slider.
    if (valueChanged || time >= GameStateRecorder::Instance()->RecordingEndTime())
    {
        return;
    }
    valueChanged = true;
    ShowPlayButton(true);
}

void RewindOnDemandAnimationController::Describe(
    engine::TypeBuilder<RewindOnDemandAnimationController>& type)
{
    type.Field("scenodeAnimation", &RewindOnDemandAnimationController::scenodeAnimation)
        .Field("stateWithRewindOnDemand",
               &RewindOnDemandAnimationController::stateWithRewindOnDemand);
}

void RewindOnDemandAnimationController::OnCreate()
{
    if (const Ref<GameStateRecorder> recorder = GameStateRecorder::Usable())
    {
        recorder->RewindOnDemandStateChanged.Add(
            this, &RewindOnDemandAnimationController::HandleRewindOnDemand);
    }
    if (scenodeAnimation == nullptr)
    {
        scenodeAnimation = GetComponent<ScenodeAnimation>();
    }
    // Starts out of sight whatever stateWithRewindOnDemand is; the first event decides whether it
    // comes in.
    scenodeAnimation->Rewind();
}

void RewindOnDemandAnimationController::HandleRewindOnDemand(bool active)
{
    // With the default of false the element comes in when the event reports false, and leaves when
    // it reports true.
    if (active == stateWithRewindOnDemand)
    {
        StopIfPlaying(*scenodeAnimation);
        scenodeAnimation->Play();
    }
    else
    {
        HideOut(*scenodeAnimation);
    }
}

void ShowElementWithGameRecorder::Describe(engine::TypeBuilder<ShowElementWithGameRecorder>& type)
{
    type.Field("stateWithGameRecording", &ShowElementWithGameRecorder::stateWithGameRecording);
}

void ShowElementWithGameRecorder::OnFirstFrame()
{
    if (const Ref<GameManager> level = GameManager::Instance())
    {
        // Whether a recorder is usable can differ once a level has loaded, so the answer of the
        // first frame is worked out again then.
        level->LevelLoaded.Add(this, &ShowElementWithGameRecorder::Evaluate);
    }
    Evaluate();
}

void ShowElementWithGameRecorder::Evaluate()
{
    // Shown when both sides agree: a usable recorder with true, or none with false. The other two
    // pairings hide the object.
    Object().SetActive((GameStateRecorder::Usable() != nullptr) == stateWithGameRecording);
}

void ShowElementWithGameRecorderState::Describe(
    engine::TypeBuilder<ShowElementWithGameRecorderState>& type)
{
    type.Field("stateEnabled", &ShowElementWithGameRecorderState::stateEnabled);
}

void ShowElementWithGameRecorderState::OnFirstFrame()
{
    if (const Ref<GameStateRecorder> recorder = GameStateRecorder::Usable())
    {
        recorder->StateChanged.Add(this, &ShowElementWithGameRecorderState::HandleStateChanged);
    }
    else
    {
        // No recorder counts as Idle: an element set for Idle stays visible, one set for Rewinding
        // is hidden for good.
        HandleStateChanged(RecorderState::Idle);
    }
}

void ShowElementWithGameRecorderState::HandleStateChanged(RecorderState state)
{
    Object().SetActive(state == stateEnabled);
}

void MakeSpriteTransparentWithGameRecorderState::Describe(
    engine::TypeBuilder<MakeSpriteTransparentWithGameRecorderState>& type)
{
    type.Field("stateTransparent", &MakeSpriteTransparentWithGameRecorderState::stateTransparent)
        .Field("scenodeAnimation", &MakeSpriteTransparentWithGameRecorderState::scenodeAnimation)
        .Field("sprites", &MakeSpriteTransparentWithGameRecorderState::sprites);
}

void MakeSpriteTransparentWithGameRecorderState::OnFirstFrame()
{
    const Ref<GameStateRecorder> recorder = GameStateRecorder::Usable();
    if (recorder == nullptr)
    {
        return;
    }
    if (scenodeAnimation == nullptr)
    {
        scenodeAnimation = GetComponent<ScenodeAnimation>();
    }
    if (sprites.empty())
    {
        sprites = GetComponentsInChildren<engine::Sprite>(true);
    }
    // The sprites are handed over before InitStartValues, so that the start values are taken with
    // the final list in place. The handler is added last and finds the animation ready.
    scenodeAnimation->sprites = sprites;
    scenodeAnimation->InitStartValues();
    recorder->StateChanged.Add(this,
                               &MakeSpriteTransparentWithGameRecorderState::HandleStateChanged);
}

void MakeSpriteTransparentWithGameRecorderState::HandleStateChanged(RecorderState state)
{
    const bool isTransparent = state == stateTransparent;
    // An object that is inactive or disabled gets the end of the same animation at once, so it
    // already looks right when it is next shown.
    if (IsActiveAndEnabled())
    {
        isTransparent ? scenodeAnimation->Play() : scenodeAnimation->PlayReverse();
    }
    else
    {
        isTransparent ? scenodeAnimation->SetLastFrame() : scenodeAnimation->SetLastFrameReversed();
    }
}
