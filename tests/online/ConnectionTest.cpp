/*
 * Checks when a level may be played without a connection, how the retry button looks for one, and
 * how a group of variants remembers its choice. The scripted network inside the test world is
 * switched between reachable and not; the interface tests then step frames and read which objects
 * are active and which windows are open.
 */
#include "game/economy/StoreManager.h"
#include "game/online/ConnectionManager.h"
#include "game/online/Variants.h"
#include "tests/support/Windows.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::ConnectionManager;

namespace
{

// Works for worlds built with a scripted network; with another kind the cast to a reference throws
// std::bad_cast.
ScriptedNetwork& NetworkOf(TestWorld& test)
{
    return dynamic_cast<ScriptedNetwork&>(*test.world.Outside().network);
}

// The children are pasted into a JSON array, so several have to be separated by commas.
std::string Popup(const std::string& name, const std::string& children)
{
    return R"({"name": ")" + name +
           R"(", "components": [{"type": "BoxCollider", "size": [400, 200, 0]},
        {"type": "MenuWindow", "windowType": "PopupWindow"}], "children": [)" +
           children + "]}";
}

} // namespace

TEST(Connection, IsNeededForLaterMissionsOnly)
{
    GameScene scene;
    NetworkOf(scene).isReachable = false;
    const ConnectionManager& connection = ConnectionManager::Instance();
    // Without a network, level02 is allowed on Normal, while level03 and FreeRoam are not. On Kids
    // level03 is allowed as well, so the difficulty has to be passed along with the level.
    EXPECT_TRUE(connection.CheckIsLevelOfline(GameDifficulty::Normal, "level02"));
    EXPECT_FALSE(connection.CheckIsLevelOfline(GameDifficulty::Normal, "level03"));
    EXPECT_FALSE(connection.CheckIsLevelOfline(GameDifficulty::Normal, "FreeRoam"));
    EXPECT_TRUE(connection.CheckIsLevelOfline(GameDifficulty::Kids, "level03"));
    NetworkOf(scene).isReachable = true;
    EXPECT_TRUE(connection.CheckIsLevelOfline(GameDifficulty::Normal, "level03"));
}

TEST(Connection, IsLookedForAgainUntilItIsThere)
{
    InterfaceScene scene(Popup(
        "Help",
        Control("Retry", 0,
                R"({"type": "Button"}, {"type": "RetryConnectionButton", "menuName": "Help"})")));
    scene.Step(3);
    MenuManager::Instance().OpenMenu("Help");
    scene.Step(5);
    const Ref<SceneObject> retry = FindObject("Help/Retry");

    NetworkOf(scene).isReachable = false;
    scene.Tap({0, 0});
    EXPECT_FALSE(retry->IsActive()) << "while it looks";
    // The search lasts some time, and 110 frames are enough for it to end. A failed one brings the
    // button back and leaves the window open.
    scene.Step(110);
    EXPECT_TRUE(retry->IsActive());
    EXPECT_TRUE(IsWindowOpen("Help"));

    scene.Tap({0, 0});
    // The network returns after the tap, so success shows that the search notices a change made
    // while it is running.
    NetworkOf(scene).isReachable = true;
    scene.Step(110);
    EXPECT_FALSE(IsWindowOpen("Help"));
    EXPECT_TRUE(retry->IsActive()) << "for the next time";
}

TEST(Variants, ShowOneOfTheirLooksAndKeepIt)
{
    // The table of experiments contains a null entry, which the manager has to tolerate at start.
    GameScene scene(
        R"({"name": "Play", "components": [{"type": "Variants", "ButtonVariants": ["Round", "Square"]}],
            "children": [{"name": "Round"}, {"name": "Square"}]},
        {"name": "Looks", "components": [{"type": "VariantsManager", "ExperimentsTable": ["/Play", null]}]})");
    scene.Step(2);
    Variants& button = scene.Get<Variants>("Play");
    EXPECT_TRUE(button.ButtonVariants[0]->IsActive());
    EXPECT_FALSE(button.ButtonVariants[1]->IsActive());

    button.SetVariantEnable(1, SceneType::menu);
    button.SaveVariant(SceneType::menu);
    // Variant 0 is shown again without saving, so that finding variant 1 after loading proves it
    // came from the store.
    button.SetVariantEnable(0, SceneType::menu);
    button.LoadVariant(SceneType::menu);
    EXPECT_TRUE(button.ButtonVariants[1]->IsActive());
    EXPECT_EQ(button.Index(), 1);
}
