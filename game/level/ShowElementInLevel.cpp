/*
 * Switches objects on and off by the camera, the scene and the state of the level. Most of these
 * components subscribe to an event when they are created or on the first frame, and their handler
 * then sets the active state of their own object. EnableOnReverse differs: it waits for a call and
 * switches a list of other objects. Those that subscribe to the GameManager in OnCreate use its
 * instance without a check, so it must exist by then.
 */
#include "game/level/ShowElementInLevel.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameManager.h"
#include "game/level/LevelPrefsManager.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/vehicles/VehicleSettingsManager.h"

using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Cameras::CameraType;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::VehicleSettings::VehicleSettingsManager;

void EnableInCabView::Describe(engine::TypeBuilder<EnableInCabView>& type)
{
    type.Field("mirrorOff", &EnableInCabView::mirrorOff)
        .Field("isMiddleMirror", &EnableInCabView::isMiddleMirror);
}

void EnableInCabView::OnCreate()
{
    GameManager::Instance()->VehicleLoaded.Add(this, &EnableInCabView::HandleVehicleLoaded);
    CameraSettingsManager::Instance().CameraPositionChanged.Add(
        this, &EnableInCabView::HandleCameraPositionChanged);
}

// Only lifting the ban works out the state anew. Setting it leaves the object as it is, and from
// then on HasMirrors is false.
void EnableInCabView::SetForceMirrorOff(bool off)
{
    if (off == mirrorOff)
    {
        return;
    }
    mirrorOff = off;
    if (!off)
    {
        HandleVehicleLoaded();
    }
}

bool EnableInCabView::HasMirrors() const
{
    const auto settings = VehicleSettingsManager::Instance().CurrentVehicleSettings;
    // The null check must stand before the camera settings are read. A middle mirror needs both
    // flags: with UseMirrors true and UseMiddleMirror false, side mirrors pass and the middle one
    // does not.
    return !mirrorOff && settings != nullptr && settings->CameraSettings->UseMirrors &&
           (!isMiddleMirror || settings->CameraSettings->UseMiddleMirror);
}

void EnableInCabView::HandleVehicleLoaded()
{
    // A new vehicle may lack mirrors, so this one also switches off, unlike the camera handler,
    // which leaves an object without mirrors alone.
    Object().SetActive(HasMirrors() &&
                       CameraSettingsManager::Instance().CurrentCamType() == CameraType::Cabin);
}

void EnableInCabView::HandleCameraPositionChanged(RelativeCameraPosition, CameraType type)
{
    if (HasMirrors())
    {
        Object().SetActive(type == CameraType::Cabin);
    }
}

void EnableOnReverse::Describe(engine::TypeBuilder<EnableOnReverse>& type)
{
    type.Field("objectsToTurnOn", &EnableOnReverse::objectsToTurnOn);
}

void EnableOnReverse::TurnOn(bool on)
{
    for (const engine::Ref<engine::SceneObject>& object : objectsToTurnOn)
    {
        // The entries are used without a null check, so the list must have no empty ones.
        object->SetActive(on);
    }
}

void HideElementInCabin::OnCreate()
{
    // Nothing is set here: the object keeps its state until the camera type first changes.
    CameraSettingsManager::Instance().cameraTypeChange.Add(
        this, &HideElementInCabin::HandleCameraTypeChange);
}

void HideElementInCabin::HandleCameraTypeChange(CameraType type)
{
    Object().SetActive(type != CameraType::Cabin);
}

void ShowElementOnScene::Describe(engine::TypeBuilder<ShowElementOnScene>& type)
{
    type.Field("sceneName", &ShowElementOnScene::sceneName)
        .Field("stateOnScene", &ShowElementOnScene::stateOnScene);
}

void ShowElementOnScene::OnFirstFrame()
{
    VantorSceneManager::LoadSceneFinished.Add(this, &ShowElementOnScene::HandleSceneLoaded);
    // The present scene was loaded before the subscription, so it is judged once by hand. The
    // handler ignores the name and asks the scene manager.
    HandleSceneLoaded({});
}

void ShowElementOnScene::HandleSceneLoaded(const std::string&)
{
    // With stateOnScene true the object shows where the scene matches; with false, where it does
    // not.
    Object().SetActive(VantorSceneManager::CurrentSceneEquals(sceneName) == stateOnScene);
}

void ShowElementWithNextLevelAvailable::Describe(
    engine::TypeBuilder<ShowElementWithNextLevelAvailable>& type)
{
    type.Field("stateWithNextLevelAvailable",
               &ShowElementWithNextLevelAvailable::stateWithNextLevelAvailable);
}

void ShowElementWithNextLevelAvailable::OnCreate()
{
    GameManager::Instance()->LevelLoaded.Add(this,
                                             &ShowElementWithNextLevelAvailable::HandleLevelLoaded);
}

void ShowElementWithNextLevelAvailable::HandleLevelLoaded()
{
    // An empty name means that no level follows. With the field left at false, the object then
    // shows only after the last level.
    const bool hasNext = !GameManager::Instance()->GetNextLevelName().empty();
    Object().SetActive(hasNext == stateWithNextLevelAvailable);
}

void SkipButtonDisabler::Describe(engine::TypeBuilder<SkipButtonDisabler>& type)
{
    type.Field("state", &SkipButtonDisabler::state)
        .Field("hideWhenUnlocked", &SkipButtonDisabler::hideWhenUnlocked);
}

void SkipButtonDisabler::OnCreate()
{
    GameManager::Instance()->GameFinished.Add(this, &SkipButtonDisabler::Evaluate);
    GameManager::Instance()->LevelDataReloaded.Add(this, &SkipButtonDisabler::Evaluate);
}

void SkipButtonDisabler::Evaluate()
{
    const GameManager& level = *GameManager::Instance();
    const auto& records = level.CurrentModeScoreData();
    const auto next = static_cast<std::size_t>(level.LevelIndex() + 1);
    const std::string name = level.GetNextLevelName();
    // No next level, or one without a record, counts as open. At level index 4 the next is 5,
    // which lies outside a list of 5 records, so the size must be checked before records[next] is
    // read.
    const bool isOpen =
        name.empty() || next >= records.size() || records[next]->LevelState != LevelState::Locked;
    // The stored progress is only asked when hideWhenUnlocked is set.
    const bool isUnlocked = hideWhenUnlocked && LevelPrefsManager::IsLevelUnlocked(name, "Normal");
    // With state false and the next level locked, isOpen equals state and the object shows, unless
    // the stored progress says it is unlocked.
    Object().SetActive(isOpen == state && !isUnlocked);
}
