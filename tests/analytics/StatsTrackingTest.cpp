/*
 * Checks the text that tells statistics which menu windows are open, as windows of two kinds are
 * opened one after the other.
 */
#include "game/analytics/StatsTrackingController.h"
#include "game/ui/menu/MenuManager.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

TEST(StatsTracking, TellsInWhichWindowsSomethingHappened)
{
    const auto window = [](const std::string& name, const std::string& type) {
        return R"({"name": ")" + name + R"(", "components": [{"type": "BoxCollider"},
            {"type": "MenuWindow", "windowType": ")" +
               type + R"("}]})";
    };
    GameScene scene(window("EndGameMenu", "NormalWindow") + "," +
                    window("Settings", "PopupWindow"));
    // Built afresh at each call, so it shows the windows open at that moment.
    const auto context = [] {
        return PluginAgents::StatsTrackingController::CreateEventMenuContext().At("MenuWindow");
    };
    EXPECT_EQ(context(), "game_NONE");
    MenuManager& menus = MenuManager::Instance();
    menus.OpenMenu("Settings");
    EXPECT_EQ(context(), "game_Popup_Settings");
    menus.OpenMenu("EndGameMenu");
    // The popup was opened first but is named last, and it stays open when the normal window comes
    // up.
    EXPECT_EQ(context(), "game_EndGameMenu_Popup_Settings");
}
