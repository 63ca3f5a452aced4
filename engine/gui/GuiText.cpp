/*
 * Marked text is split here into plain letters and spans that say from which letter on a colour
 * and boldness hold. Parse walks through the text once and offers what stands between angle
 * brackets to OpenMarks, which tracks the nesting; each mark it accepts begins a new span. LayOut
 * works from the plain text alone, so the spans have no influence on where letters stand.
 */
#include "engine/gui/GuiText.h"

#include "engine/core/Text.h"
#include "engine/gui/GuiStyle.h"
#include "engine/sprites/Font.h"

#include <array>
#include <charconv>

namespace engine
{

namespace
{

struct NamedColour
{
    std::string_view name;
    std::uint32_t code;
};

constexpr std::array namedColours = {
    NamedColour{"black", 0x000000},   NamedColour{"blue", 0x0000FF},
    NamedColour{"brown", 0xA52A2A},   NamedColour{"cyan", 0x00FFFF},
    NamedColour{"fuchsia", 0xFF00FF}, NamedColour{"green", 0x008000},
    NamedColour{"grey", 0x808080},    NamedColour{"lime", 0x00FF00},
    NamedColour{"magenta", 0xFF00FF}, NamedColour{"orange", 0xFFA500},
    NamedColour{"purple", 0x800080},  NamedColour{"red", 0xFF0000},
    NamedColour{"white", 0xFFFFFF},   NamedColour{"yellow", 0xFFFF00},
};

Colour FromCode(std::uint32_t code, float opacity)
{
    const auto part = [code](int shift) {
        return static_cast<float>(code >> shift & 0xFFu) / 255.0f;
    };
    return {part(16), part(8), part(0), opacity};
}

/// The marks that are open at some place in a text.
struct OpenMarks
{
    // Used as a stack: the last one is the innermost and the one that counts.
    std::vector<Colour> colours;
    int boldCount = 0;

    /// Takes a mark's inside, such as "color=red" or "/b"; false when it is none.
    bool Take(std::string_view mark)
    {
        constexpr std::string_view colourMark = "color=";
        if (mark == "b" || mark == "/b")
        {
            // Kept from falling below 0, so that a stray "/b" does not cancel a "b" that comes
            // later.
            boldCount = std::max(boldCount + (mark == "b" ? 1 : -1), 0);
            return true;
        }
        if (mark == "/color")
        {
            // A closing mark without an open colour changes nothing, but is still taken out of the
            // text.
            if (!colours.empty())
            {
                colours.pop_back();
            }
            return true;
        }
        const std::optional<Colour> colour = mark.starts_with(colourMark)
                                                 ? ParseColour(mark.substr(colourMark.size()))
                                                 : std::nullopt;
        if (colour.has_value())
        {
            colours.push_back(*colour);
        }
        return colour.has_value();
    }
};

} // namespace

std::optional<Colour> ParseColour(std::string_view name)
{
    // Quotes go too, so color="red" means the same as color=red.
    const std::string trimmed = Trim(name, "\"' ");
    if (trimmed.starts_with('#'))
    {
        std::uint32_t code = 0;
        const char* end = trimmed.data() + trimmed.size();
        const auto [last, error] = std::from_chars(trimmed.data() + 1, end, code, 16);
        const std::size_t digits = trimmed.size() - 1;
        // The conversion stops quietly at the first character that is no hex digit, hence the
        // comparison with the end.
        if (error != std::errc() || last != end || (digits != 6 && digits != 8))
        {
            return std::nullopt;
        }
        // With eight digits the lowest byte is the opacity: #FF880080 gives the colour 0xFF8800
        // and 128 / 255, about 0.5.
        return digits == 6 ? FromCode(code, 1.0f)
                           : FromCode(code >> 8, static_cast<float>(code & 0xFFu) / 255.0f);
    }
    for (const NamedColour& colour : namedColours)
    {
        if (EqualIgnoringCase(colour.name, trimmed))
        {
            return FromCode(colour.code, 1.0f);
        }
    }
    return std::nullopt;
}

GuiText GuiText::Parse(std::string_view marked, bool isRich)
{
    GuiText result;
    // Covers the letters ahead of the first mark, so the result has at least one span even for an
    // empty text.
    result.spans.emplace_back();
    if (!isRich || marked.find('<') == std::string_view::npos)
    {
        result.text = marked;
        return result;
    }
    OpenMarks open;
    for (std::size_t index = 0; index < marked.size(); ++index)
    {
        const std::size_t end =
            marked[index] == '<' ? marked.find('>', index) : std::string_view::npos;
        if (end != std::string_view::npos && open.Take(marked.substr(index + 1, end - index - 1)))
        {
            // A span holds the whole state, not just the change: "a<b>b<color=red>c" gives "abc"
            // with a plain span at 0, a bold one at 1 and a bold red one at 2.
            Span span;
            span.begin = result.text.size();
            span.isBold = open.boldCount > 0;
            if (!open.colours.empty())
            {
                span.colour = open.colours.back();
            }
            result.spans.push_back(span);
            // The loop's own step then passes the closing bracket.
            index = end;
        }
        else
        {
            // A refused mark gives up only its first character, so a valid mark inside is still
            // found: "<<b>" shows "<" and turns bold on.
            result.text += marked[index];
        }
    }
    return result;
}

TextLayout GuiText::LayOut(const GuiStyle& style, float width) const
{
    TextStyle letters;
    letters.size =
        static_cast<float>(style.fontSize > 0 ? style.fontSize : GuiSkin::Current().fontSize);
    letters.maxWidth = style.hasWordWrap ? width : 0.0f;
    // GuiAlign lists three columns per row, so the remainder is the column: MiddleRight is 5 and
    // gives 2. The cast relies on TextAlign having its values in the same order; the vertical part
    // is dropped here.
    letters.align = static_cast<TextAlign>(static_cast<int>(style.alignment) % 3);
    return LayOutText(text, Font::Default(), letters);
}

} // namespace engine
