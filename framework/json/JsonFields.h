#pragma once

#include "engine/core/Type.h"

#include <string_view>
#include <vector>

namespace Stavix
{

/// The fields of a class that JSON holds, the class's own before its base's.
const std::vector<const engine::Member*>& GetSerializableFields(const engine::Type& type);

/// The field of a JSON name, be it the field's own or its alias; null when there is none.
const engine::Member* GetFieldForKey(const engine::Type& type, std::string_view key);

/// The name of a field in JSON.
std::string_view KeyOfField(const engine::Member& field);

} // namespace Stavix
