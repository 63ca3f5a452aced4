/*
 * Uses the game's dialogs as a player would, by touches, keys and typed text, and reads the
 * answers they give back. The fixture puts a GuiSystem into a test world; Show hands a dialog to
 * GameDialogs and collects what its close callback receives; Press finds a control by its text and
 * taps it. Frames must pass between inputs for the dialogs to react. The last test reads simple
 * HTML into paragraphs and needs no world.
 */
#include "engine/RegisterTypes.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/GuiSystem.h"
#include "engine/render/Screen.h"
#include "game/ui/dialogs/DialogWindow.h"
#include "game/ui/touch/DragObserver.h"
#include "tests/support/BuiltContent.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using device::NativeDialog;

namespace
{

/// A phone whose dialogs are shown by the game.
class DialogTest : public testing::Test
{
protected:
    // The height reported here must agree with the 720 in Press, which turns places upside down
    // with it. The world owns the GuiSystem; gui merely points to it.
    DialogTest()
    {
        engine::RegisterEngineTypes();
        engine::Resources::SetFolders({BuiltContentFolder()});
        engine::Screen::Report({1280, 720, 60});
        gui = &test.world.AddSystem(std::make_unique<engine::GuiSystem>());
    }

    void Show(NativeDialog dialog)
    {
        // Replaces a close callback set by the caller. It captures the fixture, so a dialog must
        // not answer after the test has ended.
        dialog.close = [this](const NativeDialog::Answer& answer) { answers.push_back(answer); };
        GameDialogs().Show(std::move(dialog));
        test.Step();
    }

    void Press(std::string_view text)
    {
        // FindControl measures from the top and touches from the bottom: a control at y 100 with a
        // height of 40 is touched at 720 - 100 - 20 = 600. A missing control ends Press but not
        // the test that called it, as ASSERT leaves just the function it stands in.
        const std::optional<engine::Rect> place = gui->FindControl(text);
        ASSERT_TRUE(place.has_value()) << "no control says " << text;
        const engine::Vector2 point{place->x + place->width / 2,
                                    720 - place->y - place->height / 2};
        test.input->TouchDown(point);
        test.Step();
        test.input->TouchUp(point);
        test.Step(2);
    }

    TestWorld test;
    engine::GuiSystem* gui = nullptr;
    std::vector<NativeDialog::Answer> answers;
};

} // namespace

TEST_F(DialogTest, NobodyGoesOnWithoutWhatIsRequired)
{
    Show({.message = "<body><h2>Hello</h2>",
          .switches = {{.text = "adverts"}, {.text = "terms", .isRequired = true}},
          .buttons = {"Play"},
          .canCancel = false});
    EXPECT_FALSE(engine::InputLayer::Ground().IsOnTop());
    EXPECT_TRUE(DragObserver::BlockTouches());
    EXPECT_EQ(engine::Time::Scale(), 0);

    // The required switch is still off and canCancel is false, so neither the button nor Escape
    // may close the dialog.
    Press("Play");
    test.input->Hold(engine::Key::Escape);
    test.Step();
    test.input->Release(engine::Key::Escape);
    test.Step(2);
    EXPECT_TRUE(answers.empty());
    Press("terms");
    Press("Play");
    ASSERT_EQ(answers.size(), 1u);
    EXPECT_EQ(answers[0].switches, (std::vector<bool>{false, true}));
    EXPECT_TRUE(engine::InputLayer::Ground().IsOnTop());
    EXPECT_FALSE(DragObserver::BlockTouches());
    EXPECT_EQ(engine::Time::Scale(), 1);
}

TEST_F(DialogTest, DialogsComeOneAfterTheOther)
{
    Show({.title = "Exit?", .buttons = {"YES", "NO"}});
    Show({.title = "Rate?", .links = {{"Shop", "https://shop"}}, .buttons = {"LATER"}});
    EXPECT_FALSE(gui->FindControl("LATER").has_value());
    Press("NO");
    // Following a link is no answer: the dialog stays until Escape, which gives the second and
    // last answer.
    Press("Shop");
    EXPECT_EQ(static_cast<const RecordingAddressOpener&>(*test.world.Outside().addresses).opened,
              std::vector<std::string>{"https://shop"});
    test.input->Hold(engine::Key::Escape);
    test.Step();
    test.input->Release(engine::Key::Escape);
    test.Step(2);
    ASSERT_EQ(answers.size(), 2u);
    EXPECT_EQ(answers[0].button, 1);
    EXPECT_EQ(answers[1].button, NativeDialog::Answer::cancelled);
}

TEST_F(DialogTest, KeysAgreeAndAnswer)
{
    const auto press = [&](engine::Key key) {
        test.input->Hold(key);
        test.Step();
        test.input->Release(key);
        test.Step(2);
    };
    Show({.switches = {{.text = "adverts"}, {.text = "terms", .isRequired = true}},
          .buttons = {"Play"},
          .canCancel = false});
    press(engine::Key::Return);
    EXPECT_TRUE(answers.empty());
    // The first Down goes to adverts, the second to terms, where Return switches it on; the third
    // reaches Play.
    press(engine::Key::Down);
    press(engine::Key::Down);
    press(engine::Key::Return);
    press(engine::Key::Down);
    press(engine::Key::Return);
    ASSERT_EQ(answers.size(), 1u);
    EXPECT_EQ(answers[0].switches, (std::vector<bool>{false, true}));

    Show({.title = "Exit?", .buttons = {"YES", "NO"}});
    press(engine::Key::Right);
    press(engine::Key::Right);
    press(engine::Key::Return);
    ASSERT_EQ(answers.size(), 2u);
    EXPECT_EQ(answers[1].button, 1);
}

TEST_F(DialogTest, TextsAreTypedAtOnce)
{
    Show({.title = "Name?", .placeholder = "Anna", .buttons = {"OK"}});
    test.Step(2);
    // Nothing touches the text field first: the dialog must take typing as soon as it is shown.
    // The text is cleared after one frame so that it is not entered again.
    test.input->next.typedText = "Bo";
    test.Step();
    test.input->next.typedText.clear();
    test.Step(2);
    Press("OK");
    ASSERT_EQ(answers.size(), 1u);
    EXPECT_EQ(answers[0].text, "Bo");
}

TEST(DialogText, SimpleHtmlBecomesParagraphs)
{
    const std::vector<DialogParagraph> expected = {
        {"Thank you!", true}, {"Bold & plain, on one line"}, {"• first"}, {"1 < 2"}};
    // Line breaks and tabs shrink to one space, a list item gets a bullet, and a < that begins no
    // tag stays as text.
    EXPECT_EQ(ReadDialogText("<body style='x'>\n\t<h2>Thank you!</h2>\n<p class=a>Bold</b> &amp;\n"
                             "\tplain, on one line</p><ul><li>first</li></ul>1 < 2"),
              expected);
    EXPECT_EQ(ReadDialogText("Exit?"), std::vector<DialogParagraph>{{"Exit?"}});
}
