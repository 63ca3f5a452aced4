/*
 * Reads and writes vectors as float arrays in the element's parameters, and reports a missing one
 * with its key and path.
 */
#include "game/level/PlacedElement.h"

#include "engine/core/Array.h"
#include "engine/core/TypeBuilder.h"

#include <stdexcept>

engine::Vector3 PlacedElement::VectorParameter(const std::string& key) const
{
    const auto* array = FindParameter<engine::Array<float>>(key);
    // A shorter array counts as missing; numbers past the third are ignored.
    if (array == nullptr || array->Size() < 3)
    {
        ThrowMissingParameter(key);
    }
    return {(*array)[0], (*array)[1], (*array)[2]};
}

void PlacedElement::SaveVector(const std::string& key, const engine::Vector3& vector)
{
    elementParameters->Set(key, engine::Array<float>{vector.x, vector.y, vector.z});
}

void PlacedElement::ThrowMissingParameter(const std::string& key) const
{
    throw std::runtime_error("the data gives no \"" + key + "\" for " + elementPath);
}
