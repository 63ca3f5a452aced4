#pragma once

#include "engine/core/Type.h"

#include <string>
#include <string_view>

namespace engine
{

/// A simple value as the XML form writes it: "0.5", "True", "SensorCenter", "Back, Left".
std::string SimpleToText(const Type& type, const void* value);

/// Throws a SerialiseError when the text is no such value.
void SimpleFromText(const Type& type, std::string_view text, void* value);

} // namespace engine
