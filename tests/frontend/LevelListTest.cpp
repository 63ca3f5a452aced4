/*
 * Fills the level list, the mission list and the level map from the game's content and checks what
 * ends up on them. The scenes are JSON text: Entry writes the template that a manager is given as
 * its list or map element. The managers start disabled, and each test calls InitList itself once
 * the content, and where needed the star counts, are in place. The last test needs no scene and
 * looks up level types in a small table.
 */
#include "game/frontend/GarageVehicleTypeID.h"
#include "game/frontend/LevelListManager.h"
#include "game/frontend/LevelMapManager.h"
#include "game/frontend/LevelTypeSettings.h"
#include "game/frontend/MissionListManager.h"
#include "game/ui/displays/Label.h"
#include "tests/support/GameContent.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// The same 30 by 30 units as the BoxCollider in Entry; change both together.
constexpr const char* room = R"({"type": "BoundsObject", "boundsMode": "BoundsRelative",
    "bounds": {"centre": [0, 0, 0], "size": [30, 30, 0]}})";

// The component text is pasted into the JSON array as it stands, so it may hold several components
// parted by commas, as the "Special" entry does. The names Number and Star1 to Star3 are those
// that the component text refers to.
std::string Entry(const std::string& name, const std::string& component)
{
    return R"({"name": ")" + name +
           R"(", "components": [{"type": "BoxCollider", "size": [30, 30, 1]},
        {"type": "ObserverCollider"}, )" +
           room + "," + component + R"(], "children": [
            {"name": "Number", "components": [{"type": "SpriteFont"}, {"type": "Label"}]},
            {"name": "Star1"}, {"name": "Star2"}, {"name": "Star3"}]})";
}

// Levels count from 0 here, so level 0 is "level01". The records are changed through pointers, and
// at() throws if the mode has no such level. Call it before InitList, so that the entries are made
// with these stars.
void GiveStars(std::size_t level, int stars)
{
    const auto records = LevelScoreDataManager::Instance().LoadModeScores(
        GameMode::Quarnel, GameDifficulty::Normal, VehicleType::ClassicAmerican);
    records.at(level)->StarCount = stars;
    records.at(level)->LevelState = LevelState::Unlocked;
}

} // namespace

TEST(LevelList, HasAnEntryForEachLevelOfTheMode)
{
    InterfaceScene scene(
        R"({"name": "List", "components": [{"type": "BoxCollider"}, {"type": "ObserverCollider"},
                {"type": "SlideList", "visibleArea": [100, 70]}]},)" +
        Entry(
            "Entry",
            R"({"type": "LevelButton", "levelNumber": "Number", "stars": ["Star1", "Star2", "Star3"]})") +
        R"(,{"name": "Levels", "components": [{"type": "LevelListManager", "enabled": false, "list": "/List",
                "listElement": "/Entry"}]})");
    UseGameContent();
    GiveStars(0, 2);
    scene.Get<LevelListManager>("Levels").InitList();
    scene.Step(2);

    const Ref<SceneObject> first = FindObject("level01");
    ASSERT_NE(first, nullptr);
    const LevelButton& button = *first->GetComponent<LevelButton>();
    EXPECT_EQ(button.levelNumber->Text(), "1");
    // Two stars were given, so indices 0 and 1 are lit and index 2 is the first dark one.
    EXPECT_TRUE(button.stars[1]->IsActive());
    EXPECT_FALSE(button.stars[2]->IsActive());
    EXPECT_NE(FindObject("level10"), nullptr);
    // At most three by two entries of 30 units fit whole into 100 by 70, too few for the ten
    // levels or more that the list holds.
    EXPECT_GT(scene.Get<SlideList>("List").Elements().size(), 1u) << "they need several pages";
}

TEST(MissionList, StaysOnItsPageWhenItIsFilledAgain)
{
    InterfaceScene scene(
        R"({"name": "List", "components": [{"type": "BoxCollider"}, {"type": "ObserverCollider"},
                {"type": "SlideList", "visibleArea": [100, 70]}]},)" +
        Entry("Entry", R"({"type": "MissionButton", "levelNumber": "Number"})") +
        R"(,{"name": "Missions", "components": [{"type": "MissionListManager", "enabled": false,
                "list": "/List", "listElement": "/Entry"}]})");
    UseGameContent();
    scene.Get<MissionListManager>("Missions").InitList();
    SlideList& list = scene.Get<SlideList>("List");
    // The page is set as 2 but reads back as -2, so the sign differs between setting and
    // calculating.
    list.SetCurrentElement(2, false);

    scene.Get<MissionListManager>("Missions").ReloadList();
    EXPECT_EQ(list.CalculateCurrentElement(), -2) << "pages lie to the left";
}

TEST(LevelMap, PutsEachLevelIntoItsPlaceAndShowsTheNextOneToPlay)
{
    std::string places;
    for (int place = 0; place < 10; ++place)
    {
        // Place0 lies at x = -150 and each further one 30 to the right, so Place2 is at 2 * 30 -
        // 150 = -90. The std::string is needed because two character literals cannot be added.
        places += (place > 0 ? "," : "") + std::string(R"({"name": "Place)") +
                  std::to_string(place) + R"(", "position": [)" + std::to_string(place * 30 - 150) +
                  ", 0, 0]}";
    }
    InterfaceScene scene(
        R"({"name": "Map", "components": [{"type": "BoxCollider"}, {"type": "ObserverCollider"},
                {"type": "MapTouchSurface", "mapParent": "Ground", "positionsParent": "Ground/Places"}],
            "children": [{"name": "Ground", "components": [{"type": "BoundsObject", "boundsMode": "BoundsRelative",
                    "bounds": {"centre": [0, 0, 0], "size": [2000, 2000, 0]}}],
                "children": [{"name": "Places", "children": [)" +
        places + "]}]}]}," +
        Entry("Usual", R"({"type": "MissionButton", "levelNumber": "Number"})") + "," +
        Entry(
            "Special",
            R"({"type": "MissionButton", "levelNumber": "Number"}, {"type": "GarageVehicleTypeID"})") +
        R"(,{"name": "Levels", "components": [{"type": "LevelMapManager", "enabled": false, "mapTouchSurface": "/Map",
                "mapElement": "/Usual", "mapSpecialElement": "/Special"}]})");
    UseGameContent();
    GiveStars(0, 1);
    GiveStars(1, 3);
    // The last loaded level is level01, yet the map has to show level03.
    GameSettings::Instance().loadedLevelSettings.SetLevelName("level01");
    scene.Get<LevelMapManager>("Levels").InitList();
    scene.Step(2);

    EXPECT_EQ(FindObject("level02")->Transform().Parent()->Name(), "Place1");
    EXPECT_NE(FindObject("level05")->GetComponent<GarageVehicleTypeID>(), nullptr)
        << "the fifth of each chapter is special";
    // level01 and level02 have stars, so level03 is next. It sits in Place2 at -90, and a world
    // position of 0 means that the ground was moved 90 to the right.
    EXPECT_NEAR(FindObject("level03")->Transform().Position().x, 0.0f, 0.1f)
        << "the first without a star";
}

TEST(LevelTypes, AreFoundByNameAndNumber)
{
    LevelTypeSettings settings;
    settings.levelTypeData = {{"level07", LevelType::rescue}, {"level12", LevelType::patrol}};
    // The number 7 has to match the name "level07", so it is padded to two digits.
    EXPECT_EQ(settings.GetLevelType(7), LevelType::rescue);
    EXPECT_EQ(settings.GetLevelTypeInt(12), 1);
    // A name that is not in the table gives -1 rather than a valid type.
    EXPECT_EQ(settings.GetLevelTypeInt("FreeRoam"), -1);
    EXPECT_EQ(settings.GetAllLevelsWithLevelType(LevelType::rescue),
              std::vector<std::string>{"level07"});
}
