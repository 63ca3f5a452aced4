/*
 * Shows the coming flood through this object's camera until the player presses the button. While
 * that view is on, the HUD is away and the vehicle cannot drive; each late frame places the camera
 * anew. The button notes where the water stands and starts its animation, and a restart uses that
 * note to put it back. Whether the view is on is read from the camera itself, not from a flag kept
 * here.
 */
#include "game/mission/TsunamiCamera.h"

#include "engine/animation/Animator.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/hud/HUDElementAnimationController.h"
#include "game/level/GameManager.h"
#include "game/level/LevelData.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/menu/MenuManager.h"
#include "game/vehicles/Vehicle.h"

#include <algorithm>

using engine::Vector3;
using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Gameplay::GameManager;

namespace
{

engine::Ref<engine::SceneObject> FindWater()
{
    return engine::FindObject("GameElements/Water");
}

} // namespace

void TsunamiCamera::Describe(engine::TypeBuilder<TsunamiCamera>& type)
{
    type.Field("exit", &TsunamiCamera::exit)
        .Field("l", &TsunamiCamera::l)
        .Field("floodLevels", &TsunamiCamera::floodLevels)
        .Field("menuName", &TsunamiCamera::menuName)
        .Field("distance", &TsunamiCamera::distance)
        .Field("height", &TsunamiCamera::height);
}

void TsunamiCamera::OnFirstFrame()
{
    view = GetComponent<engine::Camera>();
    if (exit != nullptr)
    {
        exit->ButtonDown.Add(this, &TsunamiCamera::OnExit);
    }
    GameManager::Instance()->LevelLoaded.Add(this, &TsunamiCamera::HandleLevelLoaded);
    GameManager::Instance()->GameRestart.Add(this, &TsunamiCamera::OnRestart);
}

bool TsunamiCamera::IsFloodLevel() const
{
    const auto& level = GameManager::Instance()->MainLevelSetting();
    // The whole name has to match: "level" and "51" accept "level51" but not "level510".
    return level != nullptr &&
           std::any_of(floodLevels.begin(), floodLevels.end(),
                       [&](const std::string& number) { return level->LevelName == l + number; });
}

bool TsunamiCamera::IsShown() const
{
    return view != nullptr && view->Enabled();
}

void TsunamiCamera::HandleLevelLoaded()
{
    // Its other steps may be without a flood.
    if (IsFloodLevel() && view != nullptr && exit != nullptr && FindWater() != nullptr)
    {
        MenuManager::Instance().OpenMenu(menuName);
        Show(true);
    }
}

void TsunamiCamera::OnExit(Button&)
{
    if (!IsFloodLevel())
    {
        return;
    }
    // The water is let go even if the view was not shown; only the closing of the view depends on
    // that.
    water = FindWater();
    if (water != nullptr)
    {
        // Noted before the animation starts and can move the water.
        start = water->Transform().Position();
        water->GetComponent<engine::Animator>()->SetEnabled(true);
    }
    if (IsShown())
    {
        MenuManager::Instance().CloseMenu(menuName);
        Show(false);
    }
}

void TsunamiCamera::Show(bool shown)
{
    for (const auto& element : engine::FindAll<HUDElementAnimationController>())
    {
        // Both directions go through here, so that HUD, camera and controls change together.
        shown ? element->SlideOut() : element->PlaceOnScreen();
    }
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    shown ? cameras.ShowThrough(view) : cameras.ShowUsualView();
    GameManager::Instance()->Vehicle()->SetCanDrive(!shown);
}

void TsunamiCamera::OnLateFrame()
{
    if (!IsShown())
    {
        return;
    }
    const engine::Ref<engine::SceneObject> flood = FindWater();
    const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
    if (flood != nullptr && vehicle != nullptr)
    {
        const Vector3 ahead = flood->Transform().Forward();
        // Of a ship as much is seen as of a car, and behind it the flood.
        constexpr float carLength = 4.5f; // m
        const float length = GameManager::Instance()->VehicleSize().cabBounds.size.z;
        // A cab of 9 m gives a scale of 2, so by default the camera stands 22 m ahead and 5.2 m
        // up. Anything shorter than a car keeps the scale of 1.
        const float scale = std::max(1.0f, length / carLength);
        const Vector3 offset = Vector3::Up() * height + ahead * distance;
        // The camera stands on the side the flood is heading for and looks back against it, which
        // brings the vehicle to the front and the water behind it.
        Transform().SetPose(vehicle->Transform().Position() + offset * scale,
                            engine::Quaternion::LookRotation(-ahead));
    }
}

void TsunamiCamera::OnRestart()
{
    if (IsShown())
    {
        MenuManager::Instance().CloseMenu(menuName);
        Show(false);
    }
    // Until the button has let the water go there is nothing to undo, and the noted position is
    // not yet set.
    if (water == nullptr)
    {
        return;
    }
    engine::Animator& flood = *water->GetComponent<engine::Animator>();
    // The animation is wound back but stays disabled until the button is pressed again. The
    // position comes last, after the calls to the animator.
    flood.SetEnabled(false);
    flood.StopPlayback();
    flood.Play("TsunamiWaterAnim");
    water->Transform().SetPosition(start);
}
