/*
 * Supplies the game's part of a list manager: the element component, the placement manager, the
 * fit to the screen and an order by name. Separately, it reads the level config of the current
 * game mode to tell sub-levels from the others, either as a list of names or for one name.
 */
#include "game/ui/lists/ListManager.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameSettings.h"
#include "game/ui/placement/PlacementManager.h"
#include "sdk/ui/lists/ListElement.h"

#include <algorithm>

void ListManager::Describe(engine::TypeBuilder<ListManager>& type)
{
    type.Base<BaseListManager>();
}

ListElement& ListManager::MakeElement(engine::SceneObject& object) const
{
    return object.AddComponent<ListElement>();
}

const BasePlacementManager& ListManager::Placement() const
{
    return PlacementManager::Instance();
}

void ListManager::FitToScreen()
{
    PlacementManager::Instance().KeepPlaced(this, &ListManager::MatchListToScreen);
}

void ListManager::CreateListElements()
{
    BaseListManager::CreateListElements();
    // Compares names as text, so "Level10" comes before "Level2". Being stable, the sort keeps
    // elements of equal name in the order they were created.
    std::stable_sort(elements.begin(), elements.end(), [](const auto& left, const auto& right) {
        return left->Name() < right->Name();
    });
}

void ListManager::GetLevelsWithoutSubs()
{
    const GameMode mode = GameSettings::Instance().levelSettings.GameMode();
    if (mode == GameMode::Quarnel)
    {
        // Emptied first, so a second call does not list names twice; a mode without config leaves
        // it empty.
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
    // Set on every path, so it says that the search is over, not that names were found.
    LevelsWithoutSubsDone = true;
}

bool ListManager::IsSubLevel(const std::string& levelName)
{
    const GameMode mode = GameSettings::Instance().levelSettings.GameMode();
    const auto config = GameConfigDataManager::Instance().Config().FindMode(mode);
    const auto* level = config != nullptr ? config->FindLevel(levelName) : nullptr;
    // A mode without config and an unknown name both end here, and the level counts as no
    // sub-level.
    if (level == nullptr)
    {
        engine::LogError("Level name doesn't match with any level in config");
        return false;
    }
    return level->isSubLevel;
}
