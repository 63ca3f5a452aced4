/*
 * Lets fingers touch things in a ToolkitWorld and compares, word for word, which touch events
 * reach whom. Each Down, Move or Up has run its frame when it returns, so a Story already holds
 * the outcome and Take hands it over. The last test turns to the overlay camera: its size after a
 * change of resolution, and whether it stays on while somebody still needs it.
 */
#include "tests/sdk/ToolkitWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// Writes down what a touchable thing hears.
struct Story : Referable
{
    explicit Story(BaseObserverCollider& touchable)
    {
        touchable.TouchDown.Add(this, &Story::HandleDown);
        touchable.BeginMove.Add(this, &Story::HandleBegin);
        touchable.Moving.Add(this, &Story::HandleMoving);
        touchable.EndMove.Add(this, &Story::HandleEnd);
        touchable.TouchUp.Add(this, &Story::HandleUp);
        touchable.TouchCancel.Add(this, &Story::HandleCancel);
    }

    void HandleDown(ObserverTouch&) { text += "down "; }
    void HandleBegin(ObserverTouch&) { text += "begin "; }
    void HandleMoving(ObserverTouch&) { text += "moving "; }
    void HandleEnd(ObserverTouch&) { text += "end "; }
    void HandleUp(ObserverTouch&) { text += "up "; }
    void HandleCancel(ObserverTouch&) { text += "cancel "; }

    // Empties the text as it returns it, so the next comparison sees what came since and not the
    // whole run.
    std::string Take() { return std::exchange(text, {}); }

    std::string text;
};

} // namespace

TEST(ToolkitTouch, MeetsWhatIsNearestOnTheLayerOfTheSdk)
{
    ToolkitWorld test;
    // The camera stands at z -10, so the thing at z 1 covers the one at z 5. The one at z 0 would
    // cover both if it stayed on the SDK's layer.
    Story behind(test.AddTouchable({0, 0, 5}));
    ObserverColliderPMGUI& front = test.AddTouchable({0, 0, 1});
    Story before(front);
    ObserverColliderPMGUI& elsewhere = test.AddTouchable({0, 0, 0});
    elsewhere.Object().SetLayer(0);
    Story otherLayer(elsewhere);

    test.Down({0, 0});
    test.Up({0, 0});
    EXPECT_EQ(before.Take(), "down up ");
    front.Object().SetActive(false);
    test.Down({0, 0});
    test.Up({0, 0});
    EXPECT_EQ(behind.Take(), "down up ");
    EXPECT_EQ(before.Take() + otherLayer.Take(), "");
}

TEST(ToolkitTouch, GoesOnWhileNewTouchesAreBlocked)
{
    ToolkitWorld test;
    Story story(test.AddTouchable({0, 0, 1}));
    // The finger must be down before the block begins, which stops new touches but lets a running
    // one finish.
    test.Down({0, 0});
    test.touches->SetBlockTouches(true);
    test.Move({5, 0});
    test.Up({5, 0});
    EXPECT_EQ(story.Take(), "down begin end up ");
    test.Down({0, 0});
    test.Up({0, 0});
    EXPECT_EQ(story.Take(), "");
}

TEST(ToolkitTouch, IsLetGoWhenTheFingerLeavesUnlessItMayGoAnywhere)
{
    ToolkitWorld test;
    ObserverColliderPMGUI& touchable = test.AddTouchable({0, 0, 1});
    Story story(touchable);
    const auto drag = [&] {
        test.Down({0, 0});
        test.Move({10, 0});
        // The collider is 100 wide and ends at x 50, so 10 begins a move and 200 lies outside.
        // With registerInAreaOnly this step ends and cancels the touch, and the later Up adds
        // nothing.
        test.Move({200, 0});
        test.Up({200, 0});
        return story.Take();
    };
    EXPECT_EQ(drag(), "down begin end cancel ");
    touchable.registerInAreaOnly = false;
    EXPECT_EQ(drag(), "down begin moving end up ");
}

TEST(ToolkitTouch, EndsInSilenceWhenOnlyItsGroupHearsOfIt)
{
    ToolkitWorld test;
    Story story(test.AddTouchable({0, 0, 1}));
    test.Down({0, 0});
    test.touches->CreateMultiTouch(std::array{test.touches->GetFirstTouch()});
    test.touches->Touches[0].sendMessagesWhileMultiTouch = false;
    test.Up({0, 0});
    EXPECT_EQ(story.Take(), "down ");
    EXPECT_EQ(test.touches->GetFirstTouch(), -1);
}

TEST(OverlayCamera, HasOneUnitForEachPixelAndIsOnWhileItIsNeeded)
{
    struct Listener : Referable
    {
        Listener()
        {
            PellorCameraScript::SizeChanged.Add(this, &Listener::HandleChanged);
            PellorCameraScript::SizeSettled.Add(this, &Listener::HandleSettled);
        }
        void HandleChanged() { story += "changed "; }
        void HandleSettled() { story += "settled "; }
        std::string story;
    };
    ToolkitWorld test;
    test.Step();
    EXPECT_EQ(test.camera->orthographicSize, 540);
    const Listener listener;
    Screen::SetResolution(1080, 1921, false);
    // Half of 1921 is 960.5, which is cut down to 960.
    EXPECT_EQ(test.camera->orthographicSize, 960) << "whole pixels";
    EXPECT_EQ(listener.story, "changed ");
    test.Step();
    test.script->RecalculateSizeNow();
    EXPECT_EQ(listener.story, "changed settled ");

    PMCameraControler::UpdateCamera();
    EXPECT_FALSE(test.camera->Enabled());
    // Requests are counted: after two of them the first release leaves the camera on, and the
    // second turns it off.
    PMCameraControler::EnablePellorCamera();
    PMCameraControler::EnablePellorCamera();
    PMCameraControler::DisablePellorCamera();
    EXPECT_TRUE(test.camera->Enabled());
    PMCameraControler::DisablePellorCamera();
    EXPECT_FALSE(test.camera->Enabled());
}
