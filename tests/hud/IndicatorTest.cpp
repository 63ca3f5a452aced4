/*
 * Checks two indicators in running scenes: one that shows how well a vehicle stands in a parking
 * bay, and one that grows while something is going on and shrinks again afterwards. The first is
 * shown and hidden by its layer and the second by switching its graphics on and off, so the tests
 * look at different things to tell whether they can be seen.
 */
#include "engine/sprites/Sprite.h"
#include "game/hud/LoadingIndicator.h"
#include "tests/level/LevelScene.h"

#include <gtest/gtest.h>

using VorurazIvoz::UI::LoadingIndicator;

TEST(ParkingIndicator, ShowsHowWellTheVehicleStandsWhileItIsInTheBay)
{
    constexpr int hidden = 20;
    constexpr int shown = 21;
    // The layers are named before the scene is built, so that the panel can find them by name.
    engine::Layers::SetName(hidden, "GUIInvisible");
    engine::Layers::SetName(shown, "GUI");
    LevelScene scene(
        R"({"name": "Parking", "components": [
               {"type": "ParkingIndicator", "precisionBar": "Bar", "requiredPrecisionIndicator": "Mark"}],
            "children": [{"name": "Bar", "components": [{"type": "Sprite"}]}, {"name": "Mark"}]})",
        {{"Levels/Quarnel/level01.document",
          LevelFile("level01").Place("Vehicles/Car").Place("Bay", {0, 0, 50})},
         {"Moldins/PerLevel/Bay.template.json",
          R"({"name": "Bay", "tag": "TruckPlacement", "components": [
                 {"type": "BoxCollider", "isTrigger": true, "size": [20, 4, 8]}, {"type": "PreciseParkingFinish"}]})"}});
    scene.Level().StartGame();
    const engine::SceneObject& panel = *engine::FindObject("Parking");
    const engine::Transform& bar = engine::FindObject("Parking/Bar")->Transform();
    EXPECT_EQ(panel.Layer(), hidden);

    // The bay's trigger is centred on (0, 0, 50) and reaches 10 to each side, so a car 2.5 off the
    // centre is well inside it. The bar stands at half its length there.
    scene.Car().Transform().SetPosition({2.5f, 0, 50});
    scene.Step(150);
    EXPECT_EQ(panel.Layer(), shown);
    EXPECT_NEAR(bar.LocalScale().x, 0.5f, 0.01f);

    // Back at the origin the car is outside the trigger, which begins at z = 46. Within a few
    // frames the panel is hidden and the bar empty.
    scene.Car().Transform().SetPosition({});
    scene.Step(3);
    EXPECT_EQ(panel.Layer(), hidden);
    EXPECT_EQ(bar.LocalScale().x, 0.0f);
}

TEST(LoadingIndicator, TurnsRoundWhereItIs)
{
    GameScene scene(R"({"name": "Busy", "components": [
                           {"type": "LoadingIndicator", "visibilityAnimation": ".", "graphicsObjects": ["Wheel"]},
                           {"type": "ScenodeAnimation", "animationTime": 1, "animationData": [{}, {"isUsed": true, "ease": "Linear", "scaleFrom": [0, 0, 0]}]}],
                        "children": [{"name": "Wheel"}]})");
    // Looked up once and kept as a Ref, then asked for its state before, during and after the
    // animation.
    const engine::Ref<engine::SceneObject> wheel =
        &engine::FindObject("Busy")->Transform().Child(0).Object();
    const engine::Transform& busy = engine::FindObject("Busy")->Transform();
    EXPECT_FALSE(wheel->IsActiveInHierarchy());

    LoadingIndicator::ShowActivityView();
    scene.Step(10);
    EXPECT_TRUE(wheel->IsActiveInHierarchy());
    // Ten frames are 0.2 of the animation's one second, and with a linear curve the scale is 0.2
    // as well. The tolerance allows for one frame of 0.02 more or less.
    EXPECT_NEAR(busy.LocalScale().x, 0.2f, 0.03f);
    LoadingIndicator::HideActivityView();
    scene.Step(5);
    // Hiding runs back from the scale that was reached: 0.2 less five frames of 0.02 leaves 0.1.
    EXPECT_NEAR(busy.LocalScale().x, 0.1f, 0.03f);
    EXPECT_TRUE(wheel->IsActiveInHierarchy()) << "until it has faded";
    // Five more frames would do to reach zero; only then is the wheel switched off.
    scene.Step(10);
    EXPECT_FALSE(wheel->IsActiveInHierarchy());
}
