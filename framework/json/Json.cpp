#include "framework/json/Json.h"

#include "framework/json/JsonText.h"

namespace Stavix
{

std::string Json::Layout(std::string json, bool prettyPrint)
{
    if (prettyPrint)
    {
        return JsonText::PrettyPrint(json);
    }
    return json;
}

} // namespace Stavix
