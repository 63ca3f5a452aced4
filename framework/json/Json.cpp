#include "framework/json/Json.h"

#include "framework/json/JsonText.h"

namespace Stavix
{

std::string Json::Layout(std::string json, bool prettyPrint)
{
    return prettyPrint ? JsonText::PrettyPrint(json) : json;
}

} // namespace Stavix
