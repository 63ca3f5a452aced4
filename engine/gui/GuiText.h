#pragma once

#include "engine/core/Colour.h"
#include "engine/sprites/TextLayout.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

struct GuiStyle;

/// A text without its marks, and what the marks say of its parts.
struct GuiText
{
    struct Span
    {
        std::size_t begin = 0; ///< the span reaches to the next one's beginning
        std::optional<Colour> colour;
        bool isBold = false;
    };

    std::string text;
    std::vector<Span> spans;

    /// @param isRich whether marks count; unknown ones are shown as they stand
    static GuiText Parse(std::string_view marked, bool isRich);

    /// Where its letters stand in a control of this width; 0: as wide as the text.
    TextLayout LayOut(const GuiStyle& style, float width) const;
};

/// A colour's name as texts write it ("red", "fuchsia"), or "#rrggbb" or "#rrggbbaa".
std::optional<Colour> ParseColour(std::string_view name);

} // namespace engine
