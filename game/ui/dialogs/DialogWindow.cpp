/*
 * Shows queued dialogs one at a time over the held game and draws the front one anew in each OnGui
 * call. Show adds to the queue, and Begin resets the typing, scrolling and key state for each
 * dialog that comes to the front. Keys, through OnLateFrame, and clicks, through DeclareButtons,
 * both end in Close, which posts the answer and then begins the next dialog or lets the game go
 * on. Switches keep their state in the front dialog itself, so the helpers that read it need a
 * queue that isn't empty.
 */
#include "game/ui/dialogs/DialogWindow.h"

#include "engine/core/MainThreadQueue.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/Gui.h"
#include "engine/input/Input.h"
#include "engine/net/AddressOpener.h"
#include "engine/scene/World.h"

#include <algorithm>

using device::NativeDialog;
using engine::Colour;
using engine::Gui;
using engine::GuiStyle;
using engine::Input;
using engine::Key;
using engine::Rect;

namespace
{

constexpr Colour shade{0.114f, 0.188f, 0.263f, 0.7f};
constexpr Colour leaf{0.420f, 0.690f, 0.384f, 1.0f};
constexpr Colour darkLeaf{0.310f, 0.553f, 0.282f, 1.0f};
constexpr Colour sky{0.212f, 0.647f, 0.631f, 1.0f};
constexpr Colour darkSky{0.153f, 0.498f, 0.490f, 1.0f};
constexpr Colour mist{0.827f, 0.855f, 0.871f, 1.0f};

// Sizes on a screen that is 1280 by 720 pixels.
constexpr float screenWidth = 1280.0f;
constexpr float screenHeight = 720.0f;
constexpr float widePanel = 1120.0f; ///< with things to agree to
constexpr float narrowPanel = 660.0f;
constexpr float panelPadding = 28.0f;
constexpr float screenMargin = 14.0f;
constexpr float rowGap = 7.0f;
constexpr float buttonGap = 12.0f; ///< above the buttons
constexpr float buttonHeight = 62.0f;
constexpr float buttonWidth = 250.0f;
constexpr float linkHeight = 40.0f;
constexpr float fieldHeight = 52.0f;
// Narrower than rowGap, so a frame around one row stops short of its neighbour.
constexpr float frameWidth = 5.0f;

// Focus and SetNextName have to use the same name, or the keyboard wouldn't reach the field.
constexpr const char* fieldName = "DialogText";

void Fill(GuiStyle& style, const Colour& normal, const Colour& pressed, const Colour& text)
{
    style.normal.fill = style.hovered.fill = style.onNormal.fill = normal;
    style.pressed.fill = pressed;
    style.SetTextColour(text);
}

void OpenAddress(const std::string& address)
{
    engine::World::Current().Outside().addresses->Open(address);
}

} // namespace

/// How everything looks on a screen of this size.
struct DialogWindow::Styles
{
    /// @param isShort whether there is only a message
    Styles(float newScale, bool isShort) : scale(newScale)
    {
        veil.normal.fill = shade;
        frame.normal.fill = sun;
        frame.rounding = 20 * scale;
        panel.normal.fill = cream;
        panel.rounding = 26 * scale;

        title.fontSize = Size(32);
        title.hasWordWrap = true;
        title.alignment = engine::GuiAlign::MiddleCentre;
        title.SetTextColour(ink);

        body.fontSize = Size(isShort ? 23 : 19);
        body.alignment = isShort ? engine::GuiAlign::UpperCentre : engine::GuiAlign::UpperLeft;
        body.hasWordWrap = true;
        body.hasRichText = false;
        body.SetTextColour(ink);

        // From here on styles are copied from earlier ones and then changed, so a change to body,
        // choice or button reaches the copies only if it stands before them.
        choice = body;
        choice.fontSize = Size(21);
        choice.alignment = engine::GuiAlign::MiddleLeft;

        field = choice;
        field.hasWordWrap = false;
        field.padding = {14 * scale, 8 * scale};
        hint = field;
        hint.SetTextColour(mist);
        fieldPlate.rounding = 12 * scale;
        fieldPlate.normal.fill = Colour::White();

        button.fontSize = Size(27);
        button.alignment = engine::GuiAlign::MiddleCentre;
        button.rounding = 18 * scale;
        Fill(button, leaf, darkLeaf, Colour::White());
        otherButton = button;
        Fill(otherButton, sky, darkSky, Colour::White());
        disabledButton = button;
        Fill(disabledButton, mist, mist, Colour::White());

        link = otherButton;
        link.fontSize = Size(18);
        link.rounding = 12 * scale;
        link.padding = {14 * scale, 4 * scale};
    }

    // Cuts off the fraction but never gives 0: at a scale of 0.75 a size of 19 becomes 14, and on
    // a tiny screen it is still 1.
    int Size(float size) const { return std::max(1, static_cast<int>(size * scale)); }

    /// How much room links need side by side.
    float WidthOf(const std::vector<NativeDialog::Link>& links) const
    {
        float width = 0;
        for (const NativeDialog::Link& entry : links)
        {
            width += link.Size(LabelOf(entry)).x + rowGap * scale;
        }
        return width;
    }

    /// A link without a label explains what stands beside it.
    static std::string LabelOf(const NativeDialog::Link& entry)
    {
        return entry.label.empty() ? "?" : entry.label;
    }

    float scale;
    GuiStyle veil;
    GuiStyle frame; ///< around what keys have chosen
    GuiStyle panel;
    GuiStyle title;
    GuiStyle body;
    GuiStyle choice;
    GuiStyle field;
    GuiStyle hint; ///< in an empty field
    GuiStyle fieldPlate;
    GuiStyle button;
    GuiStyle otherButton;
    GuiStyle disabledButton;
    GuiStyle link;
};

void DialogWindow::Describe(engine::TypeBuilder<DialogWindow>&) {}

void DialogWindow::Show(NativeDialog dialog)
{
    dialogs.push_back(std::move(dialog));
    // Only a dialog that finds the queue empty holds the game and begins at once; others wait
    // until Close reaches them.
    if (dialogs.size() == 1)
    {
        HoldGame();
        Begin();
    }
}

void DialogWindow::Begin()
{
    message = ReadDialogText(dialogs.front().message);
    text.clear();
    scrollPosition = {};
    chosen.reset();
    wantsKeyboard = dialogs.front().placeholder.has_value();
}

void DialogWindow::Close(int button)
{
    NativeDialog::Answer answer{button, text, {}};
    for (const NativeDialog::Switch& choice : dialogs.front().switches)
    {
        answer.switches.push_back(choice.isOn);
    }
    // The callback has to be moved out before pop_front destroys the dialog. Posting it lets this
    // window finish its own change of state first, so a callback that shows another dialog finds
    // the queue in order.
    engine::PostToMainThread([close = std::move(dialogs.front().close), answer] { close(answer); });
    dialogs.pop_front();
    if (!dialogs.empty())
    {
        return Begin();
    }
    LetGameGoOn();
}

bool DialogWindow::CanGoOn() const
{
    return std::ranges::all_of(dialogs.front().switches, [](const NativeDialog::Switch& choice) {
        return choice.isOn || !choice.isRequired;
    });
}

void DialogWindow::OnLateFrame()
{
    if (dialogs.empty())
    {
        return;
    }
    if (dialogs.front().canCancel &&
        (keys.WasReleased(Key::Escape) || keys.WasReleased(engine::PadButton(1))))
    {
        Close(NativeDialog::Answer::cancelled);
    }
    else
    {
        // Only in the else branch, as Close may have emptied the queue that HandleKeys reads from.
        HandleKeys();
    }
}

void DialogWindow::HandleKeys()
{
    const NativeDialog& dialog = dialogs.front();
    // Choices are numbered through: with 2 switches and 2 buttons, 0 and 1 are the switches, 2 and
    // 3 the buttons.
    const std::size_t count = dialog.switches.size() + dialog.buttons.size();
    if (keys.WasPressed(Key::Return) || keys.WasPressed(engine::PadButton(0)))
    {
        PressChosen();
    }
    else if (count == 0 || dialog.placeholder) // the arrows belong to the text
    {
        return;
    }
    else if (keys.WasPressed(Key::Down) || keys.WasPressed(Key::Right))
    {
        chosen = chosen ? std::min(*chosen + 1, count - 1) : 0;
    }
    else if (keys.WasPressed(Key::Up) || keys.WasPressed(Key::Left))
    {
        // The max keeps an unsigned 0 from wrapping: 0 gives 1 - 1 = 0, while 3 gives 2.
        chosen = chosen ? std::max<std::size_t>(*chosen, 1) - 1 : 0;
    }
}

void DialogWindow::PressChosen()
{
    NativeDialog& dialog = dialogs.front();
    const std::size_t switches = dialog.switches.size();
    if (chosen && *chosen < switches)
    {
        dialog.switches[*chosen].isOn = !dialog.switches[*chosen].isOn;
    }
    else if (CanGoOn() && !dialog.buttons.empty())
    {
        // With 2 switches, choice 3 is button 1; with nothing chosen the first button is pressed.
        Close(chosen ? static_cast<int>(*chosen - switches) : 0);
    }
}

// The box is larger than the control by one frame width on every side. Call this before the
// control is declared, so that the control covers the middle and leaves only the rim.
void DialogWindow::DeclareFrame(const Styles& styles, const Rect& place, std::size_t number) const
{
    if (chosen == number)
    {
        const float width = frameWidth * styles.scale;
        Gui::Box(
            {place.x - width, place.y - width, place.width + 2 * width, place.height + 2 * width},
            {}, styles.frame);
    }
}

void DialogWindow::OnGui()
{
    if (dialogs.empty())
    {
        return;
    }
    Gui::SetDepth(guiDepth);
    const Rect screen = WholeScreen();
    // The smaller ratio makes the layout fit both ways: 1920 by 1080 gives 1.5, and 1280 by 960
    // gives 1 rather than 1.33.
    const float scale = std::min(screen.width / screenWidth, screen.height / screenHeight);
    const bool isShort = dialogs.front().switches.empty();
    const Styles styles(scale, isShort);

    // Measure everything first: the panel is as high as it needs to be.
    const float padding = panelPadding * scale;
    const float panelWidth = (isShort ? narrowPanel : widePanel) * scale;
    const float width = panelWidth - 2 * padding;
    // The rows hold references to styles and must not outlive this call.
    const std::vector<Row> rows = MakeRows(styles, width);
    float contentHeight = 0;
    for (const Row& row : rows)
    {
        contentHeight += row.height + rowGap * scale;
    }
    // All the height that isn't scrolled: at scale 1 it is 56 + 62 + 12 = 130. The panel ends at
    // 720 - 28 = 692 there, so content higher than 562 has to scroll.
    const float frameHeight = 2 * padding + buttonHeight * scale + buttonGap * scale;
    const float panelHeight =
        std::min(contentHeight + frameHeight, screen.height - 2 * screenMargin * scale);
    const Rect panel{(screen.width - panelWidth) / 2, (screen.height - panelHeight) / 2, panelWidth,
                     panelHeight};

    Gui::Box(screen, {}, styles.veil);
    Gui::Box(panel, {}, styles.panel);
    {
        // The view ends with these braces, so the buttons below stay in place while the rows
        // scroll.
        const engine::GuiScrollView view(
            {panel.x + padding, panel.y + padding, width, panelHeight - frameHeight},
            scrollPosition, {width, contentHeight});
        float y = 0;
        for (const Row& row : rows)
        {
            row.declare({0, y, width, row.height});
            y += row.height + rowGap * scale;
        }
    }
    // Comes last, as a click can close the dialog that the rows read from.
    DeclareButtons(styles,
                   {panel.x + padding, panel.y + panelHeight - padding - buttonHeight * scale,
                    width, buttonHeight * scale});
}

// Pairs each row's height with a function that draws it later, so OnGui can size the panel before
// it draws. The order here is the order on screen.
std::vector<DialogWindow::Row> DialogWindow::MakeRows(const Styles& styles, float width)
{
    std::vector<Row> rows;
    const auto addText = [&](const std::string& words, const GuiStyle& style) {
        rows.push_back({style.Height(words, width),
                        [&style, words](const Rect& place) { Gui::Label(place, words, style); }});
    };
    const NativeDialog& dialog = dialogs.front();
    if (!dialog.title.empty())
    {
        addText(dialog.title, styles.title);
    }
    for (const DialogParagraph& paragraph : message)
    {
        addText(paragraph.text, paragraph.isHeading ? styles.title : styles.body);
    }
    for (std::size_t index = 0; index < dialog.switches.size(); ++index)
    {
        rows.push_back(MakeSwitchRow(styles, width, index));
    }
    if (dialog.placeholder)
    {
        rows.push_back({fieldHeight * styles.scale,
                        [this, &styles](const Rect& place) { DeclareField(styles, place); }});
    }
    if (!dialog.links.empty())
    {
        rows.push_back({linkHeight * styles.scale, [this, &styles](const Rect& place) {
                            DeclareLinks(styles, place, dialogs.front().links);
                        }});
    }
    return rows;
}

// The text gets the width that the links and the tick leave over. At scale 1 the tick takes 2 * 21
// = 42 pixels, and the row is at least 40 high so that links fit beside a short text.
DialogWindow::Row DialogWindow::MakeSwitchRow(const Styles& styles, float width, std::size_t index)
{
    const NativeDialog::Switch& choice = dialogs.front().switches[index];
    const float linksWidth = styles.WidthOf(choice.links);
    const float tickWidth = 2.0f * static_cast<float>(styles.choice.fontSize);
    const float textHeight = styles.choice.Height(choice.text, width - linksWidth - tickWidth);
    return {std::max(textHeight, linkHeight * styles.scale),
            [this, &styles, index, linksWidth](const Rect& place) {
                NativeDialog::Switch& shown = dialogs.front().switches[index];
                const float switchWidth = place.width - linksWidth;
                const float margin = frameWidth * styles.scale; // for the frame
                const Rect whole{place.x + margin, place.y, switchWidth - 2 * margin, place.height};
                DeclareFrame(styles, whole, index);
                // The new state goes straight into the dialog, where CanGoOn and Close read it.
                shown.isOn = Gui::Toggle(whole, shown.isOn, shown.text, styles.choice);
                DeclareLinks(styles, {place.x + switchWidth, place.y, linksWidth, place.height},
                             shown.links);
            }};
}

void DialogWindow::DeclareField(const Styles& styles, const Rect& place)
{
    Gui::Box(place, {}, styles.fieldPlate);
    if (text.empty())
    {
        Gui::Label(place, *dialogs.front().placeholder, styles.hint);
    }
    // Asks for the focus once per dialog; doing so in every call would keep the player from
    // leaving the field.
    if (std::exchange(wantsKeyboard, false))
    {
        Gui::Focus(fieldName);
    }
    Gui::SetNextName(fieldName);
    text = Gui::TextField(place, text, styles.field);
}

void DialogWindow::DeclareLinks(const Styles& styles, const Rect& place,
                                const std::vector<NativeDialog::Link>& links)
{
    const float gap = rowGap * styles.scale;
    const float height = linkHeight * styles.scale;
    // Aligns the links to the right edge. WidthOf counts a gap after the last link too, which is
    // taken back here: links of 60 and 40 at scale 1 measure 114, so the first starts 107 from the
    // edge, and 60 + 7 + 40 fills that.
    float x = place.x + place.width - styles.WidthOf(links) + gap;
    for (const NativeDialog::Link& link : links)
    {
        const std::string label = Styles::LabelOf(link);
        const float width = styles.link.Size(label).x;
        if (Gui::Button({x, place.y + (place.height - height) / 2, width, height}, label,
                        styles.link))
        {
            OpenAddress(link.address);
        }
        x += width + gap;
    }
}

void DialogWindow::DeclareButtons(const Styles& styles, const Rect& place)
{
    const std::vector<std::string> labels = dialogs.front().buttons;
    const float gap = panelPadding * styles.scale;
    const float count = static_cast<float>(labels.size());
    // Buttons shrink only when they can't all have their full width. In the narrow panel at scale
    // 1, 604 pixels hold two of 250, but three get (604 - 2 * 28) / 3, about 183 each.
    const float width =
        std::min(buttonWidth * styles.scale, (place.width - gap * (count - 1)) / count);
    const bool canGoOn = CanGoOn();
    float x = place.x + (place.width - count * width - (count - 1) * gap) / 2;
    for (std::size_t index = 0; index < labels.size(); ++index)
    {
        const GuiStyle& style = !canGoOn     ? styles.disabledButton
                                : index == 0 ? styles.button
                                             : styles.otherButton;
        DeclareFrame(styles, {x, place.y, width, place.height},
                     dialogs.front().switches.size() + index);
        if (Gui::Button({x, place.y, width, place.height}, labels[index], style) && canGoOn)
        {
            // Returns at once: the front dialog is now another one or gone.
            return Close(static_cast<int>(index));
        }
        x += width + gap;
    }
}

// Get makes the window on first use; later dialogs join the same queue, so two are never shown at
// once.
void GameDialogs::Show(NativeDialog dialog)
{
    SystemWindow::Get<DialogWindow>("Dialogs").Show(std::move(dialog));
}
