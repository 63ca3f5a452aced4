/*
 * Checks how canvas elements are laid out, pressed, dragged and faded, by running frames of a
 * small world and reading back rectangles, events and selection. The fixture builds the world, a
 * canvas and an event system; a test hangs elements under the canvas and runs a frame, so that
 * they have been placed before their positions are read. Scripted touches, keys and axes are seen
 * by the Step that follows them. Rectangles are set in canvas units but touches in pixels, with
 * two pixels to a unit on the fixture's screen.
 */
#include "engine/gui/Canvas.h"

#include "engine/RegisterTypes.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/CanvasControls.h"
#include "engine/gui/CanvasImage.h"
#include "engine/gui/CanvasText.h"
#include "engine/gui/EventSystem.h"
#include "engine/gui/LayoutGroup.h"
#include "engine/gui/ScrollView.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderSystem.h"
#include "engine/render/Screen.h"
#include "tests/support/BuiltContent.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// A canvas of 640 by 360 units on a screen of 1280 by 720 pixels.
class CanvasTest : public testing::Test
{
protected:
    CanvasTest()
    {
        RegisterEngineTypes();
        Resources::SetFolders({BuiltContentFolder()});
        Screen::Report({1280, 720, 60});
        test.world.AddSystem(std::make_unique<RenderSystem>());
        canvas = &test.Add<Canvas>("Canvas");
        canvas->referenceSize = {640, 360};
        events = &test.Add<EventSystem>("Events");
    }

    // Hangs a new object under the parent's transform, which is what makes it a child of the
    // canvas or of a group, and returns the T put on it.
    template <class T>
    T& Add(const std::string& name, Component& parent)
    {
        return SceneObject::Create(name, &parent.Transform()).AddComponent<T>();
    }

    // Dereferences the result unchecked, so the component's object must have a RectTransform.
    static RectTransform& RectOf(const Component& component)
    {
        return *component.GetComponent<RectTransform>();
    }

    // Gives the centre of the rectangle in pixels, going from its own space to the world and then
    // through the canvas's camera. The middle is worked out from the rectangle because the
    // transform's origin lies elsewhere when the pivot isn't central.
    Vector2 OnScreen(const Component& component)
    {
        const Rect rect = RectOf(component).Rect();
        const Vector3 centre = component.Transform().ToWorldPoint(
            {rect.x + rect.width / 2, rect.y + rect.height / 2, 0});
        const Vector3 point = canvas->GetComponent<Camera>()->WorldToScreen(centre);
        return {point.x, point.y};
    }

    // Presses in one frame and lets go in the next. The point is taken once, so both happen at the
    // same place even if the element moves in between.
    void Tap(const Component& component)
    {
        const Vector2 point = OnScreen(component);
        input->TouchDown(point);
        test.Step();
        input->TouchUp(point);
        test.Step();
    }

    // Has to be declared before input, which is initialised from it.
    TestWorld test;
    std::shared_ptr<ScriptedInput> input = test.input;
    Canvas* canvas = nullptr;
    EventSystem* events = nullptr;
};

} // namespace

TEST_F(CanvasTest, RectanglesFollowTheEdgesTheyAreTiedTo)
{
    CanvasImage& bar = Add<CanvasImage>("Bar", *canvas);
    RectOf(bar).anchorMin = {0, 1};
    RectOf(bar).anchorMax = {1, 1};
    RectOf(bar).pivot = {0.5f, 1};
    // Between anchors that lie apart, size is added to their distance: 640 - 40 gives a width of
    // 600. Vertically both anchors are at the top, so 50 is the height itself.
    RectOf(bar).size = {-40, 50};
    RectOf(bar).position = {0, -10};
    test.Step();
    EXPECT_EQ(canvas->Height(), 360.0f);
    EXPECT_EQ(RectOf(bar).Width(), 600.0f);
    // The top edge is 10 units below the canvas's and the centre another 25, which makes 35 units
    // or 70 pixels from the top.
    EXPECT_EQ(OnScreen(bar), (Vector2{640, 720 - 70}));

    Screen::Report({720, 1280, 60});
    test.Step();
    EXPECT_EQ(canvas->Width(), 640.0f);
    // The width stays at 640 units, so a unit is now 720 / 640 = 1.125 pixels and the height 1280
    // / 1.125 = 1137.8 units.
    EXPECT_NEAR(canvas->Height(), 1137.8f, 0.1f);
    EXPECT_TRUE(bar.IsVisible());
    canvas->SetEnabled(false);
    test.Step();
    EXPECT_FALSE(bar.IsVisible());
}

TEST_F(CanvasTest, GroupsArrangeTheirChildren)
{
    LayoutGroup& grid = Add<LayoutGroup>("Grid", *canvas);
    grid.direction = LayoutDirection::Grid;
    grid.cellSize = {90, 260};
    grid.spacing = {10, 10};
    grid.fitsContent = true;
    RectOf(grid).size = {300, 0};
    std::vector<CanvasImage*> items;
    for (int index = 0; index < 7; ++index)
    {
        items.push_back(&Add<CanvasImage>("Item", grid));
    }
    test.Step();
    // Three cells and two gaps take 3 * 90 + 2 * 10 = 290 of the 300 units, and a fourth wouldn't
    // fit. Seven items therefore need three rows, 3 * 260 + 2 * 10 = 800 high.
    EXPECT_EQ(RectOf(grid).Height(), 3 * 270.0f - 10) << "three rows of three";
    // With three to a row, item 4 is the middle one of the second row, straight below item 1. A
    // row and its gap are 270 units, or 540 pixels.
    EXPECT_EQ(OnScreen(*items[4]).x, OnScreen(*items[1]).x);
    EXPECT_EQ(OnScreen(*items[1]).y - OnScreen(*items[4]).y, 270.0f * 2);

    grid.direction = LayoutDirection::Row;
    grid.fitsContent = false;
    RectOf(grid).size = {700, 100};
    items[0]->Object().AddComponent<LayoutElement>().minWidth = 120;
    items[1]->Object().AddComponent<LayoutElement>().flexibleWidth = 1;
    test.Step();
    EXPECT_EQ(RectOf(*items[0]).Width(), 120.0f);
    // Six gaps of 10 lie between seven items. The five without a LayoutElement take no width, so
    // the flexible one gets 700 - 120 - 60 = 520.
    EXPECT_EQ(RectOf(*items[1]).Width(), 700 - 120 - 60.0f) << "all that is left";
    EXPECT_EQ(RectOf(*items[1]).Height(), 100.0f);
}

TEST_F(CanvasTest, ButtonsAnswerPointerKeysAndPad)
{
    struct Counter : Component
    {
        void Count() { ++count; }
        int count = 0;
    };
    CanvasButton& left = Add<CanvasButton>("Left", *canvas);
    CanvasButton& right = Add<CanvasButton>("Right", *canvas);
    left.Object().AddComponent<CanvasImage>();
    right.Object().AddComponent<CanvasImage>();
    RectOf(left).position = {-100, 0};
    RectOf(right).position = {100, 0};
    Counter& leftClicks = test.Add<Counter>();
    Counter& rightClicks = test.Add<Counter>();
    left.Clicked.Add(&leftClicks, &Counter::Count);
    right.Clicked.Add(&rightClicks, &Counter::Count);
    test.Step();

    Tap(right);
    EXPECT_EQ(rightClicks.count, 1);
    EXPECT_EQ(events->Selected(), &right);

    // The tap has left the right button selected, and that is where the move to the left starts
    // from.
    input->Hold(Key::Left);
    test.Step();
    input->Release(Key::Left);
    test.Step();
    EXPECT_TRUE(left.IsSelected());
    EXPECT_FALSE(right.IsSelected());
    // The pad's button presses what is selected, with no pointer involved.
    input->Hold(Key::PadButton0);
    test.Step();
    EXPECT_EQ(leftClicks.count, 1);

    // From the text to the picture behind it, and still on the same button.
    CanvasText& text = Add<CanvasText>("Text", right);
    RectOf(text).size = {20, 20};
    test.Step();
    // The text is 20 units wide, so it reaches 20 pixels from its centre: 18 is still on it and 24
    // is beside it, on the button's picture.
    input->TouchDown(OnScreen(text) + Vector2{18, 0});
    test.Step();
    input->TouchUp(OnScreen(text) + Vector2{24, 0});
    test.Step();
    EXPECT_EQ(rightClicks.count, 2);
    // Set back to one so that the sum at the end of the test comes to one click for each button.
    rightClicks.count = 1;

    // A finger that rests on a button while another one leaves the screen.
    input->TouchDown({10, 10}, 1);
    test.Step();
    // Finger 2 comes down while finger 1 is still held, and neither lifting the first nor lifting
    // the second may count as a click.
    input->TouchDown(OnScreen(right), 2);
    test.Step();
    input->TouchUp({10, 10}, 1);
    test.Step(2);
    input->TouchUp(OnScreen(right), 2);
    test.Step(2);
    EXPECT_EQ(rightClicks.count, 1);

    left.isInteractable = false;
    Tap(left);
    // Without an active event system even a button that can be pressed gets no click.
    events->Object().SetActive(false);
    Tap(right);
    EXPECT_EQ(leftClicks.count + rightClicks.count, 2);
}

TEST_F(CanvasTest, ASliderFollowsTheFinger)
{
    struct Volume : Component
    {
        void Set(float newValue) { value = newValue; }
        // Lies outside the slider's range, so a value of 0 or more shows that the event has
        // arrived.
        float value = -1;
    };
    Slider& slider = Add<Slider>("Slider", *canvas);
    slider.Object().AddComponent<CanvasImage>();
    slider.maxValue = 10;
    slider.isWhole = true;
    RectOf(slider).size = {200, 20};
    Volume& volume = test.Add<Volume>();
    slider.ValueChanged.Add(&volume, &Volume::Set);
    test.Step();
    // The slider is 200 units wide around the middle of the screen, from pixel 440 to 840. Pixel
    // 640 is halfway, which is 5 of 10.
    input->TouchDown({640, 360});
    test.Step();
    EXPECT_EQ(volume.value, 5.0f);
    input->TouchMove({640 + 120, 360});
    test.Step();
    // (760 - 440) / 400 = 0.8 of the way, or 8.
    EXPECT_EQ(slider.Value(), 8.0f);
    // Far above the slider and past its right end: the finger still holds it, and the value stops
    // at the maximum.
    input->TouchMove({1200, 700});
    test.Step();
    EXPECT_EQ(volume.value, 10.0f);
    input->TouchUp({1200, 700});
    test.Step();

    // A pad changes it, too, and leaves it only upwards or downwards.
    CanvasButton& close = Add<CanvasButton>("Close", *canvas);
    close.Object().AddComponent<CanvasImage>();
    RectOf(close).position = {-200, 100};
    test.Step();
    // Held for three frames, the axis moves the value by a single step, from 10 to 9.
    input->next.axes["joystickAxis5"] = -1;
    test.Step(3);
    EXPECT_EQ(volume.value, 9.0f);
    EXPECT_TRUE(slider.IsSelected());
    // The axis is let go for a frame before the other direction is tried.
    input->next.axes.clear();
    test.Step();
    input->next.axes["joystickAxis6"] = 1;
    test.Step();
    // The button lies above and to the left. Pushing left changed the value and kept the
    // selection, while pushing up moves it on.
    EXPECT_TRUE(close.IsSelected());
}

TEST_F(CanvasTest, DraggingAListScrollsItAndPressesNothing)
{
    struct Counter : Component
    {
        void Count() { ++count; }
        int count = 0;
    };
    Counter& clicks = test.Add<Counter>();
    ScrollView& view = Add<ScrollView>("View", *canvas);
    RectOf(view).size = {200, 200};
    LayoutGroup& list = Add<LayoutGroup>("List", view);
    list.fitsContent = true;
    RectOf(list).anchorMin = {0, 1};
    RectOf(list).anchorMax = {1, 1};
    // With pivot and anchors at the top, position.y is how far the list has been scrolled,
    // starting from 0.
    RectOf(list).pivot = {0.5f, 1};
    RectOf(list).size = {0, 0};
    view.content = &RectOf(list);
    std::vector<CanvasButton*> rows;
    for (int index = 0; index < 10; ++index)
    {
        rows.push_back(&Add<CanvasButton>("Row", list));
        rows.back()->Object().AddComponent<CanvasImage>();
        rows.back()->Object().AddComponent<LayoutElement>().preferredHeight = 50;
        rows.back()->Clicked.Add(&clicks, &Counter::Count);
    }
    test.Step(2);
    // Ten rows of 50, of which the view shows 200, so that 300 are left to scroll.
    EXPECT_EQ(RectOf(list).Height(), 500.0f);

    const Vector2 start = OnScreen(*rows[2]);
    input->TouchDown(start);
    test.Step();
    // 100 pixels are 50 units. The row travels with the finger and is still under it at the end,
    // so what prevents the click is the drag and not a finger that has left the row.
    input->TouchMove(start + Vector2{0, 100});
    test.Step();
    input->TouchUp(start + Vector2{0, 100});
    test.Step();
    EXPECT_EQ(clicks.count, 0);
    EXPECT_GE(RectOf(list).position.y, 50.0f);
    // Leaves time for any movement that goes on after the finger is lifted.
    test.Step(200);
    EXPECT_LE(RectOf(list).position.y, 300.0f) << "no further than its end";

    // Row 0 takes up the first 50 units of the list, and the list has moved up by at least that
    // much.
    Tap(*rows[0]);
    EXPECT_EQ(clicks.count, 0) << "scrolled out of sight";
}

TEST_F(CanvasTest, AFadeGoesOnDuringAPause)
{
    CanvasImage& dimmer = Add<CanvasImage>("Dimmer", *canvas);
    Time::SetScale(0);
    dimmer.Fade(0.5f, 0.1f);
    test.Step(10);
    // The last argument makes this fade keep to the game's time, which stands still, so the
    // opacity stays where the first fade took it.
    dimmer.Fade(0.0f, 0.1f, false);
    test.Step(10);
    EXPECT_EQ(dimmer.Opacity(), 0.5f);
}
