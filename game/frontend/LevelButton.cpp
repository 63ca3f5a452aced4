/*
 * Fills an entry of the level list and reacts to a tap on it. The setters write straight to the
 * labels and icons, while name, number, state and stars are kept for later. A tap starts the level
 * through the shared settings, or opens the unlock window if the state is Locked.
 */
#include "game/frontend/LevelButton.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/economy/VideoUnlockMenus.h"
#include "game/frontend/MissionNames.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/TextUtils.h"
#include "game/ui/displays/Label.h"

void LevelButton::CarIcon::Describe(engine::TypeBuilder<CarIcon>& type)
{
    type.Field("vehicle", &CarIcon::vehicle).Field("icon", &CarIcon::icon);
}

void LevelButton::Describe(engine::TypeBuilder<LevelButton>& type)
{
    type.Base<Button>()
        .Field("stars", &LevelButton::stars)
        .Field("stateParent", &LevelButton::stateParent)
        .Field("icons", &LevelButton::icons)
        .Field("levelNumber", &LevelButton::levelNumber)
        .Field("levelNumberSmall", &LevelButton::levelNumberSmall)
        .Field("levelScore", &LevelButton::levelScore)
        .Field("levelTime", &LevelButton::levelTime);
}

// The position in stateParent has to match the value of the enum, for just the object at that
// index is shown. Locking also clears the stars, so a count set before is lost.
void LevelButton::SetState(::LevelState value)
{
    state = value;
    for (std::size_t index = 0; index < stateParent.size(); ++index)
    {
        stateParent[index]->SetActive(index == static_cast<std::size_t>(value));
    }
    if (value == ::LevelState::Locked)
    {
        SetStarCount(0);
    }
}

void LevelButton::SetLevelName(const std::string& value)
{
    levelName = value;
    // A name with the number 12 shows "12" and gives the ID 12; a name without a number is shown
    // itself, with the ID -1.
    const std::optional<int> number = MissionNames::NumberOf(value);
    levelID = number.value_or(-1);
    const std::string text = number.has_value() ? std::to_string(*number) : value;
    Write(levelNumber, text);
    Write(levelNumberSmall, text);
    // Needs levelName to be set already, as the vehicle is looked up by it.
    SetCarIcon();
}

void LevelButton::SetCarIcon()
{
    const Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    // The vehicle configured for this level in the current mode comes first, then the one
    // selected. The icons are chosen just here, so a later change of mode or vehicle doesn't reach
    // them until the name is set again.
    const ::VehicleType vehicle = GameConfigDataManager::Instance()
                                      .Config()
                                      .TryGetVehicleType(selection.GameMode(), levelName)
                                      .value_or(selection.VehicleType());
    for (const CarIcon& entry : icons)
    {
        if (entry.icon != nullptr)
        {
            entry.icon->SetActive(entry.vehicle == vehicle);
        }
    }
}

void LevelButton::SetScore(int value)
{
    Write(levelScore, TextUtils::IntFormater(static_cast<float>(value)), value != 0);
}

void LevelButton::SetTime(float seconds)
{
    Write(levelTime, TextUtils::TimeFormater(seconds), seconds != 0.0f);
}

void LevelButton::SetStarCount(int value)
{
    starCount = value;
    for (std::size_t index = 0; index < stars.size(); ++index)
    {
        // With a value of 2 the objects 0 and 1 are shown. The index is cast to int so that a
        // negative value shows none.
        stars[index]->SetActive(static_cast<int>(index) < value);
    }
}

void LevelButton::OnButtonUp()
{
    if (state != ::LevelState::Locked)
    {
        LoadLevel();
        Button::OnButtonUp();
        return;
    }
    // A locked entry skips the base class's handling of the tap, and does nothing when there is no
    // unlock window.
    if (const engine::Ref<UnlockLevel> window = UnlockLevel::Instance())
    {
        window->OpenMenu(levelID);
    }
}

void LevelButton::LoadLevel()
{
    // The loader is given just the name of the game scene, so the level has to be in the settings
    // first. Mode and vehicle stay as they are.
    GameSettings::Instance().levelSettings.SetLevelName(levelName);
    LevelLoader::LoadLevel(VantorSceneManager::GameSceneName(), false);
}
