/*
 * Checks how a level ends, or goes on to its next step, once the vehicle has reached a zone: by
 * parking precisely, by entering, by mooring slowly or by stopping for an alert. Most tests build
 * a level with PlayLevelWith and a JSON template for the zone, start the game, set the car's place
 * and speed directly and read the game state some steps later. Speeds just above and just below a
 * limit are tried in turn, so the steps between the checks must be enough for the finish to react.
 * Where a next step follows, the test waits for the number of frames that loading takes.
 */
#include "engine/scene/TimeHold.h"
#include "game/controls/PlayerInput.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/mission/NextGoal.h"
#include "game/mission/finishes/BoatZoneFinish.h"
#include "game/mission/finishes/PreciseParkingFinish.h"
#include "tests/level/LevelScene.h"
#include "tests/support/MessageDisplay.h"

#include <gtest/gtest.h>

using VorurazIvoz::Gameplay::GameState;
using VorurazIvoz::Levels::BoatZoneFinish;
using VorurazIvoz::Levels::ElementParameterMap;
using VorurazIvoz::Levels::PreciseParkingFinish;

namespace
{

/// A level that ends at "Zone", 50 m ahead; the vehicle waits at the origin.
LevelScene PlayLevelWith(const std::string& zone, const ElementParameterMap& parameters = {})
{
    // The zone's JSON is stored under the path from which the level takes its "Zone" element, so
    // the caller chooses the kind of finish. The step "tow" is there for finishes that go on, and
    // the Advice template for the mooring, which names it as its floating text.
    return LevelScene(
        messageDisplay,
        {{"Levels/Quarnel/level01.document", LevelFile("level01")
                                                 .Place("Vehicles/Car")
                                                 .Place("Zone", {0, 0, 50}, parameters)
                                                 .NextStep("tow")},
         {"Levels/steps/tow.document", LevelScene::Drive("tow")},
         {"Advice.template.json", R"({"name": "Advice", "children": [{"name": "Letters"}]})"},
         {"Moldins/PerLevel/Zone.template.json", zone}});
}

// The box reaches 10 m to each side of its middle, so a car that is 6 m off is still in the bay
// although its precision is 0.
constexpr const char* bay = R"({"name": "Zone", "tag": "TruckPlacement", "components": [
    {"type": "BoxCollider", "isTrigger": true, "size": [20, 4, 20]}, {"type": "PreciseParkingFinish"}]})";
// The box has no size here. It comes from the level file as the triggerSize that Mooring() sets.
constexpr const char* mooring = R"({"name": "Zone", "tag": "TruckPlacement", "components": [
    {"type": "BoxCollider"}, {"type": "BoatZoneFinish", "floatingText": "template:Advice"}]})";
constexpr const char* emergency = R"({"name": "Zone", "components": [
    {"type": "SphereCollider", "radius": 6}, {"type": "TriggerZoneFinish"}]})";

// hasNextStep chooses between the two outcomes: false ends the level in the zone, true loads the
// step that the level file names.
ElementParameterMap Mooring(bool hasNextStep)
{
    ElementParameterMap parameters;
    parameters.Set("hasNextStep", hasNextStep);
    parameters.Set("triggerSize", engine::Array<float>{20, 4, 20});
    return parameters;
}

} // namespace

TEST(PreciseParkingFinish, MeasuresDistanceAndAngleToTheBay)
{
    LevelScene scene = PlayLevelWith(bay);
    scene.Level().StartGame();
    const auto& finish = *engine::Find<PreciseParkingFinish>();
    EXPECT_NEAR(finish.RequiredPrecision(), 0.6f, 0.0001f);
    const struct
    {
        // Sideways from the middle of the bay, along x.
        float distance; ///< m
        float heading;  ///< degrees
        // 0 is the worst and the value doesn't go below it: 2.5 m cost a half, and 6 m cost
        // everything. Between 30 and 15 degrees the precision rises by 0.25.
        float precision;
    } places[] = {
        {6.0f, 0.0f, 0.0f}, {2.5f, 0.0f, 0.5f}, {0.0f, 30.0f, 0.525f}, {0.0f, 15.0f, 0.775f}};
    for (const auto& [distance, heading, precision] : places)
    {
        // Checked before each new place, so the first three must have left the game running. With
        // 0.6 required, 0.525 isn't enough yet, and 0.775 at the last place ends the level.
        EXPECT_EQ(scene.Level().GameState(), GameState::Playing);
        scene.Car().Transform().SetPose({distance, 0, 50},
                                        engine::Quaternion::Euler({0, heading, 0}));
        scene.Step(3);
        EXPECT_NEAR(finish.ParkingPrecision(), precision, 0.001f) << distance << ", " << heading;
    }
    EXPECT_EQ(scene.Level().GameState(), GameState::EndGameAnimation);
    EXPECT_TRUE(scene.Car().Rigidbody()->IsKinematic()) << "it stays where it is";
}

TEST(PreciseParkingFinish, WaitsUntilTheVehicleStands)
{
    LevelScene scene = PlayLevelWith(bay);
    scene.Level().StartGame();
    scene.Car().Transform().SetPosition({0, 0, 50});
    // Place and heading are right from the start, so it is the speed alone that keeps the level
    // from ending.
    scene.Car().Rigidbody()->SetVelocity({0, 0, 0.5f});
    scene.Step(10);
    EXPECT_EQ(scene.Level().GameState(), GameState::Playing);
    scene.Car().Rigidbody()->SetVelocity({});
    scene.Step(3);
    EXPECT_EQ(scene.Level().GameState(), GameState::EndGameAnimation);
}

TEST(PreciseParkingFinish, MeasuresToTheOutlineThatTheBayDrawsForTheVehicle)
{
    // This zone has no collider at all; the outline from VehicleVisualPlacement takes the place of
    // the bay's box.
    LevelScene scene = PlayLevelWith(R"({"name": "Zone", "components": [
        {"type": "PreciseParkingFinish"}, {"type": "VehicleVisualPlacement"}]})");
    scene.Level().StartGame();
    // 2.5 m short of the middle gives the same 0.5 as 2.5 m to the side does in the bay, so the
    // direction of the error makes no difference.
    scene.Car().Transform().SetPosition({0, 0, 47.5f});
    scene.Step(10);
    EXPECT_NEAR(engine::Find<PreciseParkingFinish>()->ParkingPrecision(), 0.5f, 0.001f);
    EXPECT_EQ(scene.Level().GameState(), GameState::Playing) << "half outside";
}

TEST(PreciseParkingFinish, FramesTheVehicleWithItsTrailer)
{
    LevelScene scene(
        messageDisplay,
        {{"Levels/Quarnel/level01.document", LevelFile("level01")
                                                 .Place("Vehicles/Car")
                                                 .Place("Trailer", {0, 0, -5})
                                                 .Place("Zone", {0, 0, 50}, {}, 90.0f)},
         {"Moldins/PerLevel/Trailer.template.json", R"({"name": "Trailer", "components": [
              {"type": "LevelElement"}, {"type": "Rigidbody"}, {"type": "Trailer"},
              {"type": "MeshFilter", "mesh": "Body"}, {"type": "MeshRenderer"}]})"},
         {"Moldins/PerLevel/Zone.template.json", R"({"name": "Zone", "components": [
              {"type": "PreciseParkingFinish"},
              {"type": "VehicleVisualPlacement", "frame": "template:Frame"}]})"},
         {"Frame.template.json", R"({"name": "Frame", "components": [{"type": "FrameVisual"}]})"}});
    // Car and trailer together reach from 2 m to -7 m along their own axis, so their middle is at
    // (2 - 7) / 2 = -2.5 m. The zone is turned by 90 degrees, which makes that axis the x axis of
    // the world: hence x = -2.5 at z = 50. A frame for the car alone would be centred elsewhere.
    const engine::Vector3 middle = engine::FindObject("OutlineFrame")->Transform().Position();
    EXPECT_LT((middle - engine::Vector3{-2.5f, 0, 50}).Length(), 0.01f) << "from 2 m to -7 m";
}

TEST(EnterZoneFinish, BrakesUntilTheVehicleStandsOrTheRunIsBegunAnew)
{
    LevelScene scene;
    scene.Level().StartGame();
    scene.Car().Rigidbody()->SetVelocity({0, 0, 10});
    scene.DriveIntoFinish();
    EXPECT_EQ(PlayerInput::Instance().Brakes(), 1.0f);
    // The brake has to be let go at a standstill, because a brake that is held on there drives the
    // vehicle back.
    scene.Car().Rigidbody()->SetVelocity({});
    scene.Step();
    EXPECT_EQ(PlayerInput::Instance().Brakes(), 0.0f) << "it would reverse";
    // Moving again brings the brake back, so the speed is looked at in each frame and not just
    // once on entering.
    scene.Car().Rigidbody()->SetVelocity({0, 0, 10});
    scene.Step();
    EXPECT_EQ(PlayerInput::Instance().Brakes(), 1.0f);
    // Restarted while the brake is still on. If the finish didn't let go of it, the new run would
    // begin with a braked vehicle.
    scene.Level().RestartLevel();
    scene.Step(LevelScene::loadingFrames);
    EXPECT_EQ(PlayerInput::Instance().Brakes(), 0.0f);
}

TEST(BoatZoneFinish, EndsTheLevelWhenTheBoatIsSlow)
{
    LevelScene scene = PlayLevelWith(mooring, Mooring(false));
    scene.Level().StartGame();
    scene.Car().Transform().SetPosition({0, 0, 50});
    // The limit lies between 5.1 m/s here and 4.9 m/s below.
    scene.Car().Rigidbody()->SetVelocity({0, 0, 5.1f});
    scene.Step(5);
    EXPECT_EQ(scene.Level().GameState(), GameState::Playing);
    EXPECT_NE(engine::FindObject("Advice"), nullptr) << "who is too fast isn't told to stop";
    {
        // Time is held for this block. The boat is now slow enough, yet the level must not end,
        // and when the hold goes out of scope the last part of the test can go on normally.
        engine::TimeHold rewind("rewind");
        rewind.Stop();
        scene.Car().SetVelocity(0.0f);
        scene.Step(3);
        EXPECT_EQ(scene.Level().GameState(), GameState::Playing) << "nobody drives";
    }
    scene.Car().Rigidbody()->SetVelocity({0, 0, 4.9f});
    scene.Step(3);
    EXPECT_EQ(scene.Level().GameState(), GameState::EndGameAnimation);
    // The advice belongs to the zone while the game is played and has to go when the level ends.
    EXPECT_EQ(engine::FindObject("Advice"), nullptr);
}

TEST(BoatZoneFinish, GoesOnToTheNextStep)
{
    LevelScene scene = PlayLevelWith(mooring, Mooring(true));
    scene.Level().StartGame();
    scene.Car().Transform().SetPosition({0, 0, 50});
    // The car stands, so it is slow enough at once. The wait is for the next step to load, which a
    // few frames wouldn't cover.
    scene.Step(LevelScene::loadingFrames);
    EXPECT_TRUE(scene.Level().CurrentLevelIsSubStep());
}

TEST(TriggerZoneFinish, WantsTheVehicleToStopAndGoesOnToTheNextStep)
{
    LevelScene scene = PlayLevelWith(emergency);
    scene.Level().StartGame();
    const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance();
    // An order of Command priority is shown first and keeps the zone's own order off the display.
    // The number that comes back is needed to take it away again.
    const int otherOrder =
        display->DisplayMessage("FOLLOW IT", MessageStyle::Emergency, 0.0f, 100.0f,
                                MessageDisplayManager::Priority::Command);
    scene.Car().Transform().SetPosition({0, 0, 50});
    // Slightly too fast: 2.1 m/s leaves the level running, while 1.9 m/s at the end of the test is
    // slow enough.
    scene.Car().Rigidbody()->SetVelocity({0, 0, 2.1f});
    scene.Step(10);
    EXPECT_EQ(ShownMessages(), "FOLLOW IT|");
    display->StopMessageDisplay(otherOrder);
    // With the other order gone, the zone's order has to appear by itself, without the car
    // entering again.
    scene.Step(2);
    EXPECT_EQ(scene.Level().GameState(), GameState::Playing);
    EXPECT_FALSE(NextGoal().has_value()) << "nothing leads back";
    const std::string order = "STOP!\nEMERGENCY ALERT!|";
    EXPECT_EQ(ShownMessages(), order);
    scene.Crash(10.0f);
    EXPECT_EQ(ShownMessages(), "") << "a crash has its own message";
    // The crash interrupts the game. Once it is played again the order must come back, or the
    // player wouldn't know what to do in the zone.
    ASSERT_TRUE(scene.PlayUntil(GameState::Playing));
    EXPECT_EQ(ShownMessages(), order);
    scene.Car().Rigidbody()->SetVelocity({0, 0, 1.9f});
    scene.Step(LevelScene::loadingFrames);
    EXPECT_TRUE(scene.Level().CurrentLevelIsSubStep());
}
