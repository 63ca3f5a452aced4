/*
 * Puts one dangerous element at a time into a level: a tide that lifts the scene's water as time
 * runs out, and an explosive that counts as a crash when touched. Both change things that outlast
 * the moment, so the tests also check the way back. The water returns to its height when the tide
 * goes, and the fire vanishes when the recorder goes back to a time before it.
 */
#include "engine/particles/ParticleSystem.h"
#include "game/mission/Explosive.h"
#include "game/mission/Tide.h"
#include "game/rewind/GameStateRecorder.h"
#include "tests/level/LevelScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// The level, with one more element beside the road.
GameScene::Files LevelWith(const std::string& element)
{
    // The element stands 30 m to the side, so the vehicle does not touch it until a test moves it
    // there.
    return {{"Levels/Quarnel/level01.document",
             LevelScene::Drive("level01").Place("Element", {30, 0, 0})},
            {"Moldins/PerLevel/Element.template.json", element}};
}

} // namespace

TEST(Tide, RisesUntilTheTimeIsUpAndGoesWithTheLevel)
{
    LevelScene scene(R"({"name": "Place", "children": [
            {"name": "Water", "position": [0, -1, 0]},
            {"name": "Pool", "position": [0, -2, 0], "components": [{"type": "WaterSurface"}]}]})",
                     LevelWith(R"({"name": "Tide", "components": [{"type": "Tide"}]})"));
    const auto heightOf = [&](const char* part) { return scene.Get<Transform>(part).Position().y; };
    scene.Level().StartGame();
    // At half of the time limit both waters have risen by half a metre, each from its own height:
    // -1 to -0.5 and -2 to -1.5.
    scene.Level().SetElapsedTime(scene.Level().TimeLimit() / 2);
    scene.Step();
    EXPECT_NEAR(heightOf("Place/Water"), -0.5f, 0.01f);
    EXPECT_NEAR(heightOf("Place/Pool"), -1.5f, 0.01f);

    // The tide belongs to the level but the water to the scene, so the tide must put the water
    // back when it is destroyed.
    Destroy(Find<Tide>()->Object());
    scene.Step();
    EXPECT_EQ(heightOf("Place/Water"), -1);
}

TEST(Explosive, IsACrashForWhoeverTouchesIt)
{
    LevelScene scene(R"({"name": "Past", "components": [{"type": "GameStateRecorder"}]})",
                     LevelWith(R"({"name": "Bottles", "components": [
            {"type": "BoxCollider", "isTrigger": true, "size": [2, 2, 2]}, {"type": "Explosive", "explosion": "Fire"}],
         "children": [{"name": "Fire", "components": [
            {"type": "ParticleSystem", "playOnCreate": false, "isLooping": false, "bursts": [[0, 20]]}]}]})"));
    scene.Config().EndGameAtCrash = true;
    scene.Level().StartGame();
    scene.Step(5);
    const Ref<ParticleSystem> fire = Find<Explosive>()->GetComponentInChildren<ParticleSystem>();
    // The system does not play when created, so particles counted later come from the explosion
    // alone.
    EXPECT_EQ(fire->Count(), 0);
    scene.Car().Transform().SetPosition({30, 0, 0});
    scene.Step(40);
    GameStateRecorder& recorder = *GameStateRecorder::Instance();
    ASSERT_EQ(recorder.State(), RecorderState::Rewinding) << "it was a crash";
    EXPECT_GT(fire->Count(), 0) << "the player sees what happened";
    // The recording began before the touch, so the particles must be taken back along with the
    // rest.
    recorder.SetTime(recorder.RecordingStartTime());
    EXPECT_EQ(fire->Count(), 0) << "it has not happened yet";
}
