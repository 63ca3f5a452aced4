/*
 * Turns drags into view movement and taps into ray casts, and runs a blinking hint over the
 * target. The binoculars register themselves and their camera through InitBinoculars; without them
 * touches, Turn and PickMiddle have no effect. Drags go on to Binoculars::Turn, while a touch down
 * and PickMiddle meet in PickAt, which tells a ClickableTarget that it was tapped. The hint is
 * shared between two methods: PlayTapAnim chooses which picture is on, OnFrame places both and
 * decides through isTapVisible whether they may appear.
 */
#include "game/mission/binoculars/BinocularsCameraCollider.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraFreeMove.h"
#include "game/controls/SteeringOptionsManager.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/mission/binoculars/Binoculars.h"
#include "game/mission/binoculars/ClickableTarget.h"
#include "game/scenes/SceneSingleton.h"
#include "game/ui/placement/PlacementManager.h"
#include "game/ui/touch/DragObserver.h"
#include "game/ui/tween/ScenodeAnimation.h"
#include "sdk/ui/touch/ObserverTouch.h"

#include <algorithm>
#include <array>

using VorurazIvoz::Cameras::CameraFreeMove;
using VorurazIvoz::Gameplay::GameManager;

namespace
{

/// The levels that show where to tap.
constexpr std::array tutorialLevels{"level02", "level04", "level05a"};

// Accepts null, so a scene can leave out the objects that are shown through it.
void Show(const engine::Ref<engine::SceneObject>& object, bool isShown)
{
    if (object != nullptr)
    {
        object->SetActive(isShown);
    }
}

} // namespace

void BinocularsCameraCollider::Describe(engine::TypeBuilder<BinocularsCameraCollider>& type)
{
    type.Base<TouchSurface>()
        .Field("binocularColliders", &BinocularsCameraCollider::binocularColliders)
        .Field("tapIndicator", &BinocularsCameraCollider::tapIndicator)
        .Field("tutorial", &BinocularsCameraCollider::tutorial)
        .Field("tapTutorialOff", &BinocularsCameraCollider::tapTutorialOff)
        .Field("tapTutorialOn", &BinocularsCameraCollider::tapTutorialOn)
        .Field("smooth", &BinocularsCameraCollider::smooth);
}

engine::Ref<BinocularsCameraCollider> BinocularsCameraCollider::Instance()
{
    return SceneSingleton<BinocularsCameraCollider>::Find();
}

void BinocularsCameraCollider::OnFirstFrame()
{
    TouchSurface::OnFirstFrame();
    cameraFreeMove = GetComponent<CameraFreeMove>();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelPreload.Add(this, &BinocularsCameraCollider::StopTutorial);
        level->LevelLoaded.Add(this, &BinocularsCameraCollider::HandleLevelLoaded);
        level->EndGameAnimationStarted.Add(this, &BinocularsCameraCollider::StopTutorial);
    }
}

// One pair is held at a time, and a later call replaces it. Binoculars calls this again on each
// reset.
void BinocularsCameraCollider::InitBinoculars(Binoculars& newBinoculars, engine::Camera& camera)
{
    engine::LogInfo("Init Binoculars");
    binoculars = &newBinoculars;
    binocularsCamera = &camera;
}

// Does not give the cabin camera back. SwitchCamera does that and needs the reference to the
// binoculars, so it has to be called first.
void BinocularsCameraCollider::DisableBinoculars()
{
    binoculars = nullptr;
    binocularsCamera = nullptr;
}

void BinocularsCameraCollider::SwitchCamera()
{
    if (binoculars != nullptr)
    {
        binoculars->ReturnToDefaultCabinCamera();
    }
}

void BinocularsCameraCollider::HandleLevelLoaded()
{
    const engine::Ref<SteeringOptionsManager> controls = SteeringOptionsManager::Instance();
    if (controls == nullptr)
    {
        return;
    }
    const bool isLooking =
        controls->CurrentSteeringSetup() != nullptr &&
        controls->CurrentSteeringSetup()->setupName == SteeringSetupName::Binoculars;
    if (cameraFreeMove != nullptr)
    {
        // Free camera movement and the binocular colliders are switched in opposite ways, so a
        // drag does not serve both.
        cameraFreeMove->SetEnabled(!isLooking);
    }
    Show(binocularColliders, isLooking);
    // Clears a hint left from the level before; it starts again below if this level wants one.
    StopTutorial();
    // As this is a std::string, std::find compares the text of the names, although the table holds
    // plain character pointers.
    const std::string levelName = GameSettings::Instance().levelSettings.LevelName();
    if (isLooking &&
        std::find(tutorialLevels.begin(), tutorialLevels.end(), levelName) != tutorialLevels.end())
    {
        BeginTutorial();
    }
}

void BinocularsCameraCollider::BeginTutorial()
{
    tapTarget = engine::Find<ClickableTarget>();
    // Without a target the hint stays hidden, as HandleLevelLoaded has called StopTutorial just
    // before.
    if (tapTarget == nullptr)
    {
        engine::LogError("No tap target for binoculars level!");
        return;
    }
    // May be null; then OnFrame goes by the target's position alone.
    flare = tapTarget->GetComponentInChildren<engine::ParticleSystem>();
    Show(tutorial, true);
    PlayTutorial();
}

void BinocularsCameraCollider::PlayTutorial()
{
    // A routine that still runs is stopped first, or two of them would switch the same pictures
    // against each other.
    StopRoutine(blinking);
    blinking = StartRoutine(PlayTapAnim());
}

void BinocularsCameraCollider::StopTutorial()
{
    StopRoutine(blinking);
    // OnFrame returns early without a target, so this also ends the moving of the pictures.
    tapTarget = nullptr;
    Show(tutorial, false);
}

// Has no end of its own and runs until StopRoutine. It begins with tapTutorialOff and changes
// picture every 16 / 60 = 0.27 s, so a full blink takes about 0.53 s. While the hint is hidden the
// rhythm goes on, but nothing is shown.
engine::Routine BinocularsCameraCollider::PlayTapAnim()
{
    constexpr double blink = 16.0 / 60.0; // s
    for (bool isOn = true;; isOn = !isOn)
    {
        if (isTapVisible)
        {
            ShowTap(!isOn, isOn);
        }
        co_await engine::RealSeconds(blink);
    }
}

void BinocularsCameraCollider::ShowTap(bool on, bool off)
{
    Show(tapTutorialOn, on);
    Show(tapTutorialOff, off);
}

void BinocularsCameraCollider::OnFrame()
{
    if (tapTarget == nullptr || binocularsCamera == nullptr)
    {
        return;
    }
    // The target is seen by the binoculars' camera, but the pictures belong to the interface's
    // camera. The position therefore goes from the world to the screen with one camera and back to
    // a world position with the other. The pictures keep their own z, and with it their depth in
    // the interface.
    const engine::Vector3 onScreen =
        binocularsCamera->WorldToScreen(tapTarget->Transform().Position());
    const engine::Vector3 place = PlacementManager::Instance().Cam()->ScreenToWorld(onScreen);
    for (const engine::Ref<engine::SceneObject>& picture : {tapTutorialOn, tapTutorialOff})
    {
        if (picture != nullptr)
        {
            picture->Transform().SetPosition({place.x, place.y, picture->Transform().Position().z});
        }
    }
    // A point behind the camera has screen coordinates too, with a negative z; without this test
    // the hint could appear while the target is behind the player.
    const bool isInFront = onScreen.z > 0.0f;
    // If the target has a particle system, the hint shows only while that has particles alive.
    isTapVisible = isInFront && (flare == nullptr || flare->Count() > 0);
    if (!isTapVisible)
    {
        // Hides both pictures at once instead of at the next blink. When the target is visible
        // again, PlayTapAnim brings one back within 0.27 s.
        ShowTap(false, false);
    }
}

void BinocularsCameraCollider::HandleColliderTouchDown(ObserverTouch& touch)
{
    if (binoculars == nullptr || binocularsCamera == nullptr)
    {
        return;
    }
    if (tapIndicator != nullptr)
    {
        tapIndicator->Transform().SetPosition({touch.worldPosition.x, touch.worldPosition.y, 0.0f});
        tapIndicator->Stop();
        tapIndicator->Play();
    }
    // The ray needs the touch in pixels, while the indicator above is placed by its world
    // position.
    PickAt({touch.position.x, touch.position.y});
    // The view may still be easing towards the goal of an earlier drag; a new touch holds it where
    // it is.
    binoculars->StopRotation();
}

void BinocularsCameraCollider::Turn(float down, float right)
{
    if (binoculars != nullptr)
    {
        binoculars->Turn(down, right);
    }
}

void BinocularsCameraCollider::PickMiddle() const
{
    if (binocularsCamera != nullptr)
    {
        // The view need not begin at 0, so its corner is added: x 100 and width 800 give a middle
        // of 500.
        const engine::Rect view = binocularsCamera->PixelRect();
        PickAt({view.x + view.width / 2.0f, view.y + view.height / 2.0f});
    }
}

// Needs binocularsCamera, which both callers check. One hit is looked at, so something solid in
// front of the target blocks the tap. The collider's object must have both the tag and a
// ClickableTarget. The tap itself just sets a flag there; ending the level is left to CanEndGame
// and EndGame.
void BinocularsCameraCollider::PickAt(const engine::Vector2& pixel) const
{
    const engine::Ray ray = binocularsCamera->ScreenRay(pixel);
    const std::optional<engine::RayHit> hit = engine::Physics::RayCast(ray);
    if (hit && hit->collider->Object().Tag() == "FinishTrigger")
    {
        if (const auto target = hit->collider->GetComponent<ClickableTarget>())
        {
            target->OnGotTapped();
            DragObserver::Instance()->EndAllTouches(); // or they go on to turn what is seen next
        }
    }
}

// Casts from the interface's camera, not from the binoculars', and looks through every hit, so
// another element in front does not hide the tagged one.
bool BinocularsCameraCollider::CheckIfInBinoculars(const ObserverTouch& touch)
{
    const engine::Ray ray =
        PlacementManager::Instance().Cam()->ScreenRay({touch.position.x, touch.position.y});
    return std::ranges::any_of(engine::Physics::RayCastAll(ray), [](const engine::RayHit& hit) {
        return hit.collider->Object().Tag() == "Binoculars";
    });
}

// The first movement counts like the later ones, so the start of a drag is not lost.
void BinocularsCameraCollider::HandleColliderBeginMove(ObserverTouch& touch)
{
    HandleColliderMoving(touch);
}

void BinocularsCameraCollider::HandleColliderMoving(ObserverTouch& touch)
{
    constexpr float wayForSmooth = 60.0f;
    // With smooth at 15 a unit of movement is 15 / 60 = 0.25 degrees. The movement is already a
    // distance since the last call, so no frame time comes in.
    const engine::Vector2 turn = touch.deltaWorldPosition * (smooth / wayForSmooth);
    // Turn counts downwards as positive, hence the minus: a drag of 20 units up gives Turn(-5, 0)
    // and raises the view.
    Turn(-turn.y, turn.x);
}
