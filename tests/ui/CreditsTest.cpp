/*
 * Plays credits in small scenes written as JSON. The first test opens their window through
 * MenuManager, lets a known number of frames pass with scene.Step, and reads the alpha and place
 * of a line. The second fills one entry directly and measures its lines without a frame in
 * between.
 */
#include "game/ui/displays/Credits.h"

#include "engine/sprites/SpriteFont.h"
#include "game/ui/menu/MenuManager.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Credits, RollThroughTheirWindowAndFadeAtItsEnds)
{
    GameScene scene(
        R"({"name": "Credits", "components": [{"type": "BoxCollider", "size": [400, 200, 0]},
            {"type": "MenuWindow"}], "children": [
                {"name": "Roll", "components": [{"type": "Credits", "parent": "Lines",
                    "visibleArea": [100, 100], "hidingDistance": 20, "creditsSpeed": 50}], "children": [
                        {"name": "Lines", "children": [
                            {"name": "Last", "position": [0, -20, 0], "components": [{"type": "SpriteFont", "text": "b"}]},
                            {"name": "First", "components": [{"type": "SpriteFont", "text": "a"}]}]}]}]})");
    const Credits& credits = scene.Get<Credits>("Roll");
    const SpriteFont& first = scene.Get<SpriteFont>("First");
    scene.Step(3);
    EXPECT_FALSE(credits.IsPlaying());
    EXPECT_EQ(first.TopColour().a, 0.0f);

    MenuManager::Instance().OpenMenu("Credits");
    scene.Step(15); // 0.3 s
    EXPECT_GT(first.TopColour().a, 0.1f);
    EXPECT_LT(first.TopColour().a, 1.0f);
    scene.Step(35);
    EXPECT_EQ(first.TopColour().a, 1.0f);
    scene.Step(100);
    EXPECT_FALSE(credits.IsPlaying()) << "the last line has left";

    MenuManager::Instance().GoBack();
    scene.Step(5);
    EXPECT_LT(first.Transform().Position().y, FindObject("Roll")->Transform().Position().y);
}

TEST(Credits, WriteNamesBelowEachOther)
{
    GameScene scene(
        R"({"name": "Entry", "components": [{"type": "Credit", "title": "Title", "person": "Person", "lineSpacing": 1}],
        "children": [{"name": "Title", "components": [{"type": "SpriteFont"}]},
                     {"name": "Person", "active": false, "components": [{"type": "SpriteFont"}]}]})");
    Credit& entry = scene.Get<Credit>("Entry");
    entry.SetData({"Roads", {"Ada", "Ben"}});
    ASSERT_EQ(entry.Lines().size(), 3u);
    for (std::size_t line = 1; line < entry.Lines().size(); ++line)
    {
        // y grows upwards, so the lower edge of one line minus the upper edge of the next is the
        // gap, here the lineSpacing of 1.
        EXPECT_NEAR(entry.Lines()[line - 1]->Bounds().Min().y -
                        entry.Lines()[line]->Bounds().Max().y,
                    1.0f, 0.1f);
    }
    EXPECT_EQ(entry.Lines().back()->Text(), "Ben");
}
