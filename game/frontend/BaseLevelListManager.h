/*
 * Fills a paged list with the levels of the selected mode and keeps it in step with the player's
 * progress. Once the application is initialized, the list subscribes to the events that change
 * what it shows, then builds itself. Each of these events leads to a full reload: entries are
 * taken out and hidden, then filled again from the current level names and records. The entries
 * themselves are kept between reloads, and a derived class decides how one is filled.
 */
#pragma once

#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/frontend/CurrencyMenus.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelDataManager.h"
#include "game/level/LevelScoreDataManager.h"
#include "game/startup/ApplicationInitialization.h"
#include "game/ui/lists/GridListManager.h"
#include "game/ui/lists/SlideList.h"
#include "game/ui/touch/ObserverCollider.h"
#include "sdk/ui/lists/ListElement.h"
#include "sdk/ui/placement/BoundsObject.h"

#include <algorithm>

/// A list of levels in pages, one entry for each level of the selected mode. Entries are copies of
/// a template, made once and used again.
/// @tparam T the entry: a button that can start its level
template <class T>
class BaseLevelListManager : public GridListManager
{
public:
    using LevelScoreData = LevelScoreDataManager::LevelScoreData;

    virtual void InitList()
    {
        LevelScoreDataManager& scores = LevelScoreDataManager::Instance();
        scores.LevelUnlocked.Add(this, &BaseLevelListManager::HandleLevelUnlocked);
        scores.AllLevelsUnlocked.Add(this, &BaseLevelListManager::ReloadList);
        Selection().GameDifficultyChanged.Add(this, &BaseLevelListManager::HandleDifficultyChanged);
        CurrencyMenus::SpecificGarageVehicleBought.Add(this, &BaseLevelListManager::ReloadList);
        if (const auto level = VorurazIvoz::Gameplay::GameManager::Instance())
        {
            level->GameFinished.Add(this, &BaseLevelListManager::ReloadList);
        }
        Init();
    }

    void Init() override
    {
        GridListManager::Init();
        // Follows the base class's Init, because choosing a page needs the list to be filled.
        SetActiveElement();
    }

    void ReloadList()
    {
        // Clearing comes first because entries outlive a reload: going from 30 levels to 12,
        // entries 12 to 29 would otherwise stay active.
        ClearList();
        Init();
    }

    void ClearList() override
    {
        for (const engine::Ref<T>& entry : listElements)
        {
            // The collider is optional; an entry without one has nothing to take off the list.
            if (const auto touchable = entry->template GetComponent<ObserverCollider>())
            {
                list->RemoveColliderEvents(*touchable);
            }
            // Parks the entry under this object before the base class clears its own list, as
            // listElements holds on to it for the next fill.
            entry->Transform().SetParent(&Transform());
            entry->Transform().SetLocalPosition({});
            entry->Object().SetActive(false);
        }
        GridListManager::ClearList();
    }

    std::vector<engine::Ref<engine::SceneObject>> CreateElementsForList() override
    {
        const std::vector<std::string> levels =
            LevelDataManager::Instance().GetLevelList(Selection().GameMode(), false);
        const LevelScoreDataManager::Records records = LoadScores();
        std::vector<engine::Ref<engine::SceneObject>> objects;
        // Stops at the shorter of the two: 20 level names with 18 records give 18 entries, so
        // neither index runs past its end.
        for (std::size_t index = 0; index < std::min(levels.size(), records.size()); ++index)
        {
            T& entry = Entry(index);
            // Needed for new and old entries alike: the template is hidden, and ClearList hides
            // those used before.
            entry.Object().SetActive(true);
            objects.push_back(CreateElement(levels[index], entry, *records[index]));
        }
        return objects;
    }

    engine::Bounds GetBounds() override { return listElement->Bounds(); }

    void OnFirstFrame() override
    {
        listElement->Object().SetActive(false);
        ApplicationInitialization::WhenInitialized(this, &BaseLevelListManager::InitList);
    }

    engine::Ref<BoundsObject> listElement; ///< the template

protected:
    /// Shows the page of the level to play next.
    virtual void SetActiveElement()
    {
        const LevelScoreDataManager::Records records = LoadScores();
        // The search begins at the second record, so a locked one is found at index 1 or later and
        // the index before it is never negative. An empty list is searched from its end, which
        // finds nothing.
        const auto locked = std::find_if(
            records.begin() + (records.empty() ? 0 : 1), records.end(),
            [](const auto& record) { return record->LevelState == LevelState::Locked; });
        // Without a capacity there is no page to work out, and the division below would be by
        // zero.
        if (PageCapacity() > 0)
        {
            const bool isNoneLocked = locked == records.end();
            // The level before the first locked one is the one to play. With record 10 locked and
            // 8 entries to a page, open is 9 and 9 / 8 gives page 1, the second. If none is
            // locked, the first page is shown.
            const auto open = isNoneLocked ? 0 : static_cast<int>(locked - records.begin()) - 1;
            list->SetCurrentElement(open / PageCapacity(), false);
        }
    }

    /// Fills an entry, and gives its object.
    virtual engine::Ref<engine::SceneObject> CreateElement(const std::string& levelName, T& button,
                                                           const LevelScoreData& data) = 0;

    std::vector<engine::Ref<T>> listElements; ///< entry i shows level i

private:
    // Looked up at each call, so a reload follows the mode, difficulty and vehicle selected at
    // that moment.
    static Settings::LevelSettings& Selection() { return GameSettings::Instance().levelSettings; }

    static LevelScoreDataManager::Records LoadScores()
    {
        return LevelScoreDataManager::Instance().LoadModeScores(
            Selection().GameMode(), Selection().GameDifficulty(), Selection().VehicleType());
    }

    T& Entry(std::size_t index)
    {
        // The index rises from 0 during a fill, so this adds one copy at a time, and none where an
        // earlier fill already made it.
        while (index >= listElements.size())
        {
            engine::SceneObject& copy = engine::Instantiate(listElement->Object(), &Transform());
            listElements.push_back(copy.GetComponent<T>());
        }
        return *listElements[index];
    }

    void HandleLevelUnlocked(GameMode, GameDifficulty, VehicleType, int) { ReloadList(); }

    void HandleDifficultyChanged(GameDifficulty)
    {
        ReloadList();
        // With one level there is nothing to choose from, so it starts at once. The reload comes
        // first, so that its entry has been filled for the new difficulty.
        if (LoadScores().size() == 1)
        {
            listElements.front()->LoadLevel();
        }
    }
};
