/*
 * Developer windows that show a piece of the running game and change it on the spot. Each one
 * derives from PaxelWindow, sets its title and size there and fills the window in Draw. A control
 * gets the present value and returns the edited text or the press in the same call, so the windows
 * read the game's state afresh at each draw. Changes go straight to the camera, settings, scenes
 * or garage; only the time scale passes through a hold that the window owns.
 */
#include "game/devtools/TestPanels.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/Gui.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/GarageUpgrades.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelScoreDataManager.h"

#include <algorithm>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

// --- Draw distance

void GUICameraFarClipPlane::Describe(TypeBuilder<GUICameraFarClipPlane>& type)
{
    type.Base<PaxelWindow>();
}

void GUICameraFarClipPlane::Draw()
{
    const Ref<Camera> own = GetComponent<Camera>();
    const Ref<Camera> camera = own != nullptr ? own : Camera::Main();
    if (camera == nullptr)
    {
        Gui::Label("No camera");
        return;
    }
    const std::string text = Gui::TextField(ToText(camera->farDistance));
    // A text that is no number counts as 0 and, like any distance not beyond the near plane,
    // leaves the camera unchanged. With the near plane at 0.3, "0.2" is ignored and "500" is
    // taken.
    if (const float distance = ParseFloat(text).value_or(0.0f); distance > camera->nearDistance)
    {
        camera->farDistance = distance;
    }
}

// --- Time

void GUITimeScale::Describe(TypeBuilder<GUITimeScale>& type)
{
    type.Base<PaxelWindow>();
}

void GUITimeScale::Draw()
{
    const std::string present = ToText(Time::Scale());
    const std::string edited = Gui::TextArea(present);
    // Only an edit reaches pace. Otherwise each draw would hand it the present scale, even one
    // that other code has set.
    if (edited != present)
    {
        // Never below zero: "0.5" gives 0.5, while "-2" and "abc" both give 0.
        pace.Slow(std::max(ParseFloat(edited).value_or(0.0f), 0.0f));
    }
}

// --- Scenery, messages, objects

void GUIDisplayLevelSettings::Describe(TypeBuilder<GUIDisplayLevelSettings>& type)
{
    type.Base<PaxelWindow>();
}

void GUIDisplayLevelSettings::Draw()
{
    Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    const std::string present = selection.SceneryName();
    const std::string edited = Gui::TextField(present);
    if (edited != present)
    {
        // selection is a reference, so the name lands in the shared settings at once.
        selection.SetSceneryName(edited);
    }
}

void GUIDebugLabel::Describe(TypeBuilder<GUIDebugLabel>& type)
{
    type.Base<PaxelWindow>();
}

void GUIDebugLabel::Draw()
{
    // The text is static: it can be set without a window at hand, and all windows of this type
    // show the same one.
    Gui::Label(labelContent);
}

void GUIObjectEnabler::Describe(TypeBuilder<GUIObjectEnabler>& type)
{
    type.Base<PaxelWindow>().Field("objects", &GUIObjectEnabler::objects);
}

GUIObjectEnabler::GUIObjectEnabler()
{
    title = "Objects";
    screenRect.height = 400.0f;
}

void GUIObjectEnabler::Draw()
{
    for (const Ref<SceneObject>& object : objects)
    {
        // Empty entries in the list are skipped and get no button.
        if (object != nullptr && Gui::Button(object->Name(), {.height = 35.0f}))
        {
            object->SetActive(!object->IsActiveInHierarchy());
        }
    }
}

// --- Levels and scenes

void GUIUnlockAll::Describe(TypeBuilder<GUIUnlockAll>& type)
{
    type.Base<PaxelWindow>();
}

GUIUnlockAll::GUIUnlockAll()
{
    title = "Levels";
    screenRect.height = 160.0f;
}

void GUIUnlockAll::Draw()
{
    // The height follows the screen: 1080 pixels give a button of 135.
    if (Gui::Button("UNLOCK ALL LEVELS", {.height = static_cast<float>(Screen::Height()) / 8.0f}))
    {
        LevelScoreDataManager::Instance().UnlockAllLevels();
    }
}

void LoadSceneGUI::Describe(TypeBuilder<LoadSceneGUI>& type)
{
    type.Base<PaxelWindow>().Field("sceneName", &LoadSceneGUI::sceneName);
}

LoadSceneGUI::LoadSceneGUI()
{
    title = "Scenes";
    screenRect.height = 300.0f;
}

void LoadSceneGUI::Draw()
{
    for (const std::string& name : sceneName)
    {
        if (Gui::Button("LOAD " + name, {.height = static_cast<float>(Screen::Height()) / 10.0f}))
        {
            World::Current().Scenes().Load(name);
        }
    }
}

// --- The vehicle

void GarageUpgradesTest::Describe(TypeBuilder<GarageUpgradesTest>& type)
{
    type.Base<PaxelWindow>();
}

GarageUpgradesTest::GarageUpgradesTest()
{
    title = "Upgrades";
    screenRect.height = 170.0f;
}

void GarageUpgradesTest::Draw()
{
    const VehicleType vehicle = GameSettings::Instance().levelSettings.VehicleType();
    const auto parameters = Garage::CurrentConfig().GetSerializableParameters(vehicle);
    // Drawn before the buttons are read, so a changed level shows from the next draw on.
    Gui::Label(Format("{0}: {1}/{2}", NameOf(vehicle), parameters->upgradeLevel,
                      parameters->maxUpgradeLevel));

    // Never read again: it works by living until the end of Draw, so that both buttons fall within
    // it.
    const GuiRow row;
    const GuiOptions size{.width = 100.0f, .height = style.buttonSize.y};
    // Both buttons are drawn before anything is decided. Inside the condition below,
    // short-circuiting would leave them out whenever no level is played.
    const bool isDown = Gui::Button("-", size);
    const bool isUp = Gui::Button("+", size);
    const Ref<GameManager> level = GameManager::Instance();
    const bool isPlayed = level != nullptr && (level->GameState() == GameState::WaitingForPlayer ||
                                               level->GameState() == GameState::Playing);
    // A press outside a played level changes nothing, as isPlayed is tested first. The level
    // restarts only if the garage reports that the vehicle did change.
    if (isPlayed && ((isDown && Garage::GarageUpgrades::DowngradeVehicle(vehicle)) ||
                     (isUp && Garage::GarageUpgrades::UpgradeVehicle(vehicle))))
    {
        level->RestartLevel();
    }
}
