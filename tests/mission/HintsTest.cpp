/*
 * Follows hints from their stored form to the text box: breaking lines, splitting a level's name
 * into level and step, typing the text letter by letter, and reading tips from a file. The
 * fixture's level has a hint that comes before play and one that comes with it, and a third that
 * belongs to another step. While the first is unread the vehicle is held, and the tests move on by
 * stepping, confirming or skipping. What is shown is in capitals and ends in an underscore.
 */
#include "engine/sprites/SpriteFont.h"
#include "game/hud/LevelDescription.h"
#include "game/mission/hints/HintsDataManager.h"
#include "game/mission/hints/HintsManager.h"
#include "tests/level/LevelScene.h"

#include <gtest/gtest.h>

using namespace engine;
using Hints::HintsManager;
using Hints::LevelStep;

TEST(HintText, IsBrokenBetweenWordsOnly)
{
    // "one two" has 7 letters and fits into 9, while "three" would make it 13 and goes to the next
    // line. A word longer than the limit, as in the next case, gets a line of its own and is never
    // cut.
    EXPECT_EQ(HintsManager::Wrap("one two three", 9), "one two\nthree");
    EXPECT_EQ(HintsManager::Wrap("a verylongword b", 6), "a\nverylongword\nb");
    EXPECT_EQ(HintsManager::Wrap("", 6), "");
}

TEST(HintLevels, KnowTheStepsOfALevel)
{
    // A letter right after the digits is the step, so the b of level05b gives 2, and no letter
    // gives 0. Names that do not have this form, with no digits or with a longer ending, stay
    // whole and get step 0.
    const struct
    {
        const char* name;
        const char* level;
        int step;
    } names[] = {{"level05", "level05", 0},
                 {"level05b", "level05", 2},
                 {"FreeRoam_Water", "FreeRoam_Water", 0},
                 {"level", "level", 0},
                 {"level05-old", "level05-old", 0}};
    for (const auto& [name, level, number] : names)
    {
        const LevelStep step(name);
        EXPECT_EQ(step.levelName, level);
        EXPECT_EQ(step.number, number) << name;
    }
}

namespace
{

class HintBox : public testing::Test
{
protected:
    void TypeFirstLetter()
    {
        // Going one step at a time stops the scene right after the first letter, with the rest of
        // "GO" still to come. The limit of 300 lets a hint that never appears fail the test
        // instead of hanging it.
        for (int step = 0; step < 300 && text.Text() != "G_"; ++step)
        {
            scene.Step(1);
        }
        EXPECT_EQ(text.Text(), "G_");
    }

    LevelScene scene{
        R"({"name": "Hints", "components": [{"type": "HintsManager", "hintBorder": "Box", "hintBorderText": "Box/Text", "description": "/Goal"}],
            "children": [{"name": "Box", "components": [{"type": "ScenodeAnimation", "animationTime": 0.2}],
                          "children": [{"name": "Text", "components": [{"type": "SpriteFont"}]}]}]},
           {"name": "Goal", "components": [{"type": "LevelDescription", "panel": "Panel", "label": "Panel"}],
            "children": [{"name": "Panel", "components": [{"type": "SpriteFont"}, {"type": "Label"}]}]})",
        {{"LevelHints/Assets/Quarnel_Hints.asset.json",
          R"({"type": "LevelHintAsset", "levelHints": [{"levelName": "level01", "stepHints": [
                {"hint_id": -2, "hint_text": "wait"}, {"hint_id": -1, "hint_text": "go"},
                {"hint_id": 7, "step_number": 1, "hint_text": "of another step"}]}]})"}}};
    // Both references need the finished scene, so they have to stay below it.
    HintsManager& hints = *HintsManager::Instance();
    const SpriteFont& text = scene.Get<SpriteFont>("Text");
};

} // namespace

TEST_F(HintBox, HoldsTheVehicleUntilTheFirstHintIsRead)
{
    EXPECT_FALSE(scene.Car().CanDrive());
    scene.Step(50);
    EXPECT_EQ(text.Text(), "WAIT_");
    EXPECT_TRUE(scene.PlayUntil(LevelScene::GameState::WaitingForPlayer));
    // Nobody asks for the second hint; it comes by itself when play begins.
    scene.Step(500);
    EXPECT_TRUE(scene.Car().CanDrive());
    EXPECT_EQ(text.Text(), "GO_") << "play has begun";
    // Hint 7 has step number 1, while the name level01 has no letter and so means step 0. The
    // request is ignored, however long one waits.
    hints.ShowHint(7);
    scene.Step(600);
    EXPECT_EQ(text.Text(), "GO_") << "not in this step";
}

TEST_F(HintBox, ForgetsWhatWasSkipped)
{
    scene.Step(20);
    hints.ShowHint(-1);
    // One hint may be on show and another is asked for; skipping has to clear both and let go of
    // the vehicle.
    hints.SkipAll();
    scene.Step(5);
    EXPECT_TRUE(scene.Car().CanDrive());
    EXPECT_FALSE(text.Text().starts_with("GO TO"));
}

TEST_F(HintBox, IsTickedOffOnlyOnceItIsSeen)
{
    const auto mode = std::make_shared<VorurazIvoz::GameConfiguration::GameModeConfig>();
    mode->CustomViewParameters.Set("description", std::string("Drive!"));
    // The mode's settings are put in place before the restart, so that the level comes up with the
    // description for the goal panel.
    scene.Config().ModeConfigs.Set(GameMode::Quarnel, mode);
    scene.Level().RestartLevel();
    ASSERT_TRUE(scene.PlayUntil(LevelScene::GameState::WaitingForPlayer));
    hints.SkipAll();
    scene.Step(5);
    EXPECT_TRUE(FindObject("Goal/Panel")->IsActive());
    hints.ShowHint(-1);
    scene.Step(20);
    // This confirmation comes too early to count: the hint must still be typed once play starts,
    // which TypeFirstLetter waits for.
    hints.Confirm();
    scene.Level().StartGame();
    TypeFirstLetter();
    // Now the hint is visible, so confirming it ends it, and the text stays as it was after one
    // letter.
    hints.Confirm();
    scene.Step(20);
    EXPECT_EQ(text.Text(), "G_") << "the rest never came";
}

TEST_F(HintBox, GoesWithItsLevel)
{
    hints.SkipAll();
    hints.ShowHint(-1);
    TypeFirstLetter();
    scene.Level().RestartLevel();
    scene.Step(6);
    EXPECT_EQ(text.Text(), "G_") << "nobody goes on typing while the next one loads";
}

TEST(Tips, FallBackToTheDefaultOnes)
{
    const HintsDataManager::Tips tips{"brake early"};
    // The file is written by the serializer itself, so the test does not depend on how the XML
    // looks.
    const Bytes document = Serializer::SerializeXML(tips);
    const GameScene scene("", {{"Hints/defaultHints.xml", {document.begin(), document.end()}}});
    const HintsDataManager hints;
    // Only the default file exists, so both modes get their tips from it. With a single tip the
    // random choice can only be index 0, and an index past either end gives the error text instead
    // of failing.
    EXPECT_EQ(hints.GetHint(GameMode::Quarnel, 0).text, "brake early");
    EXPECT_EQ(hints.GetRandomHint(GameMode::Sandbox).index, 0);
    EXPECT_EQ(hints.GetHint(GameMode::Quarnel, 1).text, "HINT DATA ERROR");
    EXPECT_EQ(hints.GetHint(GameMode::Quarnel, -1).text, "HINT DATA ERROR");
}
