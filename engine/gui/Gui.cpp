/*
 * Turns controls that are declared by calls into painting and answers. A control gets its
 * rectangle through GuiPass::Place, whether the caller gave a place or left it to the layout, and
 * both forms then share one helper. Declarations normally run twice, in a pass that measures and
 * in one that draws; painting and answers to the pointer belong to the second. Groups open a scope
 * in their constructors and the base's destructor closes it, so they have to nest. Names and
 * keyboard focus are kept in the current GuiPass, while texts, toggle states, window places and
 * scroll positions stay with the caller.
 */
#include "engine/gui/Gui.h"

#include "engine/gui/GuiPass.h"
#include "engine/gui/GuiSystem.h"
#include "engine/render/Texture.h"

#include <algorithm>
#include <cmath>

namespace engine
{

namespace
{

/// What a control looks like that answers the pointer.
const GuiLook& LookOf(const GuiPass& pass, const GuiId& id, const GuiStyle& style)
{
    // A control that is still held after the pointer slid off it looks normal, not pressed. The
    // result refers into the style, which has to outlive it.
    return pass.IsHeld(id) && pass.IsHovered(id) ? style.pressed
           : pass.IsHovered(id)                  ? style.hovered
                                                 : style.normal;
}

void Paint(GuiPass& pass, const Rect& place, const GuiContent& content, const GuiStyle& style,
           const GuiLook& look)
{
    pass.painter.Background(place, style, look);
    pass.painter.Content(place, content, style, look);
}

void PaintLabel(GuiPass& pass, const Rect& place, const GuiContent& content, const GuiStyle& style)
{
    // No id is taken for a label, so it has nothing by which it could be hovered or clicked.
    if (!pass.IsMeasuring())
    {
        Paint(pass, place, content, style, style.normal);
    }
}

GuiId PaintButton(GuiPass& pass, const Rect& place, const GuiContent& content,
                  const GuiStyle& style)
{
    const GuiId id = pass.Take(place, content.text, content.tooltip);
    Paint(pass, place, content, style, LookOf(pass, id, style));
    return id;
}

bool RunButton(GuiPass& pass, const Rect& place, const GuiContent& content, const GuiStyle& style)
{
    // The order matters: while measuring, && skips PaintButton, so the button is neither painted
    // nor given an id. While drawing, it is painted first and its id is then asked for a click.
    return !pass.IsMeasuring() && pass.WasClicked(PaintButton(pass, place, content, style));
}

bool RunRepeatButton(GuiPass& pass, const Rect& place, const GuiContent& content,
                     const GuiStyle& style)
{
    return !pass.IsMeasuring() && pass.IsHeld(PaintButton(pass, place, content, style));
}

/// Room for the tick before a toggle's text, in heights of its letters.
constexpr float tickRoom = 1.6f;

float FontSizeOf(const GuiStyle& style)
{
    // A size of zero or less in the style means the skin's size.
    return static_cast<float>(style.fontSize > 0 ? style.fontSize : GuiSkin::Current().fontSize);
}

bool RunToggle(GuiPass& pass, const Rect& place, bool isOn, const GuiContent& content,
               const GuiStyle& style)
{
    if (pass.IsMeasuring())
    {
        return isOn;
    }
    const GuiId id = pass.Take(place, content.text, content.tooltip);
    // A click flips the state: on and clicked gives off, off and clicked gives on. The new state
    // already decides the look below, and the caller has to hand it back in the next frame.
    const bool isOnNow = isOn != pass.WasClicked(id);
    const GuiLook& look = isOnNow ? style.onNormal : LookOf(pass, id, style);
    pass.painter.Background(place, style, look);

    // All sizes follow the letters. At a font size of 20 the box is 20 pixels wide, the fill is
    // inset by 4.4 and so 11.2 wide, and the text's rectangle starts 32 pixels in.
    const float side = FontSizeOf(style);
    const Rect tick{place.x + style.padding.x, place.y + (place.height - side) * 0.5f, side, side};
    pass.painter.Outline(tick, look.textColour, side * 0.1f, side * 0.25f);
    if (isOnNow)
    {
        const float inset = side * 0.22f;
        pass.painter.Fill({tick.x + inset, tick.y + inset, side - 2 * inset, side - 2 * inset},
                          look.textColour, side * 0.12f);
    }
    const float room = side * tickRoom;
    pass.painter.Content({place.x + room, place.y, place.width - room, place.height}, content,
                         style, look);
    return isOnNow;
}

std::string RunTextField(GuiPass& pass, const Rect& place, std::string text, const GuiStyle& style,
                         bool hasSeveralLines)
{
    if (pass.IsMeasuring())
    {
        return text;
    }
    // The name is taken out and emptied, so that it serves this field alone and does not pass to
    // the next one.
    const std::string name = std::exchange(pass.nextName, {});
    const GuiId id = pass.Take(place, name.empty() ? text : name);
    // True only in the pass in which the field gains the focus: by a press, or because Focus asked
    // for its name. A field without a name can be reached by a press only.
    const bool begins =
        id != pass.focused && (pass.WasPressed(id) || (!name.empty() && pass.wantedFocus == name));
    if (begins)
    {
        pass.focused = id;
        pass.focusedName = name;
        // The request is answered once; left in place, it would pull the focus back after the
        // player had moved on.
        pass.wantedFocus.clear();
    }
    if (id != pass.focused)
    {
        // Long texts do not run over their neighbours.
        pass.painter.PushClip(place);
        Paint(pass, place, text, style, LookOf(pass, id, style));
        pass.painter.PopClip();
        return text;
    }
    // Only the focused field gets here, and only while drawing, so the flag tells that it is still
    // being declared.
    pass.isFocusDeclared = true;
    pass.painter.Background(place, style, style.normal);
    // When Edit returns false the focus is given up, but the text is still returned as it stands
    // after this call.
    if (!pass.painter.Edit(id.number, place, text, style, hasSeveralLines, begins))
    {
        pass.LoseFocus();
    }
    return text;
}

/// Closes what was opened before it, also when a control's code throws.
class OpenScope final : public GuiGroup
{
};

} // namespace

void Gui::Label(const Rect& place, const GuiContent& content, const GuiStyle& style)
{
    GuiPass& pass = GuiPass::Current();
    PaintLabel(pass, pass.Place(place), content, style);
}

void Gui::Label(const GuiContent& content, const GuiOptions& options, const GuiStyle& style)
{
    GuiPass& pass = GuiPass::Current();
    // The place is asked for in both passes, although only one paints: the layout has to learn of
    // the control while measuring.
    PaintLabel(pass, pass.Place(content, options, style), content, style);
}

void Gui::Box(const Rect& place, const GuiContent& content, const GuiStyle& style)
{
    Label(place, content, style);
}

void Gui::Box(const GuiContent& content, const GuiOptions& options, const GuiStyle& style)
{
    Label(content, options, style);
}

bool Gui::Button(const Rect& place, const GuiContent& content, const GuiStyle& style)
{
    GuiPass& pass = GuiPass::Current();
    return RunButton(pass, pass.Place(place), content, style);
}

bool Gui::Button(const GuiContent& content, const GuiOptions& options, const GuiStyle& style)
{
    GuiPass& pass = GuiPass::Current();
    return RunButton(pass, pass.Place(content, options, style), content, style);
}

bool Gui::RepeatButton(const Rect& place, const GuiContent& content, const GuiStyle& style)
{
    GuiPass& pass = GuiPass::Current();
    return RunRepeatButton(pass, pass.Place(place), content, style);
}

bool Gui::RepeatButton(const GuiContent& content, const GuiOptions& options, const GuiStyle& style)
{
    GuiPass& pass = GuiPass::Current();
    return RunRepeatButton(pass, pass.Place(content, options, style), content, style);
}

bool Gui::Toggle(const Rect& place, bool isOn, const GuiContent& content, const GuiStyle& style)
{
    GuiPass& pass = GuiPass::Current();
    return RunToggle(pass, pass.Place(place), isOn, content, style);
}

bool Gui::Toggle(bool isOn, const GuiContent& content, const GuiOptions& options,
                 const GuiStyle& style)
{
    GuiPass& pass = GuiPass::Current();
    GuiOptions wishes = options;
    // The toggle's own tick needs room that the style's size does not include. For a text of 100
    // pixels at font size 20 the wish is 100 + 20 * 1.6 = 132. A width that the caller set is
    // kept.
    if (pass.IsMeasuring() && wishes.width <= 0.0f)
    {
        wishes.width = style.Size(content).x + FontSizeOf(style) * tickRoom;
    }
    return RunToggle(pass, pass.Place(content, wishes, style), isOn, content, style);
}

std::string Gui::TextField(const Rect& place, const std::string& text, const GuiStyle& style)
{
    GuiPass& pass = GuiPass::Current();
    return RunTextField(pass, pass.Place(place), text, style, false);
}

std::string Gui::TextField(const std::string& text, const GuiOptions& options,
                           const GuiStyle& style)
{
    GuiPass& pass = GuiPass::Current();
    return RunTextField(pass, pass.Place(text, options, style), text, style, false);
}

std::string Gui::TextArea(const Rect& place, const std::string& text, const GuiStyle& style)
{
    GuiPass& pass = GuiPass::Current();
    return RunTextField(pass, pass.Place(place), text, style, true);
}

std::string Gui::TextArea(const std::string& text, const GuiOptions& options, const GuiStyle& style)
{
    GuiPass& pass = GuiPass::Current();
    return RunTextField(pass, pass.Place(text, options, style), text, style, true);
}

void Gui::DrawTexture(const Rect& place, const Ref<Texture>& texture, const Colour& tint)
{
    GuiPass& pass = GuiPass::Current();
    // A null texture is allowed and draws nothing.
    if (!pass.IsMeasuring() && texture != nullptr)
    {
        pass.painter.Picture(pass.Place(place), *texture, tint);
    }
}

void Gui::Space(float pixels)
{
    // It counts along the column or row, whichever is around it.
    GuiPass::Current().Place({}, {.width = pixels, .height = pixels}, {});
}

void Gui::FlexibleSpace()
{
    // Both directions are asked for, so that it works in a row and in a column alike. Two of them
    // in one column each get half of its free height.
    GuiPass::Current().Place({}, {.expandWidth = true, .expandHeight = true}, {});
}

Rect Gui::Window(int id, const Rect& place, const GuiContent& title,
                 const std::function<void()>& controls, const GuiStyle& style)
{
    GuiPass& pass = GuiPass::Current();
    Rect moved = place;
    GuiStyle frame = style;
    const float titleHeight = title.text.empty() ? 0.0f : style.Size(title).y;
    // The controls have to start below the title, so a title of 24 pixels replaces a smaller
    // padding of 8. Without a title the style's own padding stays.
    frame.padding.y = std::max(titleHeight, style.padding.y);
    if (!pass.IsMeasuring())
    {
        // The whole window takes the pointer, so that nothing behind it does.
        const Rect onScreen = pass.Place(place);
        // The id is made from the number and not from the title, so the title may change during a
        // drag. Measuring never moves the window and returns the place as it was given.
        if (pass.IsHeld(pass.Take(onScreen, "window " + std::to_string(id))))
        {
            moved.x += pass.pointer.way.x;
            moved.y += pass.pointer.way.y;
        }
    }
    // Opened at the moved place, so that the frame and its controls follow the drag in the same
    // pass. The move is added to the caller's coordinates, not to those on the screen.
    GuiPass::Scope& scope = pass.Open(moved, frame);
    if (!pass.IsMeasuring())
    {
        pass.painter.Content(scope.place, title, style, style.normal);
        pass.Clip(scope, scope.place);
    }
    // Has to come after Open and before the controls, because its destructor closes the scope that
    // is open at that time.
    const OpenScope window;
    controls();
    return moved;
}

void Gui::SetNextName(std::string name)
{
    GuiPass::Current().nextName = std::move(name);
}

const std::string& Gui::FocusedName()
{
    // This refers to the pass's own string, which changes with the focus; copy it to compare it
    // later.
    return GuiPass::Current().focusedName;
}

void Gui::Focus(const std::string& name)
{
    GuiPass& pass = GuiPass::Current();
    pass.wantedFocus = name;
    // An empty name takes the focus away at once. Any other waits until RunTextField meets a field
    // of that name in a drawing pass.
    if (name.empty())
    {
        pass.LoseFocus();
    }
}

bool Gui::IsRepaint()
{
    return !GuiPass::Current().IsMeasuring();
}

bool Gui::IsControlActive()
{
    return GuiSystem::IsControlActive();
}

void Gui::SetColour(const Colour& tint)
{
    GuiPass::Current().painter.SetTint(tint);
}

void Gui::SetDepth(int depth)
{
    GuiPass::Current().depth = depth;
}

void Gui::SetAutomaticLayout(Component& component, bool on)
{
    GuiSystem::SetAutomaticLayout(component, on);
}

GuiGroup::~GuiGroup()
{
    // Close is not told which scope is meant, so groups have to end in the reverse order of their
    // opening, as local variables do. A group without a variable name would end at once, before
    // its controls.
    GuiPass::Current().Close();
}

GuiRow::GuiRow(const GuiOptions& options, const GuiStyle& style)
{
    GuiPass::Current().Open(GuiLayout::Kind::Row, options, style);
}

GuiColumn::GuiColumn(const GuiOptions& options, const GuiStyle& style)
{
    GuiPass::Current().Open(GuiLayout::Kind::Column, options, style);
}

GuiArea::GuiArea(const Rect& place, const GuiStyle& style)
{
    GuiPass& pass = GuiPass::Current();
    GuiPass::Scope& scope = pass.Open(place, style);
    if (!pass.IsMeasuring())
    {
        pass.Clip(scope, scope.place);
    }
}

namespace
{

/// Moves a scroll view's content, and draws its bar.
void RunScrollView(GuiPass& pass, GuiPass::Scope& scope, Vector2& position, float contentHeight,
                   bool showsBar)
{
    const GuiSkin& skin = GuiSkin::Current();
    const Rect view = scope.place;
    // Whole pixels: sizes that were added up elsewhere may differ by a hair.
    const float furthest = std::max(std::floor(contentHeight - view.height), 0.0f);
    if (view.Contains(pass.pointer.position) && pass.pointer.wheel != 0.0f)
    {
        constexpr float linesPerNotch = 3.0f;
        // One notch at a font size of 16 moves by 48 pixels. This may overshoot either end; the
        // clamps below bring it back.
        position.y -= pass.pointer.wheel * linesPerNotch * static_cast<float>(skin.fontSize);
    }
    if (showsBar || furthest > 0.0f)
    {
        const float width = skin.verticalScrollbar.fixedWidth;
        const Rect bar{view.x + view.width - width, view.y, width, view.height};
        const GuiStyle& thumbStyle = skin.verticalScrollbarThumb;
        const float smallest = width * 1.5f;
        // The thumb shows the visible share: a bar and view of 200 with a content of 800 give 50
        // pixels. The lower bound is itself limited to the bar, since std::clamp needs its bounds
        // in order, and the 1 avoids a division by zero.
        const float thumbHeight =
            thumbStyle.fixedHeight > 0.0f
                ? std::min(thumbStyle.fixedHeight, bar.height)
                : std::clamp(bar.height * view.height / std::max(contentHeight, 1.0f),
                             std::min(smallest, bar.height), bar.height);
        // The thumb's free travel, 150 pixels in that example. It is 0 when the thumb fills the
        // bar, hence the checks before dividing by it.
        const float way = bar.height - thumbHeight;

        // A press beside the thumb brings it there; then it follows the pointer.
        const GuiId id = pass.Take(bar, {});
        const float share = furthest > 0.0f ? std::clamp(position.y / furthest, 0.0f, 1.0f) : 0.0f;
        const float thumbTop = bar.y + way * share;
        if (pass.WasPressed(id) && way > 0.0f &&
            (pass.pointer.position.y < thumbTop ||
             pass.pointer.position.y > thumbTop + thumbHeight))
        {
            // Centres the thumb on the pointer. With a travel of 150 and 600 to scroll, a press
            // 100 below the bar's top gives (100 - 25) / 150 * 600 = 300.
            position.y = (pass.pointer.position.y - bar.y - thumbHeight * 0.5f) / way * furthest;
        }
        else if (pass.IsHeld(id) && way > 0.0f)
        {
            // With the same numbers, each pixel of the pointer scrolls the content by 4.
            position.y += pass.pointer.way.y / way * furthest;
        }
        // Clamped before the thumb is painted, so that it shows the new position in this pass and
        // stays inside the bar.
        position.y = std::clamp(position.y, 0.0f, furthest);
        const float newTop = bar.y + (furthest > 0.0f ? way * position.y / furthest : 0.0f);
        const float thumbWidth =
            thumbStyle.fixedWidth > 0.0f ? std::min(thumbStyle.fixedWidth, width) : width;
        pass.painter.Background(bar, skin.verticalScrollbar, skin.verticalScrollbar.normal);
        pass.painter.Background({bar.x + width - thumbWidth, newTop, thumbWidth, thumbHeight},
                                thumbStyle, LookOf(pass, id, thumbStyle));
    }
    // Needed where no bar was drawn: the furthest position is then 0, and an old position or a
    // turn of the wheel must not leave the content shifted.
    position.y = std::clamp(position.y, 0.0f, furthest);
    pass.Clip(scope, view);
    // Only the origins move, while the clip stays on the view. Both get the same shift, so
    // controls with and without places scroll together.
    scope.layoutOrigin.y -= position.y;
    scope.areaOrigin = scope.layoutOrigin;
}

} // namespace

GuiScrollView::GuiScrollView(Vector2& position, const GuiOptions& options)
{
    GuiPass& pass = GuiPass::Current();
    GuiStyle style;
    GuiPass::Scope& scope = pass.Open(GuiLayout::Kind::Column, options, style);
    if (pass.IsMeasuring())
    {
        // These have to be set while measuring, as the layout reads them when it arranges. Room
        // for the bar is reserved even if none appears, so the content keeps its width when one
        // does.
        scope.layout->isScrolled = true;
        scope.layout->barWidth = GuiSkin::Current().verticalScrollbar.fixedWidth;
        scope.layout->options.expandWidth |= options.width <= 0.0f;
    }
    else
    {
        // The height comes from the measured layout. Without a layout it counts as 0, which leaves
        // nothing to scroll and resets the position.
        const float contentHeight = scope.layout != nullptr ? scope.layout->contentSize.y : 0.0f;
        RunScrollView(pass, scope, position, contentHeight, false);
    }
}

GuiScrollView::GuiScrollView(const Rect& place, Vector2& position, const Vector2& contentSize,
                             bool alwaysShowsBar)
{
    GuiPass& pass = GuiPass::Current();
    GuiPass::Scope& scope = pass.Open(place, {});
    if (!pass.IsMeasuring())
    {
        // The bar lies over the right edge of the view, and nothing here moves the caller's
        // controls out of its way.
        RunScrollView(pass, scope, position, contentSize.y, alwaysShowsBar);
    }
}

} // namespace engine
