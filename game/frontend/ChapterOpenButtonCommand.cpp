/*
 * Decides what a chapter's button shows and what a press on it does. RefreshStatus reads the
 * chapter's state from MapManager into buttonLocked and into which of the state objects are
 * active; presses and animations then go by that, so it must run again after a purchase. An open
 * chapter leads to the levels menu with its vehicle chosen, one for sale to the currency menu.
 */
#include "game/frontend/ChapterOpenButtonCommand.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/StoreDisplays.h"
#include "game/frontend/ChaptersManager.h"
#include "game/frontend/CurrencyMenus.h"
#include "game/frontend/MapManager.h"
#include "game/ui/lists/SlideList.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/tween/ScenodeAnimation.h"

namespace
{

void PlayIfShown(const engine::Ref<ScenodeAnimation>& animation)
{
    // Inactive objects are skipped, which lets PlayAll ask for three animations while just those
    // of the shown state run.
    if (animation != nullptr && animation->Object().IsActiveInHierarchy())
    {
        animation->Play();
    }
}

void Reset(const engine::Ref<ScenodeAnimation>& animation)
{
    if (animation != nullptr)
    {
        animation->Stop();
        animation->Transform().SetLocalScale(engine::Vector3::One());
    }
}

void ShowMapOf(VehicleType vehicle)
{
    // The vehicle comes first, so that the menu opens with the garage already on the right
    // chapter.
    Garage::CurrentConfig().SetCurrentVehicleType(vehicle);
    MenuManager::Instance().OpenMenu("LevelsWithoutGrid");
}

} // namespace

void ChapterOpenButtonCommand::Describe(engine::TypeBuilder<ChapterOpenButtonCommand>& type)
{
    type.Base<ButtonCommand>()
        .Field("chapterIndex", &ChapterOpenButtonCommand::chapterIndex)
        .Field("lockedButtonObject", &ChapterOpenButtonCommand::lockedButtonObject)
        .Field("unlockButtonObject", &ChapterOpenButtonCommand::unlockButtonObject)
        .Field("price", &ChapterOpenButtonCommand::price)
        .Field("playState", &ChapterOpenButtonCommand::playState)
        .Field("lockedAnimation", &ChapterOpenButtonCommand::lockedAnimation)
        .Field("unlockAnimation", &ChapterOpenButtonCommand::unlockAnimation)
        .Field("playAnimation", &ChapterOpenButtonCommand::playAnimation)
        .Field("list", &ChapterOpenButtonCommand::list);
}

bool ChapterOpenButtonCommand::CanUnlock() const
{
    // Rests on what RefreshStatus left behind: a locked button whose lockedButtonObject is off is
    // one for sale. Without that object the answer is false, and a press on the locked button does
    // nothing.
    return buttonLocked && lockedButtonObject != nullptr && !lockedButtonObject->IsActive();
}

void ChapterOpenButtonCommand::RefreshStatus()
{
    const engine::Ref<MapManager> map = MapManager::Instance();
    const MapGroup* chapter = map != nullptr ? map->GetMap(chapterIndex) : nullptr;
    // Without a map, or with an index that it does not know, the chapter counts as locked.
    buttonLocked = chapter == nullptr || !chapter->IsUnlocked();
    StopAnimations();
    const bool isForSale = map != nullptr && map->IsForSale(chapterIndex);
    if (lockedButtonObject != nullptr)
    {
        lockedButtonObject->SetActive(buttonLocked && !isForSale);
        unlockButtonObject->SetActive(isForSale);
    }
    playState->SetActive(!buttonLocked);
    if (price != nullptr && isForSale)
    {
        price->SetItemID(IAP::IAPStoreData::vehiclesToIAPsMap.At(chapter->FreeRoam.Vehicle));
    }
}

void ChapterOpenButtonCommand::HandlePressed(Button&)
{
    if (list != nullptr && list->IsAnimating())
    {
        return;
    }
    const auto chapter = static_cast<std::size_t>(chapterIndex);
    const VehicleType vehicle = IAP::IAPStoreData::IAPvehicleTypesOrder.at(chapter);
    if (!buttonLocked)
    {
        if (const engine::Ref<ChaptersManager> chapters = ChaptersManager::Instance())
        {
            // Must precede the change of menu: ChaptersManager passes this index to MapManager
            // when its window closes, and would else pass the one noted when it opened.
            chapters->chapterIndexToReturn = chapterIndex;
        }
        ShowMapOf(vehicle);
    }
    else if (CanUnlock())
    {
        CurrencyMenus::OpenCommon(vehicle);
    }
}

void ChapterOpenButtonCommand::StopAnimations()
{
    Reset(lockedAnimation);
    Reset(unlockAnimation);
    Reset(playAnimation);
}

void ChapterOpenButtonCommand::PlayUnlockAnimation()
{
    PlayIfShown(unlockAnimation);
}

void ChapterOpenButtonCommand::PlayLockAnimation()
{
    PlayIfShown(lockedAnimation);
}

void ChapterOpenButtonCommand::PlayPlayAnimation()
{
    PlayIfShown(playAnimation);
}

void ChapterOpenButtonCommand::PlayAll()
{
    PlayUnlockAnimation();
    PlayLockAnimation();
    PlayPlayAnimation();
}

void ChapterOpenAfterCongratsPopup::Describe(
    engine::TypeBuilder<ChapterOpenAfterCongratsPopup>& type)
{
    type.Base<ButtonCommand>().Field("menuName", &ChapterOpenAfterCongratsPopup::menuName);
}

void ChapterOpenAfterCongratsPopup::HandlePressed(Button&)
{
    MenuManager::Instance().CloseMenu(menuName);
    // chapterIndex holds a vehicle type here, so it needs no lookup by chapter; until
    // GetChapterIndex is called it is ClassicAmerican.
    ShowMapOf(chapterIndex);
}
