/*
 * Switches between two buttons as the player picks missions on the map. The map's events drive it:
 * an open mission brings up the select button, a locked one the lock button, and each handler sets
 * both so that one is visible at a time.
 */
#include "game/frontend/LockedMissionButton.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteFont.h"
#include "game/frontend/MapManager.h"
#include "game/frontend/MissionNames.h"

void LockedMissionButton::Describe(engine::TypeBuilder<LockedMissionButton>& type)
{
    type.Field("lockButton", &LockedMissionButton::lockButton)
        .Field("selectButton", &LockedMissionButton::selectButton)
        .Field("labelLocked", &LockedMissionButton::labelLocked)
        .Field("labelUnlocked", &LockedMissionButton::labelUnlocked);
}

void LockedMissionButton::OnFirstFrame()
{
    // In a scene without a map nothing is subscribed, so the handlers can rely on its instance.
    if (const engine::Ref<MapManager> map = MapManager::Instance())
    {
        map->LockedLevel.Add(this, &LockedMissionButton::HandleLocked);
        map->MapOpened.Add(this, &LockedMissionButton::HandleMapOpened);
        MapManager::ButtonSelected.Add(this, &LockedMissionButton::HandleSelected);
    }
}

void LockedMissionButton::HandleMapOpened()
{
    // Needed for the first opening only, to show the mission that was already selected; later
    // choices arrive through ButtonSelected.
    MapManager::Instance()->MapOpened.Remove(this, &LockedMissionButton::HandleMapOpened);
    HandleSelected(MapManager::SelectedLevel());
}

void LockedMissionButton::HandleSelected(const std::string& levelName)
{
    lockButton->SetActive(false);
    selectButton->SetActive(true);
    labelUnlocked->SetText(parseToMission(levelName));
}

void LockedMissionButton::HandleLocked(const std::string& levelName)
{
    labelLocked->SetText(parseToMission(levelName));
    lockButton->SetActive(true);
    selectButton->SetActive(false);
}

std::string LockedMissionButton::parseToMission(const std::string& levelName)
{
    const std::optional<int> number = MissionNames::NumberOf(levelName);
    // A name without a number is shown unchanged instead of leaving the label empty.
    return number.has_value() ? "MISSION " + std::to_string(*number) : levelName;
}
