/*
 * Checks that a timed window presses its button when the time is up, and at no other moment. The
 * scene has a popup, a clock with the timer and its round display, and a button whose releases are
 * counted. Opening the popup starts the time and closing it ends the run, so the test opens it
 * twice.
 */
#include "game/economy/MenuWindowTimer.h"

#include "game/ui/buttons/Button.h"
#include "game/ui/displays/RoundProgress.h"
#include "game/ui/menu/MenuManager.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// Nobody taps the button in this test, so each count comes from the timer.
struct Releases : Referable
{
    explicit Releases(Button& button) { button.ButtonUp.Add(this, &Releases::HandleUp); }

    void HandleUp(Button&) { ++count; }

    int count = 0;
};

} // namespace

TEST(TimedWindows, PressTheirButtonWhenTimeIsUp)
{
    GameScene scene(R"({"name": "Offer", "components": [{"type": "BoxCollider"},
            {"type": "MenuWindow", "windowType": "PopupWindow"}]},
        {"name": "Clock", "components": [{"type": "ScenodeAnimation", "animationData": [
                {"isUsed": true, "ease": "Linear", "positionTo": [1, 0, 0]}]},
            {"type": "RoundProgress", "scenodeAnimation": "."},
            {"type": "MenuWindowTimer", "menuWindowName": "Offer", "defaultMenuTimeLimit": 4,
             "remoteTimeLimitKey": "", "menuTimeoutButton": "/No", "roundProgress": "."}]},
        {"name": "No", "components": [{"type": "Button", "buttonAnimationType": "None"}]})");
    const RoundProgress& clock = scene.Get<RoundProgress>("Clock");
    const Releases releases(scene.Get<Button>("No"));
    MenuManager& menus = MenuManager::Instance();

    menus.OpenMenu("Offer");
    scene.Step(100);
    // 100 steps make up half of the 4 seconds, so a step lasts 0.02 seconds and the limit is
    // reached after 200.
    EXPECT_NEAR(clock.Progress(), 0.5f, 0.01f);
    menus.CloseMenu("Offer");
    // Together with the 100 steps before, this goes well past the limit; a timer still running
    // would press now.
    scene.Step(200);
    EXPECT_EQ(releases.count, 0) << "the player was faster";

    menus.OpenMenu("Offer");
    // The second opening starts from zero: 198 steps stay just below the limit, and the next 6
    // cross it.
    scene.Step(198);
    EXPECT_EQ(releases.count, 0);
    scene.Step(6);
    EXPECT_EQ(releases.count, 1);
    // Coming back from a pause after the end must not press the button a second time.
    scene.Get<MenuWindowTimer>("Clock").OnApplicationPause(true);
    scene.Get<MenuWindowTimer>("Clock").OnApplicationPause(false);
    scene.Step(6);
    EXPECT_EQ(releases.count, 1) << "once only";
}
