/*
 * Tries to open the developer console, by a sequence of taps in the screen's corners or by a key,
 * and checks when it must stay shut. A tap or key press takes two steps of the scene, one while it
 * is held and one after its release, so that the game gets to see both changes.
 */
#include "engine/core/Application.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/render/Screen.h"
#include "game/devtools/DevGUITools.h"
#include "game/devtools/TestPanels.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/menu/MenuManager.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// A tap at a place between the screen's edges, 0 to 1.
void TapAt(GameScene& scene, float x, float y)
{
    // Fractions make the places independent of the screen's size: on a width of 1000, 0.05 is 50
    // and 0.95 is 950.
    const Vector2 place{x * static_cast<float>(Screen::Width()),
                        y * static_cast<float>(Screen::Height())};
    scene.input->TouchDown(place);
    scene.Step();
    scene.input->TouchUp(place);
    scene.Step();
}

void Press(GameScene& scene, Key key)
{
    scene.input->Hold(key);
    scene.Step();
    scene.input->Release(key);
    scene.Step();
}

} // namespace

TEST(DevGUITools, OpensWithTapsInTheShopOnly)
{
    GameScene scene(
        R"({"name": "Shop", "components": [{"type": "MenuWindow", "isDefault": true}]})");
    DevGUITools& console = *DevGUITools::Instance();
    console.Init();
    // The order matters: five taps on four corners, with the first corner visited again as the
    // third tap.
    const auto tapAll = [&] {
        TapAt(scene, 0.05f, 0.95f);
        TapAt(scene, 0.95f, 0.05f);
        TapAt(scene, 0.05f, 0.95f);
        TapAt(scene, 0.95f, 0.95f);
        TapAt(scene, 0.05f, 0.05f);
    };
    tapAll();
    EXPECT_FALSE(console.IsConsoleOpen()) << "this is no menu";

    VantorSceneManager::LoadSceneFinished("menu");
    MenuManager::Instance().OpenMenu("Shop");
    scene.Step(5);
    // A correct first tap, so that the miss after it has some progress to undo.
    TapAt(scene, 0.05f, 0.95f);
    TapAt(scene, 0.5f, 0.5f); // a miss: all over again
    tapAll();
    EXPECT_TRUE(console.IsConsoleOpen());
}

TEST(DevGUITools, KeysOpenToolsThatExistOnlyWhileTheyAreOpen)
{
    GameScene scene;
    DevGUITools::Instance()->Init();
    scene.Step();
    // Searches anew at each call, since the window comes and goes with its tool and a kept pointer
    // would go stale.
    const auto timeWindow = [] { return Find<GUITimeScale>(); };
    Press(scene, KeyOf('5'));
    EXPECT_EQ(timeWindow(), nullptr) << "the console is closed";
    Press(scene, Key::F1);
    Press(scene, KeyOf('5'));
    EXPECT_EQ(timeWindow(), nullptr) << "players have no such key";
    Application::Current().isDevelopmentBuild = true;
    // The earlier F1 came before this was a development build and opened nothing, so it has to be
    // pressed again.
    Press(scene, Key::F1);
    Press(scene, KeyOf('5'));
    EXPECT_NE(timeWindow(), nullptr);
    Press(scene, KeyOf('5'));
    EXPECT_EQ(timeWindow(), nullptr);
}
