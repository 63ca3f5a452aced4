/*
 * Switches the view to a roadside camera when a fast enough vehicle enters a trigger, and back
 * again at an exit trigger, after a time limit or when the game interrupts it. The trigger picks a
 * place, moves the camera there and then activates it; from then on the camera turns after the
 * vehicle in each frame. Whether the slow motion is held is the one sign that the camera is on.
 * The camera places travel between the level's parameters, a list of positions and child objects
 * that can be moved by hand.
 */
#include "game/cameras/ActionCamera.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "game/common/PlaceText.h"
#include "game/common/RandomChoice.h"
#include "game/level/GameManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/scenes/SceneSingleton.h"
#include "game/vehicles/Vehicle.h"

using engine::Vector3;
using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Gameplay::GameManager;

namespace
{

// The triggers are told apart by exact object name alone, so these texts must match the names used
// in levels. An object with another name switches nothing.
constexpr const char* entryName = "Voraza_ActionCamInTrigger";
constexpr const char* exitName = "Voraza_ActionCamOutTrigger";

} // namespace

// --- The camera

void ActionCameraController::Describe(engine::TypeBuilder<ActionCameraController>& type)
{
    type.Field("minSpeedForActionCamTrigger", &ActionCameraController::minSpeedForActionCamTrigger)
        .Field("maxActiveDuration", &ActionCameraController::maxActiveDuration);
}

engine::Ref<ActionCameraController> ActionCameraController::Instance()
{
    return SceneSingleton<ActionCameraController>::Find();
}

void ActionCameraController::OnFirstFrame()
{
    cam = GetComponent<engine::Camera>();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        // Called directly as well, so that a vehicle which is already there is picked up without
        // waiting for the next event.
        HandleLevelReload();
        level->LevelLoaded.Add(this, &ActionCameraController::HandleLevelReload);
        level->GameRestart.Add(this, &ActionCameraController::HandleLevelReload);
        level->EndGameAnimationStarted.Add(this, &ActionCameraController::HandleEndAnimation);
    }
    if (const engine::Ref<CrashHandling> crashes = CrashHandling::Instance())
    {
        crashes->ShouldGameEnd.Add(this, &ActionCameraController::HandleShouldGameEnd);
    }
    if (const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Usable())
    {
        recorder->StateChanged.Add(this, &ActionCameraController::HandleStateChanged);
    }
}

// Fetches the vehicle anew, because a reload may have brought another one, and ends a shot that
// was still running. It needs a GameManager and is only called or signed up once one has been
// found.
void ActionCameraController::HandleLevelReload()
{
    car = GameManager::Instance()->Vehicle();
    DisactivateActionCam();
}

void ActionCameraController::HandleStateChanged(RecorderState state)
{
    // Other recorder states leave the camera as it is.
    if (state == RecorderState::Rewinding)
    {
        DisactivateActionCam();
    }
}

void ActionCameraController::HandleShouldGameEnd(CrashHandling::CrashHandlingResult)
{
    DisactivateActionCam();
}

void ActionCameraController::ActivateActionCam()
{
    CameraSettingsManager::Instance().ShowThrough(cam);
    // Activating again while the camera is on starts the time limit afresh.
    activationTime = engine::Time::Now();
    slowMotion.Slow(0.8f);
}

void ActionCameraController::DisactivateActionCam()
{
    // Many events end up here, often while the camera is off. Without this test each of them would
    // force the usual view, even if something else had set the view.
    if (slowMotion.IsHeld())
    {
        slowMotion.Release();
        CameraSettingsManager::Instance().ShowUsualView();
    }
}

void ActionCameraController::OnFrame()
{
    if (!slowMotion.IsHeld())
    {
        return;
    }
    if (car != nullptr)
    {
        // Only the direction follows the vehicle; the camera keeps the place that the trigger gave
        // it.
        Transform().LookAt(car->Transform().Position());
    }
    if (engine::Time::Now() - activationTime > maxActiveDuration)
    {
        DisactivateActionCam();
    }
}

// --- Where it goes on and off

void ActionCameraTriggerController::Describe(
    engine::TypeBuilder<ActionCameraTriggerController>& type)
{
    type.Base<LevelElement>();
}

void ActionCameraTriggerController::OnFirstFrame()
{
    // The entry trigger must read its children before they are replaced. Otherwise places set by
    // hand, and not loaded from parameters, would be destroyed with them.
    if (Name() == entryName)
    {
        GetPositionsFromChildren();
    }
    ReplaceChildrenWithSavedCamPositions();
}

void ActionCameraTriggerController::GetPositionsFromChildren()
{
    camPositions.clear();
    for (const engine::Ref<engine::Transform>& place : GetComponentsInChildren<engine::Transform>())
    {
        // The search also yields this object's own transform, which is the trigger and not a
        // camera place.
        if (place != &Transform())
        {
            camPositions.push_back(place->Position());
            engine::LogInfo("Added to save: " + ToText(camPositions.back()));
        }
    }
}

// Makes the children match camPositions, and removes every child in doing so, whatever it is.
// Positions are in world space here as in GetPositionsFromChildren, so a round trip keeps them; a
// child's rotation is not kept.
void ActionCameraTriggerController::ReplaceChildrenWithSavedCamPositions()
{
    while (Transform().ChildCount() > 0)
    {
        // The child has to go at once: the loop waits for the count to fall and would not end if
        // the removal were put off.
        engine::DestroyNow(Transform().Child(0).Object());
    }
    for (const Vector3& place : camPositions)
    {
        engine::SceneObject::Create("Camera Position", &Transform()).Transform().SetPosition(place);
    }
}

void ActionCameraTriggerController::ElementParametersSaving()
{
    // An author may have moved the children since the list was filled, so they are read again
    // before saving.
    GetPositionsFromChildren();
    Places places(Places::Index{static_cast<int>(camPositions.size())});
    for (std::size_t index = 0; index < camPositions.size(); ++index)
    {
        const Vector3& place = camPositions[index];
        places[index] = {place.x, place.y, place.z};
    }
    elementParameters->Set("vectorFloats", places);
    // The number is stored beside the list: two places give two triples and a cameraAmount of 2.
    elementParameters->Set("cameraAmount", static_cast<int>(camPositions.size()));
}

void ActionCameraTriggerController::ElementParametersLoaded()
{
    const auto count = static_cast<std::size_t>(Parameter<int>("cameraAmount"));
    const Places* places = FindParameter<Places>("vectorFloats");
    camPositions.clear();
    // The smaller of the two counts wins, so an amount of 3 with two stored places loads two. A
    // negative amount turns into a huge unsigned number, and then the list's size decides. If the
    // list is missing, no places are left.
    for (std::size_t index = 0; places != nullptr && index < std::min(count, places->Size());
         ++index)
    {
        const engine::Array<float>& place = (*places)[index];
        camPositions.push_back({place[0], place[1], place[2]});
    }
    ReplaceChildrenWithSavedCamPositions();
}

void ActionCameraTriggerController::OnTriggerEnter(engine::Collider& other)
{
    // A vehicle may have several colliders, and the flag lets only the first of them act.
    if (triggered || other.Object().Layer() != engine::Layers::Number("Vehicle"))
    {
        return;
    }
    // Set before the checks below, so a vehicle that came in too slowly is not tested again by its
    // next collider.
    triggered = true;
    const engine::Ref<ActionCameraController> camera = ActionCameraController::Instance();
    if (camera == nullptr)
    {
        return;
    }
    // Leaving the shot has no condition on speed, and it does no harm if the camera is already
    // off.
    if (Name() == exitName)
    {
        camera->DisactivateActionCam();
        return;
    }
    const engine::Ref<::Vehicle> vehicle = GameManager::Instance()->Vehicle();
    // The speed must be above the limit, not equal to it: with the default of 0 a standing vehicle
    // starts no shot.
    if (Name() != entryName || vehicle == nullptr ||
        vehicle->Velocity() <= camera->minSpeedForActionCamTrigger)
    {
        return;
    }
    // Without any places the camera films from where it stands. The move comes before the
    // activation, so that the view doesn't open at the old place.
    if (!camPositions.empty())
    {
        camera->Transform().SetPosition(OneOf(camPositions));
    }
    camera->ActivateActionCam();
}

void ActionCameraTriggerController::OnTriggerExit(engine::Collider& other)
{
    if (other.Object().Layer() == engine::Layers::Number("Vehicle"))
    {
        // The trigger can act again as soon as a collider on the vehicle layer has left it.
        triggered = false;
    }
}
