/*
 * Puts the levels of the selected mode on a touch map, one entry to a place, and keeps them up to
 * date. The map is built once the application is initialized and rebuilt after unlocks, difficulty
 * changes and finished games. A rebuild parks the existing entries under this object, fills them
 * from the current records and hands them to the map surface, which then shows the level to play
 * next. Modes in exceptionModes are kept out of the rebuilds, though not out of the first build.
 */
#pragma once

#include "engine/core/Text.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/frontend/LevelTypeSettings.h"
#include "game/frontend/MapTouchSurface.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelDataManager.h"
#include "game/level/LevelScoreDataManager.h"
#include "game/startup/ApplicationInitialization.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/touch/ObserverCollider.h"
#include "game/ui/tween/ScenodeAnimation.h"
#include "sdk/ui/placement/BoundsObject.h"

#include <algorithm>

/// The levels of the selected mode on a map, one in each of its places. Entries are copies of two
/// templates, made once and used again.
/// @tparam T the entry: a button that can start its level
template <class T>
class BaseLevelMapManager : public engine::Component
{
public:
    using LevelScoreData = LevelScoreDataManager::LevelScoreData;

    virtual void InitList()
    {
        LevelScoreDataManager& scores = LevelScoreDataManager::Instance();
        scores.AllLevelsUnlocked.Add(this, &BaseLevelMapManager::ReloadList);
        scores.LevelUnlocked.Add(this, &BaseLevelMapManager::HandleLevelUnlocked);
        Init();
        // Added after Init, so a difficulty change raised while the map is first built does not
        // lead to a reload.
        Selection().GameDifficultyChanged.Add(this, &BaseLevelMapManager::HandleDifficultyChanged);
        if (const auto level = VorurazIvoz::Gameplay::GameManager::Instance())
        {
            level->GameFinished.Add(this, &BaseLevelMapManager::ReloadList);
        }
    }

    virtual void Init()
    {
        // Loaded before the entries are made, so that a derived CreateElement can already use the
        // settings of this mode.
        levelTypeSettings = LevelTypeSettings::Load(Selection().GameMode());
        CreateListElements();
        // Showing a level moves the map surface, so it is left until the surface reports that it
        // is initialized.
        mapTouchSurface->WhenInitialized(this, &BaseLevelMapManager::SetActiveElement);
    }

    void ReloadList()
    {
        // This is the one gate for all reloads; calling ClearList or Init directly goes past it.
        if (!IsException())
        {
            ClearList();
            Init();
        }
    }

    // Takes entries off their places and hides them without destroying them. A mode with fewer
    // levels then leaves the surplus hidden: after 30 levels, a mode with 12 uses entries 0 to 11
    // again.
    void ClearList()
    {
        for (const engine::Ref<T>& entry : mapElements)
        {
            entry->Transform().SetParent(&Transform());
            entry->Transform().SetLocalPosition({});
            entry->Object().SetActive(false);
        }
    }

    virtual void CreateListElements()
    {
        const std::vector<std::string> levels =
            LevelDataManager::Instance().GetLevelList(Selection().GameMode(), false);
        const LevelScoreDataManager::Records records = LoadScores();
        // Bounded by the places on the map as well: 30 levels with 30 records but 24 places give
        // 24 entries, and the other levels are not shown.
        const std::size_t count =
            std::min({levels.size(), records.size(), mapTouchSurface->Positions().size()});
        for (std::size_t index = 0; index < count; ++index)
        {
            T& entry = Entry(index);
            entry.Object().SetActive(true);
            const auto object = CreateElement(levels[index], entry, *records[index]);
            // The object that CreateElement returned is what goes to the place, and it need not be
            // the entry's own.
            mapTouchSurface->ParentElement(object->Transform(), index);
        }
    }

    void StopActiveElementAnimation()
    {
        if (activeElement != nullptr)
        {
            if (const auto animation = activeElement->GetComponent<ScenodeAnimation>())
            {
                animation->Stop();
                // Stopping alone would leave the place as the animation last had it; rewinding
                // takes it back to the start.
                animation->Rewind();
            }
        }
    }

    void OnFirstFrame() override
    {
        mapElement->Object().SetActive(false);
        mapSpecialElement->Object().SetActive(false);
        ApplicationInitialization::WhenInitialized(this, &BaseLevelMapManager::InitList);
    }

    engine::Ref<BoundsObject> mapElement;        ///< the template
    engine::Ref<BoundsObject> mapSpecialElement; ///< that of every so many-th entry
    int specialElementInterval = 5;              ///< 0: there are none
    std::vector<GameMode> exceptionModes;        ///< in these the map stays as it is
    engine::Ref<MapTouchSurface> mapTouchSurface;

protected:
    /// Shows the level to play next: the one that was played, or after a success the next one
    /// without a star.
    virtual void SetActiveElement()
    {
        const std::string& last = GameSettings::Instance().loadedLevelSettings.LevelName();
        constexpr std::size_t digits = 2;
        // The level's number is read from the last two characters of its name, so names have to
        // end in two digits counted from 1. A shorter name gives no number.
        const std::optional<int> number = last.size() >= digits
                                              ? engine::ParseInt(last.substr(last.size() - digits))
                                              : std::nullopt;
        const LevelScoreDataManager::Records records = LoadScores();
        // No usable number, as before any level was loaded: the first place is shown. The check
        // also keeps the subtraction below from going under zero.
        if (!number.has_value() || *number < 1)
        {
            Show(0);
            return;
        }
        // For a name ending in 07 the search starts at index 6. If that level has no star yet it
        // is shown again; if it has one, the next without a star is. When all from there on have
        // stars, nothing is called and the map stays where it is.
        for (auto index = static_cast<std::size_t>(*number - 1); index < records.size(); ++index)
        {
            if (records[index]->StarCount == 0)
            {
                Show(index);
                return;
            }
        }
    }

    /// Fills an entry, and gives its object.
    virtual engine::Ref<engine::SceneObject> CreateElement(const std::string& levelName, T& button,
                                                           const LevelScoreData& data) = 0;

    std::vector<engine::Ref<T>> mapElements; ///< entry i shows level i
    engine::Ref<LevelTypeSettings> levelTypeSettings;

private:
    static Settings::LevelSettings& Selection() { return GameSettings::Instance().levelSettings; }

    static LevelScoreDataManager::Records LoadScores()
    {
        return LevelScoreDataManager::Instance().LoadModeScores(
            Selection().GameMode(), Selection().GameDifficulty(), Selection().VehicleType());
    }

    bool IsException() const
    {
        return std::ranges::count(exceptionModes, Selection().GameMode()) > 0;
    }

    void Show(std::size_t place)
    {
        // There may be more records than places, so a level without a place is passed over.
        if (place < mapTouchSurface->Positions().size())
        {
            mapTouchSurface->SetActiveElement(place, false);
        }
    }

    T& Entry(std::size_t index)
    {
        while (index >= mapElements.size())
        {
            // Counts from 1: with an interval of 5, the entries at index 4, 9 and 14 are copies of
            // the special template.
            const auto number = static_cast<int>(mapElements.size()) + 1;
            const bool isSpecial =
                specialElementInterval >= 1 && number % specialElementInterval == 0;
            const BoundsObject& original = isSpecial ? *mapSpecialElement : *mapElement;
            engine::SceneObject& copy = engine::Instantiate(original.Object(), &Transform());
            copy.SetActive(true);
            const engine::Ref<T> entry = copy.GetComponent<T>();
            // Handlers are added only when the copy is made. An entry that is used again still has
            // them, and adding them at each fill would answer one tap several times.
            entry->ButtonUp.Add(this, &BaseLevelMapManager::HandleListElementButtonUp);
            AddMapElementsEventsListeners(*copy.GetComponent<ObserverCollider>());
            mapElements.push_back(entry);
        }
        return *mapElements[index];
    }

    /// A finger that begins on a mission moves the map, too.
    void AddMapElementsEventsListeners(ObserverCollider& touchable)
    {
        MapTouchSurface* map = mapTouchSurface.Get();
        touchable.BeginMove.Add(map, &MapTouchSurface::HandleColliderBeginMove);
        touchable.Moving.Add(map, &MapTouchSurface::HandleColliderMoving);
        touchable.EndMove.Add(map, &MapTouchSurface::HandleColliderEndMove);
        touchable.TouchCancel.Add(map, &MapTouchSurface::HandleColliderTouchCancel);
    }

    void HandleListElementButtonUp(Button& button)
    {
        // Has to come before activeElement changes, since it stops the animation of the place
        // pressed before.
        StopActiveElementAnimation();
        // The button's parent is the place it was put in, and the animation is looked for there,
        // not on the button.
        activeElement = &button.Transform().Parent()->Object();
        if (const auto animation = activeElement->GetComponent<ScenodeAnimation>())
        {
            animation->Play();
        }
        mapTouchSurface->SetActiveElement(button, true);
    }

    void HandleLevelUnlocked(GameMode, GameDifficulty, VehicleType, int) { ReloadList(); }

    void HandleDifficultyChanged(GameDifficulty)
    {
        // ReloadList makes the same check, but here it also keeps the single level below from
        // being started in such a mode.
        if (!IsException())
        {
            ReloadList();
            // A mode with one level leaves nothing to choose on the map, so that level starts
            // right away.
            if (LoadScores().size() == 1)
            {
                mapElements.front()->LoadLevel();
            }
        }
    }

    engine::Ref<engine::SceneObject> activeElement; ///< the place of the entry pressed last
};
