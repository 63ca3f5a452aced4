#pragma once

#include "engine/core/Colour.h"
#include "engine/files/Json.h"

namespace engine
{

/// The named colours that all content is painted with; content/Palette.json lists them.
class Palette
{
public:
    /// A colour as people write it: a name of the palette, "#rrggbb" or "#rrggbbaa". Throws what is
    /// wrong with it.
    static Colour Read(const JsonValue& json);
};

} // namespace engine
