/*
 * Drives buttons, switches and their groups with a simulated finger and checks which events come
 * out. Each test describes its interface as JSON, in which Control() places a named control at an
 * x position, and then taps or slides at such positions. Presses and StateHearer subscribe to the
 * events and record them. TestCondition lets a test decide when a condition is met, which stands
 * for answers that arrive later, such as a purchase or a watched video.
 */
#include "engine/core/TypeBuilder.h"
#include "game/economy/CurrencyOnlyCondition.h"
#include "game/economy/StoreManager.h"
#include "game/economy/WatchVideoAdCondition.h"
#include "game/ui/buttons/ConditionalButton.h"
#include "game/ui/buttons/EnablingStateControll.h"
#include "game/ui/buttons/SeamlessButtonGroup.h"
#include "game/ui/buttons/SwitchButton.h"
#include "game/ui/touch/ObserverCollider.h"
#include "sdk/core/PluginManager.h"
#include "tests/support/Windows.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// Counts what happens to a button.
struct Presses : Referable
{
    // Subscribes this very object, so it has to exist before the finger goes down, and a copy of
    // it would hear nothing.
    explicit Presses(Button& button)
    {
        button.ButtonDown.Add(this, &Presses::HandleDown);
        button.ButtonUp.Add(this, &Presses::HandleUp);
        button.ButtonCancel.Add(this, &Presses::HandleCancel);
    }

    void HandleDown(Button&) { ++downs; }
    void HandleUp(Button&) { ++ups; }
    void HandleCancel(Button&) { ++cancels; }

    int downs = 0;
    int ups = 0;
    int cancels = 0;
};

/// Writes down what a switch tells.
struct StateHearer : Referable
{
    void Hear(bool state, SwitchButton&) { heard.push_back(state); }

    std::vector<bool> heard;
};

// Without an animation there is nothing to wait for, so a release counts at once.
const std::string plainButton = R"({"type": "Button", "buttonAnimationType": "None"})";

/// Holds when the test says so.
class TestCondition final : public ButtonConditionAsync
{
public:
    static void Describe(TypeBuilder<TestCondition>& type) { type.Base<ButtonConditionAsync>(); }

    bool IsFullfiled() override { return holds; }
    // Asking only counts. The answer comes from the test through Report(), as it would from
    // something that takes time.
    void TryFulfilling() override { ++tries; }
    void Report(bool newHolds)
    {
        // Set before the event is raised, so a listener that asks IsFullfiled() again gets the new
        // answer.
        holds = newHolds;
        holds ? OnConditionFullfilled() : OnConditionFailedEvent();
    }

    bool holds = false;
    int tries = 0;
};

} // namespace

TEST(Buttons, ArePressedByAFingerThatStaysOnThem)
{
    InterfaceScene scene(Control("Go", 0, plainButton));
    Button& go = scene.Get<Button>("Go");
    const Presses presses(go);

    scene.Down({5, 0});
    EXPECT_EQ(presses.ups, 0);
    scene.Up({5, 0});
    EXPECT_EQ(presses.ups, 1);

    scene.Down({5, 0});
    // Leaving the button while pressed turns the press into a cancel, and the release outside adds
    // no up.
    scene.Move({60, 0});
    scene.Up({60, 0});
    EXPECT_EQ(presses.ups, 1) << "the finger slid off";
    EXPECT_EQ(presses.cancels, 1);

    go.SetEnabled(false);
    scene.Tap({5, 0});
    // A disabled button still reports the finger going down, the third time here, but the release
    // no longer counts.
    EXPECT_EQ(presses.downs, 3);
    EXPECT_EQ(presses.ups, 1) << "it is switched off";
}

TEST(SwitchButtons, ShowTheirStateAlsoWhenTheyComeBack)
{
    InterfaceScene scene(
        Control("Sound", 0,
                R"({"type": "SwitchButton", "buttonAnimationType": "ScenodeEnabling",
                    "defaultState": true,
                    "buttonStates": {"stateUp": "/Off", "stateDown": "/On"}})") +
        R"(, {"name": "On"}, {"name": "Off"})");
    SwitchButton& sound = scene.Get<SwitchButton>("Sound");
    const Ref<SceneObject> on = FindObject("On");
    EXPECT_TRUE(sound.State());
    EXPECT_TRUE(on->IsActive());

    // Hiding and showing the object must neither reset the state nor lose the look that belongs to
    // it.
    sound.Object().SetActive(false);
    sound.Object().SetActive(true);
    EXPECT_TRUE(on->IsActive());
    scene.Tap({0, 0});
    EXPECT_FALSE(sound.State());
    EXPECT_FALSE(on->IsActive());
}

TEST(SwitchButtons, LookPressedWhileTheyAreOn)
{
    // The second animation entry is the pressed look; the first is left empty. The switch uses the
    // animation on its own object, named by the dot.
    InterfaceScene scene(Control("Sound", 0,
                                 R"({"type": "ScenodeAnimation", "animationTime": 0.1,
                    "animationData": [{}, {"isUsed": true, "scaleTo": [0.9, 0.9, 1]}]},
                   {"type": "SwitchButton", "scenodeAnimation": "."})"));
    const Transform& sound = scene.Get<SwitchButton>("Sound").Transform();
    scene.Tap({0, 0});
    // Twenty steps let the short animation finish. The finger is long gone, so the scale stays at
    // 0.9 because the switch is on.
    scene.Step(20);
    EXPECT_NEAR(sound.LocalScale().x, 0.9f, 0.01f);
    scene.Tap({0, 0});
    scene.Step(20);
    EXPECT_EQ(sound.LocalScale().x, 1);
}

TEST(SwitchButtons, OfAGroupOneIsOn)
{
    // Both switches want to be on at first, so the group has to settle the conflict.
    const std::string isOn = R"({"type": "SwitchButton", "buttonAnimationType": "None",
                                 "defaultState": true})";
    InterfaceScene scene(R"({"name": "Group", "components": [{"type": "SwitchButtonGroup"}],
        "children": [)" + Control("Left", -50, isOn) +
                         "," + Control("Right", 50, isOn) + "]}");
    const SwitchButton& left = scene.Get<SwitchButton>("Left");
    SwitchButton& right = scene.Get<SwitchButton>("Right");
    StateHearer hearer;
    right.StateChange.Add(&hearer, &StateHearer::Hear);
    EXPECT_TRUE(left.State());
    EXPECT_FALSE(right.State()) << "the first one wins";

    scene.Tap({50, 0});
    EXPECT_FALSE(left.State());
    EXPECT_TRUE(right.State());
    // The tap first turns the switch off, then the group turns it on again. Listeners hear both,
    // which is why the record ends in false, true and the last value heard is the right one.
    scene.Tap({50, 0});
    EXPECT_TRUE(right.State()) << "none is no choice";
    EXPECT_EQ(hearer.heard, (std::vector{true, false, true})) << "and whoever stores it stores on";
}

TEST(SeamlessButtons, ArePressedOneAfterTheOtherByAFingerThatSlides)
{
    // The group's collider is 80 wide and so reaches from -40 to 40, over both buttons and the gap
    // between them.
    InterfaceScene scene(Control("Left", -20, plainButton) + "," +
                         Control("Right", 20, plainButton) + R"(,
        {"name": "Group", "position": [0, 0, 1], "components": [
            {"type": "BoxCollider", "size": [80, 40, 1]}, {"type": "ObserverCollider"},
            {"type": "SeamlessButtonGroup", "controlls": ["/Left", "/Right"]}]})");
    scene.Get<SeamlessButtonGroup>("Group").Initialize();
    const Presses left(scene.Get<Button>("Left"));
    const Presses right(scene.Get<Button>("Right"));

    scene.Down({-20, 0});
    scene.Move({-10, 0});
    // Sliding over to the other button completes the press of the left one and starts one on the
    // right, without lifting the finger.
    scene.Move({20, 0});
    EXPECT_EQ(left.ups, 1);
    EXPECT_EQ(right.downs, 1);
    EXPECT_EQ(right.ups, 0);
    scene.Up({20, 0});
    EXPECT_EQ(right.ups, 1);
    // Moving within the left button did not press it a second time.
    EXPECT_EQ(left.downs, 1);
}

TEST(StateControls, StepByTapsAndSlides)
{
    InterfaceScene scene(
        Control("Gear", 0,
                R"({"type": "EnablingStateControll", "maxState": 2, "defaultState": 1,
                    "states": ["/Zero", "/One", "/Two"]})") +
        R"(, {"name": "Zero"}, {"name": "One"}, {"name": "Two"})");
    EnablingStateControll& gear = scene.Get<EnablingStateControll>("Gear");
    EXPECT_TRUE(gear.states[1]->IsActive());

    // A tap on the right half steps up and one on the left half steps down. At the highest state a
    // further step up changes nothing.
    scene.Tap({10, 0});
    EXPECT_EQ(gear.State(), 2);
    EXPECT_TRUE(gear.states[2]->IsActive());
    EXPECT_FALSE(gear.states[1]->IsActive());
    scene.Tap({10, 0});
    EXPECT_EQ(gear.State(), 2) << "the last one";
    scene.Tap({-10, 0});
    EXPECT_EQ(gear.State(), 1);

    // The slide stays on the right half, where a tap would step up, but it goes left and so steps
    // down. Its two moves make one step: 1 becomes 0, not less.
    scene.Down({15, 0});
    scene.Move({8, 0});
    scene.Move({5, 0});
    scene.Up({5, 0});
    EXPECT_EQ(gear.State(), 0) << "a slide counts by its direction, and once";
    // With rotation allowed, a step below 0 leads to the highest state, 2.
    gear.allowRotateState = true;
    gear.DecreaseState();
    EXPECT_EQ(gear.State(), 2);
}

TEST(ConditionalButtons, AskTheirConditionsToComeTrue)
{
    // The scene's JSON names this type, so it has to be registered before the scene is built.
    TypeRegistry::Instance().Add<TestCondition>("Game");
    InterfaceScene scene(Control("Buy", 0,
                                 R"({"type": "ConditionalButton", "buttonAnimationType": "None",
                    "conditionFullfiledAction": "Immediate"},
                   {"type": "TestCondition", "conditionPriority": 2},
                   {"type": "TestCondition", "conditionPriority": 1})"));
    ConditionalButton& buy = scene.Get<ConditionalButton>("Buy");
    const Presses presses(buy);
    const std::vector<Ref<TestCondition>> conditions = buy.GetComponents<TestCondition>();
    // The components come in the order of the JSON, but the lower priority number is asked first,
    // so the names are swapped against the indices.
    TestCondition& second = *conditions[0];
    TestCondition& first = *conditions[1];

    scene.Tap({0, 0});
    EXPECT_EQ(first.tries, 1);
    EXPECT_EQ(second.tries, 0);
    // With both conditions required, the next one is asked only after this one holds, and the
    // button waits for the last.
    first.Report(true);
    EXPECT_EQ(second.tries, 1);
    EXPECT_EQ(presses.ups, 0);
    second.Report(true);
    EXPECT_EQ(presses.ups, 1) << "without another tap";
    scene.Tap({0, 0});
    EXPECT_EQ(presses.ups, 2);

    // Now one condition is enough. When the first refuses, the button goes on to the second
    // instead of giving up.
    buy.logicMerger = ConditionalButton::ConditionLogicMerger::OR;
    first.holds = second.holds = false;
    scene.Tap({0, 0});
    first.Report(false);
    EXPECT_EQ(second.tries, 2) << "the next best";
    EXPECT_EQ(presses.ups, 2);
    second.Report(true);
    EXPECT_EQ(presses.ups, 3);
}

TEST(ConditionalButtons, BuyWhatTheyNeed)
{
    InterfaceScene scene(Control("Boat", 0,
                                 R"({"type": "ConditionalButton", "buttonAnimationType": "None",
                    "conditionFullfiledAction": "Immediate"}, {"type": "CurrencyOnlyCondition"})"));
    const Presses presses(scene.Get<Button>("Boat"));
    IAP::StoreManager& store = IAP::StoreManager::Instance();
    const IAP::IAPItemID boat = *IAP::IAPStoreData::vehiclesToIAPsMap.Find(VehicleType::RIB);
    scene.Get<CurrencyOnlyCondition>("Boat").itemID = boat;

    // One short of the price: the tap must neither buy the item nor press the button.
    store.SetCurrencyCount(store.GetItemCurrencyCost(boat) - 1);
    scene.Tap({0, 0});
    scene.Step(2);
    EXPECT_EQ(presses.ups, 0);

    store.SetCurrencyCount(store.GetItemCurrencyCost(boat));
    scene.Tap({0, 0});
    scene.Step(2);
    // The exact price is enough and is taken in full. The next tap still works with an empty
    // purse, because the item is owned by then.
    EXPECT_EQ(store.CurrencyCount(), 0);
    EXPECT_EQ(presses.ups, 1);
    scene.Tap({0, 0});
    EXPECT_EQ(presses.ups, 2) << "it is the player's now";
}

TEST(ConditionalButtons, OfferAVideoAgainUntilItIsWatched)
{
    std::string windows;
    // The windows are created under the names that the condition opens and closes, as popups with
    // a collider.
    for (const char* name : {"CrashVideoAdMenu", "VideoAdCanceledMenu", "VideoAdNotAvailableMenu"})
    {
        windows += std::string(R"(, {"name": ")") + name + R"(", "components": [
            {"type": "BoxCollider"}, {"type": "MenuWindow", "windowType": "PopupWindow"}]})";
    }
    InterfaceScene scene(
        Control("Continue", 0, R"({"type": "ConditionalButton", "buttonAnimationType": "None",
            "conditionFullfiledAction": "Immediate"}, {"type": "WatchVideoAdCondition"})") +
        windows);
    const Presses presses(scene.Get<Button>("Continue"));
    WatchVideoAdCondition& video = scene.Get<WatchVideoAdCondition>("Continue");
    MenuManager& menus = MenuManager::Instance();

    menus.OpenMenu("CrashVideoAdMenu");
    video.TryFulfilling();
    // The plugin's events are raised by hand in place of a real video. A cancelled one swaps the
    // offer for a notice, and closing the notice brings the offer back.
    PluginManager::VideoWatchingCancelledEvent();
    EXPECT_FALSE(IsWindowOpen("CrashVideoAdMenu"));
    EXPECT_TRUE(IsWindowOpen("VideoAdCanceledMenu"));
    menus.CloseMenu("VideoAdCanceledMenu");
    EXPECT_TRUE(IsWindowOpen("CrashVideoAdMenu"));

    video.TryFulfilling();
    // When no video can be shown there is nothing to offer again, so closing this notice leaves
    // the first window closed.
    PluginManager::FailWhileWathchingVideoEvent();
    EXPECT_TRUE(IsWindowOpen("VideoAdNotAvailableMenu"));
    menus.CloseMenu("VideoAdNotAvailableMenu");
    EXPECT_FALSE(IsWindowOpen("CrashVideoAdMenu"));
    EXPECT_EQ(presses.ups, 0);

    menus.OpenMenu("CrashVideoAdMenu");
    video.TryFulfilling();
    PluginManager::VideoWatchedWithSuccessEvent(1);
    EXPECT_FALSE(IsWindowOpen("CrashVideoAdMenu"));
    EXPECT_EQ(presses.ups, 1);
    // The waiting for the video must not leave touches blocked once it is over.
    EXPECT_FALSE(DragObserver::BlockTouches());
}
