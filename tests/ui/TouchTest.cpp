/*
 * Plays fingers on colliders and compares what each collider hears, written down as a line of
 * words. A Story subscribes to the six events of one collider, and Take hands over its text and
 * empties it, so a check covers what came since the last Take. Fingers act through the scene,
 * while DragObserver and TouchBlock step in from outside to end touches or hold them back.
 */
#include "game/ui/touch/ExtendedObserverCollider.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// Writes down what a collider hears.
struct Story : Referable
{
    // Handlers append one word and a space each, so a single comparison of the text covers which
    // events came, how often and in what order.
    explicit Story(ObserverCollider& collider)
    {
        collider.TouchDown.Add(this, &Story::HandleDown);
        collider.BeginMove.Add(this, &Story::HandleBeginMove);
        collider.Moving.Add(this, &Story::HandleMoving);
        collider.EndMove.Add(this, &Story::HandleEndMove);
        collider.TouchUp.Add(this, &Story::HandleUp);
        collider.TouchCancel.Add(this, &Story::HandleCancel);
    }

    void HandleDown(ObserverTouch&) { text += "down "; }
    void HandleBeginMove(ObserverTouch&) { text += "begin "; }
    void HandleMoving(ObserverTouch&) { text += "moving "; }
    void HandleEndMove(ObserverTouch&) { text += "end "; }
    void HandleUp(ObserverTouch&) { text += "up "; }
    void HandleCancel(ObserverTouch&) { text += "cancel "; }

    /// What it has heard since it was last asked.
    std::string Take() { return std::exchange(text, {}); }

    // Grows until Take empties it; a Take whose result is dropped serves to forget what came
    // before.
    std::string text;
};

/// Ends all touches as soon as it is let go, as an advert does that a button opens.
struct Interruption : Referable
{
    explicit Interruption(ObserverCollider& collider)
    {
        collider.TouchUp.Add(this, &Interruption::HandleUp);
    }

    // This runs inside the up event itself, so all touches are ended while one of them is still
    // being finished.
    void HandleUp(ObserverTouch&) { DragObserver::Instance()->EndAllTouches(); }
};

/// Something 40 units wide that can be touched.
std::string Touchable(const std::string& name, const std::string& position,
                      const std::string& fields = {}, const std::string& type = "ObserverCollider")
{
    // The text of fields follows the closing quote of the type, so it must be empty or begin with
    // a comma.
    return R"({"name": ")" + name + R"(", "position": )" + position +
           R"(, "components": [{"type": "BoxCollider", "size": [40, 40, 1]}, {"type": ")" + type +
           "\"" + fields + "}]}";
}

} // namespace

TEST(Touch, TellsACollidersWholeStoryFromDownToUpOrCancel)
{
    InterfaceScene scene(Touchable("Button", "[0, 0, 0]") + "," +
                         Touchable("Slider", "[100, 0, 0]", R"(, "cancelOnExitCollider": false)"));
    Story button(scene.Get<ObserverCollider>("Button"));
    Story slider(scene.Get<ObserverCollider>("Slider"));

    scene.Tap({0, 0});
    EXPECT_EQ(button.Take(), "down up ");

    scene.Down({0, 0});
    scene.Move({5, 0});
    scene.Move({9, 0});
    // The collider reaches 20 to each side, so 60 is outside and the touch ends with a cancel.
    // Coming back to 0 and lifting there add nothing.
    scene.Move({60, 0});
    scene.Move({0, 0});
    scene.Up({0, 0});
    EXPECT_EQ(button.Take(), "down begin moving end cancel ") << "it lets go for good";

    scene.Down({100, 0});
    // The finger now lies on Button, but the touch stays with Slider, where it began; Button is
    // checked to have heard nothing.
    scene.Move({0, 0});
    scene.Move({0, 50});
    scene.Up({0, 50});
    EXPECT_EQ(slider.Take(), "down begin moving end up ") << "it is held wherever the finger goes";
    EXPECT_EQ(button.Take(), "");

    SceneObject& object = scene.Get<ObserverCollider>("Button").Object();
    scene.Down({0, 0});
    object.SetActive(false);
    scene.Up({0, 0});
    EXPECT_EQ(button.Take(), "down cancel ") << "it has gone before the finger";
    scene.Down({100, 0});
    scene.Get<ObserverCollider>("Slider").Object().SetActive(false);
    scene.Up({100, 0});
    EXPECT_EQ(slider.Take(), "down cancel ");

    object.SetActive(true);
    scene.Down({0, 0});
    // Ending all touches from outside tells the collider "up", unlike switching its object off,
    // which tells it "cancel".
    DragObserver::Instance()->EndAllTouches();
    EXPECT_EQ(button.Take(), "down up ");
}

TEST(Touch, EndsOnceEvenWhenItsEndEndsAllTouches)
{
    InterfaceScene scene(Touchable("Button", "[0, 0, 0]"));
    Story button(scene.Get<ObserverCollider>("Button"));
    const Interruption interruption(scene.Get<ObserverCollider>("Button"));
    // If the touch still counted as held during its up event, the call from within would add a
    // second ending to the story.
    scene.Tap({0, 0});
    EXPECT_EQ(button.Take(), "down up ");
}

TEST(Touch, IsSilentWhileAnybodyBlocksIt)
{
    InterfaceScene scene(Touchable("Button", "[0, 0, 0]"));
    Story button(scene.Get<ObserverCollider>("Button"));

    scene.Down({0, 0});
    TouchBlock advert;
    TouchBlock window;
    // Two holders block at once. Letting one go is not enough: the next finger comes down while
    // window still blocks, and that touch stays silent even after the second release.
    advert.Take();
    window.Take();
    scene.Move({5, 0});
    scene.Up({5, 0});
    EXPECT_EQ(button.Take(), "down cancel ");

    advert.Release();
    scene.Down({0, 0});
    window.Release();
    scene.Move({5, 0});
    scene.Up({5, 0});
    EXPECT_EQ(button.Take(), "") << "the finger came while touches were blocked";

    scene.Down({0, 0});
    window.Take();
    // One step with the block held is enough to cancel the touch for good, so lifting the finger
    // after the release brings no "up".
    scene.Step();
    window.Release();
    scene.Up({0, 0});
    EXPECT_EQ(button.Take(), "down cancel ") << "a window closed below the finger";
    scene.Tap({0, 0});
    EXPECT_EQ(button.Take(), "down up ");
}

TEST(Touch, OnlyWhatIsMadeForItTakesSeveralFingers)
{
    const std::string heldTogether = R"(, "multiColliderTouch": true)";
    InterfaceScene scene(Touchable("Button", "[0, 0, 0]") + "," +
                         Touchable("Gas", "[100, 0, 0]", heldTogether) + "," +
                         Touchable("Wheel", "[-100, 0, 0]", heldTogether));
    Story button(scene.Get<ObserverCollider>("Button"));
    Story gas(scene.Get<ObserverCollider>("Gas"));
    Story wheel(scene.Get<ObserverCollider>("Wheel"));

    scene.Down({100, 0}, 1);
    scene.Down({-100, 0}, 2);
    // Button lacks multiColliderTouch, so it is refused while Gas and Wheel are held, although
    // nobody touches it yet.
    scene.Down({0, 0}, 3);
    EXPECT_EQ(gas.Take() + wheel.Take(), "down down ");
    EXPECT_EQ(button.Take(), "") << "not beside the controls";
    // 110 is still on Gas, which reaches from 80 to 120 and is already held by finger 1.
    scene.Down({110, 0}, 4);
    EXPECT_EQ(gas.Take(), "") << "one finger is enough";
    for (int finger = 1; finger <= 4; ++finger)
    {
        scene.Up({0, 0}, finger);
    }
    // Clears whatever lifting the fingers over Button may have written, so the next check starts
    // empty.
    button.Take();

    // The other way round, with the plain button held first: it loses its touch as soon as a
    // control is pressed.
    scene.Down({0, 0}, 1);
    scene.Down({100, 0}, 2);
    EXPECT_EQ(button.Take(), "down cancel ") << "the controls come first";
}

TEST(Touch, MeetsTheNearestThingThatCanBeTouched)
{
    InterfaceScene scene(Touchable("Behind", "[0, 0, 5]") + "," +
                         Touchable("Before", "[0, 0, -5]"));
    Story behind(scene.Get<ObserverCollider>("Behind"));
    Story before(scene.Get<ObserverCollider>("Before"));
    scene.Tap({0, 0});
    EXPECT_EQ(before.Take(), "down up ");
    EXPECT_EQ(behind.Take(), "");

    // This switches off the observer and not the object, so the finger must pass on to Behind
    // instead of stopping at a thing that cannot hear it.
    scene.Get<ObserverCollider>("Before").SetEnabled(false);
    scene.Tap({0, 0});
    EXPECT_EQ(before.Take(), "");
    EXPECT_EQ(behind.Take(), "down up ");
}

TEST(Touch, ATapMayStrayALittle)
{
    InterfaceScene scene(Touchable("Pin", "[0, 0, 0]", "", "ExtendedObserverCollider"));
    Story pin(scene.Get<ExtendedObserverCollider>("Pin"));

    scene.Down({0, 0});
    // Straying by 4 units is still a tap, and no move is reported at all.
    scene.Move({2, 0});
    scene.Move({4, 0});
    scene.Up({4, 0});
    EXPECT_EQ(pin.Take(), "down up ");

    scene.Down({0, 0});
    scene.Move({3, 0});
    // By now the finger has strayed too far: the tap is taken back with "cancel" and the touch
    // closes with "end" alone. Lifting it back at the start does not make it a tap again.
    scene.Move({8, 0});
    scene.Move({9, 0});
    scene.Up({0, 0});
    EXPECT_EQ(pin.Take(), "down begin cancel moving end ") << "a drag from there on";

    scene.Down({0, 0});
    // One long move and the lift leave no room for "moving", and here "cancel" comes last.
    scene.Move({12, 0});
    scene.Up({12, 0});
    EXPECT_EQ(pin.Take(), "down begin end cancel ") << "a flick within two frames";
}
