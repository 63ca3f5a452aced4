/*
 * Runs the arrows that lead from one chapter's map to the next or the previous, and a button that
 * starts one fixed level. One component listens to the map's events and decides which arrows are
 * visible, highlighted, animated or priced. The arrow buttons do the moving: back is a plain
 * slide, while forward either slides to an unlocked chapter or begins the purchase of a locked
 * one. The previous button also counts the stars of the chapter it leads to, and can switch off
 * the highlight that the first component set.
 */
#include "game/frontend/ChapterArrows.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteFont.h"
#include "game/economy/StoreManager.h"
#include "game/frontend/ChaptersManager.h"
#include "game/frontend/CurrencyMenus.h"
#include "game/frontend/MapManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/displays/Label.h"
#include "game/ui/lists/SlideList.h"
#include "game/ui/tween/ScenodeAnimation.h"

using IAP::IAPStoreData;

namespace
{

/// Null for a chapter whose vehicle is not for sale.
const IAP::IAPItemID* ItemOfChapter(int chapter)
{
    // Two lookups that can both come up empty: a chapter may have no vehicle, and a vehicle may
    // have no store item. Callers have to check for null.
    const std::optional<VehicleType> vehicle = IAPStoreData::VehicleOfChapter(chapter);
    return vehicle.has_value() ? IAPStoreData::vehiclesToIAPsMap.Find(*vehicle) : nullptr;
}

} // namespace

void ManageNextMapAnimation::Describe(engine::TypeBuilder<ManageNextMapAnimation>& type)
{
    type.Field("nextArrow", &ManageNextMapAnimation::nextArrow)
        .Field("nextArrowAvailable", &ManageNextMapAnimation::nextArrowAvailable)
        .Field("previousArrow", &ManageNextMapAnimation::previousArrow)
        .Field("previousArrowHighlight", &ManageNextMapAnimation::previousArrowHighlight)
        .Field("nextArrowAnimation", &ManageNextMapAnimation::nextArrowAnimation)
        .Field("mapCostLabel", &ManageNextMapAnimation::mapCostLabel)
        .Field("slideList", &ManageNextMapAnimation::slideList);
}

void ManageNextMapAnimation::OnFirstFrame()
{
    if (const engine::Ref<MapManager> map = MapManager::Instance())
    {
        map->MapChanged.Add(this, &ManageNextMapAnimation::HandleMapChanged);
        map->HighlightNextMapButton.Add(this,
                                        &ManageNextMapAnimation::HandleHighlightNextMapButton);
        map->MapOpened.Add(this, &ManageNextMapAnimation::HandleMapOpened);
        map->MapUnlocked.Add(this, &ManageNextMapAnimation::HandleMapUnlocked);
    }
}

void ManageNextMapAnimation::HandleMapChanged(int chapter)
{
    // The arrows are set from the chapter passed in, while the stars and the animation in CheckMap
    // go by the last selected map.
    CheckMap(chapter);
    slideList->SetCurrentElement(chapter);
}

void ManageNextMapAnimation::HandleMapOpened()
{
    CheckMap(MapManager::LastSelectedMapIndex());
}

void ManageNextMapAnimation::HandleMapUnlocked(int chapter)
{
    // Hidden for an unlock of whichever chapter. If it is the selected one, CheckMap follows and
    // may show the marker again, because the chapter after it can be for sale.
    nextArrowAvailable->SetActive(false);
    if (chapter == MapManager::LastSelectedMapIndex())
    {
        CheckMap(chapter);
    }
}

void ManageNextMapAnimation::HandleHighlightNextMapButton(int)
{
    nextArrowAvailable->SetActive(true);
}

void ManageNextMapAnimation::CheckMap(int chapter)
{
    const MapManager& map = *MapManager::Instance();
    // Null past the last chapter, which hides the next arrow unless that chapter is for sale.
    const MapGroup* nextMap = map.GetMap(chapter + 1);
    const bool isForSale = map.IsForSale(chapter + 1);
    // The arrow appears if the next chapter can be bought or entered. One that is locked and not
    // for sale leaves it hidden.
    nextArrow->SetActive(isForSale || (nextMap != nullptr && nextMap->IsUnlocked()));
    if (isForSale)
    {
        SetMapCostLabel(chapter + 1);
    }
    nextArrowAvailable->SetActive(isForSale);

    const int selected = MapManager::LastSelectedMapIndex();
    const MapGroup* selectedMap = map.GetMap(selected);
    PlayUnlockNextAnimation(selectedMap != nullptr && selectedMap->AllLevelsCompleted());
    bool hasStarsLeft = false;
    // Looks at all chapters before the selected one: with 3 selected, those at 0, 1 and 2. One
    // without a perfect score is enough, and the rest are then not looked up. At chapter 0 the
    // loop does not run and the highlight stays off.
    for (int index = 0; index < selected; ++index)
    {
        hasStarsLeft = hasStarsLeft || !map.GetMap(index)->PerfectScore();
    }
    HighlightPreviousArrow(hasStarsLeft);
    // The first chapter has none before it.
    previousArrow->SetActive(chapter != 0);
}

void ManageNextMapAnimation::HighlightPreviousArrow(bool isHighlighted)
{
    previousArrowHighlight->SetActive(isHighlighted);
}

void ManageNextMapAnimation::SetMapCostLabel(int chapter)
{
    // Without a store item the label keeps its earlier text.
    if (const IAP::IAPItemID* item = ItemOfChapter(chapter))
    {
        mapCostLabel->SetText(
            std::to_string(IAP::StoreManager::Instance().GetItemCurrencyCost(*item)));
    }
}

// Plays while the selected chapter is complete and otherwise puts the arrow back to rest. The
// animation is optional, and it is played or stopped only while its object is active in the
// hierarchy.
void ManageNextMapAnimation::PlayUnlockNextAnimation(bool isComplete)
{
    if (nextArrowAnimation == nullptr)
    {
        return;
    }
    const bool isShown = nextArrowAnimation->Object().IsActiveInHierarchy();
    if (isComplete)
    {
        if (isShown)
        {
            nextArrowAnimation->Play();
        }
        return;
    }
    if (isShown)
    {
        nextArrowAnimation->Stop();
    }
    // Done for a hidden arrow too, so that a size left over from the animation is not there when
    // it shows again.
    nextArrowAnimation->Transform().SetLocalScale(engine::Vector3::One());
}

void MapNextPrevious::Describe(engine::TypeBuilder<MapNextPrevious>& type)
{
    type.Base<ButtonCommand>()
        .Field("next", &MapNextPrevious::next)
        .Field("slideList", &MapNextPrevious::slideList)
        .Field("currencyCommonMenu", &MapNextPrevious::currencyCommonMenu)
        .Field("starsAmount", &MapNextPrevious::starsAmount)
        .Field("countStars", &MapNextPrevious::countStars)
        .Field("prevButtonToRefresh", &MapNextPrevious::prevButtonToRefresh)
        .Field("nextMapAnimationScript", &MapNextPrevious::nextMapAnimationScript);
}

void MapNextPrevious::OnFirstFrame()
{
    const engine::Ref<MapManager> map = MapManager::Instance();
    // Only the previous button keeps its own count; the next button refreshes it through
    // prevButtonToRefresh.
    if (map != nullptr && !next)
    {
        map->MapOpened.Add(this, &MapNextPrevious::HandleMapOpened);
        map->MapChanged.Add(this, &MapNextPrevious::HandleMapChanged); // by a swipe, too
    }
}

void MapNextPrevious::HandleMapOpened()
{
    CountStarsAmount(-1);
}

void MapNextPrevious::HandleMapChanged(int)
{
    CountStarsAmount(-1);
}

void MapNextPrevious::CountStarsAmount(int offset)
{
    CountStarsAmount(offset, *this);
}

// Adds up the stars of the chapter at the given offset from the selected one and writes them to
// mapButton's label. The highlight is switched through this button's own script, even when
// mapButton is another one.
void MapNextPrevious::CountStarsAmount(int offset, MapNextPrevious& mapButton)
{
    const engine::Ref<MapManager> map = MapManager::Instance();
    // Null before the first chapter: at index 0 an offset of -1 asks for -1, and the label then
    // shows 0 stars.
    const MapGroup* chapter =
        map != nullptr ? map->GetMap(MapManager::LastSelectedMapIndex() + offset) : nullptr;
    int stars = 0;
    if (chapter != nullptr)
    {
        for (const MapLevel* level : chapter->MapLevels)
        {
            stars += level->levelScoreData->StarCount;
        }
    }
    // Assumes the same number of levels in each chapter. If that were 10 levels of 3 stars, 25
    // collected would read 25/30.
    constexpr int allStars =
        IAPStoreData::levelsPerChapter * VorurazIvoz::Scoring::LevelScoreData::maxStars;
    if (mapButton.starsAmount != nullptr)
    {
        mapButton.starsAmount->SetText(std::to_string(stars) + "/" + std::to_string(allStars));
    }
    // Only ever switches the highlight off, once the earlier chapter has all its stars. Switching
    // it on is left to CheckMap.
    if (offset < 0 && stars == allStars && nextMapAnimationScript != nullptr)
    {
        nextMapAnimationScript->HighlightPreviousArrow(false);
    }
}

void MapNextPrevious::HandlePressed(Button&)
{
    constexpr double pause = 1.0; // s between two taps of somebody who looks before buying
    const double now = engine::Time::Real();
    // A press counts as browsing while the list slides or within a second of the last recorded
    // press. With the list at rest, presses at 10.0 and 10.6 s are 0.6 s apart, so the second
    // cannot buy; one at 11.8 s comes 1.2 s later and can. The exchange stores the new time as it
    // reads the old one, but is not reached while the list slides.
    const bool isBrowsing = (slideList != nullptr && slideList->IsAnimating()) ||
                            now - std::exchange(lastPress, now) < pause;
    if (next)
    {
        GoToNextChapter(!isBrowsing);
        if (countStars && prevButtonToRefresh != nullptr)
        {
            CountStarsAmount(-1, *prevButtonToRefresh);
        }
        return;
    }
    // At the first chapter there is nothing to slide back to.
    if (MapManager::LastSelectedMapIndex() > 0)
    {
        slideList->SwitchToElementByOne(-1);
    }
    if (countStars)
    {
        CountStarsAmount(-1);
    }
}

// Handles three cases in turn: no further chapter does nothing, an unlocked one is slid to, and a
// locked one goes to the purchase if mayBuy allows it. Browsing thus limits buying only, never
// moving.
void MapNextPrevious::GoToNextChapter(bool mayBuy)
{
    MapManager& map = *MapManager::Instance();
    const int nextIndex = MapManager::LastSelectedMapIndex() + 1;
    const MapGroup* nextMap = map.GetMap(nextIndex);
    if (nextMap == nullptr)
    {
        return;
    }
    if (nextMap->IsUnlocked())
    {
        if (const engine::Ref<ChaptersManager> chapters = ChaptersManager::Instance())
        {
            // Noted before the slide starts, so the chapters manager already has the new index
            // while the list moves.
            chapters->chapterIndexToReturn = nextIndex;
        }
        slideList->SwitchToElementByOne(1);
        return;
    }
    if (!mayBuy)
    {
        return;
    }
    // The menu gets the vehicle first, as BuyOutside is not told which one is meant.
    currencyCommonMenu->vehicleType = nextMap->FreeRoam.Vehicle;
    currencyCommonMenu->BuyOutside();
    map.OnFireUnlockEvent();
}

// Buys the chapter after the selected one, whatever number is passed in. The tests run from left
// to right, so the purchase is tried only if there is an item and the player can afford it, and
// the result says whether it went through.
bool MapNextPrevious::Buy(int)
{
    const IAP::IAPItemID* item = ItemOfChapter(MapManager::LastSelectedMapIndex() + 1);
    IAP::StoreManager& store = IAP::StoreManager::Instance();
    return item != nullptr && store.CanAffordCurrencyPurchase(*item) &&
           store.TryCurrencyPurchase(*item);
}

void LoadSpecificLevel::Describe(engine::TypeBuilder<LoadSpecificLevel>& type)
{
    type.Base<ButtonCommand>()
        .Field("levelNametoLoad", &LoadSpecificLevel::levelNametoLoad)
        .Field("vehType", &LoadSpecificLevel::vehType);
}

void LoadSpecificLevel::HandlePressed(Button&)
{
    // LoadLevel is given just the scene and a flag, so the choice of level travels through these
    // shared settings and has to be complete before the call. Difficulty and mode are fixed here;
    // level and vehicle come from the button's fields.
    Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    selection.SetGameDifficulty(GameDifficulty::Normal);
    selection.SetGameMode(IAPStoreData::LevelsGameMode);
    selection.SetLevelName(levelNametoLoad);
    selection.SetVehicleType(vehType);
    LevelLoader::LoadLevel(VantorSceneManager::GameSceneName(), false);
}
