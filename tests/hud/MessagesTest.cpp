/*
 * Checks which messages are shown, for how long, and which one gives way when two want the same
 * place. Texts go through MessageDisplayManager, which lends out a pool of two labels and returns
 * the index of the one used or -1, while MessageManager runs the countdown. ShownMessages gives
 * the visible texts in the order of the labels, each followed by a bar.
 */
#include "engine/core/Time.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/hud/MessageManager.h"
#include "tests/support/GameScene.h"
#include "tests/support/MessageDisplay.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

class Messages : public testing::Test
{
protected:
    static void NoteEnd() { ++countdowns; }
    // Static because NoteEnd is passed as a plain function. It isn't set back between tests, so
    // only one of them may count on it.
    static inline int countdowns = 0;

    GameScene scene{R"({"name": "Label", "components": [
                            {"type": "SpriteFont"}, {"type": "Label"}, {"type": "MessageLabel"}]},
                       {"name": "Messages", "components": [{"type": "MessageManager"},
                            {"type": "MessageDisplayManager", "label": "/Label",
                             "messageElementPool": 2, "textDisplayMode": "ForceUpper"}]})"};
    // These references are taken from the scene, which must therefore be declared first.
    MessageDisplayManager& display = scene.Get<MessageDisplayManager>("Messages");
    MessageManager& manager = scene.Get<MessageManager>("Messages");
};

} // namespace

TEST_F(Messages, HoldTheirPlaceUntilTheyHaveGone)
{
    EXPECT_EQ(display.DisplayMessage("Go"), 0);
    EXPECT_EQ(display.DisplayMessage("Stop"), -1) << "the place is taken";
    EXPECT_EQ(ShownMessages(), "GO|");
    // A different position is a different place, so this message gets the second label at once.
    EXPECT_EQ(display.DisplayMessage("Elsewhere", Vector3{0, 10, 0}), 1);
    EXPECT_EQ(display.DisplayMessage("Stop"), -1) << "and stays so";
    scene.Step(60);
    EXPECT_EQ(ShownMessages(), "") << "after a second";
    EXPECT_EQ(display.DisplayMessage("Stop"), 0);

    // Two labels take turns: the third message needs that of the first.
    display.DisplayMessage("a", Vector3{0, 10, 0});
    display.DisplayMessage("b", Vector3{0, 20, 0});
    EXPECT_EQ(ShownMessages(), "B|A|");
    display.StopMessageDisplay(0);
    // The result of a message that was refused can be handed back without harm: "A" stays.
    display.StopMessageDisplay(-1);
    EXPECT_EQ(ShownMessages(), "A|");
}

TEST_F(Messages, GiveTheirPlaceToMoreImportantOnes)
{
    using Priority = MessageDisplayManager::Priority;
    const auto show = [&](const char* text, Priority priority) {
        display.DisplayMessage(text, MessageStyle::Warning, 0.1f, 1.0f, priority);
        return ShownMessages();
    };
    EXPECT_EQ(show("Too rough", Priority::Note), "TOO ROUGH|");
    EXPECT_EQ(show("Turn around", Priority::Warning), "TURN AROUND|");
    // A less important message is dropped and doesn't wait for its turn.
    EXPECT_EQ(show("Late", Priority::Note), "TURN AROUND|");
    EXPECT_EQ(show("Out of time", Priority::Command), "OUT OF TIME|");
}

TEST_F(Messages, CountDownWhileTheGameIsPaused)
{
    Time::SetScale(0.0f);
    manager.CountdownFinished.Add(&NoteEnd);
    manager.PlayCountDown();
    std::string seen;
    for (int tenth = 0; tenth < 20; ++tenth)
    {
        // Every string ends with the empty one, so moments without a message add nothing, and
        // neither does a number that is still shown.
        if (!seen.ends_with(ShownMessages()))
        {
            seen += ShownMessages();
        }
        // A tenth of a second. Twenty of them make two seconds, in which the whole countdown must
        // have ended although the game's time stands still.
        scene.Step(5);
    }
    EXPECT_EQ(seen, "3|2|1|");
    EXPECT_EQ(countdowns, 1);

    manager.PlayCountDown();
    // 0.8 seconds, which is partway through the countdown.
    scene.Step(40);
    manager.StopCountDown();
    EXPECT_EQ(ShownMessages(), "");
    scene.Step(100);
    EXPECT_EQ(countdowns, 1) << "a countdown that was stopped never ends";
}
