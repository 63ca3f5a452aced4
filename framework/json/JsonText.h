#pragma once

#include <string>
#include <string_view>

/// The small print of JSON text.
namespace Stavix::JsonText
{

/// Exactly the numbers that the JSON standard knows.
bool IsValidNumber(std::string_view text);

/// Appends a text with its quotes, and with all escaped that could be mistaken or not be seen.
void AppendQuoted(std::string& json, std::string_view text);

/// Appends a text without quotes, escaped.
void AppendEscaped(std::string& json, std::string_view text);

/// One item a line, indented with tabs.
std::string PrettyPrint(std::string_view json);

} // namespace Stavix::JsonText
