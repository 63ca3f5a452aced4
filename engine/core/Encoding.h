#pragma once

#include "engine/core/Bytes.h"

#include <optional>
#include <string>
#include <string_view>

/// Texts are UTF-8 throughout; these turn them into other forms and back. What is no valid text
/// becomes U+FFFD.
namespace engine
{

std::u16string ToUtf16(std::string_view text);
std::u32string ToUtf32(std::string_view text);
std::string ToUtf8(std::u16string_view text);
std::string ToUtf8(std::u32string_view text);

/// Length in UTF-16 units, as limits on lengths count it.
size_t Utf16Length(std::string_view text);

/// Standard alphabet, "=" padding, no line breaks; anything else gives none.
std::string ToBase64(ByteView bytes);
std::optional<Bytes> FromBase64(std::string_view text);

/// Escapes everything but letters, digits and "-_.~"; a damaged escape is left as it stands.
std::string EscapeUrl(std::string_view text);
std::string UnescapeUrl(std::string_view text);

/// Lower-case hexadecimal digits, two a byte.
std::string ToHex(ByteView bytes);

} // namespace engine
