/*
 * Checks how placements in a level file become objects in the scene, what a restart clears away
 * and how an element turns back into a placement. A LevelFile goes into the file map, LevelScene
 * loads it while it is constructed, and the tests then count or inspect the objects. After
 * RestartLevel() the loading frames have to be stepped before the result is looked at. The last
 * test uses a plain GameScene and file names alone.
 */
#include "game/level/LevelDataManager.h"

#include "game/level/LevelElement.h"
#include "game/level/LevelElementManager.h"
#include "game/level/Obstacle.h"
#include "game/performance/DevicePerformance.h"
#include "tests/level/LevelScene.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using Performance::DevicePerformance;
using Performance::DevicePerformanceClass;
using VorurazIvoz::Levels::LevelElementParameters;

namespace
{

constexpr const char* cone = R"({"name": "Cone", "components": [{"type": "Obstacle"}]})";

GameScene::Files LevelWithCones(const LevelFile& level)
{
    return {{"Levels/Quarnel/level01.document", level},
            {"Moldins/PerLevel/Cone.template.json", cone}};
}

// Obstacles stand for cones, since the templates of the car and the finish have no such component.
// FindAll(true) below is the form that also takes in inactive ones.
std::size_t CountCones()
{
    return engine::FindAll<Obstacle>().size();
}

} // namespace

TEST(LevelDataManager, LeavesElementsOutOnSlowDevices)
{
    VorurazIvoz::Levels::ElementParameterMap onlyFast;
    // The device class set below is Medium as well, and there the cone is left out: a class equal
    // to the stored minimum does not get it.
    onlyFast.Set(LevelElementParameters::MinimumPerformanceClass, DevicePerformanceClass::Medium);
    LevelScene scene("", LevelWithCones(LevelFile("level01")
                                            .Place("Vehicles/Car")
                                            .Place("Finish", {0, 0, 50})
                                            .Place("Cone", {5, 0, 0})
                                            .Place("Cone", {6, 0, 0}, onlyFast)));
    EXPECT_EQ(CountCones(), 2u);
    DevicePerformance::Instance().SetPerformanceClass(DevicePerformanceClass::Medium);
    scene.Level().RestartLevel();
    scene.Step(LevelScene::loadingFrames);
    EXPECT_EQ(CountCones(), 1u);
}

TEST(LevelDataManager, GoesOnWithoutElementsThatAreMissing)
{
    LevelScene scene("", LevelWithCones(LevelFile("level01")
                                            .Place("Vehicles/Car")
                                            .Place("Finish", {0, 0, 50})
                                            .Place("Cactus")
                                            .Place("Cone", {5, 0, 7})));
    // "Cactus" has no template among the files. Its placement costs two warnings, while loading
    // carries on to the cone and ends in the usual waiting state.
    EXPECT_TRUE(scene.log.Has(engine::LogKind::Warning, "Element not found at Cactus"));
    EXPECT_TRUE(scene.log.Has(engine::LogKind::Warning, "Element instance not found Cactus"));
    EXPECT_EQ(scene.Level().GameState(), LevelScene::GameState::WaitingForPlayer);
    const engine::Ref<engine::SceneObject> placed = engine::FindObject("Cone");
    ASSERT_NE(placed, nullptr);
    EXPECT_EQ(placed->Transform().Position(), (engine::Vector3{5, 0, 7}));

    EXPECT_EQ(LevelDataManager::Instance().LoadLevel(nullptr), nullptr);
    EXPECT_EQ(CountCones(), 1u) << "no level changes nothing";
}

TEST(LevelDataManager, ClearsAwayWhatWasSwitchedOffToo)
{
    LevelScene scene(
        "",
        LevelWithCones(
            LevelFile("level01").Place("Vehicles/Car").Place("Finish", {0, 0, 50}).Place("Cone")));
    // Two rounds, so that the cone rebuilt by the first restart is switched off and cleared as
    // well. One left behind would raise the count from 1 to 2.
    for (int restart = 0; restart < 2; ++restart)
    {
        engine::FindObject("Cone")->SetActive(false); // as a coin that was taken
        scene.Level().RestartLevel();
        scene.Step(LevelScene::loadingFrames);
        EXPECT_EQ(engine::FindAll<Obstacle>(true).size(), 1u);
    }
}

TEST(LevelDataManager, TakesElementsBackIntoPlacements)
{
    LevelScene scene(
        "",
        LevelWithCones(
            LevelFile("level01").Place("Vehicles/Car").Place("Finish", {0, 0, 50}).Place("Cone")));
    const engine::Ref<LevelElement> element =
        engine::FindObject("Cone")->GetComponent<LevelElement>();
    element->Transform().SetPosition({1, 2, 3});
    const auto placement = element->ElementSerializable();
    EXPECT_EQ(placement->TransformValue->Position(), (engine::Vector3{1, 2, 3}));
    EXPECT_EQ(placement->ElementParameters->Size(), 2u);
    EXPECT_TRUE(
        placement->ElementParameters->Contains(LevelElementParameters::MinimumPerformanceClass));
    EXPECT_TRUE(placement->ElementParameters->Contains("paint")) << "an obstacle's own";

    // Back to the position from the level file, which is the origin because Place("Cone") gave
    // none. The car was placed there too, and that makes the one duplicate.
    element->ResetTransformToDefault();
    EXPECT_EQ(element->Transform().Position(), engine::Vector3());
    EXPECT_EQ(LevelElementManager::Instance().GetDuplicates().size(), 1u)
        << "it stands in the vehicle";
}

TEST(LevelDataManager, OrdersLevelsByNameAndKnowsVehicles)
{
    // The names are given out of order and the contents are a mere dash, because the list comes
    // from the file names. With true, the names from the steps folder follow, sorted among
    // themselves.
    const GameScene scene("", {{"Levels/Quarnel/level10.document", "-"},
                               {"Levels/Quarnel/level02.document", "-"},
                               {"Levels/Quarnel/level01.document", "-"},
                               {"Levels/steps/b.document", "-"},
                               {"Levels/steps/a.document", "-"}});
    const LevelDataManager& levels = LevelDataManager::Instance();
    EXPECT_THAT(levels.GetLevelList(GameMode::Quarnel, false),
                testing::ElementsAre("level01", "level02", "level10"));
    EXPECT_THAT(levels.GetLevelList(GameMode::Quarnel, true),
                testing::ElementsAre("level01", "level02", "level10", "a", "b"));
    EXPECT_TRUE(LevelDataManager::IsCarPath("Props/Car"));
    EXPECT_FALSE(LevelDataManager::IsCarPath("Props/Cart"));
}
