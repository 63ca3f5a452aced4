#pragma once

#include "engine/core/Vector.h"
#include "game/ui/touch/TouchSurface.h"

class Binoculars;
class ClickableTarget;
class ScenodeAnimation;

namespace engine
{
class ParticleSystem;
}
namespace VorurazIvoz::Cameras
{
class CameraFreeMove;
}

/// The whole screen as a touch surface while the player looks through binoculars: a drag turns
/// them, and a tap on what is looked for ends the level; with keys or a game pad that is a press
/// while it is in the middle. The first such levels show where to tap.
class BinocularsCameraCollider final : public TouchSurface
{
public:
    static void Describe(engine::TypeBuilder<BinocularsCameraCollider>& type);

    /// Null when the scene has none.
    static engine::Ref<BinocularsCameraCollider> Instance();

    /// The binoculars of the level say who they are.
    void InitBinoculars(Binoculars& newBinoculars, engine::Camera& camera);
    void DisableBinoculars();

    /// The vehicle's own cabin camera serves again.
    void SwitchCamera();

    /// Whether there are binoculars to look through.
    bool IsLooking() const { return binoculars != nullptr && binocularsCamera != nullptr; }

    /// Turns the view, by degrees.
    void Turn(float down, float right);

    /// As a tap in the middle of the view.
    void PickMiddle() const;

    /// Whether a touch lies on something of the interface that is tagged "Binoculars".
    static bool CheckIfInBinoculars(const ObserverTouch& touch);

    void PlayTutorial();
    void StopTutorial();

    void OnFirstFrame() override;
    void OnFrame() override;
    void HandleColliderTouchDown(ObserverTouch& touch) override;
    void HandleColliderBeginMove(ObserverTouch& touch) override;
    void HandleColliderMoving(ObserverTouch& touch) override;

private:
    void HandleLevelLoaded();
    void PickAt(const engine::Vector2& pixel) const;
    void BeginTutorial();
    engine::Routine PlayTapAnim();
    void ShowTap(bool on, bool off);

    engine::Ref<engine::SceneObject> binocularColliders; ///< there only while the player looks
    engine::Ref<ScenodeAnimation> tapIndicator;          ///< plays where the finger touches
    engine::Ref<engine::SceneObject> tutorial;
    engine::Ref<engine::SceneObject> tapTutorialOff; ///< the two pictures of the blinking hint
    engine::Ref<engine::SceneObject> tapTutorialOn;
    float smooth = 15.0f; ///< degrees for 60 units that a finger moves

    engine::Ref<Binoculars> binoculars; ///< null in a level without
    engine::Ref<engine::Camera> binocularsCamera;
    engine::Ref<VorurazIvoz::Cameras::CameraFreeMove> cameraFreeMove;
    engine::Ref<ClickableTarget> tapTarget; ///< null unless the tutorial runs
    engine::Ref<engine::ParticleSystem> flare;
    bool isTapVisible = true;
    engine::RoutineHandle blinking;
};
