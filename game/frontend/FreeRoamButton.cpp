/*
 * Shows a chapter's free roam on the map as locked, open or selected, and passes taps on to the
 * MapManager. The first frame subscribes to the map's events; the lock is worked out once the map
 * is initialized and kept in levelUnlocked, which later decides what a tap does.
 */
#include "game/frontend/FreeRoamButton.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteFont.h"
#include "game/frontend/MapManager.h"

void FreeRoamButton::Describe(engine::TypeBuilder<FreeRoamButton>& type)
{
    type.Base<Button>()
        .Field("freeRoamIndex", &FreeRoamButton::freeRoamIndex)
        .Field("unlocked", &FreeRoamButton::unlocked)
        .Field("locked", &FreeRoamButton::locked)
        .Field("selected", &FreeRoamButton::selected)
        .Field("about", &FreeRoamButton::about)
        .Field("freeRoam", &FreeRoamButton::freeRoam);
}

void FreeRoamButton::OnFirstFrame()
{
    Button::OnFirstFrame();
    const engine::Ref<MapManager> map = MapManager::Instance();
    if (map == nullptr)
    {
        return;
    }
    MapManager::ButtonSelected.Add(this, &FreeRoamButton::HandleSelection);
    map->LockedLevel.Add(this, &FreeRoamButton::HandleSelection);
    // Hidden before the callback is registered, since that may show it again.
    selected->SetActive(false);
    MapManager::WhenInitialized(this, &FreeRoamButton::AddButtonToMapOnInitialized);
}

void FreeRoamButton::AddButtonToMapOnInitialized()
{
    MapGroup* chapter = MapManager::Instance()->GetMap(freeRoamIndex);
    if (chapter == nullptr)
    {
        return;
    }
    // The chapter is told of its button even while free roam is still locked.
    chapter->FreeRoam.FreeRoamButton = this;
    levelUnlocked = chapter->AllLevelsCompleted();
    unlocked->SetActive(levelUnlocked);
    locked->SetActive(!levelUnlocked);
    if (about != nullptr && levelUnlocked)
    {
        about->SetText("Drive wherever you like!");
    }
    // The name alone is not enough, for it is the same by default in each chapter; the chapter's
    // index has to match too.
    selected->SetActive(MapManager::SelectedLevel() == freeRoam &&
                        MapManager::LastSelectedMapIndex() == freeRoamIndex);
}

void FreeRoamButton::HandleSelection(const std::string&)
{
    selected->SetActive(false);
}

void FreeRoamButton::OnButtonUp()
{
    Button::OnButtonUp();
    const engine::Ref<MapManager> map = MapManager::Instance();
    if (map == nullptr)
    {
        return;
    }
    if (levelUnlocked)
    {
        map->SetSelectedLevel(freeRoam);
    }
    else
    {
        map->SetLockedLevel(freeRoam);
    }
    // Comes last because HandleSelection, which answers the map's selection events, hides this
    // mark on the tapped button as well.
    selected->SetActive(true);
}
