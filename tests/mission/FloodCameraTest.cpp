/*
 * Loads two levels that contain the same flood and checks that only one of them opens with a view
 * of it. The level is chosen by name in the settings, loaded and stepped until it is ready. While
 * the flood is shown, its camera is on, a window with an exit button is open, the vehicle is held
 * and the water stands still; the button ends all this at once.
 */
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "game/ui/buttons/Button.h"
#include "tests/level/LevelScene.h"
#include "tests/support/Windows.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// Level 51 has a flood, and the scene a camera for it.
class FloodCamera : public testing::Test
{
protected:
    static LevelFile WithFlood(const char* name)
    {
        // Both levels get the same flood in the same place, so only the level's name can make the
        // difference between the tests.
        return LevelScene::Drive(name).Place("Flood", {0, 0, -40});
    }

    static GameScene::Files Levels()
    {
        // The water's animator is off in the template. If it is on later, something in the game
        // has started the wave.
        return {{"Levels/Quarnel/level50.document", WithFlood("level50")},
                {"Levels/Quarnel/level51.document", WithFlood("level51")},
                {"Moldins/PerLevel/Flood.template.json",
                 R"({"name": "Water", "components": [{"type": "LevelElement"},
                     {"type": "Flood", "wave": "."}, {"type": "Animator", "enabled": false, "controller": "flood"}]})"},
                {"flood.animator.json", R"({"states": {"TsunamiWaterAnim": {"clip": "flood"}}})"},
                {"flood.clip.json",
                 R"({"tracks": {".": {"scale": [[0, [1, 1, 1]], [9, [1, 2, 1]]]}}})"}};
    }

    void Load(const char* level)
    {
        // The name has to be set first, as LoadLevel is not told which level to load. Loading
        // takes several frames, hence the steps before anything is checked.
        GameSettings::Instance().levelSettings.SetLevelName(level);
        scene.Level().LoadLevel(false);
        scene.Step(LevelScene::loadingFrames);
    }

    bool IsShown() { return scene.Get<Camera>("FloodCamera").Enabled(); }

    // The camera is disabled here too, so IsShown can turn true only when the level switches it
    // on. The window is given by its name and the button by its path from the root; renaming
    // either object means changing both places.
    LevelScene scene{R"({"name": "GameElements"},
        {"name": "FloodView", "components": [{"type": "BoxCollider", "size": [400, 200, 0]}, {"type": "MenuWindow"}],
         "children": [{"name": "Exit", "components": [{"type": "Button"}]}]},
        {"name": "FloodCamera", "components": [{"type": "Camera", "enabled": false},
            {"type": "TsunamiCamera", "menuName": "FloodView", "exit": "/FloodView/Exit"}]})",
                     Levels()};
};

} // namespace

TEST_F(FloodCamera, ShowsTheFloodUntilThePlayerRuns)
{
    Load("level51");
    EXPECT_TRUE(IsShown());
    EXPECT_TRUE(IsWindowOpen("FloodView"));
    EXPECT_FALSE(scene.Car().CanDrive());
    // The same animator is looked at before and after the button, which shows that the wave waits
    // for the player and does not run unseen.
    const Animator& water = scene.Get<Animator>("GameElements/Water");
    EXPECT_FALSE(water.Enabled());

    scene.Get<Button>("FloodView/Exit").Press();
    scene.Step(3);
    EXPECT_FALSE(IsShown());
    EXPECT_TRUE(scene.Car().CanDrive());
    EXPECT_TRUE(water.Enabled());
}

TEST_F(FloodCamera, LeavesOtherLevelsAlone)
{
    Load("level50");
    EXPECT_FALSE(IsShown());
    EXPECT_TRUE(scene.Car().CanDrive());
}
