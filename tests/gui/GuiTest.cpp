/*
 * Checks the immediate-mode interface, in which a component declares its controls anew in OnGui
 * and learns of a press from the value that a call returns. Show adds a Panel whose function the
 * GuiSystem calls while Step runs a frame, and the test then finds controls by their text or name
 * and touches them. Those functions mostly capture a test's locals by reference, so Step must not
 * run once these are gone. GUI rectangles count y downwards from the top of a screen 500 high, and
 * touches count it upwards from the bottom.
 */
#include "engine/gui/Gui.h"

#include "engine/RegisterTypes.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/GuiSystem.h"
#include "engine/gui/GuiText.h"
#include "engine/render/Screen.h"
#include "tests/support/BuiltContent.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// Declares whatever a test wants.
class Panel : public Component
{
public:
    // Calling an empty function would throw, so declare has to be set before the next frame, as
    // Show does.
    void OnGui() override { declare(); }

    std::function<void()> declare;
};

class GuiTest : public testing::Test
{
protected:
    GuiTest()
    {
        RegisterEngineTypes();
        Resources::SetFolders({BuiltContentFolder()});
        Screen::Report({1000, 500, 60});
        gui = &test.world.AddSystem(std::make_unique<GuiSystem>());
    }

    Panel& Show(std::function<void()> declare)
    {
        Panel& panel = test.Add<Panel>();
        panel.declare = std::move(declare);
        return panel;
    }

    // Turns the middle of the control into a touch position by flipping y. A control that isn't
    // found fails the test, but an empty rectangle lets it run on.
    Vector2 CentreOf(std::string_view text)
    {
        const std::optional<Rect> place = gui->FindControl(text);
        EXPECT_TRUE(place.has_value()) << "no control says " << text;
        const Rect found = place.value_or(Rect());
        return {found.x + found.width / 2, 500 - found.y - found.height / 2};
    }

    // The place is looked up again before letting go, as the first frame may have moved the
    // control.
    void Press(std::string_view text)
    {
        input->TouchDown(CentreOf(text));
        test.Step();
        input->TouchUp(CentreOf(text));
        test.Step();
    }

    TestWorld test;
    std::shared_ptr<ScriptedInput> input = test.input;
    GuiSystem* gui = nullptr;
};

} // namespace

TEST_F(GuiTest, AButtonReportsOnePressInOnePass)
{
    int presses = 0;
    int passes = 0;
    Show([&] {
        ++passes;
        Gui::Label("Time scale");
        if (Gui::Button("Faster"))
        {
            // The function runs twice in a frame, yet the press is reported in the drawing pass
            // alone. Code that acts on it therefore acts once.
            EXPECT_TRUE(Gui::IsRepaint());
            ++presses;
        }
        Gui::Button(Rect{500, 0, 100, 50}, "Slower");
    });
    test.Step();
    EXPECT_EQ(passes, 2) << "measured, then drawn";
    Press("Faster");
    EXPECT_EQ(presses, 1);
    // The result of this button is ignored; the press must not be credited to the other one, nor
    // repeated in later frames.
    Press("Slower");
    test.Step(3);
    EXPECT_EQ(presses, 1);

    input->TouchDown(CentreOf("Faster"));
    test.Step();
    // Neither button is here: the one with a fixed place ends at x = 600 and the touch is at 900.
    input->TouchMove({900, 10});
    test.Step();
    input->TouchUp({900, 10});
    test.Step();
    EXPECT_EQ(presses, 1) << "let go beside it";
}

TEST_F(GuiTest, RowsAndColumnsShareTheirRoom)
{
    Show([] {
        // Has a name so that it lives to the end of the function; a nameless temporary would close
        // the area at once.
        const GuiArea area(Rect{100, 50, 400, 200});
        {
            // The braces end the row, so that what follows is placed below it and not beside it.
            const GuiRow row;
            Gui::Button("a", {.width = 100});
            Gui::Button("b");
            Gui::Button("c");
        }
        // Takes up the height that is left over and so pushes the last button to the bottom.
        Gui::FlexibleSpace();
        Gui::Button("d", {.height = 40});
    });
    test.Step();
    const Rect a = gui->FindControl("a").value();
    const Rect b = gui->FindControl("b").value();
    const Rect c = gui->FindControl("c").value();
    const Rect d = gui->FindControl("d").value();
    EXPECT_EQ(a.width, 100.0f);
    EXPECT_NEAR(b.width, c.width, 3.0f);
    EXPECT_GT(b.width, 120.0f);
    // The area ends at x = 100 + 400 = 500 and y = 50 + 200 = 250. A margin of 4 gives 496 and
    // 246, and one on both sides a width of 392.
    EXPECT_FLOAT_EQ(c.x + c.width, 496.0f) << "up to its margin";
    EXPECT_FLOAT_EQ(d.y + d.height, 246.0f);
    EXPECT_FLOAT_EQ(d.width, 392.0f);
}

TEST_F(GuiTest, WhatLiesInFrontTakesThePress)
{
    std::string pressed;
    const auto button = [&](int depth, const char* name) {
        // Depth and name are copied because this function is called long after the outer one has
        // returned; pressed is shared with the test.
        return [&pressed, depth, name] {
            Gui::SetDepth(depth);
            if (Gui::Button(Rect{100, 100, 200, 100}, name))
            {
                pressed += name;
            }
        };
    };
    Show(button(0, "front"));
    Panel& back = Show(button(1, "back"));
    // This panel gives its button a fixed rectangle and so can do without the layout.
    Gui::SetAutomaticLayout(back, false);
    test.Step(2);
    // Both buttons have the same rectangle, so this touches the two at once, and the one with the
    // lower depth wins.
    Press("back");
    EXPECT_EQ(pressed, "front");

    // Spans 50 to 450 across and 50 to 350 down, which covers both buttons.
    Show([] { Gui::Window(7, {50, 50, 400, 300}, "Log", [] {}); });
    test.Step();
    Press("front");
    EXPECT_EQ(pressed, "front") << "hidden by the window";
}

TEST_F(GuiTest, ATextFieldIsTypedInto)
{
    std::string text = "PM_";
    std::string focused;
    Panel& panel = Show([&] {
        // Names the field that comes next, so that it can be found and its focus recognised
        // whatever its text is.
        Gui::SetNextName("key");
        text = Gui::TextField(text, {.width = 300});
        focused = Gui::FocusedName();
        Gui::Button("elsewhere");
    });
    test.Step();
    Press("key");
    EXPECT_EQ(focused, "key");
    input->next.typedText = "ADS ą";
    test.Step(2);
    // Looks for the typed part anywhere, so the test doesn't depend on where in "PM_" it was put
    // in.
    EXPECT_NE(text.find("ADS ą"), std::string::npos);
    input->Hold(Key::Backspace);
    // Pressed and released before a frame has run, the key must still take effect.
    input->Release(Key::Backspace); // within a frame
    test.Step(2);
    EXPECT_EQ(text.find("ADS ą"), std::string::npos);
    EXPECT_TRUE(Gui::IsControlActive());
    Press("elsewhere");
    // The focused name is read before the second button is declared, so another frame is run
    // before it is checked.
    test.Step();
    EXPECT_EQ(focused, "");
    EXPECT_FALSE(Gui::IsControlActive());

    Press("key");
    EXPECT_TRUE(Gui::IsControlActive());
    panel.declare = [] { Gui::Button("closed"); };
    test.Step();
    EXPECT_FALSE(Gui::IsControlActive()) << "the field has gone";
}

TEST_F(GuiTest, WindowsAreDraggedAndListsScrolled)
{
    Rect place{100, 100, 300, 200};
    Vector2 position;
    bool isPaused = false;
    Show([&] {
        place = Gui::Window(1, place, "Console", [&] {
            {
                // Position is passed in and corrected by the view, so it has to outlive the frame.
                // The braces close the view before the toggle, which thereby stays in sight.
                const GuiScrollView lines(position, {.maxHeight = 120});
                for (int line = 0; line < 30; ++line)
                {
                    Gui::Button("line " + std::to_string(line));
                }
            }
            isPaused = Gui::Toggle(isPaused, "Pause");
        });
    });
    test.Step(2);
    // A control is reported with the part of it that can be seen, which is nothing for one that is
    // scrolled away.
    EXPECT_EQ(gui->FindControl("line 29")->height, 0.0f) << "out of sight";
    position.y = 10000;
    test.Step(2);
    EXPECT_GT(gui->FindControl("line 29")->height, 10.0f);
    EXPECT_LT(position.y, 10000) << "no further than the last line";

    Press("Pause");
    EXPECT_TRUE(isPaused);

    // Grabs the window 10 units inside its corner, at (110, 110) in GUI coordinates, and drags it
    // to (150, 130). It moves by (40, 20), from (100, 100) to (140, 120).
    input->TouchDown({110, 500 - 110});
    test.Step();
    input->TouchMove({150, 500 - 130});
    test.Step();
    EXPECT_EQ(place, (Rect{140, 120, 300, 200}));
}

TEST_F(GuiTest, AnErrorEndsOnlyTheComponentsOwnGui)
{
    LogCapture log;
    Show([] {
        Gui::Window(1, {0, 0, 10, 10}, "small", [] {
            // Still open when the exception is thrown; its destructor closes it on the way out.
            const GuiColumn column;
            throw std::runtime_error("broken");
        });
    });
    Show([] { Gui::Button("works"); });
    test.Step();
    // One for each pass, measuring and drawing, as the function throws in both.
    EXPECT_EQ(log.Texts(LogKind::Exception).size(), 2u);
    EXPECT_GT(gui->FindControl("works")->width, 10.0f);
    // Controls can't be declared outside a pass.
    EXPECT_THROW(Gui::Button("outside"), std::logic_error);
}

TEST(GuiText, MarksGiveColoursAndWeight)
{
    const GuiText text = GuiText::Parse("a <b><color=fuchsia>find</color></b> 1 < 2 <u>", true);
    EXPECT_EQ(text.text, "a find 1 < 2 <u>");
    // Each of the four marks begins a new span, even an empty one: "a ", nothing in bold, "find",
    // nothing in bold, and the rest. "<" and "<u>" aren't known as marks and stay in the text.
    ASSERT_EQ(text.spans.size(), 5u);
    EXPECT_EQ(text.spans[2].begin, 2u);
    EXPECT_TRUE(text.spans[2].isBold);
    EXPECT_EQ(text.spans[2].colour, (Colour{1, 0, 1, 1}));
    EXPECT_FALSE(text.spans[4].colour.has_value());
    EXPECT_EQ(GuiText::Parse("<b>x</b>", false).text, "<b>x</b>");
    // The last two digits are the opacity, 0x80 = 128 of 255. Four digits are refused.
    EXPECT_EQ(ParseColour("#ff000080")->a, 128.0f / 255.0f);
    EXPECT_FALSE(ParseColour("#ff00").has_value());
}
