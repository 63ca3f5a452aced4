/*
 * Feeds touches, mouse buttons and keys to a test world and checks what the game sees of them,
 * frame by frame. Events given to test.input wait until Step() plays a frame; the queries of Input
 * and InputLayer then answer for that frame. Touches are compared as text such as "3began ", a
 * finger's number with its phase. Much here turns on the border between frames: events that fall
 * within one frame must still be seen in their order, and a press stays with the layer that had it
 * first.
 */
#include "engine/input/Input.h"

#include "engine/input/InputLayer.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

std::string Phases()
{
    // The phase serves as an index, so these names have to stand in the order of the enum's
    // values.
    constexpr const char* names[] = {"began", "moved", "stationary", "ended", "cancelled"};
    std::string text;
    for (const Touch& touch : Input::Touches())
    {
        text += std::to_string(touch.finger) + names[static_cast<int>(touch.phase)] + " ";
    }
    return text;
}

} // namespace

TEST(Input, AFingerBeginsMovesAndEnds)
{
    TestWorld test;
    test.input->TouchDown({1, 1}, 3);
    test.Step();
    EXPECT_EQ(Phases(), "3began ");
    test.input->TouchMove({2, 1}, 3);
    test.Step();
    EXPECT_EQ(Phases(), "3moved ");
    test.input->TouchDown({5, 5}, 4);
    test.Step();
    EXPECT_EQ(Phases(), "3stationary 4began ");
    test.input->TouchUp({2, 2}, 3);
    test.Step();
    EXPECT_EQ(Phases(), "3ended 4stationary ");
    test.Step();
    EXPECT_EQ(Phases(), "4stationary ");
}

TEST(Input, ATapShorterThanAFrameIsStillSeen)
{
    TestWorld test;
    for (int tap = 0; tap < 2; ++tap)
    {
        test.input->TouchDown({1, 1});
        test.input->TouchUp({1, 1});
    }
    std::string seen;
    // Four events are waiting and each is seen in a frame of its own; the fifth frame shows that
    // nothing is left over.
    for (int frame = 0; frame < 5; ++frame)
    {
        test.Step();
        seen += Phases();
    }
    EXPECT_EQ(seen, "0began 0ended 0began 0ended ");
}

TEST(Input, ASwipeThatEndsWithinAFrameIsSeenAllTheWay)
{
    TestWorld test;
    test.input->TouchDown({1, 1});
    test.input->TouchMove({4, 1});
    test.input->TouchUp({4, 1});
    std::string seen;
    std::vector<float> way;
    for (int frame = 0; frame < 3; ++frame)
    {
        test.Step();
        seen += Phases();
        // front() needs a touch in the list. The finger is there in these three frames; one frame
        // after "ended" it would be gone.
        way.push_back(Input::Touches().front().position.x);
    }
    EXPECT_EQ(seen, "0began 0moved 0ended ");
    EXPECT_EQ(way, (std::vector<float>{1, 4, 4}));
}

TEST(Input, TheMouseCountsAsAFingerUnlessSwitchedOff)
{
    TestWorld test;
    test.input->next.mouseButtons.push_back({0, true});
    test.Step();
    EXPECT_EQ(Phases(), "0began ");
    test.input->next.mousePosition = {9, 9};
    test.Step();
    EXPECT_EQ(Phases(), "0moved ");
    test.input->next.mouseButtons.push_back({0, false});
    // The first frame reports "ended", the second clears the list, so that what is seen below
    // comes from the new press alone.
    test.Step(2);
    Input::SetMouseActsAsTouch(false);
    test.input->next.mouseButtons.push_back({0, true});
    test.Step();
    EXPECT_EQ(Phases(), "");
    EXPECT_TRUE(Input::WasMousePressed(0));
}

TEST(Input, KeysAreHeldBetweenPressAndRelease)
{
    TestWorld test;
    test.input->Hold(Key::Right);
    test.Step();
    EXPECT_TRUE(Input::WasPressed(Key::Right));
    EXPECT_EQ(Input::Axis("Horizontal"), 1.0f);
    test.Step();
    EXPECT_FALSE(Input::WasPressed(Key::Right));
    EXPECT_TRUE(Input::IsHeld(Key::Right));
    test.input->Release(Key::Right);
    test.Step();
    EXPECT_TRUE(Input::WasReleased(Key::Right));
    EXPECT_FALSE(Input::IsHeld(Key::Right));
}

TEST(Input, APressBelongsToWhatLayOnTopWhenItBegan)
{
    TestWorld test;
    const InputLayer& game = InputLayer::Ground();
    InputLayer window;
    InputLayer dialog(10);
    test.input->Hold(Key::Escape);
    test.Step();
    EXPECT_TRUE(game.WasPressed(Key::Escape));
    window.Open(); // as the press wants it
    test.input->Release(Key::Escape);
    test.Step();
    EXPECT_FALSE(window.WasReleased(Key::Escape)) << "it would close again";
    EXPECT_FALSE(game.WasReleased(Key::Escape)) << "something covers it";

    dialog.Open();
    // The window is opened last and still gets nothing: the dialog's 10 outweighs the order of
    // opening.
    window.Open();
    test.input->Hold(Key::Return);
    test.Step();
    EXPECT_TRUE(dialog.WasPressed(Key::Return)) << "it is nearer";
    EXPECT_FALSE(window.IsHeld(Key::Return));
    dialog.Close();
    EXPECT_FALSE(window.IsHeld(Key::Return)) << "it was pressed in the dialog";
    test.input->Release(Key::Return);
    test.Step();
    // A held key isn't handed down when the dialog closes, so the window needs a fresh press.
    test.input->Hold(Key::Return);
    test.Step();
    EXPECT_TRUE(window.IsHeld(Key::Return));
}
