/*
 * Turns touches into button events and shows the press by an animation, by swapping two objects,
 * or not at all. Each touch handler leads to the same three steps: set buttonState, call the
 * matching Animate method, then the matching OnButton method, which raises the event. Derived
 * classes can step in at those virtual methods, as ConditionalButton does with OnButtonUp.
 */
#include "game/ui/buttons/Button.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/ui/tween/ScenodeAnimation.h"

void Describe(engine::TypeBuilder<Button::ButtonAnimationType>& type)
{
    type.Value("ScenodeAnimation", Button::ButtonAnimationType::ScenodeAnimation)
        .Value("ScenodeEnabling", Button::ButtonAnimationType::ScenodeEnabling)
        .Value("None", Button::ButtonAnimationType::None);
}

void Button::StateObjects::Describe(engine::TypeBuilder<StateObjects>& type)
{
    type.Field("stateUp", &StateObjects::stateUp).Field("stateDown", &StateObjects::stateDown);
}

void Button::Describe(engine::TypeBuilder<Button>& type)
{
    // buttonState is left out, since it only follows the current touch.
    type.Base<GUIMember>()
        .Field("buttonAnimationType", &Button::buttonAnimationType)
        .Field("scenodeAnimation", &Button::scenodeAnimation)
        .Field("buttonStates", &Button::buttonStates);
}

void Button::OnFirstFrame()
{
    GUIMember::OnFirstFrame();
    if (buttonAnimationType == ButtonAnimationType::ScenodeEnabling)
    {
        ShowStateObject(ButtonState::Up);
    }
    else if (const auto animation = PressAnimation())
    {
        animation->AnimationFinished.Add(this, &Button::HandleAnimationFinished);
    }
}

void Button::OnEnable()
{
    // A button that was switched off while held would otherwise come back looking pressed.
    AnimateCancel();
    GUIMember::OnEnable();
    if (buttonAnimationType == ButtonAnimationType::ScenodeEnabling)
    {
        ShowStateObject(ButtonState::Up);
    }
}

// Ends a quick tap: AnimateUp leaves a running animation alone, so the way back to the start is
// taken here. If the button is still held, the animation stays at its end until AnimateUp rewinds
// it.
void Button::HandleAnimationFinished(ScenodeAnimation& animation)
{
    if (buttonState == ButtonState::Up)
    {
        animation.Rewind();
    }
}

void Button::HandleColliderTouchDown(ObserverTouch&)
{
    Press();
}

void Button::Press()
{
    buttonState = ButtonState::Down;
    // Press can also be called from code. On an inactive object nothing is animated, but the event
    // is still raised.
    if (Object().IsActiveInHierarchy())
    {
        AnimateDown();
    }
    OnButtonDown();
}

void Button::HandleColliderTouchUp(ObserverTouch&)
{
    Release();
}

void Button::Release()
{
    buttonState = ButtonState::Up;
    AnimateUp();
    OnButtonUp();
}

void Button::HandleColliderTouchCancel(ObserverTouch&)
{
    buttonState = ButtonState::Up;
    AnimateCancel();
    OnButtonCancel();
}

void Button::OnButtonUp()
{
    // Only this event depends on the component being enabled; down and cancel are raised
    // regardless.
    if (Enabled())
    {
        ButtonUp(*this);
    }
}

engine::Ref<ScenodeAnimation> Button::PressAnimation() const
{
    // Null also when no animation was set, so callers need just one test.
    return buttonAnimationType == ButtonAnimationType::ScenodeAnimation ? scenodeAnimation
                                                                        : nullptr;
}

void Button::AnimateDown()
{
    if (buttonAnimationType == ButtonAnimationType::ScenodeEnabling)
    {
        ShowStateObject(ButtonState::Down);
    }
    else if (const auto animation = PressAnimation();
             animation != nullptr && !animation->IsPlaying())
    {
        // A running animation is not started again by a second fast tap.
        animation->Play();
    }
}

void Button::AnimateUp()
{
    if (buttonAnimationType == ButtonAnimationType::ScenodeEnabling)
    {
        ShowStateObject(ButtonState::Up);
    }
    else if (const auto animation = PressAnimation();
             animation != nullptr && !animation->IsPlaying())
    {
        // After a quick tap the animation runs to its end first.
        animation->Stop();
        animation->Rewind();
    }
}

void Button::AnimateCancel()
{
    if (buttonAnimationType == ButtonAnimationType::ScenodeEnabling)
    {
        ShowStateObject(ButtonState::Up);
    }
    else if (const auto animation = PressAnimation();
             animation != nullptr && animation->StartValuesInitialized())
    {
        // Unlike AnimateUp, this cuts off a running animation. The test for start values matters
        // because OnEnable comes here too, possibly before there is anything to go back to.
        animation->Stop();
        animation->Rewind();
    }
}

void Button::ShowStateObject(ButtonState state)
{
    // Either object may be missing. Both are set on each call, so the one shown before is hidden.
    if (buttonStates.stateUp != nullptr)
    {
        buttonStates.stateUp->SetActive(state == ButtonState::Up);
    }
    if (buttonStates.stateDown != nullptr)
    {
        buttonStates.stateDown->SetActive(state == ButtonState::Down);
    }
}
