/*
 * Keeps three things in step: the chapter selected in MapManager, the vehicle chosen in the
 * garage, and what the lists, buttons and dots show. Opening the chapters window refreshes its
 * buttons and notes which chapter to return to; closing it hands that one back to MapManager.
 * Snapping or dragging the chapter list changes the selection, while menus and buttons read it to
 * place the lists. MapManager may be ready late, so the first use of the selection waits for it.
 */
#include "game/frontend/ChaptersManager.h"

#include "engine/core/TypeBuilder.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/StoreManager.h"
#include "game/frontend/ChapterOpenButtonCommand.h"
#include "game/frontend/CurrencyMenus.h"
#include "game/frontend/MapManager.h"
#include "game/ui/lists/SlideList.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/tween/ScenodeAnimation.h"

#include <algorithm>

using IAP::IAPStoreData;

namespace
{

void ChooseVehicleOfSelectedChapter()
{
    // at() throws for an index outside the vehicle order, so the selection must name a chapter
    // that has a vehicle.
    const auto chapter = static_cast<std::size_t>(MapManager::LastSelectedMapIndex());
    Garage::CurrentConfig().SetCurrentVehicleType(IAPStoreData::IAPvehicleTypesOrder.at(chapter));
}

/// A chapter; or, while that is still for sale, the one that leads to it.
int LastOpenChapter(const MapManager& map, int index)
{
    // Steps back from a locked chapter: with 0 to 2 open, index 4 gives 2. Index 0 is returned
    // even when it is locked, and an index that the map does not know ends the search at once.
    while (index > 0 && map.GetMap(index) != nullptr && !map.GetMap(index)->IsUnlocked())
    {
        --index;
    }
    return index;
}

} // namespace

void ChaptersManager::Describe(engine::TypeBuilder<ChaptersManager>& type)
{
    type.Field("chapterButtons", &ChaptersManager::chapterButtons)
        .Field("menuWindowName", &ChaptersManager::menuWindowName)
        .Field("slideList", &ChaptersManager::slideList);
}

void ChaptersManager::OnFirstFrame()
{
    MenuManager::Instance().MenuOpen.Add(this, &ChaptersManager::HandleMenuOpen);
    MenuManager::Instance().MenuClose.Add(this, &ChaptersManager::HandleMenuClose);
    // Both kinds of purchase lead to RefreshButtons, since the buttons do not follow the chapters'
    // state by themselves.
    CurrencyMenus::SpecificGarageVehicleBought.Add(this, &ChaptersManager::RefreshButtons);
    IAP::StoreManager::Instance().InAppPurchuaseSuccess.Add(this,
                                                            &ChaptersManager::HandleItemObtained);
}

void ChaptersManager::OpenLastUnlockedChapterBeforeSpecificChapter(int specificChapter)
{
    if (const engine::Ref<MapManager> map = MapManager::Instance())
    {
        // The search starts one before the given chapter: 3 begins at 2, and 0 stays at 0.
        const int chapter = LastOpenChapter(*map, std::max(specificChapter - 1, 0));
        Garage::CurrentConfig().SetCurrentVehicleType(
            IAPStoreData::IAPvehicleTypesOrder.at(static_cast<std::size_t>(chapter)));
        MenuManager::Instance().OpenMenu("LevelsWithoutGrid");
    }
}

void ChaptersManager::RefreshButtons()
{
    for (const engine::Ref<ChapterOpenButtonCommand>& button : chapterButtons)
    {
        button->RefreshStatus();
    }
}

void ChaptersManager::HandleMenuOpen(MenuWindow& menu)
{
    const engine::Ref<MapManager> map = MapManager::Instance();
    if (menu.Name() != menuWindowName || map == nullptr || chapterButtons.empty())
    {
        return;
    }
    // Must come before PlayAll, since it stops the animations and settles which objects are
    // active, and inactive ones do not play.
    RefreshButtons();
    chapterIndexToReturn = LastOpenChapter(*map, MapManager::LastSelectedMapIndex());
    // Goes no further than one past the last unlocked chapter, nor past the last button. With
    // chapter 6 selected, 0 to 3 unlocked and 10 buttons, button 4 plays; at 3 chapters to a page
    // the list goes to page 1. chapterIndexToReturn is 3 in that case, an open chapter.
    const int shown = std::min({MapManager::LastSelectedMapIndex(), map->LastUnlockedMapIndex() + 1,
                                static_cast<int>(chapterButtons.size()) - 1});
    chapterButtons[static_cast<std::size_t>(shown)]->PlayAll();
    if (slideList != nullptr)
    {
        slideList->SetOriginalElemnet(shown / chaptersOnPage, false);
    }
}

void ChaptersManager::HandleMenuClose(MenuWindow& menu)
{
    if (menu.Name() == menuWindowName && MapManager::Instance() != nullptr)
    {
        // A chapter button pressed in the meantime has put its own index here; otherwise it is the
        // one noted on opening.
        MapManager::Instance()->SetSelectedChapterIndex(chapterIndexToReturn);
    }
}

void ChaptersManager::HandleItemObtained(const std::string& name)
{
    if (name.find("iap_unlock_car_") != std::string::npos)
    {
        RefreshButtons();
    }
}

void OpenMap::Describe(engine::TypeBuilder<OpenMap>& type)
{
    type.Base<ButtonCommand>()
        .Field("windowName", &OpenMap::windowName)
        .Field("slideList", &OpenMap::slideList)
        .Field("currencyMenu", &OpenMap::currencyMenu);
}

void OpenMap::OnFirstFrame()
{
    Garage::CurrentConfig().CurrentGarageVehicleTypeChanged.Add(this,
                                                                &OpenMap::HandleVehicleChanged);
    MapManager::WhenInitialized(this, &OpenMap::Init);
}

void OpenMap::Init()
{
    ChooseVehicleOfSelectedChapter();
    // The direct call fills currencyMenu whether or not choosing the vehicle raised the event.
    HandleVehicleChanged(Garage::CurrentConfig().CurrentVehicleType());
}

void OpenMap::HandleVehicleChanged(VehicleType vehicleType)
{
    if (currencyMenu != nullptr)
    {
        currencyMenu->vehicleType = vehicleType;
    }
}

void OpenMap::HandleButtonUp(Button& pressed)
{
    ButtonCommand::HandleButtonUp(pressed);
    if (slideList != nullptr)
    {
        slideList->SetCurrentElement(MapManager::LastSelectedMapIndex(), false);
    }
    // Comes after the list was moved, so that the selected chapter decides even where moving the
    // list chooses a vehicle too.
    ChooseVehicleOfSelectedChapter();
    MenuManager::Instance().OpenMenu(windowName, false);
}

void SetCurrentChapter::Describe(engine::TypeBuilder<SetCurrentChapter>& type)
{
    type.Field("chapterList", &SetCurrentChapter::chapterList)
        .Field("setChaptersOnInitialized", &SetCurrentChapter::setChaptersOnInitialized);
}

void SetCurrentChapter::OnCreate()
{
    // Added this early so that ListCreated is not missed if the list is built before the first
    // frame.
    chapterList->ListCreated.Add(this, &SetCurrentChapter::HandleListCreated);
    chapterList->Snapped.Add(this, &SetCurrentChapter::HandleSnapped);
    chapterList->EndDrag.Add(this, &SetCurrentChapter::HandleEndDrag);
}

void SetCurrentChapter::OnFirstFrame()
{
    MenuManager::Instance().MenuOpen.Add(this, &SetCurrentChapter::HandleMenuOpen);
}

void SetCurrentChapter::HandleMenuOpen(MenuWindow& menu)
{
    const engine::Ref<MapManager> map = MapManager::Instance();
    if (map != nullptr && map->Initialized() && (menu.Name() == "Play" || menu.Name() == "Garage"))
    {
        chapterList->SetCurrentElement(MapManager::LastSelectedMapIndex(), false);
    }
}

void SetCurrentChapter::HandleListCreated()
{
    if (setChaptersOnInitialized)
    {
        // Two conditions meet here: the list exists by now, and WhenInitialized holds
        // ShowSelectedChapter back until the map is ready.
        MapManager::WhenInitialized(this, &SetCurrentChapter::ShowSelectedChapter);
    }
}

void SetCurrentChapter::ShowSelectedChapter()
{
    chapterList->SetCurrentElement(MapManager::LastSelectedMapIndex());
    ChooseVehicleOfSelectedChapter();
}

void SetCurrentChapter::HandleEndDrag()
{
    // The list does not tell on which of its later pages a finger has left it.
    HandleSnapped(std::abs(chapterList->CalculateCurrentElement()));
}

void SetCurrentChapter::HandleSnapped(int index)
{
    if (const engine::Ref<MapManager> map = MapManager::Instance())
    {
        map->SetSelectedChapterIndex(index);
    }
}

void DotsMainMenuManager::Describe(engine::TypeBuilder<DotsMainMenuManager>& type)
{
    type.Field("dots", &DotsMainMenuManager::dots);
}

void DotsMainMenuManager::OnFirstFrame()
{
    Garage::CurrentConfig().CurrentGarageVehicleTypeChanged.Add(this,
                                                                &DotsMainMenuManager::SetProperDot);
    SetProperDot(Garage::CurrentConfig().CurrentVehicleType());
}

void DotsMainMenuManager::SetProperDot(VehicleType vehicle)
{
    const std::optional<int> chapter = IAPStoreData::ChapterOf(vehicle);
    // A vehicle without a chapter, or one whose chapter has no dot, leaves the lit dot as it is.
    if (!chapter.has_value() || *chapter >= static_cast<int>(dots.size()))
    {
        return;
    }
    // A negative index means that no dot is lit yet. Going from chapter 1 to 3 reverses dot 1 and
    // then plays dot 3; the index must change in between, as it names first the dot to put out and
    // then the one to light.
    if (activeDotIndex >= 0)
    {
        dots[static_cast<std::size_t>(activeDotIndex)]->PlayReverse();
    }
    activeDotIndex = *chapter;
    dots[static_cast<std::size_t>(activeDotIndex)]->Play();
}
