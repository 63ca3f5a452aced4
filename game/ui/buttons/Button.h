#pragma once

#include "game/ui/touch/GUIMember.h"

#include <cstdint>

class ScenodeAnimation;

/// Is pressed and let go. What a press does is up to the commands on its object.
class Button : public GUIMember
{
public:
    /// How a press is shown.
    enum class ButtonAnimationType : std::int32_t
    {
        ScenodeAnimation = 0,
        ScenodeEnabling = 1, ///< another object is shown
        None = 2
    };

    enum class ButtonState : std::int32_t
    {
        Up = 0,
        Down = 1
    };

    struct StateObjects
    {
        engine::Ref<engine::SceneObject> stateUp;
        engine::Ref<engine::SceneObject> stateDown;

        static void Describe(engine::TypeBuilder<StateObjects>& type);
    };

    static void Describe(engine::TypeBuilder<Button>& type);

    engine::Event<Button&> ButtonUp; ///< let go on the button, while the component is enabled
    engine::Event<Button&> ButtonDown;
    engine::Event<Button&> ButtonCancel; ///< let go elsewhere

    /// Press the button and let it go, as if a finger had.
    void Press();
    virtual void Release();

    /// The animation that shows a press; null when it is shown in another way.
    engine::Ref<ScenodeAnimation> PressAnimation() const;

    virtual void AnimateDown();
    virtual void AnimateUp();
    virtual void AnimateCancel();
    virtual void OnButtonUp();
    virtual void OnButtonDown() { ButtonDown(*this); }
    virtual void OnButtonCancel() { ButtonCancel(*this); }

    void HandleColliderTouchDown(ObserverTouch& touch) override;
    void HandleColliderTouchUp(ObserverTouch& touch) override;
    void HandleColliderTouchCancel(ObserverTouch& touch) override;

    void OnFirstFrame() override;
    void OnEnable() override;

    ButtonAnimationType buttonAnimationType = ButtonAnimationType::ScenodeAnimation;

    /// Shows the press. Commands run once within its length at most.
    engine::Ref<ScenodeAnimation> scenodeAnimation;
    StateObjects buttonStates;
    ButtonState buttonState = ButtonState::Up;

protected:
    virtual void HandleAnimationFinished(ScenodeAnimation& animation);

private:
    void ShowStateObject(ButtonState state);
};
void Describe(engine::TypeBuilder<Button::ButtonAnimationType>& type);
