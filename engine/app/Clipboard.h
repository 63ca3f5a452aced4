#pragma once

#include <string>

namespace engine
{

/// Puts a text where the player can paste it from in other programs; without a window nowhere.
void CopyToClipboard(const std::string& text);

} // namespace engine
