/*
 * Runs the two passes in which a component declares its controls, and finds out which control the
 * pointer means. Measure builds a tree of layouts and arranges it; Repaint must then run the same
 * declarations on the same tree, as places are handed out purely by order. A stack of scopes turns
 * places in the layout into places on the screen. Controls that answer the pointer are registered
 * by Take, and BeginFrame compares the pointer with those of the frame before.
 */
#include "engine/gui/GuiPass.h"

#include <algorithm>
#include <stdexcept>

namespace engine
{

namespace
{

// Set only while a component declares its controls, which is what lets Current refuse calls from
// elsewhere.
GuiPass* running = nullptr;

} // namespace

GuiPass& GuiPass::Current()
{
    if (running == nullptr)
    {
        throw std::logic_error("GUI controls can only be declared in OnGui");
    }
    return *running;
}

void GuiPass::BeginFrame(const Pointer& newPointer, const Vector2& newScreen)
{
    pointer = newPointer;
    screen = newScreen;
    tooltip.clear();
    isFocusDeclared = false;
    lastDrawn = std::move(drawn);
    drawn.clear();

    // Who is under the pointer is known from what the player saw: the frame before.
    top = {};
    // There is no early end: later controls lie in front, so the last match wins.
    for (const Drawn& control : lastDrawn)
    {
        if (pointer.isPresent && control.place.Contains(pointer.position))
        {
            top = control.id;
        }
    }
    if (pointer.wasPressed)
    {
        // Stays fixed while the pointer moves. A press beside all controls stores the empty id,
        // whose number is -1, so nothing counts as held.
        held = top;
    }
    painter.BeginFrame(pointer, screen);
}

const OverlayDrawing& GuiPass::EndFrame()
{
    // Comes after all components, so that the tooltip lies in front of them.
    DrawTooltip();
    // The held control is forgotten only now, because WasClicked still compares with it during the
    // frame of the release.
    if (pointer.wasReleased)
    {
        held = {};
    }
    // A text field that was not declared in this frame is gone and must not keep the keyboard.
    if (!isFocusDeclared)
    {
        LoseFocus();
    }
    return painter.EndFrame();
}

void GuiPass::LoseFocus()
{
    focused = {};
    focusedName.clear();
}

void GuiPass::DrawTooltip()
{
    if (tooltip.empty())
    {
        return;
    }
    constexpr float distance = 20.0f;
    const GuiStyle& style = GuiSkin::Current().box;
    const Vector2 size = style.Size(tooltip);
    // Kept on the screen: with a width of 800, a tooltip of 200 and the pointer at 700, the left
    // edge moves from 720 to 600. The inner maximum keeps the range valid when the tooltip is
    // larger than the screen.
    const Rect place{
        std::clamp(pointer.position.x + distance, 0.0f, std::max(screen.x - size.x, 0.0f)),
        std::clamp(pointer.position.y + distance, 0.0f, std::max(screen.y - size.y, 0.0f)), size.x,
        size.y};
    painter.SetTint(Colour::White());
    painter.Background(place, style, style.normal);
    painter.Content(place, tooltip, style, style.normal);
}

void GuiPass::Measure(GuiLayout& root, LifeId newComponent, const std::function<void()>& declare)
{
    // Starts from an empty tree, so nothing remains of the previous measuring.
    root = GuiLayout(GuiLayout::Kind::Column);
    root.place = {0.0f, 0.0f, screen.x, screen.y};
    isMeasuring = true;
    Run(root, newComponent, declare);
    isMeasuring = false;
    root.Arrange();
}

void GuiPass::Repaint(GuiLayout& root, LifeId newComponent, const std::function<void()>& declare)
{
    painter.SetTint(Colour::White());
    Run(root, newComponent, declare);
}

void GuiPass::Run(GuiLayout& root, LifeId newComponent, const std::function<void()>& declare)
{
    component = newComponent;
    // Counting restarts in each run, so a control keeps its id from frame to frame as long as the
    // same ones are taken before it.
    controlCount = 0;
    nextName.clear();
    scopes.assign(1, Scope{&root, {0.0f, 0.0f, screen.x, screen.y}, {}, {}, false});
    running = this;
    declare();
    running = nullptr;
    scopes.clear();
}

Rect GuiPass::Place(const GuiContent& content, const GuiOptions& options, const GuiStyle& style)
{
    const Scope& scope = scopes.back();
    if (isMeasuring)
    {
        GuiOptions wishes = options;
        // A size in the options goes before the one in the style; 0 in both leaves it to the
        // content.
        wishes.width = options.width > 0.0f ? options.width : style.fixedWidth;
        wishes.height = options.height > 0.0f ? options.height : style.fixedHeight;
        wishes.expandWidth |= style.stretchWidth;
        wishes.expandHeight |= style.stretchHeight;
        GuiLayout& place = scope.layout->Add(GuiLayout::Kind::Control, wishes);
        place.size = style.Size(content);
        place.margin = style.margin;
        if (style.hasWordWrap && wishes.height <= 0.0f)
        {
            // Content and style are captured by copy, since the layout keeps the function after
            // this call has ended.
            place.heightAtWidth = [content, style](float width) {
                return style.Height(content, width);
            };
        }
        return {};
    }
    const GuiLayout* place = scope.layout != nullptr ? scope.layout->Next() : nullptr;
    // More controls were declared than measured; the surplus ones get an empty place.
    if (place == nullptr)
    {
        return {};
    }
    return {scope.layoutOrigin.x + place->place.x, scope.layoutOrigin.y + place->place.y,
            place->place.width, place->place.height};
}

Rect GuiPass::Place(const Rect& given) const
{
    const Vector2& origin = scopes.back().areaOrigin;
    return {origin.x + given.x, origin.y + given.y, given.width, given.height};
}

GuiPass::Scope& GuiPass::Open(GuiLayout::Kind kind, const GuiOptions& options,
                              const GuiStyle& style)
{
    // Starts as a copy, so origins are inherited. The clip flag is not, or Close would pop a clip
    // that belongs to the outer scope. The reference returned holds only until another scope is
    // opened, as the vector may move its elements.
    Scope scope = scopes.back();
    scope.isClipped = false;
    if (isMeasuring)
    {
        scope.layout = &scope.layout->Add(kind, options);
        scope.layout->padding = style.padding;
        scope.layout->margin = style.margin;
        return scopes.emplace_back(scope);
    }
    scope.layout = scope.layout != nullptr ? scope.layout->Next() : nullptr;
    if (scope.layout != nullptr)
    {
        const Rect& place = scope.layout->place;
        scope.layoutOrigin += {place.x, place.y};
        scope.place = {scope.layoutOrigin.x, scope.layoutOrigin.y, place.width, place.height};
        painter.Background(scope.place, style, style.normal);
    }
    return scopes.emplace_back(scope);
}

GuiPass::Scope& GuiPass::Open(const Rect& given, const GuiStyle& style)
{
    const Rect place = Place(given);
    Scope scope;
    if (isMeasuring)
    {
        scope.layout = &scopes.back().layout->Add(GuiLayout::Kind::Separate);
        // Stored as given, relative to the area around it; the scope below gets the place on the
        // screen.
        scope.layout->place = given;
        scope.layout->padding = style.padding;
    }
    else
    {
        scope.layout = scopes.back().layout != nullptr ? scopes.back().layout->Next() : nullptr;
        painter.Background(place, style, style.normal);
    }
    scope.place = place;
    // Both origins move to the corner of the new area, so places inside count from there in either
    // way.
    scope.layoutOrigin = {place.x, place.y};
    scope.areaOrigin = scope.layoutOrigin;
    return scopes.emplace_back(scope);
}

void GuiPass::Clip(Scope& scope, const Rect& place)
{
    painter.PushClip(place);
    scope.isClipped = true;
}

void GuiPass::Close()
{
    if (scopes.back().isClipped)
    {
        painter.PopClip();
    }
    scopes.pop_back();
}

GuiId GuiPass::Take(const Rect& place, std::string_view text, std::string_view newTooltip)
{
    const GuiId id{component, controlCount++};
    // Only the visible part is registered, so what is clipped away does not react to the pointer.
    drawn.push_back({id, painter.Visible(place), std::string(text)});
    if (IsHovered(id))
    {
        tooltip = newTooltip;
    }
    return id;
}

const Rect* GuiPass::Find(std::string_view text) const
{
    // Searches from the back, so the front one wins if several share a text. The pointer holds
    // only until the next control is taken or a frame begins.
    const auto found = std::find_if(drawn.rbegin(), drawn.rend(),
                                    [text](const Drawn& control) { return control.text == text; });
    return found != drawn.rend() ? &found->place : nullptr;
}

} // namespace engine
