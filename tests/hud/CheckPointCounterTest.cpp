/*
 * Checks that a message set on the counter is shown for a length of time that doesn't run on
 * during a pause.
 */
#include "game/hud/CheckPointCounter.h"

#include "engine/core/Time.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(CheckPointCounters, ShowAMessageForSomeTimeOfPlay)
{
    GameScene scene(R"({"name": "Counter", "components": [
        {"type": "SpriteFont"}, {"type": "CheckPointCounter"}]})");
    CheckPointCounter& counter = *CheckPointCounter::Instance();
    scene.Level().LevelLoaded();
    EXPECT_FALSE(counter.GetFontActive());
    counter.SetMessage(Colour{0, 1, 0, 1}, "GO!", 1);
    // 100 frames are two seconds, twice the message's time, but none of it counts at scale 0.
    Time::SetScale(0);
    scene.Step(100);
    Time::SetScale(1);
    EXPECT_TRUE(counter.GetFontActive());
    EXPECT_EQ(counter.GetText(), "GO!");
    // At 50 frames a second this is just over the one second asked for.
    scene.Step(52);
    EXPECT_FALSE(counter.GetFontActive());
}
