/*
 * Checks when a warning speaks again and that hiding it leaves other messages alone. The steps
 * between the calls let the shown label run out, so an empty display means that Show() kept
 * silent.
 */
#include "game/level/RepeatedWarning.h"

#include "game/hud/MessageDisplayManager.h"
#include "tests/level/LevelScene.h"
#include "tests/support/MessageDisplay.h"

#include <gtest/gtest.h>

TEST(RepeatedWarning, IsRepeatedAfterAWhileAndForWhoWentBackInTime)
{
    LevelScene scene(messageDisplay);
    scene.Level().StartGame();
    scene.Step(50);
    RepeatedWarning warning;
    warning.Show("Turn back!");
    EXPECT_EQ(ShownMessages(), "Turn back!|");
    scene.Step(200);
    warning.Show("Turn back!");
    EXPECT_EQ(ShownMessages(), "") << "the player knows";
    scene.Step(250);
    // 450 frames after the first showing the warning is due again, while 200 were too few.
    warning.Show("Turn back!");
    EXPECT_EQ(ShownMessages(), "Turn back!|") << "but is still there";
    scene.Step(200);

    // The level time now lies before the last showing, so the 200 frames since then no longer hold
    // the warning back.
    scene.Level().SetElapsedTime(0.5f);
    warning.Show("Turn back!");
    EXPECT_EQ(ShownMessages(), "Turn back!|");
    warning.Hide();
    EXPECT_EQ(ShownMessages(), "") << "done";
}

TEST(RepeatedWarning, TakesNoOtherMessageAway)
{
    LevelScene scene(messageDisplay);
    scene.Level().StartGame();
    scene.Step(50);
    RepeatedWarning warning;
    warning.Show("Turn back!");
    scene.Step(200);
    for (int number = 0; number < 10; ++number) // as many as there are labels
    {
        MessageDisplayManager::Instance()->DisplayMessage(
            std::to_string(number), engine::Vector3::Up() * static_cast<float>(number + 1));
    }
    // The ten messages have taken over the label the warning once had, so Hide() must leave it as
    // it is.
    warning.Hide();
    EXPECT_TRUE(ShownMessages().starts_with("9|"));
}
