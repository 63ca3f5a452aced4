#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

class ObserverColliderPMGUI;
class ObserverTouch;
class PMInteractiveIcon;
class ScenodeAnimationPMGUI;

/// Lets an icon's object be pressed. The picture is its first child.
class PMInteractiveIconController final : public engine::Component
{
public:
    static constexpr float SCALE_TO_VALUE = 0.9f; ///< size while it is pressed

    static void Describe(engine::TypeBuilder<PMInteractiveIconController>& type);

    /// The icon that uses the object from now on.
    void Serve(PMInteractiveIcon& newIcon);

    // For whoever finds out by itself that the icon was touched. The first two give the number of
    // the change of size.
    int MouseDown(const engine::Vector3& targetScale);
    int MouseExit(const engine::Vector3& targetScale);
    void MouseUpAsButton();

    void OnCreate() override;

    engine::Ref<ObserverColliderPMGUI> colliderPMGUI; ///< found on the picture unless it is set

private:
    void HandleTouchDown(ObserverTouch& touch);
    void HandleTouchUp(ObserverTouch& touch);
    void HandleTouchCancel(ObserverTouch& touch);
    engine::Routine WaitOneFrameBeforeClick();

    engine::Ref<PMInteractiveIcon> icon;
    bool blockIcon = false; ///< it was clicked, and will go
    int scaleDownId = -1;   ///< number of the change of size while it is being pressed
};

/// Lets an icon that stands in a scene be pressed with the scene's own camera. It belongs on a
/// child of the icon's object, beside a collider.
class PMSceneInteractiveIconButton final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PMSceneInteractiveIconButton>& type);

    void OnFirstFrame() override;
    void OnFrame() override;

    bool iconEnabled = true;

private:
    /// The finger is on it, or was when it went down.
    enum class PushStatus
    {
        ButtonReleased = 0,
        ButtonPushed = 1,
        ButtonPushedOverIcon = 2,
    };

    bool IsTouched(const engine::Vector2& place) const;
    void PushIcon();
    void ReleaseIcon();

    engine::Ref<PMInteractiveIconController> controller; ///< null where there is no icon
    engine::Vector3 originalScaleTo;
    PushStatus pushStatus = PushStatus::ButtonReleased;
};
