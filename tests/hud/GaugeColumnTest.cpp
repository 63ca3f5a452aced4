/*
 * Checks that a column stacks its gauges below whatever is shown above them, and closes up when
 * something is hidden. The positions follow from a tenth of a unit for each unit of a border's
 * height and a gap of 2 between neighbours.
 */
#include "engine/sprites/SpriteBorder.h"
#include "game/hud/MessageDisplayManager.h"
#include "tests/support/GameScene.h"
#include "tests/support/MessageDisplay.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(GaugeColumn, LeavesRoomForWhatIsShownOnly)
{
    // The list of objects goes on from messageDisplay, hence the leading comma.
    GameScene scene{messageDisplay +
                    R"(,{"name": "Hint", "components": [{"type": "SpriteBorder", "height": 200}]},
                       {"name": "Gauges", "position": [0, 50, 0], "components": [
                            {"type": "GaugeColumn", "above": ["/Hint"], "gauges": ["First/Plate", "Second/Plate"]}],
                        "children": [
                            {"name": "First", "children": [{"name": "Plate", "components": [{"type": "SpriteBorder", "height": 100}]}]},
                            {"name": "Second", "children": [{"name": "Plate", "components": [{"type": "SpriteBorder", "height": 100}]}]}]})"};
    const auto height = [](const char* name) {
        return FindObject(name)->Transform().LocalPosition().y;
    };
    scene.Step();
    // The hint takes 20, the gap 2 and half of the first plate 5, which makes -27. The second is a
    // plate and a gap further down, at -39.
    EXPECT_FLOAT_EQ(height("Gauges/First"), -27.0f);
    EXPECT_FLOAT_EQ(height("Gauges/Second"), -39.0f);

    FindObject("Hint")->SetActive(false);
    // A gauge scaled to nothing takes no room and leaves no gap, though its object is still
    // active.
    FindObject("Gauges/First")->Transform().SetLocalScale({0, 0, 1});
    scene.Step();
    EXPECT_FLOAT_EQ(height("Gauges/Second"), -5.0f);

    const int message = scene.Get<MessageDisplayManager>("Messages").DisplayMessage("Turn around!");
    scene.Step();
    const Transform& label = FindObject("Messages")->Transform().Child(message);
    const float lines = label.GetComponent<SpriteFont>()->BoundingHeight();
    // The message hangs from the column's top at 50, so its centre is half its height lower. The
    // gauge then moves down by that height and a gap.
    EXPECT_FLOAT_EQ(label.Position().y, 50.0f - lines / 2.0f);
    EXPECT_FLOAT_EQ(height("Gauges/Second"), -5.0f - lines - 2.0f);
}
