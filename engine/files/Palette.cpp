/*
 * Reads a colour from a JSON text, either straight from its digits or through a name in the shared
 * palette object. A palette entry must itself be digits: its text goes to the same parser and is
 * not looked up again.
 */
#include "engine/files/Palette.h"

#include "engine/core/OnePerWorld.h"
#include "engine/files/Resources.h"

#include <charconv>
#include <optional>

namespace engine
{

namespace
{

std::optional<Colour> ParseDigits(const std::string& text)
{
    std::uint32_t digits = 0;
    const bool hasForm = (text.size() == 7 || text.size() == 9) && text.front() == '#';
    const char* const last = text.data() + text.size();
    // Parsing that ends before `last` has met something other than a hex digit, as in "#12x456".
    if (!hasForm || std::from_chars(text.data() + 1, last, digits, 16).ptr != last)
    {
        return std::nullopt;
    }
    if (text.size() == 7)
    {
        // Six digits gain a full alpha: "#FF8000" becomes 0xFF8000FF, so green is 128 / 255 and
        // alpha 1.
        digits = digits << 8 | 0xFF;
    }
    const auto part = [digits](int shift) {
        return static_cast<float>(digits >> shift & 0xFF) / 255.0f;
    };
    return Colour{part(24), part(16), part(8), part(0)};
}

/// Read when a name is first asked for; empty without the file.
const JsonValue& Names()
{
    return OnePerWorld([] {
        const std::optional<std::string> file = Resources::FindFile("Palette", {".json"});
        return new JsonValue(file ? ReadJsonFile(*file) : JsonValue(JsonValue::Members()));
    });
}

} // namespace

Colour Palette::Read(const JsonValue& json)
{
    const std::string& text = json.Text();
    if (const std::optional<Colour> colour = ParseDigits(text))
    {
        return *colour;
    }
    // Malformed digits fail without loading the palette.
    const JsonValue* named = text.starts_with('#') ? nullptr : Names().Find(text);
    const std::optional<Colour> colour =
        named != nullptr ? ParseDigits(named->Text()) : std::nullopt;
    if (!colour)
    {
        throw json.Error(
            "a colour is written as \"#rrggbb\", \"#rrggbbaa\" or a name of the palette");
    }
    return *colour;
}

} // namespace engine
