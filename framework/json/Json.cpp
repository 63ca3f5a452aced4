/*
 * Text helpers behind Json, which escape, quote or lay out text that is already complete.
 */
#include "framework/json/Json.h"

#include "framework/json/JsonText.h"

namespace Stavix
{

std::string Json::Escape(std::string_view value)
{
    std::string escaped;
    JsonText::AppendEscaped(escaped, value);
    return escaped;
}

std::string Json::Enquote(std::string_view value)
{
    return '"' + std::string(value) + '"';
}

std::string Json::Layout(std::string json, bool prettyPrint)
{
    if (prettyPrint)
    {
        return JsonText::PrettyPrint(json);
    }
    // Returning the parameter moves the text, so it is not copied.
    return json;
}

} // namespace Stavix
