#include "game/ui/lists/ListManager.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameSettings.h"
#include "game/ui/lists/ListElement.h"
#include "game/ui/lists/SlideList.h"
#include "game/ui/placement/PlacementManager.h"

#include <algorithm>

void ListManager::Describe(engine::TypeBuilder<ListManager>& type)
{
    type.Field("matchListWidthToScreen", &ListManager::matchListWidthToScreen)
        .Field("widthMargin", &ListManager::widthMargin)
        .Field("list", &ListManager::list);
}

void ListManager::Init()
{
    if (list == nullptr)
    {
        return;
    }
    if (matchListWidthToScreen)
    {
        PlacementManager::Instance().WhenCameraIsThere(this, &ListManager::MatchListToScreen);
    }
    CreateListElements();
    list->AddElementRange(elements);
}

void ListManager::MatchListToScreen()
{
    list->SetVisibleArea(MatchListSizeToScreen(list->VisibleArea()));
}

engine::Vector2 ListManager::MatchListSizeToScreen(const engine::Vector2& listSize)
{
    const float screenWidth = PlacementManager::Instance().ScreenWorldExtents().x * 2.0f;
    return {screenWidth - widthMargin * 2.0f, listSize.y};
}

void ListManager::CreateListElements()
{
    for (engine::Transform* child : Transform().Children())
    {
        elements.emplace_back(&child->Object().AddComponent<ListElement>());
    }
    std::stable_sort(elements.begin(), elements.end(), [](const auto& left, const auto& right) {
        return left->Name() < right->Name();
    });
}

void ListManager::ClearList()
{
    elements.clear();
    list->ClearList();
}

void ListManager::GetLevelsWithoutSubs()
{
    const GameMode mode = GameSettings::Instance().levelSettings.GameMode();
    if (mode == GameMode::Quarnel)
    {
        levelsWithousSubs.clear();
        if (const auto config = GameConfigDataManager::Instance().Config().FindMode(mode))
        {
            for (const auto& [levelName, level] : config->LevelsConfig)
            {
                if (!level->isSubLevel)
                {
                    levelsWithousSubs.push_back(levelName);
                }
            }
        }
    }
    else
    {
        engine::LogError("Mode Sandbox");
    }
    LevelsWithoutSubsDone = true;
}

bool ListManager::IsSubLevel(const std::string& levelName)
{
    const GameMode mode = GameSettings::Instance().levelSettings.GameMode();
    const auto config = GameConfigDataManager::Instance().Config().FindMode(mode);
    const auto* level = config != nullptr ? config->FindLevel(levelName) : nullptr;
    if (level == nullptr)
    {
        engine::LogError("Level name doesn't match with any level in config");
        return false;
    }
    return level->isSubLevel;
}
