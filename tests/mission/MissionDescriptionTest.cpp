/*
 * Checks that the mission's description opens once the first dialogue is over, pauses the level
 * while it is open and lets it run again when closed. DialogFinished is called directly, in place
 * of a dialogue that is played to its end. The steps after each call give the window time to open
 * or close.
 */
#include "game/mission/StoryManager.h"
#include "game/mission/StoryMissionDecription.h"
#include "game/ui/buttons/Button.h"
#include "tests/support/GameScene.h"
#include "tests/support/Windows.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Story::StoryManager;

TEST(MissionDescription, FollowsTheFirstDialogueAndStopsTheLevelMeanwhile)
{
    GameScene scene(
        R"({"name": "Story", "components": [{"type": "Button"}, {"type": "StoryManager"}]},
        {"name": "MissionDescription", "components": [{"type": "BoxCollider", "size": [400, 200, 0]},
            {"type": "MenuWindow", "windowType": "PopupWindow"}, {"type": "StoryMissionDecription"}], "children": [
                {"name": "Go", "components": [{"type": "Button"},
                    {"type": "CloseMenuMissionDescription", "menuName": "MissionDescription"}]}]})");
    scene.Step(3);
    StoryManager& story = scene.Get<StoryManager>("Story");
    story.DialogFinished();
    scene.Step(5);
    EXPECT_TRUE(IsWindowOpen("MissionDescription"));
    EXPECT_TRUE(scene.Level().IsPaused());

    scene.Get<Button>("Go").Release();
    scene.Step(5);
    EXPECT_FALSE(IsWindowOpen("MissionDescription"));
    EXPECT_FALSE(scene.Level().IsPaused());

    // The same call comes after later dialogues as well, and must not open the description twice.
    story.DialogFinished(); // at the end of the level
    scene.Step(5);
    EXPECT_FALSE(IsWindowOpen("MissionDescription"));
}
