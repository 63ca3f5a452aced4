/*
 * Paints by recording calls in one borderless Dear ImGui window that covers the screen, then
 * copies what the library produced into the engine's own vertices, indices and commands.
 * BeginFrame rebuilds the letters if needed, hands over the input and opens the window. The paint
 * methods must come after it and append to the window's draw list, so later calls lie in front.
 * EndFrame closes the window and fills the drawing. Content places pictures and letters itself,
 * while Edit leaves the editing to the library; a font size that either asks for the first time is
 * drawn in the next frame.
 */
#include "engine/gui/GuiPainter.h"

#include "engine/core/Time.h"
#include "engine/gui/GuiText.h"
#include "engine/gui/Pointer.h"
#include "engine/input/Input.h"
#include "engine/render/Texture.h"
#include "engine/sprites/Font.h"

#include <imgui.h>
#include <imgui_stdlib.h>

#include <cmath>
#include <map>

namespace engine
{

namespace
{

ImVec2 ToLibrary(const Vector2& vector)
{
    return {vector.x, vector.y};
}

ImVec2 UpperLeft(const Rect& place)
{
    return {place.x, place.y};
}

ImVec2 LowerRight(const Rect& place)
{
    return {place.x + place.width, place.y + place.height};
}

// A style whose font size is 0 or less follows the skin, which is asked anew at each call.
int SizeOf(const GuiStyle& style)
{
    return style.fontSize > 0 ? style.fontSize : GuiSkin::Current().fontSize;
}

/// The letters that are drawn ahead: Latin with its accents, punctuation, currencies and signs.
constexpr ImWchar letterRanges[] = {0x0020, 0x024F, 0x0370, 0x052F, 0x1E00, 0x1EFF, 0x2010,
                                    0x205E, 0x20A0, 0x20BF, 0x2100, 0x22FF, 0};

} // namespace

/// What belongs to the library that paints.
struct GuiPainter::Library
{
    Library() : context(ImGui::CreateContext())
    {
        ImGuiIO& io = ImGui::GetIO();
        // Without a file name the library neither reads nor writes window settings on disk.
        io.IniFilename = nullptr;
        // Promises that the vertex offset of a command is honoured, as EndFrame does, so a list
        // may hold more than 65,536 vertices even with 16-bit indices.
        io.BackendFlags |= ImGuiBackendFlags_RendererHasVtxOffset;
        const std::pair<ImGuiKey_, Key> keys[] = {{ImGuiKey_Tab, Key::Tab},
                                                  {ImGuiKey_LeftArrow, Key::Left},
                                                  {ImGuiKey_RightArrow, Key::Right},
                                                  {ImGuiKey_UpArrow, Key::Up},
                                                  {ImGuiKey_DownArrow, Key::Down},
                                                  {ImGuiKey_Delete, Key::Delete},
                                                  {ImGuiKey_Backspace, Key::Backspace},
                                                  {ImGuiKey_Enter, Key::Return},
                                                  {ImGuiKey_Escape, Key::Escape},
                                                  {ImGuiKey_A, KeyOf('a')},
                                                  {ImGuiKey_C, KeyOf('c')},
                                                  {ImGuiKey_V, KeyOf('v')},
                                                  {ImGuiKey_X, KeyOf('x')},
                                                  {ImGuiKey_Y, KeyOf('y')},
                                                  {ImGuiKey_Z, KeyOf('z')}};
        for (const auto& [libraryKey, key] : keys)
        {
            // The engine's key code becomes the library's index into KeysDown; BeginFrame relies
            // on this when it stores the state of a key under the same number.
            io.KeyMap[libraryKey] = static_cast<int>(key);
        }
        // With neither padding nor border the window's clip area reaches the edges of the screen.
        ImGui::GetStyle().WindowPadding = {0.0f, 0.0f};
        ImGui::GetStyle().WindowBorderSize = 0.0f;
    }

    ~Library() { ImGui::DestroyContext(context); }

    /// The font in a size. A new size is drawn with the next frame; until then the nearest serves.
    ImFont* FontOf(int size)
    {
        // An entry that exists is left alone, so isNew is true only when a size is first asked
        // for. The null entry then tells DrawFonts to draw that size too.
        const auto [place, isNew] = fonts.try_emplace(size, nullptr);
        isFontMissing |= isNew;
        if (place->second != nullptr)
        {
            return place->second;
        }
        // DrawFonts puts at least one font into the atlas before a frame begins, so the first one
        // exists here.
        ImFont* nearest = ImGui::GetIO().Fonts->Fonts[0];
        for (const auto& [otherSize, font] : fonts)
        {
            // The map runs from small to large, so this ends at the first drawn size that is large
            // enough, or else at the largest. With 16 and 32 drawn, asking for 20 gives 32 and
            // asking for 40 gives 32 as well.
            nearest = font != nullptr ? font : nearest;
            if (font != nullptr && otherSize >= size)
            {
                break;
            }
        }
        return nearest;
    }

    // Draws the letters of all known sizes anew, not just the missing one, because they share one
    // atlas and one texture. It has to run between frames: clearing the atlas destroys the fonts
    // that FontOf has handed out.
    void DrawFonts()
    {
        if (!isFontMissing)
        {
            return;
        }
        isFontMissing = false;
        ImFontAtlas& atlas = *ImGui::GetIO().Fonts;
        atlas.Clear();
        const Font& letters = Font::Default();
        for (auto& [size, font] : fonts)
        {
            font = nullptr;
            if (!letters.File().empty())
            {
                ImFontConfig config;
                // The bytes stay with the engine's font; the atlas would otherwise free memory
                // that it does not own.
                config.FontDataOwnedByAtlas = false;
                config.OversampleH = 1; // letters stand on whole pixels
                font = atlas.AddFontFromMemoryTTF(const_cast<std::uint8_t*>(letters.File().data()),
                                                  static_cast<int>(letters.File().size()),
                                                  HeightOf(size), &config, letterRanges);
            }
        }
        // Without a font file the entries in the map stay null, and FontOf falls back on this font
        // for all sizes.
        if (atlas.Fonts.empty())
        {
            atlas.AddFontDefault();
        }
        unsigned char* pixels = nullptr;
        int width = 0;
        int height = 0;
        atlas.GetTexDataAsRGBA32(&pixels, &width, &height);
        // Four bytes for a pixel: an atlas of 512 by 256 takes 524,288 bytes. They are copied,
        // since the atlas keeps its own.
        const std::size_t size = std::size_t(4) * static_cast<std::size_t>(width * height);
        texture.SetPixels(width, height, Bytes(pixels, pixels + size));
        // The address of the texture comes back in the draw commands, where EndFrame casts it to a
        // texture again. It stays the same when the atlas is rebuilt, because only the pixels are
        // replaced.
        atlas.SetTexID(&texture);
    }

    /// From the top of the highest letter to the bottom of the lowest, as the library counts.
    static float HeightOf(int size)
    {
        const Font& letters = Font::Default();
        // Ascent and descent are shares of the font size. With 0.9 and 0.3, a size of 20 gives 24
        // pixels.
        return static_cast<float>(size) * (letters.Ascent() + letters.Descent());
    }

    ImGuiContext* context;
    // By font size; the pointers belong to the atlas and are null until DrawFonts has run. The
    // skin's size is there from the start, so the first atlas already contains it.
    std::map<int, ImFont*> fonts{{GuiSkin::Current().fontSize, nullptr}};
    // True at first, so that the first BeginFrame builds the atlas, which the library needs before
    // a frame can start.
    bool isFontMissing = true;
    Texture texture{1, 1};
};

GuiPainter::GuiPainter() : library(std::make_unique<Library>()) {}

// Defined here because the unique pointer can only delete the private struct where its definition
// is known.
GuiPainter::~GuiPainter() = default;

void GuiPainter::BeginFrame(const Pointer& pointer, const Vector2& screenSize)
{
    ImGui::SetCurrentContext(library->context);
    // Has to come before NewFrame, which locks the atlas until the frame is rendered.
    library->DrawFonts();

    ImGuiIO& io = ImGui::GetIO();
    io.DisplaySize = ToLibrary(screenSize);
    // The library wants a time step above 0, so a frame that took no time counts as a millisecond.
    io.DeltaTime = std::max(Time::UnscaledDelta(), 0.001f);
    // An absent pointer is put just outside the screen, where it touches nothing.
    io.MousePos = pointer.isPresent ? ToLibrary(pointer.position) : ImVec2(-1.0f, -1.0f);
    io.MouseDown[0] = pointer.isDown;
    // A key may be down for less than a frame.
    const auto isDown = [](Key key) { return Input::IsHeld(key) || Input::WasPressed(key); };
    for (const int key : io.KeyMap)
    {
        // Entries that the constructor did not map hold -1, which must not be used as an index.
        if (key > 0)
        {
            io.KeysDown[key] = isDown(static_cast<Key>(key));
        }
    }
    io.KeyCtrl = isDown(Key::LeftControl);
    io.KeyShift = isDown(Key::LeftShift) || isDown(Key::RightShift);
    io.AddInputCharactersUTF8(Input::TypedText().c_str());

    ImGui::NewFrame();
    ImGui::SetNextWindowPos({0.0f, 0.0f});
    ImGui::SetNextWindowSize(io.DisplaySize);
    ImGui::Begin("Gui", nullptr,
                 ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoBackground |
                     ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoNav |
                     ImGuiWindowFlags_NoScrollWithMouse);
}

const OverlayDrawing& GuiPainter::EndFrame()
{
    ImGui::End();
    ImGui::Render();
    // The same buffers are filled again in each frame, which is why the reference returned earlier
    // shows the new contents from here on.
    drawing.vertices.clear();
    drawing.indices.clear();
    drawing.commands.clear();
    const ImDrawData& data = *ImGui::GetDrawData();
    for (int index = 0; index < data.CmdListsCount; ++index)
    {
        const ImDrawList& list = *data.CmdLists[index];
        // The indices of a list count from its own first vertex, but all lists are joined into one
        // buffer. If 100 vertices came before, index 3 without a command offset becomes 103.
        const std::size_t firstVertex = drawing.vertices.size();
        for (const ImDrawVert& vertex : list.VtxBuffer)
        {
            drawing.vertices.push_back(
                {{vertex.pos.x, vertex.pos.y}, {vertex.uv.x, vertex.uv.y}, vertex.col});
        }
        for (const ImDrawCmd& command : list.CmdBuffer)
        {
            const int firstIndex = static_cast<int>(drawing.indices.size());
            for (unsigned place = 0; place < command.ElemCount; ++place)
            {
                const std::size_t vertex =
                    list.IdxBuffer[static_cast<int>(command.IdxOffset + place)];
                drawing.indices.push_back(
                    static_cast<std::uint32_t>(firstVertex + command.VtxOffset + vertex));
            }
            const ImVec4& clip = command.ClipRect;
            // The library gives the clip area as two corners, the drawing wants a corner and a
            // size: 10, 20, 110, 70 becomes 10, 20 with 100 by 50.
            drawing.commands.push_back({static_cast<const Texture*>(command.GetTexID()),
                                        {clip.x, clip.y, clip.z - clip.x, clip.w - clip.y},
                                        firstIndex,
                                        static_cast<int>(command.ElemCount)});
        }
    }
    return drawing;
}

std::uint32_t GuiPainter::Tinted(const Colour& colour) const
{
    // The tint is applied when something is painted, so changing it does not affect what has been
    // recorded already.
    const Colour tinted = colour * tint;
    return ImGui::ColorConvertFloat4ToU32({tinted.r, tinted.g, tinted.b, tinted.a});
}

void GuiPainter::Fill(const Rect& place, const Colour& colour, float rounding)
{
    // A fill without opacity is left out altogether, so styles that have no background add no
    // vertices.
    if (colour.a > 0.0f)
    {
        ImGui::GetWindowDrawList()->AddRectFilled(UpperLeft(place), LowerRight(place),
                                                  Tinted(colour), rounding);
    }
}

void GuiPainter::Outline(const Rect& place, const Colour& colour, float thickness, float rounding)
{
    ImGui::GetWindowDrawList()->AddRect(UpperLeft(place), LowerRight(place), Tinted(colour),
                                        rounding, ImDrawFlags_None, thickness);
}

// Only the address of the texture is recorded, so it must stay alive until the drawing that
// EndFrame returns has been used.
void GuiPainter::Picture(const Rect& place, const Texture& texture, const Colour& colour)
{
    // Textures begin at the bottom.
    ImGui::GetWindowDrawList()->AddImage(const_cast<Texture*>(&texture), UpperLeft(place),
                                         LowerRight(place), {0.0f, 1.0f}, {1.0f, 0.0f},
                                         Tinted(colour));
}

void GuiPainter::Background(const Rect& place, const GuiStyle& style, const GuiLook& look)
{
    Fill(place, look.fill, style.rounding);
}

void GuiPainter::Content(const Rect& place, const GuiContent& content, const GuiStyle& style,
                         const GuiLook& look)
{
    Rect inside{place.x + style.padding.x, place.y + style.padding.y,
                place.width - style.padding.x * 2.0f, place.height - style.padding.y * 2.0f};
    // The alignment counts row by row, three to a row: the remainder gives the column and the
    // quotient the row. Value 5 gives the shares 1 and 0.5, which means the right edge at half
    // height.
    const int alignment = static_cast<int>(style.alignment);
    const float shareX = static_cast<float>(alignment % 3) * 0.5f;
    const float shareY = static_cast<float>(alignment / 3) * 0.5f;
    if (content.picture != nullptr)
    {
        const Vector2 size{static_cast<float>(content.picture->Width()),
                           static_cast<float>(content.picture->Height())};
        // Pictures shrink to fit but are not enlarged, and keep their proportions. One of 200 by
        // 100 in a space of 100 by 80 gets the smallest of 1, 0.5 and 0.8, and is drawn as 100 by
        // 50.
        const float scale = std::min({1.0f, inside.width / size.x, inside.height / size.y});
        // Next to a text the picture stands at the left edge, and the alignment moves the text
        // within what remains.
        const float left = content.text.empty() ? (inside.width - size.x * scale) * shareX : 0.0f;
        Picture({inside.x + left, inside.y + (inside.height - size.y * scale) * shareY,
                 size.x * scale, size.y * scale},
                *content.picture, Colour::White());
        inside.x += size.x * scale;
        inside.width -= size.x * scale;
    }
    if (content.text.empty())
    {
        return;
    }

    const GuiText text = GuiText::Parse(content.text, style.hasRichText);
    const TextLayout layout = text.LayOut(style, inside.width);
    const int size = SizeOf(style);
    ImFont* font = library->FontOf(size);
    // The font may be a substitute of another height, so its glyphs are scaled to the wanted one:
    // 24 pixels from a font of 48 gives 0.5.
    const float scale = Library::HeightOf(size) / font->FontSize;
    const float left = inside.x + (inside.width - layout.width) * shareX;
    const float top = std::round(inside.y + (inside.height - layout.height) * shareY);
    const float ascent = Font::Default().Ascent() * static_cast<float>(size);
    ImDrawList& list = *ImGui::GetWindowDrawList();
    std::size_t span = 0;
    for (const TextLayout::Place& letter : layout.letters)
    {
        // Letters come in the order of the text, so the span only moves forward. With spans that
        // begin at 0, 5 and 9, the letter at 6 belongs to the second. Empty spans are stepped
        // over.
        while (span + 1 < text.spans.size() && text.spans[span + 1].begin <= letter.position)
        {
            ++span;
        }
        // The library's character type may have only 16 bits; higher characters are shown as the
        // replacement character instead of being cut to a wrong one.
        const char32_t character = letter.character <= 0xFFFF ? letter.character : U'\uFFFD';
        const ImFontGlyph* glyph = font->FindGlyph(static_cast<ImWchar>(character));
        if (glyph == nullptr || !glyph->Visible || letter.character == U'\n')
        {
            continue;
        }
        const std::uint32_t colour = Tinted(text.spans[span].colour.value_or(look.textColour));
        // The y of a letter points up and is therefore subtracted; going up by the ascent leads
        // from the baseline to the top of the line, where glyph heights start. With y at -20 and
        // an ascent of 16, that is 4 pixels below the top.
        const float lineTop = top - letter.y - ascent;
        // A bold letter is drawn twice, a little apart.
        for (int copy = 0; copy < (text.spans[span].isBold ? 2 : 1); ++copy)
        {
            const float x = std::round(left + letter.x) + static_cast<float>(copy);
            // PrimRectUV writes without checking for room, so the 6 indices and 4 vertices of a
            // rectangle are reserved first. The draw list already uses the atlas texture, so none
            // is set here.
            list.PrimReserve(6, 4);
            list.PrimRectUV({x + glyph->X0 * scale, lineTop + glyph->Y0 * scale},
                            {x + glyph->X1 * scale, lineTop + glyph->Y1 * scale},
                            {glyph->U0, glyph->V0}, {glyph->U1, glyph->V1}, colour);
        }
    }
}

void GuiPainter::PushClip(const Rect& place)
{
    // The last argument intersects the place with the clip area around it, so an inner area cannot
    // show more than the outer one.
    ImGui::PushClipRect(UpperLeft(place), LowerRight(place), true);
}

void GuiPainter::PopClip()
{
    ImGui::PopClipRect();
}

// Intersects the place with the current clip area. A place from 50 to 150 in an area that ends at
// 120 keeps a width of 70; one that lies outside gets a width or height of 0, not a negative one.
Rect GuiPainter::Visible(const Rect& place) const
{
    const ImVec2 min = ImGui::GetWindowDrawList()->GetClipRectMin();
    const ImVec2 max = ImGui::GetWindowDrawList()->GetClipRectMax();
    const float left = std::max(place.x, min.x);
    const float top = std::max(place.y, min.y);
    return {left, top, std::max(std::min(place.x + place.width, max.x) - left, 0.0f),
            std::max(std::min(place.y + place.height, max.y) - top, 0.0f)};
}

bool GuiPainter::Edit(int id, const Rect& place, std::string& text, const GuiStyle& style,
                      bool hasSeveralLines, bool begins)
{
    Input::ExpectText();
    // Nothing is scaled here as it is in Content: until its size is drawn, the text appears in
    // that of the substitute font.
    ImGui::PushFont(library->FontOf(SizeOf(style)));
    // The library's own background is made transparent, so what was painted at this place before
    // stays visible.
    ImGui::PushStyleColor(ImGuiCol_FrameBg, 0u);
    ImGui::PushStyleColor(ImGuiCol_Text, Tinted(style.normal.textColour));
    // A single line is centred by its padding: a font of 20 pixels in a height of 40 gets 10 above
    // and below.
    const float verticalPadding =
        hasSeveralLines ? style.padding.y
                        : std::max((place.height - ImGui::GetFontSize()) * 0.5f, 0.0f);
    ImGui::PushStyleVar(ImGuiStyleVar_FramePadding, ImVec2(style.padding.x, verticalPadding));
    ImGui::SetCursorScreenPos(UpperLeft(place));
    ImGui::SetNextItemWidth(place.width);
    // The fields share one label, so the number is what keeps the editing state of one apart from
    // another.
    ImGui::PushID(id);
    if (begins)
    {
        // Applies to the next item, so it must stand right before the input field.
        ImGui::SetKeyboardFocusHere();
    }
    if (hasSeveralLines)
    {
        ImGui::InputTextMultiline("##text", &text, {place.width, place.height});
    }
    else
    {
        ImGui::InputText("##text", &text);
    }
    // The library gives it the keyboard one frame after it was asked to.
    const bool keeps = begins || !ImGui::IsItemDeactivated();
    // The state of the item was asked for above, before another item could take its place. The
    // pops must match the pushes, and the two colours go together.
    ImGui::PopID();
    ImGui::PopStyleVar();
    ImGui::PopStyleColor(2);
    ImGui::PopFont();
    return keeps;
}

} // namespace engine
