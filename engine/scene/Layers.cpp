/*
 * Keeps the layer names in one array, got through OnePerWorld, and turns lists of names into bit
 * masks by looking up the number of each.
 */
#include "engine/scene/Layers.h"

#include "engine/core/OnePerWorld.h"
#include "engine/core/TypeBuilder.h"

#include <array>

namespace engine
{

namespace
{

std::array<std::string, Layers::count>& Names()
{
    return OnePerWorld([] { return new std::array<std::string, Layers::count>; });
}

} // namespace

int Layers::Number(std::string_view name)
{
    for (int number = 0; number < count; ++number)
    {
        // Layers without a name hold an empty string, which an empty search name would otherwise
        // match.
        if (!name.empty() && Name(number) == name)
        {
            return number;
        }
    }
    return -1;
}

const std::string& Layers::Name(int number)
{
    // The call to at throws for numbers outside 0 to 31; a negative one turns into a huge index.
    return Names().at(static_cast<std::size_t>(number));
}

void Layers::SetName(int number, std::string name)
{
    Names().at(static_cast<std::size_t>(number)) = std::move(name);
}

LayerMask LayerMask::Of(std::initializer_list<std::string_view> names)
{
    LayerMask mask;
    for (const std::string_view name : names)
    {
        // Unknown names add no bit; layers 0 and 3 give 1 | 8 = 9.
        if (const int number = Layers::Number(name); number >= 0)
        {
            mask.bits |= 1u << number;
        }
    }
    return mask;
}

void LayerMask::Describe(TypeBuilder<LayerMask>& type)
{
    type.Field("bits", &LayerMask::bits);
}

} // namespace engine
