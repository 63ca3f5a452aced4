/*
 * Builds the chapter screens by copying templates. OnCreate takes the campaign's level list, cuts
 * it into runs of equal length and makes from each run a page with mission buttons, a dot and a
 * card. Components of the copies are appended to the lists of MissionsManager, DotsMainMenuManager
 * and ChaptersManager in chapter order, and the latter two use the position in their list as the
 * chapter's index.
 */
#include "game/frontend/ChapterPages.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/Sprite.h"
#include "engine/sprites/SpriteFont.h"
#include "game/economy/IAPStoreData.h"
#include "game/frontend/ChapterOpenButtonCommand.h"
#include "game/frontend/ChapterProgress.h"
#include "game/frontend/ChaptersManager.h"
#include "game/frontend/FreeRoamButton.h"
#include "game/frontend/MissionButton.h"
#include "game/frontend/MissionsManager.h"
#include "game/level/LevelDataManager.h"
#include "game/ui/tween/ScenodeAnimation.h"

#include <algorithm>

using engine::SceneObject;
using engine::Transform;
using IAP::IAPStoreData;

namespace
{

/// In two digits, because lists sort their pages by name.
std::string NameOf(int chapter)
{
    // Index 0 gives "Chapter01" and 9 gives "Chapter10". The number must keep to two digits, as 2
    // - number.size() is unsigned and would wrap for a third.
    const std::string number = std::to_string(chapter + 1);
    return "Chapter" + std::string(2 - number.size(), '0') + number;
}

void WriteTitle(const SceneObject& object, const std::string& title)
{
    object.Transform().FindChild("Name")->GetComponent<engine::SpriteFont>()->SetText(title);
}

} // namespace

void ChapterPages::Describe(engine::TypeBuilder<ChapterPages>& type)
{
    type.Field("titles", &ChapterPages::titles)
        .Field("page", &ChapterPages::page)
        .Field("dot", &ChapterPages::dot)
        .Field("card", &ChapterPages::card)
        .Field("cardPage", &ChapterPages::cardPage)
        .Field("map", &ChapterPages::map)
        .Field("pages", &ChapterPages::pages)
        .Field("dots", &ChapterPages::dots)
        .Field("chapters", &ChapterPages::chapters)
        .Field("cardPages", &ChapterPages::cardPages);
}

void ChapterPages::OnCreate()
{
    const std::vector<std::string> levels =
        LevelDataManager::Instance().GetLevelList(IAPStoreData::LevelsGameMode, false);
    constexpr int missions = IAPStoreData::levelsPerChapter;
    // The division drops a chapter that is not full, and chapters without a title get no page.
    // With 5 missions each, 23 levels on the map and 6 titles, 4 chapters come out, and chapter 2
    // takes the levels 10 to 14.
    const int count =
        std::min(static_cast<int>(IAPStoreData::LevelsOnMap(levels.size())) / missions,
                 static_cast<int>(titles.size()));
    for (int chapter = 0; chapter < count; ++chapter)
    {
        const std::string name = NameOf(chapter);
        const auto first = levels.begin() + chapter * missions;
        AddPage(chapter, name, {first, first + missions});
        AddDot(chapter, count);
        AddCard(chapter, name);
    }
}

void ChapterPages::AddPage(int chapter, const std::string& name,
                           const std::vector<std::string>& levels)
{
    SceneObject& copy = engine::Instantiate(*page, pages.Get());
    copy.SetName(name);
    WriteTitle(copy, titles[static_cast<std::size_t>(chapter)]);
    copy.GetComponentInChildren<FreeRoamButton>()->freeRoamIndex = chapter;
    std::size_t mission = 0;
    for (const engine::Ref<MissionButton>& button :
         copy.Transform().GetComponentsInChildren<MissionButton>())
    {
        // The object's name is what ties a button to its level. More buttons than levels in the
        // chapter would make at() throw.
        button->Object().SetName(levels.at(mission++));
        map->missionButtons.push_back(button);
    }
}

void ChapterPages::AddDot(int chapter, int chapterCount)
{
    constexpr float distance = 7.0f;
    SceneObject& copy = engine::Instantiate(*dot, &dots->Transform());
    // Centres the row on 0: for 4 dots the places are -1.5, -0.5, 0.5 and 1.5, thus x is -10.5,
    // -3.5, 3.5 and 10.5.
    const float place = static_cast<float>(chapter) - static_cast<float>(chapterCount - 1) / 2.0f;
    copy.Transform().SetLocalPosition({place * distance, 0.0f, 0.0f});
    dots->dots.push_back(copy.GetComponent<ScenodeAnimation>());
}

void ChapterPages::AddCard(int chapter, const std::string& name)
{
    constexpr int column = ChaptersManager::chaptersOnPage;
    constexpr float distance = 82.0f;
    // A new card page becomes the last child, where the cards below go. With 3 cards to a page,
    // chapter 3 starts the second one, named "Chapter04", and chapters 3, 4 and 5 stand at -82, 0
    // and 82.
    if (chapter % column == 0)
    {
        engine::Instantiate(*cardPage, cardPages.Get()).SetName(name);
    }
    SceneObject& copy = engine::Instantiate(*card, cardPages->Children().back());
    copy.Transform().SetLocalPosition(
        {static_cast<float>(chapter % column - column / 2) * distance, 0.0f, 0.0f});
    WriteTitle(copy, titles[static_cast<std::size_t>(chapter)]);

    const VehicleType vehicle =
        IAPStoreData::IAPvehicleTypesOrder[static_cast<std::size_t>(chapter)];
    copy.Transform().FindChild("Picture")->GetComponent<engine::Sprite>()->SetFrame(
        engine::NameOf(vehicle));
    // The bar reads this on its first frame, so it is set while the card is being built.
    copy.GetComponentInChildren<ProgressBarLocalPerVehicle>(true)->vehicleType = vehicle;
    const engine::Ref<ChapterOpenButtonCommand> command =
        copy.GetComponent<ChapterOpenButtonCommand>();
    command->chapterIndex = chapter;
    chapters->chapterButtons.push_back(command);
}
