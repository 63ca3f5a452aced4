/*
 * Checks that scene objects show and hide themselves, or run their tween back, when menus,
 * difficulty or owned items change. The scenes are put together as JSON text by two helpers. A
 * test then changes the state of a singleton such as MenuManager, GameSettings or StoreManager and
 * reads the active state or position of the objects that react to it.
 */
#include "game/economy/StoreManager.h"
#include "game/level/GameSettings.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/tween/ScenodeAnimation.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// The rule goes in raw behind "type":, so it has to bring its own quotes and may carry further
// fields: "ShowElementOnMenu", "menuNames": ["Main"] becomes one component with both. EmptyWindow,
// by contrast, quotes its type itself.
std::string Ruled(const std::string& name, const std::string& rule,
                  const std::string& children = {})
{
    return R"({"name": ")" + name + R"(", "components": [{"type": )" + rule +
           R"(}], "children": [)" + children + "]}";
}

std::string EmptyWindow(const std::string& name, const std::string& type)
{
    return R"({"name": ")" + name + R"(", "components": [{"type": "BoxCollider"},
        {"type": "MenuWindow", "windowType": ")" +
           type + R"("}]})";
}

} // namespace

TEST(VisibilityRules, FollowTheOpenWindow)
{
    GameScene scene(EmptyWindow("Main", "NormalWindow") + "," +
                    EmptyWindow("Options", "NormalWindow") + "," +
                    EmptyWindow("Notice", "PopupWindow") + "," +
                    Ruled("Logo", R"("ShowElementOnMenu", "menuNames": ["Main"])") + "," +
                    Ruled("Hint", R"("ShowElementOnMenu", "menuNames": ["Main"],
                                     "ignorePopUpMenus": false)"));
    MenuManager& menus = MenuManager::Instance();
    // The transforms are gathered once, while no menu is open, and the lambda keeps them. The
    // names come out in the order of that list, so "LogoHint" relies on Logo standing before Hint.
    const auto shown = [places = FindAll<Transform>(true)] {
        std::string names;
        for (const Ref<Transform>& place : places)
        {
            const bool isRuled = place->Name() == "Logo" || place->Name() == "Hint";
            names += isRuled && place->Object().IsActive() ? place->Name() : "";
        }
        return names;
    };
    EXPECT_EQ(shown(), "");
    menus.OpenMenu("Main");
    EXPECT_EQ(shown(), "LogoHint");
    menus.OpenMenu("Notice");
    EXPECT_EQ(shown(), "Logo") << "only one minds what lies above the window";
    menus.CloseMenu("Notice");
    EXPECT_EQ(shown(), "LogoHint");
    // A normal window replaces Main for both rules, unlike the popup, which only Hint minds.
    menus.OpenMenu("Options");
    EXPECT_EQ(shown(), "");
    menus.GoBack();
    EXPECT_EQ(shown(), "LogoHint");
}

TEST(VisibilityRules, AnElementTurnsRoundWhereItIs)
{
    GameScene scene(EmptyWindow("Main", "NormalWindow") + R"(,
        {"name": "Logo", "components": [{"type": "ShowElementOnMenu", "menuNames": ["Main"]},
            {"type": "ScenodeAnimation", "animationTime": 1, "animationData": [
                {"isUsed": true, "ease": "Linear", "positionTo": [100, 0, 0]}]}]})");
    const Transform& logo = FindObject("Logo")->Transform();
    // With the menu closed the tween must not start by itself, however long one waits.
    scene.Step(60);
    EXPECT_EQ(logo.LocalPosition().x, 0);
    MenuManager::Instance().OpenMenu("Main");
    scene.Step(15);
    // A step is 0.02 s, so 15 steps are 0.3 of the one second and 30 of the 100 units. Five steps
    // back lead to 20, not to a jump to either end. The tolerance is a little over one step of 2
    // units.
    EXPECT_NEAR(logo.LocalPosition().x, 30, 2.1f);
    MenuManager::Instance().CloseMenu("Main");
    scene.Step(5);
    EXPECT_NEAR(logo.LocalPosition().x, 20, 2.1f);
}

TEST(VisibilityRules, FollowWhatThePlayerHasChosen)
{
    Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    GameScene scene(Ruled("Campaign", R"("ShowElementWithMode", "gameModeActive": "Quarnel")") +
                    "," +
                    Ruled("Hard", R"("ShowElementWithDifficulty", "difficultiesActive": ["Normal"],
                         "stateWithDifficulty": true)"));
    const Ref<SceneObject> hard = FindObject("Hard");
    ASSERT_NE(hard, nullptr);
    selection.SetGameDifficulty(GameDifficulty::Kids);
    EXPECT_FALSE(hard->IsActive());
    selection.SetGameDifficulty(GameDifficulty::Normal);
    EXPECT_TRUE(hard->IsActive());
    EXPECT_NE(FindObject("Campaign"), nullptr);
}

TEST(VisibilityRules, FollowWhatThePlayerOwns)
{
    using IAP::GameItemID;
    GameScene scene(Ruled("Use", R"("ShowElementWithGameItemCount")"));
    IAP::StoreManager& store = IAP::StoreManager::Instance();
    const Ref<SceneObject> use = FindObject("Use");
    store.AddGameItems(GameItemID::continue_level, 1);
    EXPECT_TRUE(use->IsActive());
    // The store may have held some of these before the test, so the loop uses them up to the last
    // one.
    while (store.GetGameItemCount(GameItemID::continue_level) > 0)
    {
        store.UseGameItem(GameItemID::continue_level);
    }
    EXPECT_FALSE(use->IsActive());
    store.AddGameItems(GameItemID::continue_level, 1);
    EXPECT_TRUE(use->IsActive());
}
