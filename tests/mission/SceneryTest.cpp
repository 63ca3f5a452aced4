/*
 * Covers smaller things that stand around in a level: a labelled waypoint, a person, a crane, a
 * passenger on a ladder, the outline of a parking bay and the edge of the area. Most tests place
 * them through level files and templates, so the way from a level's parameters to the components
 * is tested too. The vehicle is moved by hand or the level is ended early, and the steps in
 * between are chosen so that short clips are either still running or surely over.
 */
#include "engine/animation/Animation.h"
#include "engine/animation/Animator.h"
#include "engine/core/Log.h"
#include "engine/physics/BoxCollider.h"
#include "engine/sprites/SpriteFont.h"
#include "game/controls/PlayerInput.h"
#include "game/level/EndGameAnimation.h"
#include "game/mission/LabeledWaypoint.h"
#include "game/vehicles/VehicleSettingsManager.h"
#include "tests/level/LevelScene.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;
using VorurazIvoz::Levels::ElementParameterMap;
using namespace VorurazIvoz::VehicleSettings;

TEST(Scenery, ComesToLifeAsTheLevelWantsIt)
{
    ElementParameterMap label;
    // The parameters reach the components by way of the level: the message ends up as the text
    // "Msg 2" in the label's child, and the mode as 6 in the person's animator, where it starts as
    // 0.
    label.Set("index", 0);
    label.Set("message", LabeledWaypoint::Message::Message2);
    ElementParameterMap pose;
    pose.Set("Mode", 6);
    // The crane's clips and the trigger sit on separate objects, and the trigger is given no
    // reference to the crane. The trigger lies 30 m behind the start, away from the placed
    // elements.
    LevelScene scene(
        R"({"name": "DzwigAnim", "components": [{"type": "Animation", "clips": ["idle", "down", "up"]}]},
           {"name": "Bridge", "position": [0, 0, -30], "components": [
               {"type": "BoxCollider", "isTrigger": true, "size": [4, 4, 4]}, {"type": "BridgeTrigger"}]})",
        {{"Levels/Quarnel/level01.document", LevelScene::Drive("level01")
                                                 .Place("Label", {0, 0, 10}, label)
                                                 .Place("Person", {5, 0, 5}, pose)},
         {"Moldins/PerLevel/Label.template.json",
          R"({"name": "Label", "components": [{"type": "BoxCollider", "isTrigger": true},
                                              {"type": "LabeledWaypoint", "font": "Text"}],
              "children": [{"name": "Text", "components": [{"type": "SpriteFont"}]}]})"},
         {"Moldins/Particles/waypoint.template.json",
          R"({"name": "Look", "components": [{"type": "ParticleWaypointVisual"}]})"},
         {"Moldins/PerLevel/Person.template.json",
          R"({"name": "Person", "components": [{"type": "Animator", "controller": "person"},
                                               {"type": "HumanAnimatorController"}]})"},
         {"person.animator.json",
          R"({"parameters": {"Mode": 0, "Chance": -1.0}, "states": {"Idle": {"clip": "idle",
              "behaviours": [{"type": "AnimatorRandom", "outputParameterName": "Chance"}]}}})"},
         {"idle.clip.json", R"({"length": 1, "loop": true, "tracks": {}})"},
         {"down.clip.json", R"({"length": 0.2, "tracks": {}})"},
         {"up.clip.json", R"({"length": 0.2, "tracks": {}})"}});

    scene.Step(5);
    Animator& person = scene.Get<Animator>("Person");
    EXPECT_EQ(person.GetInt("Mode"), 6);
    // The parameter starts at -1, so any value from 0 up shows that the state's behaviour has set
    // it.
    EXPECT_GE(person.GetFloat("Chance"), 0.0f);
    EXPECT_EQ(FindObject("Label")->GetComponentInChildren<SpriteFont>(true)->Text(), "Msg 2");

    Animation& crane = scene.Get<Animation>("DzwigAnim");
    scene.Car().Transform().SetPosition({0, 0, -30});
    scene.Step(3);
    EXPECT_TRUE(crane.IsPlaying("down"));
    // Enough steps for the clip of 0.2 s to end, so that leaving the trigger finds the crane
    // already down.
    scene.Step(20);
    scene.Car().Transform().SetPosition({});
    scene.Step(3);
    EXPECT_TRUE(crane.IsPlaying("up"));
    scene.Step(20);
    EXPECT_TRUE(crane.IsPlaying("idle"));

    // This time the vehicle leaves while the crane is still on its way down. The clip is not cut
    // short: it plays to its end, then the crane goes up and is idle again.
    scene.Car().Transform().SetPosition({0, 0, -30});
    scene.Step(3);
    scene.Car().Transform().SetPosition({});
    scene.Step(3);
    EXPECT_TRUE(crane.IsPlaying("down")) << "to its end";
    scene.Step(10);
    EXPECT_TRUE(crane.IsPlaying("up"));
    scene.Step(20);
    EXPECT_TRUE(crane.IsPlaying("idle"));
}

TEST(LadderPassenger, ComesDownWithTheLadderUnlessThePlayerIsQuicker)
{
    LevelScene scene(
        R"({"name": "Cat", "position": [0, 8, 8], "components": [{"type": "LadderPassenger"}]})");
    const Transform& cat = FindObject("Cat")->Transform();
    // Captured across both rounds, so an error in either of them fails the check at the end.
    const LogCapture log;
    // The ladder is an object of that name under the vehicle, and it has to be there before the
    // end animation starts. It is made in each round, right before play begins.
    const auto win = [&] {
        SceneObject::Create("Ladder", &scene.Car().Transform());
        scene.Level().StartGame();
        scene.Level().PlayEndGameAnimation();
        scene.Step(20);
    };
    win();
    EXPECT_EQ(cat.Position(), Vector3(0, 8, 8)) << "the ladder is on its way";
    // Stopping the animation keeps the end screen away, so the vehicle and its ladder stay long
    // enough for the cat to come down from 8 m.
    scene.Get<EndGameAnimation>("End").Stop(); // as while people talk
    scene.Step(250);
    EXPECT_LT(cat.Position().y, 1.0f);

    scene.Level().RestartLevel();
    scene.Step(LevelScene::loadingFrames);
    win();
    // The same number of steps as before, but nothing stops the end animation now. The vehicle is
    // gone before the ride is over, and the passenger has to cope with that without an error.
    scene.Step(250);
    EXPECT_EQ(scene.Level().Vehicle(), nullptr) << "the end screen is there";
    EXPECT_THAT(log.Texts(LogKind::Error), testing::IsEmpty());
}

TEST(ParkingOutline, SurroundsTheVehicleInItsBay)
{
    // The bay is turned by 90 degrees, so the vehicle's length lies along x and its width along z.
    // A route without waypoints is there as well, which the last check needs.
    const LevelScene scene(R"({"name": "Route", "components": [{"type": "WaypointManager"}]})",
                           {{"Levels/Quarnel/level01.document",
                             LevelScene::Drive("level01").Place("Bay", {0, 0, 50}, {}, 90.0f)},
                            {"Moldins/PerLevel/Bay.template.json",
                             R"({"name": "Bay", "components": [{"type": "LevelElement"},
                     {"type": "VehiclePlacement", "outlineTile": "template:Tile", "stretchableArea": "template:Floor"}]})"},
                            {"Floor.template.json", R"({"name": "Floor", "components": [
                     {"type": "MeshFilter", "mesh": "Body"}, {"type": "MeshRenderer"}, {"type": "ParticleWaypointVisual"}]})"},
                            {"Tile.template.json", R"({"name": "Tile", "components": [
                     {"type": "MeshFilter", "mesh": "Body"}, {"type": "MeshRenderer"}]})"}});
    // The vehicle is 2 m wide and 4 m long; the bay lies across.
    const std::pair<const char*, Vector3> tiles[] = {{"CabinFront", {2.25f, 0, 50}},
                                                     {"CabinBack", {-2.25f, 0, 50}},
                                                     {"CabinLeft", {0, 0, 51.25f}},
                                                     {"CabinRight", {0, 0, 48.75f}}};
    // From the middle of the bay it is 4 / 2 = 2 m to the vehicle's front and 2 / 2 = 1 m to its
    // side, and each tile lies 0.25 m further out. This gives x = 2.25 and -2.25, and z = 50 +
    // 1.25 and 50 - 1.25.
    for (const auto& [name, place] : tiles)
    {
        EXPECT_LT(Distance(FindObject(name)->Transform().Position(), place), 1e-3f) << name;
    }
    EXPECT_EQ(FindObject("CabOutline")->Tag(), "TruckPlacement");
    EXPECT_NE(FindObject("Floor"), nullptr) << "without waypoints it is open from the start";
}

TEST(EndOfTheArea, HoldsForOneKindOfVehicleAndIsAWallInFreeRoam)
{
    // The area is meant for boats, and both layouts have to be known to the steering manager for
    // the setups below to be found.
    GameScene scene(R"({"name": "Area", "components": [
            {"type": "BoxCollider", "isTrigger": true}, {"type": "EndGameTrigger"},
            {"type": "EndGameTriggerSwitcher", "steeringToTrigger": "Boat", "isNotTriggerOnSandbox": true}]},
        {"name": "Layouts", "components": [{"type": "SteeringOptionsManager", "steeringSetups": [
            {"setupName": "Car", "steeringTypes": [{}]}, {"setupName": "Boat", "steeringTypes": [{}]}]}]})");
    const BoxCollider& area = scene.Get<BoxCollider>("Area");
    // The order matters: the vehicle's settings are put in place first, then the input is told of
    // them, and the loaded level comes last, as that is when the area decides whether it applies.
    const auto loadWith = [&](SteeringSetupName controls) {
        auto settings = std::make_shared<VehicleSettingsData>();
        settings->SteeringSettings->SteeringSetup = controls;
        VehicleSettingsManager::Instance().CurrentVehicleSettings = settings;
        PlayerInput::Instance().InputSettingsLoaded();
        scene.Level().LevelLoaded();
    };
    loadWith(SteeringSetupName::Car);
    EXPECT_FALSE(area.Enabled());
    loadWith(SteeringSetupName::Boat);
    EXPECT_TRUE(area.Enabled());
    EXPECT_TRUE(area.IsTrigger());
    // The boat is still selected, so the collider stays on. Only its kind changes: it is solid now
    // and stops the vehicle instead of ending the level.
    GameSettings::Instance().levelSettings.SetGameMode(GameMode::Sandbox);
    scene.Level().LevelLoaded();
    EXPECT_FALSE(area.IsTrigger());
}
