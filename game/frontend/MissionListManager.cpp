#include "game/frontend/MissionListManager.h"

#include "engine/core/TypeBuilder.h"
#include "game/app/Util.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/level/GameConfigDataManager.h"

using VorurazIvoz::Gameplay::GameManager;

void MissionListManager::Describe(engine::TypeBuilder<MissionListManager>& type)
{
    type.Base<GridListManager>()
        .Field("listElement", &MissionListManager::listElement)
        .Field("images", &MissionListManager::images);
}

void MissionListManager::OnFirstFrame()
{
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
    LevelListInitialized();
}

void MissionListManager::CreateListElements()
{
    BaseLevelListManager::CreateListElements();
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
        place.x -= list->VisibleArea().x / 2.0f + halfWidth;
        images[index]->Transform().SetParent(&elements[index]->Transform());
        images[index]->Transform().SetPosition(place);
    }
}

void MissionListManager::ClearList()
{
    if (GameManager::Instance() != nullptr)
    {
        currentActiveElement = list->CalculateCurrentElement();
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
    const auto& order = IAP::IAPStoreData::IAPvehicleTypesOrder;
    const VehicleType vehicle =
        Garage::GarageConfigDataManager::Instance().Config().CurrentVehicleType();
    const auto found = std::find(order.begin(), order.end(), vehicle);
    currentActiveElement = found != order.end() ? static_cast<int>(found - order.begin()) : -1;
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
    using Parameters = VorurazIvoz::GameConfiguration::MissionConfigurationParameters;
    const auto& config = GameConfigDataManager::Instance().Config();
    const GameMode mode = GameSettings::Instance().levelSettings.GameMode();
    button.SetState(data.LevelState);
    button.SetLevelName(levelName);
    button.SetScore(data.ScoreBest);
    button.SetStarCount(data.StarCount);
    button.Object().SetName(levelName);
    button.SetTime(data.TimeBest);
    button.SetDescription(
        config.TryGetCustomText(mode, levelName, Parameters::Description).value_or("N/A"));

    // Each star takes a quarter of the reward.
    const auto reward = config.TryGetCustomParameter(mode, levelName, Parameters::Reward);
    const float share =
        data.StarCount <= 2 ? 1.0f - 0.25f * static_cast<float>(data.StarCount) : 0.0f;
    button.SetReward(static_cast<int>(share * static_cast<float>(reward ? reward->Or<int>(0) : 0)));
    const auto distance = config.TryGetCustomParameter(mode, levelName, Parameters::Distance);
    button.SetDistance(distance ? distance->Or<float>(0.0f) : 0.0f);
    return &button.Object();
}
