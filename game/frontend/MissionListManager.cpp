/*
 * Keeps the campaign list at the chapter of the garage's vehicle and hangs a picture beside each
 * chapter. The index of the chapter is held in currentActiveElement: it is set from the garage at
 * the start and on each Refresh, and SetActiveElement moves the list to it. While a level runs,
 * its finished and loaded events call Refresh, and clearing the list takes the index from the list
 * itself.
 */
#include "game/frontend/MissionListManager.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/common/Util.h"
#include "game/economy/GarageConfigDataManager.h"

#include <cstdlib>

using VorurazIvoz::Gameplay::GameManager;

void MissionListManager::Describe(engine::TypeBuilder<MissionListManager>& type)
{
    type.Base<GridListManager>()
        .Field("listElement", &MissionListManager::listElement)
        .Field("images", &MissionListManager::images);
}

void MissionListManager::OnFirstFrame()
{
    // Set before the base class runs its first frame, so that the index is already that of the
    // garage's vehicle.
    SetCurrentElement();
    BaseLevelListManager::OnFirstFrame();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameFinished.Add(this, &MissionListManager::Refresh);
        level->LevelLoaded.Add(this, &MissionListManager::Refresh);
    }
}

void MissionListManager::InitList()
{
    BaseLevelListManager::InitList();
    // Raised after the base class is done, so listeners do not hear of a list that is still being
    // set up.
    LevelListInitialized();
}

void MissionListManager::CreateListElements()
{
    BaseLevelListManager::CreateListElements();
    // With fewer pictures than chapters none is placed; surplus pictures are left alone.
    if (images.size() < elements.size())
    {
        return;
    }
    for (std::size_t index = 0; index < elements.size(); ++index)
    {
        if (images[index] == nullptr)
        {
            continue;
        }
        const float halfWidth =
            VorurazIvoz::Util::CalculateObjectBounds(*images[index]).size.x / 2.0f;
        engine::Vector3 place = elements[index]->Transform().Position();
        // Half the visible width plus half the picture: with 10 visible and a picture 4 wide, it
        // stands 7 left of its chapter.
        place.x -= list->VisibleArea().x / 2.0f + halfWidth;
        images[index]->Transform().SetParent(&elements[index]->Transform());
        images[index]->Transform().SetPosition(place);
    }
}

void MissionListManager::ClearList()
{
    if (GameManager::Instance() != nullptr)
    {
        // Has to be read before the base class clears the list. The sign is dropped, so -2 becomes
        // index 2.
        currentActiveElement = std::abs(list->CalculateCurrentElement());
    }
    else
    {
        SetCurrentElement();
    }
    BaseLevelListManager::ClearList();
}

void MissionListManager::Refresh()
{
    SetCurrentElement();
    SetActiveElement();
}

void MissionListManager::SetCurrentElement()
{
    const VehicleType vehicle = Garage::CurrentConfig().CurrentVehicleType();
    // A vehicle without a chapter gives -1.
    currentActiveElement = IAP::IAPStoreData::ChapterOf(vehicle).value_or(-1);
}

void MissionListManager::SetActiveElement()
{
    if (!list->Elements().empty())
    {
        list->SetCurrentElement(currentActiveElement, false);
    }
}

engine::Ref<engine::SceneObject> MissionListManager::CreateElement(const std::string& levelName,
                                                                   MissionButton& button,
                                                                   const LevelScoreData& data)
{
    button.ShowLevel(GameSettings::Instance().levelSettings.GameMode(), levelName, data);
    return &button.Object();
}
